/*
 * Shows the sheets of a frame window in a scroll area, with the active one in front. Activating a
 * sheet hides the others and puts it last in a list by recent use, from which a closed sheet's
 * successor is taken. Whenever the client area is arranged, the sheets that are shown are fitted
 * to it again, and the scrolled page takes the size of the active one.
 */
#include "host/window/frame.h"

#include <QApplication>
#include <QScrollArea>
#include <QScrollBar>

#include "host/style/units.h"
#include "host/window/focus.h"
#include "host/window/window_parts.h"

namespace host {

mdi_client::mdi_client(container& parent)
    : control{parent, control_type::mdi_client, new QScrollArea, {.backcolor = 268435456}} {
    area().setFrameShape(QFrame::NoFrame);
    area().setWidget(new QWidget);
    QObject::connect(qApp, &QApplication::focusChanged, &area(), [this](QWidget*, QWidget* now) {
        if (now && area().widget()->isAncestorOf(now))
            scroll_to(*now);
    });
}

void mdi_client::scroll_to(const QWidget& part) const {
    const QPoint start = part.mapTo(area().widget(), QPoint{});
    // Never sideways: the page would slide away under the mouse.
    const int x = area().horizontalScrollBar()->value(), room = area().viewport()->height();
    // The lower edge is brought into view first and the upper one second, so the top wins. In a
    // viewport 300 high at scroll 0, a part at 500 with height 100 scrolls to 600 - 300 + 8 = 308,
    // where its top shows as well.
    area().ensureVisible(x, start.y() + (part.height() > room ? 0 : part.height()), 0, 8);
    area().ensureVisible(x, start.y(), 0, 8);
}

QScrollArea& mdi_client::area() const {
    return static_cast<QScrollArea&>(*widget());
}

void mdi_client::arrange() {
    control::arrange();
    static_cast<frame_window&>(holder()).fit_sheets();
}

frame_window::frame_window(const window_design& values)
    : window{window_design{.windowtype = window_type::frame}.with(values)},
      client_{std::make_unique<mdi_client>(*this)} {}

std::vector<window*> frame_window::sheets() const {
    std::vector<window*> open;
    for (const auto& other : open_windows::all())
        if (other.open->parts().sheet && other.open->parts().frame == this)
            open.push_back(other.open.get());
    return open;
}

void frame_window::step(bool forward) {
    const auto open = sheets();
    const auto here = std::find(open.begin(), open.end(), active_.get());
    if (here == open.end())
        return;
    const auto next = static_cast<std::size_t>(here - open.begin()) + (forward ? 1 : open.size() - 1);
    open[next % open.size()]->set_focus();
}

// Erasing before appending keeps each sheet in the list once. Scripts run in deactivate may
// activate another sheet, hence the second look at active_ before activate.
void frame_window::activate_sheet(window& sheet) {
    const auto before = active_;
    if (before.get() == &sheet)
        return;
    active_ = sheet;
    std::erase(recent_, active_);
    recent_.push_back(active_);
    auto& area = client_->area();
    // The scroll range follows the size of this page, so it has to match the sheet in front.
    area.widget()->resize(sheet.widget()->size());
    // The sheet is shown from its top, however far the one before was scrolled.
    for (auto* bar : {area.horizontalScrollBar(), area.verticalScrollBar()}) bar->setValue(0);
    sheet.widget()->show();
    sheet.widget()->raise();
    if (before)
        before->deactivate();
    if (active_.get() == &sheet)
        sheet.activate();
    // The events may have activated another sheet.
    for (const auto& other : std::vector{recent_})
        if (other && !(other == active_))
            open_windows::hide(*other);
}

// Closing a sheet in the background changes nothing in front. While the frame itself closes, no
// other sheet is brought forward.
void frame_window::sheet_closed() {
    std::erase_if(recent_, [](const auto& sheet) { return !sheet; });
    if (!active_ && !recent_.empty() && !parts().closing)
        recent_.back()->set_focus();
}

// A scroll bar for one direction takes room from the other. With a design of 3000 by 2600, the
// height counts as 2200; in a client area of 4000 by 1800 the sheet becomes 2200 high, and 4000
// less the bar wide.
QSize frame_window::room_for(window& sheet) const {
    constexpr int usual_height = 2200;
    const auto& drawn = sheet.parts().values;
    const int narrowest = drawn.width.value_or(0), lowest = std::min(drawn.height.value_or(0), usual_height);
    const int width = client_->width(), height = client_->height();
    const int bar = client_->area().verticalScrollBar()->sizeHint().width();
    return {std::max(narrowest, width - (height < lowest ? x_to_units(bar) : 0)),
            std::max(lowest, height - (width < narrowest ? y_to_units(bar) : 0))};
}

void frame_window::fit_sheets() {
    for (auto* sheet : sheets())
        if (sheet->parts().shown) {
            const auto room = room_for(*sheet);
            sheet->set_size(room.width(), room.height());
        }
    if (active_)
        client_->area().widget()->resize(active_->widget()->size());
}

}  // namespace host
