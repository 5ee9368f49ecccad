#pragma once

#include "host/value/decimal.h"
#include "host/window/controls.h"

/// What is taken off a total, typed as an amount or as the percentage that is left to pay. At every moment the sum due
/// is the total less what the boxes show, if that is a valid discount. The boxes are emptied when the total changes.
/// The page has it as a member, declared after the controls that it uses.
class discount_entry {
public:
    struct controls {
        host::single_line_edit &amount, &percent;
        host::edit_mask& due;
    };
    discount_entry(const controls& on, std::function<host::decimal()> total);

    host::decimal due() const;
    /// To be called before the discount is used: false, with a message, when what was typed is not valid.
    bool check();
    /// To be called after whatever may have changed the total.
    void follow();
    void clear() { show(0); }
    /// Shows the discount of a stored sale.
    void show(const host::decimal& amount);

private:
    void apply_percent();
    /// Sets the text of a box without running its script.
    void write(host::line_edit& box, const QString& text);
    void show_due();

    const controls on_;
    const std::function<host::decimal()> total_;
    host::decimal given_on_;  ///< the total that the discount is for
    bool writing_ = false;
};
