#pragma once

#include <vector>

#include "host/window/control.h"

namespace host {

/// What holds controls: a window, a page of a tab, a user object.
class container {
public:
    virtual ~container() = default;

    /// The controls placed directly here, in creation order.
    const std::vector<control*>& controls() const { return controls_; }
    virtual QWidget* surface() const = 0;
    virtual window& holding_window() = 0;

    /// A control made at run time; it lies above all older ones. Its constructor event has run when this returns.
    template <class T>
    T& open_user_object(int x, int y) {
        auto made = std::make_unique<T>(*this, design{.x = x, .y = y});
        T& control = *made;
        adopt(std::move(made));
        return control;
    }
    /// The control counts as dead at once, and is freed after the running event.
    void close_user_object(control& control);

protected:
    /// Raises the constructor events of all controls, an outer object before its nested ones.
    void construct();
    /// Raises selectionchanged of every tab for its first page.
    void start_tabs();
    void raise_destructors();
    /// From now on all controls count as dead.
    void end_all();
    /// Frees the controls that were made at run time, as long as the widget that holds theirs still exists.
    void free_owned() { owned_.clear(); }

private:
    friend class control;
    void adopt(std::unique_ptr<control> made);
    /// Puts the widgets in the stacking order of the list.
    void restack();

    std::vector<control*> controls_;
    std::vector<std::unique_ptr<control>> owned_;
};

}  // namespace host
