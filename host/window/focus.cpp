/*
 * Keeps one record, for the whole program, of the control that has the focus, and raises losefocus
 * and getfocus when it changes. Calls from the program move Qt's focus first and then the record,
 * with a flag up so that the handler of Qt's focusChanged ignores the echo. Moves that Qt makes by
 * itself reach the same record through that handler. Tab steps and entering a window choose their
 * target from a freshly built list of stops.
 */
#include "host/window/focus.h"

#include <QApplication>
#include <QLineEdit>
#include <algorithm>

#include "host/window/tab.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

ref<control> focused;
// True while give or take_away calls setFocus. Both restore the earlier value instead of clearing
// it, so a nested call doesn't end the outer one's protection.
bool giving = false;

/// Whether Tab skips a radio button: Tab goes to the checked one of the group, and the arrow keys go on from there.
bool is_left_out(const control& one, const std::vector<control*>& neighbours) {
    const auto is_checked = [](const control* other) {
        const auto* radio = dynamic_cast<const radio_button*>(other);
        return radio && radio->checked() && radio->visible() && radio->enabled();
    };
    return dynamic_cast<const radio_button*>(&one) && !is_checked(&one) && std::ranges::any_of(neighbours, is_checked);
}

/// Tab skips read-only boxes: nothing would show that they have the focus.
bool is_only_read(const control& one) {
    const auto* box = qobject_cast<const QLineEdit*>(one.widget());
    return box && box->isReadOnly();
}

// Goes depth first: a container's own stop precedes those inside it. Equal taborders keep the
// order of controls(), so 20, 10, 10 gives both tens, then 20. A hidden or disabled container
// drops all it holds; one with taborder 0 is still searched.
void add_stops(const container& in, std::vector<control*>& stops) {
    auto order = in.controls();
    std::stable_sort(order.begin(), order.end(),
                     [](const control* a, const control* b) { return a->taborder() < b->taborder(); });
    for (auto* control : order) {
        if (!control->alive() || !control->visible() || !control->enabled())
            continue;
        auto* pages = dynamic_cast<tab*>(control);
        if (control->taborder() > 0 && control->widget()->focusPolicy() != Qt::NoFocus &&
            !is_left_out(*control, order) && !is_only_read(*control))
            stops.push_back(control);
        if (pages) {
            if (const auto* page = pages->selected_page())
                add_stops(*page, stops);
        } else if (const auto* nested = dynamic_cast<container*>(control)) {
            add_stops(*nested, stops);
        }
    }
}

std::vector<control*> stops_of(window& in) {
    std::vector<control*> stops;
    add_stops(in, stops);
    return stops;
}

}  // namespace

control* focus::current() {
    return focused.get();
}

bool focus::is_in(const window& window) {
    return focused && &focused->holder() == &window;
}

// The record changes before any event runs, so a losefocus script already sees the new control. If
// that script moves the focus on, the check before getfocus fails and this control gets none.
void focus::move_to(control* to) {
    auto* from = focused.get();
    if (to == from)
        return;
    focused = to;
    if (to)
        to->holder().parts().focus = to;
    if (from) {
        from->focus_moved(false);
        from->losefocus();
    }
    if (to && focused.get() == to) {
        to->focus_moved(true);
        to->getfocus();
    }
}

void focus::give(control& to, Qt::FocusReason reason) {
    const bool before = std::exchange(giving, true);
    to.widget()->setFocus(reason);
    giving = before;
    move_to(&to);
}

void focus::take_away(window& in) {
    const bool before = std::exchange(giving, true);
    in.widget()->setFocus(Qt::OtherFocusReason);
    giving = before;
    move_to(nullptr);
}

void focus::forget(const control& gone) {
    if (focused.get() == &gone)
        focused = nullptr;
}

bool focus::step(window& in, bool forward) {
    const auto stops = stops_of(in);
    if (stops.empty())
        return false;
    const auto here = std::find(stops.begin(), stops.end(), focused.get());
    std::size_t next = forward ? 0 : stops.size() - 1;
    // Wraps at both ends: of three stops, back from index 0 gives (0 + 2) % 3 = 2. Without a
    // current stop, forward starts at the first and backward at the last.
    if (here != stops.end())
        next = (static_cast<std::size_t>(here - stops.begin()) + (forward ? 1 : stops.size() - 1)) % stops.size();
    give(*stops[next], forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    return true;
}

// A frame that remembers no control of its own passes the call to its active sheet, unless the
// focus is there already.
void focus::enter(window& in) {
    auto* to = in.parts().focus.get();
    if (const auto* frame = dynamic_cast<frame_window*>(&in); frame && !to && frame->active_sheet())
        return is_in(*frame->active_sheet()) ? void() : enter(*frame->active_sheet());
    if (!to || !to->visible() || !to->enabled()) {
        const auto stops = stops_of(in);
        to = stops.empty() ? nullptr : stops.front();
    }
    if (to)
        return give(*to, Qt::OtherFocusReason);
    take_away(in);
}

void focus::follow_qt() {
    QObject::connect(qApp, &QApplication::focusChanged, qApp, [](QWidget*, QWidget* now) {
        if (giving || !now)
            return;
        // Qt also moves the focus by itself, when a script has hidden or disabled the control that had it.
        if (auto* to = control_of(now); to && to->alive())
            dispatch([to] { move_to(to); });
    });
}

}  // namespace host
