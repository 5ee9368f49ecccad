/*
 * Shows the rows of a data window in a scrolling widget with a fixed header and footer, or pages
 * in their place, and turns mouse, wheel and key events into script events and field entry. A
 * change ends in changed(), which posts one event that leads to refresh(); that calls measure(),
 * scrolls to a new current row and lets the entry follow. measure() is the hub: it computes lines
 * and scroll bar ranges for a revision of the owner, and painting, hit testing and scrolling build
 * on them. attach() must come before use, and detach() before the owner goes.
 */
#include "host/datawindow/data_view.h"

#include <QApplication>
#include <QMouseEvent>
#include <QToolTip>
#include <algorithm>
#include <cmath>

#include "host/datawindow/cell_editor.h"
#include "host/datawindow/entry_focus.h"
#include "host/datawindow/look.h"
#include "host/style/font.h"
#include "host/style/style.h"
#include "host/style/units.h"
#include "host/window/focus.h"
#include "host/window/pointer.h"

namespace host {

data_view::data_view() {
    // Qt no longer clears the background with this attribute, so paintEvent() has to fill the
    // whole dirty area itself, even without an owner.
    setAttribute(Qt::WA_OpaquePaintEvent);
    for (auto* bar : {&bar_x_, &bar_y_}) {
        bar->hide();
        bar->setSingleStep(20);
    }
    // The bands move sideways together with the header and footer, so a horizontal scroll repaints
    // the whole widget; a vertical one can shift the pixels of the body, see rows_moved().
    connect(&bar_x_, &QScrollBar::valueChanged, this, [this] {
        if (entry_)
            entry_->place_editor();
        update();
    });
    connect(&bar_y_, &QScrollBar::valueChanged, this, &data_view::rows_moved);
}

data_view::~data_view() = default;

void data_view::attach(data_window& owner, bool bar_x, bool bar_y) {
    // The owner is kept as a plain pointer and must outlive the attachment. The closing changed()
    // posts the first refresh, so nothing is measured yet when this returns.
    owner_ = &owner;
    painter_ = std::make_unique<band_painter>(owner);
    entry_ = std::make_unique<entry_focus>(*this, owner);
    bar_x_allowed_ = bar_x;
    bar_y_allowed_ = bar_y;
    changed();
}

void data_view::detach() {
    // The preview was built on the owner and goes first. From here on a null owner_ is what the
    // event handlers test before they touch entry_ or painter_.
    preview_.reset();
    owner_ = nullptr;
    entry_.reset();
    painter_.reset();
}

void data_view::changed() {
    // waiting_ stays set until refresh() clears it, so three changes in a row post one event. If
    // catch_up() has done the work earlier, the posted event finds the flag cleared and does
    // nothing.
    if (std::exchange(waiting_, true))
        return;
    QCoreApplication::postEvent(this, new QEvent{QEvent::LayoutRequest});
    update();
}

bool data_view::event(QEvent* event) {
    if (event->type() == QEvent::LayoutRequest) {
        if (owner_)
            dispatch([this] { catch_up(); });
        return true;
    }
    // A key that the focused field leaves unaccepted arrives here because Qt passes it to the
    // parent. It is consumed for this widget but left ignored, so that it travels on to the next
    // parent.
    if (event->type() == QEvent::KeyPress && owner_ && entry_->editor().hasFocus()) {
        event->ignore();  // the open field has offered the key to scripts, and has no use for it
        return true;
    }
    // The scripts get the key before QWidget::event(), which would already turn Tab into a change
    // of focus. Without an owner key presses are swallowed, and keyPressEvent() relies on that
    // when it uses entry_.
    if (event->type() == QEvent::KeyPress && (!owner_ || entry_->offer_to_scripts(*static_cast<QKeyEvent*>(event))))
        return true;
    if (event->type() == QEvent::ToolTip && owner_) {
        const auto& help = *static_cast<QHelpEvent*>(event);
        // The pointer position less the offset inside the object gives the object's corner: at
        // (110, 45) with an offset of (10, 5) the rectangle starts at (100, 40). Qt hides the tip
        // when the pointer leaves that rectangle.
        const auto hit = at(help.pos());
        const auto whole = hit.part ? painter_->cut_text(*hit.part, hit.row) : QString{};
        if (!hit.part || whole.isEmpty())
            QToolTip::hideText();
        else  // Qt breaks only formatted texts into lines.
            QToolTip::showText(help.globalPos(), Qt::convertFromPlainText(whole, Qt::WhiteSpaceNormal), this,
                               QRectF{help.pos() - hit.in_object, hit.part->place.size()}.toRect());
        return true;
    }
    return QWidget::event(event);
}

void data_view::catch_up() {
    if (waiting_)
        refresh();
}

void data_view::refresh() {
    // Cleared before the work, so that a change made while refreshing schedules another refresh
    // and isn't lost.
    waiting_ = false;
    if (preview_)
        preview_->viewport()->update();
    measure();
    const long row = owner_->row();
    // The row is scrolled into view when it or the filter revision differs from the last refresh.
    // With {4, 7} stored, another {4, 7} leaves the view where the user has scrolled it, while {5,
    // 7} shows row 7 again.
    const std::pair now{owner_->filter_revision(), row};
    if (now != std::exchange(current_, now) && row > 0)
        show_row(row);
    entry_->follow();
    update();
}

void data_view::set_preview(bool on) {
    if (on == (preview_ != nullptr))
        return;
    // The field is closed before the pages cover the rows. The view must be attached here, as
    // entry_ and owner_ are used without a test.
    entry_->editor().close();
    preview_.reset();
    if (on) {
        preview_ = std::make_unique<page_view>(*owner_, this);
        preview_->setGeometry(inner());
        preview_->scrolled = [this] {
            dispatch([this] { owner_->scrollvertical(y_to_units(static_cast<int>(preview_->place().y()))); });
        };
        preview_->show();
    }
    update();
}

QPointF data_view::place() const {
    return preview_ ? preview_->place() : QPointF{QPoint{bar_x_.value(), bar_y_.value()}};
}

void data_view::scroll_to(QPointF place) {
    if (preview_)
        return preview_->go_to(place);
    // The bars clamp a value to their range, so the ranges must be up to date first: with an
    // outdated maximum of 300, a place of 500 would end at 300.
    measure();
    bar_x_.setValue(static_cast<int>(place.x()));
    bar_y_.setValue(static_cast<int>(place.y()));
}

void data_view::measure() {
    // Does nothing while the revision is the one last measured. Whatever else affects the result,
    // such as the widget's size or an opened node, must set measured_ to 0 to force a new
    // computation.
    if (measured_ == owner_->revision())
        return;
    // Stored before the bars are touched: their signals run rows_moved(), and a measure() reached
    // from inside this one returns at once.
    measured_ = owner_->revision();
    const auto& layout = painter_->measured();
    lines_.arrange(*owner_, layout.across);

    const long rows = owner_->row_count();
    const bool other_rows = std::exchange(filter_revision_, owner_->filter_revision()) != owner_->filter_revision();
    // Must be decided before the ranges below change, as it asks whether the bar stood at its old
    // end. With 40 rows before, 41 now and the bar at 300 of 300, the list follows the new row;
    // two more rows at once don't count as filling.
    const bool at_end = !other_rows && bar_y_.value() == bar_y_.maximum() && rows == rows_before_ + 1;
    rows_before_ = rows;

    const QRect inside = inner();
    double high = lines_.count() * layout.height(band::detail) + layout.height(band::summary);
    if (layout.composite) {
        std::vector<band_painter::strip> strips;
        high = painter_->lay_out(strips, {}, layout.width);
    }
    // In a composite layout the header and footer are strips that scroll with the rest, so no
    // height is set aside for them.
    const int fixed =
        layout.composite ? 0 : static_cast<int>(layout.height(band::header) + layout.height(band::footer));
    const int thick = bar_y_.sizeHint().width();
    // The vertical bar is decided first, because its thickness narrows the room for the other.
    // Inside 400 x 300 with 50 fixed, a bar of 16 and content of 390 x 260: 260 > 250 needs the
    // vertical bar, then 390 > 384 needs the horizontal one, leaving a room of 384 x 234.
    const bool needs_y = bar_y_allowed_ && high > inside.height() - fixed;
    const bool needs_x = bar_x_allowed_ && layout.width > inside.width() - (needs_y ? thick : 0);
    const int room_x = inside.width() - (needs_y ? thick : 0), room_y = inside.height() - fixed - (needs_x ? thick : 0);

    // QRect::bottom() is the last pixel inside, hence the + 1: with a top of 1 and a height of 98
    // the bottom is 98, and a bar of 16 covers 83 to 98.
    bar_x_.setGeometry(inside.left(), inside.bottom() + 1 - thick, room_x, thick);
    bar_y_.setGeometry(inside.right() + 1 - thick, inside.top(), thick, inside.height() - (needs_x ? thick : 0));
    bar_x_.setVisible(needs_x);
    bar_y_.setVisible(needs_y);
    bar_x_.setPageStep(std::max(1, room_x));
    bar_y_.setPageStep(std::max(1, room_y));
    // One notch of the wheel is three steps: whole rows, but no more than are visible.
    bar_y_.setSingleStep(std::max(1, std::min(line_height(), room_y / 3)));
    // The range is also set for hidden bars: a row that a script makes current can then still be scrolled into view.
    bar_x_.setRange(0, std::max(0, static_cast<int>(layout.width) - room_x));
    bar_y_.setRange(0, std::max(0, static_cast<int>(high) - room_y));
    // A list that is being filled shows its new last row, a list with other rows its first one.
    if (at_end)
        bar_y_.setValue(bar_y_.maximum());
    else if (other_rows && !owner_->row_chosen())
        bar_y_.setValue(0);
}

QRect data_view::inner() const {
    const int edge = owner_->borderstyle() == border_style::none ? 0 : 1;
    return rect().adjusted(edge, edge, -edge, -edge);
}

QRect data_view::body() const {
    const auto& layout = painter_->measured();
    // isVisibleTo() tells whether measure() has switched a bar on even while the view itself is
    // hidden; isVisible() would then be false and the body too large.
    QRect inside = inner().adjusted(0, 0, bar_y_.isVisibleTo(this) ? -bar_y_.width() : 0,
                                    bar_x_.isVisibleTo(this) ? -bar_x_.height() : 0);
    if (!layout.composite)
        inside.adjust(0, static_cast<int>(layout.height(band::header)), 0,
                      -static_cast<int>(layout.height(band::footer)));
    return inside;
}

void data_view::rows_moved(int to) {
    // The shift is the old value less the new one: from 100 to 140 it is -40, and the pixels move
    // up by 40. top_ is updated in both branches below, so the next shift starts from the right
    // value.
    const int by = std::exchange(top_, to) - to;
    if (entry_)
        entry_->place_editor();
    // Rows that stay visible are moved, not painted again.
    if (owner_ && measured_ == owner_->revision())
        scroll(0, by, body());
    else
        update();
}

const row_lines& data_view::lines() {
    // Measured first, so that a caller doesn't get lines of an older revision.
    measure();
    return lines_;
}

int data_view::line_height() const {
    // At least 1, because page(), rows_seen() and others divide by it even when the detail band
    // has no height.
    return std::max(1, static_cast<int>(painter_->measured().height(band::detail)));
}

long data_view::page() const {
    // One line less than fits, so that a line stays in sight as a guide: 234 pixels with lines of
    // 20 hold 11 whole lines, and the page is 10. It is 1 at the least, or PageDown would stand
    // still.
    return std::max(1, bar_y_.pageStep() / line_height() - 1);
}

void data_view::show_row(long row) {
    if (preview_)
        return preview_->show_page(preview_->pages().page_of(row));
    measure();
    const long line = lines_.line(row);
    // A row inside a closed node has no line, and the view stays where it is.
    if (line < 0)
        return;
    // The view moves no farther than needed: from 0, a row at 300 with a height of 20 and a room
    // of 234 gives 86, which puts the row at the bottom. For a row taller than the room the
    // smaller value is its top, so its beginning is shown.
    const int high = line_height(), top = static_cast<int>(line) * high, room = bar_y_.pageStep();
    if (top < bar_y_.value())
        bar_y_.setValue(top);
    else if (top + high > bar_y_.value() + room)
        bar_y_.setValue(std::min(top, top + high - room));
}

bool data_view::sees(long row) {
    // A waiting refresh may still scroll to the current row, which would make the answer wrong a
    // moment later.
    catch_up();
    measure();
    if (preview_ || painter_->measured().composite)
        return true;
    const long line = lines_.line(row), top = line * line_height() - bar_y_.value();
    return line >= 0 && top < bar_y_.pageStep() && top + line_height() > 0;
}

std::pair<long, long> data_view::rows_seen() {
    if (preview_)
        return preview_->pages().rows_on(preview_->page());
    measure();
    const int high = line_height();
    long first = bar_y_.value() / high;
    // The end is rounded up to take in a partly visible line: for 30 + 234 pixels and lines of 20,
    // 283 / 20 is 14 and the last line is 13. Nodes have no row, so the loops below skip them at
    // both ends.
    long last = std::min(lines_.count(), (bar_y_.value() + bar_y_.pageStep() + high - 1L) / high) - 1;
    while (first <= last && lines_.is_node(first)) ++first;
    while (first <= last && lines_.is_node(last)) --last;
    // Reached with an empty list, and also when nothing but nodes is visible.
    if (first > last)
        return {0, 0};
    // A line holds across() rows side by side and row() gives its first. With 3 across, a last
    // line starting at row 10 would end at 12, so the result is cut to the row count.
    return {lines_.row(first), std::min(lines_.row(last) + lines_.across() - 1, owner_->row_count())};
}

QPointF data_view::corner(band of) const {
    const QRect rows = body();
    // Every band takes the horizontal scroll, but the vertical one goes into the detail and
    // summary corners alone; header and footer keep their height in the view.
    const double left = rows.left() - bar_x_.value(), top = rows.top() - bar_y_.value();
    switch (of) {
        case band::header:
            return {left, double(inner().top())};
        case band::summary:
            return {left, top + lines_.count() * painter_->measured().height(band::detail)};
        case band::footer:
            return {left, rows.bottom() + 1.0};
        default:
            return {left, top};
    }
}

data_view::spot data_view::at(QPoint place) {
    if (preview_)
        return {};
    measure();
    const auto& layout = painter_->measured();
    spot result;
    // Notes the band even when no part is hit, so that a click on its empty space is still
    // reported for it. in_band is measured from the band's corner.
    const auto look = [&](band band, long row, QPointF in_band) {
        result.band = band;
        result.part = painter_->hit(band, row, in_band);
        if (result.part)
            result.in_object = in_band - result.part->place.topLeft();
    };
    const QPointF here = place - corner(band::detail);
    if (layout.composite) {
        std::vector<band_painter::strip> strips;
        painter_->lay_out(strips, {}, layout.width);
        // The strips are laid out from the origin, so they are compared with the scrolled
        // position. Strips of other painters are passed over, and since the loop runs on, the last
        // strip that holds the point decides on band and part.
        for (const auto& strip : strips)
            if (strip.painter == painter_.get() && strip.area.contains(here)) {
                if (strip.only)
                    result.part = strip.only;
                else
                    look(strip.band, strip.row, {here.x(), here.y() - strip.area.top()});
                result.band = strip.band;
                if (strip.band == band::detail && owner_->row_count() > 0)
                    result.row = strip.row;
            }
        return result;
    }
    // Header and footer are painted and searched as of row 1, yet the row of the result stays 0,
    // as the place belongs to no row.
    if (const QRect rows = body(); place.y() < rows.top() || place.y() > rows.bottom()) {
        const auto outside = place.y() < rows.top() ? band::header : band::footer;
        look(outside, 1, place - corner(outside));
        return result;
    }
    const double high = layout.height(band::detail);
    // A detail band without height would divide by zero; the place then counts as below the last
    // line, where the summary is looked for.
    const long line = high > 0 ? static_cast<long>(here.y() / high) : lines_.count();
    if (line >= lines_.count()) {
        if (const QPointF below = place - corner(band::summary); below.y() < layout.height(band::summary))
            look(band::summary, 1, below);
        return result;
    }
    if (lines_.is_node(line)) {
        result.node = line;
        return result;
    }
    const long first = lines_.row(line);
    look(band::detail, first, {here.x(), here.y() - line * high});
    // Between two parts the row is that of the rightmost column that starts at or before the
    // pointer. With columns at 0, 100 and 200, an x of 150 gives side 1, so a line starting at row
    // 7 means row 8, or 0 if there are only 7 rows.
    int side = result.part ? result.part->across : 0;
    if (!result.part)
        for (const auto& part : layout.parts)
            if (part.band == band::detail && part.place.left() <= here.x())
                side = std::max(side, part.across);
    result.row = first + side <= owner_->row_count() ? first + side : 0;
    return result;
}

dwobject data_view::object_at(const spot& hit) {
    dwobject object;
    // Nodes, gaps and the preview have no band of their own and are reported as detail, with empty
    // name and type.
    object.band = hit.band == band::header    ? u"header"_s
                  : hit.band == band::summary ? u"summary"_s
                  : hit.band == band::footer  ? u"footer"_s
                                              : u"detail"_s;
    if (hit.part) {
        object.name = hit.part->name;
        object.type = hit.part->object->keyword;
    }
    return object;
}

void data_view::show_field(const band_layout::part& part, long row) {
    const auto bring = [](QScrollBar& bar, double from, double to) {
        // The smallest scroll value that shows the end. For a field from 150 to 260, a page of 200
        // and a value of 0 it is 60, which is taken. From 100 to 400 it is 200, but the beginning
        // at 100 limits it, so a field that is too long shows its start.
        const int last = static_cast<int>(std::ceil(to)) - bar.pageStep();
        bar.setValue(std::min(static_cast<int>(from), std::max(bar.value(), last)));
    };
    constexpr int beside = 12;
    const double top = lines_.line(row) * painter_->measured().height(band::detail);
    bring(bar_x_, part.place.left() - beside, part.place.right() + beside);
    bring(bar_y_, top + part.place.top(), top + part.place.bottom());
}

QRectF data_view::place_of(const band_layout::part& part, long row) const {
    // Lines are counted from the unscrolled first row; corner() adds the scrolling, so the result
    // is in coordinates of the widget.
    const double top = lines_.line(row) * painter_->measured().height(band::detail);
    return part.place.translated(corner(band::detail) + QPointF{0, top});
}

bool data_view::repeats_click(QPoint place) {
    constexpr int slip = 20;  // farther away, the first click was for something that lay over the list
    return clicked_ && (place - clicked_->place).manhattanLength() <= slip &&
           owner_->identity(at(clicked_->place).row) == clicked_->row;
}

bool data_view::press(QPoint place, Qt::MouseButton button, bool twice) {
    bool go_on = false;
    if (button != Qt::LeftButton && button != Qt::RightButton)
        return go_on;
    dispatch([&] {
        // Brings the lines up to date before the hit test, so that the click isn't matched against
        // an outdated layout.
        refresh();
        if (twice) {
            if (!repeats_click(place))
                return;
            // The second click is treated as if it lay exactly on the first, so a slip of the hand
            // can't name another row.
            place = clicked_->place;
        }
        const auto hit = at(place);
        const auto object = object_at(hit);
        // The scripts may change the layout, and `hit.part` with it: everything is read from it before.
        const int column = hit.part ? hit.part->column : 0;
        const bool locked = hit.part && painter_->locked(*hit.part, hit.row);
        // hit.row is a position that the script may shift; the field is entered further down by
        // this id, taken beforehand.
        const long record = owner_->row_id(hit.row);
        // Stored before the script runs: if that sorts or replaces the rows, another identity lies
        // at this place and repeats_click() rejects the second click.
        clicked_ = {place, owner_->identity(hit.row)};
        const int x = x_to_units(place.x()), y = y_to_units(place.y());
        auto& raised = button == Qt::RightButton ? owner_->rbuttondown
                       : twice                   ? owner_->doubleclicked
                                                 : owner_->clicked;
        const long answer = raised(x, y, hit.row, object);
        if (!owner_->alive())
            return;
        refresh();
        // The right button opens a field for its context menu, and does nothing else.
        const bool for_menu = button == Qt::RightButton;
        // An answer of 1 from the script ends the handling here. go_on is still false, so the
        // editor doesn't get the press either.
        if (answer == 1 || (for_menu && !entry_->takes_text(column, hit.row)))
            return;
        // The second click of a double click must not close the node that the first one has opened.
        if (!twice && hit.node >= 0 && hit.node < lines_.count() && lines_.is_node(hit.node)) {
            lines_.toggle(hit.node);
            // The revision alone wouldn't make measure() run again, but the number of lines, and
            // with it the range of the vertical bar, has changed.
            measured_ = 0;
            measure();
            update();
            return;
        }
        // A press on the field that is already open skips all this: nothing has to be accepted or
        // entered, and the editor handles the press itself.
        if (!twice && !entry_->editor().is_under(place)) {
            if (!owner_->accept_aloud() || !owner_->alive())
                return;
            for_menu ? entry_->reach(record, column) : entry_->enter(record, column, hit.in_object);
            if (owner_->alive())
                entry_->editor().select_figure();
            // Text typed after a click on a locked field was meant for that field: the open one must not take it.
            if (owner_->alive() && locked)
                focus::take_away(owner_->holder());
        }
        go_on = owner_->alive();
    });
    return go_on;
}

QString data_view::read_problem() const {
    // Callers test the result with isNull(). Rows that are still there win over the message, and a
    // null owner_ gives a null text, so a text also proves that there is an owner.
    if (!owner_ || !owner_->read_failed() || owner_->row_count() > 0)
        return {};
    const auto* why = owner_->read_fault() == data_store::fault::connection_lost ? "与服务器的连接中断，未能读取资料。"
                                                                                 : "服务器报告错误，未能读取资料。";
    return QString{why} + (isEnabled() ? "\n点击这里重新读取" : "");
}

bool data_view::read_again() {
    // Asked beforehand, because reading again may itself remove the problem that the result
    // reports.
    const bool needed = !read_problem().isNull();
    if (needed)
        dispatch([this] { owner_->retrieve_again(); });
    return needed;
}

// Events of Qt

void data_view::keyPressEvent(QKeyEvent* event) {
    if (preview_)
        preview_->keyPressEvent(event);
    else if (!entry_->press(*event))
        QWidget::keyPressEvent(event);
}

bool data_view::focusNextPrevChild(bool next) {
    return owner_ ? entry_->move_on(next) : leave(next);
}

void data_view::focusInEvent(QFocusEvent* event) {
    QWidget::focusInEvent(event);
    // With the mouse, press() picks the field from the place of the click, so the entry isn't told
    // here.
    if (owner_ && event->reason() != Qt::MouseFocusReason)
        entry_->control_entered();
}

void data_view::mousePressEvent(QMouseEvent* event) {
    const auto place = event->position().toPoint();
    const bool reads = event->button() == Qt::LeftButton && !read_problem().isNull() && body().contains(place);
    if (reads) {
        // Forgets the click, so that the second one of a double click on the message isn't applied
        // to a row that has just been read.
        clicked_.reset();
        read_again();
    }
    // press() may have opened a field under the pointer. That field didn't get the press from Qt,
    // so it is handed on, and the moves that follow go to it while the left button is down.
    drags_in_field_ = !reads && owner_ && press(place, event->button(), false) && entry_->editor().is_under(place);
    if (drags_in_field_)
        entry_->editor().take_drag(*event);
}

void data_view::mouseDoubleClickEvent(QMouseEvent* event) {
    if (owner_)
        press(event->position().toPoint(), event->button(), true);
}

void data_view::contextMenuEvent(QContextMenuEvent* event) {
    // The press has opened the field, but Qt chose the widget for the context menu before that.
    auto* field = owner_ ? &entry_->editor() : nullptr;
    if (!field || !field->is_under(event->pos()))
        return event->ignore();
    // The position is converted to the field's own coordinates, while the global one stays as it
    // is.
    QContextMenuEvent there{event->reason(), field->mapFromParent(event->pos()), event->globalPos(),
                            event->modifiers()};
    QCoreApplication::sendEvent(field, &there);
}

void data_view::mouseMoveEvent(QMouseEvent* event) {
    if (!owner_)
        return;
    if (drags_in_field_ && event->buttons() & Qt::LeftButton)
        return entry_->editor().take_drag(*event);
    const auto place = event->position().toPoint();
    const auto hit = at(place);
    // Over the message of a failed read the hand shows that it can be clicked, and the move isn't
    // reported to the scripts.
    if (!read_problem().isNull() && body().contains(place))
        return setCursor(Qt::PointingHandCursor);
    const auto shape = pointer(hit.part   ? painter_->pointer(*hit.part, hit.row)
                               : preview_ ? owner_->property(u"datawindow.pointer"_s)
                                          : QString{});
    if (shape)
        setCursor(*shape);
    else
        unsetCursor();
    dispatch([&] { owner_->kdr_dwnmousemove(x_to_units(place.x()), y_to_units(place.y()), hit.row, object_at(hit)); });
}

void data_view::wheelEvent(QWheelEvent* event) {
    // A wheel event that the preview doesn't use would scroll the hidden rows below it.
    if (preview_)
        return event->ignore();
    const QPoint turn = event->pixelDelta().isNull() ? event->angleDelta() : event->pixelDelta();
    const bool across = std::abs(turn.x()) > std::abs(turn.y());
    auto& bar = across ? bar_x_ : bar_y_;
    // Tests the range and not the visibility, since a hidden bar can have a range too. With
    // nothing to scroll, the event is left to the parent.
    if (bar.maximum() == 0)
        return event->ignore();
    const int by = across ? turn.x() : turn.y();
    // A notch is 120 units of angle: with a step of 20 it moves 120 * 3 * 20 / 120 = 60 pixels.
    // Pixel deltas, as from touchpads, are applied unchanged.
    bar.setValue(bar.value() - (event->pixelDelta().isNull() ? by * 3 * bar.singleStep() / 120 : by));
    event->accept();
}

void data_view::resizeEvent(QResizeEvent*) {
    // The size isn't part of the owner's revision, so the old measurement has to be dropped by
    // hand.
    measured_ = 0;
    if (preview_)
        preview_->setGeometry(inner());
    if (owner_)
        changed();
}

void data_view::paintEvent(QPaintEvent* event) {
    QPainter painter{this};
    if (!owner_) {
        painter.fillRect(event->rect(), Qt::white);
        return;
    }
    measure();
    const auto& layout = painter_->measured();
    // These values are set anew for each painting, because focus, the active window and the
    // enabled state can change without a new revision.
    painter_->focused = entry_->is_here() && isActiveWindow();
    painter_->editable = isEnabled() && !layout.read_only;
    if (!bar_x_allowed_)
        painter_->seen = bar_x_.value() + body().width();
    painter.fillRect(event->rect(), layout.paper);
    paint_bands(painter, event->rect());
    if (owner_->borderstyle() != border_style::none)
        draw_edge(painter, rect(), QColor{tone::edge}, 0);
}

void data_view::paint_bands(QPainter& painter, const QRect& dirty) {
    const auto& layout = painter_->measured();
    const QRect rows = body();
    // Bands fill the view even when the layout is narrower: 400 for a body of 400 and a layout of
    // 300.
    const double width = std::max<double>(rows.width(), layout.width);
    const QString fault = read_problem();
    if (!fault.isNull()) {
        painter.setFont(host::font(look::text_size));
        painter.setPen(look::header_text);
        painter.drawText(rows, Qt::AlignCenter | Qt::TextWordWrap, fault);
    } else if (layout.composite) {
        std::vector<band_painter::strip> strips;
        painter_->lay_out(strips, corner(band::detail), layout.width);
        for (const auto& strip : strips)
            if (strip.area.toAlignedRect().adjusted(-1, -1, 1, 1).intersects(dirty))
                painter_->paint(painter, strip);
    } else if (rows.intersects(dirty)) {
        painter.save();
        // Lines that are partly scrolled out reach beyond the body; without the clip they would
        // paint over header and footer.
        painter.setClipRect(rows & dirty);
        paint_rows(painter, rows & dirty, width);
        paint_focus(painter);
        painter.restore();
    }
    if (layout.composite)
        return;
    if (dirty.top() < rows.top())
        painter_->paint(painter, band::header, 1, corner(band::header), width);
    // After a failed read the totals would be wrong.
    if (!fault.isNull() || dirty.bottom() <= rows.bottom() || layout.height(band::footer) == 0)
        return;
    painter_->paint(painter, band::footer, 1, corner(band::footer), width);
    if (layout.list)
        painter.fillRect(rows.left(), rows.bottom() + 1, rows.width(), 1, look::header_line);
}

void data_view::paint_rows(QPainter& painter, const QRect& dirty, double width) {
    const auto& layout = painter_->measured();
    const double high = layout.height(band::detail);
    const QPointF top = corner(band::detail), below = corner(band::summary);
    const long first = high > 0 ? std::max(0L, static_cast<long>((dirty.top() - top.y()) / high)) : lines_.count();
    for (long line = first; line < lines_.count() && top.y() + line * high <= dirty.bottom(); ++line) {
        const QPointF at = top + QPointF{0, line * high};
        if (lines_.is_node(line))
            paint_node(painter, line, QRectF{at, QSizeF{width, high}});
        else
            painter_->paint(painter, band::detail, lines_.row(line), at, width);
    }
    if (layout.height(band::summary) > 0 && below.y() <= dirty.bottom())
        painter_->paint(painter, band::summary, 1, below, width);
}

void data_view::paint_focus(QPainter& painter) {
    // The frame lies one pixel outside the editor, which covers its own area. A refused entry
    // decides the colour before the focus does. Without an open editor, a current field with
    // buttons gets the frame, except in a list.
    if (const auto& editor = entry_->editor(); editor.is_open())
        draw_edge(painter, editor.geometry().adjusted(-1, -1, 1, 1),
                  editor.refused()    ? look::refused
                  : editor.hasFocus() ? QColor{tone::accent}
                                      : QColor{tone::edge},
                  2);
    else if (const auto* part = entry_->field(owner_->column(), owner_->row());
             part && part->has_buttons() && !painter_->measured().list && hasFocus())
        draw_edge(painter, place_of(*part, owner_->row()).toRect(), QColor{tone::accent}, 2);
}

void data_view::paint_node(QPainter& painter, long line, const QRectF& area) {
    painter.fillRect(area, look::header);
    painter.fillRect(QRectF{area.left(), area.bottom() - 1, area.width(), 1}, look::row_line);
    const QRect arrow{static_cast<int>(area.left()) + 4, static_cast<int>(area.top()), 16,
                      static_cast<int>(area.height())};
    if (lines_.is_open(line)) {
        draw_arrow(painter, arrow, look::header_text);
    } else {
        painter.save();
        // The origin is moved to the centre of the arrow first, so that the quarter turn leaves it
        // in place; the 16 pixel square is therefore drawn around zero.
        painter.translate(arrow.center());
        painter.rotate(-90);
        draw_arrow(painter, QRect{-8, -8, 16, 16}, look::header_text);
        painter.restore();
    }
    painter.setFont(host::font(look::text_size, 700));
    painter.setPen(look::header_text);
    // The text starts at 24: a margin of 4, the arrow of 16 and a gap of 4.
    draw_text(painter, area.toRect().adjusted(24, 0, -4, 0), lines_.node(line), Qt::AlignLeft | Qt::AlignVCenter,
              false);
}

}  // namespace host
