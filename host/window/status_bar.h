#pragma once

#include <QRect>
#include <vector>

#include "host/window/control.h"

namespace host {

/// The bar of texts at the bottom of a frame. It docks itself there over the full width, whatever place it is given;
/// `height` tells what it takes. Parts count from 0.
class status_bar : public control {
public:
    status_bar(container& parent, const design& placed);

    /// The right edge of each part in pixels, -1 = to the end of the bar. Returns false and changes nothing when there
    /// are none.
    bool set_parts(const std::vector<int>& edges);
    const std::vector<int>& parts() const;
    /// False for a part that does not exist.
    bool set_part_text(int part, const QString& text);
    QString part_text(int part) const;
    /// Widths of the lines above the parts and between them.
    static constexpr int border = 1, separator = 1;
    /// In pixels of the bar; empty for a part that does not exist.
    QRect part_rectangle(int part) const;
    /// One text over the whole bar, part 255, in place of the parts.
    void set_simple(bool on);
    void set_minimum_height(int pixels);

protected:
    void arrange() override;

private:
    class bar;
    bar& shown() const;
};

}  // namespace host
