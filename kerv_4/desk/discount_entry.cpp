#include "kerv_4/desk/discount_entry.h"

#include <QRegularExpression>

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv_4/pages/sheet_page.h"
#include "kerv_4/settlement/holds_number.h"

using host::decimal;

/// A number from 0, or the beginning of one.
static bool reads_as_number(const QString& text) {
    static const QRegularExpression shape{R"(^\s*[0-9,]{0,15}(\.[0-9]{0,9})?\s*$)"};
    return shape.match(text).hasMatch();
}

discount_entry::discount_entry(const controls& on, std::function<decimal()> total) : on_{on}, total_{std::move(total)} {
    on_.amount.set_fitting([this](const QString& text) { return takes_amount(text); });
    on_.percent.set_fitting([this](const QString& text) { return takes_percent(text); });
    on_.amount.ue_editchange.extend([this] {
        if (writing_)
            return;
        write(on_.percent, "");
        show_due();
    });
    on_.percent.ue_editchange.extend([this] {
        if (!writing_)
            apply_percent();
    });
    on_.amount.getfocus.extend([this] {
        // From here on the discount is an amount.
        if (!on_.amount.text().isEmpty())
            write(on_.percent, "");
    });
    on_.percent.losefocus.extend([this] {
        if (host::number(on_.percent.text()) == 0 && !on_.percent.text().contains(u','))
            write(on_.percent, "");
    });

    keys_rest_.setSingleShot(true);
    keys_rest_.setInterval(150);
    keys_rest_.callOnTimeout([this] { host::dispatch([this] { tell(); }); });
}

bool discount_entry::takes_amount(const QString& text) {
    const auto amount = host::number(text);
    if (!reads_as_number(text) || amount != amount.round(2))
        return false;
    if (amount == 0 || amount <= total_())
        return true;
    return refuse(total_() > 0 ? "优惠金额不能超出本单金额 ...." : "本单金额为0 无需填写优惠金额 ...", on_.amount);
}

bool discount_entry::takes_percent(const QString& text) {
    if (!reads_as_number(text))
        return false;
    return host::number(text) == 0 || total_() > 0 || refuse("本单金额为0 无需填写打折 ...", on_.percent);
}

bool discount_entry::refuse(const char* why, host::line_edit& box) {
    refusal_ = {why, &box};
    keys_rest_.start();
    return false;
}

void discount_entry::tell() {
    keys_rest_.stop();
    ::refuse(refusal_.first, *refusal_.second);
}

bool discount_entry::check() {
    if (!keys_rest_.isActive())
        return holds_number(on_.amount) && holds_number(on_.percent);
    tell();
    return false;
}

void discount_entry::apply_percent() {
    if (host::number(on_.percent.text()) > 100)
        write(on_.percent, "100");
    const auto percent = host::number(on_.percent.text());
    write(on_.amount, percent > 0 ? host::format(total_() - (total_() * percent / 100).round(2), u"0.00") : "");
    show_due();
}

void discount_entry::write(host::line_edit& box, const QString& text) {
    writing_ = true;
    box.set_text(text);
    writing_ = false;
}

void discount_entry::show_due() {
    keys_rest_.stop();
    on_.due.set_text(due().to_text());
}

decimal discount_entry::due() const {
    return total_() - host::number(on_.amount.text());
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
