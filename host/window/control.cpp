/*
 * Keeps a control's values in layout units and carries them over to a Qt widget. The constructor
 * fills the fields from the design, then styles, places and shows the widget; later a setter
 * stores its value and calls the virtual function that updates the widget, such as `restyle` or
 * `arrange`. In the other direction, `raw_events` filters what Qt sends to the widget and raises
 * the control's key and mouse events first. A property on the widget leads from it back to its
 * control.
 */
#include "host/window/control.h"

#include <QAbstractScrollArea>
#include <QApplication>
#include <QGraphicsDropShadowEffect>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>

#include "host/drawing/canvas.h"
#include "host/keys/key_code.h"
#include "host/style/font.h"
#include "host/style/units.h"
#include "host/system/pictures.h"
#include "host/window/container.h"
#include "host/window/entry_line.h"
#include "host/window/focus.h"
#include "host/window/pointer.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

// The constructor stores the control under this name and `control_of` looks it up.
constexpr const char* owner_name = "owner";

// The policy counts only for the widget it is set on: controls inside a user object can still take
// the focus.
Qt::FocusPolicy focus_policy(control_type type) {
    switch (type) {
        case control_type::static_text:
        case control_type::static_hyperlink:
        case control_type::picture:
        case control_type::group_box:
        case control_type::line:
        case control_type::rectangle:
        case control_type::round_rectangle:
        case control_type::user_object:
        case control_type::mdi_client:
        case control_type::status_bar:
        case control_type::progress_bar:
            return Qt::NoFocus;
        case control_type::tab:
            return Qt::TabFocus;  // a click beside the labels doesn't move the focus
        default:
            return Qt::ClickFocus;  // the Tab key follows `taborder`, not Qt's focus chain
    }
}

// The caller passes the effect to setGraphicsEffect, which makes the widget its owner; replacing
// the effect deletes it.
QGraphicsEffect* shadow_below() {
    auto* shadow = new QGraphicsDropShadowEffect;
    shadow->setBlurRadius(16);
    shadow->setOffset(0, 4);
    shadow->setColor({0, 0, 0, 90});
    return shadow;
}

}  // namespace

/// Raises the control's raw events before its widget gets them.
struct control::raw_events : QObject {
    explicit raw_events(control& owner) : owner{owner} {}
    bool eventFilter(QObject* watched, QEvent* event) override;

    control& owner;
};

bool control::raw_events::eventFilter(QObject* watched, QEvent* event) {
    const auto mouse = [&](auto& raw) {
        // A mouse event that the viewport ignores comes again, to the scroll area around it.
        if (!raw.scripted() || !owner.widget()->isEnabled() ||
            (watched == owner.widget() && qobject_cast<QAbstractScrollArea*>(watched)))
            return false;
        // The event's place counts from the corner of the watched widget. For a viewport it is
        // first mapped to the control's widget, so that scripts get places relative to the
        // control, and then changed to units.
        const auto& e = *static_cast<QMouseEvent*>(event);
        auto at = e.position().toPoint();
        if (watched != owner.widget())
            at = static_cast<QWidget*>(watched)->mapTo(owner.widget(), at);
        return dispatch([&] {
                   return raw(mouse_flags(e.buttons(), e.modifiers()), x_to_units(at.x()), y_to_units(at.y()));
               }) == 1;
    };
    const auto key = [&](auto& raw) {
        const auto& e = *static_cast<QKeyEvent*>(event);
        // A key that a nested control ignores comes to its parent as well.
        const auto* typed_in = focus::current();
        const bool nested = typed_in && typed_in != &owner && owner.widget()->isAncestorOf(typed_in->widget());
        return !nested && raw.scripted() &&
               dispatch([&] { return raw(key_code(e), static_cast<unsigned long>(e.modifiers())); }) == 1;
    };
    bool handled = false;
    switch (event->type()) {
        case QEvent::Paint:
            // A viewport's paint event passes through. For the widget itself, returning true
            // further down keeps it from drawing over the face.
            if (!owner.face_ || watched != owner.widget())
                return false;
            dispatch([this] {
                QPainter painter{owner.widget()};
                canvas on{painter, owner.widget()->rect()};
                on.set_textcolor(owner.textcolor());
                owner.face_(on);
            });
            return true;
        case QEvent::KeyPress:
            // The script runs first and may close the control or move the focus, so both are
            // checked only after it.
            handled = key(owner.ue_keydown);
            // If Enter hasn't moved the focus, what is typed next is another number, not the end of this one.
            if (auto* box = dynamic_cast<entry_line*>(watched);
                box && owner.alive() && owner.has_focus() && key_code(*static_cast<QKeyEvent*>(event)) == key_enter)
                box->select_figure();
            break;
        case QEvent::KeyRelease:
            handled = key(owner.ue_keyup);
            break;
        case QEvent::MouseMove:
            handled = mouse(owner.ue_mousemove);
            break;
        case QEvent::MouseButtonPress:
            if (static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton)
                handled = mouse(owner.ue_lbuttondown);
            else if (static_cast<QMouseEvent*>(event)->button() == Qt::RightButton)
                handled = mouse(owner.rbuttondown);
            break;
        case QEvent::MouseButtonRelease:
            if (static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton)
                handled = mouse(owner.ue_lbuttonup);
            break;
        case QEvent::MouseButtonDblClick:
            if (static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton)
                handled = mouse(owner.ue_lbuttondblclk);
            break;
        default:
            return false;
    }
    // Nothing is left to do for a control that its own event has closed.
    return handled || !owner.alive();
}

control::control(container& parent, control_type type, QWidget* widget, const design& values)
    : parent_{parent}, type_{type}, widget_{widget}, raw_events_{std::make_unique<raw_events>(*this)} {
    // Controls join the list as they are constructed, which for members is the order of their
    // declaration; stacking relies on it.
    parent.controls_.push_back(this);
    // Stored as a `control*` turned into `void*`. `control_of` casts back to exactly that type; a
    // pointer to a derived class could have another address.
    widget->setProperty(owner_name, QVariant::fromValue(static_cast<void*>(this)));
    x_ = static_cast<qint16>(values.x.value_or(0));
    y_ = static_cast<qint16>(values.y.value_or(0));
    width_ = static_cast<qint16>(values.width.value_or(0));
    height_ = static_cast<qint16>(values.height.value_or(0));
    visible_ = values.visible.value_or(true);
    enabled_ = values.enabled.value_or(true);
    taborder_ = values.taborder.value_or(0);
    in_front_ = values.bringtotop.value_or(false);
    textcolor_ = values.textcolor.value_or(window_text);
    backcolor_ = values.backcolor.value_or(window_background);
    tag_ = values.tag.value_or("");
    text_ = values.text.value_or("");
    textsize_ = values.textsize.value_or(9);
    weight_ = values.weight.value_or(400);
    italic_ = values.italic.value_or(false);
    underline_ = values.underline.value_or(false);
    // An explicit `border` decides, so false drops even a given style. Without it, giving a style
    // is enough, and true without a style gives a box.
    if (values.border.value_or(values.borderstyle.has_value()))
        border_ = values.borderstyle.value_or(border_style::box);

    // setParent hides the widget, so `update_visibility` has to come after it.
    widget->setParent(parent.surface());
    widget->setFocusPolicy(focus_policy(type));
    widget->setMouseTracking(true);
    widget->installEventFilter(raw_events_.get());
    // The viewport is a widget of its own and gets the mouse events, while keys go to the area, so
    // the filter sits on both.
    if (auto* area = qobject_cast<QAbstractScrollArea*>(widget)) {
        area->viewport()->setMouseTracking(true);
        area->viewport()->installEventFilter(raw_events_.get());
    }
    widget->setEnabled(enabled_);
    if (values.pointer)
        set_pointer(*values.pointer);
    // Named with the class because overrides of derived classes can't run yet: their part of the
    // object doesn't exist during this constructor. A derived class that needs its own version run
    // has to call it itself.
    control::restyle();
    control::arrange();
    control::update_visibility();
    widget->lower();  // the first in the list lies in front
}

control::~control() {
    focus::forget(*this);
    // False after `close_user_object`, which has already taken the control off the list.
    if (listed_)
        std::erase(parent_.controls_, this);
    // Null if the parent widget has deleted this one already; deleting null does nothing.
    delete widget_;
}

void control::end() {
    focus::forget(*this);
    retire();
    // The controls inside count as dead too, at any depth.
    if (auto* nested = dynamic_cast<container*>(this))
        nested->end_all();
}

window& control::holder() const {
    // A user object asks its own holder in turn, so the call climbs until it reaches the window.
    return parent_.holding_window();
}

void control::place(int x, int y, int width, int height) {
    // Values are kept in 16 bits: 40000 becomes 40000 - 65536 = -25536. The comparison needs the
    // cut values, or setting 40000 twice would look like a change.
    const auto cut = [](int units) { return static_cast<qint16>(units); };
    if (x_ == cut(x) && y_ == cut(y) && width_ == cut(width) && height_ == cut(height))
        return;
    keep_place(x, y, width, height);
    arrange();
}

// Doesn't call `arrange`, since the widget is in this place already.
void control::keep_place(int x, int y, int width, int height) {
    x_ = static_cast<qint16>(x);
    y_ = static_cast<qint16>(y);
    width_ = static_cast<qint16>(width);
    height_ = static_cast<qint16>(height);
}

void control::arrange() {
    // A negative width or height shows as 0 pixels, but the field keeps it and reads back
    // negative.
    widget_->setGeometry(x_to_pixels(x_), y_to_pixels(y_), std::max(0, x_to_pixels(width_)),
                         std::max(0, y_to_pixels(height_)));
}

void control::update_visibility() {
    widget_->setVisible(visible_);
}

void control::focus_moved(bool) {}

void control::set_visible(bool on) {
    // std::exchange stores the new value and returns the old one, so the widget is touched only
    // when something changes. The setters for colours, font and border work the same way.
    if (std::exchange(visible_, on) != on)
        update_visibility();
}

void control::set_enabled(bool on) {
    enabled_ = on;
    // Turning off an enabled widget sends EnabledChange, which ends a mouse capture that this
    // control holds.
    widget_->setEnabled(on);
}

void control::set_text(const QString& text) {
    if (text_ == text)
        return;
    text_ = text;
    retext();
}

void control::set_textcolor(colour code) {
    if (std::exchange(textcolor_, code) != code)
        restyle();
}

void control::set_backcolor(colour code) {
    if (std::exchange(backcolor_, code) != code)
        restyle();
}

QFont control::font() const {
    return host::font(textsize_, weight_, italic_, underline_);
}

void control::set_weight(int weight) {
    if (std::exchange(weight_, weight) != weight)
        restyle();
}

void control::set_textsize(int points) {
    if (std::exchange(textsize_, points) != points)
        restyle();
}

void control::set_borderstyle(border_style style) {
    if (std::exchange(border_, style) != style)
        restyle();
}

void control::set_pointer(const QString& name) {
    if (const auto shape = pointer(name))
        widget_->setCursor(*shape);
    else
        widget_->unsetCursor();
}

void control::restyle() {
    // Starts from the widget's present palette so that the roles not set here keep their colours.
    auto colours = widget_->palette();
    const auto ink = resolve(textcolor_), paper = resolve(backcolor_);
    for (const auto role : {QPalette::WindowText, QPalette::Text}) colours.setColor(role, ink);
    for (const auto role : {QPalette::Window, QPalette::Base}) colours.setColor(role, paper);
    widget_->setPalette(colours);
    widget_->setFont(font());
    // The effect is replaced only when the shadow comes or goes; a change of colour or font keeps
    // the one in place.
    if (const bool lifted = border_ == border_style::shadow; lifted != (widget_->graphicsEffect() != nullptr))
        widget_->setGraphicsEffect(lifted ? shadow_below() : nullptr);
}

// isVisibleTo looks only at the widgets below the window, so a control can take the focus before
// its window is shown.
void control::set_focus() {
    // The keyboard doesn't go to a page that isn't shown.
    if (!enabled_ || !visible_ || !alive() || !widget()->isVisibleTo(holder().widget()))
        return;
    open_windows::come_forward(holder());
    focus::give(*this, Qt::OtherFocusReason);
}

bool control::has_focus() const {
    return focus::current() == this;
}

void control::bring_to_top() {
    // The mark makes `restack` raise the control again later; among several marked ones, the list
    // order then decides.
    in_front_ = true;
    widget_->raise();
}

void control::set_redraw(bool on) {
    // Updates still on means that nothing was held back, so it paints now. Otherwise switching
    // them on makes Qt schedule the repaint.
    if (on && widget_->updatesEnabled())
        widget_->repaint();
    else
        widget_->setUpdatesEnabled(on);
}

void control::set_face(std::function<void(canvas&)> face) {
    // An empty function gives the drawing back to the widget, because the paint filter tests
    // `face_`.
    face_ = std::move(face);
    redraw();
}

void control::redraw() {
    widget_->update();
}

int control::pointer_x() const {
    // Asks for the pointer's place now, not that of the last event, and converts it as the mouse
    // events do, so the two can be compared.
    return x_to_units(widget_->mapFromGlobal(QCursor::pos()).x());
}
int control::pointer_y() const {
    return y_to_units(widget_->mapFromGlobal(QCursor::pos()).y());
}

control* control_of(const QWidget* widget) {
    // Parts such as a viewport carry no property, so the search climbs to the nearest parent that
    // does; for nested controls that is the innermost. It stops at the window's own widget.
    for (; widget && !dynamic_cast<const window_widget*>(widget); widget = widget->parentWidget())
        if (const auto owner = widget->property(owner_name); owner.isValid())
            return static_cast<control*>(owner.value<void*>());
    return nullptr;
}

QPixmap picture_of(const control& shown) {
    // Draws the widget and its children afresh, so other windows lying over it don't show in the
    // picture.
    return shown.widget()->grab();
}

}  // namespace host
