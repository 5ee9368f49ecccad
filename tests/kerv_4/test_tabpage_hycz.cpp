/*
 * Recharges a member's balance the way a cashier would, by typing, clicking and pressing Return,
 * then compares boxes, messages, database rows and a receipt with values worked out by hand. The
 * slots run in the order they are declared and share one till, one set of books and member 5, so
 * what one test writes is still there for the next; init() empties just the page. A test that
 * changes the member's card or deletes him has to undo that at its end, and has to take the
 * messages it causes.
 */
#include <QtTest>

#include "host/datawindow/printed_pages.h"
#include "host/value/text.h"
#include "kerv_4/settlement/receipt.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/drawn_texts.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"

using desk::type_into;

namespace {

tabpage_hycz& page() {
    return desk::pages().tabpage_hycz;
}

void serve(const QString& member) {
    user::enter(page().sle_cz, member);
}

/// The four amounts, as they are shown.
QString amounts() {
    // Typed amount, gift, their total and the sum to pay, in this order: 1250 with a gift of 50
    // gives "1,250 50 1,300 1,250". The masks of the boxes put in the commas.
    QStringList shown;
    for (const host::edit_mask* box : std::initializer_list<host::edit_mask*>{&page().em_cz_jine, &page().em_zs_jine,
                                                                              &page().em_dz_jine, &page().em_czyf_jine})
        shown += host::format(host::number(box->text()), box->mask());
    return shown.join(' ');
}

}  // namespace

class test_tabpage_hycz : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        // The balance starts at 10 rather than 0, so the final check can tell adding from
        // overwriting: 10 + 1250 + 50 = 1310.
        books_->run(
            "UPDATE store.kt_member SET level_id = 3, card_number = 'V5', username = '萧美玲', all_money = 0, "
            "give_money = 0, stay_money = 10, all_score = 0, stay_score = 0 WHERE id = 5");
        // Sets how much money brings a point: 1250 / 100 = 12.5, which is expected as 13.
        books_->run("UPDATE store.kt_config SET many_recharge = 100 WHERE company_id = 1");
        desk::open();
        desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
    }
    void cleanupTestCase() { till_.reset(); }
    void init() { user::click(host::the<w_index_syqt>()->st_new); }
    // take() also empties the recorder, so a message that a test did not expect fails that test
    // here and cannot slip into the next one.
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    // A member is served and cleared first, so the test would notice if an empty search brought
    // the earlier customer back.
    void finds_nobody_without_a_text() {
        serve("18628692784");
        user::click(host::the<w_index_syqt>()->st_new);
        serve("");
        user::click(page().cb_cz_find);
        QVERIFY(!page().customer.served() && !page().dw_cz_member_find.visible());
        QVERIFY(page().sle_cz.has_focus());
    }

    /// A recharge with all that it can have, compared with rows and a receipt worked out by hand.
    void adds_to_the_balance() {
        serve("18628692784");
        QVERIFY(!page().sle_cz.enabled() && page().em_cz_jine.has_focus());
        user::click(page().cb_cz_find);
        QCOMPARE(messages_.take(), QStringList{"要换会员，请先点【清空页面】"});
        user::type("1200");
        user::press(Qt::Key_Return);
        QVERIFY(page().em_zs_jine.has_focus());
        user::type("50");
        // The first employee gets what the rules give, the second a fixed 30. When the amount
        // rises from 1200 to 1250 below, the first commission must become 25.00, 2 % of 1250,
        // while the second stays at 30.00.
        desk::credit<w_syqt_tc_cz>([] { user::click(page().cb_3); }, "周子豪");
        desk::credit<w_syqt_tc_cz>([] { user::click(page().cb_3); }, "林晓燕", "30");
        type_into(page().em_cz_jine, "1250");  // the commissions follow
        QCOMPARE(amounts(), "1,250 50 1,300 1,250");
        user::click(page().em_zs_jine);
        desk::work_in<w_syqt_cz>([] { user::press(Qt::Key_Return); },
                                 [](auto& dialog) {
                                     QVERIFY(!dialog.rb_ye.visible() && dialog.em_fk.has_focus());
                                     user::click(dialog.rb_wx);
                                     type_into(dialog.sle_remark, "老客户");
                                     user::click(dialog.cb_sk);
                                 });
        QCOMPARE(messages_.take(), QStringList{"会员充值成功 ..."});
        QCOMPARE(amounts(), "0 0 0 0");
        QVERIFY(!page().dw_cz_hyxx.visible() && !page().dw_cz_tc.visible() && page().em_cz_jine.has_focus());

        const auto id = books_->read("SELECT MAX(id) FROM store2.kt_order_recharge");
        QCOMPARE(books_->rows("store2.kt_order_recharge", "id", id),
                 "key 1 1 17 5 2 number 1250.00 50.00 13 1300.00 1250.00 1 4 2 老客户 now now");
        // The id of each row differs between runs. The pattern finds a number that is followed by
        // another number and a 2, and puts a bar in its place: "41 3 2 25.00" becomes "|3 2
        // 25.00".
        QCOMPARE(books_->rows("store2.kt_order_recharge_percent", "order_id", id)
                     .replace(QRegularExpression{"(^| )\\d+ (?=\\d+ 2 )"}, "|"),
                 "|3 2 25.00 1 1 key 5 3 1250.00 1 now now|1 2 30.00 1 1 key 5 3 1250.00 1 now now");
        // The id of the recharge is kept in order_id here, while recharge_id stays 0.
        QCOMPARE(books_->read("SELECT member_id, order_id, recharge_id, score_count, score_name, score_status, "
                              "record_status FROM store2.kt_member_score_record ORDER BY id DESC LIMIT 1"),
                 "5 " + id + " 0 13 充值送积分 1 2");
        QCOMPARE(books_->read("SELECT all_money, give_money, stay_money, all_score, stay_score FROM store.kt_member "
                              "WHERE id = 5"),
                 "1250.00 50.00 1310.00 13 13");

        receipt printed{recharge_document, 1, "A002", host::number(id)};
        for (const double width : {58, 80}) {
            host::printed_pages pages{printed, {width, 0, 4}, 203};
            drawn_texts paper{pages.size(), 203};
            QPainter painter{&paper};
            pages.paint(painter, 0);
            const auto lines = paper.lines();
            QCOMPARE(lines.mid(2, 1) + lines.mid(5),
                     (QStringList{"员工： A002", "卡号： V5", "姓名： 萧美玲", "余额： 1,310.00", "积分： 13",
                                  "支付方式： 微信", "充值金额： 1,250.00", "赠送金额： 50.00", "充值合计： 1,300.00",
                                  recharge_document.titles.footer1, recharge_document.titles.footer2}));
        }
    }

    // Without the rules no commission can be worked out, so no row may be added, even though an
    // employee was picked.
    void credits_nobody_before_the_rules_are_there() {
        serve("18628692784");
        type_into(page().em_cz_jine, "100");
        till_->line.cut(3, cut_proxy::before, true);  // the third read: roles and staff come first
        desk::credit<w_syqt_tc_cz>([] { user::click(page().cb_3); }, "周子豪");
        till_->line.set_reachable(true);
        QCOMPARE(messages_.take(), (QStringList{"提成规则读取失败，请稍后重试 ...", "请选择参与提成的员工..."}));
        QCOMPARE(page().dw_cz_tc.row_count(), 0);
    }

    /// The member's card is scanned after the amount was typed.
    void takes_the_amount_first() {
        type_into(page().em_cz_jine, "100");
        serve("18628692784");
        QString due;
        desk::work_in<w_syqt_cz>([] { user::click(page().cb_cz_sk); },
                                 [&](auto& dialog) { due = dialog.em_yfj.text(); });
        QCOMPARE(due, "100.00");
    }

    // A card scanned twice lands in the amount box the second time, where 08801 reads as 8,801.00.
    // The page asks before it goes on; here the focus stays in the box and the next entry, 500,
    // replaces the number.
    void asks_about_an_amount_that_is_the_card() {
        books_->run("UPDATE store.kt_member SET card_number = '08801' WHERE id = 5");
        serve("08801");
        user::enter("08801");
        QCOMPARE(messages_.take(), QStringList{"充值 8,801.00 元，确定吗？"});
        QVERIFY(page().em_cz_jine.has_focus());
        user::enter("500");
        QCOMPARE(amounts(), "500 0 500 500");
        QVERIFY(page().em_zs_jine.has_focus());
        // tells_who_was_deleted_meanwhile() finds the member by V5, so the card number has to be
        // put back.
        books_->run("UPDATE store.kt_member SET card_number = 'V5' WHERE id = 5");
    }

    /// A deleted member can be served, but not when he was deleted after he was chosen.
    void tells_who_was_deleted_meanwhile() {
        const auto recharge = [](const std::function<void()>& meanwhile) {
            desk::work_in<w_syqt_cz>([] { user::click(page().cb_cz_sk); },
                                     [&](auto& dialog) {
                                         meanwhile();
                                         user::click(dialog.cb_sk);
                                     });
        };
        serve("18628692784");
        type_into(page().em_cz_jine, "100");
        // Drops the changes noted so far. The call after the refused recharge then returns just
        // what came later, and none of that may concern money.
        books_->changes();
        recharge([this] { books_->run("UPDATE store.kt_member SET delete_time = '1' WHERE id = 5"); });
        QCOMPARE(messages_.take(), QStringList{"会员充值失败，该会员已在别处删除 ..."});
        QCOMPARE(books_->changes().filter("money"), QStringList{});
        user::click(host::the<w_index_syqt>()->st_new);
        messages_.take();
        page().clear();
        serve("V5");
        type_into(page().em_cz_jine, "100");
        recharge([] {});
        QCOMPARE(messages_.take(), QStringList{"会员充值成功 ..."});
        books_->run("UPDATE store.kt_member SET delete_time = NULL WHERE id = 5");
    }

    void tells_what_is_missing() {
        const auto ask = [this](const host::control& button) {
            user::click(button);
            return messages_.take().join('|');
        };
        // A gift alone is no recharge: it counts in the total, 0 + 500, but the sum to pay stays 0
        // and both buttons refuse. They ask for the member first and for the amount second.
        type_into(page().em_zs_jine, "500");
        QCOMPARE(ask(page().cb_3), "请先选择充值的会员 ...");
        QCOMPARE(ask(page().cb_cz_sk), "请选择充值的会员 ...");
        QVERIFY(page().sle_cz.has_focus());
        serve("18628692784");
        QCOMPARE(ask(page().cb_3), "无充值金额，不能选择提成员工 ...");
        QCOMPARE(ask(page().cb_cz_sk), "请输入充值金额...");
        QVERIFY(page().em_cz_jine.has_focus());
        QCOMPARE(amounts(), "0 500 500 0");
    }

private:
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_tabpage_hycz)
#include "test_tabpage_hycz.moc"
