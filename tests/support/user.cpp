#include "tests/support/user.h"

#include <cxxabi.h>
#include <QApplication>
#include <QClipboard>
#include <QDialog>
#include <QInputMethodEvent>
#include <QTest>
#include <QWindow>

#include "host/style/units.h"
#include "host/window/focus.h"
#include "tests/support/real_screen.h"

namespace user {
namespace {

int apart = 5;

void settle() {
    host::run_posted();
    QCoreApplication::processEvents();
    if (real_screen::exists())
        QTest::qWait(apart);
}

QWidget* focused() {
    // Under a message the program's own focus stays where it is.
    if (auto* message = qobject_cast<QDialog*>(QApplication::activeWindow()); message && message->focusWidget())
        return message->focusWidget();
    const auto* control = host::focus::current();
    if (!control)
        qFatal("nothing has the focus");
    auto* inside = control->widget()->focusWidget();
    return inside ? inside : control->widget();
}

QString name_of(const QWidget& widget) {
    const auto* control = host::control_of(&widget);
    const std::type_info& type = control ? typeid(*control) : typeid(widget);
    return QString{abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr)} +
           (control ? " \"" + control->text() + '"' : "");
}

struct target {
    QWidget* widget;
    QPoint at;
};

/// What the pointer meets at a place in units of the control: itself or one of its parts. The tests' screen is small:
/// what lies beyond the window, or beyond a sheet in it, is pressed as if it had been scrolled there.
target reach(const host::control& control, int x, int y) {
    auto& wanted = *control.widget();
    auto& window = *wanted.window();
    const QPoint inside{host::x_to_pixels(x), host::y_to_pixels(y)};
    const QPoint at = wanted.mapTo(&window, inside);
    for (const auto* around = wanted.parentWidget(); around;
         around = around->isWindow() ? nullptr : around->parentWidget())
        if (!around->rect().contains(wanted.mapTo(around, inside)))
            return {&wanted, inside};
    auto* met = window.childAt(at);
    if (!met)
        met = &window;
    if (met != &wanted && !wanted.isAncestorOf(met))
        qFatal("%s can't be clicked at %d, %d: %s lies there", qPrintable(name_of(wanted)), x, y,
               qPrintable(name_of(*met)));
    return {met, met->mapFrom(&window, at)};
}

/// The same on a real screen, where nothing is reached that can't be seen.
QPoint seen_at(QWidget& wanted, QPoint inside) {
    if (!QTest::qWaitForWindowExposed(wanted.window()))
        qFatal("the window of %s is not on the screen", qPrintable(name_of(wanted)));
    const QPoint at = wanted.mapToGlobal(inside);
    const auto* met = QApplication::widgetAt(at);
    if (!met || (met != &wanted && !wanted.isAncestorOf(met)))
        qFatal("%s can't be seen at %d, %d: %s lies there", qPrintable(name_of(wanted)), at.x(), at.y(),
               met ? qPrintable(name_of(*met)) : "nothing");
    return at;
}

void click(const host::control& control, int x, int y, Qt::MouseButton button, Qt::KeyboardModifiers modifiers,
           int times) {
    if (real_screen::exists()) {
        const QPoint inside{host::x_to_pixels(x), host::y_to_pixels(y)};
        real_screen::click(seen_at(*control.widget(), inside), button, modifiers, times);
        return settle();
    }
    const auto [widget, at] = reach(control, x, y);
    QTest::mouseClick(widget, button, modifiers, at);
    if (times == 2)
        QTest::mouseDClick(widget, button, modifiers, at);
    settle();
}

}  // namespace

void set_pace(int milliseconds) {
    apart = milliseconds;
}

void in_next_window(std::function<void()> work) {
    auto* look = new QTimer;
    const QPointer before{QApplication::activeWindow()};
    look->callOnTimeout([=, work = std::move(work), tries = 0]() mutable {
        const auto* now = QApplication::activeWindow();
        if (++tries == 1000)
            qFatal("no window has come up");
        if (!now || now == before || !now->windowHandle()->isExposed())
            return;
        look->stop();
        look->deleteLater();
        QTest::qWait(apart);
        work();
    });
    look->start(5);
}

void click(const host::control& control) {
    click(control, control.width() / 2, control.height() / 2);
}

void click(const host::control& control, int x, int y, Qt::KeyboardModifiers modifiers) {
    click(control, x, y, Qt::LeftButton, modifiers, 1);
}

void right_click(const host::control& control, int x, int y) {
    click(control, x, y, Qt::RightButton, {}, 1);
}

void double_click(const host::control& control, int x, int y) {
    click(control, x, y, Qt::LeftButton, {}, 2);
}

void click(QWidget& widget, QPoint at) {
    if (real_screen::exists())
        real_screen::click(seen_at(widget, at));
    else
        QTest::mouseClick(&widget, Qt::LeftButton, {}, at);
    settle();
}

void turn_wheel(QWidget& widget, QPoint at, int notches) {
    if (real_screen::exists()) {
        real_screen::turn_wheel(seen_at(widget, at), notches);
        return settle();
    }
    for (int i = 0; i < std::abs(notches); ++i) {
        QWheelEvent turn{at, widget.mapToGlobal(QPointF{at}), {}, {0, notches > 0 ? -120 : 120}, {}, {}, {}, false};
        QCoreApplication::sendEvent(&widget, &turn);
    }
    settle();
}

void type(const QString& text) {
    QString keys;
    const auto strike = [&] {
        if (real_screen::exists() && !keys.isEmpty())
            real_screen::type(keys, apart);
        else
            for (const QChar letter : keys) QTest::keyClick(focused(), letter.toLatin1());
        keys.clear();
    };
    for (const char32_t letter : text.toUcs4()) {
        if (letter < 0x80) {
            keys += QChar{letter};
            continue;
        }
        strike();
        // As an input method hands over what it has composed.
        QInputMethodEvent composed;
        composed.setCommitString(QString::fromUcs4(&letter, 1));
        QCoreApplication::sendEvent(real_screen::exists() ? QGuiApplication::focusObject() : focused(), &composed);
    }
    strike();
    settle();
}

void type_into(const host::control& box, const QString& text) {
    click(box);
    press(Qt::Key_A, Qt::ControlModifier);
    type(text);
}

void enter(const QString& text) {
    type(text);
    press(Qt::Key_Return);
}

void enter(const host::control& box, const QString& text) {
    type_into(box, text);
    press(Qt::Key_Return);
}

void paste(const QString& text) {
    QGuiApplication::clipboard()->setText(text);
    press(Qt::Key_A, Qt::ControlModifier);
    if (text.isEmpty())
        press(Qt::Key_Delete);
    else
        press(Qt::Key_V, Qt::ControlModifier);
}

void press(Qt::Key key, Qt::KeyboardModifiers modifiers) {
    if (real_screen::exists())
        real_screen::press(key, modifiers);
    else
        QTest::keyClick(focused(), key, modifiers);
    settle();
}

void scan(const QString& code) {
    for (const QChar letter : code) strike({}, 2, letter);
    strike(Qt::Key_Return, 2);
    settle();
}

void strike(Qt::Key key, int later, const QString& text, bool held) {
    static quint64 now = 0;
    now += static_cast<quint64>(later);
    const QPointer<QWindow> front = QGuiApplication::focusWindow();
    for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent event{type, key, {}, text, held};
        event.setTimestamp(now);
        if (front)
            QCoreApplication::sendEvent(front, &event);
    }
}

void strike(const QString& keys, int apart, const std::function<void()>& then) {
    QEventLoop hands;
    const std::function<void(qsizetype)> go_on = [&](qsizetype next) {
        if (const auto* dialog = QApplication::activeModalWidget(); dialog && !dialog->isActiveWindow())
            return QTimer::singleShot(20, [&, next] { go_on(next); });
        if (next == keys.size()) {
            then();
            return hands.quit();
        }
        // A dialog comes up in between.
        const bool enter = keys[next] == '\n';
        QTimer::singleShot(enter ? 20 : 1, [&, next] { go_on(next + 1); });
        strike(enter ? Qt::Key_Return : Qt::Key{}, next == 0 ? 1000 : apart, enter ? QString{} : keys.sliced(next, 1));
    };
    QTimer::singleShot(20, [&] { go_on(0); });
    hands.exec();
    settle();
}

}  // namespace user
