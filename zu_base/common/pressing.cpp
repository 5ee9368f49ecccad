/*
 * Tracks the mouse over one control: move, press and release update over_ and pressed_, show()
 * stores the look and raises `look`, and release() raises `click`. The mouse is captured as soon
 * as the pointer is inside, so that moves beyond the edge still arrive and can end the raised
 * look.
 */
#include "zu_base/common/pressing.h"

#include <QThread>

#include "host/style/units.h"
#include "host/window/capture.h"

pressing::pressing(host::control& button, rules rules)
    : look{button, "look"}, click{button, "click"}, button_{button}, rules_{rules} {
    button.ue_mousemove.extend([this](unsigned long, int x, int y) { move(x, y); });
    button.ue_lbuttondown.extend([this] {
        again_ = false;
        press();
        return 1;
    });
    // Without `steps`, the second press still looks like one, but again_ keeps its release from
    // counting.
    button.ue_lbuttondblclk.extend([this] {
        again_ = !rules_.steps;
        press();
        return 1;
    });
    button.ue_lbuttonup.extend([this](unsigned long, int x, int y) {
        release(x, y);
        return 1;
    });
    button.capturelost.extend([this] { rest(); });
}

void pressing::show(int look) {
    shown_ = look;
    this->look(look);
}

void pressing::rest() {
    if (host::capturing() == &button_)
        host::release_capture();
    pressed_ = false;
    leave();
}

bool pressing::inside(int x, int y) const {
    // The part of the button that its parent cuts off can't be clicked.
    const int seen = host::y_to_units(button_.widget()->parentWidget()->height()) - button_.y();
    // With the button at y = 300 in a parent 340 high, `seen` is 40, so y = 40 is already outside.
    return x >= 0 && y >= 0 && y <= button_.height() && y < seen &&
           (x < button_.width() || (rules_.right_edge_inside && x == button_.width()));
}

void pressing::move(int x, int y) {
    if (!inside(x, y)) {
        if (!over_)
            return;
        if (rules_.leaving_cancels)
            pressed_ = false;
        // A press that waits for the pointer's return keeps the capture, and leave() then shows
        // slid_off instead of flat.
        if (!pressed_)
            host::release_capture();
        return leave();
    }
    host::capture(button_);
    if (!std::exchange(over_, true) || (rules_.rises_when_moved && shown_ != raised))
        show(pressed_ && !rules_.rises_when_moved ? lowered : raised);
}

void pressing::press() {
    pressed_ = true;
    over_ = true;
    host::capture(button_);
    show(lowered);
}

void pressing::release(int x, int y) {
    // Clears pressed_ before any leave() below, which would otherwise show slid_off.
    const bool counts = (std::exchange(pressed_, false) || !rules_.needs_press) && !again_;
    // Released elsewhere, or the press has ended before, for example because the button was hidden.
    if (!over_ || !inside(x, y)) {
        host::release_capture();
        return leave();
    }
    if (rules_.rests_after_click) {
        host::release_capture();
        leave();
    } else {
        show(raised);
    }
    if (!counts)
        return;
    const auto at = [this] { return button_.widget()->mapToGlobal(QPoint{}); };
    const auto before = at();
    click();
    // The script may have moved the button away from under the pointer.
    const auto moved = at() - before;
    // x and y are relative to the button: if the script moved it 40 units right, a release at x =
    // 30 is now at -10, outside. over_ is tested again because the script may have called rest().
    if (over_ && !inside(x - host::x_to_units(moved.x()), y - host::y_to_units(moved.y()))) {
        host::release_capture();
        leave();
    }
}

void pressing::hold(bool down) {
    show(down ? lowered : over_ ? raised : flat);
}

void pressing::flash() {
    hold(true);
    button_.set_redraw(true);
    // Blocks the thread, so the lowered look stays for 50 milliseconds before hold(false) ends it.
    QThread::msleep(50);
    hold(false);
}

void pressing::leave() {
    over_ = false;
    show(pressed_ ? slid_off : flat);
}
