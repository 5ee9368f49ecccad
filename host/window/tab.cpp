/*
 * Draws a row or column of labels and shows the page that belongs to the selected one. A click or
 * an arrow key in the strip leads to select_tab, which asks selectionchanging, moves selected_ and
 * lets the two pages concerned set their own visibility. The strip reads pages, selection and side
 * from its tab whenever it paints or tests a point, so a change there needs just an update().
 * Pages add themselves to the tab when constructed and take themselves out when destroyed, and
 * fit_pages gives them a common place. Page numbers count from 1, with 0 for no label, while
 * pages_ counts from 0.
 */
#include "host/window/tab.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>

#include "host/style/font.h"
#include "host/style/style.h"
#include "host/system/pictures.h"
#include "host/window/focus.h"

namespace host {
namespace {

// left_width also holds for labels on the right, and top_height for labels at the bottom.
constexpr int left_width = 101, top_height = 24, picture_side = 16;  // pixels

bool upright(tab_side side) {
    return side == tab_side::left || side == tab_side::right;
}

}  // namespace

/// Paints the labels and takes clicks and arrow keys.
class tab::strip : public QWidget {
public:
    // Set in the body of the tab's constructor, since the strip is made before the tab is
    // complete; painting and hit tests use it unchecked.
    tab* owner = nullptr;
    void over(int index) {
        // Repaints only when the label has changed, so moves within one label cost no painting.
        if (std::exchange(hover_, index) != index)
            update();
    }

protected:
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override { over(label_at(event->position().toPoint())); }
    void leaveEvent(QEvent*) override { over(0); }
    void keyPressEvent(QKeyEvent* event) override;

private:
    /// The place of each label, by page; empty for hidden ones.
    std::vector<QRect> labels() const;
    int label_at(QPoint at) const;
    int hover_ = 0;
};

std::vector<QRect> tab::strip::labels() const {
    const auto& pages = owner->pages_;
    // One place for each page, so that an index fits both vectors. Hidden pages keep a null
    // rectangle, which contains no point and is skipped in painting.
    std::vector<QRect> places(pages.size());
    const auto shown = std::count_if(pages.begin(), pages.end(), [](const auto* page) { return page->visible(); });
    // Both layouts below divide by something that is 0 when no page is visible.
    if (shown == 0)
        return places;
    if (upright(owner->side_)) {
        const int x = owner->side_ == tab_side::left ? 0 : width() - left_width;
        // Labels are 38 pixels high until the room gets short: with a height of 200, four pages
        // get 38 each, and six get (200 - 8) / 6 = 32.
        const int height = std::min<int>(38, (this->height() - 8) / static_cast<int>(shown));
        int y = 4;
        for (std::size_t i = 0; i < pages.size(); ++i)
            if (pages[i]->visible()) {
                places[i] = QRect{x, y, left_width, height};
                y += height;
            }
        return places;
    }
    auto bold = font();
    // Widths are measured in bold even for labels drawn plain, so the labels don't shift when a
    // bold selection moves.
    bold.setBold(true);
    const QFontMetrics metrics{bold};
    const auto width_of = [&](const tab_page& page) {
        return metrics.horizontalAdvance(page.text().trimmed()) + 28 + (page.picturename_.isEmpty() ? 0 : picture_side);
    };
    const int y = owner->side_ == tab_side::top ? 0 : height() - top_height;
    int x = 4, wanted = 0;
    for (const auto* page : pages)
        if (page->visible())
            wanted += width_of(*page);
    // Shrinks labels to the room but never widens them. With a width of 308 and 400 wanted, the
    // factor is 300 / 400 = 0.75, and a label of 100 pixels gets 75. The cast below rounds down,
    // so the sum stays within the room.
    const double squeeze = std::min(1.0, (width() - 8.0) / wanted);
    for (std::size_t i = 0; i < pages.size(); ++i)
        if (pages[i]->visible()) {
            const int width = static_cast<int>(width_of(*pages[i]) * squeeze);
            places[i] = QRect{x, y, width, top_height};
            x += width;
        }
    return places;
}

// A disabled label counts as no label: it gets no hover colour, and a click on it reports 0 like
// one beside the labels.
int tab::strip::label_at(QPoint at) const {
    const auto places = labels();
    for (std::size_t i = 0; i < places.size(); ++i)
        if (places[i].contains(at) && owner->pages_[i]->enabled())
            return static_cast<int>(i) + 1;
    return 0;
}

void tab::strip::paintEvent(QPaintEvent*) {
    QPainter painter{this};
    const auto places = labels();
    const auto side = owner->side_;
    painter.setPen(QColor{tone::edge});
    if (upright(side)) {
        // The line runs just outside the labels: on the left they cover 0 to 100, and the line is
        // at 101.
        const int x = side == tab_side::left ? left_width : width() - left_width - 1;
        painter.drawLine(x, 0, x, height());
    } else {
        const int y = side == tab_side::top ? top_height : height() - top_height - 1;
        painter.drawLine(0, y, width(), y);
    }
    for (std::size_t i = 0; i < places.size(); ++i) {
        const auto& place = places[i];
        if (place.isEmpty())
            continue;
        const auto& page = *owner->pages_[i];
        const int index = static_cast<int>(i) + 1;
        const bool selected = index == owner->selected_;
        if (selected)
            painter.fillRect(place, QColor{tone::accent_tint});
        else if (index == hover_)
            painter.fillRect(place, QColor{0xf4f6f9});
        // The bar lies on the side that faces the pages. With labels on the left it covers 99 to
        // 101, the last two pixels of the label and the line, so it has to be painted after the
        // line.
        if (selected)
            painter.fillRect(side == tab_side::left    ? QRect{place.right() - 1, place.top(), 3, place.height()}
                             : side == tab_side::right ? QRect{place.left() - 1, place.top(), 3, place.height()}
                             : side == tab_side::top   ? QRect{place.left(), place.bottom() - 1, place.width(), 3}
                                                       : QRect{place.left(), place.top() - 1, place.width(), 3},
                             QColor{tone::accent});
        auto face = font();
        face.setBold(selected && owner->bold_selected_);
        painter.setFont(face);
        // Disabled goes before selected, so a selected page that is disabled still has a faint
        // label.
        painter.setPen(!page.enabled() ? QColor{tone::faint_ink}
                       : selected      ? QColor{tone::accent_pressed}
                                       : resolve(page.tabtextcolor_));
        auto room = place.adjusted(4, 0, -4, 0);
        // A picture that doesn't load leaves the text the whole label, though labels() has counted
        // 16 pixels for its name.
        if (const auto drawn = load_picture(page.picturename_, {picture_side, picture_side}); !drawn.isNull()) {
            // In a label 24 pixels high from 0, the centre is 11 and the picture starts at 11 - 8
            // + 1 = 4, which leaves 4 pixels above and below.
            painter.drawPixmap(room.left(), place.center().y() - picture_side / 2 + 1, drawn);
            room.setLeft(room.left() + picture_side);
        }
        draw_text(painter, room, page.text().trimmed(), Qt::AlignCenter, false);
        if (selected && hasFocus())
            draw_edge(painter,
                      place.adjusted(side == tab_side::right ? 3 : 1, side == tab_side::bottom ? 3 : 1,
                                     side == tab_side::left ? -3 : -1, side == tab_side::top ? -3 : -1),
                      QColor{tone::accent}.lighter(140), 2);
    }
}

void tab::strip::mousePressEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton)
        return;
    const int index = label_at(event->position().toPoint());
    // The page changes first, so a handler of clicked finds the new selection. clicked also runs
    // when the page was refused or the index is 0.
    dispatch([&] {
        owner->press_label(index);
        owner->clicked(index);
    });
}

void tab::strip::mouseDoubleClickEvent(QMouseEvent* event) {
    // The first press has already gone through mousePressEvent. The base class isn't called, as it
    // would treat the second press as another click.
    if (event->button() == Qt::LeftButton)
        dispatch([&] { owner->doubleclicked(label_at(event->position().toPoint())); });
}

void tab::strip::keyPressEvent(QKeyEvent* event) {
    const int key = event->key();
    const int step = key == Qt::Key_Down || key == Qt::Key_Right ? 1
                     : key == Qt::Key_Up || key == Qt::Key_Left  ? -1
                                                                 : 0;
    const int count = static_cast<int>(owner->pages_.size());
    // Arrow keys that an edit on a page ignores come here, too.
    if (step == 0 || !hasFocus())
        return event->ignore();
    // Skips hidden and disabled pages and stops at the ends: from page 2, with 3 hidden, the right
    // arrow goes to 4. Only the first page that fits is tried, even if selectionchanging refuses
    // it.
    for (int next = owner->selected_ + step; next >= 1 && next <= count; next += step)
        if (const auto& page = *owner->pages_[static_cast<std::size_t>(next) - 1]; page.visible() && page.enabled()) {
            dispatch([&] { owner->select_tab(next); });
            return;
        }
}

tab::tab(container& parent, const design& placed, const tab_design& own)
    : control{parent, control_type::tab, new strip, design{.backcolor = transparent}.with(placed)},
      selected_{own.selectedtab},
      bold_selected_{own.boldselectedtext},
      perpendicular_{own.perpendiculartext},
      multiline_{own.multiline},
      side_{own.tabposition} {
    static_cast<strip&>(*widget()).owner = this;
}

void tab::restyle() {
    control::restyle();
    widget()->setAutoFillBackground(resolve(backcolor()).alpha() > 0);
    widget()->update();
}

tab_page* tab::selected_page() const {
    // The number can lie beyond the pages, for example while a tab with selectedtab 3 has only two
    // of them yet.
    return selected_ >= 1 && selected_ <= static_cast<int>(pages_.size())
               ? pages_[static_cast<std::size_t>(selected_) - 1]
               : nullptr;
}

void tab::select_tab(int index) {
    // The event comes last in the condition, so handlers are asked only about a real change to an
    // existing page.
    if (index == selected_ || index < 1 || index > static_cast<int>(pages_.size()) ||
        selectionchanging(selected_, index) == 1)
        return;
    // Has to change before the calls below, since update_visibility compares each page with
    // selected_page().
    const int before = std::exchange(selected_, index);
    selected_page()->update_visibility();
    pages_[static_cast<std::size_t>(before) - 1]->update_visibility();
    widget()->update();
    selectionchanged(before, index);
}

void tab::select_tab(const tab_page& page) {
    // A page of another tab isn't found and gives the count plus 1, which the other overload
    // rejects.
    select_tab(static_cast<int>(std::find(pages_.begin(), pages_.end(), &page) - pages_.begin()) + 1);
}

void tab::press_label(int index) {
    if (index < 1)
        return;
    // Remembered before the tab takes the focus, because a refusal shows only after select_tab. A
    // click on the label already selected leaves the focus on the tab.
    const ref<control> before{focus::current()};
    set_focus();
    select_tab(index);
    // When selectionchanging has refused the page, the focus goes back to where it was.
    if (index != selected_ && before)
        before->set_focus();
}

void tab::set_tabposition(tab_side side) {
    if (std::exchange(side_, side) == side)
        return;
    // The designed margins leave room for labels on the old side, so the defaults of the new side
    // take over.
    designed_.reset();
    fit_pages();
    widget()->update();
}

void tab::arrange() {
    control::arrange();
    fit_pages();
}

void tab::fit_pages() {
    // The margins around the pages, in units.
    const QMargins edges = designed_                   ? *designed_
                           : side_ == tab_side::left   ? QMargins{475, 16, 19, 16}
                           : side_ == tab_side::right  ? QMargins{19, 16, 475, 16}
                           : side_ == tab_side::bottom ? QMargins{18, 16, 18, 100}
                                                       : QMargins{18, 100, 18, 16};
    // For labels on top, a tab of 2000 by 1000 units places its pages at 18, 100 with a size of
    // 1964 by 884.
    for (auto* page : pages_)
        page->place(edges.left(), edges.top(), width() - edges.left() - edges.right(),
                    height() - edges.top() - edges.bottom());
}

tab_page::tab_page(tab& parent, const design& placed, const page_design& own)
    : user_object{parent, placed},
      tab_{parent},
      tabtextcolor_{own.tabtextcolor},
      tabbackcolor_{own.tabbackcolor},
      picturename_{own.picturename} {
    parent.pages_.push_back(this);
    // Keeps margins instead of a size, so pages grow with the tab. In a tab of 1000 by 800, a page
    // at 20, 100 of 950 by 680 gives the margins 20, 100, 30 and 20. Pages without a width or
    // height leave the choice to a later one.
    if (!parent.designed_ && placed.width && placed.height)
        parent.designed_ = QMargins{x(), y(), parent.width() - x() - width(), parent.height() - y() - height()};
    parent.fit_pages();
    tab_page::update_visibility();
}

tab_page::~tab_page() {
    // The tab holds plain pointers, so a page must leave the list before it is gone. The pages
    // behind it get a number lower by one.
    std::erase(tab_.pages_, this);
}

void tab_page::update_visibility() {
    // A page needs both: its own visible state and the selection. The strip is repainted as well,
    // since a hidden page has no label.
    widget()->setVisible(visible() && tab_.selected_page() == this);
    tab_.widget()->update();
}

void tab_page::retext() {
    tab_.widget()->update();
}

}  // namespace host
