#pragma once

#include "host/window/window.h"
#include "zu_base/resize/ratio_text.h"

/// A main window whose controls, those on tab pages too, keep their share of it when the size changes.
class w_autoresize : public host::window {
public:
    /// Splits the share that the tag of a control holds, "x/y/width/height".
    virtual void of_getrate(const QString& rate, QString& rate_x, QString& rate_y, QString& rate_width,
                            QString& rate_height) const {
        split_ratios(rate, rate_x, rate_y, rate_width, rate_height);
    }

    /// Writes the share of each control into its tag.
    host::event<> ue_getpos{*this, "ue_getpos"};

protected:
    explicit w_autoresize(const host::window_design& values);

    long il_sheetid = 0;  ///< the number of the window on the task bar, set by a derived class that registers there
};
