/*
 * Ties a window of the program to its Qt widget in both directions. Setters store position and
 * size in the program's units first and then change the widget; the widget's handlers compare what
 * Qt reports with the stored values, so that only changes from outside are taken over and raised
 * as events. Events reach the window's scripts through dispatch(), mostly only while the window is
 * alive and has been shown. The stored height includes the title, the widget's does not.
 */
#include "host/window/window.h"

#include <QAbstractButton>
#include <QApplication>
#include <QCloseEvent>
#include <QLabel>
#include <QVBoxLayout>
#include <QWindow>

#include "host/style/style.h"
#include "host/style/units.h"
#include "host/system/pictures.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/focus.h"
#include "host/window/input.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

/// Qt shows the program's name in place of an empty title.
QString shown_title(const QString& title) {
    return title.isEmpty() ? " " : title;
}

// Searches depth first, in the order of controls(), and returns the first usable default or cancel
// button, or null.
command_button* button_for(const container& in, bool cancel) {
    for (auto* control : in.controls()) {
        if (!control->alive() || !control->visible() || !control->enabled())
            continue;
        if (auto* button = dynamic_cast<command_button*>(control);
            button && (cancel ? button->is_cancel() : button->is_default()))
            return button;
        // A button found in a nested container counts only if its widget is visible, which also
        // requires the widgets above it to be. Otherwise the search goes on with the next control.
        if (const auto* nested = dynamic_cast<container*>(control))
            if (auto* button = button_for(*nested, cancel); button && button->widget()->isVisible())
                return button;
    }
    return nullptr;
}

}  // namespace

bool window::inner::press_button(bool cancel) {
    auto* button = button_for(owner, cancel);
    // After the click only the pointer is compared; the button itself is not used again, whatever
    // the click has set off.
    if (button)
        static_cast<QAbstractButton*>(button->widget())->click();
    return button != nullptr;
}

bool window_widget::event(QEvent* event) {
    if (event->type() == QEvent::WindowActivate && isWindow() && owner_.alive() && owner_.parts().shown)
        dispatch([this] { open_windows::activated_by_window_system(owner_); });
    return QWidget::event(event);
}

void window_widget::closeEvent(QCloseEvent* event) {
    // An accepted event would let Qt hide the widget by itself. Closing is left to host::close().
    event->ignore();
    if (owner_.parts().can_close())
        dispatch([this] { host::close(owner_); });
}

void window_widget::resizeEvent(QResizeEvent* event) {
    QWidget::resizeEvent(event);
    auto& parts = owner_.parts();
    if (!parts.top_level() || !isVisible())
        return;
    const int title = parts.title_height();
    // The stored units are turned into pixels for the comparison, not the other way round: pixels
    // turned back into units may be rounded, and taking them over would alter a size that the
    // program itself has set. set_size() stores first, so its own resize ends here and is not
    // raised twice.
    const bool as_set = x_to_pixels(parts.width) == width() && y_to_pixels(parts.height - title) == height();
    if (!as_set && parts.take_size(x_to_units(width()), y_to_units(height()) + title))
        dispatch([&] { parts.raise_resize(); });
}

void window_widget::moveEvent(QMoveEvent* event) {
    QWidget::moveEvent(event);
    auto& parts = owner_.parts();
    if (!parts.top_level() || !isVisible())
        return;
    // move_to() stores the place before it moves the widget, so its own move ends here and moved
    // is not raised twice.
    if (x_to_pixels(parts.x) == pos().x() && y_to_pixels(parts.y) == pos().y())
        return;
    parts.x = static_cast<qint16>(x_to_units(pos().x()));
    parts.y = static_cast<qint16>(y_to_units(pos().y()));
    if (parts.shown && owner_.alive())
        dispatch([&] { owner_.moved(parts.x, parts.y); });
}

void window_widget::changeEvent(QEvent* event) {
    QWidget::changeEvent(event);
    // Minimising need not change the size, and resizeEvent() raises nothing for an unchanged one,
    // so it is reported from here.
    if (event->type() == QEvent::WindowStateChange && isMinimized())
        dispatch([this] { owner_.parts().raise_resize(); });
}

void window_widget::mousePressEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton || !owner_.alive())
        return event->ignore();
    const auto at = event->position().toPoint();
    dispatch([&] {
        owner_.mousedown(mouse_flags(event->buttons(), event->modifiers()), x_to_units(at.x()), y_to_units(at.y()));
    });
}

void window_widget::keyPressEvent(QKeyEvent* event) {
    if (!owner_.alive())
        return;
    // Qt reports Tab with Shift as Backtab, so both keys are looked for; Backtab steps backwards.
    const bool turns =
        event->modifiers() & Qt::ControlModifier && (event->key() == Qt::Key_Tab || event->key() == Qt::Key_Backtab);
    if (auto* frame = owner_.parts().frame; frame && turns) {
        dispatch([&] { frame->step(event->key() == Qt::Key_Tab); });
        return;
    }
    const int code = key_code(*event);
    if (code == key_enter || code == key_escape) {
        // A focused button takes Enter before the default button does. Escape goes to the cancel
        // button wherever the focus is.
        if (auto* button = dynamic_cast<command_button*>(focus::current()); button && code == key_enter)
            return static_cast<QAbstractButton*>(button->widget())->click();
        if (owner_.parts().press_button(code == key_escape))
            return;
    }
    // Only keys that pressed no button get this far. While an edit has the focus, the window's key
    // event is not raised here and the key counts as not taken.
    const bool taken = !dynamic_cast<edit*>(focus::current()) &&
                       dispatch([&] { return owner_.key(code, static_cast<unsigned long>(event->modifiers())); });
    event->setAccepted(taken);
    if (!taken)
        input::state().note_ignored(*event);
}

// Tab follows the order of focus::step() in place of Qt's own chain.
bool window_widget::focusNextPrevChild(bool forward) {
    return dispatch([&] { return focus::step(owner_, forward); });
}

void window::inner::fit_widget() {
    // A height smaller than the title would give a negative size, so it stops at 0.
    const QSize size{std::max(0, x_to_pixels(width)), std::max(0, y_to_pixels(height - title_height()))};
    // Only a top-level window that may not be resized gets a fixed size. A maximised one is left
    // out, since the fixed size would keep it from filling the screen.
    if (top_level() && !values.resizable.value_or(true) && !widget->isMaximized() &&
        values.windowstate != window_state::maximized)
        widget->setFixedSize(size);
    else
        widget->resize(size);
}

void window::inner::raise_resize() {
    if (!shown || !owner.alive())
        return;
    // Minimised is asked first, because a widget can be minimised and maximised at once. Nothing
    // is raised before the window is shown, so sizes set earlier stay silent.
    const unsigned long kind = widget->isMinimized() ? 1 : owner.state() == window_state::maximized ? 2 : 0;
    owner.resize(kind, width, height - title_height());
}

bool window::inner::take_size(int new_width, int new_height) {
    const auto before = std::pair{width, height};
    // Sizes wrap to 16 bits, so 40000 becomes -25536. The comparison comes after that, so setting
    // the same oversized value again counts as no change.
    width = static_cast<qint16>(new_width);
    height = static_cast<qint16>(new_height);
    return before != std::pair{width, height};
}

window::window(const window_design& values)
    : title_{values.title.value_or("")},
      tag_{values.tag.value_or("")},
      type_{values.windowtype.value_or(window_type::main)},
      backcolor_{values.backcolor.value_or(window_background)} {
    // Must come before the parts, as a QWidget cannot be made without a QApplication.
    prepare_qt();
    parts_ = std::make_unique<inner>(*this, values);
    // Place and size are only stored here; the constructor neither moves nor resizes the widget
    // and raises no events for them.
    parts_->x = values.x.value_or(0);
    parts_->y = values.y.value_or(0);
    parts_->width = values.width.value_or(0);
    parts_->height = values.height.value_or(0);
    auto& widget = *parts_->widget;
    widget.setWindowTitle(shown_title(title_));
    widget.setAutoFillBackground(true);
    set_backcolor(backcolor_);
    if (const auto icon = load_picture(values.icon.value_or("AppIcon!")); !icon.isNull())
        widget.setWindowIcon(icon);
    // With the widget as context, the connection ends when the widget is deleted.
    QObject::connect(&parts_->timer, &QTimer::timeout, &widget, [this] {
        if (alive())
            dispatch([this] { timer(); });
    });
}

window::~window() {
    // Runs while the widget still exists, because deleting it takes its child widgets along.
    free_owned();
    delete parts_->widget;
}

QWidget* window::widget() const {
    return parts_->widget;
}

void window::set_title(const QString& title) {
    title_ = title;
    parts_->widget->setWindowTitle(shown_title(title));
    // A title set before the window has begun changes only what is shown and raises no settext.
    if (parts_->begun)
        settext(title);
}

void window::set_microhelp(const QString& text) {
    auto& line = parts_->microhelp;
    // The line is made at the first call; until then microhelp() returns an empty text.
    if (!line) {
        line = new QLabel;
        line->setTextFormat(Qt::PlainText);
        line->setAutoFillBackground(true);
        line->setPalette(QColor{tone::face});
        line->setMargin(4);
        // The layout holds this line alone and keeps it at the bottom.
        auto* bottom = new QVBoxLayout{parts_->widget};
        // Without this the layout would impose the line's minimum size on the window.
        bottom->setSizeConstraint(QLayout::SetNoConstraint);
        bottom->setContentsMargins({});
        bottom->addWidget(line, 0, Qt::AlignBottom);
    }
    line->setText(text);
    line->setVisible(!text.isEmpty());
    // Controls added since the line was made would otherwise lie over it.
    line->raise();
}

QString window::microhelp() const {
    return parts_->microhelp ? parts_->microhelp->text() : "";
}

void window::set_backcolor(colour code) {
    backcolor_ = code;
    auto colours = parts_->widget->palette();
    // Shows only because the constructor turned on autoFillBackground; the other colours of the
    // palette stay.
    colours.setColor(QPalette::Window, resolve(code));
    parts_->widget->setPalette(colours);
}

int window::x() const {
    return parts_->x;
}
int window::y() const {
    return parts_->y;
}
int window::width() const {
    return parts_->width;
}
int window::height() const {
    return parts_->height;
}

void window::move_to(int x, int y) {
    // Narrowed before the comparison, so that a value that wraps to the present place counts as no
    // move.
    x = static_cast<qint16>(x);
    y = static_cast<qint16>(y);
    if (parts_->x == x && parts_->y == y)
        return;
    parts_->x = x;
    parts_->y = y;
    parts_->widget->move(x_to_pixels(x), y_to_pixels(y));
    if (parts_->shown)
        moved(x, y);
}

void window::set_size(int width, int height) {
    if (!parts_->take_size(width, height))
        return;
    // The new size is already stored, so the resizeEvent() that this causes raises nothing; the
    // event follows once, from raise_resize().
    parts_->fit_widget();
    parts_->raise_resize();
}

int window::workspace_x() const {
    return 0;
}
int window::workspace_y() const {
    return 0;
}
int window::workspace_width() const {
    return parts_->width;
}
int window::workspace_height() const {
    return parts_->height - parts_->title_height();
}

window_state window::state() const {
    // A sheet counts as maximised whatever its widget says. Before the window is shown, the answer
    // is the state that it is to open with.
    if (parts_->sheet)
        return window_state::maximized;
    if (!parts_->shown)
        return parts_->values.windowstate.value_or(window_state::normal);
    const auto& widget = *parts_->widget;
    return widget.isMinimized()   ? window_state::minimized
           : widget.isMaximized() ? window_state::maximized
                                  : window_state::normal;
}

void window::set_state(window_state state) {
    // Before showing, the state is only remembered. Later it takes effect for top-level windows
    // alone.
    if (!parts_->shown)
        parts_->values.windowstate = state;
    if (!parts_->top_level() || !parts_->shown)
        return;
    auto& widget = *parts_->widget;
    if (state == window_state::minimized)
        return widget.showMinimized();
    if (state == window_state::normal)
        return widget.showNormal();
    // Lifts the limits that fit_widget() may have set with a fixed size; with them the window
    // could not grow to the screen.
    widget.setMinimumSize(0, 0);
    widget.setMaximumSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX);
    widget.showMaximized();
}

void window::show() {
    // hide() leaves this flag as it is, so a hidden window can come back, while one not yet opened
    // stays away.
    if (parts_->shown)
        parts_->widget->show();
}

void window::hide() {
    parts_->widget->hide();
}

bool window::visible() const {
    return parts_->widget->isVisible();
}

bool window::on_screen() const {
    const auto* shown = parts_->widget->window()->windowHandle();
    // A visible widget may still have nothing on the screen, for instance before the window system
    // has exposed its window. A sheet is judged by the window around it.
    return visible() && shown && shown->isExposed();
}

void window::set_focus() {
    if (!alive())
        return;
    open_windows::come_forward(*this);
    focus::enter(*this);
}

void window::set_enabled(bool on) {
    parts_->widget->setEnabled(on);
}

bool window::enabled() const {
    return parts_->widget->isEnabled();
}

void window::set_redraw(bool on) {
    parts_->widget->setUpdatesEnabled(on);
}

void window::set_timer(double seconds) {
    if (seconds > 0)
        parts_->timer.start(std::max(1, static_cast<int>(std::lround(seconds * 1000))));
    else
        parts_->timer.stop();
}

int window::pointer_x() const {
    // Measured from the widget's left edge, so it is negative when the pointer is left of it.
    return x_to_units(parts_->widget->mapFromGlobal(QCursor::pos()).x());
}
int window::pointer_y() const {
    return y_to_units(parts_->widget->mapFromGlobal(QCursor::pos()).y());
}

}  // namespace host
