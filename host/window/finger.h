#pragma once

#include <QPointer>
#include <QScrollBar>
#include <QTimer>
#include <QTouchEvent>
#include <QWindow>
#include <optional>

namespace host {

/// The mouse of a touch screen. Fingers slip, and never hit the same pixel twice: a tap clicks where the finger was put
/// down, two of them are a double click, and a swipe moves the scroll bar of what lies there.
class finger {
public:
    finger();
    /// Returns false when Qt itself is to make a mouse of this touch.
    bool take(QWindow& window, QTouchEvent& touch);
    /// Notes a key: the taps before and after it are no double click.
    void typed() { before_.reset(); }
    /// Whether a tap is on its way: a finger is down, or its click hasn't had its release.
    bool taps() const { return pressed_ || (down_ && !swipes_ && waits_.isActive()); }

private:
    struct place {
        QPointF on_screen;
        quint64 time;
    };
    void put_down(QPointF at, quint64 time);
    void click(QWindow& window, const place& at);
    void release();
    /// Finds the visible scroll bar that moves this widget or what lies around it.
    void take_bar(QWidget* widget, Qt::Orientation along);
    void scroll(QPointF way);

    int id_ = 0;  ///< of the finger; others beside it do nothing
    QPointF from_;
    std::optional<place> down_;    ///< where it clicks when it is lifted
    std::optional<place> before_;  ///< the last tap, if another one makes it a double click
    bool swipes_ = false;
    QTimer waits_;              ///< for the finger to be lifted; then it may be a palm, or its window may have closed
    int waited_ = 0;            ///< in tenths of a second. While the program is busy, time stands still
    QPointer<QScrollBar> bar_;  ///< moved by a swipe
    int bar_from_ = 0;
    double lines_ = 1;  ///< in one pixel, where the bar counts lines

    std::optional<place> pressed_;  ///< where the mouse button is held
    QPointer<QWindow> pressed_in_;
    QTimer releases_;
};

}  // namespace host
