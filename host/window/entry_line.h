#pragma once

#include <QLineEdit>
#include <functional>
#include <optional>

namespace host {

/// What the boxes of one line and the open fields of lists share: what is pasted or dropped comes in without line ends
/// and outer blanks, a click into a figure or a password marks it whole, and nothing is composed where numbers, codes
/// or passwords are typed.
class entry_line : public QLineEdit {
public:
    using QLineEdit::QLineEdit;
    /// What is typed after a click or Enter takes the place of a figure. Dragging and the arrow keys mark parts of it.
    void set_figures(bool on) { figures_ = on; }
    /// The same of a text that is no figure.
    void set_typed_over(bool on = true) { typed_over_ = on; }
    /// Marks it whole if it is such a one.
    void select_figure() {
        if (is_typed_over())
            selectAll();
    }
    /// Takes so many characters, as databases count them; 0 = any number. The signs `besides` don't count.
    void set_limit(int characters, const QString& besides = {});
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    /// This press leaves what is marked, instead of placing the caret. Dragging on from there marks anew.
    void keep_selection(const QMouseEvent& press);

private:
    void take(const QString& pasted);
    /// What there is room for. The toolkit's own limit would count an emoji twice.
    QString fitting(const QString& added) const;
    /// What is typed next takes the place of all.
    bool is_typed_over() const { return figures_ || typed_over_ || echoMode() != Normal; }

    bool figures_ = false, typed_over_ = false;
    int limit_ = 0;
    QString besides_;
    std::optional<QPoint> pressed_at_;
};

/// The toolkit's menu of a box, whose entry for pasting does this.
void pop_box_menu(QLineEdit& box, const QContextMenuEvent& event, std::function<void()> paste);

}  // namespace host
