#pragma once

#include <QApplication>
#include <QEvent>
#include <QWidget>
#include <cstdio>
#include <ctime>

/// Processor time of this program since its start, without the time that it has waited.
inline double used_milliseconds() {
    timespec used{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

/// Ends the program as soon as a window has been painted, and prints the processor time used.
class first_picture : public QObject {
public:
    first_picture() { qApp->installEventFilter(this); }

    inline static double left_out = 0;

protected:
    bool eventFilter(QObject* receiver, QEvent* event) override {
        const auto* widget = qobject_cast<QWidget*>(receiver);
        if (event->type() == QEvent::Paint && widget && widget->isWindow())
            QMetaObject::invokeMethod(this, &first_picture::end, Qt::QueuedConnection);
        return false;
    }

private:
    void end() {
        std::printf("%f\n", used_milliseconds() - left_out);
        std::fflush(stdout);
        std::_Exit(0);
    }
};
