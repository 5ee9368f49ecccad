/*
 * Shows the choices of a drop-down in a floating list while the field keeps the focus. The inner
 * model holds all texts plus the numbers of the entries now shown, so callers deal in entry
 * numbers and the view in lines. open() fills and places the list, narrow() filters it, press()
 * moves the selection by key, and a release of the mouse on an entry calls `picked`. While
 * visible, the list watches the events of the whole application, to close itself and to follow a
 * drag that began on the field.
 */
#include "host/datawindow/drop_list.h"

#include <QAbstractListModel>
#include <QApplication>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QScreen>
#include <QScrollBar>
#include <algorithm>

#include "host/datawindow/look.h"

namespace host {

class drop_list::entries : public QAbstractListModel {
public:
    using QAbstractListModel::QAbstractListModel;

    void set(std::vector<QString> texts) {
        beginResetModel();
        texts_ = std::move(texts);
        shown_.resize(texts_.size());
        for (std::size_t i = 0; i < texts_.size(); ++i) shown_[i] = static_cast<int>(i);
        endResetModel();
    }
    // Searches all texts each time, not just the shown ones, so entries come back when typed
    // letters are deleted. An empty text shows everything.
    void narrow(const QString& part) {
        beginResetModel();
        shown_.clear();
        for (std::size_t i = 0; i < texts_.size(); ++i)
            if (texts_[i].contains(part, Qt::CaseInsensitive))
                shown_.push_back(static_cast<int>(i));
        endResetModel();
    }
    const QString& text(int line) const { return texts_[shown_[line]]; }
    int entry(int line) const { return shown_[line]; }
    int line(int entry) const {
        const auto found = std::ranges::find(shown_, entry);
        return found == shown_.end() ? -1 : static_cast<int>(found - shown_.begin());
    }

    int rowCount(const QModelIndex& = {}) const override { return static_cast<int>(shown_.size()); }
    QVariant data(const QModelIndex& index, int role) const override {
        // place() computes the height of the box from this same line height, so the two must
        // agree.
        if (role == Qt::SizeHintRole)
            return QSize{10, look::drop_down_line};
        return role == Qt::DisplayRole ? QVariant{text(index.row())} : QVariant{};
    }

private:
    std::vector<QString> texts_;
    std::vector<int> shown_;
};

// A window of the type Qt::ToolTip takes neither focus nor mouse from the field.
drop_list::drop_list(QWidget* field) : QListView{field}, field_{field}, entries_{new entries{this}} {
    setWindowFlags(Qt::ToolTip | Qt::FramelessWindowHint);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setFocusPolicy(Qt::NoFocus);
    setModel(entries_);
    setUniformItemSizes(true);
    // Without tracking, `entered` would come only while a button is held, and the selection would
    // not follow the mouse.
    setMouseTracking(true);
    setEditTriggers(NoEditTriggers);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    connect(this, &QListView::entered, this, &QListView::setCurrentIndex);
}

void drop_list::open(std::vector<QString> texts, int current) {
    entries_->set(std::move(texts));
    opened_at_ = QCursor::pos();
    // Comes after the texts are set, since the size depends on them.
    place();
    show();
    setCurrentIndex(entries_->index(current));
    scrollTo(currentIndex(), PositionAtCenter);
}

void drop_list::place() {
    // Leaves room for one line even when no entry matches.
    const int lines = std::clamp(entries_->rowCount(), 1, look::drop_down_rows);
    const QRect field{field_->mapToGlobal(QPoint{}), field_->size()};
    const QRect screen = field_->screen()->availableGeometry();
    int width = field.width();
    // Measures at most 200 entries, which bounds the work for long lists; the width is also
    // limited to half the screen below.
    for (int i = 0; i < std::min(entries_->rowCount(), 200); ++i)
        width = std::max(width, fontMetrics().horizontalAdvance(entries_->text(i)) + 28);
    QRect box{field.left(), field.bottom() + 2, std::min(width, screen.width() / 2),
              lines * look::drop_down_line + 2 * frameWidth()};
    // Goes above the field only when it doesn't fit below and does fit above; otherwise it stays
    // below.
    if (box.bottom() > screen.bottom() && field.top() - box.height() > screen.top())
        box.moveBottom(field.top() - 2);
    if (box.right() > screen.right())
        box.moveRight(screen.right());
    setGeometry(box);
}

void drop_list::narrow(const QString& typed, int meant) {
    entries_->narrow(typed);
    place();
    // When `meant` is filtered out, its line is -1 and the index invalid, so nothing is selected
    // and chosen() returns -1.
    setCurrentIndex(entries_->index(entries_->line(meant)));
}

int drop_list::chosen() const {
    return isVisible() && currentIndex().isValid() ? entries_->entry(currentIndex().row()) : -1;
}

// With no selection `line` is -1, so Down goes to the first line, and Up, at -2, is clamped to it
// too. These keys count as handled even when the list is empty.
bool drop_list::press(const QKeyEvent& key) {
    const int count = entries_->rowCount(), line = currentIndex().isValid() ? currentIndex().row() : -1;
    const int page = std::max(1, look::drop_down_rows - 1);
    int next;
    switch (key.key()) {
        case Qt::Key_Up:
            next = line - 1;
            break;
        case Qt::Key_Down:
            next = line + 1;
            break;
        case Qt::Key_PageUp:
            next = line - page;
            break;
        case Qt::Key_PageDown:
            next = line + page;
            break;
        default:
            return false;
    }
    if (count > 0)
        setCurrentIndex(entries_->index(std::clamp(next, 0, count - 1)));
    return true;
}

// The application filter is installed only while the list is visible; hideEvent() removes it.
void drop_list::showEvent(QShowEvent* event) {
    qApp->installEventFilter(this);
    QListView::showEvent(event);
}

void drop_list::hideEvent(QHideEvent* event) {
    qApp->removeEventFilter(this);
    QListView::hideEvent(event);
}

void drop_list::drag(const QMouseEvent& mouse) {
    const bool released = mouse.type() == QEvent::MouseButtonRelease && mouse.button() == Qt::LeftButton;
    if (!released && !(mouse.buttons() & Qt::LeftButton))
        return;
    // Global coordinates are used because the event may belong to another widget, such as the
    // field where the drag began.
    const QPoint place = mouse.globalPosition().toPoint(), here = viewport()->mapFromGlobal(place);
    // A click on the field may slip into the list.
    if (opened_at_ && (place - *opened_at_).manhattanLength() < QApplication::startDragDistance())
        return;
    // Once the mouse has gone far enough the start place is forgotten, so coming back near it
    // counts as choosing. With a drag distance of 10, a move by 6 and 3 is still ignored.
    opened_at_.reset();
    const auto entry = viewport()->rect().contains(here) ? indexAt(here) : QModelIndex{};
    if (!entry.isValid())
        return;
    setCurrentIndex(entry);
    if (released) {
        // Hidden before the call, so the receiver finds the list closed and chosen() returns -1;
        // the entry comes as the argument instead.
        hide();
        picked(entries_->entry(entry.row()));
    }
}

bool drop_list::eventFilter(QObject* receiver, QEvent* event) {
    const auto type = event->type();
    auto* widget = qobject_cast<QWidget*>(receiver);
    // Receivers that are not widgets never count as elsewhere, and a press on the field itself
    // doesn't close the list here.
    const bool elsewhere = widget && widget != this && !isAncestorOf(widget) && widget != field_;
    if ((type == QEvent::MouseButtonPress && elsewhere) || (type == QEvent::Wheel && elsewhere) ||
        type == QEvent::ApplicationDeactivate ||
        ((type == QEvent::Move || type == QEvent::Resize) && receiver == field_->window()))
        hide();
    // A new press starts a new gesture, so the protection of the opening click ends.
    if (type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick)
        opened_at_.reset();
    // Child widgets other than the viewport, such as the scroll bar, are left out, so dragging
    // them picks nothing.
    if ((type == QEvent::MouseMove || type == QEvent::MouseButtonRelease) && widget &&
        (widget == viewport() || !isAncestorOf(widget)))
        drag(*static_cast<QMouseEvent*>(event));
    return QListView::eventFilter(receiver, event);
}

}  // namespace host
