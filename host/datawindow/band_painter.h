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
        QRectF row_area{};  ///< of the row that it belongs to, which stays on one page
    };
    /// A radio button or check box: its place within the object, what it sets and, when it is on, unsets.
    struct choice {
        QString shown, data, other;
        QRectF place;
    };

    explicit band_painter(data_store& rows, const drawing_scale& scale = {});
    ~band_painter();

    data_store& rows() const { return rows_; }
    const drawing_scale& scale() const { return scale_; }
    void set_scale(const drawing_scale& scale);
    /// Always up to date. Objects that it gave before are gone once the data window has changed.
    const band_layout& measured();

    /// Paints a band, `width` pixels wide, whose first row is `row`.
    void paint(QPainter& painter, band band, long row, QPointF at, double width);
    /// The front-most object at a place in the band.
    const part* hit(band band, long row, QPointF place);
    std::vector<choice> choices(const part& part);

    /// All bands one below the other, nested reports among them, each as high as its content; gives the whole height.
    double lay_out(std::vector<strip>& strips, QPointF at, double width);
    void paint(QPainter& painter, const strip& strip);
    /// Whether an object is visible in a row.
    bool shown(const part& part, long row) const;
    /// Whether a script has closed a field that is open otherwise.
    bool locked(const part& part, long row) const;
    /// The whole text of an object that shows only its beginning; else empty.
    QString cut_text(const part& part, long row);
    /// The name of the mouse pointer over an object.
    QString pointer(const part& part, long row) const;

    bool focused = false;   ///< the control has the focus
    bool editable = false;  ///< fields ask to be filled in
    bool decorated = true;  ///< lines between rows and a marked current row
    /// How much of a row can be seen: texts end there.
    double seen = std::numeric_limits<double>::infinity();

private:
    void paint(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_row(QPainter& painter, long row, const QRectF& area);
    void paint_value(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_frame(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_choices(QPainter& painter, const part& part, long row, const QRectF& place);
    void paint_picture(QPainter& painter, const QString& name, const QRectF& place);
    void paint_text(QPainter& painter, const part& part, const QString& text, const QColor& color, const QRectF& place);
    /// What a text may take of the place of its object.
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
    const part* row_color_ = nullptr;  ///< the object whose background the whole row takes
};

}  // namespace host
