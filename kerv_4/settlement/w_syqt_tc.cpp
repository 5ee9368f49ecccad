/*
 * Lets the cashier pick an employee in dw_1, shows what the rules give for the clicked line or the
 * whole document, and adds the result to the caller's list. Keys and clicks in the list lead to
 * choose(), which reads the rules, sets has_employee_ and has wf_tc_js() fill the boxes. confirm()
 * works the earnings out again and writes its rows through add(), where the derived class enters
 * its own columns in describe(). The list is held by reference, so it has to outlive the window.
 */
#include "kerv_4/settlement/w_syqt_tc.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/read_number.h"

using host::decimal;

w_syqt_tc::w_syqt_tc(const QString& title, kdr_u_dw& commissions, std::vector<commission_line> lines,
                     const commission_line& chosen)
    : w_autosize_other{{.width = lines.empty() ? 2400 : 3136,
                        .title = title,
                        .windowtype = host::window_type::response,
                        .controlmenu = false,
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}},
      commissions_{commissions},
      lines_{std::move(lines)},
      chosen_{chosen} {
    // Without lines there is nothing to choose between, so the scope buttons go and the rest fits
    // a narrower window: both command buttons move left by 745, from 2272 to 1527 and from 2706 to
    // 1961. The hidden rb_one stays checked, which makes confirm() credit chosen_.
    if (lines_.empty()) {
        for (host::control* scope : std::initializer_list<host::control*>{&rb_one, &st_8, &rb_all, &st_9})
            scope->hide();
        for (auto* frame : {&st_name, &st_3, &st_2}) frame->set_width(1312);
        st_xm.set_width(740);
        cb_1.set_x(1527);
        cb_close.set_x(1961);
    }
    open.extend([this] {
        dw_1.retrieve_child(u"role_id", {li_company_id});
        dw_1.retrieve(li_company_id, li_store_id);
        dw_1.set_property("datawindow.readonly", true);
        dw_1.set_property("datawindow.rowmark", false);
        dw_1.set_focus();
        st_name.set_text(chosen_.name);
    });

    dw_1.rowfocuschanging.extend([this] {
        // Arrow down while nobody is chosen takes the row that is already current. This is tested
        // before choose(), which sets has_employee_ and would change the answer.
        const bool first = dw_1.row() > 0 && !has_employee_ && host::key_down(host::arrow_down);
        if (first)
            choose();
        return first;
    });
    dw_1.rowfocuschanged.extend([this] {
        if (dw_1.row_chosen())
            choose();
    });
    // A click on the current row doesn't move the focus to another row, so it has to choose by
    // itself.
    dw_1.clicked.extend([this](int, int, long row, const host::dwobject&) {
        if (row > 0 && row == dw_1.row())
            choose();
    });
    // The first Enter chooses the employee, the next one confirms.
    dw_1.kdr_dwnprocessenter.extend([this] {
        if (has_employee_)
            cb_1.clicked();
        else
            choose();
        return 1;
    });
    // For a whole document no amount can be typed: it could not be divided among the lines.
    for (auto* scope : {&rb_one, &rb_all}) scope->clicked.extend([this] { em_tc_jine.set_enabled(!rb_all.checked()); });
    rb_one.clicked.extend([this] { choose(); });
    rb_all.clicked.extend([this] {
        if (has_employee_)
            wf_tc_js();
    });
    // Choosing again works the amount out anew, which overwrites a typed one.
    cbx_is_zd.clicked.extend([this] { choose(); });
    key.extend([this] { return host::type_into(has_employee_ && em_tc_jine.enabled() ? &em_tc_jine : nullptr); });
    cb_1.clicked.extend([this] { confirm(); });
    cb_close.clicked.extend([this] { host::close(*this); });
}

// has_employee_ is set only after the rules were read, so confirm() still refuses when the first
// reading failed.
void w_syqt_tc::choose() {
    if (dw_1.choose_row() == 0)
        return;
    if (!read_rules())
        return void(host::message_box("提示：", "提成规则读取失败，请稍后重试 ..."));
    has_employee_ = true;
    dw_1.set_property("datawindow.rowmark", true);
    st_xm.set_text(dw_1.item_text(dw_1.row(), u"username"));
    wf_tc_js();
}

bool w_syqt_tc::read_rules() {
    // The chosen product is added by itself because lines_ may be empty. If it is one of the
    // lines, it is in the list twice.
    std::vector<decimal> products{chosen_.product};
    for (const auto& line : lines_) products.push_back(line.product);
    return rules_.read(products);
}

const commission_rule* w_syqt_tc::wf_find_tc(const commission_line& line, const decimal& role) const {
    return rules_.find(line.product, role, line.type);
}

// The role comes from the row that is current at the time of the call. The result is empty without
// a rule, and also when the rule itself gives nothing.
std::optional<earnings> w_syqt_tc::earned(const commission_line& line) const {
    const auto* rule = wf_find_tc(line, dw_1.item_number(dw_1.row(), u"role_id"));
    return rule ? rule->earned(line, cbx_is_zd.checked()) : std::nullopt;
}

void w_syqt_tc::wf_tc_js() {
    auto shown = earned(chosen_);
    if (rb_all.checked()) {
        // The lines can have different rates, so the total has a null percentage. Two lines that
        // earn 3 and 4.5 add up to 7.5.
        shown = earnings{.percent = decimal::null()};
        for (const auto& line : lines_) shown->money += earned(line).value_or(earnings{}).money;
    }
    em_tc_l.set_text(shown ? shown->percent.to_text() : "");
    em_tc_jine.set_text(shown ? amount_text(shown->money) : "");
}

void w_syqt_tc::add(long row, const commission_line& line, const earnings& by_rule, const decimal& money) {
    // An amount that differs from the rule's is stored without its rates. If the rule gives 5 at
    // 10 percent and 8 was typed, percent_money is 8 and rate and per_use are 0, while
    // percent_point stays 10.
    const bool typed = money != by_rule.money;
    commissions_.set_items(row, {{u"company_id", li_company_id},
                                 {u"store_id", li_store_id},
                                 {u"employee_id", dw_1.item(dw_1.row(), u"id")},
                                 {u"percent_point", by_rule.percent},
                                 {u"percent_money", money},
                                 {u"line", line.id},
                                 {u"money", line.money},
                                 {u"number", line.number},
                                 {u"rate", typed ? 0 : by_rule.percent},
                                 {u"per_use", typed ? 0 : by_rule.per_use}});
    describe(commissions_, row, line);
}

void w_syqt_tc::confirm() {
    if (!has_employee_) {
        host::message_box("提示：", "请选择参与提成的员工...");
        dw_1.set_focus();
        return;
    }
    const auto money = read_amount(em_tc_jine);
    // For a single line of 100 with 10 by rule, an entry of 690 has to be confirmed. An entry of
    // 120 passes unasked if the rule itself gives 120.
    const auto by_rule = earned(chosen_).value_or(earnings{});
    // More than the line has brought is mostly a code that was scanned into the box.
    if (!money || (rb_one.checked() && *money > chosen_.money && *money != by_rule.money &&
                   !confirm_figure(em_tc_jine, *money, u"提成 #,##0.00 元")))
        return;
    // The commissions show the name from a drop-down, which has no employee who was added since it was read.
    const auto& known = *commissions_.child(u"employee_id");
    // The names are read again only if this employee is missing. No row has been inserted yet, so
    // a failure leaves the commissions as they were.
    if (known.find("id = " + dw_1.item_text(dw_1.row(), u"id"), 1, known.row_count()) < 1 &&
        commissions_.retrieve_child(u"employee_id", {li_company_id, li_store_id}) < 0)
        return void(host::message_box("提示：", "员工资料读取失败，请稍后重试 ..."));
    if (rb_one.checked()) {
        add(commissions_.insert_row(), chosen_, by_rule, *money);
    } else {
        // The rows are inserted at 1, 2, 3 in the order of the lines. Each amount is worked out
        // per line, and the total in the box is not used.
        long row = 0;
        for (const auto& line : lines_) {
            const auto earns = earned(line).value_or(earnings{});
            add(commissions_.insert_row(++row), line, earns, earns.money);
        }
    }
    commissions_.show();
    cb_close.clicked();
}

host::design w_syqt_tc::frame(int y, int height) {
    return {.x = 1038,
            .y = y,
            .width = 2053,
            .height = height,
            .backcolor = host::white,
            .border = true,
            .bordercolor = host::rgb(166, 202, 240)};
}

host::design w_syqt_tc::label(int x, int y, int width, const char* text) {
    return {.x = x, .y = y, .width = width, .height = 84, .text = text, .textsize = 11, .backcolor = host::white};
}

host::design w_syqt_tc::choice(int y, const char* text) {
    return {.x = 1184, .y = y, .width = 448, .height = 64, .text = text, .textsize = 11, .backcolor = host::white};
}

host::design w_syqt_tc::note(int x, int y, int width, const char* text) {
    return {.x = x,
            .y = y,
            .width = width,
            .height = 64,
            .text = text,
            .textsize = 10,
            .textcolor = host::rgb(128, 128, 128),
            .backcolor = host::white};
}
