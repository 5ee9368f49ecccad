/*
 * Operates the till as a hurried cashier would and checks that the text typed last ends up where
 * it belongs. Each case is a list of deeds, which `hands` turns into a queue of timed actions and
 * works off by timers while an event loop runs. One test compares the outcome of typical mistakes
 * with the expected text, the other presses the buttons of a page one by one and then types a
 * digit. Both share one till and one `hands`, and begin() gives them an empty page each time.
 */
#include <QMessageBox>
#include <QtTest>
#include <deque>
#include <variant>

#include "host/keys/hasty_presses.h"
#include "host/window/focus.h"
#include "kerv_4/members/w_index_member.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/till.h"

namespace {

constexpr auto card = "V000002\n", shampoo = "2100000024797\n", haircut = "M001\n", for_points = "M034\n";

// Holds a reference, so the list has to outlive the deed. Rows count from 1; row 0 is used for a
// click on the heading.
struct cell {
    const host::data_window& list;
    long row;
    const char* object;
};
/// What the cashier does: types a text, in which '\n' is Enter, '\x1b' Escape, '↓' the arrow key and "[取 消]" a click
/// on the button or box with this text; or clicks a control or a cell.
using deed = std::variant<const char*, const host::control*, cell>;

/// The message or dialog that is open.
QWidget* dialog() {
    // Message boxes are searched for first, since activeModalWidget() would miss one that is shown
    // without being modal.
    for (auto* top : QApplication::topLevelWidgets())
        if (qobject_cast<QMessageBox*>(top) && top->isVisible())
            return top;
    return QApplication::activeModalWidget();
}
// Null when no dialog is open and no window of the program is active; go_on() allows for that.
QWidget* front() {
    auto* open = dialog();
    return open ? open : QApplication::activeWindow();
}

/// Finds the control with this text in the window that is in front.
QWidget* called(const QString& name) {
    // A control has to match the whole trimmed text, a button only its beginning, without the '&'
    // of its shortcut. Hidden and disabled widgets are passed over, as a cashier could not click
    // them.
    for (auto* widget : front()->findChildren<QWidget*>()) {
        const auto* control = host::control_of(widget);
        const auto* button = qobject_cast<QAbstractButton*>(widget);
        if (widget->isVisible() && widget->isEnabled() &&
            ((control && control->widget() == widget && control->text().trimmed() == name) ||
             (button && button->text().remove('&').startsWith(name))))
            return widget;
    }
    // Ends the program, so callers need not check for null.
    qFatal("no \"%s\" in \"%s\"", qPrintable(name), qPrintable(front()->windowTitle()));
}

/// Does one thing after the other, through the window system, in whatever window comes up.
class hands {
public:
    /// Keys are `apart` milliseconds apart, and later when a new window has to be seen first. Then calls `look`, closes
    /// what is left open, and returns the messages.
    QStringList work(const std::vector<deed>& deeds, int apart, const std::function<void()>& look) {
        apart_ = apart;
        // std::visit picks the plan() that fits the kind of deed. Planning only fills the queue;
        // nothing is pressed before the event loop runs.
        for (const deed& one : deeds) std::visit([this](const auto& what) { plan(what); }, one);
        actions_.push_back({[] {}, 0, 150});  // on a busy computer the last letter comes late
        // Runs before go_on() closes anything, so `look` sees the program with its dialogs still
        // open.
        actions_.push_back({look, 0});
        // Started by a timer so that go_on() first runs inside the loop below: a quit() before
        // exec() would have no effect.
        QTimer::singleShot(0, [this] { go_on(); });
        rest_.exec();
        host::run_posted();
        // Empties the list as well, so that the next call reports only its own messages.
        return std::exchange(messages_, {});
    }

private:
    // `before` counts from the moment the window in front was first seen, not from the previous
    // action. A window that has been open long enough therefore causes no further wait.
    struct action {
        std::function<void()> run;
        int before;      ///< milliseconds that the cashier needs to see a new window
        int after = 60;  ///< milliseconds until the next action
    };

    void plan(const char* text) {
        const QString all = text;
        // Each letter becomes an action of its own, and a name in brackets becomes one click. In
        // "300[取 消]500" that makes three keys, a click and three keys.
        for (int at = 0; at < all.size(); ++at)
            if (all[at] == '[') {
                // Every '[' needs its ']' within the same text.
                const auto end = all.indexOf(']', at);
                // Only the name is kept now. The button is looked up when the click is due,
                // because its dialog may not be open before then.
                click([name = all.sliced(at + 1, end - at - 1)] { return std::pair{called(name), QPoint{}}; });
                at = static_cast<int>(end);
            } else {
                // `first` is true only at the very start of a text: in "[散客]500" the 5 does not
                // count as first. The gap between keys is passed to press_timed, so the action
                // itself adds just 5 ms.
                actions_.push_back({[this, letter = all[at], first = at == 0] {
                                        static const QMap<QChar, Qt::Key> keys{
                                            {'\n', Qt::Key_Return}, {'\x1b', Qt::Key_Escape}, {u'↓', Qt::Key_Down}};
                                        const bool types = !keys.contains(letter);
                                        // Enter, Escape and the arrow, like the first letter of a
                                        // text, come at least next_enter ms after the key before,
                                        // even if apart_ is only 60. For a letter, value() finds
                                        // no key and returns 0, and the letter travels as text.
                                        user::press_timed(keys.value(letter),
                                                          first || !types ? std::max(apart_, next_enter) : apart_,
                                                          types ? QString{letter} : QString{});
                                    },
                                    host::hasty_presses::time_to_react + 80, 5});
            }
        actions_.push_back({[] {}, 0, 150});  // the program may wait for another letter after the last one
    }
    // The empty point makes click() aim at the middle of the control.
    void plan(const host::control* control) {
        click([control] { return std::pair{control->widget(), QPoint{}}; });
    }
    // The place is worked out when the click is due: the row often comes from a product typed
    // earlier in the same list of deeds. It is converted to pixels, which the mouse click needs.
    void plan(const cell& one) {
        click([one] {
            const QPoint at = desk::place_of(one.list, one.row, one.object);
            return std::pair{one.list.widget(), QPoint{host::x_to_pixels(at.x()), host::y_to_pixels(at.y())}};
        });
    }
    // `place` is called when the action runs, not when it is planned.
    void click(const std::function<std::pair<QWidget*, QPoint>()>& place) {
        actions_.push_back({[place] {
                                auto [widget, at] = place();
                                if (at.isNull())
                                    at = widget->rect().center();
                                // Sent to the window rather than to the widget, so that Qt finds
                                // the receiver by position, as with a real mouse. Hence the point
                                // is converted to the window's coordinates.
                                QTest::mouseClick(widget->window()->windowHandle(), Qt::LeftButton, {},
                                                  widget->mapTo(widget->window(), at));
                            },
                            host::hasty_presses::double_click + 80});
    }

    // One step of the work: notes a new window in front, then waits, runs the next action, or
    // closes what is left. Each call schedules the next one, until the queue is empty and no
    // dialog is open.
    void go_on() {
        // While no window is active the clock keeps starting anew, which holds back the actions
        // that need time to see a window.
        if (const auto* now = front(); now != seen_ || !now) {
            seen_ = now;
            since_seen_.start();
            // A message is noted once, when it comes to the front. simplified() turns its line
            // breaks into single spaces, so it can be compared as one line.
            if (const auto* message = qobject_cast<const QMessageBox*>(now))
                messages_ += message->text().simplified();
        }
        if (actions_.empty()) {
            auto* open = dialog();
            if (!open)
                return rest_.quit();
            // Closes what the cashier has left open.
            QTimer::singleShot(20, [this] { go_on(); });
            // Any other dialog must have a push button 取 消, otherwise called() ends the program.
            // The timer is set beforehand, in case closing brings up another dialog that runs its
            // own loop.
            return qobject_cast<QMessageBox*>(open) ? void(open->close())
                                                    : static_cast<QPushButton*>(called("取 消"))->click();
        }
        // Looks again every 10 ms until the window has been in front long enough. If another
        // window comes up meanwhile, the wait starts over.
        if (since_seen_.elapsed() < actions_.front().before)
            return QTimer::singleShot(10, [this] { go_on(); });
        // Copied and removed before it runs, because go_on() may be entered again during run() and
        // must then find the following action.
        const auto next = actions_.front();
        actions_.pop_front();
        // Must be set before run(): if the action opens a dialog with its own event loop, run()
        // returns only after the dialog is closed, and this timer is what lets the cashier go on
        // inside it.
        QTimer::singleShot(next.after, [this] { go_on(); });
        next.run();
    }

    // Just above the limit below which a press counts as too soon.
    static constexpr int next_enter = host::hasty_presses::too_soon + 20;
    int apart_ = 0;
    std::deque<action> actions_;
    // Becomes null when the window is deleted, so a new window at the same address is still taken
    // for new. It is kept between calls of work().
    QPointer<const QWidget> seen_;
    QElapsedTimer since_seen_;
    QStringList messages_;
    QEventLoop rest_;
};

// Gives quantity and price of each line, such as "1 x 80.00, 1 x 62.00", and an empty text for an
// empty cart.
QString cart_of(const kdr_u_dw& lines) {
    QStringList texts;
    for (long line = 1; line <= lines.row_count(); ++line)
        texts += lines.item_text(line, u"product_number") + " x " + lines.item_text(line, u"product_price");
    return texts.join(", ");
}

}  // namespace

/// After a small mistake the right thing is typed: that counts, whatever had the focus meanwhile.
class test_mistakes_put_right : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        // Member 2 is the one that `card` brings up. The case that deletes all lines on the card
        // page needs this card to have a line at all.
        books_->run(
            "INSERT INTO store.kt_member_card (company_id, store_id, member_id, product_id, order_id, all_count, "
            "surplus_count, use_count, card_name, card_money) VALUES (1, 1, 2, 1, 0, 10, 10, 0, '洗剪吹', 38)");
        desk::open();
    }
    void cleanupTestCase() { till_.reset(); }

    void what_is_typed_last_counts_data() {
        QTest::addColumn<int>("apart");
        QTest::addColumn<std::size_t>("number");
        const auto all = mistakes();
        // Every mistake is made twice, once with quick keys and once with slow ones. The row
        // carries only the index, and the test builds the list again to pick its entry, so
        // mistakes() must always return the same order.
        for (const int apart : {60, 270})
            for (std::size_t one = 0; one < all.size(); ++one)
                QTest::addRow("%s, %d ms", all[one].done, apart) << apart << one;
    }
    void what_is_typed_last_counts() {
        QFETCH(int, apart);
        QFETCH(std::size_t, number);
        const auto one = mistakes()[number];
        begin(one.page);
        QString now;
        // `now` is read while dialogs are still open, before work() closes them.
        const auto shown = hands_.work(one.deeds, apart, [&] { now = one.now(); });
        // Messages of success are put directly in front, without a space: "收款成功 ...100.00 95.00"
        // is such a message followed by the two amounts from the books. Other messages do not
        // count in the comparison and appear only when it fails.
        now.prepend(shown.filter("成功").join(' '));
        QVERIFY2(now == one.then,
                 qPrintable("now: " + now + "\nthen: " + one.then + "\nmessages: " + shown.join(", ")));
    }

    /// Any button of a page is pressed, and what it opens is closed: text that follows stands alone in an entry.
    void nothing_typed_is_lost_data() {
        auto& pages = desk::pages();
        QTest::addColumn<const sheet_page*>("page");
        QTest::addColumn<std::vector<deed>>("deeds");
        // The deeds bring the page into the state in which its buttons are tried; an empty list
        // means the page as it opens.
        const auto row = [](const char* what, const sheet_page& page, const std::vector<deed>& deeds) {
            QTest::addRow("%s", what) << &page << deeds;
        };
        row("收银记账", pages.tabpage_syjz, {});
        row("快速收银", pages.tabpage_kssy, {});
        row("次卡扣减", pages.tabpage_ckkj, {});
        row("会员充值", pages.tabpage_hycz, {});
        row("积分兑换", pages.tabpage_jfdf, {});
        row("单据管理", pages.tabpage_ywdj, {});
        row("a sale", pages.tabpage_syjz, {"[散客]", shampoo});
        row("a quick sale", pages.tabpage_kssy, {"[散客]500"});
        row("a recharge", pages.tabpage_hycz, {&pages.tabpage_hycz.sle_cz, card, "500"});
        row("an exchange", pages.tabpage_jfdf, {card, for_points});
    }
    void nothing_typed_is_lost() {
        QFETCH(const sheet_page*, page);
        QFETCH(std::vector<deed>, deeds);
        std::vector<const host::control*> all;
        // Leaves out buttons that are merely a part of another control.
        for (const auto* widget : page->widget()->findChildren<QAbstractButton*>())
            if (const auto* button = host::control_of(widget); button->widget() == widget)
                all.push_back(button);
        for (const auto* button : all) {
            // Every button gets a fresh page and the same deeds, since the one before may have
            // changed anything.
            begin(*page);
            hands_.work(deeds, 60, [] {});
            // Asked only after the deeds, because they may show or enable a button.
            if (!button->visible() || !button->enabled())
                continue;
            // work() returns only when whatever the button opened is closed again, so the digit is
            // typed with no dialog in the way.
            const auto shown = hands_.work({button}, 60, [] {});
            QString entry;
            hands_.work({"7"}, 60, [&] { entry = host::focus::current() ? host::focus::current()->text() : "none"; });
            // The entry must hold the digit alone. If 500 was typed earlier, "5007" would fail
            // just as an empty entry or "none" does.
            QVERIFY2(entry == "7", qPrintable(button->text() + ' ' + shown.join(", ") + ": " + entry));
        }
    }

private:
    /// Shows the page as a new one, empty.
    static void begin(const sheet_page& page) {
        // Turning to another page in between makes show_page() a real change, even if the wanted
        // page was already in front.
        desk::pages().shown().clear();
        desk::turn_to(&w_index_syqt::pages::tabpage_gdlb);
        host::the<w_index_syqt>()->show_page(page);
        host::run_posted();
    }

    struct mistake {
        const char* done;
        const sheet_page& page;
        std::vector<deed> deeds = {};
        // Called by `look`, when all deeds are done; its result is compared with `then`.
        std::function<QString()> now;
        QString then;
    };
    std::vector<mistake> mistakes() {
        // References, since the lambdas below run after all is typed.
        static auto& pages = desk::pages();
        // Being static, these can be used in the lambdas without a capture and remain valid after
        // this function has returned.
        static auto& sale = pages.tabpage_syjz;
        static auto& quick = pages.tabpage_kssy;
        static auto& account = pages.tabpage_hycz;
        static auto& cards = pages.tabpage_ckkj;
        static auto& exchange = pages.tabpage_jfdf;

        const auto recharge = [] { return account.em_cz_jine.text() + " + " + account.em_zs_jine.text(); };
        const auto amount = [] { return quick.em_xf_jine.text() + ' ' + quick.sle_kssy_member.text(); };
        const auto cart = [] { return cart_of(sale.dw_syjz_1); };
        // Reads the newest recharge from the books, so a case using it must really have stored
        // one; otherwise it would see that of an earlier case.
        const auto paid_in = [this] {
            return books_->read("SELECT pay_money, give_money FROM store2.kt_order_recharge ORDER BY id DESC LIMIT 1");
        };
        const auto sold = [this] {
            return books_->read("SELECT order_money, pay_money FROM store2.kt_order_product ORDER BY id DESC LIMIT 1");
        };
        // Without a row it means the first line of the cart.
        const auto line = [](const char* object, long row = 1) { return cell{sale.dw_syjz_1, row, object}; };
        // Expected texts show what must not happen: after 300, 取 消 and 500 the amount is "500 +
        // 0", not 300500. Where keys are split into several texts, as in "300\n", "\n", the second
        // text comes after the 150 ms pause that plan() puts behind each one, leaving time for a
        // message to appear.
        return {
            {"recharge, 取 消, another amount",
             account,
             {&account.sle_cz, card, "300[立即充值][取 消]500\n"},
             recharge,
             "500 + 0"},
            {"the same by Enter", account, {&account.sle_cz, card, "300\n\n[取 消]500\n"}, recharge, "500 + 0"},
            {"recharge, the amount before the member",
             account,
             {"300\n", "\n", card, "300\n\n\n\n"},
             paid_in,
             "会员充值成功 ...300.00 0.00"},
            {"recharge, a comma for the point",
             account,
             {&account.sle_cz, card, "100,5\n", "\n", "100.5\n10,5\n", "\n", "10.5\n\n\n"},
             paid_in,
             "会员充值成功 ...100.50 10.50"},
            {"recharge, a card scanned into the amount",
             account,
             {card, "200\n"},
             [=] { return account.customer.served().value_or(member{}).id.to_text() + ": " + recharge(); },
             "2: 200 + 0"},
            {"the same into the gift",
             account,
             {&account.em_zs_jine, card, "200\n"},
             [=] { return account.customer.served().value_or(member{}).id.to_text() + ": " + recharge(); },
             "2: 200 + "},
            {"recharge, a message before a member is chosen",
             account,
             {&account.sle_cz, "V00000\n", "[立即充值]", "\n", "↓\n"},
             [] { return account.customer.served().value_or(member{}).id.to_text(); },
             "5"},
            {"quick sale, a comma in the discount",
             quick,
             {"[散客]100", &quick.sle_kssy_zk, "9,5[立即结账]", "\n", "95[立即结账]\n\n"},
             sold,
             "收款成功 ...100.00 95.00"},
            {"quick sale, 取 消, another amount",
             quick,
             {"[散客]500[立即结账][取 消]200\n\n\n"},
             sold,
             "收款成功 ...200.00 200.00"},
            {"quick sale, the amount before the customer", quick, {"100\n", "\n", "5179"}, amount, "100 5179"},
            {"quick sale, a look at the commissions", quick, {"[散客]500[员工提成][取 消]200"}, amount, "200 "},
            {"quick sale, cents shown", quick, {"[散客]500[带小数点]200[带小数点]"}, amount, "200 "},
            {"sale, a look at the commissions",
             sale,
             {"[散客]", shampoo, line("p_ygtc"), "[取 消]12"},
             [] { return cart_of(sale.dw_syjz_1) + ", " + sale.sle_sp_find.text(); },
             "1 x 88.00, 12"},
            {"sale, a click on a heading of the cart",
             sale,
             {"[散客]", shampoo, line("product_name", 0), "12"},
             [] { return cart_of(sale.dw_syjz_1) + ", " + sale.sle_sp_find.text(); },
             "1 x 88.00, 12"},
            {"sale, goods before the customer",
             sale,
             {&sale.sle_sp_find, haircut, "\n", card},
             [] { return sale.customer.served().value_or(member{}).id.to_text(); },
             "2"},
            {"sale, a member typed without an Enter",
             sale,
             {"[散客]", &sale.sle_member, "5179", &sale.sle_sp_find, haircut},
             cart,
             ""},
            {"exchange, goods before the customer",
             exchange,
             {&exchange.sle_sp_jfdh_find, for_points, "\n", card},
             [] { return exchange.customer.served().value_or(member{}).id.to_text(); },
             "2"},
            {"exchange, too large a quantity",
             exchange,
             {card, haircut, for_points, cell{exchange.dw_jfdh_01, 1, "product_number"}, "9\n", "\n", "1"},
             [] { return cart_of(exchange.dw_jfdh_01); },
             "1 x 36.00"},
            {"cards, all lines deleted",
             cards,
             {card, "\n", cell{cards.dw_ckkj_01, 1, "p_del"}, "\n", "15076856206"},
             [] { return cards.sle_ckkj_member.text(); },
             "15076856206"},

            {"a click into the search that is locked",
             account,
             {&account.sle_cz, card, "300", &account.sle_cz, "5179\n"},
             recharge,
             "300 + 0"},
            {"the same, then goods",
             sale,
             {card, shampoo, &sale.sle_member, haircut, "\n", haircut},
             cart,
             "1 x 80.00, 1 x 62.00"},
            {"goods scanned into the cash",
             sale,
             {"[散客]", shampoo, "[立即结账]", shampoo, "\n", "100\n", "\n"},
             sold,
             "收款成功 ...88.00 88.00"},
            {"a second click into a search",
             sale,
             {card, shampoo, &sale.sle_sp_find, haircut},
             cart,
             "1 x 80.00, 1 x 62.00"},
            {"a click into the preset amount", account, {&account.em_cz_jine, "300"}, recharge, "300 + 0"},
            {"a second click into a quantity",
             sale,
             {"[散客]", shampoo, line("product_number"), "3", line("product_number"), "2"},
             cart,
             "2 x 88.00"},
            {"sale, half a bottle",
             sale,
             {"[散客]", shampoo, line("product_number"), "1.5[立即结账]", "\n", "2"},
             cart,
             "2 x 88.00"},
            {"sale, a comma in the price",
             sale,
             {"[散客]", shampoo, line("product_price"), "77,5[立即结账]", "\n", "77.5"},
             cart,
             "1 x 77.50"},
            {"sale, a message before the goods are chosen",
             sale,
             {"[散客]", &sale.sle_sp_find, "M00\n", "[挂单]\n", "\n", "↓\n"},
             cart,
             "1 x 68.00"},
            {"Escape in a price", sale, {"[散客]", shampoo, line("product_price"), "5\x1b"}, cart, "1 x 88.00"},
            {"the next customer's quantity",
             sale,
             {"[散客]", shampoo, line("product_price"), "[清空页面]", "[散客]", haircut, line("product_name"), "2"},
             cart,
             "2 x 68.00"},
        };
    }

    hands hands_;
    std::optional<till> till_;
    // Used by the lambdas of mistakes() through `this`, so it has to be filled by initTestCase()
    // before they run.
    std::optional<books> books_;
};

QTEST_MAIN(test_mistakes_put_right)
#include "test_mistakes_put_right.moc"
