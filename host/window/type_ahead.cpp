/*
 * While a message stands, an event filter on the application sees events before their receivers
 * do. Key presses go through keep(), which gathers them as text, and input for a window other than
 * the message's is swallowed. The filter ends with the object.
 */
#include "host/window/type_ahead.h"

#include <QApplication>
#include <QKeyEvent>
#include <QWindow>

#include "host/window/application.h"
#include "host/window/input.h"

namespace host {

type_ahead::type_ahead(QWidget& message) : message_{message} {
    qApp->installEventFilter(this);
}

bool type_ahead::eventFilter(QObject* receiver, QEvent* event) {
    if (QApplication::activeModalWidget())
        return false;
    // Input reaches a QWindow before the widgets in it, so stopping it there keeps it from them
    // too.
    const bool elsewhere = receiver->isWindowType() && receiver != message_.windowHandle();
    switch (event->type()) {
        case QEvent::KeyPress:
            return keep(*static_cast<QKeyEvent*>(event)) || elsewhere;
        case QEvent::MouseButtonPress:
            if (elsewhere)
                message_.activateWindow();
            return elsewhere;
        case QEvent::Close:
            if (elsewhere)
                event->ignore();
            return elsewhere;
        case QEvent::KeyRelease:
        case QEvent::MouseButtonRelease:
        case QEvent::MouseButtonDblClick:
        case QEvent::Wheel:
            return elsewhere;
        default:
            return false;
    }
}

/// False for a key that answers the message.
bool type_ahead::keep(const QKeyEvent& key) {
    // Enter and a space count as typing only once a line is begun: after 12, Enter adds a line
    // break, and a second Enter answers the message.
    const bool begun = !text_.isEmpty() && !text_.endsWith(u'\n');
    const QString typed = key_code(key) == key_enter ? u"\n"_qs : key.text();
    if (typed.isEmpty() || (!begun && typed[0].isSpace()) || (typed != u"\n" && !typed[0].isPrint()))
        return false;
    text_ += typed;
    return true;
}

}  // namespace host
