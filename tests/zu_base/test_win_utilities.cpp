#include <fcntl.h>
#include <sys/file.h>

#include <QPainter>
#include <QTemporaryDir>
#include <QtTest>
#include <array>

#include "host/system/drives.h"
#include "host/system/machine.h"
#include "host/window/controls.h"
#include "host/window/handle.h"
#include "kerv_3/shell_controls/network_addresses.h"
#include "zu_base/win_utilities/mno_public_function.h"
#include "zu_base/win_utilities/nvo_diskinfo.h"
#include "zu_base/win_utilities/nvo_process.h"
#include "zu_base/win_utilities/nvo_win32api.h"

namespace {

struct w_two : host::window {
    w_two() : window{{.width = 1000, .height = 600}} {}
    host::static_text st_1{*this, {.x = 100, .y = 100, .width = 73, .height = 64}};
    host::static_text st_2{*this, {.x = 300, .y = 100, .width = 73, .height = 64}};
};

}  // namespace

/// A drive C: in a folder of its own, and a CD in D:.
class test_win_utilities : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        host::set_drives([this] {
            return std::vector<host::drive>{
                {'C', folder_.path(), host::drive::fixed, " Daten ", "ext4", 2882343476u, 16LL << 30, 8192000000},
                {'D', "/nowhere", host::drive::cdrom, {}, "", 0, 0, 0}};
        });
        QDir{folder_.path()}.mkdir("a");
        QDir{folder_.path()}.mkdir("b");
        QVERIFY(QDir::setCurrent(folder_.path()));
    }
    void cleanupTestCase() { host::set_drives({}); }

    void finds_and_replaces_texts() {
        const struct {
            const char *text, *part;
            long start;
            bool over;
            long place;
        } found[] = {
            {"abcabc", "bc", 0, false, 5}, {"abcabc", "bc", 100, false, 5}, {"abcabc", "bc", 5, false, 2},
            {"abcabc", "bc", 5, true, 5},  {"abcabc", "bc", 4, false, 2},   {"abcabc", "bc", 1, false, 0},
            {"abcabc", "bc", 1, true, 0},  {"aaaa", "aa", 0, false, 3},     {"abc", "bc", -1, false, 0},
            {"ABC", "b", 0, false, 0},     {"", "a", 0, false, 0},          {"C:\\data\\file.txt", "\\", 0, false, 8}};
        for (const auto& [text, part, start, over, place] : found)
            QCOMPARE(tools_.uf_string_rightpos(text, part, start, over), place);
        const char* replaced[][4] = {{"a.b.c", ".", "-", "a-b-c"}, {"aaa", "aa", "b", "ba"}, {"abc", "b", "bb", "abbc"},
                                     {"aabb", "ab", "", "ab"},     {"abab", "ab", "", ""},   {"ABC", "b", "x", "ABC"},
                                     {"abc", "", "x", "abc"}};
        for (const auto& [text, part, other, result] : replaced)
            QCOMPARE(tools_.uf_string_replaceall(text, part, other), result);
    }

    void writes_amounts_as_cheques_do() {
        const char* amounts[][3] = {
            {"0", "零元", "零元"},
            {"0.00", "零元", "零元零角零分"},
            {"000.000", "零元", "零佰零拾零元零角零分零厘"},
            {"0.05", "伍分", "零元零角伍分"},
            {"0.5", "伍角", "零元伍角"},
            {"0.50", "伍角", "零元伍角零分"},
            {"10", "壹拾元", "壹拾零元"},
            {"10.05", "壹拾元伍分", "壹拾零元零角伍分"},
            {"100", "壹佰元", "壹佰零拾零元"},
            {"100.10", "壹佰元壹角", "壹佰零拾零元壹角零分"},
            {"101", "壹佰零壹元", "壹佰零拾壹元"},
            {"1005", "壹仟零伍元", "壹仟零佰零拾伍元"},
            {"10000", "壹万元", "壹万零仟零佰零拾零元"},
            {"100001", "壹拾万零壹元", "壹拾零万零仟零佰零拾壹元"},
            {"1010101", "壹佰零壹万零壹佰零壹元", "壹佰零拾壹万零仟壹佰零拾壹元"},
            {"1005000.07", "壹佰万伍仟元柒分", "壹佰零拾零万伍仟零佰零拾零元零角柒分"},
            {"100000000", "壹亿元", "壹亿零仟零佰零拾零万零仟零佰零拾零元"},
            {"100000001", "壹亿零壹元", "壹亿零仟零佰零拾零万零仟零佰零拾壹元"},
            {"1000000000001", "壹兆零壹元", "壹兆零仟零佰零拾零亿零仟零佰零拾零万零仟零佰零拾壹元"},
            {"20000000000000", "贰拾兆元", "贰拾零兆零仟零佰零拾零亿零仟零佰零拾零万零仟零佰零拾零元"},
            {" 12.30 ", "壹拾贰元叁角", "壹拾贰元叁角零分"},
            {"00012", "壹拾贰元", "零万零仟零佰壹拾贰元"},
            {"-12.5", "壹拾贰元伍角", "零佰壹拾贰元伍角"},
            {"-0.5", "伍角", "零拾零元伍角"},
            {"1.00000", "壹元", "数字错误"},
            {"1.50000", "数字错误", "数字错误"},
            {"1.23456", "数字错误", "数字错误"},
            {"10000000000000000", "数字错误", "数字错误"},
            {"abc", "", ""},
            {"", "", ""}};
        for (const auto& [amount, read, full] : amounts) {
            QCOMPARE(tools_.uf_chinesemoney(amount, 0), read);
            QCOMPARE(tools_.uf_chinesemoney(amount, 1), full);
        }
    }

    void knows_what_characters_begin_with() {
        const char* texts[][2] = {{"中国", "zg"},       {"银行", "yx"},
                                  {"会员管理", "hygl"}, {"Hello世界", "hellosj"},
                                  {"ABC", "abc"},       {"a1,中-B", "a1,z-b"},
                                  {"亍丌兀", "cjw"},    {"丨丿", "[["},
                                  {"！", ""},           {"", ""},
                                  {"中A", "za"}};
        for (const auto& [text, letters] : texts) QCOMPARE(tools_.uf_getfirstletter(text), letters);
    }

    void keeps_files_whole() {
        const auto write = [&](const char* name, const char* content) {
            QFile file{host::path_of(name)};
            QVERIFY(file.open(QIODevice::WriteOnly) && file.write(content) > 0);
        };
        const auto read = [&](const char* name) {
            QFile file{host::path_of(name)};
            return file.open(QIODevice::ReadOnly) ? QString{file.readAll()} : QString{};
        };
        write("C:\\a\\x.txt", "x");
        write("C:\\b\\x.txt", "other");
        QVERIFY(!tools_.uf_file_isavailable("a\\x.txt") && !tools_.uf_file_isavailable("C:\\a"));
        QVERIFY(tools_.uf_file_isavailable("c:\\A\\X.TXT") && !tools_.uf_file_rename("C:\\a\\x.txt", "X.TXT"));
        QVERIFY(!tools_.uf_file_move("C:\\a\\x.txt", "c:\\A\\X.TXT"));
        QVERIFY(!tools_.uf_file_move("C:\\a\\x.txt", "C:\\b"));
        QCOMPARE(read("C:\\a\\x.txt") + read("C:\\b\\x.txt"), "xother");
        QVERIFY(tools_.uf_file_setattributes("C:\\b\\x.txt", "r+h+"));
        QVERIFY(tools_.uf_file_setattributes("C:\\b\\x.txt", "s+"));
        QCOMPARE(tools_.uf_file_getattributes("C:\\b\\x.txt"), "RHS");
        QVERIFY(!tools_.uf_file_delete("C:\\b\\x.txt"));
        QVERIFY(tools_.uf_file_move("C:\\a\\x.txt", "\\b\\", false));
        QCOMPARE(read("C:\\a\\x.txt") + read("C:\\b\\x.txt"), "x");
        QVERIFY(!tools_.uf_file_getattributes("C:\\b\\x.txt").contains('R'));
        write("C:\\b\\.x", "hidden by its name");
        QVERIFY(!tools_.uf_file_setattributes("C:\\b\\.x", "h-"));

        QVERIFY(tools_.uf_file_rename("C:\\b\\x.txt", "c:\\B\\y.txt") && !tools_.uf_file_rename("C:\\b\\y.txt", "C:"));
        QVERIFY(!tools_.uf_file_rename("C:\\b\\y.txt", "C:\\a\\y.txt"));
        QVERIFY(tools_.uf_file_copy("C:\\b\\y.txt", "C:\\a\\y.txt"));
        QVERIFY(!tools_.uf_file_copy("C:\\b\\y.txt", "C:\\a\\y.txt") &&
                !tools_.uf_file_copy("C:\\b\\y.txt", "C:\\a", false));
        QVERIFY(tools_.uf_file_setattributes("C:\\b\\y.txt", "r+a+") &&
                tools_.uf_file_setattributes("C:\\a\\y.txt", "r+") &&
                tools_.uf_file_copy("C:\\b\\y.txt", "C:\\a\\y.txt", false));
        QCOMPARE(tools_.uf_file_getattributes("C:\\a\\y.txt"), "RA");
        QVERIFY(tools_.uf_file_move("C:\\a\\y.txt", "C:", false) && tools_.uf_file_move("C:\\y.txt", "C:\\A"));
        QVERIFY(!tools_.uf_directory_remove("C:\\a") && !tools_.uf_directory_create("C:\\none\\c"));
        QVERIFY(tools_.uf_file_delete("C:\\a\\y.txt") && tools_.uf_directory_remove("C:\\a"));
        QVERIFY(!tools_.uf_directory_isavailable("C:\\a") && tools_.uf_file_getattributes("C:\\a").isNull());
    }

    void leaves_alone_what_another_program_has_locked() {
        QFile sales{folder_.filePath("sales.txt")}, copy{folder_.filePath("copy.txt")};
        QVERIFY(copy.open(QIODevice::WriteOnly));
        copy.close();
        const auto works = [this] {
            return std::array{tools_.uf_file_isavailable("C:\\sales.txt"),
                              tools_.uf_file_copy("C:\\copy.txt", "C:\\sales.txt", false),
                              tools_.uf_file_move("C:\\sales.txt", "C:\\moved.txt") &&
                                  tools_.uf_file_move("C:\\moved.txt", "C:\\sales.txt"),
                              tools_.uf_file_delete("C:\\sales.txt")};
        };
        struct flock all = {};
        all.l_type = F_WRLCK;
        for (const bool whole : {true, false}) {
            QVERIFY(sales.open(QIODevice::WriteOnly));
            QCOMPARE(whole ? flock(sales.handle(), LOCK_EX) : fcntl(sales.handle(), F_OFD_SETLK, &all), 0);
            QCOMPARE(works(), (std::array{false, false, false, false}));
            sales.close();
            QCOMPARE(works(), (std::array{true, true, true, true}));
        }
    }

    void tells_applications_apart() {
        for (const char* name : {"one", "two"}) {
            QCoreApplication::setApplicationName(name + QString::number(getpid()));
            QVERIFY(!tools_.uf_application_isrunning() && tools_.uf_application_isrunning());
        }
    }

    void plays_sounds_by_any_name() {
        QFile player{"aplay"}, played{"played"};
        QVERIFY(player.open(QIODevice::WriteOnly) && player.write("#!/bin/sh\necho \"$3\" >>played\n") > 0);
        player.close();
        QVERIFY(player.setPermissions(QFile::ReadOwner | QFile::ExeOwner));
        qputenv("PATH", folder_.path().toLocal8Bit() + ':' + qgetenv("PATH"));
        host::the_machine().has_sound = [] { return true; };
        QVERIFY(QFile{"beep.wav"}.open(QIODevice::WriteOnly));
        for (const char* name : {"beep.wav", "C:\\beep.wav"}) QVERIFY(tools_.uf_playwave(name, 0));
        const QByteArray once = folder_.filePath("beep.wav").toLocal8Bit() + '\n';
        QVERIFY(played.open(QIODevice::ReadOnly));
        QCOMPARE(played.readAll(), once + once);

        QVERIFY(tools_.uf_playwave("beep.wav", 9));
        QTRY_VERIFY(played.size() > 5 * once.size());
        QVERIFY(tools_.uf_playwave("", 0));
        const auto size = played.size();
        QTest::qWait(100);
        QCOMPARE(played.size(), size);
    }

    void knows_its_user_without_an_environment() {
        const auto name = tools_.uf_system_getlogonname();
        for (const char* variable : {"USER", "LOGNAME"}) qputenv(variable, "nobody else");
        QVERIFY(!name.isEmpty());
        QCOMPARE(tools_.uf_system_getlogonname(), name);
    }

    void tells_of_disks() {
        QCOMPARE(tools_.uf_disk_gettype("c") + tools_.uf_disk_gettype("D:\\x"), "FIXEDCDROM");
        QCOMPARE(tools_.uf_disk_getavailable() + tools_.uf_disk_getcdrom(), "CDD");
        QCOMPARE(tools_.uf_disk_getserialnumber("C:"), "2882343476");
        QCOMPARE(host::name_of(folder_.path() + "/b/x.txt") + host::name_of(folder_.path() + "2/x.txt"),
                 "C:\\b\\x.txt");
        QCOMPARE(host::name_of(folder_.path()), "C:\\");
        QVERIFY(!tools_.uf_disk_isavailable("E:") && tools_.uf_disk_getfreespace("E:") == -1);
        const struct : mno_public_function {
            QString uf_disk_gettype(const QString& root) const override { return root == "Z" ? "CDROM" : QString{}; }
        } other;
        QCOMPARE(other.uf_disk_getavailable() + other.uf_disk_getcdrom(), "ZZ");
        const nvo_diskinfo disk;
        QCOMPARE(disk.of_getdiskfreespace("C:\\").mbfree, 7812);
        QCOMPARE(disk.of_getvolumeinfo("C:\\").volume, "Daten");
        QCOMPARE(disk.of_getdrivetype("E:\\"), 1);
        for (const char* root : {"C:\\", "c:", "c"}) QCOMPARE(disk.of_getdrivetype(root), 3);
        for (const char* root : {"", "C:\\b", "cd"}) QCOMPARE(disk.of_getdrivetype(root), 1);
        QCOMPARE(disk.of_getdiskfreespace("E:\\").mbtotal, 0);
    }

    void watches_one_program() {
        nvo_process process;
        QVERIFY(!process.uf_createprocess("no-such-program", true));
        QVERIFY(process.uf_createprocess("sleep 30", true) && !process.uf_createprocess("sleep 30", true));
        QCOMPARE(process.uf_wait(), -1);
        QVERIFY(process.uf_destroyprocess() && !process.uf_isrunning() && !process.uf_destroyprocess());
        process.il_interval = 10;
        process.il_maxtime = 20;
        QVERIFY(process.uf_createprocess("sleep 0.1; touch x", true));  // without a shell, sleep refuses this
        QVERIFY(process.uf_wait() >= 0);
        QVERIFY(!QFile::exists("x"));
        QVERIFY(QFile::copy("/bin/true", folder_.filePath("my program")));
        QVERIFY(process.uf_createprocess("C:\\my program", true) && process.uf_wait() >= 0);
        QVERIFY(process.uf_createprocess("\"C:\\my program\" x", true) && process.uf_wait() >= 0);
        QVERIFY(process.uf_createprocess("\"my program\" x", true) && process.uf_wait() >= 0);
    }

    void works_controls_by_their_handles() {
        host::open<w_two>();
        auto& shown = *host::the<w_two>();
        const nvo_win32api api;
        nvo_win32api::us_rect place;
        QVERIFY(api.getwindowrect(host::handle(shown.st_1), place) && !api.getwindowrect(0, place));
        QCOMPARE(std::pair(place.right - place.left, place.bottom - place.top), std::pair(16L, 16L));
        QCOMPARE(api.setcapture(host::handle(shown.st_1)), 0);
        QCOMPARE(api.setcapture(host::handle(shown.st_2)), host::handle(shown.st_1));
        api.releasecapture();
        QCOMPARE(api.setcapture(0), 0);
        host::close(shown);
    }

    void draws_in_every_state() {
        using api = nvo_win32api;
        const api draw;
        const auto icon = draw.loadimage("print!", api::image_icon, 0, 0, api::lr_defaultsize);
        QCOMPARE(icon.deviceIndependentSize(), (QSizeF{32, 32}));
        QCOMPARE(draw.loadimage("print!", api::image_bitmap, 20, 10, 0).deviceIndependentSize(), (QSizeF{20, 10}));
        QVERIFY(draw.loadimage("none", api::image_icon, 0, 0, 0).isNull());
        constexpr host::colour red = host::rgb(255, 0, 0);
        const auto drawn = [&](const auto& what, int look) {
            QImage image{80, 40, QImage::Format_RGB32};
            image.fill(Qt::white);
            QPainter painter{&image};
            host::canvas on{painter, image.rect()};
            draw.settextcolor(on, host::rgb(1, 2, 3));
            draw.drawstate(on, red, what, 4, 4, 72, 32, look);
            [&] { QCOMPARE(draw.settextcolor(on, 0), host::rgb(1, 2, 3)); }();
            return image;
        };
        const auto differ = [&](const auto& what, int kind) {
            std::vector<QImage> seen;
            for (const int look : {api::dss_normal, api::dss_union, api::dss_disabled, api::dss_mono}) {
                auto image = drawn(what, kind + look);
                QVERIFY(std::ranges::find(seen, image) == seen.end());
                seen.push_back(std::move(image));
            }
        };
        differ(icon, api::dst_icon);
        differ(QString{"打印"}, api::dst_text);
        QVERIFY(drawn(QString{"&P"}, api::dst_text) != drawn(QString{"&P"}, api::dst_prefixtext));
        QVERIFY(drawn(QString{"P"}, api::dst_text) != drawn(QString{"P"}, api::dst_text + api::dss_right));
    }

    void measures_wrapped_text() {
        using api = nvo_win32api;
        QImage image{400, 400, QImage::Format_RGB32};
        image.fill(Qt::white);
        QPainter painter{&image};
        host::canvas on{painter, image.rect()};
        const QString text = "会员卡内余额不足，请先充值再消费";
        const auto measured = [&](int format, api::us_rect place) {
            const long height = api{}.drawtext(on, text, place, api::dt_calcrect + format);
            [&] { QCOMPARE(height, place.bottom - place.top); }();
            return place;
        };
        const auto line = measured(api::dt_left, {10, 20, 90, 20});
        auto lines = measured(api::dt_wordbreak, {10, 20, 90, 20});
        QVERIFY(lines.right <= 90 && line.right > 90);
        const long height = line.bottom - line.top, count = (lines.bottom - lines.top) / height;
        QVERIFY(count * (90 - 10) >= line.right - line.left && count > 1);
        // All of it has room there, down to the last line.
        QCOMPARE(api{}.drawtext(on, text, lines, api::dt_wordbreak), count * height);
        const auto inked = [&](long top) {
            for (long y = top; y < top + height; ++y)
                for (long x = lines.left; x < lines.right; ++x)
                    if (image.pixel(static_cast<int>(x), static_cast<int>(y)) != qRgb(255, 255, 255))
                        return true;
            return false;
        };
        QVERIFY(inked(lines.bottom - height) && !inked(lines.bottom + 1));
    }

    void tells_addresses() {
        host::the_machine().adapters = [] {
            return std::vector<host::machine::adapter>{{"lo", "127.0.0.1", "255.0.0.0", ""},
                                                       {"eth0", "10.0.0.7", "255.255.255.0", "00-01-02-03-04-05"}};
        };
        std::vector<QString> addresses(3, "old"), masks;
        QCOMPARE(nvo_getip{}.of_getip(addresses, masks), 2);
        QCOMPARE(addresses[1] + addresses[2] + masks[0], "10.0.0.7old255.0.0.0");
        QCOMPARE(nvo_getmac{}.of_getmac(), "00-01-02-03-04-05");
        QCOMPARE(nvo_getip{}.of_convertip(0x0100007F), "127.0.0.1");
        const struct {
            int number, method;
            const char* digits;
        } numbers[] = {{0, 8, "00"},     {1, 2, "01"},        {5, 2, "101"}, {10, 16, "0A"},
                       {256, 16, "100"}, {32767, 16, "7FFF"}, {-1, 16, "0"}, {7, 8, "0"}};
        for (const auto& [number, method, digits] : numbers) QCOMPARE(gf_numconvert(number, method), digits);
    }

private:
    QTemporaryDir folder_;
    const mno_public_function tools_{};
};

QTEST_MAIN(test_win_utilities)
#include "test_win_utilities.moc"
