/*
 * Controls how text and mouse clicks act on a box of one line. Pasted and dropped text goes
 * through take(), which cleans it and inserts as much as fitting() finds room for; typed letters
 * and input methods are held to the same limit. Where typing replaces everything, a click selects
 * the whole text and pressed_at_ remembers its place, until a real drag turns it into an ordinary
 * press.
 */
#include "host/window/entry_line.h"

#include <QAction>
#include <QApplication>
#include <QClipboard>
#include <QMenu>
#include <QMimeData>
#include <QMouseEvent>
#include <QRegularExpression>
#include <QToolTip>
#include <algorithm>

#include "host/keys/key_code.h"
#include "host/value/text.h"
#include "host/window/plain_entry.h"

namespace host {

QVariant entry_line::inputMethodQuery(Qt::InputMethodQuery query) const {
    const bool plain = dynamic_cast<const plain_entry*>(validator()) || echoMode() != Normal;
    return query == Qt::ImEnabled && plain ? false : QLineEdit::inputMethodQuery(query);
}

void entry_line::take(const QString& pasted) {
    if (isReadOnly())
        return;
    static const QRegularExpression line_ends{uR"([\n\v\f\r\x{85}\x{2028}\x{2029}]+)"_s};
    // Boxes for numbers keep the line end: two pasted numbers are then refused, not joined. A password may begin with a
    // space.
    QString line = figures_ ? pasted : QString{pasted}.remove(line_ends);
    if (echoMode() == Normal)
        line = trimmed(line);
    // A copied picture has no text: inserting that would delete the selection.
    if (!line.isEmpty())
        insert(fitting(line));
}

void entry_line::set_limit(int characters, const QString& besides) {
    limit_ = characters;
    besides_ = besides;
}

QString entry_line::fitting(const QString& added) const {
    if (limit_ == 0)
        return added;
    // An emoji has two units, of which only the first counts.
    const auto counts = [this](QChar c) { return !c.isLowSurrogate() && !besides_.contains(c); };
    // Selected characters are about to be replaced and give their room back: with a limit of 10, 9
    // in the box and 2 of them selected, 3 fit.
    auto room = limit_ - std::ranges::count_if(text(), counts) + std::ranges::count_if(selectedText(), counts);
    qsizetype end = 0;
    while (end < added.size() && (!counts(added[end]) || room-- > 0)) ++end;
    // Characters that don't count pass even without room, so the second half of an emoji is never
    // cut from its first.
    return added.first(end);
}

// A letter without room is dropped here, while keys that type no letter still go to Qt.
void entry_line::keyPressEvent(QKeyEvent* event) {
    if (event->matches(QKeySequence::Paste))
        take(QGuiApplication::clipboard()->text());
    else if (event->text().size() > 1)  // an emoji
        take(event->text());
    else if (isReadOnly() || !types_letter(*event) || !fitting(event->text()).isEmpty())
        QLineEdit::keyPressEvent(event);
}

void entry_line::inputMethodEvent(QInputMethodEvent* event) {
    // Only the committed text is cut, not the text still being composed.
    event->setCommitString(fitting(event->commitString()), event->replacementStart(), event->replacementLength());
    QLineEdit::inputMethodEvent(event);
}

void show_tip(QWidget& box, const QString& text) {
    // From outside the box: Qt takes the same text at a place within it for the tip that is just disappearing.
    QToolTip::showText(box.mapToGlobal(QPoint{-1, box.height() / 2}), text, &box, box.rect());
}

void pop_box_menu(QLineEdit& box, const QContextMenuEvent& event, std::function<void()> paste) {
    auto* menu = box.createStandardContextMenu();
    menu->setAttribute(Qt::WA_DeleteOnClose);
    for (auto* action : menu->actions())
        if (action->text().startsWith(QLineEdit::tr("&Paste"))) {
            // Qt's own connection would paste into the box as well, without calling `paste`.
            action->disconnect(&box);
            QObject::connect(action, &QAction::triggered, &box, paste);
        }
    menu->popup(event.globalPos());
}

void entry_line::contextMenuEvent(QContextMenuEvent* event) {
    pop_box_menu(*this, *event, [this] { take(QGuiApplication::clipboard()->text()); });
}

void entry_line::dropEvent(QDropEvent* event) {
    if (is_typed_over())
        selectAll();
    else
        setCursorPosition(cursorPositionAt(event->position().toPoint()));
    take(event->mimeData()->text());
    event->acceptProposedAction();
    // Qt's handling of the drop is bypassed, so a leave event ends the drag display in the box.
    QDragLeaveEvent over;
    dragLeaveEvent(&over);
}

void entry_line::keep_selection(const QMouseEvent& press) {
    pressed_at_ = press.position().toPoint();
}

void entry_line::mousePressEvent(QMouseEvent* event) {
    // A press that keeps no selection must not leave an earlier place behind for mouseMoveEvent().
    pressed_at_.reset();
    QLineEdit::mousePressEvent(event);
    if (!is_typed_over() || event->button() == Qt::RightButton || event->modifiers() & Qt::ShiftModifier)
        return;
    // After Qt's handling, which places the cursor and clears the selection.
    selectAll();
    keep_selection(*event);
}

void entry_line::mouseMoveEvent(QMouseEvent* event) {
    if (pressed_at_ && event->buttons() & Qt::LeftButton) {
        // Small slips of the hand during a click leave the selection alone.
        if ((event->position().toPoint() - *pressed_at_).manhattanLength() < QApplication::startDragDistance())
            return;
        // Qt has to know this press: from below its last one, dragging selects up to the end of the text.
        QMouseEvent press{QEvent::MouseButtonPress, *pressed_at_,     mapToGlobal(*pressed_at_),
                          Qt::LeftButton,           event->buttons(), {}};
        pressed_at_.reset();
        QLineEdit::mousePressEvent(&press);
    }
    QLineEdit::mouseMoveEvent(event);
}

void entry_line::mouseDoubleClickEvent(QMouseEvent* event) {
    if (is_typed_over())
        selectAll();
    else
        QLineEdit::mouseDoubleClickEvent(event);
}

}  // namespace host
