/*
 * Turns each call into a mouse click or into the keys that lead to the same control, as
 * `by_keyboard` says at that moment; text is typed in both cases, once go_to() has brought the
 * focus to the box.
 */
#include "tests/support/hands.h"

#include <QTest>

#include "host/window/focus.h"
#include "tests/support/user.h"

namespace hands {

void go_to(const host::control& control) {
    if (!by_keyboard)
        return user::click(control);
    for (int steps = 0; steps < 60 && !control.has_focus(); ++steps) user::press(Qt::Key_Tab);
    QVERIFY2(control.has_focus(), qPrintable("no key leads to " + control.text()));
}

void push(const host::control& button) {
    go_to(button);
    if (by_keyboard)
        user::press(Qt::Key_Space);
}

void type_into(const host::control& box, const QString& text) {
    go_to(box);
    user::press(Qt::Key_A, Qt::ControlModifier);
    user::type(text);
}

void enter(const host::control& box, const QString& text) {
    type_into(box, text);
    user::press(Qt::Key_Return);
}

void push(const host::radio_button& choice) {
    if (!by_keyboard)
        return user::click(choice);
    if (choice.checked()) {
        go_to(choice);
        return user::press(Qt::Key_Space);
    }
    // The focus is read anew at each step, since a script may have moved it. Rows come before
    // columns: with buttons 20 high, a choice 30 further down gets Down, while one 5 further down
    // counts as the same row and is sought sideways.
    for (int steps = 0; steps < 200 && !choice.checked(); ++steps) {
        const auto* here = host::focus::current();
        if (!here || here->type_of() != choice.type_of())
            user::press(Qt::Key_Tab);
        else if (std::abs(here->y() - choice.y()) > choice.height() / 2)
            user::press(here->y() < choice.y() ? Qt::Key_Down : Qt::Key_Up);
        else
            user::press(here->x() < choice.x() ? Qt::Key_Right : Qt::Key_Left);
    }
    QVERIFY2(choice.checked(), qPrintable("no key leads to " + choice.text()));
}

}  // namespace hands
