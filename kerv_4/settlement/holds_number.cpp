/*
 * Checks a box before its text is used and answers only yes or no; the number itself is not handed
 * back. A refusal shows its message first and then calls `turn_to` to bring the cashier back to
 * the box.
 */
#include "kerv_4/settlement/holds_number.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv_4/business/payment.h"

bool holds_number(host::edit& box) {
    const auto text = box.text().trimmed();
    const auto number = host::typed_number(text);
    // 12.5 equals its own rounding and passes; 12.346 rounds to 12.35 and is refused.
    if (text.isEmpty() || (number && *number >= 0 && *number == number->round(2)))
        return true;
    host::message_box("提示：", host::ungrouped(text).contains(u',') ? "小数请用小数点，不用逗号 ..."
                                : number && *number < 0              ? "不能填写负数 ..."
                                                                     : "请输入数字，最多 2 位小数 ...");
    turn_to(box);
    return false;
}

bool holds_amount(host::edit& box) {
    if (!holds_number(box))
        return false;
    if (host::number(box.text()) < least_bar_code)
        return true;
    host::message_box("提示：", "条码和手机号不是金额，请重新输入 ...");
    turn_to(box);
    return false;
}

bool means_percent(host::edit& box, const QString& outcome) {
    const auto percent = host::number(box.text());
    // 0 and 10 pass unasked, 9.5 asks.
    if (percent <= 0 || percent >= 10 ||
        host::message_box("提示：", QString{"折扣 %1，%2，确定吗 !\n九折请填写90"}.arg(percent.to_text(), outcome),
                          host::icon::question, host::buttons::yes_no, 2) == 1)
        return true;
    turn_to(box);
    return false;
}
