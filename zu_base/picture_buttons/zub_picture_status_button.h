#pragma once

#include "zu_base/picture_buttons/zub_picture_button.h"

/// A button that stays checked until it is clicked again.
class zub_picture_status_button : public zub_picture_button {
public:
    zub_picture_status_button(host::container& parent, const host::design& placed, const zub_picture_design& look = {});

    /// Does not raise `clicked`.
    void of_setstatus(bool ab_action);

protected:
    QString picture() const override;
    bool sunken() const override { return shown() == pushed || checked; }
};
