/*
 * Runs one payment from the choice of a method to the stored document. `amount_` stays fixed while
 * a coupon lowers `payment_.due`; `choose_method` and `choose_coupon` both call `show_due`, which
 * refreshes the boxes. `confirm` is the one way to store: it checks cash, coupons and balance,
 * hands `payment_` to `form_.store`, then runs `stored_`, prints if wanted and closes. `customer_`
 * is brought up to date when coupons or the member are read, and the balance shown is worked out
 * from it.
 */
#include "kerv_4/settlement/payment_dialog.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv/password.h"
#include "kerv_4/settlement/read_number.h"
#include "kerv_4/settlement/receipt.h"

using host::decimal;

static void refuse(const char* text) {
    host::message_box("提示：", text);
}

// Members are built in the order the class declares them, not the order here: `form_` comes before
// the controls that read it, and `amount_` before `payment_`, which takes its `due` from the
// rounded sum.
payment_dialog::payment_dialog(const form& form, const member& customer, const decimal& amount,
                               std::function<void()> stored)
    : w_autosize_other{{.height = form.height,
                        .title = form.title,
                        .windowtype = host::window_type::response,
                        .controlmenu = false,
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}},
      form_{form},
      customer_{customer},
      amount_{amount.round(2)},
      stored_{std::move(stored)},
      payment_{.due = amount_},
      whole_{form.follows_setmask && ls_setmask == "f"} {
    open.extend([this] {
        if (whole_)
            for (auto* box : std::initializer_list<host::edit_mask*>{&em_yfj, &em_fk, &em_zl})
                box->set_mask("###,###,##0.##");  // cents that are paid are shown
        const bool by_balance = form_.takes_balance && !customer_.walk_in();
        if (by_balance)
            list_coupons();
        rb_ye.set_enabled(by_balance);
        auto& usual = by_balance ? rb_ye : rb_xj;
        usual.set_checked(true);
        // This call sets the method, labels, sums and focus for the button just ticked, so the
        // window opens ready for `confirm`.
        usual.clicked();
    });

    cbx_print.clicked.extend([this] { focus_entry(); });
    cb_close.clicked.extend([this] { host::close(*this); });
    cb_sk.clicked.extend([this] { confirm(); });
    // Enter takes the payment. When the amount is less than what is due, it only leads to the button: if the shop wants
    // that, a second Enter takes it.
    em_fk.on_enter([this] {
        if (const auto given = read_number(em_fk); given && *given < payment_.due)
            cb_sk.set_focus();
        else if (given)
            cb_sk.clicked();
        return true;
    });
    sle_pass.on_enter([this] { cb_sk.clicked(); });
    sle_remark.on_enter([this] {
        focus_entry();
        return true;
    });
    // Text that is typed on a button goes to the amount or the password. Enter on a payment method leads to the button.
    key.extend([this](int key, unsigned long) -> long {
        if (key == host::key_enter)
            cb_sk.set_focus();
        return key == host::key_enter || host::type_into(dw_yhq.visible() ? nullptr : entry());
    });
    place_methods();
    script_methods();
    script_coupons();
}

// Cash and balance get scripts of their own first; the loop at the end then gives the plain script
// to buttons that have none yet. Scripting a button after the loop would leave it with both.
void payment_dialog::script_methods() {
    rb_xj.clicked.extend([this] {
        choose_method(pay_by::cash, "现金支付：");
        st_3.set_text("找零金额：");
        em_zl.set_text("");
        focus_entry();
    });
    rb_ye.clicked.extend([this] {
        choose_method(pay_by::balance, "会员卡扣款：");
        st_3.set_text("扣卡后余额：");
        // Must follow `choose_method`: its `show_due` runs the edit script, which writes a change
        // of 0.00 into `em_zl`, and only then does `show_balance` put the remaining balance there.
        show_balance();
        focus_entry();
    });
    // With the other payment methods the shop gets exactly what is due: there is nothing to type.
    for (auto& one : buttons)
        if (!one.clicked.scripted())
            one.clicked.extend([this, &one] { choose_method(one.method.id, one.text() + "收款"); });
    // With 80 due, typing 100 writes 20.00 here and typing 50 writes -30.00.
    em_fk.ue_editchange.extend([this] { em_zl.set_text(amount_text(host::number(em_fk.text()) - payment_.due)); });
}

void payment_dialog::script_coupons() {
    st_yhq.clicked.extend([this] {
        if (dw_yhq.read_failed())
            list_coupons();
        if (dw_yhq.read_failed())
            return refuse("优惠券资料读取失败，请稍后重试 ...");
        if (dw_yhq.row_count() == 0)
            return;
        dw_yhq.show();
        dw_yhq.set_focus();
    });
    // The list of coupons would cover the amount that is typed next.
    dw_yhq.losefocus.extend([this] { dw_yhq.hide(); });
    dw_yhq.clicked.extend([this](int, int, long, const host::dwobject& dwo) {
        if (dwo.name != "b_exit")
            return;
        dw_yhq.hide();
        focus_entry();
    });
    dw_yhq.doubleclicked.extend([this](int, int, long row, const host::dwobject&) { choose_coupon(row); });
    dw_yhq.kdr_dwnkey.extend([this](int key, unsigned long) {
        if (key == host::key_escape)
            focus_entry();
    });
    dw_yhq.kdr_dwnprocessenter.extend([this] {
        choose_coupon(dw_yhq.row());
        return 1;
    });
}

host::design payment_dialog::row_frame(int y) {
    return {.x = 59,
            .y = y,
            .width = 2286,
            .height = 156,
            .backcolor = host::white,
            .border = true,
            .bordercolor = host::rgb(166, 202, 240)};
}

host::design payment_dialog::row_label(int y, const char* text) {
    return {.x = 142, .y = y, .width = 777, .height = 76, .text = text, .textsize = 12, .backcolor = host::white};
}

host::design payment_dialog::amount(int y) {
    return {
        .x = 1015, .y = y, .width = 517, .height = 88, .text = "0.00", .textsize = 12, .weight = 700, .border = false};
}

payment_dialog::method_button::method_button(payment_dialog& dialog, const payment_method& method)
    : radio_button{dialog,
                   {.width = 457,
                    .height = 96,
                    .text = method.name,
                    .taborder = 60,
                    .textsize = 11,
                    .backcolor = host::white}},
      method{method} {}

// The buttons are built in place in a deque, whose elements stay put as it grows, so references
// such as `rb_ye` can point at them. Each keeps a reference to its entry in `payment_methods()`,
// which has to outlive the dialog.
std::deque<payment_dialog::method_button> payment_dialog::offer_methods() {
    std::deque<method_button> made;
    for (const auto& one : payment_methods())
        if (one.offered)
            made.emplace_back(*this, one);
    return made;
}

// The search expects a hit, so each id that the class binds to a reference, such as cash, has to
// be among the offered methods.
host::radio_button& payment_dialog::button(int pay_id) {
    return *std::ranges::find(buttons, pay_id, [](const auto& one) { return one.method.id; });
}

void payment_dialog::place_methods() {
    // The usual method comes first: the balance where it is taken, else cash.
    std::vector<host::radio_button*> placed{form_.takes_balance ? &rb_ye : &rb_xj};
    for (auto& one : buttons)
        if (&one != placed[0] && &one != &rb_ye)
            placed.push_back(&one);
    // Two rows at most, with at least three columns. Seven buttons give 4 columns 531 apart, at x
    // 226, 757, 1288 and 1819, and three buttons in the second row. Ten give 5 columns 424 apart,
    // and the width shrinks from 457 to 424 so that they don't overlap.
    const int count = static_cast<int>(placed.size()), columns = std::max(3, (count + 1) / 2), apart = 2124 / columns;
    for (int i = 0; i < count; ++i)
        placed[i]->place(906 / columns + i % columns * apart, i < columns ? 948 : 1064, std::min(457, apart), 96);
    rb_ye.set_visible(form_.takes_balance);
}

void payment_dialog::list_coupons() {
    long coupons = dw_yhq.retrieve(li_company_id, customer_.id);
    if (coupons > 0) {
        // The rows also bring the balance as it is now. A member without coupons has one row, with a null id.
        customer_.stay_money = dw_yhq.item_number(1, u"stay_money");
        if (dw_yhq.item(1, u"id").is_null()) {
            dw_yhq.reset();
            coupons = 0;
        }
    }
    st_yhq_js.set_text(coupons < 0 ? "优惠券未知" : "");
    st_yhq.set_text(coupons < 0 ? "点此重读" : coupons > 0 ? QString{"优惠券%1张"}.arg(coupons) : "");
}

bool payment_dialog::confirm_coupons() {
    if (!dw_yhq.read_failed())
        return true;
    list_coupons();
    if (dw_yhq.read_failed())
        return host::message_box("提示：", "优惠券资料读取失败，确定不用优惠券收款吗 !", host::icon::question,
                                 host::buttons::yes_no, 2) == 1;
    // Coupons found only now stop this attempt, so that the cashier can choose one. The list
    // counts as read from then on, so the next confirmation passes at the first test.
    if (dw_yhq.row_count() > 0)
        refuse("该会员有优惠券，请选择优惠券，或直接再次确定收款 ...");
    return dw_yhq.row_count() == 0;
}

void payment_dialog::choose_coupon(long row) {
    if (row < 1)
        return;
    if (!(amount_ >= dw_yhq.item_number(row, u"coupon_condition"))) {
        refuse("您选择的优惠券不符合使用条件 ...");
        return dw_yhq.set_focus();
    }
    // Each choice starts from `amount_`, so a second coupon replaces the first: with 100 to pay, a
    // coupon of 20 and then one of 30 leave 70, not 50.
    payment_.coupon_id = dw_yhq.item_number(row, u"id");
    // The sum due must not fall below 0.
    payment_.coupon_money = std::min(dw_yhq.item_number(row, u"coupon_money"), amount_);
    payment_.due = amount_ - payment_.coupon_money;
    st_yhq_js.set_text("券抵扣" + host::format(payment_.coupon_money, u"0.##"));
    show_due();
    if (payment_.pay_id == pay_by::balance)
        show_balance();
    dw_yhq.hide();
    focus_entry();
}

// A coupon already chosen stays in force, but `show_due` fills the amount box anew, so cash typed
// before the switch is lost.
void payment_dialog::choose_method(int pay_id, const QString& label) {
    payment_.pay_id = pay_id;
    st_2.set_text(label);
    em_fk.set_displayonly(pay_id != pay_by::cash);
    const auto show_row = [](bool on, std::initializer_list<host::control*> row) {
        for (auto* one : row) one->set_visible(on);
    };
    show_row(pay_id == pay_by::cash || pay_id == pay_by::balance, {&st_3, &em_zl});
    show_row(pay_id == pay_by::balance, {&st_pass, &st_4, &sle_pass});
    if (pay_id != pay_by::balance)
        st_yk.set_text("");
    show_due();
}

void payment_dialog::show_due() {
    em_yfj.set_text(whole_ ? host::format(payment_.due, u"0.##") : amount_text(payment_.due));
    em_fk.set_text(em_yfj.text());
    em_fk.ue_editchange();
}

void payment_dialog::show_balance() {
    const auto left = customer_.stay_money - payment_.due;
    // A balance of 50 against 80 due leaves -30: the warning appears and the box gets 0.00 instead
    // of a negative sum.
    st_yk.set_text(left < 0 ? "卡内余额不足" : "");
    em_zl.set_text(amount_text(std::max(left, decimal{0})));
}

host::control* payment_dialog::entry() {
    return payment_.pay_id == pay_by::balance ? static_cast<host::control*>(&sle_pass)
           : payment_.pay_id == pay_by::cash  ? &em_fk
                                              : nullptr;
}

void payment_dialog::focus_entry() {
    auto* to = entry();
    (to ? *to : cb_sk).set_focus();
}

// The checks run from left to right and stop at the first that fails. The balance check comes
// last, so the member is read just before `store`.
void payment_dialog::confirm() {
    // After the payment the window stays open behind its message: a second click must not sell again.
    if (done_ || !check_cash() || !confirm_coupons() || (payment_.pay_id == pay_by::balance && !check_balance()))
        return;

    payment_.remark = sle_remark.text();
    const auto id = form_.store(payment_);
    // A failed store leaves `done_` false, so the cashier can try again in the same window.
    if (!id)
        return;
    done_ = true;
    // The page may be cleared here: the receipt is built from the dialog's own `customer_` and the
    // returned key.
    stored_();
    if (cbx_print.checked())
        receipt{form_.document, customer_.id, ls_job_number, *id}.print();
    host::message_box(form_.message_title, form_.message);
    cb_close.clicked();
}

bool payment_dialog::check_cash() {
    if (payment_.pay_id != pay_by::cash)
        return true;
    const auto given = read_number(em_fk);
    if (!given)
        return false;
    const auto change = *given - payment_.due;
    // With 23 due, 122.99 passes with 99.99 in change, while 123 gives 100 and asks. Too little
    // cash passes too, its change being negative.
    return change < unusual::change || confirm_figure(em_fk, change, u"找零 #,##0.00 元");
}

bool payment_dialog::check_balance() {
    const auto customer = f_member(customer_.id);
    if (!customer) {
        refuse("会员资料读取失败，请稍后重试 ...");
        return false;
    }
    // From here on the fresh record counts: the balance on screen, the sum compared and the
    // password all come from this read.
    customer_ = *customer;
    show_balance();
    if (customer_.stay_money < payment_.due) {
        refuse("该会员余额不足，请选择其他支付方式 ...");
        return false;
    }
    if (is_password(sle_pass.text(), customer_.password))
        return true;
    refuse("会员密码错误，请重新录入");
    sle_pass.set_text("");
    sle_pass.set_focus();
    return false;
}
