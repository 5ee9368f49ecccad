/*
 * Presses keys before the windows are ready for them and checks where the text ends up. Enter in
 * w_sale pushes `pay`, which opens the dialog w_amount; Enter there pushes `ok`, which adds the
 * amount to `entered` and closes the dialog. From `entered` and the text of `name` the tests tell
 * which window got which key. Two of them grab the X server, to keep the window manager from
 * answering in the meantime.
 */
#include <linux/input-event-codes.h>
#include <xcb/xtest.h>
#include <QtTest>

#include "host/keys/x_server.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/window.h"
#include "tests/support/real_screen.h"
#include "tests/support/user.h"

namespace {

QStringList entered;

struct w_amount : host::window {
    w_amount() : window{{.width = 1200, .height = 600, .windowtype = host::window_type::response}} {
        ok.clicked.extend([this] {
            // The amount is read before the window closes, while its box is sure to exist.
            entered += amount.text();
            host::close(*this);
        });
    }
    host::single_line_edit amount{*this, {.x = 50, .y = 50, .width = 600, .height = 88, .taborder = 10}};
    host::command_button ok{
        *this, {.x = 50, .y = 250, .width = 300, .height = 100, .text = "确定", .taborder = 20}, {.is_default = true}};
};

struct w_sale : host::window {
    w_sale() : window{{.width = 3000, .height = 1600}} {
        pay.clicked.extend([] { host::open<w_amount>(); });
        // A key that is pressed while the button has the focus goes through this event into
        // `name`.
        key.extend([this] { return host::type_into(&name); });
    }
    host::single_line_edit name{*this, {.x = 50, .y = 50, .width = 600, .height = 88, .taborder = 10}};
    host::command_button pay{
        *this, {.x = 50, .y = 350, .width = 300, .height = 100, .text = "结账", .taborder = 30}, {.is_default = true}};
};

w_sale& sale() {
    return *host::the<w_sale>();
}

xcb_window_t id(const host::window& of) {
    return static_cast<xcb_window_t>(of.widget()->winId());
}

}  // namespace

/// Keys that are pressed before the program is ready for them. Only on an X server do they wait.
class test_typed_ahead : public QObject {
    Q_OBJECT

private slots:
    // A skip at this point passes over all the tests of the class.
    void initTestCase() {
        if (!real_screen::exists())
            QSKIP("needs a real screen");
    }
    void init() {
        entered.clear();
        host::open<w_sale>();
        QVERIFY(QTest::qWaitForWindowActive(sale().widget(), 30'000));
        user::read_window();
        sale().name.set_focus();
    }
    void cleanup() {
        host::close(host::the<w_sale>());
        host::run_posted();
    }

    void belongs_to_the_dialog_that_an_enter_opens() {
        for (const int pace : {2, 60}) {
            user::set_pace(pace);
            user::type_into(sale().name, "a");
            // Sent in one go, without waiting for the dialog: b still belongs to `name`, the first
            // Enter opens the dialog, 12 goes into it and the second Enter confirms it.
            user::type("b\n12\n");
            QTRY_COMPARE(entered, QStringList{"12"});
            QCOMPARE(sale().name.text(), "ab");
            entered.clear();
        }
    }

    void a_hasty_enter_confirms_nothing() {
        user::set_pace(70);
        // The first Enter opens the dialog, and the other two come too soon after it to be an
        // answer. After 350 ms `entered` must still be empty; only the Enter that is pressed then
        // adds its one empty text.
        const auto then = user::in_next_window([] {
            QVERIFY(host::the<w_amount>());
            QTest::qWait(350);
            QCOMPARE(entered, QStringList{});
            user::press(Qt::Key_Return);
        });
        user::type("\n\n\n");
        QTRY_COMPARE(entered, QStringList{""});
    }

    /// Otherwise no window would get keys any more when the other one closes before the window manager has answered.
    void a_window_that_asks_for_the_keyboard_does_not_have_it_yet() {
        QWidget other;
        other.show();
        QVERIFY(QTest::qWaitForWindowActive(&other, 30'000));
        sale().widget()->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(sale().widget(), 30'000));
        xcb_grab_server(host::x_server());  // the window manager can't answer
        other.activateWindow();
        QTest::qWait(50);
        // Kept for later, because a failed QCOMPARE returns at once and would leave the server
        // grabbed.
        const auto* has_it = QGuiApplication::focusWindow();
        xcb_ungrab_server(host::x_server());
        // xcb collects requests in a buffer; without the flush the ungrab might not reach the
        // server yet.
        xcb_flush(host::x_server());
        QCOMPARE(has_it, sale().widget()->windowHandle());
    }

    /// As at a click behind the dialog, while the window manager can't take the keyboard back.
    void a_window_behind_a_dialog_passes_the_keyboard_on() {
        const auto then = user::in_next_window([] {
            QTest::qWait(50);  // behind the Enter that has opened the dialog, no key waits
            auto* x = host::x_server();
            xcb_grab_server(x);
            // Gives the keyboard to the window behind the dialog, which has to hand it on without
            // any help from the window manager.
            xcb_set_input_focus(x, XCB_INPUT_FOCUS_PARENT, id(sale()), XCB_CURRENT_TIME);
            // X key codes are the Linux ones plus 8, so KEY_A, which is 30, is sent as 38.
            for (const quint8 kind : {XCB_KEY_PRESS, XCB_KEY_RELEASE})
                xcb_test_fake_input(x, kind, 8 + KEY_A, XCB_CURRENT_TIME, XCB_NONE, 0, 0, 0);
            QTest::qWait(50);
            const auto& dialog = *host::the<w_amount>();
            // This makes the first "a" of the comparison below, and the Enter that closes the
            // dialog makes the second. If the focus is elsewhere, the added words let the
            // comparison fail.
            entered += dialog.amount.text() + (host::x_focus() == id(dialog) ? "" : " without the keyboard");
            xcb_ungrab_server(x);
            user::press(Qt::Key_Return);
        });
        user::press(Qt::Key_Return);
        QCOMPARE(entered, (QStringList{"a", "a"}));
    }

    /// The dialog takes no key, as while it is only just opening.
    void a_window_that_got_the_keyboard_behind_a_dialog_has_it_afterwards() {
        const auto then = user::in_next_window([] {
            auto& dialog = *host::the<w_amount>();
            // Unmapping takes the keyboard from the dialog without closing it, and the focus falls
            // back to w_sale.
            xcb_unmap_window(host::x_server(), id(dialog));
            xcb_flush(host::x_server());
            QTRY_COMPARE(host::x_focus(), id(sale()));
            QTest::qWait(50);
            host::close(dialog);
        });
        user::press(Qt::Key_Return);
        user::type("b");
        QTRY_COMPARE(sale().name.text(), "b");
    }

    void the_number_pad_types_without_num_lock() {
        const auto press = [](Qt::Key key, Qt::KeyboardModifiers held = {}) {
            real_screen::press(key, Qt::KeypadModifier | held);
        };
        // Without num lock these keys arrive as Home, Left and Up, yet they must type the 7, 4 and
        // 8 printed on them.
        for (const auto key : {Qt::Key_Home, Qt::Key_Left, Qt::Key_Up}) press(key);
        QTRY_COMPARE(sale().name.text(), "748");
        user::press(Qt::Key_S, Qt::AltModifier);  // types nothing
        // With Shift the key does move the caret and selects the 8, which the 9 then replaces:
        // "748" becomes "749".
        press(Qt::Key_Left, Qt::ShiftModifier);
        user::type("9");
        QTRY_COMPARE(sale().name.text(), "749");
    }

    void a_text_that_is_typed_on_a_button_goes_to_its_box_in_order() {
        user::set_pace(2);
        // The first key must replace "old" instead of following it, and later keys must not
        // overtake it on the way to `name`.
        sale().name.set_text("old");
        sale().pay.set_focus();
        user::type("6901Ab");
        QTRY_COMPARE(sale().name.text(), "6901Ab");
    }
};

QTEST_MAIN(test_typed_ahead)
#include "test_typed_ahead.moc"
