#pragma once

#include <QScrollBar>
#include <QWidget>

#include "host/datawindow/band_painter.h"
#include "host/datawindow/data_window.h"
#include "host/datawindow/page_view.h"
#include "host/datawindow/row_lines.h"

namespace host {

class cell_editor;

/// The widget of a data window: rows under a header that stays, scrolling, the pointer, keys and the way of the entry
/// focus.
class data_view : public QWidget {
public:
    data_view();
    void attach(data_window& owner, bool bar_x, bool bar_y);
    /// The data window is gone; the widget may live a little longer.
    void detach();

    cell_editor& editor() { return *editor_; }
    /// Something that is seen has changed; what follows from it is done once, when it is next needed.
    void changed();
    void refresh();
    /// A new row or column has the entry focus: the editor goes there, and itemfocuschanged tells it.
    void item_moved();
    void show_row(long row);
    void show_top();
    /// The first and the last row of which anything is seen; 0 without rows.
    std::pair<long, long> rows_seen();
    dwobject object_of(int column) const;
    /// Shows pages in place of rows, or rows again.
    void set_preview(bool on);
    page_view* preview() const { return preview_.get(); }
    /// What stands at the left and upper edge, in pixels; in a preview as they are at 100 %.
    QPointF place() const;
    void scroll_to(QPointF place);

    // What the editor passes on.
    bool press(QPoint place, Qt::MouseButton button, bool twice);
    /// The events for keys; true when a script has done all there is to do.
    bool raw_key(const QKeyEvent& key);
    /// Keys that move between rows.
    bool navigate(const QKeyEvent& key);
    /// To the next or last field, as Tab does, and out of the control behind the last one.
    bool move_on(bool next);
    void edited(const QString& text);
    void focus_moved(bool here);
    /// Takes the focus from the editor, which is going to close.
    void keep_focus();

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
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
    QRect inner() const;  ///< without the edge
    QRect body() const;   ///< where the rows are
    spot at(QPoint place);
    static dwobject object_at(const spot& hit);
    QRectF place_of(const band_layout::part& part, long row) const;
    const band_layout::part* field(int column, long row);
    std::vector<int> field_order(long row);
    bool has_entry_focus() const;
    void open_editor();
    void place_editor();
    void show_field(const band_layout::part& part, long row);
    void enter(long row, int column, QPointF in_object);
    void press(const band_painter::choice& button, int column, long row);
    bool go_to(long row);
    bool leave(bool next);
    void paint_rows(QPainter& painter, const QRect& dirty);
    /// What stands in place of rows that could not be read; null when they were.
    QString missing() const;
    bool read_again();
    void paint_node(QPainter& painter, long line, const QRectF& area);

    data_window* owner_ = nullptr;
    std::unique_ptr<band_painter> painter_;
    row_lines lines_;
    cell_editor* editor_ = nullptr;
    std::unique_ptr<page_view> preview_;
    QScrollBar bar_x_{Qt::Horizontal, this}, bar_y_{Qt::Vertical, this};
    bool bar_x_allowed_ = true, bar_y_allowed_ = true;
    int top_ = 0;  ///< what bar_y_ had when the rows were painted

    unsigned long measured_ = 0;  ///< revision for which lines and scroll bars stand
    bool waiting_ = false;        ///< a refresh is on its way
    bool holding_ = false;        ///< the entry focus is still on its way to its place
    bool leaving_ = false;
    bool read_by_click_ = false;  ///< what has appeared is not meant by the second click of a double click
    long rows_before_ = 0;
    unsigned long filling_ = 0;             ///< replacements of the rows that rows_before_ has counted
    std::pair<long, int> told_{-1, 0};      ///< record and column of the last itemfocuschanged
    std::pair<long, long> current_{-1, 0};  ///< record and its row
};

}  // namespace host
