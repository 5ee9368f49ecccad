#include <algorithm>

#include "host/value/text.h"
#include "zu_base/win_utilities/mno_public_function.h"

/// Digits and at most one point between them, with or without a minus sign.
static bool is_amount(const QString& text) {
    const QString digits = text.startsWith('-') ? text.sliced(1) : text;
    return std::any_of(digits.begin(), digits.end(), [](QChar c) { return c.isDigit(); }) && digits.count('.') <= 1 &&
           std::all_of(digits.begin(), digits.end(), [](QChar c) { return (c >= '0' && c <= '9') || c == '.'; });
}

static bool is_zero(const QString& digits) {
    return std::none_of(digits.begin(), digits.end(), [](QChar c) { return c >= '1' && c <= '9'; });
}

QString mno_public_function::uf_chinesemoney(const QString& as_money, int ai_flag) const {
    static const QString numerals = "零壹贰叁肆伍陆柒捌玖", places = "角分厘毫",
                         positions = "元拾佰仟万拾佰仟亿拾佰仟兆拾佰仟", groups = "万亿兆";
    const QString amount = as_money.trimmed(), zero = "零";
    if (as_money.isNull())
        return "零元";
    if (!is_amount(amount))
        return "";
    QString whole = amount.section('.', 0, 0), fraction = amount.section('.', 1);
    if (ai_flag == 0) {
        whole = is_zero(whole) ? "" : whole;
        fraction = is_zero(fraction) ? "" : fraction;
    }
    if (whole.size() > positions.size() || fraction.size() > places.size())
        return "数字错误";

    const auto value = [](QChar c) { return c.isDigit() ? c.digitValue() : 0; };  // "-" and "." read as 0
    QString yuan = "", rest = "";
    for (qsizetype i = 0; i < whole.size(); ++i) {
        const int digit = value(whole[i]);
        const QChar unit = positions[whole.size() - 1 - i];
        if (digit != 0 || ai_flag != 0) {
            yuan += QString{numerals[digit]} + unit;
        } else if (yuan.isEmpty()) {
            continue;
        } else if (groups.contains(unit)) {
            if (yuan.endsWith(zero))
                yuan.chop(1);
            if (!groups.contains(yuan.back()))
                yuan += unit;
        } else if (!yuan.endsWith(zero)) {
            yuan += zero;
        }
    }
    if (yuan.endsWith(zero))
        yuan.back() = positions[0];
    for (qsizetype i = 0; i < fraction.size(); ++i) {
        const int digit = value(fraction[i]);
        if (digit != 0 || ai_flag != 0)
            rest += QString{numerals[digit]} + places[i];
        else if (!rest.isEmpty() && !rest.endsWith(zero))
            rest += zero;
    }
    if (rest.endsWith(zero))
        rest.chop(1);
    return yuan.isEmpty() && rest.isEmpty() ? "零元" : yuan + rest;
}
