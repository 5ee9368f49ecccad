/*
 * Lays a child widget over a dialog, which follows the dialog's size and paints an edge of one
 * pixel when the window has no frame.
 */
#include "host/style/dialog_edge.h"

#include <QEvent>
#include <QPainter>
#include <QWindow>

#include "host/style/style.h"

namespace host {

dialog_edge::dialog_edge(QWidget& dialog) : QWidget{&dialog} {
    setAttribute(Qt::WA_TransparentForMouseEvents);
    dialog.installEventFilter(this);
}

bool dialog_edge::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::Resize || event->type() == QEvent::Show) {
        const QRect all = parentWidget()->rect();
        setGeometry(all);
        // Only a ring of one pixel remains, so the dialog's content isn't covered.
        setMask(QRegion{all} - all.adjusted(1, 1, -1, -1));
        raise();
    }
    return false;
}

void dialog_edge::paintEvent(QPaintEvent*) {
    if (const auto* shown = window()->windowHandle(); shown && shown->frameMargins().isNull())
        QPainter{this}.fillRect(rect(), QColor{tone::edge_hover});
}

}  // namespace host
