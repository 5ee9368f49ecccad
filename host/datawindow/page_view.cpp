/*
 * Shows the printed pages of a data store as a column of sheets to scroll through, with rulers in
 * centimetres if wanted. Everything rests on `pages()`, which lays the pages out again when the
 * rows or the printer have changed and then has `measure()` set the scroll bars. A repaint calls
 * it first, so `viewport()->update()` is enough to bring in a change. `measure()`, `sheet()` and
 * `paint_rulers()` don't refresh anything themselves and rely on `pages()` having run. Zooming
 * changes only the scale of drawing, not the layout.
 */
#include "host/datawindow/page_view.h"

#include <QKeyEvent>
#include <QPaintEvent>
#include <QPainter>
#include <QScrollBar>
#include <QTimer>
#include <algorithm>
#include <cmath>

#include "host/datawindow/look.h"
#include "host/style/font.h"
#include "host/style/style.h"
#include "host/value/text.h"

namespace host {
namespace {

constexpr double screen_dpi = 96, pages_dpi = 600;
// In screen pixels, whatever the zoom.
constexpr int gap = 12, ruler = 20;
constexpr int least_zoom = 5, most_zoom = 1000;

}  // namespace

page_view::page_view(data_store& rows, QWidget* parent) : QAbstractScrollArea{parent}, rows_{rows} {
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    viewport()->setMouseTracking(true);
    for (auto* bar : {horizontalScrollBar(), verticalScrollBar()}) bar->setSingleStep(20);
    const auto zoom = number(rows.property(u"datawindow.print.preview.zoom"_s)).to_integer();
    // The lower bound also keeps `zoom_` above zero, as `place()` divides by it.
    zoom_ = std::clamp(static_cast<int>(zoom), least_zoom, most_zoom);
    rulers_ = rows.property(u"datawindow.print.preview.rulers"_s) == u"yes";
}

// Screen pixels for one unit of the layout: 96 / 600 = 0.16 at a zoom of 100.
double page_view::scale() const {
    return screen_dpi / pages_dpi * zoom_ / 100;
}

const printed_pages& page_view::pages() {
    // The printer is asked for its paper only after a change: a print server may take seconds to answer.
    if (const std::pair now{printer_of(rows_), printers_revision()}; now != printer_) {
        // `printer_` is replaced before the update is asked for, so the next paint finds it equal
        // and doesn't start over. At the first call there was no printer before, and nothing is
        // reported.
        const bool another = std::exchange(printer_, now).has_value();
        paper_ = paper_for(rows_).value_or(usual_paper);
        pages_.reset();
        viewport()->update();
        // Reported from the event loop, because this may run in the middle of a paint or a resize.
        if (another)  // the window shows the page and the number of pages, which may be others now
            QTimer::singleShot(0, this, [this] {
                if (scrolled)
                    scrolled();
            });
    }
    if (!pages_ || revision_ != rows_.revision()) {
        pages_.reset();
        pages_ = std::make_unique<printed_pages>(rows_, paper_, pages_dpi);
        // Has to be set before `measure()`: bars that appear or vanish can resize the viewport,
        // and `resizeEvent()` calls `pages()` again, which must not build once more.
        revision_ = rows_.revision();
        measure();
    }
    // The reference holds until a later call builds new pages.
    return *pages_;
}

void page_view::measure() {
    // A shorter range can move the scroll value; blocked, that doesn't reach `scrollContentsBy()`
    // while only one bar is set.
    QSignalBlocker quiet_x{horizontalScrollBar()}, quiet_y{verticalScrollBar()};
    const int edge = rulers_ ? ruler : 0;
    const QSize room = viewport()->size() - QSize{edge, edge};
    const QSizeF sheet = pages_->size() * scale();
    horizontalScrollBar()->setPageStep(room.width());
    horizontalScrollBar()->setRange(0, std::max(0, static_cast<int>(sheet.width()) + 2 * gap - room.width()));
    verticalScrollBar()->setPageStep(room.height());
    // The last page can be scrolled to the top, like any other one.
    const double last = (pages_->count() - 1) * (sheet.height() + gap);
    // A sheet taller than the room needs more. With 3 sheets of 1000 pixels and a room of 600,
    // `last` is 2 * 1012 = 2024 and the range ends at 2024 + 1000 + 24 - 600 = 2448.
    verticalScrollBar()->setRange(0, static_cast<int>(std::max(last, last + sheet.height() + 2 * gap - room.height())));
    quiet_x.unblock();
    quiet_y.unblock();
    // QAbstractScrollArea shows or hides its bars at this signal, which was blocked above.
    for (auto* bar : {horizontalScrollBar(), verticalScrollBar()}) emit bar->rangeChanged(0, bar->maximum());
}

// In viewport pixels, with the scroll position taken off; pages count from 0. A narrow sheet is
// centred, a wide one starts after the gap.
QRectF page_view::sheet(int page) const {
    const QSizeF size = pages_->size() * scale();
    const int edge = rulers_ ? ruler : 0;
    const double left = std::max<double>(gap, std::floor((viewport()->width() - edge - size.width()) / 2));
    return {{edge + left - horizontalScrollBar()->value(),
             edge + gap + std::round(page * (size.height() + gap)) - verticalScrollBar()->value()},
            size};
}

int page_view::page() {
    const int count = pages().count();
    const double high = pages_->size().height() * scale() + gap;
    // The added gap makes up for the rounding in `show_page()`. With `high` at 1135.2, page 1 is
    // scrolled to 1135, which alone would give page 0; 1147 / 1135.2 gives 1.
    return std::clamp(static_cast<int>((verticalScrollBar()->value() + gap) / high), 0, count - 1);
}

void page_view::show_page(int page) {
    const double high = pages().size().height() * scale() + gap;
    verticalScrollBar()->setValue(static_cast<int>(std::round(std::clamp(page, 0, pages_->count() - 1) * high)));
}

void page_view::set_zoom(int percent) {
    // Taken while `zoom_` is still the old one. The ranges must then be measured before `go_to()`,
    // since the bars cut off values beyond their range.
    const QPointF before = place();
    zoom_ = std::clamp(percent, least_zoom, most_zoom);
    pages();
    measure();
    go_to(before);
    viewport()->update();
}

void page_view::set_rulers(bool on) {
    rulers_ = on;
    pages();
    measure();
    viewport()->update();
}

// The scroll position as it would be at a zoom of 100: 300 pixels at 150 give 200, which `go_to()`
// turns into 100 at 50.
QPointF page_view::place() const {
    return QPointF{QPoint{horizontalScrollBar()->value(), verticalScrollBar()->value()}} * 100 / zoom_;
}

void page_view::go_to(QPointF place) {
    pages();
    const QPoint to = (place * zoom_ / 100).toPoint();
    horizontalScrollBar()->setValue(to.x());
    verticalScrollBar()->setValue(to.y());
}

void page_view::scrollContentsBy(int, int y) {
    viewport()->update();
    if (y != 0 && scrolled)
        scrolled();
}

// End goes to the top of the last page, which on a tall sheet is not the end of the scroll range.
void page_view::keyPressEvent(QKeyEvent* event) {
    if (event->key() == Qt::Key_Home || event->key() == Qt::Key_End)
        show_page(event->key() == Qt::Key_Home ? 0 : pages().count() - 1);
    else
        QAbstractScrollArea::keyPressEvent(event);
}

bool page_view::event(QEvent* event) {
    if (event->type() == QEvent::WindowActivate)  // another printer may have been chosen in another window
        viewport()->update();
    return QAbstractScrollArea::event(event);
}

void page_view::resizeEvent(QResizeEvent*) {
    pages();
    // `pages()` measures only when it builds, so a new size needs its own call.
    measure();
}

void page_view::paintEvent(QPaintEvent* event) {
    pages();
    QPainter painter{viewport()};
    painter.fillRect(event->rect(), look::desk);
    const int first = page();
    for (int page = first; page < pages_->count(); ++page) {
        const QRectF paper = sheet(page);
        // Sheets follow each other downwards, so the rest lie below the area to paint too.
        if (paper.top() > event->rect().bottom())
            break;
        painter.fillRect(paper, Qt::white);
        painter.setPen(QColor{tone::edge});
        // Puts the outline one pixel outside the sheet, where the page's own drawing can't cover
        // it.
        painter.drawRect(paper.toRect().adjusted(-1, -1, 0, 0));
        // The clip, offset and scale of one page must not reach the next one or the rulers, which
        // are placed in viewport pixels.
        painter.save();
        painter.setClipRect(paper);
        painter.translate(paper.topLeft());
        painter.scale(scale(), scale());
        painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        pages_->paint(painter, page);
        painter.restore();
    }
    if (rulers_)
        paint_rulers(painter, sheet(first));
}

void page_view::paint_rulers(QPainter& painter, const QRectF& sheet) {
    const QRect all = viewport()->rect();
    painter.setFont(host::font(7));
    // About 37.8 pixels at a zoom of 100, so each centimetre gets a number; at 25 it is 9.4, and
    // every fifth one does.
    const double centimetre = screen_dpi / 2.54 * zoom_ / 100;
    // A number for every centimetre, or for every fifth or tenth one when they would stand too close, and a mark at
    // each half.
    const int step = centimetre >= 18 ? 1 : centimetre >= 5 ? 5 : 10;
    const auto draw = [&](const QRect& band, double from, double length, bool upright) {
        painter.setClipRect(band);
        painter.fillRect(band, look::header);
        // Marks stand half a step apart: with a step of 5, mark 4 is at 10 centimetres and reads 4
        // / 2 * 5 = 10.
        for (int mark = 0; mark * step * centimetre / 2 <= length; ++mark) {
            const int at = static_cast<int>(std::round(from + mark * step * centimetre / 2));
            const bool whole = mark % 2 == 0;
            const int size = whole ? 7 : 4;
            painter.fillRect(
                upright ? QRect{band.right() - size, at, size, 1} : QRect{at, band.bottom() - size, 1, size},
                look::header_text);
            if (!whole || mark == 0)
                continue;
            painter.setPen(look::header_text);
            const auto text = QString::number(mark / 2 * step);
            upright ? painter.drawText(QRect{0, at - 8, ruler - 8, 16}, Qt::AlignRight | Qt::AlignVCenter, text)
                    : painter.drawText(QRect{at - 12, 0, 24, ruler - 7}, Qt::AlignHCenter | Qt::AlignVCenter, text);
        }
    };
    // Zero is at the corner of the given sheet, so the marks move along as it scrolls.
    draw({ruler, 0, all.width() - ruler, ruler}, sheet.left(), sheet.width(), false);
    draw({0, ruler, ruler, all.height() - ruler}, sheet.top(), sheet.height(), true);
    painter.setClipping(false);
    painter.fillRect(QRect{0, 0, ruler, ruler}, look::header);
    painter.setPen(look::header_line);
    painter.drawLine(ruler - 1, ruler - 1, all.right(), ruler - 1);
    painter.drawLine(ruler - 1, ruler - 1, ruler - 1, all.bottom());
}

}  // namespace host
