/*
 * Turns what was typed into numbers and has the cashier confirm odd ones. `read_amount` adds an
 * upper limit to `read_number`, and the box form of `confirm_figure` adds the way back to the box.
 * A refused text shows its message first and then calls `turn_to`, so the caller only has to stop.
 */
#include "kerv_4/settlement/read_number.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv_4/business/payment.h"

using host::decimal;

std::optional<decimal> read_number(host::edit& box) {
    const auto text = box.text().trimmed();
    if (text.isEmpty())
        return 0;
    const auto number = host::typed_number(text);
    // 12.5 passes; 12.346 differs from its rounding, 12.35, and is refused.
    if (number && *number >= 0 && *number == number->round(2))
        return number;
    host::message_box("提示：", host::ungrouped(text).contains(u',') ? "小数请用小数点，不用逗号 ..."
                                : number && *number < 0              ? "不能填写负数 ..."
                                                                     : "请输入数字，最多 2 位小数 ...");
    turn_to(box);
    return {};
}

std::optional<decimal> read_amount(host::edit& box) {
    const auto amount = read_number(box);
    // An empty result is passed on without a second message, because `read_number` has already
    // told the cashier.
    if (!amount || *amount <= largest_amount)
        return amount;
    host::message_box("提示：", "金额太大，请重新输入 ...");
    turn_to(box);
    return {};
}

QString amount_text(const decimal& amount) {
    // Adding a zero with two decimals widens the number but cuts nothing: 5 becomes 5.00, and
    // 2.125 stays.
    return (amount + decimal::scaled(0, 2)).to_text();
}

bool confirm_figure(const decimal& figure, QStringView shown) {
    return host::message_box("提示：", host::format(figure, shown) + "，确定吗？", host::icon::question,
                             host::buttons::yes_no, 2) == 1;
}

bool confirm_figure(host::edit& box, const decimal& figure, QStringView shown) {
    const bool meant = confirm_figure(figure, shown);
    if (!meant)
        turn_to(box);
    return meant;
}

bool confirm_percent(host::edit& box, const decimal& percent, const QString& outcome) {
    if (percent <= 0 || percent >= 10 ||
        host::message_box("提示：", QString{"折扣 %1，%2，确定吗 !\n九折请填写90"}.arg(percent.to_text(), outcome),
                          host::icon::question, host::buttons::yes_no, 2) == 1)
        return true;
    turn_to(box);
    return false;
}
