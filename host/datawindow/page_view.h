#pragma once

#include <QAbstractScrollArea>
#include <functional>
#include <memory>

#include "host/datawindow/printed_pages.h"

namespace host {

/// The preview of a data window: its pages as its printer would print them, one below the other, with rulers in
/// centimetres.
class page_view : public QAbstractScrollArea {
public:
    page_view(data_store& rows, QWidget* parent);

    int zoom() const { return zoom_; }
    /// In percent. What is at the upper edge stays there.
    void set_zoom(int percent);
    bool has_rulers() const { return rulers_; }
    void set_rulers(bool on);

    /// The page at the top, from 0.
    int page();
    void show_page(int page);
    /// The pages as the printer would print them now.
    const printed_pages& pages();

    /// The scroll position, in pixels at 100 %.
    QPointF place() const;
    void go_to(QPointF place);

    std::function<void()> scrolled;

    void keyPressEvent(QKeyEvent* event) override;  ///< handles keys that scroll

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void scrollContentsBy(int x, int y) override;

private:
    double scale() const;  ///< pixels for a dot of the pages
    QRectF sheet(int page) const;
    void measure();
    void paint_rulers(QPainter& painter, const QRectF& sheet);

    data_store& rows_;
    std::optional<std::pair<QString, unsigned long>> printer_;  ///< name, and printers_revision() at that time
    paper_size paper_ = usual_paper;                            ///< the paper in that printer
    std::unique_ptr<printed_pages> pages_;
    unsigned long revision_ = 0;  ///< of the rows, when they were divided into pages
    int zoom_ = 100;
    bool rulers_ = false;
};

}  // namespace host
