/*
 * Gives the program's widgets their look on top of Qt's Fusion style. Qt calls the overrides of
 * calm_style with an option that holds the widget's state; they draw what they know through the
 * free functions and pass the rest to the base class. Drawing and measuring belong together:
 * subControlRect decides where arrows and thumb are, for painting as well as for the mouse, and
 * pixelMetric gives sizes that the drawing counts on. Widgets ask for variants by dynamic
 * properties, such as leading and left.
 */
#include "host/style/style.h"

#include <QAbstractScrollArea>
#include <QApplication>
#include <QDialogButtonBox>
#include <QLineEdit>
#include <QPainter>
#include <QPainterPath>
#include <QPushButton>
#include <QStyleOption>

#include "host/style/dialog_edge.h"
#include "host/style/font.h"

namespace host {
namespace {

// Disabled is asked first, so such a button never looks pressed or hovered, and pressed wins over
// hover. A toggle button that is on looks like a pressed one.
QColor button_fill(const QStyleOptionButton& button, bool leading) {
    const bool enabled = button.state & QStyle::State_Enabled;
    const bool pressed = button.state & (QStyle::State_Sunken | QStyle::State_On);
    const bool hover = button.state & QStyle::State_MouseOver;
    if (!enabled)
        return tone::disabled_surface;
    if (leading)
        return pressed ? tone::accent_pressed : hover ? tone::accent_hover : tone::accent;
    return pressed ? tone::pressed_tint : hover ? tone::accent_tint : tone::surface;
}

/// The one button that a window or page is there for.
bool is_leading(const QStyleOptionButton& button, const QWidget* widget) {
    // Qt marks the default button of a dialog; other buttons can have the property instead.
    // Without a widget only Qt's mark counts.
    return (button.features & QStyleOptionButton::DefaultButton) || (widget && widget->property("leading").toBool());
}

void draw_button(QPainter& painter, const QStyleOptionButton& button, const QWidget* widget) {
    const bool leading = is_leading(button, widget);
    const bool enabled = button.state & QStyle::State_Enabled, focused = button.state & QStyle::State_HasFocus;
    // A pen of one pixel is centred on its path: half a pixel further in, it fills whole pixels
    // instead of blurring over two.
    const QRectF box = QRectF{button.rect}.adjusted(0.5, 0.5, -0.5, -0.5);
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const auto fill = button_fill(button, leading);
    const bool hover = button.state & QStyle::State_MouseOver;
    painter.setBrush(fill);
    // The order of the cases is their priority. A leading button without focus has an edge in the
    // colour of its fill, so that no edge is seen.
    painter.setPen(QColor{!enabled  ? tone::edge
                          : leading ? (focused ? tone::accent_pressed : fill.rgb())
                          : focused ? tone::accent
                          : hover   ? tone::edge_hover
                                    : tone::edge});
    painter.drawRoundedRect(box, 3, 3);
    // This second ring inside the edge makes the focus plain, since PE_FrameFocusRect draws
    // nothing in this style.
    if (focused && enabled) {
        painter.setBrush(Qt::NoBrush);
        painter.setPen(leading ? QColor{255, 255, 255, 170} : QColor{tone::accent}.lighter(150));
        painter.drawRoundedRect(box.adjusted(1, 1, -1, -1), 2, 2);
    }
    painter.restore();
}

void draw_button_caption(QPainter& painter, const QStyleOptionButton& button, const QWidget* widget) {
    const bool enabled = button.state & QStyle::State_Enabled;
    auto room = button.rect.adjusted(2, 1, -2, -1);
    const bool left = widget && widget->property("left").toBool();
    painter.save();
    // The measuring below and draw_text both go by the painter's font, so it has to be set before
    // them.
    if (widget)
        painter.setFont(widget->font());
    if (!button.icon.isNull()) {
        const auto picture = button.icon.pixmap(button.iconSize, enabled ? QIcon::Normal : QIcon::Disabled);
        // The pixmap counts device pixels: 32 of them at a ratio of 2 take up 16 here.
        const QSize size = picture.size() / picture.devicePixelRatio();
        const int text_width = button.text.isEmpty() ? 0 : painter.fontMetrics().horizontalAdvance(button.text) + 4;
        QRect place{QPoint{}, size};
        place.moveCenter(room.center());
        // Picture and text are centred as one block: 16 and 40 + 4 make 60, so the picture starts
        // 30 left of the centre. A block that is too wide starts at the left end of the room.
        place.moveLeft(left ? room.left() : std::max(room.left(), room.center().x() - (size.width() + text_width) / 2));
        painter.drawPixmap(place, picture);
        room.setLeft(place.right() + 4);
        // The room is cut down to the text, or centring would move the text away from the picture.
        if (!button.text.isEmpty())
            room.setWidth(std::min(room.width(), text_width));
    }
    painter.setPen(!enabled                     ? QColor{tone::faint_ink}
                   : is_leading(button, widget) ? QColor{Qt::white}
                                                : button.palette.color(QPalette::ButtonText));
    auto text = button.text;
    // A doubled & stands for the character itself and is parked as character 1 while the single
    // ones, which mark shortcuts, are removed: "A && &B" becomes "A & B".
    text.replace("&&", QChar{1}).remove('&').replace(QChar{1}, '&');
    draw_text(painter, room, text.trimmed(), left ? Qt::AlignLeft | Qt::AlignVCenter : Qt::AlignCenter);
    painter.restore();
}

}  // namespace

void draw_edge(QPainter& painter, const QRect& box, QColor colour, double radius) {
    // The painter goes back to the caller as it came, because Qt may go on drawing with it.
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(colour);
    painter.drawRoundedRect(QRectF{box}.adjusted(0.5, 0.5, -0.5, -0.5), radius, radius);
    painter.restore();
}

void draw_check_mark(QPainter& painter, const QRect& box, bool checked, bool enabled, bool hover) {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF square = QRectF{box}.adjusted(0.5, 0.5, -0.5, -0.5);
    const QColor full = enabled ? (hover ? tone::accent_hover : tone::accent) : tone::faint_ink;
    painter.setPen(checked ? full : QColor{hover && enabled ? tone::accent : tone::edge_hover});
    // A checked box has the same colour for edge and fill, which makes one solid area behind the
    // white tick.
    painter.setBrush(checked ? full : enabled ? QColor{Qt::white} : QColor{tone::disabled_surface});
    painter.drawRoundedRect(square, 2.5, 2.5);
    if (checked) {
        // The tick is given in parts of the side and grows with the box: a box of 14 has a side of
        // 13, and the lowest point of the tick is 5.6 across and 9.5 down.
        const double side = square.width();
        QPainterPath tick;
        tick.moveTo(square.left() + side * 0.22, square.top() + side * 0.52);
        tick.lineTo(square.left() + side * 0.43, square.top() + side * 0.73);
        tick.lineTo(square.left() + side * 0.80, square.top() + side * 0.29);
        painter.setBrush(Qt::NoBrush);
        painter.setPen(QPen{Qt::white, 1.7, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin});
        painter.drawPath(tick);
    }
    painter.restore();
}

void draw_radio_mark(QPainter& painter, const QRect& box, bool checked, bool enabled, bool hover) {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF circle = QRectF{box}.adjusted(0.5, 0.5, -0.5, -0.5);
    const QColor full = enabled ? (hover ? tone::accent_hover : tone::accent) : tone::faint_ink;
    painter.setPen(checked ? full : QColor{hover && enabled ? tone::accent : tone::edge_hover});
    // Unlike the check box, the circle isn't filled with the full colour when checked: the dot has
    // that colour and would vanish in it.
    painter.setBrush(enabled ? QColor{Qt::white} : QColor{tone::disabled_surface});
    painter.drawEllipse(circle);
    if (checked) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(full);
        // 0.24 on both sides leaves 0.52 of the width for the dot, 6.8 pixels in a circle of 13.
        const double inset = circle.width() * 0.24;
        painter.drawEllipse(circle.adjusted(inset, inset, -inset, -inset));
    }
    painter.restore();
}

void draw_sign(QPainter& painter, const QRect& disc, sign sign) {
    // Indexed by the value of the sign, so the order must be that of the enumerators.
    static constexpr std::pair<QRgb, const char*> signs[] = {
        {tone::accent, "i"}, {0xffe08a00, "!"}, {0xffd13c3c, "×"}, {tone::accent, "?"}};
    const auto& [colour, letter] = signs[static_cast<int>(sign)];
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor{colour});
    painter.drawEllipse(disc);
    auto face = font(9, 700);
    // Replaces the size that came from font: a disc of 34 gets a letter of 21, and a tiny one
    // still gets 8.
    face.setPixelSize(std::max(8, disc.height() * 5 / 8));
    painter.setFont(face);
    painter.setPen(Qt::white);
    draw_text(painter, disc, letter, Qt::AlignCenter, false);
    painter.restore();
}

void draw_arrow(QPainter& painter, const QRect& box, QColor colour, int turned) {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(QRectF{box}.center());
    // The points below make an arrow that points down around the origin. Qt turns clockwise, so 90
    // makes it point left and -90 right. Its size is fixed; the box gives only the centre.
    painter.rotate(turned);
    painter.setPen(QPen{colour, 1.4, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin});
    painter.drawPolyline(QPolygonF{{{-3.5, -1.5}, {0, 2}, {3.5, -1.5}}});
    painter.restore();
}

calm_style::calm_style() : QProxyStyle{"Fusion"} {}

void calm_style::polish(QPalette& palette) {
    // In Qt's order these are window text, button, light, dark, mid, text, bright text, base and
    // window.
    palette = QPalette{QColor{tone::ink}, QColor{tone::face}, Qt::white, QColor{tone::edge_hover}, QColor{tone::edge},
                       QColor{tone::ink}, Qt::white,          Qt::white, QColor{tone::face}};
    palette.setColor(QPalette::AlternateBase, QColor{0xf6f8fb});
    palette.setColor(QPalette::ToolTipBase, QColor{0xffffe7});
    palette.setColor(QPalette::ToolTipText, QColor{tone::ink});
    palette.setColor(QPalette::PlaceholderText, QColor{tone::faint_ink});
    palette.setColor(QPalette::Highlight, QColor{tone::accent});
    palette.setColor(QPalette::HighlightedText, Qt::white);
    palette.setColor(QPalette::Link, QColor{tone::accent});
    // A colour set without a group goes into all groups, so the disabled ones have to come after
    // those above.
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, QColor{tone::faint_ink});
    palette.setColor(QPalette::Disabled, QPalette::Base, QColor{tone::disabled_surface});
    // A locked box shows no hint: nothing can be typed there.
    palette.setColor(QPalette::Disabled, QPalette::PlaceholderText, Qt::transparent);
}

void calm_style::polish(QWidget* widget) {
    QProxyStyle::polish(widget);
    // The dialog is the parent of its edge and deletes it. Dialogs that ask for no frame get no
    // edge either.
    if (widget->windowType() == Qt::Dialog && !(widget->windowFlags() & Qt::FramelessWindowHint))
        new dialog_edge{*widget};
    // Clicks go through a tip to what lies below it. Both flags are set here: when Qt adds WindowStaysOnTopHint by
    // itself, it drops the other.
    if (widget->inherits("QTipLabel") && !widget->testAttribute(Qt::WA_WState_Created))
        widget->setWindowFlags(widget->windowFlags() | Qt::WindowStaysOnTopHint | Qt::WindowTransparentForInput);
}

void calm_style::drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                               const QWidget* widget) const {
    const bool enabled = option->state & State_Enabled, hover = option->state & State_MouseOver;
    switch (element) {
        case PE_PanelButtonCommand:
            // An option of another type gives null here and goes on to the base class.
            if (const auto* button = qstyleoption_cast<const QStyleOptionButton*>(option))
                return draw_button(*painter, *button, widget);
            break;
        case PE_PanelLineEdit:
        case PE_FrameLineEdit: {
            // Only the panel fills the box; the frame element draws just the edge over what is
            // there.
            if (element == PE_PanelLineEdit && enabled) {
                painter->fillRect(option->rect.adjusted(1, 1, -1, -1), option->palette.base());
            } else if (element == PE_PanelLineEdit) {
                painter->save();
                painter->setRenderHint(QPainter::Antialiasing);
                painter->setPen(Qt::NoPen);
                // A disabled box is grey, unless it has a colour of its own.
                const auto paper = option->palette.color(QPalette::Base);
                painter->setBrush(paper == Qt::white ? QColor{0xffe4e9f0} : paper);
                painter->drawRoundedRect(option->rect.adjusted(1, 1, -1, -1), 3, 3);
                painter->restore();
            }
            const auto* frame = qstyleoption_cast<const QStyleOptionFrame*>(option);
            // A line width of 0 marks a box without a frame. When the option says nothing of a
            // frame, the edge is drawn.
            if (!frame || frame->lineWidth > 0)
                draw_edge(*painter, option->rect,
                          QColor{option->state & State_HasFocus ? tone::accent
                                 : hover && enabled             ? tone::edge_hover
                                                                : tone::edge},
                          2);
            return;
        }
        case PE_Frame:
        case PE_FrameMenu:
            // Scroll areas get slightly rounded corners, menus and other frames square ones.
            return draw_edge(*painter, option->rect, QColor{option->state & State_HasFocus ? tone::accent : tone::edge},
                             qobject_cast<const QAbstractScrollArea*>(widget) ? 2 : 0);
        case PE_IndicatorCheckBox:
            return draw_check_mark(*painter, option->rect, option->state & State_On, enabled, hover);
        case PE_IndicatorRadioButton:
            return draw_radio_mark(*painter, option->rect, option->state & State_On, enabled, hover);
        case PE_IndicatorArrowDown:
            return draw_arrow(*painter, option->rect, QColor{enabled ? tone::soft_ink : tone::faint_ink});
        case PE_FrameFocusRect:
            return;  // edges and marks show the focus
        default:
            break;
    }
    QProxyStyle::drawPrimitive(element, option, painter, widget);
}

void calm_style::drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                             const QWidget* widget) const {
    if (const auto* button = qstyleoption_cast<const QStyleOptionButton*>(option)) {
        // Check boxes and radio buttons share this type of option but have other elements, so they
        // pass on to the base class.
        if (element == CE_PushButtonBevel)
            return draw_button(*painter, *button, widget);
        if (element == CE_PushButtonLabel)
            return draw_button_caption(*painter, *button, widget);
    }
    QProxyStyle::drawControl(element, option, painter, widget);
}

void calm_style::drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                                    const QWidget* widget) const {
    // Only the box and its arrow are drawn here: Qt draws the current text as a separate control,
    // CE_ComboBoxLabel.
    if (const auto* box = qstyleoption_cast<const QStyleOptionComboBox*>(option); control == CC_ComboBox && box) {
        const bool enabled = box->state & State_Enabled;
        painter->fillRect(box->rect.adjusted(1, 1, -1, -1), box->palette.base());
        draw_edge(*painter, box->rect,
                  QColor{box->state & State_HasFocus               ? tone::accent
                         : enabled && box->state & State_MouseOver ? tone::edge_hover
                                                                   : tone::edge},
                  2);
        draw_arrow(*painter, subControlRect(control, option, SC_ComboBoxArrow, widget),
                   QColor{enabled ? tone::soft_ink : tone::faint_ink});
        return;
    }
    if (const auto* bar = qstyleoption_cast<const QStyleOptionSlider*>(option); control == CC_ScrollBar && bar) {
        painter->fillRect(bar->rect, QColor{0xf4f6f9});
        if (bar->state & State_HasFocus)
            draw_edge(*painter, bar->rect, QColor{tone::accent}, 2);
        // The arrows stand in the end pieces that subControlRect keeps free for the same property.
        if (widget && widget->property(arrows_at_ends).toBool())
            for (const auto& [part, turned] : {std::pair{SC_ScrollBarSubLine, 90}, std::pair{SC_ScrollBarAddLine, -90}})
                draw_arrow(*painter, subControlRect(control, option, part, widget),
                           QColor{bar->state & State_Enabled ? tone::soft_ink : tone::faint_ink}, turned);
        // With nothing to scroll the track stays, but without a thumb.
        if (bar->maximum <= bar->minimum)
            return;
        auto thumb = QRectF{subControlRect(control, option, SC_ScrollBarSlider, widget)};
        // Two pixels stay free across the bar and one along it: a bar 11 wide has a thumb of 7,
        // and the radius of 3.5 makes its ends half circles.
        thumb = bar->orientation == Qt::Vertical ? thumb.adjusted(2, 1, -2, -1) : thumb.adjusted(1, 2, -1, -2);
        // Qt names the part under the mouse in activeSubControls, so pressing the track doesn't
        // darken the thumb.
        const bool held = bar->state & State_Sunken && bar->activeSubControls & SC_ScrollBarSlider;
        const bool hover = bar->state & State_MouseOver && bar->activeSubControls & SC_ScrollBarSlider;
        painter->save();
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(Qt::NoPen);
        painter->setBrush(QColor{held ? 0xff8391a5 : hover ? 0xffa3aebd : 0xffc3ccd9});
        const double radius = std::min(thumb.width(), thumb.height()) / 2;
        painter->drawRoundedRect(thumb, radius, radius);
        painter->restore();
        return;
    }
    QProxyStyle::drawComplexControl(control, option, painter, widget);
}

QRect calm_style::subControlRect(ComplexControl control, const QStyleOptionComplex* option, SubControl part,
                                 const QWidget* widget) const {
    if (control == CC_ComboBox) {
        // A narrow box gives the arrow at most half of its width: 10 pixels of 20.
        const int arrow = std::min(16, option->rect.width() / 2);
        // In a box of 100 the arrow's part starts at 84 and that of the text ends at 83, so the
        // two don't overlap.
        if (part == SC_ComboBoxArrow)
            return option->rect.adjusted(option->rect.width() - arrow, 1, -1, -1);
        if (part == SC_ComboBoxEditField)
            return option->rect.adjusted(2, 1, -arrow, -1);
    }
    if (const auto* bar = qstyleoption_cast<const QStyleOptionSlider*>(option); control == CC_ScrollBar && bar) {
        const bool upright = bar->orientation == Qt::Vertical;
        const int arrow = widget && widget->property(arrows_at_ends).toBool() ? 16 : 0;
        const int whole = upright ? bar->rect.height() : bar->rect.width(), length = whole - 2 * arrow;
        // In 64 bits, since the difference of two ints may not fit an int; nor may the product of
        // page and length below.
        const long long range = static_cast<long long>(bar->maximum) - bar->minimum;
        int thumb = length;
        // The thumb has the share of the track that a page has of the content: page 50 and range
        // 150 on 200 pixels give 50 * 200 / 200 = 50. It is at least 24 long, so that the mouse
        // can catch it, but the outer limit comes last and keeps it within a short track.
        if (range > 0)
            thumb = std::min(length, std::max(24, static_cast<int>(static_cast<long long>(bar->pageStep) * length /
                                                                   (range + bar->pageStep))));
        // The thumb moves over what it leaves free, 150 pixels in that example, so position 75
        // puts it at 75. sliderPosition follows the mouse even where the value changes only at the
        // release.
        const int start = arrow + sliderPositionFromValue(bar->minimum, bar->maximum, bar->sliderPosition,
                                                          length - thumb, bar->upsideDown);
        // The second number is the first pixel after the part, so neighbouring parts meet without
        // gap or overlap.
        const auto stretch = [&](int from, int to) {
            return upright ? QRect{0, from, bar->rect.width(), to - from}
                           : QRect{from, 0, to - from, bar->rect.height()};
        };
        // Qt also finds by these areas what was clicked. Without arrows the two line parts are
        // empty and can't be hit.
        switch (part) {
            case SC_ScrollBarSlider:
                return stretch(start, start + thumb);
            case SC_ScrollBarGroove:
                return stretch(arrow, whole - arrow);
            case SC_ScrollBarSubLine:
                return stretch(0, arrow);
            case SC_ScrollBarAddLine:
                return stretch(whole - arrow, whole);
            case SC_ScrollBarSubPage:
                return stretch(arrow, start);
            case SC_ScrollBarAddPage:
                return stretch(start + thumb, whole - arrow);
            default:
                return {};
        }
    }
    return QProxyStyle::subControlRect(control, option, part, widget);
}

QRect calm_style::subElementRect(SubElement element, const QStyleOption* option, const QWidget* widget) const {
    if (element != SE_LineEditContents)
        return QProxyStyle::subElementRect(element, option, widget);
    // Qt centres the line with the space above its characters, so that these stand too low: half of it is taken back. A
    // text that only just fits may use the margins too.
    const auto* line = qobject_cast<const QLineEdit*>(widget);
    // In a box of 100, text of 95 is wider than 90 and counts as tight: its room then reaches one
    // pixel beyond the box on both sides instead of ending two inside.
    const bool tight = line && line->fontMetrics().horizontalAdvance(line->displayText()) > option->rect.width() - 10;
    // Only the upper edge moves, so a centred line rises by half as much: at a font height of 18
    // the edge goes up 2 and the text 1.
    const int side = tight ? -1 : 2, up = option->fontMetrics.height() / 9;
    return option->rect.adjusted(side, -up, -side, 0);
}

/// The pictures that this style draws itself; null for the others. It isn't part of the two functions below, because
/// Qt's versions of those call each other.
static QIcon drawn_icon(QStyle::StandardPixmap picture) {
    static constexpr std::pair<QStyle::StandardPixmap, sign> signs[] = {
        {QStyle::SP_MessageBoxInformation, sign::information},
        {QStyle::SP_MessageBoxWarning, sign::warning},
        {QStyle::SP_MessageBoxCritical, sign::error},
        {QStyle::SP_MessageBoxQuestion, sign::question}};
    const auto draw = [](int size, const auto& paint) {
        // Painting is in units of the given size: at a ratio of 2, size 36 makes a pixmap of 72
        // pixels, which stays sharp. The ratio has to be set before the painter starts, because
        // the painter scales by it.
        const auto scale = qApp->devicePixelRatio();
        QPixmap pixmap{QSize{size, size} * scale};
        pixmap.setDevicePixelRatio(scale);
        // A new pixmap has undefined content until it is filled.
        pixmap.fill(Qt::transparent);
        QPainter painter{&pixmap};
        paint(painter, QRect{0, 0, size, size});
        return QIcon{pixmap};
    };
    for (const auto& [standard, drawn] : signs)
        if (picture == standard)
            return draw(36, [drawn = drawn](QPainter& painter, const QRect& box) {
                // One pixel stays free around the disc, so that its smooth edge isn't cut off.
                draw_sign(painter, box.adjusted(1, 1, -1, -1), drawn);
            });
    // The arrows of the calendar are white, since its title is dark.
    if (picture == QStyle::SP_ArrowLeft || picture == QStyle::SP_ArrowRight)
        return draw(16, [picture](QPainter& painter, const QRect& box) {
            draw_arrow(painter, box, Qt::white, picture == QStyle::SP_ArrowLeft ? 90 : -90);
        });
    return {};
}

QPixmap calm_style::standardPixmap(StandardPixmap picture, const QStyleOption* option, const QWidget* widget) const {
    const auto icon = drawn_icon(picture);
    // QIcon makes pictures smaller but not larger: the signs of 36 come out at 32, while the
    // arrows stay at 16.
    return icon.isNull() ? QProxyStyle::standardPixmap(picture, option, widget) : icon.pixmap(32, 32);
}

QIcon calm_style::standardIcon(StandardPixmap picture, const QStyleOption* option, const QWidget* widget) const {
    const auto icon = drawn_icon(picture);
    return icon.isNull() ? QProxyStyle::standardIcon(picture, option, widget) : icon;
}

int calm_style::pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const {
    switch (metric) {
        case PM_ButtonMargin:
            return 4;
        case PM_DefaultFrameWidth:
        case PM_ComboBoxFrameWidth:
        case PM_SpinBoxFrameWidth:
            return 1;
        // Check and radio marks are equally large: this is the square that draw_check_mark and
        // draw_radio_mark get for their box.
        case PM_IndicatorWidth:
        case PM_IndicatorHeight:
        case PM_ExclusiveIndicatorWidth:
        case PM_ExclusiveIndicatorHeight:
            return 14;
        // The size at which drawn_icon draws the signs, so that message boxes show them unscaled.
        case PM_MessageBoxIconSize:
            return 36;
        case PM_ScrollBarExtent:
            return 11;
        // Has to agree with the least length in subControlRect, which decides how long the thumb
        // is drawn.
        case PM_ScrollBarSliderMin:
            return 24;
        // The caption stays in its place when a button is pressed; the fill alone shows it.
        case PM_ButtonShiftHorizontal:
        case PM_ButtonShiftVertical:
            return 0;
        default:
            return QProxyStyle::pixelMetric(metric, option, widget);
    }
}

int calm_style::styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                          QStyleHintReturn* data) const {
    switch (hint) {
        // The list opens below the box like a drop-down list, not over it like a menu.
        case SH_ComboBox_Popup:
            return 0;
        case SH_ToolTip_WakeUpDelay:
            return 500;
        case SH_DialogButtonLayout:
            return QDialogButtonBox::WinLayout;  // 确定 before 取消, as in the windows of the program
        // Disabled text gets no light shadow, the buttons of dialogs get no icons, and shortcut
        // letters no line below: draw_button_caption drops their & as well.
        case SH_EtchDisabledText:
        case SH_DialogButtonBox_ButtonsHaveIcons:
        case SH_UnderlineShortcut:
            return 0;
        default:
            return QProxyStyle::styleHint(hint, option, widget, data);
    }
}

}  // namespace host
