#pragma once

#include "kerv_4/business/commission_rules.h"
#include "zu_base/common/kdr_u_em.h"
#include "zu_base/dwservices/kdr_u_dw.h"
#include "zu_base/resize/w_autosize_other.h"

/// Credits an employee with the commission on one line of a document, or on all of them. Each kind of document has a
/// derived class, which knows where its rules are.
class w_syqt_tc : public w_autosize_other {
public:
    // clang-format off
    kdr_u_dw             dw_1      {*this, {.x = 50, .y = 52, .width = 878, .height = 1212, .taborder = 10, .border = false}, {.dataobject = "dw_tc_ygxz", .hscrollbar = false}};
    host::static_text    st_name   {*this, frame(60, 76).with({.textsize = 10, .weight = 700})};
    host::static_text    st_1      {*this, label(1184, 228, 302, "员工：").with({.height = 76})};
    host::static_text    st_xm     {*this, label(1559, 228, 1480, "").with({.height = 76})};
    host::check_box      cbx_is_zd {*this, choice(332, "指定").with({.taborder = 20}), {.lefttext = true}};
    host::radio_button   rb_one    {*this, choice(424, "单个产品").with({.taborder = 30}), {.checked = true, .lefttext = true}};
    host::static_text    st_8      {*this, note(1742, 432, 1234, "单个产品：只对选择上的单个商品/项目生效。")};
    host::radio_button   rb_all    {*this, choice(516, "整张单据").with({.taborder = 40}), {.lefttext = true}};
    host::static_text    st_9      {*this, note(1742, 524, 1321, "整张单据：一次性计算整张单据该员工的提成。")};
    host::static_text    st_4      {*this, label(1184, 760, 315, "提成率：")};
    kdr_u_em             em_tc_l   {*this, {.x = 1573, .y = 760, .width = 357, .taborder = 0, .border = false}, {.displayonly = true, .mask = "##0.##"}};
    host::static_text    st_5      {*this, label(2002, 760, 219, "%")};
    host::static_text    st_7      {*this, label(1184, 884, 361, "提成金额：")};
    kdr_u_em             em_tc_jine{*this, {.x = 1577, .y = 876, .width = 357, .taborder = 50}, {.mask = "###,###,##0.00"}};
    host::static_text    st_6      {*this, label(2002, 884, 219, "元")};
    host::command_button cb_1      {*this, {.x = 2272, .y = 1112, .width = 384, .height = 104, .text = "确定", .taborder = 60, .textsize = 10}, {.is_default = true}};
    host::command_button cb_close  {*this, {.x = 2706, .y = 1112, .width = 384, .height = 104, .text = "取 消", .taborder = 70, .textsize = 10}};
    host::static_text    st_3      {*this, frame(164, 468)};
    host::static_text    st_2      {*this, frame(652, 368)};
    // clang-format on

protected:
    /// `commissions` is the page's list that takes the rows; `chosen` the line that the cashier has clicked. A document
    /// without lines is credited as a whole.
    w_syqt_tc(const QString& title, kdr_u_dw& commissions, std::vector<commission_line> lines,
              const commission_line& chosen);

    /// Reads the rules, unless they were read before; false when that failed.
    virtual bool read_rules();
    /// The rule for an employee of this role; null when there is none.
    virtual const commission_rule* wf_find_tc(const commission_line& line, const host::decimal& role) const;
    /// Enters what only this kind of commission has.
    virtual void describe(kdr_u_dw& commissions, long row, const commission_line& line) const = 0;

    commission_rules rules_;

private:
    static host::design frame(int y, int height);
    static host::design label(int x, int y, int width, const char* text);
    static host::design choice(int y, const char* text);
    static host::design note(int x, int y, int width, const char* text);

    /// Chooses the current employee of the list, unless the rules can't be read.
    void choose();
    /// What the current employee earns on a line; nothing when no rule says it.
    std::optional<earnings> earned(const commission_line& line) const;
    /// Shows what the employee earns, on the chosen line or on all of them.
    void wf_tc_js();
    /// Fills a row of the commissions. `money` is what the employee gets: as the rule says, or as typed.
    void add(long row, const commission_line& line, const earnings& by_rule, const host::decimal& money);
    void confirm();

    kdr_u_dw& commissions_;
    const std::vector<commission_line> lines_;
    const commission_line chosen_;
    bool has_employee_ = false;  ///< whether the current employee was chosen
};
