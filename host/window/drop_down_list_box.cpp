#include <QAbstractItemView>
#include <QApplication>
#include <QComboBox>
#include <QScopedValueRollback>
#include <QWheelEvent>

#include "host/window/controls.h"
#include "host/window/entry_line.h"

namespace host {
namespace {

/// A combo box in which the wheel changes the choice only while it has the focus.
class box_of_choices : public QComboBox {
public:
    box_of_choices() { view()->viewport()->installEventFilter(this); }
    /// Whether a key or the wheel is changing the choice: the user may be on the way to another item.
    bool steps() const { return steps_; }

protected:
    void mousePressEvent(QMouseEvent* event) override {
        pressed_at_ = event->globalPosition().toPoint();
        QComboBox::mousePressEvent(event);
    }
    /// Without this, a slow click on the box would choose an entry when the mouse slips into the list.
    bool eventFilter(QObject* watched, QEvent* event) override {
        if (event->type() == QEvent::MouseButtonPress)
            pressed_at_.reset();
        if (event->type() == QEvent::MouseButtonRelease)
            if (const auto from = std::exchange(pressed_at_, {}))
                return (static_cast<QMouseEvent*>(event)->globalPosition().toPoint() - *from).manhattanLength() <
                       QApplication::startDragDistance();
        return QComboBox::eventFilter(watched, event);
    }
    void wheelEvent(QWheelEvent* event) override {
        const QScopedValueRollback stepping{steps_, true};
        if (hasFocus())
            QComboBox::wheelEvent(event);
        else
            event->ignore();
    }
    void keyPressEvent(QKeyEvent* event) override {
        const QScopedValueRollback stepping{steps_, true};
        QComboBox::keyPressEvent(event);
    }

private:
    bool steps_ = false;
    std::optional<QPoint> pressed_at_;
};

}  // namespace

drop_down_list_box::drop_down_list_box(container& parent, const design& placed, const choice_design& own)
    : control{parent, control_type::drop_down_list_box, new box_of_choices, placed} {
    auto& box = shown();
    if (own.allowedit)
        box.setLineEdit(new entry_line);
    box.setInsertPolicy(QComboBox::NoInsert);
    box.setMaxVisibleItems(16);
    if (own.sorted)
        box.setProperty("sorted", true);
    for (const auto& item : own.item) add_item(item);
    box.setCurrentIndex(-1);
    drop_down_list_box::set_text(placed.text.value_or(""));
    QObject::connect(&box, &QComboBox::activated, &box, [this, &box](int index) {
        auto* line = box.lineEdit();
        const bool steps = line && static_cast<box_of_choices&>(box).steps();
        if (steps)
            line->setModified(true);
        dispatch([&] {
            selectionchanged(index + 1);
            if (!steps)
                modified();
        });
    });
    if (auto* line = box.lineEdit())
        QObject::connect(line, &QLineEdit::editingFinished, &box, [this, line] {
            if (line->isModified()) {
                line->setModified(false);
                dispatch([this] { modified(); });
            }
        });
}

QComboBox& drop_down_list_box::shown() const {
    return static_cast<QComboBox&>(*widget());
}

QString drop_down_list_box::text() const {
    // A combo box without text entry has no text but that of its items.
    const auto text = shown().isEditable() || shown().currentIndex() >= 0 ? shown().currentText() : control::text();
    return text.isNull() ? QString{""} : text;
}

void drop_down_list_box::set_text(const QString& text) {
    control::set_text(text);
    const int index = shown().findText(text);
    if (index < 0 && !shown().isEditable()) {
        // A text that is no item can only be shown as a hint: it gets the colour of real text.
        auto colours = shown().palette();
        colours.setColor(QPalette::PlaceholderText, colours.color(QPalette::Text));
        shown().setPalette(colours);
        shown().setPlaceholderText(text);
    }
    shown().setCurrentIndex(index);  // after the hint: an empty one would select the first item
    if (shown().isEditable())
        shown().setEditText(text);
}

void drop_down_list_box::add_item(const QString& text) {
    auto& box = shown();
    int at = box.count();
    if (box.property("sorted").toBool())
        for (at = 0; at < box.count() && box.itemText(at).localeAwareCompare(text) <= 0;) ++at;
    const int selected = box.currentIndex();
    box.insertItem(at, text);
    if (selected < 0)
        box.setCurrentIndex(-1);
}

void drop_down_list_box::reset() {
    const auto before = text();
    shown().clear();
    set_text(shown().isEditable() ? before : "");
}

int drop_down_list_box::total_items() const {
    return shown().count();
}

QString drop_down_list_box::item(int index) const {
    return shown().itemText(index - 1);
}

void drop_down_list_box::select_item(int index) {
    shown().setCurrentIndex(index - 1);
    if (shown().currentIndex() < 0)
        set_text("");
}

}  // namespace host
