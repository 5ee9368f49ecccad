/*
 * Shows a tree whose items callers know by handles, and asks before a user or script moves the
 * selection. An entry pairs the values of an item with the QTreeWidgetItem that shows it; the Qt
 * item carries just the handle, from which painting and hit tests find the values. parts_of lays
 * out a row for sizeHint, paint and hit_test alike, so what is drawn and what is hit agree. Keys,
 * clicks and select_item go through may_select, and Qt's currentItemChanged then reports the
 * change. An entry must exist as long as its item is in the tree, because the lookups use at(),
 * which throws for an unknown handle.
 */
#include "host/window/tree_view.h"

#include <QHeaderView>
#include <QMouseEvent>
#include <QPainter>
#include <QStyledItemDelegate>
#include <QTreeWidget>
#include <map>

#include "host/style/font.h"
#include "host/style/style.h"
#include "host/system/pictures.h"

namespace host {
namespace {

constexpr int icon_side = 16, space = 4;

// Handles start at 1, so 0 can stand for no item.
long handle_of(const QTreeWidgetItem* item) {
    return item ? item->data(0, Qt::UserRole).toLongLong() : 0;
}

}  // namespace

class tree_view::tree : public QTreeWidget {
public:
    struct entry {
        item values;
        // Belongs to the QTreeWidget, or to its parent item; the entry only points to it.
        QTreeWidgetItem* shown;
    };
    /// Where the parts of an item lie, from its left edge.
    struct parts {
        int picture = 0, label = 0, end = 0;
    };

    // With both pictures and a label 50 pixels wide, picture is 20, label 40 and end 40 + 50 + 8 =
    // 98; without pictures they are 0, 0 and 58. An index above 0 takes its room even when there
    // is no such picture.
    parts parts_of(const QTreeWidgetItem& item) const {
        const auto& values = entries.at(handle_of(&item)).values;
        parts at;
        at.picture = values.statepictureindex > 0 ? icon_side + space : 0;
        at.label = at.picture + (values.pictureindex > 0 ? icon_side + space : 0);
        auto face = font();
        face.setBold(values.bold);
        at.end = at.label + QFontMetrics{face}.horizontalAdvance(values.label) + 2 * space;
        return at;
    }
    // Drops the entries of a whole branch but deletes no Qt items, which must still exist here
    // since the handles are read from them.
    void forget(QTreeWidgetItem& item) {
        for (int i = 0; i < item.childCount(); ++i) forget(*item.child(i));
        entries.erase(handle_of(&item));
    }

    tree_view* owner = nullptr;
    bool buttons = true;
    std::map<long, entry> entries;
    std::vector<QString> pictures, state_pictures;
    // The last handle given. It only grows, so the handle of a deleted item isn't used again.
    long last = 0;

protected:
    void drawBranches(QPainter* painter, const QRect& place, const QModelIndex& index) const override {
        if (buttons)
            QTreeWidget::drawBranches(painter, place, index);
    }
    QModelIndex moveCursor(CursorAction action, Qt::KeyboardModifiers modifiers) override {
        const auto next = QTreeWidget::moveCursor(action, modifiers);
        // Returning the current index keeps the selection where it is when a handler refuses. A
        // key that leads nowhere asks nothing.
        return next == currentIndex() || owner->may_select(handle_of(itemFromIndex(next))) ? next : currentIndex();
    }
    void mousePressEvent(QMouseEvent* event) override {
        const auto at = event->position().toPoint();
        auto* item = itemAt(at);
        // itemAt finds the item anywhere in its row, so a place left of its rectangle is the
        // indent with the branch button. Without buttons, a press there counts as one on the item.
        if (buttons && item && at.x() < visualItemRect(item).left())
            return QTreeWidget::mousePressEvent(event);  // opens and closes the branch
        // Read before any handler runs, since the item may be gone afterwards.
        const long handle = handle_of(item);
        if (event->button() == Qt::RightButton) {
            dispatch([&] { owner->rightclicked(handle); });
            return;
        }
        if (event->button() != Qt::LeftButton)
            return;
        // The entry is looked up again after may_select, because its handler can delete the item,
        // and the pointer would then lead nowhere. An item already current isn't asked about.
        if (item && item != currentItem() && owner->may_select(handle) && entries.contains(handle))
            setCurrentItem(item);
        // Runs after the selection, also when that was refused, and with 0 for a press beside all
        // items.
        dispatch([&] { owner->clicked(handle); });
    }
    void mouseDoubleClickEvent(QMouseEvent* event) override {
        if (event->button() != Qt::LeftButton)
            return;
        auto* item = itemAt(event->position().toPoint());
        // Taken before the branch opens, since a handler of itemexpanding or itemexpanded may
        // delete the item.
        const long handle = handle_of(item);
        // The base class isn't called, so this is the only place where a double click opens or
        // closes a branch.
        if (item && item->childCount() > 0)
            item->setExpanded(!item->isExpanded());
        dispatch([&] { owner->doubleclicked(handle); });
    }
};

// Sizes and paints the rows from the entries instead of from data in the Qt items, which hold
// nothing but the handle.
class tree_view::painter : public QStyledItemDelegate {
public:
    explicit painter(tree& tree) : QStyledItemDelegate{&tree}, tree_{tree} {}

    QSize sizeHint(const QStyleOptionViewItem&, const QModelIndex& index) const override {
        const auto* item = tree_.itemFromIndex(index);
        // The height depends only on the font of the tree, so it is the same for all rows: 24
        // pixels for a font of 13, and 28 for one of 20.
        return {tree_.parts_of(*item).end, std::max(icon_side, tree_.font().pixelSize()) + 8};
    }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override {
        const auto& item = *tree_.itemFromIndex(index);
        const auto& values = tree_.entries.at(handle_of(&item)).values;
        const auto at = tree_.parts_of(item);
        const auto row = option.rect;
        const bool selected = option.state & QStyle::State_Selected, hover = option.state & QStyle::State_MouseOver;
        // A pale background, since the pictures are blue.
        if (selected || hover)
            painter->fillRect(QRect{row.left() + at.picture, row.top(), at.end - at.picture, row.height()},
                              QColor{selected ? tone::pressed_tint : tone::accent_tint});
        const auto square = [&](int from) {
            return QRect{row.left() + from, row.top() + (row.height() - icon_side) / 2, icon_side, icon_side};
        };
        if (values.statepictureindex > 0)
            draw_state(*painter, square(0), values.statepictureindex);
        if (values.pictureindex > 0) {
            // The picture for the selected state counts only when its number is in the list;
            // otherwise the normal one stays.
            const int chosen = selected && values.selectedpictureindex > 0 &&
                                       values.selectedpictureindex <= static_cast<int>(tree_.pictures.size())
                                   ? values.selectedpictureindex
                                   : values.pictureindex;
            // Picture numbers start at 1. One beyond the list draws nothing, but the label keeps
            // its distance.
            if (chosen <= static_cast<int>(tree_.pictures.size()))
                draw(*painter, square(at.picture), tree_.pictures[static_cast<std::size_t>(chosen) - 1]);
        }
        auto face = tree_.font();
        face.setBold(values.bold);
        painter->setFont(face);
        painter->setPen(selected ? QColor{tone::accent_pressed} : tree_.palette().color(QPalette::Text));
        // In the example with a label at 40 and an end of 98, the text runs from 44 to 94, with 4
        // pixels free on both sides.
        draw_text(*painter, QRect{row.left() + at.label + space, row.top(), at.end - at.label, row.height()},
                  values.label, Qt::AlignLeft | Qt::AlignVCenter, false);
    }

private:
    // Tells whether there was a picture, so that draw_state can fall back to a mark.
    static bool draw(QPainter& painter, const QRect& place, const QString& name) {
        const auto drawn = load_picture(name, place.size());
        if (!drawn.isNull())
            painter.drawPixmap(place, drawn);
        return !drawn.isNull();
    }
    /// States without a picture show a check box (1 and 2) or a radio button (3 and 4), cleared and set.
    void draw_state(QPainter& painter, const QRect& place, int state) const {
        // With one state picture added, state 1 shows it, and state 2 shows a set check box.
        if (state <= static_cast<int>(tree_.state_pictures.size()) &&
            draw(painter, place, tree_.state_pictures[static_cast<std::size_t>(state) - 1]))
            return;
        const auto mark = place.adjusted(1, 1, -1, -1);
        if (state <= 2)
            draw_check_mark(painter, mark, state == 2, true, false);
        else
            draw_radio_mark(painter, mark, state == 4, true, false);
    }

    tree& tree_;
};

tree_view::tree_view(container& parent, const design& placed, bool buttons)
    : control{parent, control_type::tree_view, new tree, placed} {
    auto& tree = shown();
    // The tree exists before its owner is complete, so the pointer is set here; the event handlers
    // use it unchecked.
    tree.owner = this;
    tree.buttons = buttons;
    tree.setHeaderHidden(true);
    // The delegate has the tree as its parent and is deleted with it, since setItemDelegate
    // doesn't take ownership.
    tree.setItemDelegate(new painter{tree});
    tree.setIndentation(18);
    // Lets Qt measure one row for all, which holds because sizeHint gives them the same height.
    tree.setUniformRowHeights(true);
    // Qt would also paint the branches beside the selected item.
    auto colours = tree.palette();
    colours.setColor(QPalette::Highlight, Qt::transparent);
    tree.setPalette(colours);
    // The column is as wide as its widest row, so long rows make the tree scroll sideways instead
    // of being cut.
    tree.header()->setSectionResizeMode(QHeaderView::ResizeToContents);
    tree.header()->setStretchLastSection(false);
    // Reports each change of the current item, whether from a key, a click, select_item or a
    // deletion.
    QObject::connect(&tree, &QTreeWidget::currentItemChanged, &tree, [this](const auto* now, const auto* before) {
        dispatch([&] { selectionchanged(handle_of(before), handle_of(now)); });
    });
    QObject::connect(&tree, &QTreeWidget::itemExpanded, &tree, [this](const auto* item) {
        // The handle is copied first, so itemexpanded still has it when a handler of itemexpanding
        // deletes the item.
        dispatch([this, handle = handle_of(item)] {
            itemexpanding(handle);
            itemexpanded(handle);
        });
    });
}

tree_view::~tree_view() {
    // While the tree is taken down it may still send signals, and the functions connected above
    // would then use a tree_view that is already destroyed.
    widget()->disconnect();
}

tree_view::tree& tree_view::shown() const {
    return static_cast<tree&>(*widget());
}

long tree_view::insert_item_last(long parent, const QString& label, int pictureindex) {
    item made;
    made.label = label;
    // Both numbers are the same, so the picture stays when the item is selected.
    made.pictureindex = made.selectedpictureindex = pictureindex;
    return insert_item_last(parent, made);
}

long tree_view::insert_item_last(long parent, const item& made) {
    auto& tree = shown();
    const auto above = tree.entries.find(parent);
    // 0 means the top level; any other parent must exist.
    if (parent != 0 && above == tree.entries.end())
        return -1;
    const long handle = ++tree.last;
    auto* shown = new QTreeWidgetItem;
    shown->setData(0, Qt::UserRole, QVariant::fromValue<qlonglong>(handle));
    // Made before the item joins the tree, as Qt may then ask for its size, which needs the entry.
    // Adding to a std::map leaves `above` valid.
    auto& values = tree.entries[handle] = {made, shown};
    values.values.itemhandle = handle;
    // Handle and level always come from here, whatever the caller has set: 1 at the top, and 3
    // below an item of level 2.
    values.values.level = parent == 0 ? 1 : above->second.values.level + 1;
    if (made.children)
        shown->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
    if (parent == 0)
        tree.addTopLevelItem(shown);
    else
        above->second.shown->addChild(shown);
    return handle;
}

bool tree_view::get_item(long handle, item& into) const {
    const auto found = shown().entries.find(handle);
    if (found == shown().entries.end())
        return false;
    into = found->second.values;
    // These two are taken from the tree at this moment, since the user opens branches without the
    // entry being changed. An item marked as having children keeps that mark while it has none.
    into.expanded = found->second.shown->isExpanded();
    into.children = into.children || found->second.shown->childCount() > 0;
    return true;
}

bool tree_view::set_item(long handle, const item& from) {
    const auto found = shown().entries.find(handle);
    if (found == shown().entries.end())
        return false;
    auto& values = found->second.values;
    const int level = values.level;
    values = from;
    // Handle and level follow from the place in the tree, so they outlast the values given.
    values.itemhandle = handle;
    values.level = level;
    shown().viewport()->update();
    return true;
}

bool tree_view::delete_item(long handle) {
    auto& tree = shown();
    const auto found = tree.entries.find(handle);
    if (found == tree.entries.end())
        return false;
    auto* gone = found->second.shown;
    // Taking the item out selects a neighbour, and selectionchanged still names the old item: it is deleted afterwards.
    const std::unique_ptr<QTreeWidgetItem> kept{gone->parent()
                                                    ? gone->parent()->takeChild(gone->parent()->indexOfChild(gone))
                                                    : tree.takeTopLevelItem(tree.indexOfTopLevelItem(gone))};
    // Only after the item is out: until then, handlers and painting may still look up the entries
    // of the branch.
    tree.forget(*gone);
    return true;
}

long tree_view::find_item(relation relation, long handle) const {
    const auto& tree = shown();
    const auto found_or_none = [](const QTreeWidgetItem* item) { return item ? handle_of(item) : -1; };
    // The first two relations don't use the handle, so they work with any value.
    if (relation == relation::root)
        return found_or_none(tree.topLevelItem(0));
    if (relation == relation::current)
        return found_or_none(tree.currentItem());
    const auto found = tree.entries.find(handle);
    if (found == tree.entries.end())
        return -1;
    const auto* item = found->second.shown;
    if (relation == relation::parent)
        return found_or_none(item->parent());
    if (relation == relation::first_child)
        return found_or_none(item->child(0));
    // A step past either end gives no item and so -1, since Qt returns nullptr for an index out of
    // range. Previous is what remains when no other relation fits.
    const int step = relation == relation::next ? 1 : -1;
    if (const auto* parent = item->parent())
        return found_or_none(parent->child(parent->indexOfChild(const_cast<QTreeWidgetItem*>(item)) + step));
    return found_or_none(tree.topLevelItem(tree.indexOfTopLevelItem(const_cast<QTreeWidgetItem*>(item)) + step));
}

// Only the answer 1 refuses; the handler gets the current handle, or 0, and the new one.
bool tree_view::may_select(long handle) {
    return dispatch([&] { return selectionchanging(handle_of(shown().currentItem()), handle); }) != 1;
}

bool tree_view::select_item(long handle) {
    auto& tree = shown();
    const auto found = tree.entries.find(handle);
    if (found == tree.entries.end())
        return false;
    auto* item = found->second.shown;
    // The branches above open even when the selection is refused afterwards.
    for (auto* above = item->parent(); above; above = above->parent()) above->setExpanded(true);
    if (item == tree.currentItem())
        return true;
    // Checked again after the question, because a handler may have deleted the item.
    if (!may_select(handle) || !tree.entries.contains(handle))
        return false;
    // selectionchanged comes from the signal that this sets off. The call doesn't pass through
    // moveCursor, so the handler isn't asked twice.
    tree.setCurrentItem(item);
    return true;
}

bool tree_view::set_expanded(long handle, bool on) {
    const auto found = shown().entries.find(handle);
    if (found == shown().entries.end())
        return false;
    // Opening reaches the events through Qt's signal; closing sends none, as only itemExpanded is
    // connected.
    found->second.shown->setExpanded(on);
    return true;
}

int tree_view::add_picture(const QString& name) {
    shown().pictures.push_back(name);
    // The new size is the number of the picture, from 1, which leaves 0 for none.
    return static_cast<int>(shown().pictures.size());
}

int tree_view::add_state_picture(const QString& name) {
    shown().state_pictures.push_back(name);
    return static_cast<int>(shown().state_pictures.size());
}

int tree_view::hit_test(int x, int y, long& handle) const {
    const auto& tree = shown();
    // Places are those of the control; the items lie inside its frame.
    const auto at = tree.viewport()->mapFrom(&tree, QPoint{x, y});
    const auto* item = tree.viewport()->rect().contains(at) ? tree.itemAt(at) : nullptr;
    // Set for hits on the indent or beside the label, too, and 0 when there is no item.
    handle = handle_of(item);
    if (!item)
        return nowhere;
    const int from = at.x() - tree.visualItemRect(item).left();
    const auto parts = tree.parts_of(*item);
    // With picture at 20, label at 40 and end at 98, a distance of 10 is on the state picture, 25
    // on the picture, 60 on the label and 98 beside it. Parts that an item lacks have no width and
    // are never hit.
    return from < 0               ? on_indent
           : from < parts.picture ? on_state_picture
           : from < parts.label   ? on_picture
           : from < parts.end     ? on_label
                                  : beside;
}

}  // namespace host
