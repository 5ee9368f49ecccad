/*
 * Saves one small store in many file kinds and examines the bytes that were written. init rebuilds
 * two rows before each function, and the helper bytes() saves to a fixed path in a temporary
 * folder and reads the file back. Text kinds are compared as UTF-8, the older kinds in the code
 * page. The second name is full of quotes, a comma, a backslash and a tag, so that each kind has
 * to show how it protects them.
 */
#include <QtTest>

#include "host/datawindow/data_store.h"
#include "host/printing/printers.h"
#include "host/value/text.h"

using host::file_kind;

namespace {

// Eight values over four columns make two rows. name and money have header texts, which become
// headings in the files; sex and born have none and appear under their column names. For SQL the
// name column is written as username, the part of its dbname after the dot.
const char* members = R"(datawindow() header(height=80) detail(height=80)
    table(column=(type=char(40) name=name dbname="m.username") column=(type=decimal(2) name=money)
      column=(type=long name=sex values="男	1/女	2") column=(type=date name=born) update="kt_member")
    text(band=header name=name_t text="姓名") text(band=header name=money_t text="余额")
    column(id=2 x=500) column(id=1 x=0) column(id=3 x=900) column(id=4 x=1200)
    data("张三", "1234567.80", 1, "1990-02-28", "", "-0.05", 2, null))";

}  // namespace

/// Saved files are complete, and hold every text and amount as it is.
class test_saved_rows : public QObject {
    Q_OBJECT

private slots:
    void init() {
        QCOMPARE(rows_.create(members), 1);
        rows_.set_item(2, u"name", "O'Neil, \"x\" \\ <b>");
    }

    void texts_for_people_and_programs() {
        // The file begins with a byte order mark. saved() doesn't show it, because
        // QString::fromUtf8 skips it.
        QVERIFY(bytes(file_kind::csv).startsWith("\xef\xbb\xbf"));
        const auto csv = saved(file_kind::csv);
        // A field with commas or quotes is enclosed in quotes and its own quotes are doubled. The
        // null date leaves the last field empty, and codes are saved as stored, 2 and not 女.
        QCOMPARE(csv,
                 "姓名,余额,sex,born\r\n张三,1234567.80,1,1990-02-28\r\n"
                 "\"O'Neil, \"\"x\"\" \\ <b>\",-0.05,2,\r\n");
        QCOMPARE(saved(file_kind::text).section("\r\n", 1, 1), "张三\t1234567.80\t1\t1990-02-28");
        // Inside an SQL text the single quote and the backslash are both doubled, and null is
        // written as NULL rather than as an empty text.
        QVERIFY(saved(file_kind::sql_insert)
                    .endsWith("INSERT INTO kt_member (`username`, `money`, `sex`, `born`) VALUES "
                              "('O''Neil, \"x\" \\\\ <b>', -0.05, 2, NULL);\n"));
        // The HTML table has what the list shows.
        const auto html = saved(file_kind::html_table);
        QVERIFY(html.contains("<tr><th>姓名</th><th>余额</th><th>sex</th><th>born</th></tr>"));
        QVERIFY(html.contains("<td>O'Neil, &quot;x&quot; \\ &lt;b&gt;</td><td>-0.05</td><td>女</td>"));
    }

    void sheets() {
        const auto in_page = [](const char* text) { return host::to_code_page(QString{text}); };
        // The first record is in row 2, since row 1 holds the headings. Amounts go in without
        // quotes, as numbers.
        QVERIFY(bytes(file_kind::sylk).contains(in_page("C;Y2;X1;K\"张三\"\r\nC;Y2;X2;K1234567.80\r\n")));
        const auto interchange = bytes(file_kind::dif);
        // Three tuples: the headings and two records.
        QVERIFY(interchange.contains("TUPLES\r\n0,3\r\n") && interchange.contains(in_page("\"张三\"")));
        const auto book = bytes(file_kind::excel);
        QCOMPARE(book.first(8).toHex(), "d0cf11e0a1b11ae1");
        QCOMPARE(book.size() % 512, 0);
        const QString name = "张三";
        // Two characters are four bytes of UTF-16. This and the comparison of the double below
        // take the bytes as they lie in memory, so they expect a little-endian machine.
        QVERIFY(book.contains(QByteArray{reinterpret_cast<const char*>(name.utf16()), 4}));
        const double money = 1234567.8;
        QVERIFY(book.contains(QByteArray{reinterpret_cast<const char*>(&money), 8}));

        const auto table = bytes(file_kind::dbase3);
        // A header of 32 bytes and its end mark, 32 bytes for each of four fields, two records,
        // and one byte at the end: 240 in all. A record begins with one byte for its deletion
        // mark. The name field is 17 wide, the length of the longer name, so 张三 with its four
        // bytes is followed by 13 spaces.
        QCOMPARE(table.size(), 33 + 4 * 32 + 2 * (1 + 17 + 10 + 1 + 10) + 1);
        QVERIFY(table.contains(in_page("张三") + QByteArray(13, ' ') + "1234567.80"));
    }

    /// Their code page lacks this character, and programs read them line by line.
    void older_kinds_hold_any_text() {
        // A character the code page lacks becomes a question mark, one for the emoji as well
        // although it takes two UTF-16 units. The line break becomes a single space, giving "马?
        // ?".
        rows_.set_item(1, u"name", "马䶮\r\n😀");
        for (const auto kind : {file_kind::dif, file_kind::sylk, file_kind::dbase3, file_kind::wk1})
            QVERIFY(host::from_code_page(bytes(kind)).contains("马?"));
        for (const auto kind : {file_kind::dif, file_kind::sylk})
            QVERIFY(host::from_code_page(bytes(kind)).contains("\"马? ?\""));
    }

    void reports_open_again() {
        const auto file = bytes(file_kind::ps_report);
        host::data_store copy;
        // The layout with its data starts 1536 bytes into the report, as UTF-8 text that create()
        // accepts.
        QCOMPARE(copy.create(QString::fromUtf8(file.sliced(1536))), 1);
        QCOMPARE(copy.row_count(), 2);
        QCOMPARE(copy.item_text(2, u"name"), rows_.item_text(2, u"name"));
        QCOMPARE(copy.display_text(*copy.layout().object(u"sex"), 1), "男");
        QVERIFY(copy.item(2, u"born").is_null());
    }

    /// On a roll a page may be longer than any picture, or have no length.
    void pictures() {
        host::print_to_file("roll", 58);
        const QString page = R"(datawindow() detail(height=%1) table(column=(type=long name=id)) data(1, 2)
            text(name=t_1 text="x" width=900 height=80))";
        // A height of 100 gives a picture. With 100,000 or 0 no picture is written, and bytes()
        // answers "refused", which doesn't begin with the expected bytes.
        for (const auto& [height, whole] : {std::pair{100, true}, {100'000, false}, {0, false}}) {
            rows_.create(page.arg(height));
            QCOMPARE(bytes(file_kind::wmf).startsWith("\xd7\xcd\xc6\x9a"), whole);
        }
        host::print_to_file({});
    }

    void leaves_no_half_file() {
        QCOMPARE(rows_.save_as("/nowhere/at/all.csv", file_kind::csv), -1);
        const auto old = bytes(file_kind::dbase3);
        // One character more than a dBase text field can hold. The save has to fail without having
        // touched the file that is already there.
        rows_.set_item(1, u"name", QString{255, 'x'});
        QCOMPARE(rows_.save_as(path_, file_kind::dbase3), -1);
        QFile file{path_};
        QVERIFY(file.open(QIODevice::ReadOnly));
        QCOMPARE(file.readAll(), old);
        // No temporary file is left beside it either.
        QCOMPARE(QDir{folder_.path()}.entryList(QDir::Files).size(), 1);
    }

private:
    QByteArray bytes(file_kind kind) {
        QFile file{path_};
        // A failed save and an unreadable file give the same word, which no test expects as
        // content.
        return rows_.save_as(path_, kind) == 1 && file.open(QIODevice::ReadOnly) ? file.readAll() : "refused";
    }
    QString saved(file_kind kind) { return QString::fromUtf8(bytes(kind)); }

    host::data_store rows_;
    QTemporaryDir folder_;
    // Built from folder_, which must therefore be declared before it.
    QString path_ = folder_.filePath("members");
};

QTEST_MAIN(test_saved_rows)
#include "test_saved_rows.moc"
