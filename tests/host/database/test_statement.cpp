#include <QtTest>

#include "host/database/statement.h"

using host::decimal, host::value;

class test_statement : public QObject {
    Q_OBJECT
private slots:
    void places_values_data();
    void places_values();
    void tells_writes_and_inserts_apart();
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

void test_statement::tells_writes_and_inserts_apart() {
    const auto read = [](const char* sql) { return *host::statement::read(sql, {}); };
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
