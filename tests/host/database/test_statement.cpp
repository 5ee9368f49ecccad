#include <QtTest>

#include "host/database/statement.h"

using host::decimal, host::value;

class test_statement : public QObject {
    Q_OBJECT
private slots:
    void places_values_data();
    void places_values();
    void notices_tables_without_database_data();
    void notices_tables_without_database();
    void notices_what_a_transaction_must_know();
};

void test_statement::places_values_data() {
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QList<value>>("arguments");
    QTest::addColumn<QByteArray>("text");
    QTest::addColumn<QList<QByteArray>>("texts");
    using list = QList<value>;
    using texts = QList<QByteArray>;
    const decimal price = decimal::scaled(1250, 2);
    QTest::newRow("numbers stay exact") << "set a=a-?, b=?" << list{price, 3} << QByteArray{"set a=a-12.50, b=3"}
                                        << texts{};
    QTest::newRow("a negative one after a minus") << "a--?" << list{-price} << QByteArray{"a--(-12.50)"} << texts{};
    QTest::newRow("null") << "a=?,b=?" << list{nullptr, QString{}} << QByteArray{"a=NULL,b=NULL"} << texts{};
    QTest::newRow("texts are bound") << "a=? or b=?" << list{"'; drop table t; --", QDate{2022, 6, 5}}
                                     << QByteArray{"a=? or b=?"} << texts{"'; drop table t; --", "2022-06-05"};
    QTest::newRow("a text that looks like a place")
        << "a=?,b=?,c=?" << list{"?", 1, "x"} << QByteArray{"a=?,b=1,c=?"} << texts{"?", "x"};
    QTest::newRow("places in texts, names and comments")
        << "select '?''?\\'?', \"?\", `?` /* ? */ -- ?\n from t # ?\n where a=?" << list{7}
        << QByteArray{"select '?''?\\'?', \"?\", `?` /* ? */ -- ?\n from t # ?\n where a=7"} << texts{};
    QTest::newRow("too few values") << "a=? and b=?" << list{1} << QByteArray{} << texts{};
    QTest::newRow("too many values") << "a=?" << list{1, 2} << QByteArray{} << texts{};
    QTest::newRow("a text without end") << "a='?" << list{1} << QByteArray{} << texts{};
}

void test_statement::places_values() {
    QFETCH(QString, sql);
    QFETCH(QList<value>, arguments);
    QFETCH(QByteArray, text);
    QFETCH(QList<QByteArray>, texts);
    const auto statement = host::statement::read(sql, {arguments.data(), static_cast<std::size_t>(arguments.size())});
    QCOMPARE(statement.has_value(), !text.isEmpty());
    if (!statement)
        return;
    QCOMPARE(statement->text, text);
    QCOMPARE(QList<QByteArray>(statement->texts.begin(), statement->texts.end()), texts);
}

void test_statement::notices_tables_without_database_data() {
    QTest::addColumn<QString>("sql");
    QTest::addColumn<bool>("named");
    const auto add = [](const char* sql, bool named) { QTest::newRow(sql) << QString{sql} << named; };
    add("select a, b from store.t where c in (1, 2) order by a, b", true);
    add("select a from store.t x, store2.u y where x.a=y.a", true);
    add("select a from store.t x, u y where x.a=y.a", false);
    add("select a from store.t left join `u` on t.a=u.a", false);
    add("select a from `store`.`t` left join store2.u on t.a=u.a", true);
    add("select a from (select max(a) a, b from store.t) x, u", false);
    add("select a, (select max(b) from u) from store.t", false);
    add("select a from store.t union all select a from u", false);
    add("select a from store.t where b=1 for update", true);
    add("insert into store.t(a, b) values(1, 2)", true);
    add("insert into t values(1, 2)", false);
    add("insert into store.t(a) select a from u", false);
    add("insert into store.t(a) values(1) on duplicate key update a=2", true);
    add("update store.t set a=1, b=2 where c=3", true);
    add("update t set a=1", false);
    add("delete from store.t where a=1", true);
    add("delete from t", false);
    add("truncate store.t", false);
}

void test_statement::notices_tables_without_database() {
    QFETCH(QString, sql);
    QFETCH(bool, named);
    QCOMPARE(host::statement::read(sql, {})->names_databases, named);
}

void test_statement::notices_what_a_transaction_must_know() {
    const auto read = [](const QString& sql, std::initializer_list<value> arguments = {}) {
        return *host::statement::read(sql, {arguments.begin(), arguments.size()});
    };
    QVERIFY(!read("select a from t").writes);
    QVERIFY(read("select a from t for update").writes);
    QVERIFY(read("select a from t lock in share mode").writes);
    QVERIFY(read("insert into t values(1)").writes);

    QCOMPARE(read("insert into store.`t`(a) values(1)").inserts_into, "store.`t`");
    QCOMPARE(read("insert into t(a) values((select max(a) from u))").inserts_into, "t");
    // The server reports no keys of rows that it has selected.
    for (const char* other : {"insert into t(a) select a from u", "insert ignore into t values(1)",
                              "insert into t values(1) on duplicate key update a=1",
                              "insert into t values(1) returning a", "replace into t values(1)", "update t set a=1"})
        QVERIFY2(read(other).inserts_into.isEmpty(), other);

    const auto update =
        read("update store.t x set a=?, b=(select 1 from u where c=?) where d=? and e=?", {"a", "c", 4, "e"});
    QCOMPARE(update.concerned, "SELECT * FROM store.t x where d=4 and e=?");
    QCOMPARE(update.texts.at(update.concerned_texts), "e");
    QCOMPARE(read("delete from t where a=1").concerned, "SELECT * FROM t where a=1");
    QVERIFY(read("update t set a=1").concerned.isEmpty());

    using columns = std::vector<QByteArray>;
    QCOMPARE(update.columns, (columns{"A", "", ""}));
    QCOMPARE(read("update t set a=concat(?, a, ?), t.`b`=? where c=?", {"1", "2", "3", "4"}).columns,
             (columns{"", "", "B", ""}));
    const auto insert = read("insert into store.t(`a`, b, c, d) values(?, upper(?), ?, ?), (?, null, ?, ?)",
                             {"1", "2", 3, "4", "5", "6", "7"});
    QCOMPARE(insert.table, "store.t");
    QCOMPARE(insert.columns, (columns{"A", "", "D", "A", "C", "D"}));
}

QTEST_GUILESS_MAIN(test_statement)
#include "test_statement.moc"
