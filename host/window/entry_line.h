#pragma once

#include <QLineEdit>
#include <functional>
#include <optional>

namespace host {

/// The QLineEdit of all boxes of one line and of the open fields of lists. Text is pasted or dropped without line ends
/// and outer spaces, a click into a number or a password selects all of it, and the input method is off where numbers,
/// codes or passwords are typed.
class entry_line : public QLineEdit {
public:
    using QLineEdit::QLineEdit;
    /// The box is for a number: what is typed after a click or Enter replaces it. Dragging and the arrow keys select
    /// parts.
    void set_figures(bool on) { figures_ = on; }
    /// The same for a text that is no number.
    void set_typed_over(bool on = true) { typed_over_ = on; }
    /// Selects the whole text, if typing is to replace it.
    void select_figure() {
        if (is_typed_over())
            selectAll();
    }
    /// Limits the text to so many characters, as databases count them; 0 = no limit. The characters `besides` don't
    /// count.
    void set_limit(int characters, const QString& besides = {});
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    /// Keeps the selection at this press of the mouse, which would place the cursor. Dragging from there selects again.
    void keep_selection(const QMouseEvent& press);

private:
    void take(const QString& pasted);
    /// Returns the part that there is room for. The limit of QLineEdit itself would count an emoji twice.
    QString fitting(const QString& added) const;
    /// Whether typing after a click or Enter replaces the whole text.
    bool is_typed_over() const { return figures_ || typed_over_ || echoMode() != Normal; }

    bool figures_ = false, typed_over_ = false;
    int limit_ = 0;
    QString besides_;
    std::optional<QPoint> pressed_at_;
};

/// Shows a short message below a box; an empty text hides it.
void show_tip(QWidget& box, const QString& text);
/// Opens the standard menu of a box; its entry for pasting calls `paste`.
void pop_box_menu(QLineEdit& box, const QContextMenuEvent& event, std::function<void()> paste);

}  // namespace host
