/*
 * Sends a table of awkward texts through the search, password, amount and remark boxes of the till
 * and compares what is found, shown and stored with what the text itself predicts. initTestCase
 * first stores each text as a member and as an article, so that later rows can look them up and
 * sell to them. The slots build on one another: Qt Test calls them in the order of their
 * declaration, signing in is tried before there is a frame window, and the tests after
 * opens_the_desk share the page it brings up. The last two tests put figures into the boxes for
 * quantity, price and commission.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv/password.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_2/login/w_login.h"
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

// The name becomes the data tag and part of a card number, so it has to be unique. "zero" is given
// its length of 6, because a plain literal would end at the zero byte. "long emoji" begins with
// one x so that the emoji, two UTF-16 units each, start at odd offsets: a limit of 60 units then
// falls between the two halves of a pair.
const std::pair<const char*, QString> texts[] = {
    {"quotes", "O'Neil \"x\" `y`"},
    {"statement", "'; DROP TABLE store.kt_member; -- x"},
    {"condition", "' OR 1=1 -- x"},
    {"wildcards", "50%_~"},
    {"wildcard", "%"},
    {"backslashes", "C:\\new\\"},
    {"places", "? :id {fn now()} /* ~t"},
    {"emoji", "😀👍🏽"},
    {"beyond the code page", "䶮𠮷ß"},
    {"control characters", "bell\x01\x07\x1b[31m\x7f\t!"},
    {"zero", QString::fromUtf8("zero\0!", 6)},
    {"invisible", "left\u200b\u202eright"},
    {"number", "-5"},
    {"blanks", "a   b"},
    {"long", QString{"长"}.repeated(10'000)},
    {"long emoji", "x" + QString{"😀"}.repeated(5'000)},
};

/// How many of the texts contain this one, cut to what the database can store.
int holding(const QString& text, int room) {
    // Counts as a literal search would, ignoring case: "%" gives 2, itself and "50%_~", while a
    // wildcard would match every row. The text itself is not cut, so the two long ones give 0, as
    // 10,000 characters cannot lie within 60.
    return static_cast<int>(std::ranges::count_if(
        texts, [&](const auto& other) { return host::cut(other.second, room).contains(text, Qt::CaseInsensitive); }));
}

// The tests use the tag again: from "quotes" they build "card quotes." to fetch the member that
// belongs to the row.
void add_texts() {
    QTest::addColumn<QString>("text");
    for (const auto& [name, text] : texts) QTest::newRow(name) << text;
}

/// Pastes the text between a tab and a line end, as other programs copy it: the box drops these.
void paste_into(const host::control& box, const QString& text) {
    // The click puts the focus into the box, and callers rely on it staying there: they send
    // Return or paste a replacement straight afterwards.
    user::click(box);
    user::paste("\t" + text + " \r\n");
}

}  // namespace

/// Any text that is typed, pasted or scanned is stored and shown as it is, or there is a clear message. As a search it
/// only finds itself, and it is never part of a statement.
class test_typed_texts : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        for (const auto& [name, text] : texts) {
            // The name is cut to 60 but the digest covers the whole text, so a long password
            // counts to its last character. The dot closes the card number: without it "card
            // wildcard" would also be the beginning of "card wildcards".
            books_->run(
                "INSERT INTO store.kt_member (company_id, username, card_number, password, stay_money) "
                "VALUES (1, ?, ?, ?, 1000)",
                {host::cut(text, 60), QString{"card "} + name + '.', password_digest(text)});
            // The bar code keeps 100 characters, which decides in sells_what_is_called_so whether
            // a text can be scanned. The price of 8 is also the mark by which the UPDATE below
            // picks these articles.
            books_->run(
                "INSERT INTO store2.kt_product (company_id, product_name, bar_code, retail_price, member_price) "
                "VALUES (1, ?, ?, 8, 8)",
                {host::cut(text, 200), host::cut(text, 100)});
        }
        books_->run("UPDATE store.kt_member SET stay_score = 1000 WHERE card_number LIKE 'card %'");
        // Has to follow the member rows, as it copies their username. card_name therefore holds
        // the text already cut to 60, and that is what must come back as order_name when the card
        // is used.
        books_->run(
            "INSERT INTO store.kt_member_card (company_id, member_id, product_id, surplus_count, card_name) "
            "SELECT 1, id, 1, 9, username FROM store.kt_member WHERE card_number LIKE 'card %'");
        books_->run("UPDATE store2.kt_product SET is_convert = 1, convert_point = 5 WHERE retail_price = 8");
    }
    // Ends the till while the recorder and the books still exist; those two go with the test
    // object.
    void cleanupTestCase() { till_.reset(); }
    // Runs after every data row, so a test has to take each message it causes. One left over fails
    // the row that caused it instead of confusing the next.
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void signs_nobody_in_data() { add_texts(); }
    void signs_nobody_in() {
        QFETCH(QString, text);
        host::open<w_login>();
        auto& login = *host::the<w_login>();
        // Each text is tried twice, as the account with an ordinary password and as the password
        // of a given account.
        for (const auto& [account, password] : {std::pair{text, QString{"123456"}}, {"13900000102", text}}) {
            paste_into(login.sle_uid, account);
            paste_into(login.sle_pwd, password);
            user::press(Qt::Key_Return);
            // The messages are joined with a bar and the pattern is anchored at both ends, so a
            // second message fails the match, as does an error text from the database.
            const auto shown = messages_.take().join('|');
            QVERIFY2(QRegularExpression{"^(用户账号或密码错误!+|请输入用户ID !!!)$"}.match(shown).hasMatch(),
                     qPrintable(shown));
        }
        host::close(login);
        // Works off what is still posted before looking for the frame, so that one opened with a
        // delay would be noticed too.
        host::run_posted();
        QVERIFY(!host::the<w_frame>());
    }

    // The tests below work on the page that this opens, so running one of them by itself needs
    // this slot as well.
    void opens_the_desk() { open(); }

    void finds_members_and_knows_their_passwords_data() { add_texts(); }
    void finds_members_and_knows_their_passwords() {
        QFETCH(QString, text);
        paste_into(page().sle_member, text);
        user::press(Qt::Key_Return);
        // Hits may appear in the list or in the member pane, so the rows of both are added up
        // before they are compared.
        QCOMPARE(page().dw_member_find.row_count() + page().dw_hyxx.row_count(), holding(text, 60));

        page().clear();
        // Fetches the member by card number, because the text may match several members or, if it
        // is long, none.
        serve(QString{"card "} + QTest::currentDataTag() + '.');
        QCOMPARE(page().dw_hyxx.item_text(1, u"username"), host::cut(text, 60));
        enter_code("2100000024797");
        at_checkout([&] {
            // One quote more must be refused. With the long text that is character 10,001, so a
            // password cut anywhere before its end would be accepted here by mistake.
            user::paste(text + "'");
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"会员密码错误，请重新录入"});
            user::paste(text);
            user::press(Qt::Key_Return);
            QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        });
    }

    void sells_what_is_called_so_data() { add_texts(); }
    void sells_what_is_called_so() {
        QFETCH(QString, text);
        serve("");
        use_scanner(false);
        paste_into(page().sle_sp_find, text);
        // No Return is sent before this: without the scanner the list already follows the text in
        // the box.
        QCOMPARE(page().dw_spxx.row_count(), holding(text, 200));

        use_scanner(true);
        paste_into(page().sle_sp_find, text);
        user::press(Qt::Key_Return);
        // A longer text differs from its own bar code, which was stored cut to 100, so scanning it
        // has to end in the message that there is no such article.
        const bool is_code = text.size() <= 100;
        const auto shown = messages_.take();
        QCOMPARE(shown.isEmpty(), is_code);
        for (const QString& one : shown) QCOMPARE(one, "无该产品信息，请添加后再开单操作 ...");
        // "-5" is the code stored for the row "number", also at 8.00. It stands in for the long
        // texts, so that the amounts checked below hold for every row.
        if (!is_code)
            enter_code("-5");

        // A number within a text is no discount.
        for (const auto* box : {&page().sle_youhui, &page().sle_zk}) {
            paste_into(*box, text);
            // The total must stay at the full price: the row "number" puts -5 into the box, and
            // this may not move the 8.00. The button then has to answer with a single message.
            QCOMPARE(page().em_jine.text(), "8.00");
            user::click(page().cb_jz);
            QCOMPARE(messages_.take().size(), 1);
            user::paste("");
        }
        const auto remark = pay<w_syqt_syjz>(page().cb_jz, text);
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        const QString last = " FROM store2.kt_order_product ORDER BY id DESC LIMIT 1";
        QCOMPARE(books_->read("SELECT remark" + last), remark);
        // The name of the order keeps 60 characters although the article keeps 200, hence the
        // second cut.
        QCOMPARE(books_->read("SELECT order_name" + last), is_code ? host::cut(text, 60) : "-5");
        QCOMPARE(books_->read("SELECT pay_money" + last), "8.00");
    }

    void sells_and_recharges_amounts_data() { add_texts(); }
    /// Boxes for amounts accept an amount or nothing.
    void sells_and_recharges_amounts() {
        QFETCH(QString, text);
        auto& quick = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        user::click(quick.cbx_sssy_sk);
        // The amount comes first and is left at 8, the other two boxes are emptied after their
        // turn. So in each round just the box under test is wrong, and one message is expected.
        for (const host::edit* box :
             std::initializer_list<const host::edit*>{&quick.em_xf_jine, &quick.sle_kssy_zk, &quick.sle_kssy_youhui}) {
            paste_into(*box, text);
            user::click(quick.cb_kssy_sk);
            QCOMPARE(messages_.take().size(), 1);
            user::paste(box == &quick.em_xf_jine ? "8" : "");
        }
        const auto remark = pay<w_syqt_kssy>(quick.cb_kssy_sk, text);
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        QCOMPARE(books_->read("SELECT pay_money, remark FROM store2.kt_order_product ORDER BY id DESC LIMIT 1"),
                 "8.00 " + remark);

        auto& account = desk::turn_to(&w_index_syqt::pages::tabpage_hycz);
        paste_into(account.sle_cz, text);
        user::press(Qt::Key_Return);
        QCOMPARE(account.dw_cz_member_find.row_count() + account.dw_cz_hyxx.row_count(), holding(text, 60));
        account.clear();
        user::enter(account.sle_cz, QString{"card "} + QTest::currentDataTag() + '.');
        for (const auto* box : {&account.em_cz_jine, &account.em_zs_jine}) {
            paste_into(*box, text);
            user::click(account.cb_cz_sk);
            QCOMPARE(messages_.take().size(), 1);
            // Both boxes end at 8, the money paid in and the gift, which gives the 16.00 that
            // arrive on the account below.
            user::paste("8");
        }
        const auto note = pay<w_syqt_cz>(account.cb_cz_sk, text);
        QCOMPARE(messages_.take(), QStringList{"会员充值成功 ..."});
        QCOMPARE(books_->read("SELECT arrive_money, remark FROM store2.kt_order_recharge ORDER BY id DESC LIMIT 1"),
                 "16.00 " + note);
        // Leaves the desk on the sale page, where the next row or test expects to start.
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
    }

    void uses_cards_and_exchanges_points_data() { add_texts(); }
    void uses_cards_and_exchanges_points() {
        QFETCH(QString, text);
        // Hides sale_page::serve within this test, as these pages have their own search box, list
        // and pane. It first searches for the text and checks the count, then starts afresh and
        // fetches the row's member by card number.
        const auto serve = [&](const host::control& box, const member_list& found, const member_pane& pane) {
            paste_into(box, text);
            user::press(Qt::Key_Return);
            QCOMPARE(found.row_count() + pane.row_count(), holding(text, 60));
            user::click(host::the<w_index_syqt>()->st_new);
            user::enter(box, QString{"card "} + QTest::currentDataTag() + '.');
        };
        const auto& cards = desk::turn_to(&w_index_syqt::pages::tabpage_ckkj);
        serve(cards.sle_ckkj_member, cards.dw_member_ckkj_find, cards.dw_ckkj_hyxx);
        user::press(Qt::Key_Return);
        user::click(cards.cb_ckkj);
        QCOMPARE(messages_.take(), QStringList{"扣减成功 ..."});
        QCOMPARE(books_->read("SELECT order_name FROM store2.kt_order_consume_card ORDER BY id DESC LIMIT 1"),
                 host::cut(text, 60));

        auto& points = desk::turn_to(&w_index_syqt::pages::tabpage_jfdf);
        serve(points.sle_jfdh_member, points.dw_jfdh_member_find, points.dw_jfdh_hyxx);
        paste_into(points.sle_sp_jfdh_find, text);
        auto& goods = points.dw_jfdh_02;
        QCOMPARE(goods.row_count(), holding(text, 200));
        user::click(points.cb_all_jfdh_cp);
        // Rows count from 1. The whole name is compared because a search for "%" also lists
        // "50%_~", and the first row need not be the right one.
        long row = 1;
        while (goods.item_text(row, u"product_name") != host::cut(text, 200)) ++row;
        goods.set_row(row);
        goods.set_focus();
        user::press(Qt::Key_Return);
        user::click(points.cb_jfdh_sk);
        QCOMPARE(messages_.take(), QStringList{"兑换成功 ..."});
        // The two characters put in front count towards the 60, so at most 58 of the text remain.
        QCOMPARE(books_->read("SELECT order_name FROM store2.kt_order_product ORDER BY id DESC LIMIT 1"),
                 host::cut("兑换" + text, 60));
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
    }

    void reckons_with_numbers_data() {
        QTest::addColumn<QString>("column");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("due");  // empty = refused
        const auto row = [](const char* name, const char* column, const QString& text, const char* due) {
            QTest::newRow(name) << column << text << due;
        };
        // Sixty digits are beyond any 64-bit integer, while the first 18 of them still fit into
        // one. The two rows thus cover a figure too large to read and one that can be read but not
        // sold.
        const QString enormous = QString{"9"}.repeated(60);
        // 3 x 68.00 + 88.00 = 292.00. In the rows for the price the 88.00 of the bottle is added
        // in the same way: 0.50 becomes 88.50.
        row("quantity", "product_number", "3", "292.00");
        row("quantity, negative", "product_number", "-1", "");
        row("quantity, emptied", "product_number", "", "");
        row("quantity, letters", "product_number", "two", "");
        row("quantity, fraction", "product_number", "1.5", "");
        row("quantity, scanned", "product_number", "2100000024797", "");
        row("quantity, no such amount", "product_number", enormous.first(18), "");
        row("quantity, enormous", "product_number", enormous, "");
        row("price", "product_price", "0.5", "88.50");
        row("price, negative", "product_price", "-0.01", "");
        row("price, emptied", "product_price", "", "");
        row("price, groups", "product_price", "1,005.50", "1093.50");
        row("price, comma", "product_price", "77,5", "");
        row("price, letters", "product_price", "1e3", "");
        row("price, third place", "product_price", "0.005", "");
        // The limit lies in the total: with the bottle's 88.00 this makes 9999999999.99, and one
        // cent more would need an eleventh digit before the point.
        row("price, highest", "product_price", "9999999911.99", "9999999999.99");
        row("price, a cent more", "product_price", "9999999912.00", "");
        row("price, enormous", "product_price", enormous, "");
    }
    /// Sells a haircut for 68.00, of which one figure is changed, and a bottle for 88.00.
    void reckons_with_numbers() {
        QFETCH(QString, column);
        QFETCH(QString, text);
        QFETCH(QString, due);
        serve("");
        for (const char* code : {"M001", "2100000024797"}) enter_code(code);
        click_line(1, column);
        user::paste(text);
        const QString last = "SELECT id, order_money, pay_money FROM store2.kt_order_product ORDER BY id DESC LIMIT 1";
        // The id is part of the result, so a refused sale that was stored all the same would show
        // even if its amounts equalled those of the sale before.
        const auto before = books_->read(last);
        messages_.answer({1});  // the highest price is meant
        at_checkout([&] { user::press(Qt::Key_Return); });
        if (due.isEmpty()) {
            QCOMPARE(messages_.take(), QStringList{"商品的数量或单价不正确，请修改后再操作 ..."});
            QCOMPARE(books_->read(last), before);
            QVERIFY(page().dw_syjz_1.has_focus());
            page().clear();
        } else {
            // A question about an unusual figure may come before the success, so just the last
            // message is compared.
            QCOMPARE(messages_.take().last(), "收款成功 ...");
            // Drops the id and leaves the two amounts, which must both equal the sum that is due.
            QCOMPARE(books_->read(last).section(' ', 1), due + ' ' + due);
        }
    }

    void credits_what_is_typed_data() {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("stored");  // empty = refused
        QTest::newRow("amount") << "12.5"
                                << "12.50";
        QTest::newRow("emptied") << "\b"
                                 << "0.00";
        QTest::newRow("highest") << "9999999.99"
                                 << "9999999.99";
        for (const char* refused : {"-5", "0.009", "1e3", "12/5", "M007", "2100000024797"})
            QTest::newRow(refused) << refused << "";
    }
    void credits_what_is_typed() {
        QFETCH(QString, text);
        QFETCH(QString, stored);
        serve("");
        enter_code("M001");
        messages_.answer({1});  // the highest amount is meant
        commission(1, "周子豪", text);
        const auto shown = messages_.take();
        // A refused amount gives one message and no line in the list. The sale of the haircut
        // itself goes through in either case.
        QVERIFY(!stored.isEmpty() || shown.size() == 1);
        QCOMPARE(page().dw_sy_tc.row_count(), stored.isEmpty() ? 0 : 1);
        at_checkout([&] { user::press(Qt::Key_Return); });
        QCOMPARE(messages_.take(), QStringList{"收款成功 ..."});
        // Looks up the commission through the newest order, so that a row left by an earlier sale
        // cannot pass for this one.
        QCOMPARE(books_->read("SELECT percent_money FROM store2.kt_order_product_percent WHERE order_id = "
                              "(SELECT MAX(id) FROM store2.kt_order_product)"),
                 stored);
    }

private:
    /// Pays in cash, after pasting the text into every box. Returns the remark that the box has accepted.
    template <class Dialog>
    QString pay(const host::control& button, const QString& text) {
        QString remark;
        desk::work_in<Dialog>([&] { user::click(button); },
                              [&](auto& dialog) {
                                  paste_into(dialog.em_fk, text);
                                  user::click(dialog.cb_sk);
                                  QCOMPARE(messages_.take().size(), 1);
                                  // Covers both sums this is used for, 8.00 for a sale and 16.00
                                  // for a recharge. Until then the cash box holds the text, and
                                  // the button must refuse it with one message.
                                  user::paste("100");
                                  paste_into(dialog.sle_remark, text);
                                  // Read before the last click, while the dialog is still open.
                                  remark = dialog.sle_remark.text();
                                  user::click(dialog.cb_sk);
                              });
        // QVERIFY leaves its function with a plain return, which a function returning a QString
        // does not allow, hence the lambda that is called at once. 99 is enough because a limit of
        // 100 may not split an emoji: x and 49 pairs make 99 units, and the next pair would end at
        // 101.
        [&] { QVERIFY(text.startsWith(remark) && remark.size() >= std::min<qsizetype>(text.size(), 99)); }();
        return remark;
    }

    // Declared first and so destroyed last, which lets it outlive the till and the books. Those
    // are optional so that initTestCase decides when they start.
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_typed_texts)
#include "test_typed_texts.moc"
