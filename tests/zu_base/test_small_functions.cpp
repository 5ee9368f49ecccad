#include <QtTest>

#include "host/drawing/clip.h"
#include "host/printing/printers.h"
#include "host/window/window.h"
#include "zu_base/common/f_amount_upper.h"
#include "zu_base/common/f_get_week.h"
#include "zu_base/common/kdr_u_comctl_animate.h"
#include "zu_base/print_preview/kdr_n_cst_printcom.h"

namespace {

struct w_cinema : host::window {
    w_cinema() : window{{.width = 1000, .height = 800}} {}
    kdr_u_comctl_animate film{*this, {}};
};

}  // namespace

class test_small_functions : public QObject {
    Q_OBJECT

private slots:
    void writes_amounts_in_capitals() {
        const std::pair<const char*, const char*> cases[] = {
            {"0", "零元整"},
            {"0.5", "零元伍角"},
            {"0.05", "零元零伍分"},
            {"0.004", "零元整"},
            {"0.999", "零壹元整"},
            {"12.5", " 壹拾贰元伍角"},
            {"12.05", " 壹拾贰元零伍分"},
            {"40.08", " 肆拾元零捌分"},
            {"101", " 壹佰零壹元整"},
            {"1010", " 壹仟零壹拾元整"},
            {"1234.56", " 壹仟贰佰叁拾肆元伍角陆分"},
            {"10000", " 壹万整"},
            {"10001", " 壹万零壹元整"},
            {"3000500", " 叁佰万零伍佰元整"},
            {"100000000", " 壹亿元整"},
            {"100010000", " 壹亿零壹万整"},
            {"-12.3", "负 壹拾贰元叁角"},
            {"-0.5", "负零元伍角"},
            {"-0.004", "负零元整"},
            {"9999999999999.99", " 玖万玖仟玖佰玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖元玖角玖分"},
            {"10000000000000", ""},
        };
        for (const auto& [amount, text] : cases) QCOMPARE(f_amount_upper(*host::decimal::parse(QString{amount})), text);
        QCOMPARE(f_get_week(1) + f_get_week(7) + f_get_week(8), "星期日星期六");
    }

    void reads_silent_films() {
        const auto number = [](quint32 value) {
            const auto bytes = qToLittleEndian(value);
            return QByteArray{reinterpret_cast<const char*>(&bytes), 4};
        };
        const auto chunk = [&](const char* name, const QByteArray& content) {
            return name + number(content.size()) + content;
        };
        // 2 × 1 pixels in three colours each; lines are filled up to four bytes.
        const auto format = number(40) + number(2) + number(1) + number(1 | 24 << 16) + QByteArray(24, 0);
        const auto frame = [](char blue, char red) {
            return QByteArray{}.append(blue).append(2, 0).append(2, 0).append(red).append(2, 0);
        };
        const auto film_of = [&](const QByteArray& format, const QByteArray& first, const QByteArray& second) {
            return chunk("RIFF", "AVI " +
                                     chunk("LIST", "hdrl" + chunk("avih", number(40'000)) +
                                                       chunk("LIST", "strl" + chunk("strf", format))) +
                                     chunk("LIST", "movi" + chunk("00db", first) + chunk("00db", second)));
        };
        const auto film = film_of(format, frame('\xff', '\x00'), frame('\x00', '\xff'));
        QTemporaryDir folder;
        QFile file{folder.filePath("film.avi")};
        const auto write = [&](const QByteArray& content) {
            QVERIFY(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
            file.close();
        };
        // 4 × 2 pixels in three colours, in runs. The second frame changes two pixels of the upper line.
        write(film_of(number(40) + number(4) + number(2) + number(1 | 8 << 16) + number(1) + QByteArray(12, 0) +
                          number(3) + number(0) + number(0) + number(0xff0000) + number(0x0000ff),
                      QByteArray::fromHex("0401 0000 0401 0001"), QByteArray::fromHex("0002 0101 0202 0001")));
        const auto runs = host::clip::load(file.fileName());
        QCOMPARE(runs.frames.size(), 2u);
        const auto changed = runs.frames[1].toImage();
        for (int place = 0; place < 8; ++place)
            QCOMPARE(changed.pixel(place % 4, place / 4), place == 1 || place == 2 ? qRgb(0, 0, 255) : qRgb(255, 0, 0));
        write(film);
        const auto read = host::clip::load(file.fileName());
        QCOMPARE(read.frames.size(), 2u);
        QCOMPARE(read.milliseconds, 40);
        QCOMPARE(read.frames[0].toImage().pixelColor(0, 0).rgb(), qRgb(0, 0, 255));
        QCOMPARE(read.frames[1].toImage().pixelColor(1, 0).rgb(), qRgb(255, 0, 0));
        QVERIFY(host::clip::load("none.avi").frames.empty());
        host::open<w_cinema>();
        auto& screen = host::the<w_cinema>()->film;
        QCOMPARE(screen.of_playavi(file.fileName()), 1);
        QCOMPARE(screen.widget()->size(), QSize(2, 1));
        for (const auto colour : {qRgb(255, 0, 0), qRgb(0, 0, 255)})
            QTRY_COMPARE(screen.widget()->grab().toImage().pixel(colour == qRgb(255, 0, 0), 0), colour);
        QCOMPARE(screen.of_playavi("none.avi"), 0);
        host::close(host::the<w_cinema>());
        // Cut off anywhere, it is read as far as it goes.
        for (qsizetype length = 0; length < film.size(); length += 3) {
            write(film.first(length));
            QVERIFY(host::clip::load(file.fileName()).frames.size() < 3);
        }
    }

    void commands_a_text_printer() {
        QTemporaryDir folder;
        host::print_to_file(folder.filePath("bytes"));
        kdr_n_cst_printcom printer;
        const long job = printer.of_printstart("测试");
        QVERIFY(job > 0);
        QCOMPARE(printer.of_printinit(job), 1);
        QCOMPARE(printer.of_printdirection(job, 0), 1);
        QCOMPARE(printer.of_printlang(job, "CN"), 1);
        QCOMPARE(printer.of_printpagelen(job, 66), 1);
        QCOMPARE(printer.of_printnewline(job, 3), 1);
        for (const int refused :
             {printer.of_printdirection(job, 2), printer.of_printfont(job, -1), printer.of_printlang(job, "cn"),
              printer.of_printpagelen(job, 128), printer.of_printbeep(job, 0), printer.of_printnewline(job + 1, 1)})
            QCOMPARE(refused, -1);
        QCOMPARE(printer.of_printclose(job), 1);
        QCOMPARE(printer.of_printclose(job), -1);
        QFile file{folder.filePath("bytes")};
        QVERIFY(file.open(QIODevice::ReadOnly));
        QCOMPARE(file.readAll().toHex(' '), "1b 40 0d 1b 55 00 1c 26 1b 43 42 0a 0a 0a");
        host::print_to_file({});
    }
};

QTEST_MAIN(test_small_functions)
#include "test_small_functions.moc"
