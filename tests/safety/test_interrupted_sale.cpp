/*
 * Sells a cart in three ways, each handed to stores_once with its own tables: paid at once,
 * suspended, and suspended first and paid later. The first two build their cart within the steps,
 * while the last suspends one order beforehand and sets it back to unpaid at the start of the
 * steps.
 */
#include <QtTest>

#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/interrupted_till.h"
#include "tests/support/sale_page.h"

class test_interrupted_sale : public QObject {
    Q_OBJECT

private slots:
    void is_stored_once() {
        // The temporary till lives until the end of the whole expression, so it outlasts the call.
        interrupted_till{}.stores_once(
            sell, {"kt_member", "kt_member_card", "kt_member_coupon", "kt_member_score_record", "kt_order_product",
                   "kt_order_product_info", "kt_order_product_percent", "kt_product_stock"});
    }

    void is_suspended_once() {
        interrupted_till{}.stores_once(
            [](const confirm& confirm) {
                fill_cart();
                confirm([] { user::click(sale_page::page().cb_gd); });
            },
            {"kt_order_product", "kt_order_product_info", "kt_order_product_percent"});
    }

    /// Paying a suspended order inserts no row by which the till could find out whether a lost COMMIT was stored.
    void is_paid_once_after_it_has_waited() {
        interrupted_till till;
        sale_page::serve("");
        sale_page::enter_code("2100000024797");
        sale_page::commission(1, "周子豪");
        user::click(sale_page::page().cb_gd);
        // The order was suspended just now, so its id is the highest.
        const QString order = till.books.read("SELECT MAX(id) FROM store2.kt_order_product");
        const auto& cart = sale_page::page().dw_syjz_1;
        till.stores_once(
            [&](const confirm& confirm) {
                // Puts the order and its commission back as they are before payment. Without this,
                // a second run would find the order already paid and could not load it.
                till.books.run(
                    "UPDATE store2.kt_order_product o JOIN store2.kt_order_product_percent p ON p.order_id = o.id "
                    "SET o.order_status = 2, o.pay_id = 7, o.give_score = 0, p.status = 2 WHERE o.id = ?",
                    {order});
                till.books.changes();
                // One line in the cart shows that the suspended order, which has a single product,
                // has been loaded.
                insist([&] { return cart.row_count() == 1; },
                       [&] {
                           auto& orders = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
                           user::click(orders.rb_sk_zt);
                           auto& list = orders.dw_gd_01;
                           list.scroll_to_row(list.find("id = " + order, 1, list.row_count()));
                           user::click(orders.cb_gd_sk);
                       });
                // An empty cart is the sign that the payment went through. `cart` is a reference,
                // so each check sees the current rows.
                insist(
                    [&] { return cart.row_count() == 0; },
                    [&] {
                        sale_page::at_checkout([&] { confirm([] { user::click(host::the<w_syqt_syjz>()->cb_sk); }); });
                    });
            },
            {"kt_order_product", "kt_order_product_percent", "kt_product_stock"});
    }
};

QTEST_MAIN(test_interrupted_sale)
#include "test_interrupted_sale.moc"
