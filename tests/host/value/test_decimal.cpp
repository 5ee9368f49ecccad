#include <QtTest>

#include "host/object/script_error.h"
#include "host/value/decimal.h"

using host::decimal;

namespace {

decimal operator""_d(const char* text) {
    return *decimal::parse(QString{text});
}

/// The number of the script_error that a calculation ends with; 0 without one.
template <class F>
int error_of(F calculation) {
    try {
        calculation();
        return 0;
    } catch (const host::script_error& error) {
        return error.number();
    }
}

}  // namespace

class test_decimal : public QObject {
    Q_OBJECT

private slots:
    void calculates_exactly();
    void reads_and_writes();
    void rounds_halves_away_from_zero();
    void reports_what_does_not_fit();
    void null_answers_nothing();
};

void test_decimal::calculates_exactly() {
    const struct {
        decimal result;
        const char* text;
    } cases[] = {
        {200_d * 95 / 100, "190"},
        {12.50_d * 3, "37.50"},
        {99.99_d * 95 / 100, "94.9905"},
        {0.1_d + 0.2_d, "0.3"},
        {12.50_d + 1, "13.50"},
        {1 - 0.01_d, "0.99"},
        {1.50_d * 2.00_d, "3.00"},
        {10 / 4_d, "2.5"},
        {10.00_d / 4, "2.50"},
        {-7_d / 2, "-3.5"},
        {100_d / 3, "33.333333333333333333"},
        {-200_d / 3, "-66.666666666666666667"},
        {-7.5_d % 2, "-1.5"},
        {99999999999999999999999999999.99_d - 0.01_d, "99999999999999999999999999999.98"},
        {12345678901234567890_d * 98765432109876543_d, "1219326311370217949644871231852004270"},
        // Places beyond the 38 digits are rounded, not an error.
        {33.333333333333333333_d * 33.333333333333333333_d * 3, "3333.3333333333333332666666666666666667"},
        {12345678901234567890123456789_d + 0.00000000000000000001_d, "12345678901234567890123456789.000000000"},
    };
    for (const auto& [result, text] : cases) QCOMPARE(result.to_text(), text);

    QVERIFY(1.5_d == 1.50_d && 1.5_d < 1.51_d && -1 > -1.01_d && 2 != 2.01_d);
    QVERIFY(99999999999999999999999999999999999999_d > 0.00000000000000000000000000000000000001_d);
}

void test_decimal::reads_and_writes() {
    const struct {
        const char *text, *shown;  // null = no number
    } cases[] = {
        {"0", "0"},
        {"-0.50", "-0.50"},
        {"+5", "5"},
        {"9.", "9"},
        {".5", "0.5"},
        {"0.00", "0.00"},
        {"1.5e3", "1500"},
        {"25E-1", "2.5"},
        {"007", "7"},
        {"-0", "0"},
        {"", nullptr},
        {"-", nullptr},
        {".", nullptr},
        {"1,200", nullptr},
        {" 1", nullptr},
        {"1e", nullptr},
        {"nan", nullptr},
        {"inf", nullptr},
        {"0x10", nullptr},
        {"１", nullptr},
        {"1.2.3", nullptr},
        {"1e99", nullptr},
        {"0e99", "0"},
        {"1e-99", "0.00000000000000000000000000000000000000"},
        {"99999999999999999999999999999999999999", "99999999999999999999999999999999999999"},
        {"100000000000000000000000000000000000000", nullptr},
        {"0.1234567890123456789012345678901234567890123", "0.12345678901234567890123456789012345679"},
    };
    for (const auto& [text, shown] : cases) {
        const auto number = decimal::parse(QString{text});
        QCOMPARE(number.has_value(), shown != nullptr);
        if (number)
            QCOMPARE(number->to_text(), shown);
    }
    QCOMPARE(decimal{33.5}.to_text(), "33.5");
    QCOMPARE(decimal{0.1}.to_text(), "0.1");
    QCOMPARE(decimal{-50.0}.to_text(), "-50");
    QCOMPARE(decimal{1e20}.to_text(), "100000000000000000000");
    QCOMPARE((0.1_d).to_double(), 0.1);
    QCOMPARE((12345678901234567890.123_d).to_double(), 12345678901234567890.123);
    QCOMPARE(decimal::scaled(1250, 2).to_text(), "12.50");
}

void test_decimal::rounds_halves_away_from_zero() {
    QCOMPARE((2.345_d).round(2).to_text(), "2.35");
    QCOMPARE((-2.345_d).round(2).to_text(), "-2.35");
    QCOMPARE((2.3449_d).round(2).to_text(), "2.34");
    QCOMPARE((37.5_d).round(2).to_text(), "37.5");
    QCOMPARE((1250_d).round(-2).to_text(), "1300");
    QCOMPARE((0.5_d).to_integer(), 1);
    QCOMPARE((-50.5_d).to_integer(), -51);
    QCOMPARE((-50.5_d).truncate().to_text(), "-50");
    QCOMPARE((2.345_d).coefficient(2), 235);
    QCOMPARE((2.3_d).coefficient(4), 23000);
}

void test_decimal::reports_what_does_not_fit() {
    const decimal most = 99999999999999999999999999999999999999_d;
    using host::script_error;
    QCOMPARE(error_of([&] { return 1_d / 0; }), script_error::division_by_zero);
    QCOMPARE(error_of([&] { return 1_d % 0; }), script_error::division_by_zero);
    QCOMPARE(error_of([&] { return most + 1; }), script_error::overflow);
    QCOMPARE(error_of([&] { return -most - 1; }), script_error::overflow);
    QCOMPARE(error_of([&] { return most * most; }), script_error::overflow);
    QCOMPARE(error_of([&] { return most / 0.1_d; }), script_error::overflow);
    QCOMPARE(error_of([&] { return most.to_integer(); }), script_error::overflow);
    QCOMPARE(error_of([&] { return decimal{1e300}; }), script_error::overflow);
    QVERIFY(!most.coefficient(2));
}

void test_decimal::null_answers_nothing() {
    const decimal null = decimal::null();
    QVERIFY((null + 1).is_null() && (1 - null).is_null() && (null * 0).is_null() && (null / 0).is_null());
    QVERIFY(!(null == null) && !(null != null) && !(null != 1) && !(null < 1) && !(null >= 1));
    QVERIFY(null.to_text().isNull());
    QCOMPARE(null.to_integer(), 0);
    QVERIFY(!null.coefficient(2));
}

QTEST_APPLESS_MAIN(test_decimal)
#include "test_decimal.moc"
