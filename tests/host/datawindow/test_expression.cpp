/*
 * Evaluates expressions against a small store of two rows and compares the results as text.
 * evaluates_data lists pairs of expression and expected result; QtTest then calls evaluates once
 * for each pair, with a new store every time. Two words in the result column are special: "null"
 * stands for a null value, and "refused" for an expression that must not be accepted at all.
 */
#include <QtTest>

#include "host/datawindow/data_store.h"

using host::data_store;

class test_expression : public QObject {
    Q_OBJECT

private slots:
    void evaluates_data() {
        QTest::addColumn<QString>("result");
        // Null takes part in logic as an unknown: "or" with a true side is 1 and "and" with a
        // false side is 0, otherwise the result stays null, and if() treats null as false. Amounts
        // keep their two decimals, so 12.5 * 3 is 37.50. mod takes the sign of its first number,
        // and rgb(1,2,3) is 1 + 2 * 256 + 3 * 65536 = 197121.
        const struct {
            const char *expression, *result;
        } cases[] = {
            {"1 + 2 * 3 - 8 / 4", "5"},
            {"-id * (2 - 5)", "6"},
            {"1/2", "0.5"},
            {"1/0", "null"},
            {"price * 3", "37.50"},
            {"'a' + \"b~\"~~\"", "ab\"~"},
            {"'a' + none", "null"},
            {"0 = none", "null"},
            {"id = 2 or none = 1", "1"},
            {"id = 3 or none = 1", "null"},
            {"id = 3 and none = 1", "0"},
            {"not id = 3 and 1 = 1", "1"},
            {"1 = 1 or 1 = 1 and 1 = 2", "1"},
            {"NOT(none = 1)", "null"},
            {"if(none = 1, 'yes', 'no')", "no"},
            {"if(not none = 1, 'yes', 'no')", "no"},
            {"isnull(none)", "1"},
            {"name='Ab%c'", "1"},
            {"name='ab%c'", "0"},
            {"name like 'A%c'", "1"},
            {"name like '_b%'", "1"},
            {"name not like '%x%'", "1"},
            {"price like '12.%'", "1"},
            {"id between 1 and 2 and price>12", "1"},
            {"id not between 1 and 2", "0"},
            {"id in (5, 2)", "1"},
            {"name not in ('a','b')", "1"},
            {"ID<>2", "0"},
            {"price >= '12.5'", "1"},
            {"born = date('2024/02/29')", "1"},
            {"born < datetime('2024-02-29 10:00')", "1"},
            {"time('10:01') > time('10:00')", "1"},
            {"pos(lower(name),'%c')>0", "1"},
            {"contains(name,'B%C')", "1"},
            {"contains(price,'2.5') and not contains(name,'x')", "1"},
            {"contains(none,'x') or contains(name,'x')", "null"},
            {"left(name,2) + trim('  x ')", "Abx"},
            {"mod(7,2)", "1"},
            {"mod(-7,2)", "-1"},
            {"rgb(1,2,3)", "197121"},
            {"getrow() = currentrow()", "0"},
            {"sum(  price  for all )", "112.50"},
            {"count(born for all)", "1"},
            {"sum(if(id>0,id,0) for all) / count(id for all)", "1.5"},
            {"total * 2", "225.00"},
            {"lookupdisplay(id)", "two"},
            {"pagecount()", "1"},
            // None of these is an expression.
            {"id =", "refused"},
            {"(id", "refused"},
            {"id 2", "refused"},
            {"nobody", "refused"},
            {"nothing(1)", "refused"},
            {"'open", "refused"},
            {"loop + 1", "refused"},
        };
        // The expression serves as the name of its test row, where evaluates picks it up again
        // through currentDataTag.
        for (const auto& [expression, result] : cases) QTest::newRow(expression) << QString{result};
    }
    void evaluates();
};

void test_expression::evaluates() {
    data_store rows;
    // Expressions are evaluated for the second row: id 2, price 12.5, name Ab%c. The first row
    // matters for the aggregates: 100 + 12.5 is 112.50, and its null date leaves count(born for
    // all) at 1. The compute named loop refers to itself, and an expression that uses it must be
    // refused.
    rows.create(
        "table(column=(type=long name=id values=\"two\t2\") column=(type=decimal(2) name=price) column=(type=char(9) "
        "name=name) column=(type=date name=born) column=(type=long name=none)) compute(name=total "
        "expression=\"sum(price "
        "for all)\") compute(name=loop expression=\"loop\") data(1,\"100\",\"\",null,null, "
        "2,\"12.5\",\"Ab%c\",\"2024-02-29\",null)");
    const QString expression = QTest::currentDataTag();
    QFETCH(QString, result);
    if (result == "refused") {
        // set_filter is used here because it reports a refusal by its return value of -1.
        QCOMPARE(rows.set_filter(expression), -1);
        return;
    }
    const auto given = rows.evaluate(expression, 2);
    QCOMPARE(given.is_null() ? "null" : given.to_text(), result);
}

QTEST_GUILESS_MAIN(test_expression)
#include "test_expression.moc"
