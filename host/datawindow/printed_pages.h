#pragma once

#include <set>

#include "host/datawindow/band_painter.h"
#include "host/printing/printers.h"

namespace host {

/// The pages of "1,3,5-12" or "5-", from 1. An empty text means all; none when a part of it names no existing page.
std::set<int> pages_in(const QString& range, int count);

/// The printer that the report goes to; "" = the default one.
QString printer_of(const data_store& report);
/// The paper in that printer; nothing when there is no such printer.
std::optional<paper_size> paper_for(const data_store& report);

/// A data window divided into pages, for the printer and for the preview. As long as it exists, page() and pagecount()
/// in the expressions of the report are answered from it.
class printed_pages final : public pagination {
public:
    printed_pages(data_store& report, const paper_size& paper, double dots_per_inch);
    ~printed_pages();
    printed_pages(const printed_pages&) = delete;
    printed_pages& operator=(const printed_pages&) = delete;

    int count() const override { return static_cast<int>(pages_.size()); }
    /// The size of a page, in dots; of a roll, as long as its content.
    QSizeF size() const { return size_; }
    /// Pages count from 0.
    void paint(QPainter& painter, int page);
    int page_of(long row) const override;
    /// The first and the last row that begin on a page; 0 without rows.
    std::pair<long, long> rows_on(int page) const;

private:
    using strip = band_painter::strip;
    struct page {
        std::vector<strip> strips;
        long first;  ///< the first row that begins there
    };
    void fill(double height);

    band_painter painter_;
    double left_ = 0, top_ = 0, bottom_ = 0, width_ = 0;
    QSizeF size_;
    std::vector<page> pages_;
    const pagination* before_;
    int painting_ = -1;  ///< page
};

}  // namespace host
