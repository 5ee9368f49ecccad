/*
 * Keeps windows within reach when screens change. Each change restarts one timer, and only when it
 * runs out are the visible windows and dialogs checked, so a burst of changes leads to one pass.
 */
#include "host/window/screens.h"

#include <QApplication>
#include <QScreen>
#include <QTimer>

namespace host {

void follow_screens() {
    auto& settled = *new QTimer{qApp};
    settled.setSingleShot(true);
    settled.setInterval(500);  // window managers move windows as well
    settled.callOnTimeout([] {
        for (auto* top : QApplication::topLevelWidgets())
            if (top->isVisible() && (top->windowType() == Qt::Window || top->windowType() == Qt::Dialog))
                keep_on_screen(*top);
    });
    const auto changed = [&settled] { settled.start(); };
    // Also serves the screens that are added later, so that a change of their free area starts the
    // timer too.
    const auto follow = [changed](QScreen* screen) {
        QObject::connect(screen, &QScreen::availableGeometryChanged, screen, changed);
    };
    for (auto* screen : QGuiApplication::screens()) follow(screen);
    QObject::connect(qApp, &QGuiApplication::screenAdded, &settled, follow);
    QObject::connect(qApp, &QGuiApplication::screenRemoved, &settled, changed);
}

void keep_on_screen(QWidget& top) {
    const QRect frame = top.frameGeometry();
    // There is no screen at the centre once its screen has gone; the primary one takes over then.
    const auto* screen = QGuiApplication::screenAt(frame.center());
    const QRect room = (screen ? screen : QGuiApplication::primaryScreen())->availableGeometry();
    constexpr int edge = 8;  // which window managers may hide
    if (room.isEmpty() || room.adjusted(-edge, -edge, edge, edge).contains(frame))
        return;
    if (top.isMaximized())
        return top.setGeometry(room);  // there is no window manager
    // With a room from 0 to 1919, a frame 800 wide at 1500 moves to 1120. One 2000 wide would get
    // -80, which the outer maximum lifts to 0.
    top.move(std::max(room.left(), std::min(frame.left(), room.right() + 1 - frame.width())),
             std::max(room.top(), std::min(frame.top(), room.bottom() + 1 - frame.height())));
}

}  // namespace host
