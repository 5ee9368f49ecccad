#include <QtTest>

#include "tests/support/interrupted_till.h"
#include "tests/support/sale_page.h"

class test_interrupted_sale : public QObject {
    Q_OBJECT

private slots:
    void is_stored_once() {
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
};

QTEST_MAIN(test_interrupted_sale)
#include "test_interrupted_sale.moc"
