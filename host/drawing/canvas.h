#pragma once

#include <QFont>
#include <QPixmap>
#include <QRect>
#include <array>

#include "host/style/colour.h"

class QPainter;

namespace host {

/// What the face of a control or an item of a menu is drawn on. Places are in pixels, sharp at every resolution; the
/// right and bottom edges of a rectangle, and the end of a line, lie outside what is painted. A transparent colour
/// paints nothing.
class canvas {
public:
    canvas(QPainter& painter, const QRect& area);

    const QRect& area() const { return area_; }

    void fill(const QRect& box, colour colour);
    void frame(const QRect& box, colour colour);
    /// Fills the box and draws its edge inside it.
    void box(const QRect& box, colour filling, colour edge, double radius = 0);
    void line(QPoint from, QPoint to, colour colour, int thickness = 1);
    void polygon(const QPolygon& corners, colour filling, colour edge);
    /// A gradient from left to right, or from top to bottom.
    void gradient(const QRect& box, colour from, colour to, Qt::Orientation direction);
    /// Upper left, upper right, lower left, lower right.
    void gradient(const QRect& box, const std::array<colour, 4>& corners);
    enum class relief { raised, sunken };
    void edge(const QRect& box, relief relief);

    /// A picture by name, stretched over the box, or at its own size where only a place is given. A missing picture is
    /// left out.
    void picture(const QString& name, const QRect& box, bool enabled = true);
    void picture(const QString& name, QPoint at, bool enabled = true);
    void picture(const QPixmap& drawn, QPoint at, bool enabled = true);

    // The values matter: scripts pass them as numbers, too.
    enum text_layout : unsigned {
        left = 0,
        centre = 1,
        right = 2,
        middle = 4,  ///< with one_line
        bottom = 8,  ///< with one_line
        wrap = 16,
        one_line = 32,
        no_clip = 256,
        no_prefix = 2048,  ///< "&" is a character and underlines nothing
        ellipsis = 32768
    };
    // Font and colour hold until they are changed; at first they are those of the control.
    void set_font(const QFont& font);
    void set_textcolor(colour colour);
    colour textcolor() const;
    void text(const QString& text, const QRect& box, unsigned layout = left);
    /// Like the text of a disabled control. It changes the text colour.
    void engraved_text(const QString& text, const QRect& box, unsigned layout = left);
    /// Wrapped at this width, if the layout says so.
    QSize text_size(const QString& text, unsigned layout = left, int width = 0) const;
    /// Writes one line that starts at this corner and runs in this direction, in degrees against the clock.
    void turned_text(const QString& text, QPoint corner, int degrees);

    /// The dotted frame of a control that has the focus.
    void focus_frame(const QRect& box);

private:
    QPainter& painter_;
    QRect area_;
};

}  // namespace host
