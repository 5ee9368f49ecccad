/*
 * Turns what is typed in either of two boxes into the sum due. The amount box is the one that
 * counts: a percentage is converted into an amount and written there, and due() reads back only
 * that box. Typing an amount empties the percentage. The scripts note the total that the discount
 * was given on, and follow() drops the discount once the total is another.
 */
#include "kerv_4/desk/discount_entry.h"

#include <algorithm>

#include "host/value/text.h"
#include "kerv_4/pages/sheet_page.h"
#include "kerv_4/settlement/read_number.h"

using host::decimal;

static constexpr const char *no_amount = "本单金额为0 无需填写优惠金额 ...",
                            *no_percent = "本单金额为0 无需填写打折 ...";

discount_entry::discount_entry(const controls& on, std::function<decimal()> total) : on_{on}, total_{std::move(total)} {
    const auto script = [this](host::single_line_edit& box, const char* useless, const std::function<void()>& apply) {
        box.set_plain(true);
        box.set_figure(true);
        box.ue_editchange.extend([this, &box, useless, apply] {
            // Skips changes made by write(). Otherwise emptying the percentage after an amount was
            // typed would run apply_percent(), which would empty the amount too.
            if (writing_)
                return;
            given_on_ = total_();
            box.show_tip(given_on_ == 0 && !box.text().isEmpty() ? useless : "");
            apply();
        });
    };
    script(on_.amount, no_amount, [this] {
        write(on_.percent, "");
        show_due();
    });
    script(on_.percent, no_percent, [this] { apply_percent(); });
}

bool discount_entry::check() {
    const auto amount = read_number(on_.amount);
    const auto percent = amount ? read_number(on_.percent) : std::nullopt;
    if (!percent)
        return false;
    const auto total = total_();
    const auto refused = [](const char* why, host::control& box) {
        refuse(why, box);
        return false;
    };
    if (*amount > total)
        return refused(total > 0 ? "优惠金额不能超出本单金额 ...." : no_amount, on_.amount);
    if (*percent > 0 && total == 0)
        return refused(no_percent, on_.percent);
    if (*percent > 100)
        return refused("折扣请填写1到100 ...", on_.percent);
    return confirm_percent(on_.percent, *percent, "应付金额 " + host::format(due(), u"0.00"));
}

void discount_entry::apply_percent() {
    // The percentage is what is left to pay: with a total of 80, typing 90 gives 80 - 72.00 = 8.00
    // off. At 0 or above 100 the amount box is emptied and the full total is due.
    const auto total = total_(), percent = host::number(on_.percent.text());
    const bool reduces = percent > 0 && percent <= 100;
    // At 100 %, a total of 33.335 is rounded to 33.34: the discount would be below 0.
    const auto off = [&] { return std::max(total - (total * (percent / 100)).round(2), decimal{0}); };
    write(on_.amount, reduces ? host::format(off(), u"0.00") : "");
    show_due();
}

void discount_entry::write(host::line_edit& box, const QString& text) {
    writing_ = true;
    box.set_text(text);
    writing_ = false;
}

void discount_entry::show_due() {
    on_.due.set_text(amount_text(due()));
}

decimal discount_entry::due() const {
    // An amount above the total counts as no discount while it is typed: with a total of 50 and 60
    // in the box, 50 is due. check() refuses it later.
    const auto total = total_(), amount = host::number(on_.amount.text());
    return amount > 0 && amount <= total ? total - amount : total;
}

void discount_entry::follow() {
    if (total_() != given_on_)
        clear();
}

void discount_entry::show(const decimal& amount) {
    given_on_ = total_();
    write(on_.percent, "");
    write(on_.amount, amount > 0 && amount <= given_on_ ? host::format(amount, u"0.00") : "");
    show_due();
}
