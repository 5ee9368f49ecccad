#include <QFile>
#include <QtTest>

#include "kerv/globals.h"
#include "kerv/password.h"
#include "tests/support/demonstration_shop.h"
#include "zu_base/dbconn/f_condb.h"

/// What database/README.md gives an owner to enter does what it says, on the goods and members of the demonstration.
class test_owner : public QObject {
    Q_OBJECT

private slots:
    void enters_what_no_window_does() {
        demonstration_shop();
        f_condb();
        // So the program stores a quick sale that is paid from the balance.
        QVERIFY(sqlca.execute("UPDATE store2.kt_order_product SET pay_money = use_balance WHERE use_balance > 0"));
        QFile readme{qEnvironmentVariable("SHOP_SOURCE", ".") + "/database/README.md"};
        QVERIFY(readme.open(QFile::ReadOnly));
        static const QRegularExpression statement{"^    (?:INSERT|UPDATE)[^;]+;", QRegularExpression::MultilineOption},
            opening{"INSERT INTO (\\S+)[^;]+ VALUES"};
        QStringList emptied;
        for (const auto& found : statement.globalMatch(QString::fromUtf8(readme.readAll()))) {
            auto sql = found.captured();
            if (const auto table = opening.match(sql).captured(1); !table.isEmpty() && !emptied.contains(table)) {
                QVERIFY(sqlca.execute("DELETE FROM " + table));
                emptied += table;
            }
            for (const auto& [number, table] :
                 {std::pair{"CZ…", "recharge WHERE"}, {"SP…", "product WHERE use_balance > 0 AND"}})
                if (sql.contains(number))
                    sql.replace(number, newest(table));
            QVERIFY2(sqlca.execute(sql) && sqlca.matched() > 0, qPrintable(sql + sqlca.sqlerrtext()));
        }

        QString employee, member;
        long long wrong = 0;
        QVERIFY(
            sqlca.select_into("SELECT e.password, m.password FROM store.kt_employee e, store.kt_member m WHERE "
                              "e.company_id = 1 AND e.deletetime IS NULL AND m.card_number = 'V000002'",
                              {}, employee, member));
        QVERIFY(is_password("the new one", employee) && is_password("the new one", member));
        QVERIFY(sqlca.select_into(
            "SELECT COUNT(*) FROM store.kt_member m LEFT JOIN (SELECT member_id, SUM(order_money - reduce_money - "
            "coupon_money) paid FROM store2.kt_order_product WHERE order_status = 1 GROUP BY member_id) o "
            "ON o.member_id = m.id WHERE stay_money <> all_money + give_money - use_money OR total_pay <> "
            "COALESCE(o.paid, 0)",
            {}, wrong));
        QCOMPARE(wrong, 0);
    }

private:
    static QString newest(const QString& documents) {
        QString number;
        sqlca.select_into("SELECT MAX(order_number) FROM store2.kt_order_" + documents +
                              " company_id = 1 AND member_id > 0 AND order_status = 1",
                          {}, number);
        return number;
    }
};

QTEST_GUILESS_MAIN(test_owner)
#include "test_owner.moc"
