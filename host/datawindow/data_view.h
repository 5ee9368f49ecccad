#pragma once

#include <QScrollBar>
#include <QWidget>

#include "host/datawindow/band_painter.h"
#include "host/datawindow/data_window.h"
#include "host/datawindow/page_view.h"
#include "host/datawindow/row_lines.h"

namespace host {

class entry_focus;

/// The widget of a data window: rows below a fixed header, scrolling and the mouse.
class data_view : public QWidget {
public:
    data_view();
    ~data_view() override;
    void attach(data_window& owner, bool bar_x, bool bar_y);
    /// Called when the data window is destroyed: the widget may exist a little longer.
    void detach();

    entry_focus& entry() { return *entry_; }
    band_painter& painter() { return *painter_; }
    /// Schedules a refresh after a visible change. Several changes get one refresh.
    void changed();
    /// Does a scheduled refresh now.
    void catch_up();
    void refresh();

    const row_lines& lines();
    /// How many lines PageDown moves.
    long page() const;
    void show_row(long row);
    /// Whether anything of a row is visible: it may be scrolled away, or its node closed.
    bool sees(long row);
    /// Brings a field that is not wholly seen into view, its beginning first.
    void show_field(const band_layout::part& part, long row);
    /// The first and the last row of which anything is visible; 0 without rows.
    std::pair<long, long> rows_seen();
    /// The area of the rows, between header and footer.
    QRect body() const;
    QRectF place_of(const band_layout::part& part, long row) const;

    /// Shows pages in place of rows, or rows again.
    void set_preview(bool on);
    page_view* preview() const { return preview_.get(); }
    /// The scroll position in pixels; for a preview, in pixels at 100 %.
    QPointF place() const;
    void scroll_to(QPointF place);

    /// Handles a click on the list, or on the editor over it. Returns true when the editor still has to handle it too.
    bool press(QPoint place, Qt::MouseButton button, bool twice);
    /// Repeats a failed retrieve. Returns false when none has failed.
    bool read_again();
    /// Leaves the list for the next or previous control.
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

    struct click {
        QPoint place;
        std::vector<value> row;  ///< its `identity`
    };

    void measure();
    void rows_moved(int to);
    int line_height() const;
    QRect inner() const;  ///< without the edge
    /// The upper left corner of a band as it is scrolled now; of the detail band, that of the first row.
    QPointF corner(band of) const;
    spot at(QPoint place);
    static dwobject object_at(const spot& hit);
    /// Whether a second click at this place is for the row of the first one, and that row still lies there.
    bool repeats_click(QPoint place);
    void paint_bands(QPainter& painter, const QRect& dirty);
    void paint_rows(QPainter& painter, const QRect& dirty, double width);
    /// The message in place of the rows when they could not be read; otherwise null.
    QString read_problem() const;
    void paint_node(QPainter& painter, long line, const QRectF& area);
    /// Paints the frame of the field with the focus.
    void paint_focus(QPainter& painter);

    data_window* owner_ = nullptr;
    std::unique_ptr<band_painter> painter_;
    std::unique_ptr<entry_focus> entry_;
    row_lines lines_;
    std::unique_ptr<page_view> preview_;
    QScrollBar bar_x_{Qt::Horizontal, this}, bar_y_{Qt::Vertical, this};
    bool bar_x_allowed_ = true, bar_y_allowed_ = true;
    int top_ = 0;  ///< the value of bar_y_ when the rows were painted

    unsigned long measured_ = 0;    ///< revision of the data window for which lines and scroll bars were computed
    bool waiting_ = false;          ///< a refresh is on its way
    bool drags_in_field_ = false;   ///< the last press of the mouse has opened the field under it
    std::optional<click> clicked_;  ///< the last single click; none when it has read the rows again
    long rows_before_ = 0;
    unsigned long filter_revision_ = 0;       ///< when rows_before_ was counted
    std::pair<unsigned long, long> current_;  ///< filter revision and row that were last scrolled into view
};

}  // namespace host
