/*
 * Turns the steps of a test into Qt events for single widgets or, on a real screen, into input
 * through `real_screen`. A click first finds the widget that lies at the place, and a key goes to
 * what `focused()` finds at that moment. Most actions end in `settle()`, so that their effects
 * have happened when they return. Once a row has failed, finding a target yields nothing and the
 * waits end early, which keeps later steps from working in the wrong window.
 */
#include "tests/support/user.h"

#include <cxxabi.h>
#include <QAbstractItemView>
#include <QApplication>
#include <QClipboard>
#include <QDialog>
#include <QInputMethodEvent>
#include <QMenu>
#include <QMessageBox>
#include <QPushButton>
#include <QTest>
#include <QWindow>

#include "host/style/units.h"
#include "host/window/focus.h"
#include "host/window/input.h"
#include "tests/support/fail_row.h"
#include "tests/support/real_screen.h"

namespace user {
namespace {

int apart = 5;

void settle() {
    // Posted work comes first, because it may cause events that `processEvents` then delivers.
    host::run_posted();
    QCoreApplication::processEvents();
    if (real_screen::exists())
        QTest::qWait(apart);
}

/// Null when the row has failed.
QWidget* focused() {
    if (QTest::currentTestFailed())
        return nullptr;
    // Under a message or a menu the program's own focus stays where it is.
    auto* above = QApplication::activePopupWidget();
    if (!above)
        above = qobject_cast<QDialog*>(QApplication::activeWindow());
    // A menu or message in which no part has the focus takes the key itself.
    if (above)
        return above->focusWidget() ? above->focusWidget() : above;
    const auto* control = host::focus::current();
    if (!control) {
        fail_row("a control should have the focus");
        return nullptr;
    }
    // A control can consist of several widgets; the key goes to the part that holds the focus.
    auto* inside = control->widget()->focusWidget();
    return inside ? inside : control->widget();
}

QString name_of(const QWidget& widget) {
    const auto* control = host::control_of(&widget);
    // `typeid` of a dereferenced object gives its most derived type, so a fault names the actual
    // class of the control, or that of the widget if it belongs to no control.
    const std::type_info& type = control ? typeid(*control) : typeid(widget);
    return QString{abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr)} +
           (control ? " \"" + control->text() + '"' : "");
}

struct target {
    QWidget* widget;
    QPoint at;
};

/// Finds the widget that a click hits at a place in units of the control: the control itself or one of its parts. The
/// tests' screen is small: a place outside the window, or outside a sheet in it, is clicked as if it had been scrolled
/// into view. No widget when the row has failed.
target reach(const host::control& control, int x, int y) {
    if (QTest::currentTestFailed())
        return {};
    auto& wanted = *control.widget();
    auto& window = *wanted.window();
    const QPoint inside{host::x_to_pixels(x), host::y_to_pixels(y)};
    const QPoint at = wanted.mapTo(&window, inside);
    // Walks up from the parent to the window itself. If the place lies outside one of these
    // rectangles, `childAt` could not find the widget there, so it is returned without the test
    // for covering.
    for (const auto* around = wanted.parentWidget(); around;
         around = around->isWindow() ? nullptr : around->parentWidget())
        if (!around->rect().contains(wanted.mapTo(around, inside)))
            return {&wanted, inside};
    auto* met = window.childAt(at);
    // `childAt` gives null where the window has no child; then the window itself is what was hit.
    if (!met)
        met = &window;
    // A part inside the control counts as a hit, and the place is converted to that part's own
    // coordinates. Whatever else was met covers the control, which fails the row.
    if (met == &wanted || wanted.isAncestorOf(met))
        return {met, met->mapFrom(&window, at)};
    fail_row(QString{"%1 should lie at %2, %3, but %4 does"}.arg(name_of(wanted)).arg(x).arg(y).arg(name_of(*met)));
    return {};
}

/// The same on a real screen, where only what is visible can be clicked.
QPoint seen_at(QWidget& wanted, QPoint inside) {
    // Both live outside the lambda, since the fault text after the wait reports what the last try
    // has met.
    QPoint at;
    const QWidget* met = nullptr;
    const auto is_seen = [&] {
        // Computed again on each try, because the window may still move while this waits.
        at = wanted.mapToGlobal(inside);
        met = QApplication::widgetAt(at);
        // A failed row ends the wait at once instead of after 30 seconds.
        return QTest::currentTestFailed() ||
               (met && (met == &wanted || wanted.isAncestorOf(met)) && met->window()->windowHandle()->isExposed());
    };
    if (!QTest::qWaitFor(is_seen, 30'000))
        fail_row(QString{"%1 should be seen at %2, %3, but %4 is"}
                     .arg(name_of(wanted))
                     .arg(at.x())
                     .arg(at.y())
                     .arg(met ? name_of(*met) : "nothing"));
    return at;
}

void click(const host::control& control, int x, int y, Qt::MouseButton button, Qt::KeyboardModifiers modifiers,
           int times) {
    if (real_screen::exists()) {
        const QPoint inside{host::x_to_pixels(x), host::y_to_pixels(y)};
        if (qobject_cast<QPushButton*>(control.widget()))
            read_window();
        real_screen::click(seen_at(*control.widget(), inside), button, modifiers, times);
        return settle();
    }
    const auto [widget, at] = reach(control, x, y);
    if (!widget)
        return;
    QTest::mouseClick(widget, button, modifiers, at);
    // A double click begins with the ordinary click above; the second event follows it.
    if (times == 2)
        QTest::mouseDClick(widget, button, modifiers, at);
    if (button == Qt::RightButton) {
        // The mouse events sent here bring no context menu event along, as a window system would,
        // so it is sent separately.
        QContextMenuEvent menu{QContextMenuEvent::Mouse, at, widget->mapToGlobal(at)};
        QCoreApplication::sendEvent(widget, &menu);
    }
    settle();
}

}  // namespace

void set_pace(int milliseconds) {
    apart = milliseconds;
}

void read_window() {
    if (!real_screen::exists() || QTest::currentTestFailed())
        return;
    // One pause is due for each window that gets the keyboard. The flag starts as true for the
    // first one, the connection made in the first call sets it again, and `exchange` below clears
    // it. That is a loop because yet another window may come to the front during the pause.
    static bool is_new = true;
    static const auto watch = QObject::connect(qApp, &QGuiApplication::focusWindowChanged, qApp, [] { is_new = true; });
    Q_UNUSED(watch);
    const auto is_ready = [] {
        const auto* front = QGuiApplication::focusWindow();
        return front && front->isExposed() && !host::input::dialog_opens();
    };
    if (!QTest::qWaitFor(is_ready, 30'000))
        return fail_row("a window should have the keyboard");
    // The program counts from the first paint, or from the end of a message. Both have been when this returns.
    QCoreApplication::processEvents();
    while (std::exchange(is_new, false)) QTest::qWait(host::hasty_presses::double_click);
}

std::unique_ptr<QTimer> in_next_window(const std::function<void()>& work) {
    auto look = std::make_unique<QTimer>();
    // The dialog that is open now does not count as the next one. `QPointer` becomes null when
    // that dialog is deleted, so a new one at the same address is not mistaken for it.
    look->callOnTimeout([timer = look.get(), before = QPointer{QApplication::activeModalWidget()}, work] {
        const auto* now = QApplication::activeModalWidget();
        if (!now || now == before || !now->isActiveWindow() || !now->windowHandle()->isExposed())
            return;
        // The work may process events itself; a timer still running would start it a second time.
        timer->stop();
        const QString title = now->windowTitle();
        if (real_screen::exists())
            QTest::qWait(apart);
        // An exception must not pass through Qt's event loop, so it becomes a fault of the row.
        try {
            work();
        } catch (const std::exception& fault) {
            fail_row("in the window \"" + title + "\": " + fault.what());
        }
        // The click that opened this window returns only after it has closed, so a failed row must
        // not leave it open.
        close_dialogs_of_failed_row();
    });
    look->start(5);
    return look;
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
    if (qobject_cast<QPushButton*>(&widget))
        read_window();
    if (real_screen::exists())
        real_screen::click(seen_at(widget, at));
    else if (!QTest::currentTestFailed())
        QTest::mouseClick(&widget, Qt::LeftButton, {}, at);
    settle();
}

/// Finds a visible entry of a list or menu; null as long as there is none.
static std::pair<QWidget*, QPoint> find_entry(const QString& entry) {
    for (auto* top : QApplication::topLevelWidgets()) {
        // Dropped-down lists and menus are top-level widgets of their own. Windows and dialogs are
        // passed over, so that a list lying inside one is not taken for them.
        if (!top->isVisible() || top->windowType() == Qt::Window || top->windowType() == Qt::Dialog)
            continue;
        if (auto* menu = qobject_cast<QMenu*>(top))
            for (auto* action : menu->actions())
                if (action->text() == entry)
                    return {menu, menu->actionGeometry(action).center()};
        auto* list = qobject_cast<QAbstractItemView*>(top);
        if (!list)
            list = top->findChild<QAbstractItemView*>();
        if (!list)
            continue;
        const auto found =
            list->model()->match(list->model()->index(0, 0), Qt::DisplayRole, entry, 1, Qt::MatchExactly);
        if (!found.isEmpty())
            return {list->viewport(), list->visualRect(found[0]).center()};
    }
    return {};
}

void choose(const QString& entry) {
    if (QTest::currentTestFailed())
        return;
    if (!QTest::qWaitFor([&] { return find_entry(entry).first; }, 30'000))
        return fail_row("a list or menu with " + entry + " should be open");
    // The wait only tells that the entry exists, so it is looked up once more for its place.
    const auto [list, at] = find_entry(entry);
    if (!real_screen::exists())
        QTest::mouseMove(list, at);  // lists take no click before that
    click(*list, at);
}

void drag(QPoint from, QPoint to) {
    if (real_screen::exists()) {
        real_screen::drag(from, to);
        return settle();
    }
    // All events go to the widget that was pressed, as on a real screen.
    const QPointer pressed = QApplication::widgetAt(from);
    // `at` is a place on the screen; the widget also gets it in its own coordinates, which may lie
    // outside of it.
    const auto send = [&](QEvent::Type type, QPoint at, Qt::MouseButton button, Qt::MouseButtons held) {
        QMouseEvent event{type, pressed->mapFromGlobal(QPointF{at}), at, button, held, {}};
        QApplication::sendEvent(pressed, &event);
    };
    QCursor::setPos(from);
    send(QEvent::MouseButtonPress, from, Qt::LeftButton, Qt::LeftButton);
    // Goes by way of the middle: from (0, 0) to (100, 40) the first move ends at (50, 20).
    send(QEvent::MouseMove, (from + to) / 2, Qt::NoButton, Qt::LeftButton);
    send(QEvent::MouseMove, to, Qt::NoButton, Qt::LeftButton);
    // `held` describes the state after the event, so it is empty for the release.
    send(QEvent::MouseButtonRelease, to, Qt::LeftButton, {});
    settle();
}

void answer() {
    const auto* message = qobject_cast<QMessageBox*>(QApplication::activeWindow());
    if (!message)
        return fail_row("a message should be open");
    click(*message->defaultButton(), message->defaultButton()->rect().center());
}

void turn_wheel(QWidget& widget, QPoint at, int notches) {
    if (real_screen::exists()) {
        real_screen::turn_wheel(seen_at(widget, at), notches);
        return settle();
    }
    // Qt reports one notch of a usual wheel as 120. With `notches` 3 there are three events of
    // -120, with -2 two events of +120.
    for (int i = 0; i < std::abs(notches); ++i) {
        QWheelEvent turn{at, widget.mapToGlobal(QPointF{at}), {}, {0, notches > 0 ? -120 : 120}, {}, {}, {}, false};
        // Qt passes only events from outside on to the parent.
        QSpontaneKeyEvent::setSpontaneous(&turn);
        qApp->notify(&widget, &turn);
    }
    settle();
}

void type(const QString& text) {
    QString keys;
    // ASCII letters are collected and sent together, before any other letter and at the end, which
    // keeps the order: "a保b" becomes the key a, a composed 保 and the key b. Without a real screen
    // `focused()` is asked for each key, as a key may move the focus.
    const auto send_keys = [&] {
        if (real_screen::exists() && !keys.isEmpty())
            real_screen::type(keys, apart);
        else
            for (const QChar letter : keys)
                if (auto* box = focused())
                    QTest::keyClick(box, letter.toLatin1());
        keys.clear();
    };
    // Whole code points are needed here: a character made of two UTF-16 units is handed over in
    // one piece.
    for (const char32_t letter : text.toUcs4()) {
        if (letter < 0x80) {
            keys += QChar{letter};
            continue;
        }
        send_keys();
        // As an input method hands over what it has composed.
        QInputMethodEvent composed;
        composed.setCommitString(QString::fromUcs4(&letter, 1));
        if (auto* box = real_screen::exists() ? QGuiApplication::focusObject() : focused())
            QCoreApplication::sendEvent(box, &composed);
    }
    send_keys();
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
    // With nothing to paste, deleting the selected text leads to the same end, an empty box.
    if (text.isEmpty())
        press(Qt::Key_Delete);
    else
        press(Qt::Key_V, Qt::ControlModifier);
}

void press(Qt::Key key, Qt::KeyboardModifiers modifiers) {
    if (!real_screen::exists()) {
        if (auto* box = focused())
            QTest::keyClick(box, key, modifiers);
        return settle();
    }
    if (key == Qt::Key_Return || key == Qt::Key_Space)
        read_window();
    // A second Enter that comes too quickly only moves the focus.
    static QElapsedTimer since_enter;
    while (key == Qt::Key_Return && since_enter.isValid() && since_enter.elapsed() < host::hasty_presses::too_soon)
        QTest::qWait(10);
    real_screen::press(key, modifiers);
    if (key == Qt::Key_Return)
        since_enter.start();
    settle();
}

void scan(const QString& code) {
    // Only the time stamps are 2 ms apart, nothing waits: a code of 13 digits with its Enter spans
    // 28 ms.
    for (const QChar letter : code) press_timed({}, 2, letter);
    press_timed(Qt::Key_Return, 2);
    settle();
}

void press_timed(Qt::Key key, int later, const QString& text, bool held) {
    // A clock that moves only by `later`, so the speed of the machine has no influence on the
    // stamps. Press and release of a key share one stamp.
    static quint64 now = 0;
    now += static_cast<quint64>(later);
    // The press may close the window; the pointer is then null and the release is dropped.
    const QPointer<QWindow> front = QGuiApplication::focusWindow();
    for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent event{type, key, {}, text, held};
        event.setTimestamp(now);
        if (front)
            QCoreApplication::sendEvent(front, &event);
    }
}

void press_timed(const QString& keys, int apart, const std::function<void()>& then) {
    QEventLoop hands;
    const std::function<void(qsizetype)> go_on = [&](qsizetype next) {
        // A dialog that is open but not yet active would miss the key, so the same key is tried
        // again 20 ms later.
        if (const auto* dialog = QApplication::activeModalWidget(); dialog && !dialog->isActiveWindow())
            return QTimer::singleShot(20, [&, next] { go_on(next); });
        if (next == keys.size()) {
            then();
            return hands.quit();
        }
        // After an Enter there is time for a dialog to open.
        const bool enter = keys[next] == '\n';
        // The next step is scheduled before this key is sent. An Enter may open a dialog that
        // keeps `press_timed` from returning until it closes, and the timer still fires inside
        // that dialog's loop.
        QTimer::singleShot(enter ? 20 : 1, [&, next] { go_on(next + 1); });
        // The first key keeps a distance of 1000 ms from whatever was pressed before: "12\n" with
        // `apart` 30 moves the clock by 1000, 30 and 30.
        press_timed(enter ? Qt::Key_Return : Qt::Key{}, next == 0 ? 1000 : apart,
                    enter ? QString{} : keys.sliced(next, 1));
    };
    QTimer::singleShot(20, [&] { go_on(0); });
    hands.exec();
    settle();
}

}  // namespace user
