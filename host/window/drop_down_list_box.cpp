#include <QComboBox>
#include <QScopedValueRollback>
#include <QWheelEvent>

#include "host/window/controls.h"
#include "host/window/entry_line.h"

namespace host {
namespace {

/// The wheel chooses in it only while it has the keyboard.
class box_of_choices : public QComboBox {
public:
    /// A key or the wheel leads from entry to entry: the next one may be the one that is wanted.
    bool steps() const { return steps_; }

protected:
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
    // Without an edit the list knows no text that is no item.
    const auto text = shown().isEditable() || shown().currentIndex() >= 0 ? shown().currentText() : control::text();
    return text.isNull() ? QString{""} : text;
}

void drop_down_list_box::set_text(const QString& text) {
    control::set_text(text);
    const int index = shown().findText(text);
    shown().setCurrentIndex(index);
    if (shown().isEditable())
        return shown().setEditText(text);
    if (index >= 0)
        return;
    // The box shows it as a hint, but it is none.
    auto colours = shown().palette();
    colours.setColor(QPalette::PlaceholderText, colours.color(QPalette::Text));
    shown().setPalette(colours);
    shown().setPlaceholderText(text);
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
    if (shown().isEditable())
        shown().setEditText(before);
}

int drop_down_list_box::total_items() const {
    return shown().count();
}

QString drop_down_list_box::item(int index) const {
    return shown().itemText(index - 1);
}

void drop_down_list_box::select_item(int index) {
    shown().setCurrentIndex(index - 1);
}

}  // namespace host
