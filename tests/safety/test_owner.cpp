/*
 * Runs the SQL that the documentation offers to an owner and checks what it leaves in the
 * database. The first test takes the statements out of the README in their order, puts real ids in
 * place of the placeholders, and then compares balances, commissions and count cards with the
 * documents behind them. The second strips the tables, runs `indexes.sql` and expects the same
 * indexes as before. Both find their files through SHOP_SOURCE, or from the current directory when
 * it is not set.
 */
#include <QFile>
#include <QtTest>

#include "kerv/globals.h"
#include "kerv/password.h"
#include "tests/support/bare_tables.h"
#include "tests/support/demonstration_shop.h"
#include "zu_base/dbconn/f_condb.h"

/// What database/README.md gives an owner to enter does what it says, on the goods and members of the demonstration.
class test_owner : public QObject {
    Q_OBJECT

private slots:
    void enters_what_no_window_does() {
        demonstration_shop();
        f_condb();
        // Like a quick sale from the balance, which has its amount in `pay_money`, too.
        QVERIFY(sqlca.execute("UPDATE store2.kt_order_product SET pay_money = use_balance WHERE use_balance > 0"));
        QFile readme{qEnvironmentVariable("SHOP_SOURCE", ".") + "/database/README.md"};
        QVERIFY(readme.open(QFile::ReadOnly));
        // A statement is an indented block of the README that begins with one of three words and
        // runs to the semicolon, across lines if need be. A semicolon inside a text would
        // therefore cut it short.
        static const QRegularExpression statement{"^    (?:INSERT|UPDATE|SELECT)[^;]+",
                                                  QRegularExpression::MultilineOption},
            opening{"INSERT INTO (\\S+)[^;]+ VALUES"}, document{"UPDATE store2.kt_order_(\\S+)"};
        QStringList emptied;
        for (const auto& found : statement.globalMatch(QString::fromUtf8(readme.readAll()))) {
            auto sql = found.captured();
            // The first INSERT with VALUES for a table empties it; further ones add to what the
            // README has entered. An INSERT that selects its rows empties nothing.
            if (const auto table = opening.match(sql).captured(1); !table.isEmpty() && !emptied.contains(table)) {
                QVERIFY(sqlca.execute("DELETE FROM " + table));
                emptied += table;
            }
            // A statement about suspended orders needs a suspended document to work on, otherwise
            // it would match no row.
            const bool waits = sql.contains("order_status = 2");
            // The name of the table tells which kind of document the placeholder stands for:
            // `store2.kt_order_recharge` leads to a recharge.
            if (const auto changed = document.match(sql).captured(1); !changed.isEmpty())
                sql.replace("id = …", "id = " + newest(changed, waits));
            // The highest order number takes the place of the shortened one, so the statement
            // finds a sale that exists.
            sql.replace("'SP…'", "(SELECT CONVERT(MAX(order_number), CHAR) FROM store2.kt_order_product)");
            // The last one enters what the statement before it has found.
            QVERIFY2(sqlca.execute(sql) && (sqlca.matched() > 0) != sql.contains("NOT EXISTS"),
                     qPrintable(sql + sqlca.sqlerrtext()));
        }

        QString employee, member;
        long long wrong = 0;
        QVERIFY(
            sqlca.select_into("SELECT e.password, m.password FROM store.kt_employee e, store.kt_member m WHERE "
                              "e.company_id = 1 AND e.deletetime IS NULL AND m.card_number = 'V000002'",
                              {}, employee, member));
        // The stored values of employee and member both have to accept the password that the
        // statements have set.
        QVERIFY(is_password("the new one", employee) && is_password("the new one", member));
        // A member without paid orders has no row in the join and counts as 0. Any row that is
        // found has a balance or a total that its documents do not explain.
        QVERIFY(sqlca.select_into(
            "SELECT COUNT(*) FROM store.kt_member m LEFT JOIN (SELECT member_id, SUM(order_money - reduce_money - "
            "coupon_money) paid FROM store2.kt_order_product WHERE order_status = 1 GROUP BY member_id) o "
            "ON o.member_id = m.id WHERE stay_money <> all_money + give_money - use_money OR total_pay <> "
            "COALESCE(o.paid, 0)",
            {}, wrong));
        QCOMPARE(wrong, 0);
        // Returned documents give no commissions, and their uses are back on the count cards.
        for (const auto& [documents, status] :
             {std::pair{"recharge", "percent_status"}, {"consume_card", "percent_status"}, {"product", "status"}}) {
            // The table of commissions is named after that of the documents, but the column with
            // the status is not always called the same, so both are filled in.
            QVERIFY(
                sqlca.select_into(QString{"SELECT COUNT(*) FROM store2.kt_order_%1 o JOIN store2.kt_order_%1_percent "
                                          "p ON p.order_id = o.id WHERE p.%2 <> o.order_status"}
                                      .arg(documents, status),
                                  {}, wrong));
            QCOMPARE(wrong, 0);
        }
        // Uses count only while their document has status 1, so after a return both `use_count`
        // and `surplus_count` must have moved back.
        QVERIFY(sqlca.select_into(
            "SELECT COUNT(*) FROM store.kt_member_card c LEFT JOIN (SELECT card_id, SUM(count) uses FROM "
            "store2.kt_order_consume_card_detail d JOIN store2.kt_order_consume_card o ON o.id = d.order_id WHERE "
            "order_status = 1 GROUP BY card_id) u ON u.card_id = c.id WHERE use_count <> COALESCE(uses, 0) OR "
            "surplus_count <> all_count - use_count",
            {}, wrong));
        QCOMPARE(wrong, 0);
    }

    /// Last, since it leaves bare tables behind.
    void adds_the_indexes_to_other_databases() {
        // An open transaction keeps its locks on the tables it has read, and changing these tables
        // would wait for it.
        sqlca.rollback();
        books books;
        // Describes an index by table and columns in their order, like `store.kt_member(phone)`.
        // Names do not count, two equal indexes appear once, and primary keys are left out.
        const auto indexes = [&] {
            return books
                .read(
                    "SELECT DISTINCT CONCAT(table_schema, '.', table_name, '(', GROUP_CONCAT(column_name ORDER BY "
                    "seq_in_index), ')') one FROM information_schema.statistics WHERE table_schema IN ('store', "
                    "'store2') AND index_name <> 'PRIMARY' GROUP BY table_schema, table_name, index_name ORDER BY one")
                .split(' ');
        };
        const auto wanted = indexes();
        strip_tables(books);
        // Splitting an empty text gives one empty entry, not an empty list.
        QCOMPARE(indexes(), QStringList{""});
        QFile file{qEnvironmentVariable("SHOP_SOURCE", ".") + "/database/indexes.sql"};
        QVERIFY(file.open(QFile::ReadOnly));
        // Takes each CREATE at the start of a line up to its semicolon; other lines of the file
        // are passed over.
        static const QRegularExpression statement{"^CREATE[^;]+", QRegularExpression::MultilineOption};
        for (const auto& found : statement.globalMatch(QString::fromUtf8(file.readAll()))) books.run(found.captured());
        QCOMPARE(indexes(), wanted);
    }

private:
    /// The id of the document with the most commissions, the newest of several.
    static QString newest(const QString& documents, bool waits) {
        QString id;
        // The join leaves out documents without commissions, so that the check of their status has
        // something to find. A paid sale must also have used the balance: only then does its
        // return have to move the balance back.
        sqlca.select_into(
            QString{"SELECT o.id FROM store2.kt_order_%1 o JOIN store2.kt_order_%1_percent p ON p.order_id = "
                    "o.id WHERE o.company_id = 1 AND o.member_id > 0 AND order_status = ? %2 GROUP BY o.id ORDER BY "
                    "COUNT(*) DESC, o.id DESC LIMIT 1"}
                .arg(documents, documents == "product" && !waits ? "AND use_balance > 0" : ""),
            {waits ? 2 : 1}, id);
        return id;
    }
};

// No window is opened, so an application without a user interface is enough.
QTEST_GUILESS_MAIN(test_owner)
#include "test_owner.moc"
