#pragma once

#include <limits>
#include <map>
#include <memory>
#include <optional>

#include "host/datawindow/band_layout.h"
#include "host/datawindow/data_store.h"
#include "host/datawindow/text_painter.h"

namespace host {

/// Paints the bands of a data window: on the screen, in the preview and on paper.
class band_painter {
public:
    using part = band_layout::part;

    /// A piece of the whole document: a band, or one object of a band that grows with its content.
    struct strip {
        band_painter* painter;
        host::band band;
        long row;
        const part* only;
        QRectF area;
        QRectF row_area{};  ///< the whole row that the strip belongs to: it is kept on one page
    };
    /// A radio button or check box. A click stores `data`, or `other` when the column holds `data` already. `place` is
    /// within the object.
    struct choice {
        QString shown, data, other;
        QRectF place;
    };

    explicit band_painter(data_store& rows, const drawing_scale& scale = {});
    ~band_painter();

    data_store& rows() const { return rows_; }
    const drawing_scale& scale() const { return scale_; }
    void set_scale(const drawing_scale& scale);
    /// The layout of the current definition. Parts returned earlier are gone once the data window has changed.
    const band_layout& measured();

    /// Paints a band, `width` pixels wide, whose first row is `row`.
    void paint(QPainter& painter, band band, long row, QPointF at, double width);
    /// The front-most object at a place in the band.
    const part* hit(band band, long row, QPointF place);
    std::vector<choice> choices(const part& part);

    /// Places all bands below each other, with their nested reports, each as high as its content. Returns the whole
    /// height.
    double lay_out(std::vector<strip>& strips, QPointF at, double width);
    void paint(QPainter& painter, const strip& strip);
    /// Whether an object is visible in a row.
    bool shown(const part& part, long row) const;
    /// Whether `protect` closes an entry field in this row.
    bool locked(const part& part, long row) const;
    /// Returns the whole text of an object that shows only its beginning; otherwise an empty one.
    QString cut_text(const part& part, long row);
    /// The name of the mouse pointer over an object.
    QString pointer(const part& part, long row) const;

    bool focused = false;   ///< the control has the focus
    bool editable = false;  ///< entry fields are drawn with a frame
    bool decorated = true;  ///< draws lines between the rows, and highlights the current one
    /// The right edge of the visible part of a row: texts are shortened to end there.
    double seen = std::numeric_limits<double>::infinity();

private:
    void paint(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_row(QPainter& painter, long row, const QRectF& area);
    void paint_value(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_frame(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_choices(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_picture(QPainter& painter, const QString& name, const QRectF& place);
    void paint_text(QPainter& painter, const part& part, const QString& text, const QColor& color, const QRectF& place);
    /// The part of an object's place that its text may take.
    QRectF room(const part& part, const QString& text, const QRectF& place) const;
    QColor color(const part& part, QStringView attribute, long row) const;
    QString text(const part& part, long row) const;
    double lay_out_band(std::vector<strip>& strips, band band, long row, QPointF at, double width);
    band_painter* report(const part& part);

    data_store& rows_;
    drawing_scale scale_;
    std::optional<band_layout> layout_;
    unsigned long revision_ = 0;
    text_painter texts_;
    std::map<QString, std::unique_ptr<band_painter>> reports_;
    const part* row_color_ = nullptr;  ///< the object whose background colour is that of the whole row
};

}  // namespace host
