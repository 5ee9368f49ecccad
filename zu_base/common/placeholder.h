#pragma once

#include "host/window/controls.h"

/// For the getfocus of an entry box: its placeholder makes room, and stands in an empty box again, selected, so that
/// typing replaces it. False when the box holds anything else.
inline bool swap_placeholder(host::edit& box, const QString& placeholder) {
    if (box.text() == placeholder) {
        box.set_text("");
    } else if (box.text().isEmpty()) {
        box.set_text(placeholder);
        box.select_text(1, 99);
    } else {
        return false;
    }
    return true;
}
