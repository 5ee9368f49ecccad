/*
 * Draws shapes, pictures and texts through a painter that it borrows. Colour numbers pass through
 * `resolve` before they reach the painter. Upright and level lines are filled as whole pixels,
 * while slanted and rounded ones are smoothed. Texts are turned into a `caption` both for
 * measuring and for drawing, so the two agree on the characters shown. `set_font` and
 * `set_textcolor` change the painter for later calls; the functions that change its clip,
 * transformation or render hints restore it.
 */
#include "host/drawing/canvas.h"

#include <QApplication>
#include <QPainter>
#include <QStyle>
#include <QStyleOption>
#include <cmath>

#include "host/style/font.h"
#include "host/system/pictures.h"

namespace host {
namespace {

constexpr colour light_edge = 134217748, shadow = 134217744;

/// A text as it is shown, and which of its characters is underlined.
struct caption {
    QString text;
    int underlined = -1;

    caption(QString written, unsigned layout) {
        // The pair goes first: otherwise "\r\n" would become two line breaks.
        written.replace("\r\n", "\n").replace('\r', '\n');
        // Nothing takes the place of a break: "a\nb" becomes "ab".
        if (layout & canvas::one_line)
            written.remove('\n');
        if (layout & canvas::no_prefix) {
            text = written;
            return;
        }
        for (qsizetype i = 0; i < written.size(); ++i) {
            // "&Save && Exit" becomes "Save & Exit" with character 0 underlined. Of several marked
            // characters the last one counts, and a single & at the end is dropped.
            if (written[i] == '&' && ++i < written.size() && written[i] != '&')
                underlined = static_cast<int>(text.size());
            if (i < written.size())
                text += written[i];
        }
    }
};

QPixmap greyed(const QPixmap& picture) {
    QStyleOption option;
    option.palette = QApplication::palette();
    return QApplication::style()->generatedIconPixmap(QIcon::Disabled, picture, &option);
}

/// Two triangles that meet from the upper right to the lower left corner.
QImage blend(QSize size, const std::array<colour, 4>& corners) {
    QImage image{size, QImage::Format_RGB32};
    // The order is upper left, upper right, lower left, lower right.
    const std::array<QColor, 4> at{resolve(corners[0]), resolve(corners[1]), resolve(corners[2]), resolve(corners[3])};
    for (int row = 0; row < size.height(); ++row) {
        auto* pixels = reinterpret_cast<QRgb*>(image.scanLine(row));
        const double y = (row + 0.5) / size.height();
        for (int column = 0; column < size.width(); ++column) {
            // Half a pixel is added to sample at pixel centres: the first of two columns lies at
            // 0.25.
            const double x = (column + 0.5) / size.width();
            const bool upper = x + y <= 1;
            const auto& corner = upper ? at[0] : at[3];
            // Each triangle starts from its own corner and moves towards the two shared ones. On
            // the diagonal, where x + y = 1, the share of the own corner is 0 in both formulas, so
            // no seam shows.
            const double to_right = upper ? x : 1 - y, to_left = upper ? y : 1 - x;
            const auto mix = [&](auto part) {
                const int own = (corner.*part)(), right = (at[1].*part)(), left = (at[2].*part)();
                return static_cast<int>(std::lround(own + to_right * (right - own) + to_left * (left - own)));
            };
            pixels[column] = qRgb(mix(&QColor::red), mix(&QColor::green), mix(&QColor::blue));
        }
    }
    return image;
}

}  // namespace

canvas::canvas(QPainter& painter, const QRect& area) : painter_{painter}, area_{area} {}

void canvas::fill(const QRect& box, colour colour) {
    if (const auto paint = resolve(colour); paint.alpha() > 0)
        painter_.fillRect(box, paint);
}

void canvas::frame(const QRect& box, colour colour) {
    if (box.isEmpty())
        return;
    fill({box.left(), box.top(), box.width(), 1}, colour);
    fill({box.left(), box.bottom(), box.width(), 1}, colour);
    // The sides leave out the top and bottom rows, so that a translucent colour is not laid over
    // itself in the corners.
    fill({box.left(), box.top() + 1, 1, box.height() - 2}, colour);
    fill({box.right(), box.top() + 1, 1, box.height() - 2}, colour);
}

void canvas::box(const QRect& box, colour filling, colour edge, double radius) {
    if (radius == 0) {
        fill(box, filling);
        return frame(box, edge);
    }
    if (box.isEmpty())
        return;
    painter_.save();
    painter_.setRenderHint(QPainter::Antialiasing);
    painter_.setPen(resolve(edge));
    painter_.setBrush(resolve(filling));
    // A pen one pixel wide is centred on its path. Half a pixel inwards, the straight edges cover
    // whole pixels and stay inside the box.
    painter_.drawRoundedRect(QRectF{box}.adjusted(0.5, 0.5, -0.5, -0.5), radius, radius);
    painter_.restore();
}

void canvas::line(QPoint from, QPoint to, colour colour, int thickness) {
    const auto along = to - from;
    // An even thickness puts the extra pixel below or to the right: 4 gives one before the line
    // and two after it.
    const int before = (thickness - 1) / 2;
    // The end point is not drawn: from 2 to 6 fills 2 to 5, and from 6 to 2 fills 3 to 6. Equal
    // points draw nothing.
    if (along.y() == 0)
        return fill({std::min(from.x(), to.x() + 1), from.y() - before, std::abs(along.x()), thickness}, colour);
    if (along.x() == 0)
        return fill({from.x() - before, std::min(from.y(), to.y() + 1), thickness, std::abs(along.y())}, colour);
    painter_.save();
    painter_.setRenderHint(QPainter::Antialiasing);
    // The flat cap keeps slanted lines from growing beyond their end points.
    painter_.setPen(QPen{resolve(colour), static_cast<double>(thickness), Qt::SolidLine, Qt::FlatCap});
    painter_.drawLine(QPointF{from} + QPointF{0.5, 0.5}, QPointF{to} + QPointF{0.5, 0.5});
    painter_.restore();
}

void canvas::polygon(const QPolygon& corners, colour filling, colour edge) {
    painter_.save();
    painter_.setRenderHint(QPainter::Antialiasing);
    painter_.setPen(resolve(edge));
    painter_.setBrush(resolve(filling));
    painter_.drawPolygon(QPolygonF{corners}.translated(0.5, 0.5));
    painter_.restore();
}

void canvas::gradient(const QRect& box, colour from, colour to, Qt::Orientation direction) {
    // Left plus width is used since `QRect::right()` lies one pixel short of the true edge.
    QLinearGradient shades{box.topLeft(), direction == Qt::Horizontal ? QPoint{box.left() + box.width(), box.top()}
                                                                      : QPoint{box.left(), box.top() + box.height()}};
    shades.setColorAt(0, resolve(from));
    shades.setColorAt(1, resolve(to));
    painter_.fillRect(box, shades);
}

void canvas::gradient(const QRect& box, const std::array<colour, 4>& corners) {
    // Equal colours from top to bottom leave a change from left to right, and the other way round
    // below. Only a real mix of corners needs an image computed pixel by pixel.
    if (corners[0] == corners[2] && corners[1] == corners[3])
        gradient(box, corners[0], corners[1], Qt::Horizontal);
    else if (corners[0] == corners[1] && corners[2] == corners[3])
        gradient(box, corners[0], corners[2], Qt::Vertical);
    else if (!box.isEmpty())
        painter_.drawImage(box, blend(box.size(), corners));
}

void canvas::edge(const QRect& box, relief relief) {
    const bool raised = relief == relief::raised;
    const colour upper = raised ? light_edge : shadow, lower = raised ? shadow : light_edge;
    // The ends lie one pixel beyond the box because `line` leaves its end point out.
    line(box.topLeft(), {box.left() + box.width(), box.top()}, upper);
    line(box.topLeft(), {box.left(), box.top() + box.height()}, upper);
    // Drawn after the upper edges, so the lower left and upper right corner pixels take the lower
    // colour.
    line(box.bottomLeft(), {box.left() + box.width(), box.bottom()}, lower);
    line(box.topRight(), {box.right(), box.top() + box.height()}, lower);
}

void canvas::picture(const QString& name, const QRect& box, bool enabled) {
    // The picture is requested in the size of the box, then drawn unscaled from its corner.
    if (!box.isEmpty())
        picture(load_picture(name, box.size()), box.topLeft(), enabled);
}

void canvas::picture(const QString& name, QPoint at, bool enabled) {
    picture(load_picture(name), at, enabled);
}

void canvas::picture(const QPixmap& drawn, QPoint at, bool enabled) {
    // The other two overloads end here; a null picture is skipped before it could be greyed.
    if (!drawn.isNull())
        painter_.drawPixmap(at, enabled ? drawn : greyed(drawn));
}

void canvas::set_font(const QFont& font) {
    painter_.setFont(font);
}

void canvas::set_textcolor(colour colour) {
    painter_.setPen(resolve(colour));
}

colour canvas::textcolor() const {
    // The pen is the only store of the text colour, so the number given to `set_textcolor` may
    // come back as a plain red, green and blue one, without its alpha.
    const auto ink = painter_.pen().color();
    return rgb(ink.red(), ink.green(), ink.blue());
}

void canvas::engraved_text(const QString& text, const QRect& box, unsigned layout) {
    // The light copy, one pixel down and right, has to come first so that the dark text lies on
    // top. The shadow colour stays set afterwards.
    set_textcolor(light_edge);
    this->text(text, box.translated(1, 1), layout);
    set_textcolor(shadow);
    this->text(text, box, layout);
}

void canvas::text(const QString& written, const QRect& box, unsigned layout) {
    caption shown{written, layout};
    const auto metrics = painter_.fontMetrics();
    if (layout & ellipsis)
        shown.text = metrics.elidedText(shown.text, Qt::ElideRight, box.width());
    const bool one = layout & one_line;
    const auto across = layout & centre ? Qt::AlignHCenter : layout & right ? Qt::AlignRight : Qt::AlignLeft;
    // Middle and bottom count for a single line only; other texts start at the top. Across, centre
    // wins over right.
    const auto down = one && layout & middle   ? Qt::AlignVCenter
                      : one && layout & bottom ? Qt::AlignBottom
                                               : Qt::AlignTop;
    // The full text is measured here without wrapping, so a shortened or wrapped text may be
    // clipped as well. The clip narrows one that is already set instead of replacing it.
    const bool cut = !(layout & no_clip) && text_size(written, layout).width() > box.width();
    if (cut) {
        painter_.save();
        painter_.setClipRect(box, Qt::IntersectClip);
    }
    draw_text(painter_, box, shown.text, across | down, layout & wrap, shown.underlined);
    if (cut)
        painter_.restore();
}

QSize canvas::text_size(const QString& text, unsigned layout, int width) const {
    const QString shown = caption{text, layout}.text;
    // Wrapping needs a width; without one, lines end only at the breaks in the text.
    if (width > 0 && layout & wrap && !(layout & one_line))
        return wrapped_size(shown, painter_.font(), width);
    // An empty text still gives one empty line, and so the height of a line.
    const auto lines = shown.split('\n');
    int widest = 0;
    for (const auto& line : lines) widest = std::max(widest, painter_.fontMetrics().horizontalAdvance(line));
    return {widest, static_cast<int>(lines.size() * comfortable_line(painter_.font()))};
}

void canvas::turned_text(const QString& text, QPoint corner, int degrees) {
    const caption shown{text, one_line};
    painter_.save();
    // Moving before turning makes the corner the centre of the rotation. The painter turns
    // clockwise, so the minus makes positive degrees turn the other way.
    painter_.translate(corner);
    painter_.rotate(-degrees);
    draw_text(painter_, QRect{QPoint{}, text_size(text, one_line)}, shown.text, Qt::AlignLeft | Qt::AlignTop, false,
              shown.underlined);
    painter_.restore();
}

void canvas::focus_frame(const QRect& box) {
    painter_.save();
    // Smoothing would blur the dots, which are one pixel on and one off; a wider cap would close
    // the gaps.
    painter_.setRenderHint(QPainter::Antialiasing, false);
    painter_.setBrush(Qt::NoBrush);
    QPen dots{QColor{0, 0, 0, 150}, 1, Qt::CustomDashLine, Qt::FlatCap};
    dots.setDashPattern({1, 1});
    painter_.setPen(dots);
    painter_.drawRect(QRectF{box}.adjusted(0.5, 0.5, -0.5, -0.5));
    painter_.restore();
}

}  // namespace host
