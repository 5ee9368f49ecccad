#include "kerv_4/business/payment.h"

#include <QStringList>
#include <algorithm>

#include "kerv_4/business/codes.h"

/// In the order of the buttons. A new method needs an id that no other program of the shop uses for something else.
static constexpr payment_method table[] = {
    {pay_by::balance, "余额支付", "余额支付"},
    {pay_by::wechat, "微信", "微信支付"},
    {pay_by::alipay, "支付宝", "支付宝支付"},
    {pay_by::cash, "现金支付", "现金支付"},
    {pay_by::bank_card, "银行卡", "银行卡记账"},
    {pay_by::other, "其他", "其他"},
    // These have no button.
    {pay_by::none, "未付款", "未付款", false},
    {pay_by::points, "积分兑换", "积分兑换", false},
    {pay_by::card_use, "次卡扣减", "次卡扣减", false},
};

std::span<const payment_method> payment_methods() {
    return table;
}

QString booked_by(const host::decimal& pay_id) {
    const auto* found = std::ranges::find_if(table, [&](const auto& one) { return pay_id == one.id; });
    return found == std::end(table) ? "" : found->booked;
}

QString method_codes() {
    QStringList codes;
    for (const auto& one : table) codes += one.name + ('\t' + QString::number(one.id));
    return codes.join('/');
}

host::decimal payment::from_balance() const {
    return pay_id == pay_by::balance ? due : 0;
}
