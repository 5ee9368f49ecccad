/*
 * Checks how SQL text with `?` places and a list of values becomes the text and the remaining
 * arguments that go to the server. The tests call `statement::read`, with or without rules about
 * the tables, and compare its result; no server is needed. The rules give the widths to which
 * texts are cut and the defaults for required columns. The result also tells whether a statement
 * writes and into which table it inserts, which `transaction` needs for resending and for proving
 * a commit.
 */
#include <QtTest>

#include "host/database/statement.h"

using host::decimal, host::value;

class test_statement : public QObject {
    Q_OBJECT
private slots:
    void places_values_data();
    void places_values();
    void cuts_texts_to_their_columns();
    void fills_required_columns();
    void tells_writes_and_inserts_apart();
};

// `text` is the expected SQL and `left` what stays an argument. An empty `text` means that the
// statement must be refused.
void test_statement::places_values_data() {
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QList<value>>("arguments");
    QTest::addColumn<QByteArray>("text");
    QTest::addColumn<QByteArrayList>("left");
    using list = QList<value>;
    using left = QByteArrayList;
    const decimal price = decimal::scaled(1250, 2);
    // The decimal is written into the text with both of its places, while the integer stays an
    // argument.
    QTest::newRow("numbers stay exact") << "set a=a-?, b=?" << list{price, 3} << QByteArray{"set a=a-12.50, b=?"}
                                        << left{"3"};
    // Parentheses keep the sign apart from the minus signs before it, since `--` can begin a
    // comment.
    QTest::newRow("a negative one after a minus") << "a--?" << list{-price} << QByteArray{"a--(-12.50)"} << left{};
    // A null QString counts as NULL, unlike an empty one.
    QTest::newRow("null") << "a=?,b=?" << list{nullptr, QString{}} << QByteArray{"a=NULL,b=NULL"} << left{};
    QTest::newRow("a SELECT keeps places")
        << "select a=? or b=?" << list{"'; drop table t; --", QDate{2022, 6, 5}} << QByteArray{"select a=? or b=?"}
        << left{"'; drop table t; --", "2022-06-05"};
    // The first value is itself a question mark. Once placed and quoted it must not be taken for
    // another place. Quotes and backslashes in values get a backslash.
    QTest::newRow("what writes has all values")
        << "update t set a=?,b=?,c=?" << list{"?", 1, "'; drop table t; --\\"}
        << QByteArray{R"(update t set a='?',b=1,c='\'; drop table t; --\\')"} << left{};
    // Just the last question mark is a place. The doubled quote and the quote behind a backslash
    // don't end the text they stand in.
    QTest::newRow("places in texts, names and comments")
        << "select '?''?\\'?', \"?\", `?` /* ? */ -- ?\n from t # ?\n where a=?" << list{7}
        << QByteArray{"select '?''?\\'?', \"?\", `?` /* ? */ -- ?\n from t # ?\n where a=?"} << left{"7"};
    QTest::newRow("too few values") << "a=? and b=?" << list{1} << QByteArray{} << left{};
    QTest::newRow("too many values") << "a=?" << list{1, 2} << QByteArray{} << left{};
    QTest::newRow("a text without end") << "a='?" << list{1} << QByteArray{} << left{};
}

void test_statement::places_values() {
    QFETCH(QString, sql);
    QFETCH(QList<value>, arguments);
    QFETCH(QByteArray, text);
    QFETCH(QByteArrayList, left);
    const auto statement = host::statement::read(sql, {arguments.data(), static_cast<std::size_t>(arguments.size())});
    QCOMPARE(statement.has_value(), !text.isEmpty());
    if (!statement)
        return;
    QCOMPARE(statement->text, text);
    QByteArrayList kept;
    // An argument is either an integer, at index 0, or bytes; both are turned into bytes for the
    // comparison.
    for (const auto& argument : statement->arguments)
        kept += argument.index() == 0 ? QByteArray::number(std::get<0>(argument)) : std::get<1>(argument);
    QCOMPARE(kept, left);
}

// Width counts characters, not UTF-16 units: with a width of 2 the emoji stays whole, although it
// takes two units. Columns without a rule, such as `c`, keep their text.
void test_statement::cuts_texts_to_their_columns() {
    const host::table_rules tables{.widths = {{"store.t.a", 2}, {"store.t.b", 3}, {"t.a", 1}}};
    const auto cut = [&](const char* sql, std::initializer_list<value> arguments) {
        return QString::fromUtf8(host::statement::read(sql, {arguments.begin(), arguments.size()}, tables)->text);
    };
    // The comma inside `if(...)` doesn't move on to the next column, so its text is still cut to
    // the 2 characters of `a`.
    QCOMPARE(cut("insert into store.t(n, a, b, c) values(?, ?, ?, ?), (1, if(1, ?, ''), default, ?)",
                 {12345, "王😀䶮", "12345", "12345", "12345", "12345"}),
             "insert into store.t(n, a, b, c) values(12345, '王😀', '123', '12345'), (1, if(1, '12', ''), default, "
             "'12345')");
    // Names match whatever their quoting and case. The value compared with `A` is cut as well, so
    // that it can equal a text that was cut when stored.
    QCOMPARE(cut("UPDATE `store`.`t` SET `b`=CASE id WHEN ? THEN ? WHEN ? THEN ? END, c=? WHERE A = ?",
                 {1, "12345", 2, "67890", "12345", "12345"}),
             "UPDATE `store`.`t` SET `b`=CASE id WHEN 1 THEN '123' WHEN 2 THEN '678' END, c='12345' WHERE A = '12'");
    QCOMPARE(cut("update t set a=?", {"12345"}), "update t set a='1'");
}

// `c` is missing from the list and is added to it and to both rows, while the `default` given for
// `b` is replaced by its rule. The second row begins with `(2)`, whose parenthesis must not be
// taken for the end of the row.
void test_statement::fills_required_columns() {
    const host::table_rules tables{.required = {{"t", {{"b", "''"}, {"c", "0"}}}}};
    const auto filled = [&](const char* sql) {
        return QString::fromUtf8(host::statement::read(sql, {}, tables)->text);
    };
    QCOMPARE(filled("insert into t(a, `B`) values(1, default), ((2), 'b')"),
             "insert into t(a, `B`,`c`) values(1, '',0), ((2), 'b',0)");
    for (const char* other : {"insert into u(a) values(1)", "insert into t values(1, 2, 3)", "update t set a=(1)",
                              "insert into t(a) values(1) on duplicate key update a=values(a)"})
        QCOMPARE(filled(other), other);
}

void test_statement::tells_writes_and_inserts_apart() {
    const auto read = [](const char* sql) { return *host::statement::read(sql, {}); };
    // A SELECT that locks rows counts as writing, because the lock is lost with the connection.
    for (const char* sql : {"select a from t", " (select a from t) union select b from u", "show columns from t"})
        QVERIFY2(!read(sql).writes, sql);
    for (const char* sql : {"select a from t\n where b=1 for update", "select a from t lock in share mode",
                            "insert into t values(1)", "update t set a=1", "truncate t"})
        QVERIFY2(read(sql).writes, sql);

    QCOMPARE(read("insert into store.`t`(a) values(1)").inserts_into, "store.`t`");
    // These may report rows that are not new, or have been inserted from a SELECT, for which the server reports no
    // keys.
    for (const char* other : {"insert into t(a) select a from u", "insert ignore into t values(1)",
                              "insert into t values(1) on duplicate key update a=1",
                              "insert into t values(1) returning a", "replace into t values(1)", "update t set a=1"})
        QVERIFY2(read(other).inserts_into.isEmpty(), other);
}

QTEST_GUILESS_MAIN(test_statement)
#include "test_statement.moc"
