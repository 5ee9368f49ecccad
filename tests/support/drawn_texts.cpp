/*
 * Puts the recorded texts back into reading order and tells QPainter the size and resolution of
 * the paper.
 */
#include "tests/support/drawn_texts.h"

#include <algorithm>

QStringList drawn_texts::lines() const {
    auto sorted = texts();
    std::ranges::stable_sort(sorted, {},
                             [](const text& one) { return std::pair{one.place.bottom(), one.place.left()}; });
    QStringList lines;
    const text* last = nullptr;
    for (const auto& one : sorted) {
        // A text opens a new line only if it lies more than 1 lower than the one before: bottoms
        // of 100, 100.5 and 102 give two lines, the first with two texts.
        if (!last || one.place.bottom() > last->place.bottom() + 1)
            lines += one.text;
        else
            lines.last() += ' ' + one.text;
        last = &one;
    }
    return lines;
}

int drawn_texts::metric(PaintDeviceMetric metric) const {
    switch (metric) {
        case PdmWidth:
            return size_.width();
        case PdmHeight:
            return size_.height();
        case PdmDpiX:
        case PdmDpiY:
        case PdmPhysicalDpiX:
        case PdmPhysicalDpiY:
            return dots_per_inch_;
        case PdmDevicePixelRatioScaled:
            return static_cast<int>(devicePixelRatioFScale());
        default:
            return 1;
    }
}
