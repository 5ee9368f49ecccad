#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "kerv_4/business/codes.h"
#include "kerv_4/business/member.h"
#include "kerv_4/business/payment.h"
#include "kerv_4/settlement/document_kind.h"
#include "kerv_4/settlement/print_box.h"
#include "zu_base/common/kdr_u_em.h"
#include "zu_base/common/kdr_u_sle.h"
#include "zu_base/dwservices/kdr_u_dw.h"
#include "zu_base/resize/w_autosize_other.h"

/// Takes the money for a document and stores it: in cash, by other payment methods, or from a member's balance, less
/// one of his coupons.
class payment_dialog : public w_autosize_other {
protected:
    /// How the dialogs differ.
    struct form {
        const char *title, *print_key;  ///< `print_key` is the registry value of `cbx_print`
        const document_kind& document;
        /// Stores the document as paid and returns its key; shows a message when that failed.
        std::function<std::optional<host::decimal>(const payment&)> store;
        int height = 1756;
        bool takes_balance = true;     ///< and coupons
        bool follows_setmask = false;  ///< shows whole amounts to users who want that
        const char *message_title = "提示", *message = "收款成功 ...";
    };

private:
    const form form_;

public:
    /// Chooses a payment method.
    struct method_button : host::radio_button {
        method_button(payment_dialog& dialog, const payment_method& method);
        const payment_method& method;
    };

    // clang-format off
    print_box            cbx_print {*this, {.x = 69, .y = 1524, .width = 498, .height = 112, .taborder = 70}, form_.print_key};
    host::static_text    st_yhq_js {*this, {.x = 1568, .y = 92, .width = 361, .height = 60, .textsize = 10, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white}};
    kdr_u_dw             dw_yhq    {*this, {.x = 983, .y = 228, .width = 1362, .height = 928, .visible = false, .taborder = 20, .borderstyle = host::border_style::shadow}, {.dataobject = "dw_dan_member_coupon", .hscrollbar = false}};
    host::static_text    st_yhq    {*this, {.x = 1957, .y = 92, .width = 361, .height = 60, .textsize = 10, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white, .alignment = host::align::center, .pointer = "HyperLink!"}};
    host::static_text    st_4      {*this, {.x = 73, .y = 1372, .width = 430, .height = 60, .text = "会员密码：", .textsize = 11, .weight = 700, .textcolor = host::rgb(128, 128, 128), .backcolor = host::white, .alignment = host::align::center}};
    kdr_u_sle            sle_pass  {*this, {.x = 507, .y = 1360, .width = 718, .height = 84, .taborder = 50, .textsize = 9, .weight = 700, .backcolor = host::white, .border = false}, {.password = true}};
    kdr_u_em             em_fk     {*this, amount(248).with({.taborder = 20}), shown};
    kdr_u_sle            sle_remark{*this, {.x = 142, .y = 616, .width = 2121, .height = 88, .taborder = 40, .textsize = 10, .backcolor = host::white, .border = false}, {.limit = 100, .hint = "请输入备注信息"}};
    host::static_text    st_8      {*this, row_frame(568)};
    host::static_text    st_5      {*this, row_label(84, "应付金额：").with({.height = 64})};
    host::static_text    st_yk     {*this, {.x = 1801, .y = 264, .width = 517, .height = 60, .textsize = 10, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white, .alignment = host::align::center}};
    std::deque<method_button> buttons = offer_methods();
    host::command_button cb_sk     {*this, {.x = 1509, .y = 1352, .width = 384, .height = 104, .text = "确定收款", .taborder = 20, .textsize = 12}, {.leading = true}};
    host::edit_mask      em_zl     {*this, amount(432).with({.taborder = 30}), shown};
    host::static_text    st_3      {*this, row_label(440, "")};
    host::static_text    st_2      {*this, row_label(256, "")};
    host::edit_mask      em_yfj    {*this, amount(80).with({.taborder = 10, .textcolor = host::rgb(255, 0, 0)}), shown};
    host::static_text    st_1      {*this, row_frame(40)};
    host::command_button cb_close  {*this, {.x = 1975, .y = 1352, .width = 384, .height = 104, .text = "取 消", .taborder = 10, .textsize = 12}};
    host::group_box      gb_1      {*this, {.x = 59, .y = 836, .width = 2295, .height = 400, .text = "选择结算方式", .textsize = 10, .weight = 700, .textcolor = host::rgb(192, 192, 192), .backcolor = host::white}};
    host::static_text    st_6      {*this, row_frame(216)};
    host::static_text    st_7      {*this, row_frame(392)};
    host::static_text    st_pass   {*this, row_frame(1320).with({.x = 64, .width = 1202})};
    // clang-format on
    /// The button of a payment method that is offered.
    host::radio_button& button(int pay_id);
    host::radio_button &rb_ye = button(pay_by::balance), &rb_xj = button(pay_by::cash), &rb_wx = button(pay_by::wechat),
                       &rb_zfb = button(pay_by::alipay), &rb_yhk = button(pay_by::bank_card),
                       &rb_qt = button(pay_by::other);

protected:
    /// `amount` is what there is to pay before a coupon. `stored` runs once the document is stored, before the receipt
    /// and the message: it makes the page ready for the next customer.
    payment_dialog(const form& form, const member& customer, const host::decimal& amount, std::function<void()> stored);

private:
    inline static const host::mask_design shown{.displayonly = true, .mask = "###,###,##0.00"};

    static host::design row_frame(int y);
    static host::design row_label(int y, const char* text);
    static host::design amount(int y);

    std::deque<method_button> offer_methods();
    void place_methods();
    void script_methods();
    void script_coupons();
    /// Reads the member's coupons and balance.
    void list_coupons();
    /// Reads the coupons again if that had failed; when it fails once more, asks whether to go on without them.
    bool confirm_coupons();
    void choose_coupon(long row);
    void choose_method(int pay_id, const QString& label);
    void show_due();
    /// Shows what the payment leaves of the balance, or that it is too low.
    void show_balance();
    /// The box in which the cashier types with this payment method; null when there is none.
    host::control* entry();
    void focus_entry();
    void confirm();
    /// False when the cash is no amount, or not meant.
    bool check_cash();
    /// Reads the member again. False, with a message, when the balance is too low or the password wrong.
    bool check_balance();

    member customer_;  ///< as read last
    const host::decimal amount_;
    const std::function<void()> stored_;
    payment payment_;
    const bool whole_;  ///< cents are shown only where there are some
    bool done_ = false;
};
