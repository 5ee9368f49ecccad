/*
 * Takes controls through their life: constructor events, the first page of tabs, opening and
 * closing at run time, destructor events. `controls_` lists what lies here without owning it,
 * while `owned_` keeps only the controls made at run time. Most steps go down into nested
 * containers, which are found by a cast.
 */
#include "host/window/container.h"

#include "host/window/tab.h"

namespace host {

void container::construct() {
    // By index, because a script may open a control, and the growing list would invalidate
    // iterators.
    for (std::size_t i = 0; i < controls_.size(); ++i) {
        auto& control = *controls_[i];
        // Set before the event runs. `adopt` sets it as well, so a control opened by a script
        // during this loop is skipped when the loop reaches it.
        if (std::exchange(control.constructed_, true))
            continue;
        control.constructor();
        if (auto* nested = dynamic_cast<container*>(&control))
            nested->construct();
    }
    restack();
}

void container::start_tabs() {
    for (std::size_t i = 0; i < controls_.size(); ++i) {
        if (auto* pages = dynamic_cast<tab*>(controls_[i]); pages && !pages->pages().empty())
            pages->selectionchanged(0, pages->selectedtab());
        if (auto* nested = dynamic_cast<container*>(controls_[i]))
            nested->start_tabs();
    }
}

void container::adopt(std::unique_ptr<control> made) {
    auto& control = *made;
    owned_.push_back(std::move(made));
    control.constructed_ = true;
    control.widget()->raise();
    // Controls marked `in_front_` go back above the new one.
    restack();
    control.constructor();
    if (auto* nested = dynamic_cast<container*>(&control)) {
        nested->construct();
        nested->start_tabs();
    }
}

void container::close_user_object(control& control) {
    if (!control.alive())
        return;
    dispatch([&] { control.destructor(); });
    control.end();
    control.widget()->hide();
    std::erase(controls_, &control);
    // Tells `~control`, which runs later, to leave the list alone.
    control.listed_ = false;
    const auto kept =
        std::find_if(owned_.begin(), owned_.end(), [&](const auto& one) { return one.get() == &control; });
    if (kept == owned_.end())
        return;
    auto closed = std::move(*kept);
    owned_.erase(kept);
    free_later(std::move(closed));
}

void container::restack() {
    // Backwards, since the widget raised last lies on top: with A before B in the list and both
    // marked, B is raised first and A ends above it.
    for (auto control = controls_.rbegin(); control != controls_.rend(); ++control)
        if ((*control)->in_front_)
            (*control)->widget()->raise();
}

void container::end_all() {
    for (auto* control : controls_) control->end();
}

void container::raise_destructors() {
    for (std::size_t i = 0; i < controls_.size(); ++i) {
        dispatch([&] { controls_[i]->destructor(); });
        if (auto* nested = dynamic_cast<container*>(controls_[i]))
            nested->raise_destructors();
    }
}

}  // namespace host
