/*
 * Opens, activates and closes the windows of the program, which the list all() owns in the order
 * of opening. bring_up() stores a window, places it, runs its scripts and shows it; for a response
 * window it then waits in an event loop until remove() ends that loop. close() asks first, then
 * removes what a frame holds before the frame itself. Scripts run in between and may close
 * windows, so refs are tested again after such calls. active_top is set by activate(), whether a
 * script or the window system has asked for it.
 */
#include <QApplication>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QScreen>
#include <QScrollArea>
#include <QWindow>

#include "host/object/message.h"
#include "host/style/units.h"
#include "host/window/focus.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

ref<window> active_top;
// The window that the program has asked the window system to activate. Until that is done, answers to older requests
// arrive.
QPointer<QWidget> requested;
// Runs since `requested` was set; after 1000 ms that request no longer holds other answers back.
QElapsedTimer since_request;

/// The frame that child windows and sheets belong to: the one opened last.
frame_window* current_frame() {
    const auto& open = open_windows::all();
    for (auto entry = open.rbegin(); entry != open.rend(); ++entry)
        if (auto* frame = dynamic_cast<frame_window*>(entry->open.get()))
            return frame;
    return nullptr;
}

/// The window that this one stays in front of.
window* opener_of(const window& made) {
    return made.windowtype() == window_type::response || made.windowtype() == window_type::popup
               ? open_windows::active()
               : nullptr;
}

Qt::WindowFlags flags_of(const window& made) {
    const auto& parts = const_cast<window&>(made).parts();
    const auto& values = parts.values;
    // A popup is a dialog only while there is an active window for it to stay in front of.
    Qt::WindowFlags flags = made.windowtype() == window_type::response || opener_of(made) ? Qt::Dialog : Qt::Window;
    if (parts.notice())
        flags |= Qt::WindowStaysOnTopHint | Qt::WindowDoesNotAcceptFocus;
    if (!values.titlebar.value_or(true))
        return flags | Qt::FramelessWindowHint;
    // CustomizeWindowHint switches off the buttons that Qt would add by itself, leaving those
    // named below. A property that isn't set counts as true.
    flags |= Qt::CustomizeWindowHint | Qt::WindowTitleHint;
    if (values.controlmenu.value_or(true))
        flags |= Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint;
    if (made.windowtype() != window_type::response) {
        if (values.minbox.value_or(true))
            flags |= Qt::WindowMinimizeButtonHint;
        if (values.maxbox.value_or(true))
            flags |= Qt::WindowMaximizeButtonHint;
    }
    return flags;
}

}  // namespace

std::vector<open_windows::entry>& open_windows::all() {
    // Never destroyed, so that code running at the very end of the program can still use it.
    static auto& open = *new std::vector<entry>;
    return open;
}

window* open_windows::active() {
    return active_top.get();
}

std::function<void()>& open_windows::when_empty() {
    static auto& function = *new std::function<void()>;
    return function;
}

void open_windows::activate(window& top) {
    const auto before = active_top;
    if (before.get() == &top)
        return;
    // Set before deactivate() runs: a script there may activate a third window, and then `top`
    // must not be activated any more.
    active_top = top;
    if (before)
        before->deactivate();
    if (active_top.get() == &top)
        top.activate();
}

void open_windows::activated_by_window_system(window& top) {
    if (top.parts().notice()) {
        // Some window managers activate every new window.
        if (active_top)
            active_top->widget()->activateWindow();
        return;
    }
    // Ignored while another window is modal, or within a second of a request for another one: such
    // an answer may be out of date and would undo come_forward().
    const auto* modal = QApplication::activeModalWidget();
    if ((modal && modal != top.widget()) || (requested && requested != top.widget() && since_request.elapsed() < 1000))
        return;
    requested = nullptr;
    activate(top);
}

void open_windows::come_forward(window& to) {
    auto& parts = to.parts();
    if (!parts.shown)
        return;
    if (parts.sheet)
        return parts.frame->activate_sheet(to);
    if (!parts.top_level() || parts.notice())
        return;
    if (!to.widget()->isActiveWindow()) {
        to.widget()->raise();
        to.widget()->activateWindow();
        requested = to.widget();
        since_request.start();
    }
    // Done at once, without waiting for the window system, whose later answer finds the window
    // active already and changes nothing.
    activate(to);
}

window* open_windows::in_use() {
    // For a frame with an active sheet this is the sheet.
    const auto* frame = dynamic_cast<frame_window*>(active());
    return frame && frame->active_sheet() ? frame->active_sheet().get() : active();
}

void open_windows::raise_answered() {
    if (auto* asked = in_use(); asked && asked->parts().shown && !asked->parts().closing)
        asked->answered();
}

void open_windows::place(window& made, bool as_sheet) {
    auto& parts = made.parts();
    auto& widget = *parts.widget;
    if (auto* frame = dynamic_cast<frame_window*>(&made))
        frame->mdi_1().widget()->lower();
    if (as_sheet || made.windowtype() == window_type::child) {
        parts.frame = current_frame();
        // Without an open frame there is nothing to hold a sheet, so this stays false.
        parts.sheet = as_sheet && parts.frame;
        if (parts.frame)
            widget.setParent(parts.sheet ? parts.frame->mdi_1().area().widget() : parts.frame->widget());
    }
    if (parts.top_level()) {
        widget.setWindowFlags(flags_of(made));
        if (made.windowtype() == window_type::response)
            widget.setWindowModality(Qt::ApplicationModal);
        if (parts.values.center.value_or(false)) {
            // Computed in units: on a screen 4000 wide a window of 1000 gets x = 1500.
            const auto screen = QGuiApplication::primaryScreen()->geometry();
            parts.x = static_cast<qint16>((x_to_units(screen.width()) - parts.width) / 2);
            parts.y = static_cast<qint16>((y_to_units(screen.height()) - parts.height) / 2);
        }
    }
    widget.move(x_to_pixels(parts.x), y_to_pixels(parts.y));
    parts.fit_widget();
}

/// Moves a window to the screen in use. Scripts know only one screen, which begins at 0, 0, and have placed the window
/// there.
static void move_over(window& made, const QScreen& used) {
    auto& widget = *made.widget();
    const QRect known{{}, QGuiApplication::primaryScreen()->size()};
    // For a first screen of 1920 by 1080 and a second of that size to its right, the centres are
    // 959, 539 and 2879, 539, so the window moves by 1920, 0.
    const QPoint by = used.geometry().center() - known.center();
    if (by.isNull() || made.parts().notice() || !known.contains(widget.geometry().center()))
        return;
    widget.move(widget.pos() + by);
    made.parts().x = static_cast<qint16>(x_to_units(widget.x()));
    made.parts().y = static_cast<qint16>(y_to_units(widget.y()));
}

static void maximize(window& made, const QRect& room) {
    auto& widget = *made.widget();
    // The window goes back to this place when the user restores it from being maximized.
    QRect own{{}, widget.size()};
    own.moveCenter(room.center());
    widget.setGeometry(own);
    widget.showMaximized();
    // Tied to the widget, so it doesn't run once that is gone. A geometry still equal to `own`
    // shows that nothing has enlarged the window.
    QTimer::singleShot(500, &widget, [&widget, own, room] {
        if (widget.isMaximized() && widget.geometry() == own)
            widget.setGeometry(room);  // there is no window manager
    });
    // The size that the window will most likely get, so that the first layout is the final one.
    made.parts().width = static_cast<qint16>(x_to_units(room.width()));
    made.parts().height = static_cast<qint16>(y_to_units(room.height()));
}

void open_windows::appear(window& made) {
    auto& parts = made.parts();
    auto& widget = *parts.widget;
    // The size asked for, compared at the end: a resize event follows when the window has got
    // another one, and for a frame in any case.
    const int width = parts.values.width.value_or(0), height = parts.values.height.value_or(0);
    if (parts.sheet) {
        const auto& client = parts.frame->mdi_1();
        if (client.width() > 0 && client.height() > 0) {
            const auto room = parts.frame->room_for(made);
            parts.width = room.width();
            parts.height = room.height();
        }
        widget.move(0, 0);
        parts.fit_widget();
    } else if (parts.top_level()) {
        const auto* used = active_top ? active_top->widget()->screen() : QGuiApplication::primaryScreen();
        move_over(made, *used);
        // Creates the native window; before that windowHandle() may be null.
        widget.winId();
        if (const auto* opener = opener_of(made))
            widget.windowHandle()->setTransientParent(opener->widget()->window()->windowHandle());
        if (parts.values.windowstate == window_state::maximized)
            maximize(made, used->availableGeometry());
    }
    widget.show();
    // Waits up to 500 ms for the window to be on screen when at_once is set, leaving keys and
    // clicks in the queue.
    for (QDeadlineTimer patience{500};
         parts.values.at_once.value_or(false) && !made.on_screen() && !patience.hasExpired();)
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    // Until here come_forward() ignores the window.
    parts.shown = true;
    if (parts.width != width || parts.height != height || dynamic_cast<frame_window*>(&made))
        parts.raise_resize();
}

void open_windows::run_modal(window& made) {
    QEventLoop loop;
    // remove() ends the loop through this pointer, which is valid only while this function runs.
    made.parts().modal = &loop;
    loop.exec();
}

void open_windows::bring_up(std::unique_ptr<window> made, std::type_index type, bool as_sheet) {
    auto& opened = *made;
    // Refs, since the scripts below may close any of these.
    const ref<window> alive{opened};
    const ref<window> opener = active_top;
    const ref<control> focused = focus::current();
    // In the list before its scripts run, so that find_window() and remove() find it.
    all().push_back({type, std::move(made)});
    if (opened.windowtype() == window_type::response) {
        // Otherwise the answer of the last dialog would be taken for that of this one.
        message().text_parameter = "";
        message().number_parameter = 0;
    }
    try {
        place(opened, as_sheet);
        opened.construct();
        opened.start_tabs();
        opened.parts().begun = true;
        if (alive)
            opened.open();
    } catch (...) {
        // When the open event fails, the window is closed: unseen, it would keep the program from ending.
        if (alive)
            remove(opened);
        throw;
    }
    if (alive)
        appear(opened);
    if (alive && !opened.parts().top_level() && !opened.parts().sheet) {
        opened.widget()->raise();
        opened.activate();
    } else if (alive && !opened.parts().notice()) {
        come_forward(opened);
        // The open event may have put the focus on a control already; that choice stays.
        if (alive && !focus::is_in(opened))
            focus::enter(opened);
    }
    if (opened.windowtype() != window_type::response)
        return;
    if (alive)
        run_modal(opened);
    // If a script has activated another window meanwhile, that one stays in front.
    if (opener && !active_top)
        come_forward(*opener);
    // Back to that window, not to that control: scripts may have chosen another one there meanwhile.
    if (focused && !focus::current())
        focus::enter(focused->holder());
    raise_answered();
}

void open_windows::hide(window& behind) {
    // Otherwise Qt might pass the focus on to another control when this one disappears.
    if (auto* focused = QApplication::focusWidget(); focused && behind.widget()->isAncestorOf(focused))
        focused->clearFocus();
    behind.widget()->hide();
}

void open_windows::remove(window& closed) {
    auto& parts = closed.parts();
    const bool was_active = active_top.get() == &closed;
    parts.closing = true;
    parts.timer.stop();
    closed.raise_destructors();
    closed.end_all();
    closed.retire();
    hide(closed);
    const auto entry =
        std::find_if(all().begin(), all().end(), [&](const auto& one) { return one.open.get() == &closed; });
    // Taken out of the list before the code below looks there for another window. The object must
    // outlast this call: `parts` is still read.
    auto kept = std::move(entry->open);
    all().erase(entry);
    free_later(std::move(kept));
    // bring_up() goes on once its loop has ended, and looks after activation itself.
    if (parts.modal)
        return parts.modal->quit();
    if (parts.sheet)
        return parts.frame->sheet_closed();
    // Of the shown top-level windows that aren't notices, the one opened last takes over.
    if (was_active)
        for (auto next = all().rbegin(); next != all().rend(); ++next)
            if (const auto& other = next->open->parts(); other.shown && other.top_level() && !other.notice())
                return next->open->set_focus();
    if (all().empty() && when_empty())
        when_empty()();
}

/// What closes with a frame: its sheets, then its child windows.
static std::vector<ref<window>> held_by(const window& holder) {
    // Refs, as the scripts of one may close another before its turn.
    std::vector<ref<window>> inside;
    if (const auto* frame = dynamic_cast<const frame_window*>(&holder))
        for (const bool sheets : {true, false})
            for (const auto& other : open_windows::all())
                if (other.open->parts().frame == frame && other.open->parts().sheet == sheets)
                    inside.push_back(*other.open);
    return inside;
}

bool may_close(window& window) {
    // A result of 1 keeps the window open, and nobody further is asked then.
    bool stays = window.closequery() == 1;
    for (const auto& inside : held_by(window)) stays = stays || (inside && inside->closequery() == 1);
    return !stays;
}

bool open_windows::may_end() {
    std::vector<ref<window>> open;
    // Sheets and child windows are left to may_close() of their frame. A window that has gone
    // meanwhile counts as agreeing.
    for (const auto& one : all())
        if (one.open->parts().top_level())
            open.push_back(*one.open);
    return std::ranges::all_of(open, [](const auto& one) { return !one || may_close(*one); });
}

void open_windows::close(window& closed) {
    auto& parts = closed.parts();
    // Set while the scripts are asked, so that a close() from them for this window does nothing
    // instead of starting over.
    parts.closing = true;
    try {
        parts.closing = may_close(closed);
        if (!parts.closing)
            return raise_answered();
    } catch (...) {
        parts.closing = false;
        throw;
    }
    // A window is removed even when its close event fails.
    std::exception_ptr error;
    const auto end = [&](window& window) {
        window.parts().closing = true;
        try {
            window.close();
        } catch (...) {
            // When several fail, the last error is the one passed on.
            error = std::current_exception();
        }
        remove(window);
    };
    for (const auto& window : held_by(closed))
        if (window)
            end(*window);
    // The frame goes last, as its sheets and child windows lie in its widget.
    end(closed);
    // Thrown on only now, when the removing is done.
    if (error)
        std::rethrow_exception(error);
}

void open_window(std::unique_ptr<window> made, std::type_index type, bool as_sheet) {
    run_script([&] { open_windows::bring_up(std::move(made), type, as_sheet); });
}

window* find_window(std::type_index type) {
    const auto& open = open_windows::all();
    for (auto entry = open.rbegin(); entry != open.rend(); ++entry)
        if (entry->type == type)
            return entry->open.get();
    return nullptr;
}

window* find_window(const QString& title) {
    const auto& open = open_windows::all();
    for (auto entry = open.rbegin(); entry != open.rend(); ++entry)
        if (entry->open && entry->open->title() == title)
            return entry->open.get();
    return nullptr;
}

void close(window& window) {
    if (window.alive() && !window.parts().closing)
        run_script([&] { open_windows::close(window); });
}

}  // namespace host
