#pragma once

#include "host/window/controls.h"

/// How a button that draws itself follows the mouse: it rises under the pointer, sinks while it is pressed, and a click
/// counts when the mouse button is released on it.
///
///     pressing mouse{*this};
///     mouse.look.extend([this](int look) { draw(look); });
///     mouse.click.extend([this] { clicked(); });
class pressing {
public:
    /// slid_off: the pointer has left during a press. greyed: only by `show`.
    enum { flat, raised, lowered, slid_off, greyed };
    struct rules {
        bool needs_press = true;         ///< a release counts only after a press on the button
        bool leaving_cancels = true;     ///< a press is over when the pointer leaves, else it waits for its return
        bool rises_when_moved = false;   ///< a pressed button rises when the mouse moves
        bool rests_after_click = false;  ///< after a click the button is flat until the mouse moves
        bool right_edge_inside = false;  ///< as the bottom edge always is
        bool steps = false;              ///< a double click presses it twice
    };

    pressing(host::control& button, rules rules);

    bool pressed() const { return pressed_; }
    bool over() const { return over_; }
    int shown() const { return shown_; }

    /// A look that lasts until the mouse or a key changes it.
    void show(int look);
    /// Ends a press, and what the mouse has raised.
    void rest();
    /// The look of a button that a key holds down, or has just let go.
    void hold(bool down);
    /// Shows a press for a moment.
    void flash();

    host::event<int> look;
    host::event<> click;

private:
    bool inside(int x, int y) const;
    void move(int x, int y);
    void press();
    void release(int x, int y);
    void leave();

    host::control& button_;
    rules rules_;
    bool over_ = false, pressed_ = false;
    bool again_ = false;  ///< pressed by the second press of a double click, which doesn't count
    int shown_ = flat;
};
