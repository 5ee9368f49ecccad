/*
 * Draws pictures, group boxes, lines and rectangles, and makes the ground of user objects. The
 * drawn controls sit on a plain_widget whose functions they set in their constructors; a setter
 * changes a field and asks for an update, and the next paint reads the fields afresh. Lines
 * compute their widget's place from their ends, while user objects let the base do it and then
 * report a new size.
 */
#include <QFrame>
#include <QMouseEvent>
#include <QPainter>

#include "host/style/font.h"
#include "host/style/style.h"
#include "host/style/units.h"
#include "host/system/pictures.h"
#include "host/window/controls.h"
#include "host/window/plain_widget.h"

namespace host {

picture::picture(container& parent, const design& placed, const picture_design& own)
    : control{parent, control_type::picture, new plain_widget, placed},
      picturename_{own.picturename},
      originalsize_{own.originalsize} {
    auto& area = static_cast<plain_widget&>(*widget());
    // Asks for the picture in the size of the box and stretches what comes to fill it. A null
    // picture leaves the box as it is.
    area.paint = [this](QPainter& painter) {
        const auto box = widget()->rect();
        if (const auto drawn = load_picture(picturename_, box.size()); !drawn.isNull()) {
            painter.setRenderHint(QPainter::SmoothPixmapTransform);
            painter.drawPixmap(box, drawn);
        }
    };
    area.clicked = [this] { clicked(); };
    area.doubleclicked = [this] { doubleclicked(); };
    take_original_size();
}

void picture::set_picturename(const QString& name) {
    picturename_ = name;
    take_original_size();
    widget()->update();
}

// Runs after each change of the name, since another picture may have another size. An empty size
// leaves the control as large as it was.
void picture::take_original_size() {
    if (!originalsize_)
        return;
    if (const auto size = picture_size(picturename_); !size.isEmpty())
        set_size(x_to_units(size.width()), y_to_units(size.height()));
}

group_box::group_box(container& parent, const design& placed)
    : control{parent, control_type::group_box, new plain_widget, design{.backcolor = transparent}.with(placed)} {
    auto& area = static_cast<plain_widget&>(*widget());
    // The box may lie in front of the controls that it frames, which need the clicks.
    area.setAttribute(Qt::WA_TransparentForMouseEvents);
    area.paint = [this](QPainter& painter) { paint(painter); };
}

void group_box::retext() {
    widget()->update();
}

// Draws the frame through the middle of its title. With a font of 12 pixels the title is 14 high,
// so the frame begins 7 pixels down.
void group_box::paint(QPainter& painter) const {
    auto frame = widget()->rect();
    painter.setFont(widget()->font());
    const int height = painter.font().pixelSize() + 2;
    QRect title{frame.left() + 8, frame.top(), painter.fontMetrics().horizontalAdvance(text()) + 6, height};
    // A long title ends before the right edge, so that the corner of the frame stays visible.
    title.setRight(std::min(title.right(), frame.right() - 4));
    frame.setTop(frame.top() + height / 2);
    if (const auto paper = resolve(backcolor()); paper.alpha() > 0)
        painter.fillRect(frame, paper);
    // Leaves a gap in the edge where the title stands. The paper is filled before this, so it
    // still lies behind the lower half of the title; the clip has to go again before the text is
    // drawn.
    if (!text().isEmpty())
        painter.setClipRegion(QRegion{widget()->rect()} - title);
    draw_edge(painter, frame, QColor{tone::edge});
    painter.setClipping(false);
    painter.setPen(resolve(textcolor()));
    draw_text(painter, title.adjusted(3, 0, -3, 0), text(), Qt::AlignLeft | Qt::AlignVCenter, false);
}

drawing::drawing(container& parent, control_type type, const design& placed, colour linecolor, int linethickness)
    : control{parent, type, new plain_widget, placed}, linecolor_{linecolor}, linethickness_{linethickness} {
    auto& area = static_cast<plain_widget&>(*widget());
    // Clicks on the shape go to whatever lies beneath it.
    area.setAttribute(Qt::WA_TransparentForMouseEvents);
    area.paint = [this](QPainter& painter) { paint(painter); };
}

QPen drawing::pen() const {
    // Four units of thickness make a pixel, rounded, and at least one: 5 gives 1, 6 gives 2, and 0
    // still draws a line.
    return QPen{resolve(linecolor_), std::max(1.0, std::round(linethickness_ / 4.0))};
}

line::line(container& parent, const design& placed, const line_design& own)
    : drawing{parent, control_type::line, placed, own.linecolor, own.linethickness},
      beginx_{own.beginx},
      beginy_{own.beginy},
      endx_{own.endx},
      endy_{own.endy} {
    // Named with its class because a constructor does not reach overrides of derived classes. The
    // ends and the pen's fields have to be set by now.
    line::arrange();
}

void line::set_ends(int beginx, int beginy, int endx, int endy) {
    // Keeps only the low 16 bits as a signed number: 40000 becomes -25536.
    beginx_ = static_cast<qint16>(beginx);
    beginy_ = static_cast<qint16>(beginy);
    endx_ = static_cast<qint16>(endx);
    endy_ = static_cast<qint16>(endy);
    arrange();
}

void line::arrange() {
    const QPoint begin{x_to_pixels(beginx_), y_to_pixels(beginy_)}, end{x_to_pixels(endx_), y_to_pixels(endy_)};
    const int around = static_cast<int>(pen().widthF());
    // The ends may come in either order, hence normalized(). The margin of one pen width keeps
    // thick strokes from being cut off: a level line with a pen of 1 gets a widget 3 pixels high.
    widget()->setGeometry(QRect{begin, end}.normalized().adjusted(-around, -around, around, around));
    widget()->update();
}

// The ends count from the parent's corner but the painter from the widget's, so the widget's
// position is taken off. Only slanted lines are smoothed; level and upright ones stay sharp.
void line::paint(QPainter& painter) const {
    const auto corner = widget()->pos();
    const QPoint begin{x_to_pixels(beginx_), y_to_pixels(beginy_)}, end{x_to_pixels(endx_), y_to_pixels(endy_)};
    painter.setRenderHint(QPainter::Antialiasing, begin.x() != end.x() && begin.y() != end.y());
    painter.setPen(pen());
    painter.drawLine(begin - corner, end - corner);
}

rectangle::rectangle(container& parent, const design& placed, const shape_design& own)
    : rectangle{parent, control_type::rectangle, placed, own} {}

// Lets round_rectangle share all of this under its own control type.
rectangle::rectangle(container& parent, control_type type, const design& placed, const shape_design& own)
    : drawing{parent, type, placed, own.linecolor, own.linethickness},
      fillcolor_{own.fillcolor},
      cornerwidth_{own.cornerwidth},
      cornerheight_{own.cornerheight} {}

void rectangle::set_fillcolor(colour code) {
    fillcolor_ = code;
    widget()->update();
}

void rectangle::paint(QPainter& painter) const {
    const auto edge = pen();
    // A pen paints half its width to either side of the path. Moving the path inwards by that half
    // keeps the whole outline inside the widget.
    const double inset = edge.widthF() / 2;
    painter.setPen(edge);
    painter.setBrush(resolve(fillcolor_));
    const auto box = QRectF{widget()->rect()}.adjusted(inset, inset, -inset, -inset);
    if (cornerwidth_ == 0 && cornerheight_ == 0) {
        painter.drawRect(box);
        return;
    }
    painter.setRenderHint(QPainter::Antialiasing);
    // The corner sizes are whole widths and heights of the corner ellipse, while Qt wants radii,
    // hence the halves.
    painter.drawRoundedRect(box, x_to_pixels(cornerwidth_) / 2.0, y_to_pixels(cornerheight_) / 2.0);
}

round_rectangle::round_rectangle(container& parent, const design& placed, const shape_design& own)
    : rectangle{parent, control_type::round_rectangle, placed, own} {}

namespace {

/// Keeps clicks from its parent, unless it is disabled. The wheel gets through: it scrolls a page that is larger than
/// the screen.
class ground : public QFrame {
protected:
    // QWidget's own handlers would ignore these events, and ignored ones go on to the parent.
    void mousePressEvent(QMouseEvent* event) override { event->accept(); }
    void mouseReleaseEvent(QMouseEvent* event) override { event->accept(); }
    void mouseDoubleClickEvent(QMouseEvent* event) override { event->accept(); }
    void mouseMoveEvent(QMouseEvent* event) override { event->accept(); }
};

}  // namespace

user_object::user_object(container& parent, const design& placed)
    : control{parent, control_type::user_object, new ground, placed} {
    widget()->setAutoFillBackground(true);
    if (borderstyle() != border_style::none)
        static_cast<QFrame*>(widget())->setFrameShape(QFrame::StyledPanel);
}

// Raises the event only when the size in pixels has really changed, not for a mere move, and not
// when the control is no longer alive.
void user_object::arrange() {
    const auto before = widget()->size();
    control::arrange();
    if (widget()->size() != before && alive())
        resize(0, width(), height());
}

}  // namespace host
