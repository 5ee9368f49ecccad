/*
 * Implements the push, picture, check and radio buttons as controls around Qt widgets. A Qt click
 * goes from the widget through the connection made in the button constructor to clicked(), which
 * runs inside dispatch. Two templates adjust the Qt classes beneath: one swallows the second press
 * of a double click, the other paints and hit-tests check marks itself. Push buttons pass their
 * look on as dynamic properties of the widget.
 */
#include <QAbstractButton>
#include <QCheckBox>
#include <QMouseEvent>
#include <QPainter>
#include <QPushButton>
#include <QRadioButton>

#include "host/drawing/canvas.h"
#include "host/style/style.h"
#include "host/system/pictures.h"
#include "host/window/controls.h"

namespace host {
namespace {

/// A button that a double click presses once, not twice.
template <class Base>
class clicked_once : public Base {
protected:
    // Qt's own handler treats the double click as another press. With none, the release that
    // follows finds the button not down and clicks nothing.
    void mouseDoubleClickEvent(QMouseEvent*) override {}
};

/// A check box or radio button as tight as its place, with the text on either side.
template <class Base>
class marked : public clicked_once<Base> {
public:
    // Automatic filling paints with the background role, so the fill that check_button::restyle
    // turns on takes the palette's Window colour.
    explicit marked(bool text_left) : text_left_{text_left} { this->setBackgroundRole(QPalette::Window); }

protected:
    // The whole area reacts, also beyond the end of the text, and not just the part that Qt's
    // style reports.
    bool hitButton(const QPoint& at) const override { return this->rect().contains(at); }
    void nextCheckState() override {
        // Qt would uncheck a radio button that is alone in its group.
        if (!std::is_same_v<Base, QRadioButton> || !this->isChecked())
            Base::nextCheckState();
    }

    void paintEvent(QPaintEvent*) override {
        QPainter painter{this};
        // At a height of 20 the mark is 14 wide, starts at y = 3, and the text begins at x = 18.
        // Lower places shrink the mark to their height.
        const int side = std::min(14, this->height());
        QRect mark{0, (this->height() - side) / 2, side, side};
        auto room = this->rect().adjusted(side + 4, 0, 0, 0);
        if (text_left_) {
            mark.moveRight(this->width() - 1);
            room = this->rect().adjusted(0, 0, -side - 4, 0);
        }
        const bool lively = this->underMouse() || this->hasFocus();
        if constexpr (std::is_same_v<Base, QRadioButton>)
            draw_radio_mark(painter, mark, this->isChecked(), this->isEnabled(), lively);
        else
            draw_check_mark(painter, mark, this->isChecked(), this->isEnabled(), lively);
        painter.setPen(this->isEnabled() ? this->palette().color(QPalette::WindowText) : QColor{tone::faint_ink});
        painter.setFont(this->font());
        canvas{painter, this->rect()}.text(this->text(), room,
                                           canvas::middle | canvas::one_line | canvas::wrap | canvas::no_clip);
        if (this->hasFocus()) {
            // The frame fits the text and not the whole widget. It starts 3 pixels before the
            // text, and the intersection with the widget's area trims what would stick out, as it
            // does for text on the left, which starts at 0.
            const QSize text = this->fontMetrics().size(Qt::TextSingleLine, this->text()) + QSize{6, 4};
            draw_edge(painter,
                      QRect{room.left() - 3, (this->height() - text.height()) / 2, text.width(), text.height()} &
                          this->rect(),
                      QColor{tone::accent});
        }
    }

private:
    bool text_left_;
};

}  // namespace

button::button(container& parent, control_type type, QAbstractButton* widget, const design& placed)
    : control{parent, type, widget, placed} {
    widget->setText(text());
    // The widget is the context of the connection, which therefore ends with it.
    QObject::connect(widget, &QAbstractButton::clicked, widget, [this] { dispatch([this] { clicked(); }); });
}

void button::retext() {
    shown().setText(text());
}

// The constructor takes a QAbstractButton, so the cast holds.
QAbstractButton& button::shown() const {
    return static_cast<QAbstractButton&>(*widget());
}

command_button::command_button(container& parent, const design& placed, const button_design& own)
    : command_button{parent, control_type::command_button, placed, own} {}

// Both kinds of widget are QPushButtons, on which the cast below relies. With `steps`, a plain one
// is used, and each press of a fast series counts.
command_button::command_button(container& parent, control_type type, const design& placed, const button_design& own)
    : button{parent, type, own.steps ? new QPushButton : new clicked_once<QPushButton>, placed},
      cancel_{own.cancel},
      leading_{own.leading} {
    // Inside a dialog, Qt makes push buttons auto-default, and the focused one would then take the
    // Enter key.
    static_cast<QPushButton&>(shown()).setAutoDefault(false);
    set_default(own.is_default);
}

void command_button::set_default(bool on) {
    default_ = on;
    // Only the look: it is the window that presses its default button.
    shown().setProperty("leading", on || leading_);
    // Qt does not repaint for a changed dynamic property.
    shown().update();
}

picture_button::picture_button(container& parent, const design& placed, const picture_button_design& own)
    : command_button{parent, control_type::picture_button, placed, {}},
      picturename_{own.picturename},
      disabledname_{own.disabledname} {
    shown().setProperty("left", placed.alignment == align::left);
    show_picture();
}

void picture_button::set_picturename(const QString& name) {
    picturename_ = name;
    show_picture();
}

// The icon size depends on the size of the widget, so it is worked out again once the base class
// has placed it.
void picture_button::arrange() {
    command_button::arrange();
    show_picture();
}

// Without a picture the empty icon replaces the former one. Without a disabled picture, Qt derives
// that look from the normal one.
void picture_button::show_picture() {
    QIcon icon;
    if (const auto drawn = load_picture(picturename_); !drawn.isNull()) {
        icon.addPixmap(drawn);
        if (const auto pale = load_picture(disabledname_); !pale.isNull())
            icon.addPixmap(pale, QIcon::Disabled);
        // Sizes are in logical pixels: 64 x 64 at a ratio of 2 counts as 32 x 32. In a button of
        // 30 x 24 the room is 24 x 20, so the picture shrinks to 20 x 20. Smaller pictures are not
        // enlarged.
        const auto own = drawn.size() / drawn.devicePixelRatio(), room = shown().size() - QSize{6, 4};
        shown().setIconSize(
            own.width() > room.width() || own.height() > room.height() ? own.scaled(room, Qt::KeepAspectRatio) : own);
    }
    shown().setIcon(icon);
}

check_button::check_button(container& parent, control_type type, QAbstractButton* widget, const design& placed,
                           const check_design& own)
    : button{parent, type, widget, design{.backcolor = transparent}.with(placed)} {
    widget->setChecked(own.checked);
    check_button::restyle();
}

void check_button::restyle() {
    button::restyle();
    // Without a fill, what lies behind the button shows through.
    widget()->setAutoFillBackground(backcolor() != transparent);
}

bool check_button::checked() const {
    return shown().isChecked();
}

// Qt emits `clicked` for presses but not for setChecked, so a change made here does not run
// clicked().
void check_button::set_checked(bool on) {
    shown().setChecked(on);
}

check_box::check_box(container& parent, const design& placed, const check_design& own)
    : check_button{parent, control_type::check_box, new marked<QCheckBox>{own.lefttext.value_or(false)}, placed, own} {}

radio_button::radio_button(container& parent, const design& placed, const check_design& own)
    : check_button{parent, control_type::radio_button, new marked<QRadioButton>{own.lefttext.value_or(false)}, placed,
                   own} {}

void radio_button::set_checked(bool on) {
    // For Qt, a radio button is unchecked only by another one of its group. A script may do it, too.
    shown().setAutoExclusive(on);
    // With `on`, the group is exclusive at this moment and Qt unchecks the others. Without it, the
    // group may be left with none checked.
    shown().setChecked(on);
    // Needed after an uncheck, or the next click would leave two buttons of the group checked.
    shown().setAutoExclusive(true);
}

}  // namespace host
