/*
 * Keeps what the last key and mouse events said, so that holds can answer at any time. Besides
 * modifiers and buttons only one key is remembered.
 */
#include "host/keys/keys_down.h"

#include "host/keys/key_code.h"

namespace host {

void keys_down::note(const QKeyEvent& key) {
    modifiers_ = key.modifiers();
    if (key.type() == QEvent::KeyPress) {
        key_ = key_code(key);
        text_ = types_letter(key) ? key.text() : "";
    } else if (!key.isAutoRepeat()) {
        // Releases that belong to auto-repeat don't get here, or a held key would seem to be up
        // between its repeats.
        key_ = 0;
        text_ = "";
    }
}

void keys_down::note(const QMouseEvent& mouse) {
    buttons_ = mouse.buttons();
    modifiers_ = mouse.modifiers();
}

void keys_down::forget() {
    key_ = 0;
    modifiers_ = {};
    buttons_ = {};
}

bool keys_down::holds(int code) const {
    switch (code) {
        // Mouse buttons: 4 is the middle one here, but Shift in mouse_flags.
        case 1:
            return buttons_ & Qt::LeftButton;
        case 2:
            return buttons_ & Qt::RightButton;
        case 4:
            return buttons_ & Qt::MiddleButton;
        case 16:
            // With Shift and then A down, key_ is 65 and only the modifiers still tell of Shift.
            return key_ == code || modifiers_ & Qt::ShiftModifier;
        case 17:
            return key_ == code || modifiers_ & Qt::ControlModifier;
        case 18:
            return key_ == code || modifiers_ & Qt::AltModifier;
        default:
            // 0 in key_ means no key, so code 0 must not match it.
            return code != 0 && key_ == code;
    }
}

}  // namespace host
