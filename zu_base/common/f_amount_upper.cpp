/*
 * Spells an amount digit by digit, each followed by its unit, then adds jiao and fen and last the
 * sign. Most of the work is in the zeros: a run of them is written once, and not at all before a
 * group unit.
 */
#include "zu_base/common/f_amount_upper.h"

#include "host/value/text.h"

QString f_amount_upper(const host::decimal& ad_amout) {
    static const QString digits = "零壹贰叁肆伍陆柒捌玖", units = "万仟佰拾亿仟佰拾万仟佰拾元", groups = "元万亿";
    static const QChar zero = digits[0];
    const auto capital = [](QChar digit) { return digits[digit.digitValue()]; };
    if (ad_amout.is_null())
        return {};
    if (ad_amout == 0)
        return "零元整";

    const auto amount = host::abs(ad_amout);
    // Always has two decimals, so the last three characters are the point, jiao and fen; the rest
    // are whole yuan.
    const QString number = host::format(amount, u"#0.00");
    const auto length = number.size() - 3;
    if (length > units.size())
        return {};
    QString text = " ";
    QChar before;
    for (qsizetype i = 0; i < length; ++i) {
        // Aligned to the right: 1234 has 4 digits and starts at unit 13 - 4 = 9, which is 仟.
        QString unit = units[units.size() - length + i];
        const bool is_zero = number[i] == '0', ends_group = groups.contains(unit);
        QString shown = capital(number[i]);
        if (is_zero && (text.endsWith(zero) || before == zero || ends_group))
            shown.clear();
        if (is_zero && !ends_group)
            unit.clear();
        // Takes back a zero that turned out to end its group: 1000 has become 壹仟零 by now and ends
        // as 壹仟元.
        if (is_zero && ends_group && text.endsWith(zero)) {
            text.chop(1);
            if ((unit == "元" && text.endsWith("万")) || (unit == "万" && text.endsWith("亿")))
                unit.clear();
        }
        text += shown + unit;
        before = shown.isEmpty() ? QChar{} : shown[0];
    }
    const QChar jiao = number[length + 1], fen = number[length + 2];
    if (jiao == '0' && fen == '0')
        text += "整";
    else
        text += jiao == '0' ? QString{zero} : capital(jiao) + QString{"角"};
    if (fen != '0')
        text += capital(fen) + QString{"分"};
    // Below one yuan the loop has written only 元, so 0.50 is 元伍角 here and becomes 零元伍角.
    if (amount < 1)
        text = zero + text.trimmed();
    return ad_amout < 0 ? "负" + text : text;
}
