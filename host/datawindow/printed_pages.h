#pragma once

#include "host/datawindow/band_painter.h"
#include "host/system/printers.h"

namespace host {

/// A data window set out on paper: for the printer and for the preview.
class printed_pages {
public:
    printed_pages(data_store& report, const paper_size& paper, double dots_per_inch);

    int count() const { return static_cast<int>(pages_.size()); }
    /// Of one page, in dots; of a roll, as long as it is printed.
    QSizeF size() const { return size_; }
    /// Pages count from 0.
    void paint(QPainter& painter, int page);
    int page_of(long row) const;

private:
    using strip = band_painter::strip;
    void fill(double height);

    band_painter painter_;
    double left_ = 0, top_ = 0, bottom_ = 0, width_ = 0;
    QSizeF size_;
    std::vector<std::vector<strip>> pages_;
};

}  // namespace host
