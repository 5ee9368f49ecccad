#pragma once

#include "zu_base/xp_style_controls/xp_box.h"

/// An `xp_box` with an edit mask.
class uo_xp_editmask : public xp_box<host::edit_mask> {
public:
    using xp_box::xp_box;

    void of_align(host::align aa_align) { entry.set_alignment(aa_align); }
    /// Empties the field.
    int of_setmask(host::mask_type aa_maskdatatype, const QString& as_mask) {
        entry.set_mask(aa_maskdatatype, as_mask);
        return 1;
    }
};
