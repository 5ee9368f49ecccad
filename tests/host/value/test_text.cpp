#include <QtTest>

#include "host/value/reading_order.h"
#include "host/value/text.h"

using host::decimal;
using host::value;

class test_text : public QObject {
    Q_OBJECT

private slots:
    void reads_numbers_from_boxes();
    void joins_the_digits_of_a_phone();
    void formats_numbers();
    void formats_moments();
    void reads_dates_and_times();
    void default_texts_read_back();
    void null_is_neither_empty_nor_zero();
    void cuts_at_whole_characters();
    void converts_code_page_936();
    void stands_where_people_look_it_up();
};

void test_text::reads_numbers_from_boxes() {
    const struct {
        const char *text, *number;
        bool strict;
    } cases[] = {
        {"1,200", "1200", false}, {" 10.89 ", "10.89", false}, {"12,345,678.90", "12345678.90", false},
        {"9.", "9", true},        {"-3", "-3", true},          {"", "0", false},
        {"12元", "0", false},     {"1 or 1=1", "0", false},    {"nan", "0", false},
        {"100,5", "0", false},    {"1,0056", "0", false},      {"0,500", "0", false},
        {"1e3", "0", true},
    };
    for (const auto& [text, number, strict] : cases) {
        QCOMPARE(host::number(QString{text}).to_text(), number);
        QCOMPARE(host::is_number(QString{text}), strict);
    }
}

void test_text::joins_the_digits_of_a_phone() {
    QCOMPARE(host::unspaced_number("138 1234\u00a05\u200b678 "), "13812345678");
    for (const char* other : {"", " ", "2 号", "O'Neil 5", "-5 0"}) QCOMPARE(host::unspaced_number(other), other);
}

void test_text::formats_numbers() {
    const struct {
        value number;
        const char *pattern, *text;
    } cases[] = {
        {*decimal::parse(u"1234567.895"), "###,###,##0.00", "1,234,567.90"},
        {*decimal::parse(u"-1234.5"), "###,###,##0.00", "-1,234.50"},
        {*decimal::parse(u"-0.001"), "0.00", "0.00"},
        {*decimal::parse(u"0.95"), "##0%", "95%"},
        {*decimal::parse(u"10.5"), "###,###,###", "11"},
        {999, "###,###,##0", "999"},
        {0, "###,###,###", "0"},
        {0.5, "#.00", "0.50"},
        {1.5, "0.##", "1.5"},
        {2, "0.##", "2"},
        {7, "00", "07"},
        {88, "¥#,##0.0", "¥88.0"},
        {33.5, "[general]", "33.5"},
        {33.0, "", "33"},
        {"文本", "0.00", "文本"},
        {nullptr, "0.00", ""},
    };
    for (const auto& [number, pattern, text] : cases) QCOMPARE(host::format(number, QString{pattern}), text);
}

void test_text::formats_moments() {
    const QDateTime moment{{2024, 3, 5}, {14, 7, 9, 120}};
    const struct {
        value moment;
        const char *pattern, *text;
    } cases[] = {
        {moment, "yyyymmddhhmmssff", "2024030514070912"},
        {moment, "YYYY年MM月DD日", "2024年03月05日"},
        {moment, "yyyy-mm-dd hh:mm", "2024-03-05 14:07"},
        {moment, "hh时mm分", "14时07分"},
        {moment.date(), "m/d yy", "3/5 24"},
        {moment.time(), "hh:mm:ss", "14:07:09"},
    };
    for (const auto& [value, pattern, text] : cases) QCOMPARE(host::format(value, QString{pattern}), text);
}

void test_text::reads_dates_and_times() {
    const QDate day{2024, 2, 29};
    for (const char* text :
         {"2024-02-29", "2024/2/29", " 2024.02.29 ", "20240229", "2024年2月29日", "２０２４－０２－２９"})
        QCOMPARE(host::date(QString{text}), day);
    for (const char* text : {"2023-02-29", "2024-2.29", "24-02-29", "2024-02-29x", "20230229", "2024229", ""})
        QVERIFY2(!host::date(QString{text}).isValid(), text);

    QCOMPARE(host::time(u"8:05"), QTime(8, 5));
    QCOMPARE(host::time(u"23:59:59.12"), QTime(23, 59, 59, 120));
    for (const char* text : {"174530", "17:45:30", "１７：４５：３０"})
        QCOMPARE(host::time(QString{text}), QTime(17, 45, 30));
    QCOMPARE(host::time(u"24:00"), QTime(0, 0));
    QCOMPARE(host::time(u"now"), QTime(0, 0));
}

void test_text::default_texts_read_back() {
    const QDateTime moment{{2024, 3, 5}, {14, 7, 9}};
    const value shown{value{moment}.to_text()};
    QCOMPARE(shown.to_text(), "2024-03-05 14:07:09");
    QCOMPARE(shown.to_datetime(), moment);
    QCOMPARE(shown.to_date(), moment.date());
    QCOMPARE(shown.to_time(), moment.time());
    QCOMPARE(value{"2024-03-05"}.to_datetime(), moment.date().startOfDay());
    QCOMPARE(value{"14:07:09"}.to_time(), moment.time());
    QVERIFY(!value{"14:07:09"}.to_datetime().isValid());
}

void test_text::null_is_neither_empty_nor_zero() {
    QVERIFY(value{QString{}}.is_null() && value{decimal::null()}.is_null() && value{QDate{}}.is_null());
    QVERIFY(!value{""}.is_null() && !(value{""} == value{}) && !(value{0} == value{}));
    QVERIFY(value{}.to_text().isNull() && value{}.to_decimal().is_null());
    QVERIFY(host::mid(QString{}, 1).isNull());
    QVERIFY(!host::mid("中文", 3).isNull() && host::mid("中文", 3).isEmpty());
}

void test_text::cuts_at_whole_characters() {
    const QString text = "a中𠮷文";
    QCOMPARE(host::mid("储值卡消费", 3, 1), "卡");
    QCOMPARE(host::mid("储值卡消费", 4, 99), "消费");
    QCOMPARE(host::cut(text, 3), "a中𠮷");
    QCOMPARE(host::cut(text, 4), text);
    QCOMPARE(host::cut(text, 0), "");
    QCOMPARE(host::cut_bytes(text, 2), "a");
    QCOMPARE(host::cut_bytes(text, 3), "a中");
    QCOMPARE(host::cut_bytes(text, 4), "a中𠮷");
    QCOMPARE(host::cut_bytes(text, 6), text);
}

void test_text::converts_code_page_936() {
    QCOMPARE(host::to_code_page(u"收款€"), "\xca\xd5\xbf\xee\x80");
    QCOMPARE(host::to_code_page(u"䶮 𠮷"), "? ?");
    QCOMPARE(host::from_code_page("\xca\xd5\xbf\xee 1"), "收款 1");
    QCOMPARE(host::from_code_page("a\xca "), QString("a") + QChar{0xfffd} + " ");
    const QString long_text = QString{"会员"}.repeated(5000);
    QCOMPARE(host::from_code_page(host::to_code_page(long_text)), long_text);
}

void test_text::stands_where_people_look_it_up() {
    const QStringList order{"",     "(x)", "10",   "9",  "alba", "Alban", "Bob", "bob2", "é",  "（甲）", "阿Bao",
                            "阿宝", "陈",  "陈伟", "何", "黄",   "林",    "吴",  "曾",   "郑", "😀",     "𠮷野"};
    for (qsizetype i = 1; i < order.size(); ++i)
        QVERIFY2(host::reading_key(order[i - 1]) < host::reading_key(order[i]), qPrintable(order[i]));
    QCOMPARE(host::reading_key(u"张vip"), host::reading_key(u"张VIP"));
}

QTEST_APPLESS_MAIN(test_text)
#include "test_text.moc"
