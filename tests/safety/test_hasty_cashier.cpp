/*
 * Drives the cash desk with seeded random keys and clicks, and checks that each document stored in
 * the database matches what the screen showed just before. The loop decides on a short series of
 * actions from what is in front, queues them, and runs them one at a time from timers. Before an
 * action that may store something it notes the screen as text and which window is in front.
 * Afterwards it reads the documents again and compares new or changed ones with that text, so the
 * screen reader and the SQL must produce the same format. Key and mouse events carry a simulated
 * clock, apart from the real waits between actions. The run ends when its time is up, or early
 * after several faults.
 */
#include <QMessageBox>
#include <QtTest>
#include <deque>

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/w_syqt_cz.h"
#include "kerv_4/settlement/w_syqt_kssy.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_cz.h"
#include "kerv_4/settlement/w_syqt_tc_kssy.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "tests/support/books.h"
#include "tests/support/desk.h"
#include "tests/support/till.h"

using host::decimal;

namespace {

// Two decimals throughout, because the text is compared literally with amounts from the database:
// 12.5 has to read 12.50.
QString money(const decimal& amount) {
    return host::format(amount, u"0.00");
}
QString money(const host::edit_mask& box) {
    return money(host::number(box.text()));
}

/// Returns the one of these dialogs that is open.
template <class Base, class... Dialogs>
Base* open_one() {
    // The fold visits the dialogs in the order given and keeps the last one that is open; with
    // none open the result stays null.
    Base* found = nullptr;
    ((found = host::the<Dialogs>() ? static_cast<Base*>(host::the<Dialogs>().get()) : found), ...);
    return found;
}
payment_dialog* checkout() {
    return open_one<payment_dialog, w_syqt_syjz, w_syqt_kssy, w_syqt_cz>();
}
w_syqt_tc* commissions() {
    return open_one<w_syqt_tc, w_syqt_tc_sy, w_syqt_tc_kssy, w_syqt_tc_cz>();
}
QMessageBox* message() {
    for (auto* top : QApplication::topLevelWidgets())
        if (auto* box = qobject_cast<QMessageBox*>(top); box && box->isVisible())
            return box;
    return nullptr;
}
/// The message, dialog or page that is in front.
const void* front() {
    // The order matters: a message may lie over a dialog, and a dialog over the page. The pointer
    // serves only as an identity to compare, so its type is dropped.
    if (const auto* box = message())
        return box;
    if (const auto* dialog = commissions())
        return dialog;
    if (const auto* dialog = checkout())
        return dialog;
    return &desk::pages().shown();
}

QString lines(const kdr_u_dw& list, const char* number, const char* price = nullptr) {
    QStringList texts;
    for (long row = 1; row <= list.row_count(); ++row) {
        texts += list.item_text(row, u"product_id") + "x" + list.item_number(row, QString{number}).to_text();
        if (price)
            texts.back() += "@" + money(list.item_number(row, QString{price}));
    }
    return texts.join(',');
}
QString sum(const kdr_u_dw& commissions) {
    decimal sum;
    // Each row is rounded before it is added, so the total is that of rounded rows: 1.004 and
    // 1.004 give 2.00, where rounding only the sum would give 2.01.
    for (long row = 1; row <= commissions.row_count(); ++row)
        sum += commissions.item_number(row, u"percent_money").round(2);
    return money(sum);
}

/// Presses keys and clicks in series, through the window system, and looks at the screen only between them: much of it
/// reaches another window than the one that was seen.
class hasty_cashier : public QObject {
public:
    explicit hasty_cashier(int seed) : random_{static_cast<quint32>(seed)} {
        desk::open();
        // The baseline, read once the desk is open: documents from earlier runs are neither
        // counted nor compared unless they change.
        last_ = read_documents();
    }

    // Blocks until go_on quits the loop. The first step is posted by a timer so that it runs
    // inside that loop.
    void work(std::chrono::seconds time) {
        closing_.setRemainingTime(time);
        QTimer::singleShot(0, this, [this] { go_on(); });
        rest_.exec();
    }

    QStringList faults;
    QMap<QString, int> messages;
    int documents = 0;

private:
    // One step of a series, such as a key going down. Steps that cannot store anything clear the
    // flag, which saves reading the database after every letter.
    struct action {
        int wait;  ///< milliseconds before the action
        std::function<void()> run;
        bool acts = true;  ///< whether the action may store something
    };

    // Picks evenly; the list must not be empty. All choices draw from the seeded generator, so
    // adding or removing a draw changes everything that follows for a given seed.
    template <class Choice>
    Choice one_of(std::initializer_list<Choice> choices) {
        return choices.begin()[random_.bounded(static_cast<int>(choices.size()))];
    }
    // The draw is 0 to 99, so 30 is true for 0 to 29; 0 would never be true and 100 always.
    bool chance(int percent) { return random_.bounded(100) < percent; }

    /// Does the next action. It runs again even while the last one waits for a dialog that it has opened.
    void go_on() {
        // Judges the step before this one, before anything else can change the books.
        if (acted_)
            compare_books();
        if (hands_.empty()) {
            // Checked only between series. Time alone does not end the run: at least one document
            // must have been stored, and no message or dialog may be open. More than three faults
            // end it at once.
            if (faults.size() > 3 || (closing_.hasExpired() && documents > 0 && front() == &desk::pages().shown()))
                return rest_.quit();
            look();
            decide();
            // Remembers what the cashier was looking at when choosing the series. Deciding only
            // queues steps, so the front is still the one that was seen.
            decided_in_ = front();
            // Clicks on hidden controls queue nothing, so a decision can leave the queue empty.
            // The idle step keeps front() below valid and the loop going.
            if (hands_.empty())
                hands_.push_back({0, [] {}});
        }
        // Copied, because the element is gone after the pop and the timer runs later.
        const auto next = hands_.front();
        hands_.pop_front();
        // Timers let the event loop of an answered message end first.
        QTimer::singleShot(std::max(1, next.wait), this, [this, next] {
            acted_ = next.acts;
            if (next.acts) {
                // While a message is up, the text from before it is kept: a document stored by
                // answering the message is compared with the screen that led to it.
                if (!message())
                    shown_ = read_screen();
                acted_in_ = front();
            }
            // Must be posted before the step runs. A step that opens a modal dialog does not
            // return until the dialog closes, and this timer then fires in the dialog's own event
            // loop. Storing steps get 20 ms to take effect before the books are read.
            QTimer::singleShot(next.acts ? 20 : 1, this, [this] { go_on(); });
            next.run();
        });
    }

    // ---- keys and clicks

    void press(Qt::Key key, int later, const QString& text = {}, bool held = false, int wait = 0) {
        const auto send = [=, this](QEvent::Type type) {
            // Looked up when the step runs, not when it is queued, so a key goes to whichever
            // window has the focus by then. Without one the key is lost.
            auto* to = QGuiApplication::focusWindow();
            if (!to)
                return;
            QKeyEvent event{type, key, {}, text, held};
            // Code that reads event times sees the simulated pace, however slow the machine is.
            event.setTimestamp(static_cast<quint64>(now_));
            QCoreApplication::sendEvent(to, &event);
        };
        hands_.push_back({wait,
                          [=, this] {
                              now_ += later;
                              send(QEvent::KeyPress);
                          },
                          text.isEmpty()});
        hands_.push_back({0, [=] { send(QEvent::KeyRelease); }, false});
    }
    /// Milliseconds from one key to the next.
    int pace() { return random_.bounded(60, 201); }
    /// Presses Enter without a pause, whatever was done last.
    void enter(const QString& why) {
        log(why + " enter");
        press(Qt::Key_Return, pace());
        if (chance(30)) {
            log("again");
            press(Qt::Key_Return, one_of({40, 120, 200}), {}, chance(20), one_of({0, 20, 100}));
        }
    }
    void type(const QString& text) {
        log("type " + text);
        // The key code stays empty; the letter travels as the event's text.
        for (const QChar letter : text) press({}, pace(), letter);
    }
    // Letters come 2 ms apart and end with Enter, far faster than the 60 ms minimum of typing. The
    // idle step at the end counts as storing, so the books are compared once more after the
    // release.
    void scan(const QString& code) {
        log("scan " + code);
        for (const QChar letter : code) press({}, 2, letter);
        press(Qt::Key_Return, 2);
        hands_.push_back({10, [] {}});
    }
    // Clicks the centre, or the given point when x is above 0; y alone has no effect. A hidden
    // control is skipped without a log entry.
    void click(const QString& name, const host::control& control, int x = 0, int y = 0) {
        if (!control.visible())
            return;
        const auto* widget = control.widget();
        // The place is fixed now, but the window under it is looked up when the step runs. If a
        // dialog has opened there meanwhile, the dialog gets the click.
        const QPoint at = widget->mapToGlobal(x > 0 ? QPoint{x, y} : widget->rect().center());
        const int times = chance(30) ? 2 : 1;
        log((times == 2 ? "double click " : "click ") + name);
        for (int i = 0; i < times; ++i)
            for (const bool down : {true, false})
                hands_.push_back({i > 0 && down ? 60 : 0, [=, this] {
                                      // From 1,000,000 a double click presses at 1,001,000,
                                      // releases at 1,001,020, presses again at 1,001,080 and
                                      // releases at 1,001,140. The full second before the first
                                      // press keeps it from pairing with an earlier click.
                                      now_ += i > 0 ? 60 : down ? 1000 : 20;
                                      auto* top = QApplication::topLevelAt(at);
                                      if (!top)
                                          return;
                                      qt_handleMouseEvent(top->windowHandle(), top->mapFromGlobal(at), at,
                                                          down ? Qt::LeftButton : Qt::NoButton, Qt::LeftButton,
                                                          down ? QEvent::MouseButtonPress : QEvent::MouseButtonRelease,
                                                          {}, static_cast<int>(now_));
                                  }});
        hands_.push_back({10, [] {}, false});
    }
    // Selects the old content first so that the typed text replaces it. Select-all and typing go
    // to whatever has the focus at that moment, even if the click was skipped or landed elsewhere.
    void correct(const QString& name, const host::control& box, const QString& text) {
        click(name, box);
        hands_.push_back({0, [] {
                              if (auto* to = QApplication::focusWidget())
                                  QTest::keyClick(to, Qt::Key_A, Qt::ControlModifier);
                          }});
        type(text);
    }

    // ---- what the screen shows

    void log(const QString& what) { log_ += ", " + what; }
    // Keeps the last 400 characters of the log, enough to see the steps that led to the fault.
    void complain(const QString& what) { faults += what + "\n    after:" + log_.right(400); }

    /// The document that the page or dialog shows, as text.
    static QString read_screen() {
        const auto& pages = desk::pages();
        const auto* dialog = checkout();
        // The digits are compared with pay_id. With no payment dialog open a sale can only be
        // suspended, which the SQL reports as "waits" for order status 2.
        const QString method = !dialog                    ? "waits"
                               : dialog->rb_xj.checked()  ? "2"
                               : dialog->rb_wx.checked()  ? "4"
                               : dialog->rb_zfb.checked() ? "5"
                               : dialog->rb_yhk.checked() ? "6"
                               : dialog->rb_qt.checked()  ? "7"
                                                          : "8";
        // While the payment dialog is open, its own amount counts rather than the page's.
        const auto due = [&](const host::edit_mask& on_page) { return money(dialog ? dialog->em_yfj : on_page); };
        const auto who = [](const member_pane& pane) {
            // A hidden or empty member pane gives "-", as does an order whose member is not found
            // in the SQL.
            return pane.visible() && pane.row_count() > 0 ? pane.item_text(1, u"username") : QString{"-"};
        };
        QStringList text;
        if (const auto& sale = pages.tabpage_syjz; &pages.shown() == &sale)
            text = {"sale",
                    who(sale.dw_hyxx),
                    money(sale.dw_syjz_1.total()),
                    due(sale.em_jine),
                    method,
                    lines(sale.dw_syjz_1, "product_number", "product_price"),
                    sum(sale.dw_sy_tc)};
        else if (const auto& quick = pages.tabpage_kssy; &pages.shown() == &quick)
            text = {"quick", who(quick.dw_kssy_hyxx), money(quick.em_xf_jine), due(quick.em_kssy_jine), method,
                    "",      sum(quick.dw_kssy_tc)};
        else if (const auto& recharge = pages.tabpage_hycz; &pages.shown() == &recharge)
            text = {
                "recharge", who(recharge.dw_cz_hyxx), money(recharge.em_zs_jine), due(recharge.em_czyf_jine), method,
                "",         sum(recharge.dw_cz_tc)};
        else if (const auto& cards = pages.tabpage_ckkj; &pages.shown() == &cards)
            text = {"cards", who(cards.dw_ckkj_hyxx), lines(cards.dw_ckkj_01, "count")};
        else if (const auto& exchange = pages.tabpage_jfdf; &pages.shown() == &exchange)
            text = {"exchange", who(exchange.dw_jfdh_hyxx), host::number(exchange.em_jfdh_jine.text()).to_text(),
                    lines(exchange.dw_jfdh_01, "product_number")};
        return text.join('|');
    }

    /// The documents that this till has stored, in the same form, by their numbers.
    QMap<QString, QString> read_documents() {
        static const QString who = "COALESCE((SELECT username FROM store.kt_member WHERE id = o.member_id), '-')";
        const auto sum_of = [](const char* table) {
            return QString{"(SELECT COALESCE(SUM(percent_money), 0.00) FROM store2.%1 WHERE order_id = o.id)"}.arg(
                table);
        };
        // CONCAT_WS drops NULL parts but keeps empty strings, so the '' in quick sales and
        // recharges holds the place of the product lines. Products are ordered by id to give a
        // stable text to compare with the rows on screen.
        static const QString sql =
            "SELECT COALESCE(GROUP_CONCAT(id, '=', text SEPARATOR '\\n'), '') FROM ("
            "SELECT CONCAT('SP', o.id) id, IF(is_point_convert = 1, CONCAT_WS('|', 'exchange', " +
            who +
            ", o.use_score, (SELECT GROUP_CONCAT(product_id, 'x', product_number ORDER BY id) FROM "
            "store2.kt_order_product_info WHERE order_id = o.id)), "
            "CONCAT_WS('|', IF(order_name = '快速消费单据', 'quick', 'sale'), " +
            who +
            ", order_money, order_money - reduce_money - coupon_money, IF(order_status = 2, 'waits', pay_id), "
            "IF(order_name = '快速消费单据', '', (SELECT GROUP_CONCAT(product_id, 'x', product_number, '@', "
            "product_price ORDER BY id) FROM store2.kt_order_product_info WHERE order_id = o.id)), " +
            sum_of("kt_order_product_percent") +
            ")) text FROM store2.kt_order_product o WHERE employee_id = ? UNION ALL "
            "SELECT CONCAT('CZ', o.id), CONCAT_WS('|', 'recharge', " +
            who + ", give_money, pay_money, pay_id, '', " + sum_of("kt_order_recharge_percent") +
            ") FROM store2.kt_order_recharge o WHERE employee_id = ? UNION ALL "
            "SELECT CONCAT('CK', o.id), CONCAT_WS('|', 'cards', " +
            who +
            ", (SELECT GROUP_CONCAT(product_id, 'x', count ORDER BY id) FROM store2.kt_order_consume_card_detail "
            "WHERE order_id = o.id)) FROM store2.kt_order_consume_card o WHERE employee_id = ?) d";
        QMap<QString, QString> found;
        // Only the first "=" separates id from text. With no documents the split yields one empty
        // line, hence an entry with empty key and value; compare_books skips it because a missing
        // key also reads as empty.
        for (const auto& line : books_.read(sql, {li_employee_id, li_employee_id, li_employee_id}).split('\n'))
            found[line.section('=', 0, 0)] = line.section('=', 1);
        return found;
    }

    // A document counts when it is new or its text has changed, so a suspended sale that is paid
    // later counts twice. Documents that vanish are not noticed.
    void compare_books() {
        const auto now = read_documents();
        for (auto one = now.cbegin(); one != now.cend(); ++one) {
            if (last_.value(one.key()) == one.value())
                continue;
            ++documents;
            if (one.value() != shown_)
                complain("stored " + one.value() + "\n    shown  " + shown_);
            // The text can match and the document still be unintended: if another window came to
            // the front between decision and step, the key or click was meant for something else.
            if (decided_in_ != acted_in_)
                complain("stored by accident: " + one.value());
        }
        last_ = now;
    }

    /// Checks what must be right whenever the cashier looks at the screen.
    void look() {
        if (message())
            return;
        const auto& pages = desk::pages();
        const auto check = [&](const decimal& total, const host::line_edit& off, const host::line_edit& percent,
                               const host::edit_mask& due) {
            // An amount above the total is no discount.
            const auto typed = host::number(off.text()), taken = typed <= total ? typed : 0;
            const auto rate = host::number(percent.text());
            if (host::number(due.text()) != total - taken)
                complain("due " + due.text() + " of " + money(total) + " less " + off.text());
            // The price to pay is rounded, not the discount: 58 at 95 percent leaves 55.10, so
            // 2.90 must be taken. A rate above 100 must take nothing, and a rate of 0 leaves the
            // discount field unchecked here.
            if (rate > 0 && taken != (rate <= 100 ? total - (total * rate / 100).round(2) : 0))
                complain(percent.text() + " % of " + money(total) + " takes " + off.text());
        };
        if (const auto& sale = pages.tabpage_syjz; &pages.shown() == &sale)
            check(sale.dw_syjz_1.total(), sale.sle_youhui, sale.sle_zk, sale.em_jine);
        else if (const auto& quick = pages.tabpage_kssy; &pages.shown() == &quick)
            check(host::number(quick.em_xf_jine.text()), quick.sle_kssy_youhui, quick.sle_kssy_zk, quick.em_kssy_jine);
    }

    // ---- what to do next

    void decide() {
        // Follows the order of front(), so the choice fits what is on top. The scan comes before
        // the dialogs are considered, so that codes also arrive while one is open.
        if (const auto* box = message())
            return answer(*box);
        if (chance(15))
            return scan(one_of({"2100000024797", "2100000025169", "M001", "M034", "V000005", "2100000099999"}));
        if (auto* dialog = commissions())
            return credit(*dialog);
        if (auto* dialog = checkout())
            return pay(*dialog);
        auto& pages = desk::pages();
        if (chance(6))
            return turn_page();
        if (&pages.shown() == &pages.tabpage_syjz)
            sell(pages.tabpage_syjz);
        else if (&pages.shown() == &pages.tabpage_kssy)
            sell_amount(pages.tabpage_kssy);
        else if (&pages.shown() == &pages.tabpage_hycz)
            recharge(pages.tabpage_hycz);
        else if (&pages.shown() == &pages.tabpage_ckkj)
            use_cards(pages.tabpage_ckkj);
        else if (&pages.shown() == &pages.tabpage_jfdf)
            exchange(pages.tabpage_jfdf);
        else
            resume(pages.tabpage_gdlb);
    }

    void turn_page() {
        const int page = random_.bounded(6);
        // A click right after a message is ignored: without a pause a page that always ends in one is never left.
        hands_.push_back({450, [] {}, false});
        // The tabs are 38 pixels apart: page index 3 is clicked at y = 23 + 114 = 137 and logged
        // as page 4. The current page may be drawn too.
        click("page " + QString::number(page + 1), desk::pages(), 50, 23 + 38 * page);
    }

    void answer(const QMessageBox& box) {
        // The same box can be met several times before it closes but is counted once. The guarded
        // pointer turns null when the box is destroyed, so a new one at the same address still
        // counts.
        if (seen_ != &box) {
            seen_ = &box;
            messages[box.text().simplified()] += 1;
            log("[" + box.text().simplified() + "]");
        }
        // Mostly the message is read first.
        if (chance(80))
            hands_.push_back({330, [this] { now_ += 330; }, false});
        const auto buttons = box.buttons();
        if (buttons.size() > 1 && chance(50)) {
            auto* button = buttons[random_.bounded(static_cast<int>(buttons.size()))];
            log("click " + button->text());
            // The box may close before this step runs, so the button is held by a guarded pointer.
            hands_.push_back({0, [at = QPointer{button}] {
                                  if (at)
                                      QTest::mouseClick(at->window()->windowHandle(), Qt::LeftButton, {},
                                                        at->mapTo(at->window(), at->rect().center()));
                              }});
            return;
        }
        enter("message");
    }

    template <class Box, class Button>
    void find(const Box& box, const Button& search) {
        // One search in five types nothing and uses whatever the box already holds.
        if (chance(20)) {
            click("search box", box);
            return chance(50) ? enter("search for nothing") : click("search", search);
        }
        click("search box", box);
        type(one_of({"13658905794", "15076856206", "18628692784", "V000002", "139"}));
        chance(70) ? enter("search") : click("search", search);
    }

    void sell(tabpage_syjz& page) {
        // Aims at the first row: 30 units into the named object, and at half the detail height
        // below the header. With a header of 80 and a detail of 100 that is 130 units, converted
        // to pixels last. An empty cart is not clicked.
        const auto row_click = [&](const char* name, const char* object) {
            const auto& cart = page.dw_syjz_1;
            const auto height = [&](const char* band) {
                return cart.property(QString{"datawindow.%1.height"}.arg(band)).toInt();
            };
            if (cart.row_count() > 0)
                click(name, cart, host::x_to_pixels(cart.property(QString{object} + ".x").toInt() + 30),
                      host::y_to_pixels(height("header") + height("detail") / 2));
        };
        // One time in five the cashier carries on without a customer, which tries the other
        // buttons in that state too.
        if (!page.customer.served() && chance(80))
            return chance(40) ? click("walk-in", page.cbx_sk) : find(page.sle_member, page.cb_member_find);
        switch (random_.bounded(12)) {
            case 0:
                return find(page.sle_member, page.cb_member_find);
            case 1:
                return correct("discount", page.sle_youhui, one_of({"100", "10", "0.5", "0", "2000"}));
            case 2:
                return correct("percent", page.sle_zk, one_of({"90", "95", "5", "0", "100"}));
            case 3:
                row_click("quantity", "product_number");
                // Typed even when the cart was empty and no row was clicked; the digit then goes
                // wherever the focus is.
                return type(one_of({"2", "3", "12"}));
            case 4:
                return row_click("delete", "p_del");
            case 5:
                return row_click("commission", "p_ygtc");
            case 6:
                return click("suspend", page.cb_gd);
            case 7:
                return click("scan mode", page.cbx_1);
            case 8:
                return scan(one_of({"2100000024797", "2100000025169", "2100000025534", "M001"}));
            case 9:
                click("goods", page.sle_sp_find);
                type(one_of({"M001", "M01", "生姜"}));
                return enter("goods");
            // Covers 10 and 11, so settling is twice as likely as any other single choice.
            default:
                return click("settle", page.cb_jz);
        }
    }

    void sell_amount(tabpage_kssy& page) {
        if (!page.customer.served() && chance(70))
            return chance(40) ? click("walk-in", page.cbx_sssy_sk)
                              : find(page.sle_kssy_member, page.cb_kssy_member_find);
        switch (random_.bounded(7)) {
            case 0:
                return correct("discount", page.sle_kssy_youhui, one_of({"100", "10", "0.5", "0", "2000"}));
            case 1:
                return correct("percent", page.sle_kssy_zk, one_of({"90", "95", "5", "0", "100"}));
            case 2:
                return click("commission", page.cb_1);
            case 3:
                return click("settle", page.cb_kssy_sk);
            // Three of seven draws, since nothing can be settled here without an amount. Half of
            // them leave the field without Enter.
            default:
                correct("amount", page.em_xf_jine, one_of({"100", "12.5", "58", "5"}));
                if (chance(50))
                    enter("amount");
        }
    }

    void recharge(tabpage_hycz& page) {
        if (!page.customer.served() && chance(70))
            return find(page.sle_cz, page.cb_cz_find);
        switch (random_.bounded(5)) {
            case 0:
                return click("commission", page.cb_3);
            case 1:
                return click("settle", page.cb_cz_sk);
            case 2:
                correct("gift", page.em_zs_jine, one_of({"10", "0", "5.5"}));
                break;
            default:
                correct("amount", page.em_cz_jine, one_of({"100", "200.5", "50"}));
        }
        if (chance(50))
            enter("amount");
    }

    void use_cards(tabpage_ckkj& page) {
        // Unlike on the sale pages, a customer is always looked up first.
        if (!page.customer.served())
            return find(page.sle_ckkj_member, page.cb_member_ckkj_find);
        chance(60) ? enter("card") : click("settle", page.cb_ckkj);
    }

    void exchange(tabpage_jfdf& page) {
        if (!page.customer.served())
            return find(page.sle_jfdh_member, page.cb_jfdh_member_find);
        chance(60) ? scan(one_of({"M034", "M001", "2100000026647"})) : click("settle", page.cb_jfdh_sk);
    }

    void resume(tabpage_gdlb& page) {
        // Picks one of the two lists at random, then resumes without checking that it has an
        // entry.
        click("list", chance(50) ? page.rb_sk_zt : page.rb_hy_zt);
        click("resume", page.cb_gd_sk);
    }

    void credit(w_syqt_tc& dialog) {
        switch (random_.bounded(4)) {
            case 0:
                return click("employee", dialog.dw_1, 40, 60);
            case 1:
                return correct("commission", dialog.em_tc_jine, one_of({"5", "3.33"}));
            case 2:
                return click("credit", dialog.cb_1);
            default:
                return click("cancel", dialog.cb_close);
        }
    }

    // Half of the draws press Enter, and only one in six cancels. Cash is entered only when that
    // method is checked, and the password only when its field is visible.
    void pay(payment_dialog& dialog) {
        switch (random_.bounded(6)) {
            case 0: {
                const auto* method = one_of({&dialog.rb_xj, &dialog.rb_wx, &dialog.rb_yhk, &dialog.rb_ye});
                return click(method->text(), *method);
            }
            case 1:
                return click("cancel", dialog.cb_close);
            case 2:
                if (dialog.rb_xj.checked())
                    correct("cash", dialog.em_fk, one_of({"500", "100"}));
                return enter("pay");
            case 3:
                return click("pay", dialog.cb_sk);
            default:
                if (dialog.sle_pass.visible())
                    correct("password", dialog.sle_pass, "888888");
                return enter("pay");
        }
    }

    till till_;
    books books_;
    QRandomGenerator random_;
    QDeadlineTimer closing_;
    QEventLoop rest_;
    // The steps still to run; a new decision is made only when it is empty.
    std::deque<action> hands_;
    bool acted_ = false;
    // The simulated clock in milliseconds, which stamps key and mouse events and moves only when a
    // step advances it.
    qint64 now_ = 1'000'000;
    QString log_, shown_;
    // Addresses for comparison only. They are never dereferenced, as the dialogs they point to may
    // be gone.
    const void *decided_in_ = nullptr, *acted_in_ = nullptr;
    QPointer<const QMessageBox> seen_;
    QMap<QString, QString> last_;
};

}  // namespace

/// All that is stored was shown on the screen, and meant by the cashier. The seed that a run prints repeats its
/// choices: SEED=… MINUTES=10 ./test -R hasty_cashier
class test_hasty_cashier : public QObject {
    Q_OBJECT

private slots:
    void stores_what_was_shown() {
        const int given = qEnvironmentVariableIntValue("SEED");
        // Unset or 0 means a random seed from 1 to 999,999. It is printed before the work starts,
        // so a run that hangs or crashes can be repeated as well.
        const int seed = given ? given : static_cast<int>(QRandomGenerator::system()->bounded(1, 1'000'000));
        qInfo("SEED=%d", seed);
        const int minutes = qEnvironmentVariableIntValue("MINUTES");
        hasty_cashier cashier{seed};
        // Without MINUTES the cashier works for 15 seconds, plus the time it needs to finish and
        // to store a first document.
        cashier.work(std::chrono::seconds{minutes ? minutes * 60 : 15});
        for (auto text = cashier.messages.cbegin(); text != cashier.messages.cend(); ++text)
            qInfo("%d times: %s", text.value(), qPrintable(text.key()));
        qInfo("%d documents", cashier.documents);
        QVERIFY2(cashier.faults.isEmpty(), qPrintable(cashier.faults.join("\n")));
    }
};

int main(int argc, char** argv) {
    // In milliseconds, about 27 hours. Qt Test otherwise aborts a test function after five
    // minutes, which would cut off longer runs; it has to be set before qExec.
    qputenv("QTEST_FUNCTION_TIMEOUT", "100000000");
    QApplication application{argc, argv};
    test_hasty_cashier test;
    return QTest::qExec(&test, argc, argv);
}
#include "test_hasty_cashier.moc"
