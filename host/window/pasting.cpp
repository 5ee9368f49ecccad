/*
 * Replaces Qt's pasting into a single-line box, by key, middle button or context menu, so that
 * line ends are dropped before the text gets there.
 */
#include "host/window/pasting.h"

#include <QAction>
#include <QClipboard>
#include <QContextMenuEvent>
#include <QGuiApplication>
#include <QMenu>
#include <QRegularExpression>

namespace host {

static void paste(QLineEdit& box, QClipboard::Mode from) {
    static const QRegularExpression line_ends{u"[\\n\\v\\f\\r\\x{85}\\x{2028}\\x{2029}]"_s};
    // The lines "ab" and "cd " become "abcd".
    box.insert(QGuiApplication::clipboard()->text(from).remove(line_ends).trimmed());
}

bool paste_line(QLineEdit& box, QEvent& event) {
    // False leaves the event to the box.
    if (box.isReadOnly())
        return false;
    if (event.type() == QEvent::KeyPress && static_cast<QKeyEvent&>(event).matches(QKeySequence::Paste)) {
        paste(box, QClipboard::Clipboard);
        return true;
    }
    if (event.type() == QEvent::MouseButtonRelease && QGuiApplication::clipboard()->supportsSelection() &&
        static_cast<QMouseEvent&>(event).button() == Qt::MiddleButton) {
        // Otherwise insert() would replace the selected text.
        box.deselect();
        paste(box, QClipboard::Selection);
        return true;
    }
    if (event.type() != QEvent::ContextMenu || box.contextMenuPolicy() != Qt::DefaultContextMenu)
        return false;
    auto* menu = box.createStandardContextMenu();
    // popup() returns at once, so the menu has to delete itself later.
    menu->setAttribute(Qt::WA_DeleteOnClose);
    for (auto* action : menu->actions())
        if (action->text().startsWith(QLineEdit::tr("&Paste"))) {
            // Removes Qt's own slot, or the text would be pasted twice.
            action->disconnect();
            QObject::connect(action, &QAction::triggered, &box, [&box] { paste(box, QClipboard::Clipboard); });
        }
    menu->popup(static_cast<QContextMenuEvent&>(event).globalPos());
    return true;
}

}  // namespace host
