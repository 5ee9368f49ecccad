#pragma once

#include <QScrollBar>
#include <QWidget>

#include "host/datawindow/band_painter.h"
#include "host/datawindow/data_window.h"
#include "host/datawindow/page_view.h"
#include "host/datawindow/row_lines.h"

namespace host {

class entry_focus;

/// The widget of a data window: rows under a header that stays, scrolling and the pointer.
class data_view : public QWidget {
public:
    data_view();
    ~data_view() override;
    void attach(data_window& owner, bool bar_x, bool bar_y);
    /// The data window is gone; the widget may live a little longer.
    void detach();

    entry_focus& entry() { return *entry_; }
    band_painter& painter() { return *painter_; }
    /// Something that is seen has changed; what follows from it is done once, when it is next needed.
    void changed();
    /// Does what follows now, if there is something.
    void catch_up();
    void refresh();

    const row_lines& lines();
    /// The lines that PageDown moves on by.
    long page() const;
    void show_row(long row);
    /// Brings a field that is not wholly seen into view, its beginning first.
    void show_field(const band_layout::part& part, long row);
    /// The first and the last row of which anything is seen; 0 without rows.
    std::pair<long, long> rows_seen();
    /// Where the rows are.
    QRect body() const;
    QRectF place_of(const band_layout::part& part, long row) const;

    /// Shows pages in place of rows, or rows again.
    void set_preview(bool on);
    page_view* preview() const { return preview_.get(); }
    /// What stands at the left and upper edge, in pixels; in a preview as they are at 100 %.
    QPointF place() const;
    void scroll_to(QPointF place);

    /// A click on the list, or on the editor over it; true when the editor has still to do its part.
    bool press(QPoint place, Qt::MouseButton button, bool twice);
    /// Reads rows that could not be read; false when there are none.
    bool read_again();
    /// To the next or last control.
    bool leave(bool next) { return QWidget::focusNextPrevChild(next); }

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    bool focusNextPrevChild(bool next) override;

private:
    struct spot {
        host::band band = band::background;
        long row = 0, node = -1;  ///< 0 and -1: none
        const band_layout::part* part = nullptr;
        QPointF in_object;
    };

    void measure();
    void rows_moved(int to);
    int line_height() const;
    QRect inner() const;  ///< without the edge
    /// Where a band begins, scrolled as it is; the first one of several.
    QPointF corner(band of) const;
    spot at(QPoint place);
    static dwobject object_at(const spot& hit);
    void paint_bands(QPainter& painter, const QRect& dirty);
    void paint_rows(QPainter& painter, const QRect& dirty, double width);
    /// What stands in place of rows that could not be read; null when they were.
    QString missing() const;
    void paint_node(QPainter& painter, long line, const QRectF& area);
    /// Around the field that takes what is typed.
    void paint_focus(QPainter& painter);

    data_window* owner_ = nullptr;
    std::unique_ptr<band_painter> painter_;
    std::unique_ptr<entry_focus> entry_;
    row_lines lines_;
    std::unique_ptr<page_view> preview_;
    QScrollBar bar_x_{Qt::Horizontal, this}, bar_y_{Qt::Vertical, this};
    bool bar_x_allowed_ = true, bar_y_allowed_ = true;
    int top_ = 0;  ///< what bar_y_ had when the rows were painted

    unsigned long measured_ = 0;  ///< revision for which lines and scroll bars stand
    bool waiting_ = false;        ///< a refresh is on its way
    bool read_by_click_ = false;  ///< what has appeared is not meant by the second click of a double click
    long rows_before_ = 0;
    unsigned long filter_revision_ = 0;       ///< of the rows that rows_before_ has counted
    std::pair<unsigned long, long> current_;  ///< choice and row that were brought into view
};

}  // namespace host
