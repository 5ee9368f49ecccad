/*
 * Lets two tills work on one database at the same time and checks that no money, points, uses or
 * goods are lost or counted twice. The test process starts its own program again as the second
 * till, which reports "open", serves its customers and then prints its counts as lines of number,
 * bar and text; the first adds them to its own. busy_till compares the messages with the stored
 * documents as it goes, and `faults` tests the database as a whole afterwards. A second test
 * brings about single conflicts on purpose, with a rival connection that holds the locks.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using namespace sale_page;

namespace {

constexpr int customers = 120;  // at each till
// The first four are messages of the program. The last three are keys of our own in the same map,
// and no message is equal to them.
const QString stored = "收款成功 ...", recharged = "会员充值成功 ...", used = "扣减成功 ...",
              exchanged = "兑换成功 ...", paid = "paid", credited = "credited", resumed = "resumed";

// The random run accepts these refusals, while waits_for_another_till() insists on them.
constexpr const char *balance_spent = "收款失败，该会员的余额已在别处使用，请选择其他支付方式 ...",
                     *coupon_used = "收款失败，该优惠券已在别处使用，请取消后重新结账 ...";

/// Works at random with the same few members and goods as the other till, and counts the messages.
class busy_till {
public:
    /// With 0 seconds it serves 120 customers on a good connection, otherwise so long on a bad one.
    busy_till(int seed, int seconds) : random_{static_cast<quint32>(seed)}, seconds_{seconds} {
        // Signs the documents of this till. The two seeds differ by one, so with seed 7 the tills
        // are 1000007 and 1000008 and never count each other's documents.
        li_employee_id = 1'000'000 + seed;
        // The starting point for note(), taken before the first customer.
        documents_ = count_documents();
        open();
        if (seconds == 0) {
            // Even the good connection gets a small delay, which leaves the tills time to get
            // between each other's statements.
            till_.line.set_delay(std::chrono::milliseconds{1});
            return;
        }
        till_.connect(true, 2);
        till_.line.make_bad(static_cast<quint32>(seed), 80);
        // Cuts the connections that exist: the program has to connect again by itself.
        till_.line.set_reachable(false);
        till_.line.set_reachable(true);
    }

    void serve_all() {
        // With 0 seconds this has expired at once, so the number of customers decides instead.
        const QDeadlineTimer closing{std::chrono::seconds{seconds_}};
        for (int customer = 0; seconds_ == 0 ? customer < customers : !closing.hasExpired(); ++customer) {
            // The empty text is a walk-in customer. Below, `*member` is true when there is a first
            // character, that is, for a member.
            const auto* member = one_of({"", "13658905794", "15076856206", "18628692784"});
            // Every customer gets one payment: 0 is a quick sale, 1 a recharge, the rest a sale
            // from the cart. A walk-in customer who draws 1 has no balance to recharge and gets a
            // sale, too. The totals at the end rely on this.
            const int wish = random_.bounded(5);
            if (wish == 0)
                sell_amount(member);
            else if (wish == 1 && *member)
                recharge(member);
            else
                sell(member);
            // What follows comes on top of the payment, and may be refused when uses or points
            // have run out.
            if (*member && random_.bounded(3) == 0)
                use_cards(member);
            if (*member && random_.bounded(3) == 0)
                exchange_points(member);
            if (random_.bounded(3) == 0)
                suspend(member);
            if (random_.bounded(2) == 0)
                resume();
        }
    }

    /// How often each message was shown; under `paid`, what the customers have paid; under `credited`, how many
    /// commissions there are; under `resumed`, how many suspended orders were paid.
    QMap<QString, host::decimal> counts;

private:
    template <class Choice>
    Choice one_of(std::initializer_list<Choice> choices) {
        // The upper bound is not included, so the index stays within the list. A choice that is
        // listed several times is drawn more often.
        return choices.begin()[random_.bounded(static_cast<int>(choices.size()))];
    }

    /// Counts the messages since the last time, and checks that each success was stored.
    void note(const host::decimal& due = 0) {
        int successes = 0;
        const auto messages = messages_.take();
        // Line breaks become spaces, since the second till prints one line for each text.
        for (const QString& message : messages) {
            const QString text = message.simplified();
            counts[text] += 1;
            successes += text == stored || text == recharged || text == used || text == exchanged;
            // The other two successes take no money, so `due` does not count for them.
            if (text == stored || text == recharged)
                counts[paid] += due;
        }
        const int documents = count_documents();
        // Stores the new count and gets the old one. With 7 documents before and one success there
        // must be 8; a payment that was stored but reported as failed gives 7 + 0 against 8. The
        // entry made here is never removed, so it fails the test.
        if (std::exchange(documents_, documents) + successes != documents)
            counts["untrue: " + messages.join(" / ").simplified()] += 1;
    }

    /// Counts the paid documents of this till. Its sales are signed in the remark: others may have begun them.
    int count_documents() {
        // An exchange of points is known by its employee, a sale by the remark that pay() enters.
        // Suspended orders do not count until they are paid.
        return books_
            .read(
                "SELECT (SELECT COUNT(*) FROM store2.kt_order_product WHERE order_status = 1 AND "
                "? = IF(is_point_convert = 1, employee_id, remark)) + "
                "(SELECT COUNT(*) FROM store2.kt_order_recharge WHERE employee_id = ?) + "
                "(SELECT COUNT(*) FROM store2.kt_order_consume_card WHERE employee_id = ?)",
                {li_employee_id, li_employee_id, li_employee_id})
            .toInt();
    }

    /// Waits before the next attempt on a bad connection; false on a good one, where there is none.
    bool pause() {
        if (seconds_ > 0)
            QTest::qWait(200);
        return seconds_ > 0;
    }

    /// Searches again on a bad connection, where several attempts may fail.
    bool find(const customer_choice& customer, const host::control& box, const char* member) {
        // On a good connection pause() is false and one attempt has to do; on a bad one there are
        // up to 99.
        for (int attempt = 1; attempt < 100 && !customer.served(); ++attempt) {
            user::enter(box, member);
            if (!pause())
                break;
        }
        return customer.served().has_value();
    }

    void use_cards(const char* member) {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
        if (find(page.customer, page.sle_ckkj_member, member)) {
            // The upper bound is excluded: one to three uses. Return takes one from the current
            // card, and the arrow may move on to another card.
            for (int uses = random_.bounded(1, 4); uses > 0; --uses) {
                user::press(Qt::Key_Return);
                user::press(one_of({Qt::Key_Up, Qt::Key_Down}));
            }
            user::click(page.cb_ckkj);
        }
        // Called even when the member was not found, so that the messages of the search are
        // counted here and not with the next step.
        note();
        page.clear();
    }

    void exchange_points(const char* member) {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
        // The result is not looked at: without a member the steps below run into refusals, which
        // are counted like others.
        find(page.customer, page.sle_jfdh_member, member);
        for (int lines = random_.bounded(1, 4); lines > 0; --lines)
            user::enter(page.sle_sp_jfdh_find, one_of({"M001", "2100000076598", "2100000060313"}));
        user::click(page.cb_jfdh_sk);
        note();
        page.clear();
    }

    void fill_cart(const char* member) {
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        if (*member)
            find(page().customer, page().sle_member, member);
        else
            serve(member);
        // Enters one to four codes. On a bad connection all of them may fail, so it goes on below
        // zero while the cart is empty, with a pause before each further code. On a good one
        // pause() is false and ends the loop.
        for (int lines = random_.bounded(1, 5);
             lines > 0 || (lines > -100 && page().dw_syjz_1.row_count() == 0 && pause()); --lines)
            enter_code(one_of({"2100000024797", "2100000025169", "2100000025534", "M001"}));
        if (random_.bounded(3) == 0)
            type_into(page().sle_youhui, one_of({"0.07", "3.5", "20"}));
        if (random_.bounded(5) == 0)
            sale_page::commission(1, "周子豪");
    }

    void sell(const char* member) {
        fill_cart(member);
        // Counted before the payment, since settle() clears the page at its end.
        const long commissions = page().dw_sy_tc.row_count();
        if (settle<w_syqt_syjz>(page(), page().cb_jz))
            counts[credited] += commissions;
    }

    void suspend(const char* member) {
        fill_cart(member);
        // The order gets no success message and no paid status, so for note() nothing has been
        // added.
        user::click(page().cb_gd);
        note();
        page().clear();
    }

    /// Resumes the newest order, as the other till may do too, changes it, and pays or suspends it.
    void resume() {
        auto& orders = desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        user::click(*one_of({&orders.rb_sk_zt, &orders.rb_hy_zt}));
        // The last row is the newest order, which is also where the other till looks: both often
        // take the same one.
        orders.dw_gd_01.scroll_to_row(orders.dw_gd_01.row_count());
        user::click(orders.cb_gd_sk);
        note();
        // There was no order, or the other till was quicker. note() has already counted the
        // message.
        if (!page().unsaved())
            return;
        // Leaves the other till time to pay or change the same order before this one does.
        QTest::qWait(50);
        sale_page::click_line(1, "product_number");
        // Selects the old number, so that the digit typed next replaces it.
        user::press(Qt::Key_A, Qt::ControlModifier);
        user::type(one_of({"1", "2", "3"}));
        if (random_.bounded(2) == 0)
            enter_code("M001");
        const long commissions = page().dw_sy_tc.row_count();
        if (random_.bounded(2) == 0) {
            user::click(page().cb_gd);
        } else {
            // One attempt and no second in cash, unlike settle(): when the other till has paid the
            // order, failing is the right outcome.
            desk::work_in<w_syqt_syjz>([] { user::click(page().cb_jz); },
                                       [this](auto& dialog) { pay(dialog, pay_by::cash, false); });
            // The page keeps its order until it is stored, so this tells whether the payment went
            // through.
            const bool served = !page().unsaved();
            counts[resumed] += served ? 1 : 0;
            counts[credited] += served ? commissions : 0;
        }
        // After a payment pay() has already counted its messages; this call is for the suspended
        // order and for what came up after the dialog.
        note();
        page().clear();
    }

    void sell_amount(const char* member) {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        // A walk-in customer is set by a switch, since there is nobody to search for.
        if (!*member) {
            user::click(page.cbx_sssy_sk);
        } else {
            find(page.customer, page.sle_kssy_member, member);
        }
        type_into(page.em_xf_jine, one_of({"60", "99.99", "350"}));
        if (random_.bounded(3) == 0)
            type_into(page.sle_kssy_zk, one_of({"95", "33"}));
        settle<w_syqt_kssy>(page, page.cb_kssy_sk);
    }

    void recharge(const char* member) {
        auto& page = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
        find(page.customer, page.sle_cz, member);
        type_into(page.em_cz_jine, one_of({"100", "55.5"}));
        type_into(page.em_zs_jine, one_of({"0", "10"}));
        settle<w_syqt_cz>(page, page.cb_cz_sk);
    }

    /// Takes the payment: in cash when the first method has failed.
    template <class Dialog>
    bool settle(sheet_page& page, const host::command_button& button) {
        // Three of five choices are the balance, the one method for which the tills compete.
        const auto method = one_of({pay_by::balance, pay_by::balance, pay_by::balance, pay_by::cash, pay_by::wechat});
        for (int attempt = 1; attempt < 100 && page.unsaved(); ++attempt) {
            // The coupon is tried just once, and from the second attempt on it is cash: neither a
            // used coupon nor a spent balance can then stand in the way.
            desk::work_in<Dialog>(
                [&] { user::click(button); },
                [&](auto& dialog) { pay(dialog, attempt == 1 ? method : pay_by::cash, attempt == 1); });
            // The first four failures are followed by another attempt at once. From the fifth on a
            // good connection gives up, and a bad one waits before it goes on.
            if (page.unsaved() && attempt > 4 && !pause())
                break;
        }
        const bool served = !page.unsaved();
        // Adding 0 makes an entry as well, which is why the test removes this key when its value
        // is 0.
        counts["not served"] += served ? 0 : 1;
        page.clear();
        return served;
    }

    void pay(payment_dialog& dialog, int method, bool coupon) {
        // When the method is not on offer, the dialog keeps the one that it has chosen itself.
        if (dialog.button(method).enabled())
            user::click(dialog.button(method));
        if (coupon && !dialog.st_yhq.text().isEmpty()) {
            user::click(dialog.st_yhq);
            if (dialog.dw_yhq.visible())  // otherwise the coupons could not be read
                user::double_click(dialog.dw_yhq, 300, 150);
        }
        // Read after the coupon, which lowers the amount, and before the button, after which the
        // dialog may be gone.
        const auto due = host::number(dialog.em_yfj.text());
        if (dialog.sle_pass.visible())
            type_into(dialog.sle_pass, "888888");
        // The signature by which count_documents() finds this sale, even if the other till had
        // begun the order.
        dialog.sle_remark.set_text(li_employee_id.to_text());
        user::click(dialog.cb_sk);
        // Called for each attempt by itself, so that an amount is added only with the success that
        // belongs to it.
        note(due);
    }

    till till_;
    books books_;
    int documents_ = 0;
    QRandomGenerator random_;
    const int seconds_;
    message_recorder messages_;
};

// Needs a stock table with the alias `s` around it. Suspended orders are not sold yet, while goods
// given for points do count.
const QString sold =
    "(SELECT COALESCE(SUM(i.product_number), 0) FROM store2.kt_order_product_info i "
    "JOIN store2.kt_order_product o ON o.id = i.order_id "
    "WHERE o.store_id = s.store_id AND i.product_id = s.product_id AND o.order_status = 1)";

/// Rows that must not exist, whatever was sold. A payment is taken from the balance as a whole, or not at all; a quick
/// sale has its amount in `pay_money`, too.
const std::pair<const char*, QString> faults[] = {
    {"balance", "store.kt_member WHERE stay_money <> all_money + give_money - use_money OR stay_money < 0"},
    {"points", "store.kt_member WHERE stay_score <> all_score - use_score OR stay_score < 0"},
    {"recharged",
     "store.kt_member m WHERE all_money + give_money <> (SELECT COALESCE(SUM(recharge_money + give_money), 0) FROM "
     "store2.kt_order_recharge WHERE member_id = m.id)"},
    {"balance used",
     "store.kt_member m WHERE use_money <> (SELECT COALESCE(SUM(use_balance), 0) FROM store2.kt_order_product "
     "WHERE member_id = m.id AND order_status = 1)"},
    {"spent",
     "store.kt_member m WHERE total_pay <> (SELECT COALESCE(SUM(GREATEST(use_balance, pay_money)), 0) FROM "
     "store2.kt_order_product WHERE member_id = m.id AND order_status = 1)"},
    {"points ledger",
     "store.kt_member m WHERE stay_score <> (SELECT COALESCE(SUM(IF(score_status = 1, score_count, -score_count)), 0) "
     "FROM store2.kt_member_score_record WHERE member_id = m.id)"},
    {"points used",
     "store.kt_member m WHERE use_score <> (SELECT COALESCE(SUM(use_score), 0) FROM store2.kt_order_product "
     "WHERE member_id = m.id)"},
    {"uses left", "store.kt_member_card WHERE surplus_count + use_count <> all_count OR surplus_count < 0"},
    {"uses",
     "store.kt_member_card LEFT JOIN (SELECT card_id, SUM(count) uses FROM store2.kt_order_consume_card_detail "
     "GROUP BY card_id) line ON card_id = id WHERE use_count <> COALESCE(uses, 0)"},
    {"coupons",
     "store.kt_member_coupon c WHERE IF(coupon_status = 2, 1, 0) <> (SELECT COUNT(*) FROM store2.kt_order_product "
     "WHERE coupon_id = c.id)"},
    {"count cards",
     "store2.kt_order_product_info i JOIN store2.kt_order_product o ON o.id = i.order_id WHERE i.product_type = 2 "
     "AND o.member_id > 0 AND o.order_status = 1 AND i.product_number <> (SELECT COALESCE(SUM(all_count), 0) "
     "FROM store.kt_member_card WHERE company_id = o.company_id AND member_id = o.member_id AND order_id = o.id AND "
     "product_id = i.product_id)"},
    {"lines",
     "store2.kt_order_product o WHERE is_point_convert = 2 AND "
     "product_total_price - IF(order_name = '快速消费单据', coupon_money, 0) <> (SELECT SUM(product_money) FROM "
     "store2.kt_order_product_info WHERE order_id = o.id)"},
    {"amounts",
     "store2.kt_order_product WHERE order_type = 1 AND is_point_convert = 2 "
     "AND order_money - reduce_money - coupon_money <> GREATEST(use_balance, pay_money)"},
    {"stock", "store2.kt_product_stock s WHERE stock <> 1000 - " + sold},
};

}  // namespace

/// Two tills share members, goods and coupons. The seed that a run prints repeats its choices, and bad connections can
/// be tried for longer: SEED=… MINUTES=10 ./test -R two_tills
class test_two_tills : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        books_.emplace();
        // The 5000 appear as a document and, below, in the member's own columns. With one of the
        // two alone the check "recharged" would find a fault.
        books_->run(
            "INSERT INTO store2.kt_order_recharge (member_id, recharge_money) SELECT id, 5000 FROM store.kt_member");
        books_->run("UPDATE store.kt_member SET all_money = all_money + 5000, stay_money = stay_money + 5000");
        // Sets each stock to what the check "stock" expects, so that later every sale has to lower
        // it by its number.
        books_->run("UPDATE store2.kt_product_stock s SET stock = 1000 - " + sold);
        // Twenty coupons of 5 for each of three members, so that both tills can reach for the same
        // ones again and again.
        books_->run(
            "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "SELECT 1, m.id, 50, 5, '2099-12-29' FROM seq_1_to_20 JOIN store.kt_member m WHERE m.id IN (2, 3, 5)");
        // The data must be without faults before the tills begin, otherwise a fault found later
        // would say nothing about them.
        QCOMPARE(found_faults(), QStringList{});
    }

    void adds_up_to_the_cent_data() {
        QTest::addColumn<int>("seconds");
        QTest::newRow("good lines") << 0;
        // Gives 0 when the variable is not set, and then 15 seconds have to do; MINUTES=10 makes
        // 600.
        const int minutes = qEnvironmentVariableIntValue("MINUTES");
        QTest::newRow("encrypted lines that break, stall and are reset") << (minutes ? minutes * 60 : 15);
    }
    void adds_up_to_the_cent() {
        QFETCH(int, seconds);
        // A seed of 0 is the same as none and draws a new one.
        const int given = qEnvironmentVariableIntValue("SEED");
        const int seed = given ? given : static_cast<int>(QRandomGenerator::system()->bounded(1, 1'000'000));
        qInfo("SEED=%d", seed);
        // Five figures in one row, used below by position: payments, money, commissions, card
        // uses, exchanges. Paid sales and recharges are added up, as the tills do under `paid`.
        const QString totals =
            "SELECT COUNT(*) + (SELECT COUNT(*) FROM store2.kt_order_recharge), "
            "COALESCE(SUM(GREATEST(use_balance, pay_money)), 0) + "
            "(SELECT COALESCE(SUM(pay_money), 0) FROM store2.kt_order_recharge), "
            "(SELECT COUNT(*) FROM store2.kt_order_product_percent WHERE status = 1), "
            "(SELECT COUNT(*) FROM store2.kt_order_consume_card), "
            "(SELECT COUNT(*) FROM store2.kt_order_product WHERE is_point_convert = 1) "
            "FROM store2.kt_order_product WHERE is_point_convert = 2 AND order_status = 1";
        // The server counts these for all connections together. They may not rise at all, so the
        // transactions of the tills have to take their locks without ever blocking each other in a
        // circle.
        const QString conflicts =
            "SELECT SUM(count) FROM information_schema.innodb_metrics WHERE name IN ('lock_timeouts', "
            "'lock_deadlocks')";
        const auto before = books_->read(totals).split(' ');
        const auto conflicts_before = books_->read(conflicts);

        QProcess other;
        // Errors of the second till appear with those of the test; its normal output stays apart,
        // since it carries the counts.
        other.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        // The next seed gives the other till choices and a signature of its own.
        other.start(QCoreApplication::applicationFilePath(),
                    {"till", QString::number(seed + 1), QString::number(seconds)});
        busy_till one{seed, seconds};
        // Serving begins when both tills are open, otherwise one could be done before the other
        // has started.
        QVERIFY(other.waitForReadyRead() && other.readLine() == "open\n");
        one.serve_all();
        auto counts = one.counts;
        // Waiting for a process that has already ended returns false, hence the question about its
        // state first.
        QVERIFY(other.state() == QProcess::NotRunning || other.waitForFinished(60'000));
        for (const auto& line : QString::fromUtf8(other.readAll()).split('\n', Qt::SkipEmptyParts))
            counts[line.section('|', 1)] += host::number(line.section('|', 0, 0));

        QCOMPARE(found_faults(), QStringList{});
        // All customers were served, and all messages were true.
        const auto after = books_->read(totals).split(' ');
        // take() removes what has been checked. What is left in the map at the end is something
        // that nobody expected.
        const auto served = counts.take(stored) + counts.take(recharged);
        QCOMPARE(served, after[0].toInt() - before[0].toInt());
        // Resumed orders come on top of the one payment for each customer: without them 2 × 120 =
        // 240 must remain.
        const auto waited = counts.take(resumed);
        // On a busy computer a bad connection may leave no time for a suspended order.
        QVERIFY(seconds > 0 || (waited > 0 && served - waited == 2 * customers));
        QCOMPARE(counts.take(paid), host::number(after[1]) - host::number(before[1]));
        QCOMPARE(counts.take(credited), after[2].toInt() - before[2].toInt());
        QCOMPARE(counts.take(used), after[3].toInt() - before[3].toInt());
        QCOMPARE(counts.take(exchanged), after[4].toInt() - before[4].toInt());
        // Refusals that may well happen when two tills want the same thing. How often they came
        // does not matter.
        for (const char* refusal :
             {"没有可以兑换的商品/项目，请选择其他...", "该会员无剩余次卡...", "该服务次卡数量为 0 ，不能继续扣减 ...",
              "扣减失败，该会员的次卡已在别处使用，请删除后重新选择 ...", "会员积分不够兑换，请选择其他...",
              "兑换失败，该会员的积分已在别处使用，请重新选择 ...", "该会员余额不足，请选择其他支付方式 ...",
              "您选择的优惠券不符合使用条件 ...", balance_spent, coupon_used, "确定挂单操作吗 !", "挂单成功 ...",
              "该挂单已在别处结算或删除，列表已刷新 ...", "收款失败，该挂单已在别处结账或删除 ...",
              "收款失败，该挂单已在别处修改，请到【挂单列表】重新提取 ...", "挂单失败，该挂单已在别处结账或删除 ...",
              "挂单失败，该挂单已在别处修改，请到【挂单列表】重新提取 ..."})
            counts.remove(refusal);
        if (counts.value("not served") == 0)
            counts.remove("not served");
        // On a bad connection many steps fail, and a message says why.
        const QRegularExpression trouble{"网络|连接|读取失败|^请选择"};
        // keys() returns a copy, so entries can be removed during the loop. On a good connection
        // they stay in and make the check below fail.
        for (const auto& text : counts.keys().filter(trouble))
            if (seconds > 0)
                qInfo("%s times: %s", qPrintable(counts.take(text).to_text()), qPrintable(text));
        QVERIFY2(counts.isEmpty(), qPrintable(counts.keys().join(" | ")));
        QCOMPARE(books_->read(conflicts), conflicts_before);
    }

    void waits_for_another_till_data() {
        // `first` is what the other till does before it waits with its locks held, `then` is how
        // it ends once this till is blocked, and `refusal` is what the cashier has to read here.
        QTest::addColumn<QString>("first");
        QTest::addColumn<QString>("then");
        QTest::addColumn<QString>("refusal");
        QTest::newRow("that is paid for the same order")
            << "UPDATE store2.kt_order_product SET order_status = 1 WHERE order_status = 2"
            << "COMMIT"
            << "收款失败，该挂单已在别处结账或删除 ...";
        // The order was changed in the same second: only its amount differs.
        QTest::newRow("that has changed the same order")
            << "UPDATE store2.kt_order_product SET pay_money = pay_money + 1 WHERE order_status = 2"
            << "COMMIT"
            << "收款失败，该挂单已在别处修改，请到【挂单列表】重新提取 ...";
        QTest::newRow("that takes the same coupon")
            << "UPDATE store.kt_member_coupon SET coupon_status = 2 WHERE member_id = 5"
            << "COMMIT" << coupon_used;
        QTest::newRow("that spends the balance") << "UPDATE store.kt_member SET stay_money = 1 WHERE id = 5"
                                                 << "COMMIT" << balance_spent;
        // A deadlock: the server rolls back the transaction that has changed less.
        QTest::newRow("that waits for this one") << "UPDATE store2.kt_product_stock SET stock = stock + 1"
                                                 << "UPDATE store.kt_member SET remark = ''; ROLLBACK"
                                                 << "收款失败，错误码 07 ...\r\n"
                                                    "其他电脑正在保存同样的资料，请再试一次。";
    }
    /// Another till locks rows that this one needs, and goes on as soon as this one waits for them.
    void waits_for_another_till() {
        QFETCH(QString, first);
        QFETCH(QString, then);
        QFETCH(QString, refusal);
        const till till;
        open();
        message_recorder messages;
        // The rows before this one have spent or changed the balance, so each starts with 5000 and
        // one more coupon that is unused.
        books_->run("UPDATE store.kt_member SET stay_money = 5000 WHERE id = 5");
        books_->run(
            "INSERT INTO store.kt_member_coupon (company_id, member_id, coupon_condition, coupon_money, end_time) "
            "VALUES (1, 5, 50, 5, '2099-12-29')");
        serve("18628692784");
        enter_code("2100000024797");
        user::click(page().cb_gd);
        // The order just suspended has the highest id. It is resumed directly by id and number,
        // without the list.
        const auto waiting =
            books_->read("SELECT id, order_number FROM store2.kt_order_product ORDER BY id DESC LIMIT 1").split(' ');
        QVERIFY(page().resume({host::number(waiting[0]), waiting[1]}));
        at_checkout([&] {
            user::click(host::the<w_syqt_syjz>()->st_yhq);
            user::double_click(host::the<w_syqt_syjz>()->dw_yhq, 300, 150);
            // Drops the messages and changes of the preparation, so that what is compared later
            // belongs to the payment.
            messages.take();
            books_->changes();
            // Each row of the test has a lock of its own: the server may still hold the last one.
            const QString lock = QString{"'rival %1'"}.arg(QTest::currentDataTag());
            // A jthread also joins when a failed check leaves this function early. The rival has a
            // connection of its own, because it must hold a transaction while this till works. Its
            // loop looks up to 150 times, with pauses of 0.2 seconds, whether somebody waits for
            // it.
            std::jthread rival{[&] {
                // The server renews its list of waiting transactions only after a pause of 0.1 seconds.
                books{}.run("BEGIN NOT ATOMIC START TRANSACTION; " + first + "; DO GET_LOCK(" + lock +
                            ", 0); FOR i IN 1 .. 150 DO IF NOT EXISTS "
                            "(SELECT * FROM information_schema.innodb_lock_waits JOIN information_schema.innodb_trx "
                            "ON trx_id = blocking_trx_id WHERE trx_mysql_thread_id = CONNECTION_ID()) THEN "
                            "DO SLEEP(0.2); END IF; END FOR; " +
                            then + "; END");
            }};
            // The rival takes the named lock after its first statement, so "0", in use, means that
            // it already holds the rows.
            QTRY_COMPARE_WITH_TIMEOUT(books_->read("SELECT IS_FREE_LOCK(" + lock + ")"), "0", 30'000);
            // Confirms the payment, which now blocks on the rival's rows until that transaction
            // ends.
            user::enter("888888");
            // The rival has to be finished before the changes are read, or its own might still be
            // missing.
            rival.join();
            QCOMPARE(messages.take(), QStringList{refusal});
            // Only the other till has stored something.
            QCOMPARE(books_->changes().size(), then == "COMMIT" ? 1 : 0);
            if (then == "COMMIT")
                return;
            // The dialog is still open after the deadlock, and the same payment goes through at
            // the second attempt.
            user::press(Qt::Key_Return);
            QCOMPARE(messages.take(), QStringList{stored});
        });
        page().clear();
    }

private:
    QStringList found_faults() {
        QStringList found;
        // Returns the names of the checks that find at least one row; an empty list means that the
        // books agree.
        for (const auto& [name, rows] : faults)
            if (books_->read("SELECT COUNT(*) FROM " + rows) != "0")
                found += name;
        return found;
    }

    // Filled by initTestCase(), so main() can create the object without touching the database.
    std::optional<books> books_;
};

int main(int argc, char** argv) {
    // 15 minutes for one test function: a run with MINUTES=10 would exceed the limit of five that
    // Qt Test sets by itself. It has to be set before the test starts.
    qputenv("QTEST_FUNCTION_TIMEOUT", "900000");
    QApplication application{argc, argv};
    // Without "till", seed and seconds this is the test itself, and its arguments go to Qt Test.
    if (argc < 4 || qstrcmp(argv[1], "till") != 0) {
        test_two_tills test;
        return QTest::qExec(&test, argc, argv);
    }
    busy_till other{std::atoi(argv[2]), std::atoi(argv[3])};
    QTextStream out{stdout};
    // The line has to be flushed at once, since the first process waits for it before it serves
    // anybody.
    out << "open" << Qt::endl;
    other.serve_all();
    // Number first and text second: the reader splits at the first bar, so a text may contain one.
    for (auto count = other.counts.cbegin(); count != other.counts.cend(); ++count)
        out << count.value().to_text() << '|' << count.key() << '\n';
}
#include "test_two_tills.moc"
