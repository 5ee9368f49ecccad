#pragma once

#include <QEventLoop>
#include <QTimer>

#include "host/window/frame.h"
#include "host/window/window.h"

class QLabel;

namespace host {

/// The widget of a window, which turns Qt's events into those of the window.
class window_widget : public QWidget {
public:
    explicit window_widget(host::window& owner) : owner_{owner} {}

protected:
    bool event(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void moveEvent(QMoveEvent* event) override;
    void changeEvent(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    bool focusNextPrevChild(bool forward) override;

private:
    host::window& owner_;
};

struct window::inner {
    inner(window& owner, const window_design& values)
        : owner{owner}, values{values}, widget{new window_widget{owner}} {}

    bool top_level() const { return !frame && owner.windowtype() != window_type::child; }
    bool notice() const { return values.notice.value_or(false); }
    int title_height() const { return top_level() && values.titlebar.value_or(true) ? 104 : 0; }
    bool can_close() const { return values.titlebar.value_or(true) && values.controlmenu.value_or(true); }
    /// Returns false when the window has this size already.
    bool take_size(int width, int height);
    /// Raises resize, but not before the open event is over.
    void raise_resize();
    void fit_widget();
    /// Presses the button that Enter or Esc presses from anywhere; false when there is none.
    bool press_button(bool cancel);

    window& owner;
    window_design values;
    QPointer<QWidget> widget;
    QLabel* microhelp = nullptr;
    int x = 0, y = 0, width = 0, height = 0;
    bool begun = false;  ///< the open event has begun
    bool shown = false;  ///< the open event is over
    bool closing = false;
    frame_window* frame = nullptr;  ///< in which it is a sheet or child window
    bool sheet = false;
    ref<control> focus;
    QTimer timer;
    QEventLoop* modal = nullptr;
};

/// All windows that are open: brings them up, knows which one is in use, and closes them.
struct open_windows {
    struct entry {
        std::type_index type;
        std::unique_ptr<window> open;
    };
    static std::vector<entry>& all();
    /// Raises deactivate and activate when another top-level window becomes the active one.
    static void activate(window& top);
    static void activated_by_window_system(window& top);
    static window* active();
    /// Shows the sheet or window in front of the others and makes it the active one.
    static void come_forward(window& to);
    /// The active window, or the sheet in front of it.
    static window* in_use();
    /// Raises `answered` of the window in use: a dialog, message or menu over it has closed.
    static void raise_answered();
    /// Hides a window without moving Qt's focus to a neighbour.
    static void hide(window& behind);
    /// Whether all windows may close.
    static bool may_end();
    /// Called when the last window has closed.
    static std::function<void()>& when_empty();

private:
    friend void open_window(std::unique_ptr<window> made, std::type_index type, bool as_sheet);
    friend void close(window& window);
    static void bring_up(std::unique_ptr<window> made, std::type_index type, bool as_sheet);
    static void place(window& made, bool as_sheet);
    static void appear(window& made);
    static void run_modal(window& made);
    static void remove(window& closed);
    static void close(window& closed);
};

}  // namespace host
