#pragma once

#include <QListView>
#include <functional>
#include <optional>

namespace host {

/// The list below a field of a drop-down. The field keeps the focus; what is typed there narrows the list.
class drop_list : public QListView {
public:
    explicit drop_list(QWidget* field);

    /// Called with the number of the chosen entry, from 0.
    std::function<void(int)> picked;

    void open(std::vector<QString> entries, int current);
    /// Shows only entries that contain the text, in any letter case, and selects the entry `meant`.
    void narrow(const QString& typed, int meant);
    /// The selected entry, or -1.
    int chosen() const;
    /// Moves the selection with the arrow and page keys; false for other keys.
    bool press(const QKeyEvent& key);

protected:
    bool eventFilter(QObject* receiver, QEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    class entries;
    void place();
    /// Selects the entry to which the mouse is dragged, and picks the one on which the button is released.
    void drag(const QMouseEvent& mouse);

    QWidget* field_;
    entries* entries_;
    std::optional<QPoint> opened_at_;  ///< place of the mouse; none after it was pressed again or dragged away
};

}  // namespace host
