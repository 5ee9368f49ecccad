#include <QtTest>

#include "host/system/registry.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_4/desk/suspended_order.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/cut_proxy.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/message_recorder.h"
#include "tests/support/user.h"
#include "zu_base/dbconn/f_condb.h"

using host::decimal;

namespace {

constexpr int shampoo = 67, haircut = 1, member = 5, walk_in = 0, beautician = 3;

tabpage_syjz& page() {
    return host::the<w_index_syqt>()->tab_1.tabpage_syjz;
}
w_syqt_syjz& checkout() {
    return *host::the<w_syqt_syjz>();
}

void run(const QString& sql, std::initializer_list<host::value> arguments = {}) {
    QVERIFY2(sqlca.execute(sql, arguments) && sqlca.commit(), qPrintable(sqlca.sqlerrtext()));
}
/// One row as text.
QString read(const QString& sql, std::initializer_list<host::value> arguments = {}) {
    sqlca.revive();
    const auto rows = sqlca.select(sql, arguments);
    QStringList texts;
    for (const auto& row : rows.value())
        for (const auto& column : row) texts += column.to_text();
    sqlca.rollback();
    return texts.join(' ');
}

void add_line(int product, const char* name, int type, int number, int price) {
    auto& cart = page().dw_syjz_1;
    const long row = cart.insert_row();
    for (const auto& [column, value] :
         std::initializer_list<std::pair<QStringView, host::value>>{{u"company_id", 1},
                                                                    {u"store_id", 1},
                                                                    {u"product_id", product},
                                                                    {u"product_name", name},
                                                                    {u"product_type", type},
                                                                    {u"product_number", number},
                                                                    {u"product_price", price},
                                                                    {u"product_money", price * number},
                                                                    {u"profit_money", 10 * number},
                                                                    {u"expire_time", "2027-12-31"}})
        cart.set_item(row, column, value);
    page().em_jine.set_text(cart.item_text(1, u"h_jine"));
}

/// Two bottles and a haircut, 100.00 together.
void fill_desk(int customer) {
    page().clear();
    if (customer == walk_in)
        page().st_zt.set_text(tabpage_syjz::walk_in);
    else
        QVERIFY(page().take_member(customer));
    add_line(shampoo, "洗发水", 1, 2, 30);
    add_line(haircut, "洗剪吹", 2, 1, 40);
}

void add_commission() {
    auto& list = page().dw_sy_tc;
    const long row = list.insert_row();
    list.set_item(row, u"company_id", 1);
    list.set_item(row, u"employee_id", beautician);
    list.set_item(row, u"percent_money", 5);
}

/// Works in the checkout and leaves it.
void at_checkout(const std::function<void()>& work) {
    host::run_later([&] {
        work();
        if (host::the<w_syqt_syjz>())
            user::click(checkout().cb_close);
    });
    host::open<w_syqt_syjz>();
    QVERIFY(!host::the<w_syqt_syjz>());
}

void choose_first_coupon() {
    user::click(checkout().st_yhq);
    user::double_click(checkout().dw_yhq, 300, 150);
}

void pay() {
    if (checkout().sle_pass.visible())
        user::type("888888");
    user::press(Qt::Key_Return);
}

const QString orders = "SELECT COUNT(*) FROM store2.kt_order_product";
const QString sale =
    "SELECT pay_id, order_money, reduce_money, coupon_money, use_balance, pay_money, give_score "
    "FROM store2.kt_order_product WHERE id = ?";
const QString account =
    "SELECT total_pay, use_money, stay_money, all_score, stay_score FROM store.kt_member WHERE id = 5";
/// Points in the ledger, uses on cards, coupons used, commissions paid, stock.
const QString bookings =
    "SELECT (SELECT GROUP_CONCAT(member_id, ':', score_count) FROM store2.kt_member_score_record WHERE order_id = "
    "o.id), "
    "(SELECT GROUP_CONCAT(member_id, ':', all_count, ':', surplus_count) FROM store.kt_member_card "
    "WHERE order_id = o.id), "
    "(SELECT COUNT(*) FROM store.kt_member_coupon WHERE id = o.coupon_id AND coupon_status = 2), "
    "(SELECT COUNT(*) FROM store2.kt_order_product_percent WHERE order_id = o.id AND status = 1), "
    "(SELECT stock FROM store2.kt_product_stock WHERE store_id = 1 AND product_id = 67) "
    "FROM store2.kt_order_product o WHERE id = ?";

QString last_order() {
    return read("SELECT MAX(id) FROM store2.kt_order_product");
}

}  // namespace

class test_checkout : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        auto settings = demonstration_shop();
        line_ = std::make_unique<cut_proxy>(settings.port);
        settings.port = line_->port();
        host::set_installation(settings);
        f_condb();
        li_company_id = li_store_id = 1;
        li_employee_id = 2;
        host::open<w_frame>();
        host::open_sheet<w_index_syqt>();
        host::run_posted();
    }
    void cleanupTestCase() {
        host::close(host::the<w_frame>());
        host::run_posted();
        sqlca.disconnect();
        sqlca2.disconnect();
        line_.reset();
    }
    void init() {
        li_many_cost = 10;
        run("UPDATE store.kt_member SET total_pay = 0, use_money = 0, stay_money = 500, all_score = 0, stay_score = 0 "
            "WHERE id = 5");
        run("UPDATE store2.kt_product_stock SET stock = 1 WHERE store_id = 1 AND product_id = 67");
        run("DELETE FROM store.kt_member_coupon WHERE member_id = 5");
        run("INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "VALUES (1, 5, 100, 15, '2020-01-01')");
    }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void stores_a_sale_data() {
        QTest::addColumn<int>("customer");
        QTest::addColumn<host::radio_button w_syqt_syjz::*>("means");
        QTest::addColumn<QString>("extras");  // coupon, discount, commission, no points
        QTest::addColumn<QString>("order");
        QTest::addColumn<QString>("member");
        QTest::addColumn<QString>("booked");
        using w = w_syqt_syjz;
        const QString untouched = "0.00 0.00 500.00 0 0";
        QTest::newRow("walk-in, cash") << walk_in << &w::rb_xj << ""
                                       << "2 100.00 0.00 0.00 0.00 100.00 10" << untouched << "  0 0 -1";
        QTest::newRow("walk-in, WeChat") << walk_in << &w::rb_wx << "discount commission"
                                         << "4 100.00 4.50 0.00 0.00 95.50 10" << untouched << "  0 1 -1";
        QTest::newRow("member, balance") << member << &w::rb_ye << "commission"
                                         << "8 100.00 0.00 0.00 100.00 0.00 10"
                                         << "100.00 100.00 400.00 10 10"
                                         << "5:10 5:1:1 0 1 -1";
        QTest::newRow("member, balance, coupon") << member << &w::rb_ye << "coupon"
                                                 << "8 100.00 0.00 15.00 85.00 0.00 9"
                                                 << "85.00 85.00 415.00 9 9"
                                                 << "5:9 5:1:1 1 0 -1";
        QTest::newRow("member, cash, coupon") << member << &w::rb_xj << "coupon commission"
                                              << "2 100.00 0.00 15.00 0.00 85.00 9"
                                              << "85.00 0.00 500.00 9 9"
                                              << "5:9 5:1:1 1 1 -1";
        QTest::newRow("member, Alipay") << member << &w::rb_zfb << "discount"
                                        << "5 100.00 4.50 0.00 0.00 95.50 10"
                                        << "95.50 0.00 500.00 10 10"
                                        << "5:10 5:1:1 0 0 -1";
        QTest::newRow("member, card") << member << &w::rb_yhk << "no points"
                                      << "6 100.00 0.00 0.00 0.00 100.00 0"
                                      << "100.00 0.00 500.00 0 0"
                                      << " 5:1:1 0 0 -1";
        QTest::newRow("member, other") << member << &w::rb_qt << ""
                                       << "7 100.00 0.00 0.00 0.00 100.00 10"
                                       << "100.00 0.00 500.00 10 10"
                                       << "5:10 5:1:1 0 0 -1";
    }
    void stores_a_sale() {
        QFETCH(int, customer);
        QFETCH(host::radio_button w_syqt_syjz::*, means);
        QFETCH(QString, extras);
        fill_desk(customer);
        if (extras.contains("discount"))
            page().em_jine.set_text("95.495");
        if (extras.contains("commission"))
            add_commission();
        if (extras.contains("no points"))
            li_many_cost = 0;
        const auto before = read(orders).toInt();
        at_checkout([&] {
            user::click(checkout().*means);
            if (extras.contains("coupon"))
                choose_first_coupon();
            pay();
        });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(page().dw_syjz_1.row_count() + page().dw_sy_tc.row_count(), 0);
        QCOMPARE(read(orders).toInt(), before + 1);
        const auto id = last_order();
        QTEST(read(sale, {id}), "order");
        QTEST(read(account), "member");
        QTEST(read(bookings, {id}), "booked");
        QCOMPARE(
            read("SELECT member_id, order_status, order_name, remark FROM store2.kt_order_product WHERE id = ?", {id}),
            QString::number(customer) + " 1 洗发水等多个商品 ");
    }

    /// Wherever the line breaks, before or after the server has done its part: nothing is left behind, and the next
    /// confirm stores the sale once.
    void stores_a_sale_once() {
        for (const auto moment : {cut_proxy::before, cut_proxy::after}) {
            QStringList told;
            for (int request = 1; told.isEmpty() || told.last() != "收款成功 ..."; ++request) {
                init();
                fill_desk(member);
                add_commission();
                const auto before = read(orders).toInt();
                at_checkout([&] {
                    choose_first_coupon();
                    line_->cut(request, moment);
                    pay();
                    told += messages_.take();
                    if (!host::the<w_syqt_syjz>())
                        return;
                    QCOMPARE(read(orders).toInt(), before);
                    QCOMPARE(read(account), "0.00 0.00 500.00 0 0");
                    user::press(Qt::Key_Return);
                    QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
                });
                line_->cut(0, moment);
                QCOMPARE(read(orders).toInt(), before + 1);
                QCOMPARE(read(account), "85.00 85.00 415.00 9 9");
                QCOMPARE(read(bookings, {last_order()}), "5:9 5:1:1 1 1 -1");
            }
            // Each step has failed once, and each has told so.
            told.removeDuplicates();
            QCOMPARE(told, (QStringList{"会员资料读取失败，请稍后重试 ...", "收款失败，错误码 01 ...",
                                        "收款失败，错误码 02 ...", "收款失败，错误码 03 ...", "收款失败，错误码 04 ...",
                                        "收款失败，错误码 05 ...", "收款失败，错误码 06 ...", "收款失败，错误码 07 ...",
                                        "收款成功 ..."}));
        }
    }

private:
    message_recorder messages_;
    std::unique_ptr<cut_proxy> line_;
};

QTEST_MAIN(test_checkout)
#include "test_checkout.moc"
