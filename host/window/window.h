#pragma once

#include <memory>
#include <typeindex>

#include "host/window/container.h"

namespace host {

class menu_item;

/// A window: its controls are its members, in the order of its list of controls.
class window : public virtual object, public container {
public:
    ~window() override;

    const QString& title() const { return title_; }
    /// Raises settext before it returns, for the same text too.
    void set_title(const QString& title);
    /// A line of help at the bottom edge, over what lies there; "" takes it away.
    void set_microhelp(const QString& text);
    QString microhelp() const;
    const QString& tag() const { return tag_; }
    window_type windowtype() const { return type_; }
    colour backcolor() const { return backcolor_; }
    void set_backcolor(colour code);

    // The outer rectangle, in units.
    int x() const;
    int y() const;
    int width() const;
    int height() const;
    void move_to(int x, int y);
    void set_size(int width, int height);
    // The client area. A frame whose bars take a part of it redefines these.
    virtual int workspace_x() const;
    virtual int workspace_y() const;
    virtual int workspace_width() const;
    virtual int workspace_height() const;

    window_state state() const;
    void set_state(window_state state);
    virtual void show();
    virtual void hide();
    bool visible() const;
    /// Whether the window has been painted; that takes a moment after `open`.
    bool on_screen() const;
    /// Makes the sheet or window the active one, with deactivate and activate, before it returns.
    void set_focus();
    void set_enabled(bool on);
    bool enabled() const;
    /// Switches painting off and on; use `painting_off` rather than calling it in pairs.
    void set_redraw(bool on);
    /// One timer for each window; 0 stops it.
    void set_timer(double seconds);
    int pointer_x() const;
    int pointer_y() const;

    ref<menu_item> menuid;  ///< its menu, for tool bars and menu painters; windows show none

    QWidget* widget() const;
    QWidget* surface() const override { return widget(); }
    window& holding_window() override { return *this; }

    event<> open{*this, "open"};
    event<> closequery{*this, "closequery"};  ///< 1 keeps the window open
    event<> close{*this, "close"};
    event<> activate{*this, "activate"};
    event<> deactivate{*this, "deactivate"};
    event<unsigned long, int, int> resize{*this, "resize"};
    event<int, int> moved{*this, "moved"};
    event<> timer{*this, "timer"};
    event<QString> settext{*this, "settext"};
    event<unsigned long, int, int> mousedown{*this, "mousedown"};
    event<int, unsigned long> key{*this, "key"};
    /// A text and its Enter have gone nowhere: they followed a click on a disabled box, say, or came while a message
    /// was open. A script that returns 1 has said so; otherwise a message does.
    event<> text_lost{*this, "text_lost"};
    /// A dialog, a message or a menu over it has closed. The script that has shown it goes on after this.
    event<> answered{*this, "answered"};

    /// What the files of this folder keep for a window.
    struct inner;
    inner& parts() { return *parts_; }

protected:
    explicit window(const window_design& values);

private:
    friend struct open_windows;
    QString title_, tag_;
    window_type type_ = window_type::main;
    colour backcolor_ = window_background;
    std::unique_ptr<inner> parts_;
};

// A window is found by its class; of several, the one that was opened last.

window* find_window(std::type_index type);
/// The last window opened with this title; null when there is none.
window* find_window(const QString& title);
void open_window(std::unique_ptr<window> made, std::type_index type, bool as_sheet);

/// The open window of this class; null before it opens and from the moment it closes.
template <class W>
ref<W> the() {
    return ref<W>{static_cast<W*>(dynamic_cast<W*>(find_window(typeid(W))))};
}

/// Opens the window, made from these arguments, or brings the open one to the front. Returns after its open event; for
/// a response window after it has closed.
template <class W, class... Arguments>
void open(Arguments&&... arguments) {
    if (auto* there = find_window(typeid(W))) {
        there->show();
        there->set_focus();
        return;
    }
    open_window(std::make_unique<W>(std::forward<Arguments>(arguments)...), typeid(W), false);
}

/// Opens the window maximized inside the frame; an open one only comes to the front, without a second open event.
template <class W>
void open_sheet() {
    if (auto* there = find_window(typeid(W)))
        there->set_focus();
    else
        open_window(std::make_unique<W>(), typeid(W), true);
}

/// Asks closequery of the window and of all that would close with it.
bool may_close(window& window);
/// Raises closequery, then close, before it returns. The window counts as dead at once and is freed after the running
/// event; closing it twice does nothing.
void close(window& window);
inline void close(const ref<window>& window) {
    if (window)
        close(*window);
}

}  // namespace host
