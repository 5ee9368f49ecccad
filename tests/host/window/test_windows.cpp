/*
 * Drives windows, dialogs, notices and message boxes through their life and compares the events
 * they raise, in order, with an expected list. Windows derived from `noted` append to the shared
 * list `happened`, which init() empties before each test; cleanup() closes a w_main left open and
 * runs what is still posted. Opening a response window or a message box returns after it has
 * closed, so the steps to take meanwhile are queued beforehand with a zero timer or a post and run
 * inside its event loop.
 */
#include <QComboBox>
#include <QLabel>
#include <QMenu>
#include <QPushButton>
#include <QtTest>

#include "host/object/script_error.h"
#include "host/style/units.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/input.h"
#include "host/window/tab.h"
#include "host/window/window.h"
#include "tests/support/user.h"

using namespace host;

namespace {

QStringList happened;

/// A window that lists its events in `happened`, in their order.
struct noted : window {
    explicit noted(const window_design& values) : window{values} {
        // Setting the title to its present value still raises settext, which is why "settext"
        // follows "open" in the expected lists.
        open.extend([this] {
            happened << "open";
            set_title(title());
        });
        settext.extend([](const QString& text) { happened << "settext " + text; });
        resize.extend([] { happened << "resize"; });
        activate.extend([] { happened << "activate"; });
        closequery.extend([] { happened << "closequery"; });
        close.extend([] { happened << "close"; });
        // Posted while the window is being constructed, yet it runs after the opening events, once
        // run_posted() or an event loop gets to it.
        post([] { happened << "posted"; });
    }
};

// The constructor events are raised after the C++ constructors have run, or the handlers added
// here would come too late. The outer object gets its event before the one inside it.
struct outer_object : user_object {
    outer_object(container& parent, const design& placed) : user_object{parent, placed} {
        constructor.extend([] { happened << "outer"; });
        inner.constructor.extend([] { happened << "inner"; });
    }
    static_text inner{*this, {}};
};

struct pages : tab {
    pages(container& parent, const design& placed) : tab{parent, placed} {}
    tab_page first{*this, {.text = "一"}}, second{*this, {.text = "二"}};
};

// The page event reads the tag of `last`, a member declared after the tab. "page 1 of x" in the
// expected list thus shows that the first page is reported when the later controls exist too.
struct w_main : noted {
    w_main() : noted{{.width = 2000, .height = 1000, .title = "主"}} {
        last.constructor.extend([] { happened << "last"; });
        tab_1.selectionchanged.extend(
            [this](int, int now) { happened << QString{"page %1 of %2"}.arg(now).arg(last.tag()); });
    }
    pages tab_1{*this, {.width = 900, .height = 500}};
    outer_object object{*this, {}};
    static_text last{*this, {.tag = "x"}};
};

struct w_dialog : noted {
    w_dialog()
        : noted{{.width = 800,
                 .height = 600,
                 .title = "结账",
                 .windowtype = window_type::response,
                 .controlmenu = false}} {
        ok.clicked.extend([this] { host::close(*this); });
        cancel.clicked.extend([this] { host::close(*this); });
    }
    single_line_edit box{*this, {.taborder = 10}};
    command_button ok{*this, {.taborder = 20}};
    // With `cancel` set, Esc in the dialog clicks this button as long as it is enabled.
    command_button cancel{*this, {.taborder = 30}, {.cancel = true}};
};

struct w_failing : noted {
    w_failing() : noted{{.width = 800, .height = 600}} {
        open.extend([] { throw script_error{script_error::failed_call, "test"}; });
    }
};

struct w_notice : noted {
    w_notice() : noted{{.width = 400, .height = 200, .notice = true}} {}
};

}  // namespace

class test_windows : public QObject {
    Q_OBJECT

private slots:
    void init() { happened.clear(); }
    void cleanup() {
        // Runs after tests that opened no w_main as well, so close() must accept an empty result
        // from the<w_main>(). Running the posted calls here keeps them out of the next test's
        // list.
        close(the<w_main>());
        run_posted();
    }

    void converts_units() {
        // Widths and heights of the program's own layouts.
        const int across[][2] = {{0, 0}, {73, 16}, {4087, 894}, {2002, 438}, {-73, -16}};
        // The widths fit 7 pixels to 32 units: 73 * 7 / 32 = 15.97, which rounds to 16. Negative
        // values mirror the positive ones.
        for (const auto& [units, pixels] : across) QCOMPARE(x_to_pixels(units), pixels);
        QCOMPARE(x_to_units(16), 73);
        QCOMPARE(x_to_units(1024), 4681);
        // Heights take 4 units to a pixel, so 2008 gives 502, and -6 gives -1.5, which becomes -2.
        QCOMPARE(y_to_pixels(2008), 502);
        QCOMPARE(y_to_pixels(-6), -2);
    }

    void opens_in_order() {
        open<w_main>();
        QCOMPARE(happened, (QStringList{"outer", "inner", "last", "page 1 of x", "open", "settext 主", "activate"}));
        happened.clear();
        run_posted();
        QCOMPARE(happened, QStringList{"posted"});

        happened.clear();
        // Opening a window that is already open raises no event a second time.
        open<w_main>();
        QCOMPARE(happened, QStringList{});
        QCOMPARE(the<w_main>()->workspace_height(), 1000 - 104);
    }

    /// A drop-down list, menu or message of a dialog gets its keys at once: they don't wait for another dialog.
    void a_dialog_has_come_whatever_it_opens() {
        struct w_choice : window {
            w_choice() : window{{.width = 800, .height = 600, .windowtype = window_type::response}} {}
            drop_down_list_box list{*this, {.taborder = 10}, {.item = {"a", "b"}}};
        };
        open<w_main>();
        QTimer::singleShot(0, this, [&] {
            auto& dialog = *the<w_choice>();
            // A failed QTRY_VERIFY returns from the lambda at once. Without this guard the dialog
            // would then stay open and open<w_choice>() would never return.
            const auto end = qScopeGuard([&] { close(dialog); });
            QTRY_VERIFY(!input::dialog_opens());
            auto& list = static_cast<QComboBox&>(*dialog.list.widget());
            list.showPopup();
            // The popup of the list is a window of its own and takes the focus from the dialog.
            // That must not count as a dialog still on its way.
            QTRY_VERIFY(QGuiApplication::focusWindow() != dialog.widget()->windowHandle());
            QVERIFY(!input::dialog_opens());
            list.hidePopup();
            QMenu menu;
            menu.addAction("c");
            menu.popup({});
            QTRY_COMPARE(QGuiApplication::focusWindow(), menu.windowHandle());
            QVERIFY(!input::dialog_opens());
            menu.close();
            // Once the focus goes back to the window behind, the dialog is again one that has yet
            // to come, and dialog_opens() turns true.
            the<w_main>()->widget()->windowHandle()->requestActivate();
            QTRY_VERIFY(input::dialog_opens());
        });
        open<w_choice>();
        QVERIFY(!the<w_choice>());
    }

    void raises_resize_only_for_another_size() {
        struct w_wider : noted {
            w_wider() : noted{{.width = 800, .height = 600}} {
                // This handler runs after the one in `noted`, hence "settext " before "sized". The
                // resize event waits until the open event has ended, and comes once, before
                // activate.
                open.extend([this] {
                    set_size(900, 600);
                    happened << "sized";
                });
            }
        };
        open<w_wider>();
        QCOMPARE(happened, (QStringList{"open", "settext ", "sized", "resize", "activate"}));
        the<w_wider>()->set_size(901, 600);  // less than a pixel, and yet another size
        QCOMPARE(happened.last(), "resize");
        QCOMPARE(the<w_wider>()->width(), 901);
        close(the<w_wider>());
    }

    void is_on_the_screen_before_its_opener_goes_on() {
        struct w_patience : window {
            w_patience() : window{{.width = 400, .height = 400, .at_once = true}} {}
        };
        // No events are processed between these two lines, so open() itself must have brought the
        // window to the screen.
        open<w_patience>();
        QVERIFY(the<w_patience>()->on_screen());
        close(the<w_patience>());
    }

    void a_window_closed_in_its_own_event_lives_until_the_event_ends() {
        struct w_self : noted {
            w_self() : noted{{.width = 800, .height = 600}} {
                button.clicked.extend([this] {
                    host::close(*this);
                    // After close() the window and its button no longer count as alive, but their
                    // memory must last until the handler returns: the text is still read here. The
                    // second close() must do nothing, so closequery and close appear once each.
                    happened << (alive() || button.alive() ? "alive" : "dead") << button.text();
                    host::close(*this);
                });
            }
            command_button button{*this, {.width = 400, .height = 100, .text = "退出"}};
        };
        open<w_self>();
        // This reference must turn empty by itself when the window goes, which is checked apart
        // from the<w_self>().
        const ref<window> self{*the<w_self>()};
        happened.clear();
        QTest::mouseClick(the<w_self>()->button.widget(), Qt::LeftButton);
        QCOMPARE(happened, (QStringList{"closequery", "close", "dead", "退出"}));
        QVERIFY(!self && !the<w_self>());
        QCoreApplication::processEvents();
    }

    void a_dialog_returns_after_closing_while_timers_and_posts_go_on() {
        open<w_main>();
        run_posted();
        the<w_main>()->timer.extend([] {
            happened << "timer";
            // Stops the timer, so that "timer" is noted once. The post then runs inside the
            // dialog's own event loop, which shows that both timers and posts of the opener go on
            // behind a dialog.
            the<w_main>()->set_timer(0);
            the<w_main>()->post([] {
                auto& dialog = *the<w_dialog>();
                // Without a close box, neither Esc nor the window manager closes the dialog.
                QTest::keyClick(dialog.box.widget(), Qt::Key_Enter);
                // While the cancel button is disabled, Esc finds nothing to click. The Enter
                // before it presses nothing either, since neither button is the default one.
                dialog.cancel.set_enabled(false);
                QTest::keyClick(dialog.box.widget(), Qt::Key_Escape);
                dialog.widget()->close();
                happened << (the<w_dialog>() ? "still open" : "closed");
                dialog.cancel.set_enabled(true);
                QTest::keyClick(dialog.box.widget(), Qt::Key_Escape);
            });
        });
        the<w_main>()->set_timer(0.01);
        happened.clear();
        open<w_dialog>();
        happened << "returned";
        // The "activate" after "close" belongs to the main window, which is active again before
        // open<w_dialog>() returns.
        QCOMPARE(happened, (QStringList{"open", "settext 结账", "activate", "posted", "timer", "still open",
                                        "closequery", "close", "activate", "returned"}));
    }

    void a_notice_leaves_the_keyboard_where_it_is() {
        struct w_entry : window {
            w_entry() : window{{.width = 800, .height = 600}} {}
            single_line_edit box{*this, {.taborder = 10}};
        };
        host::open<w_entry>();
        auto& entry = *the<w_entry>();
        QVERIFY(QTest::qWaitForWindowActive(entry.widget()));
        const auto type = [](const QByteArray& text) {
            QTest::qWait(50);
            // Keys go to whichever window has the focus, so a notice that took it would swallow
            // them and the box would miss digits.
            for (const char letter : text) QTest::keyClick(QGuiApplication::focusWindow(), letter);
        };
        host::open<w_notice>();
        QVERIFY(the<w_notice>()->visible());
        type("12");
        host::open<w_main>();
        QVERIFY(QTest::qWaitForWindowActive(the<w_main>()->widget()));
        // Closing the main window must hand the focus back to the entry window and not to the
        // notice, which is still open.
        host::close(the<w_main>());
        type("34");
        QTRY_COMPARE(entry.box.text(), "1234");
        host::close(the<w_notice>());
        host::close(entry);
    }

    void a_window_that_fails_to_open_is_gone() {
        // The exception from the open event must not leave open(), or the test would end here.
        open<w_failing>();
        QVERIFY(!the<w_failing>());
    }

    void a_failing_destructor_keeps_no_window() {
        open<w_main>();
        the<w_main>()->last.destructor.extend([] { throw script_error{script_error::failed_call, "test"}; });
        close(the<w_main>());
        QVERIFY(!the<w_main>());
    }

    void a_refused_closing_keeps_the_window() {
        open<w_main>();
        bool refuse = true;
        // This handler is added to the one in `noted`. Returning 1 refuses the closing, 0 permits
        // it.
        the<w_main>()->closequery.extend([&] { return refuse ? 1 : 0; });
        close(the<w_main>());
        QVERIFY(the<w_main>());
        refuse = false;
        close(the<w_main>());
        QVERIFY(!the<w_main>());
    }

    void shows_message_boxes_in_chinese() {
        const auto press = [](const QString& caption) {
            // Queued before the message box opens, because message_box() blocks. It notes each
            // button, with a star for the default one, and then clicks the one with the given
            // caption.
            QTimer::singleShot(0, [caption] {
                QTRY_VERIFY(QApplication::activeWindow());
                auto* box = QApplication::activeWindow();
                const auto* text = box->findChild<QLabel*>("qt_msgbox_label");
                if (text->width() < text->sizeHint().width() || text->height() < text->sizeHint().height())
                    happened << "cut off";
                for (auto* button : box->findChildren<QPushButton*>()) {
                    happened << button->text() + (button->isDefault() ? "*" : "");
                    // The click is queued as well, so that the loop over the buttons ends before
                    // the box closes and its buttons go.
                    if (button->text() == caption)
                        QTimer::singleShot(0, button, &QPushButton::click);
                }
            });
        };
        press("否");
        // The last argument makes the second button the default, seen as "否*" below, and the
        // result is the number of the button pressed, counted from 1.
        QCOMPARE(message_box("提示", "打印小票？", icon::question, buttons::yes_no, 2), 2);
        press("确定");
        show_hour_glass();
        // Runs while the message is shown: the hourglass set just before must be gone, or the user
        // would face a busy pointer over a question.
        QTimer::singleShot(0, [] { QVERIFY(!QApplication::overrideCursor()); });
        QCOMPARE(message_box("提示", "会员卡号/编号，请录入其他编号 ...\r\n\r\n1\r\n\r\n2"), 1);
        QCOMPARE(happened, (QStringList{"是", "否*", "确定*"}));
    }

    /// Keys go to the message, not to the window behind it, which is only told of the text. That window doesn't get a
    /// quick second Enter either, after the message has closed.
    void keeps_keys_from_the_window_behind_a_message() {
        open<w_main>();
        QVERIFY(QTest::qWaitForWindowActive(the<w_main>()->widget()));
        QStringList pressed;
        the<w_main>()->key.extend([&](int code, unsigned long) {
            pressed += QString::number(code);
            return 1;
        });
        the<w_main>()->text_lost.extend([&] {
            pressed += "lost";
            return 1;
        });
        QTimer::singleShot(0, [] {
            auto* before = the<w_main>()->widget()->windowHandle();
            QTRY_VERIFY(QApplication::activeWindow() && QApplication::activeWindow() != the<w_main>()->widget());
            user::press_timed(Qt::Key_Escape, 1000);  // nobody can have read the message yet
            // Sent straight to the window behind. The final list has no entry for it, so the key
            // event was not raised there.
            QTest::keyClick(before, '4');
            QTest::qWait(350);
            user::scan("6901");
            QVERIFY(QApplication::activeModalWidget() || QApplication::activeWindow() != the<w_main>()->widget());
            user::press_timed(Qt::Key_Return, 1000);
        });
        message_box("提示", "...");
        QTRY_VERIFY(QApplication::activeWindow() == the<w_main>()->widget());
        // This Enter comes too soon after the message has closed and is dropped. The one after a
        // pause of 350 ms arrives as key code 13.
        user::press_timed(Qt::Key_Return, 280);
        QCOMPARE(pressed, QStringList{"lost"});
        QTest::qWait(350);
        user::press_timed(Qt::Key_Return, 1000);
        QCOMPARE(pressed, (QStringList{"lost", "13"}));
    }

    void takes_a_click_at_once_after_a_message_but_on_a_button_only_when_a_key_has_closed_it() {
        open<w_main>();
        auto& page = *the<w_main>();
        QVERIFY(QTest::qWaitForWindowActive(page.widget()));
        int clicks = 0;
        auto& button = page.open_user_object<command_button>(0, 0);
        button.set_size(400, 100);
        button.clicked.extend([&] { ++clicks; });
        // At 4 units to a pixel the button covers the pixels 0 to 25 from the top and `last`
        // covers 50 to 75. The clicks below at y = 3 and y = 55 thus hit one each.
        page.last.place(0, 200, 400, 100);
        page.last.widget()->raise();
        page.last.clicked.extend([&] { clicks += 10; });
        for (const bool by_key : {false, true}) {
            QTimer::singleShot(0, [&] {
                QTRY_VERIFY(QApplication::activeWindow() && QApplication::activeWindow() != page.widget());
                auto* box = QApplication::activeWindow();
                QTest::qWait(350);
                if (by_key)
                    return user::press_timed(Qt::Key_Return, 1000);
                const auto* ok = box->findChild<QPushButton*>();
                QTest::mouseClick(box->windowHandle(), Qt::LeftButton, {}, ok->mapTo(box, ok->rect().center()));
            });
            message_box("提示", "...");
            for (const int y : {3, 55})
                QTest::mouseClick(page.widget()->windowHandle(), Qt::LeftButton, {}, QPoint{3, y});
            // Closed by mouse, the message leaves the button deaf to a quick click, so only `last`
            // adds its 10. Closed by key, both take their click: 10 + 1 + 10 = 21. The count runs
            // on, so the order of the two rounds matters.
            QCOMPARE(clicks, by_key ? 21 : 10);
        }
    }

    /// A quick second Enter was not meant for the dialog that the first one has opened.
    void confirms_nothing_that_could_not_be_read_yet() {
        QTimer::singleShot(0, [] {
            auto& dialog = *the<w_dialog>();
            QTRY_VERIFY(QApplication::activeWindow() == dialog.widget());
            // Moved to the corner, so that the pixel (3, 3) clicked below lies on this button.
            dialog.ok.place(0, 0, 400, 100);
            dialog.ok.set_focus();
            user::press_timed(Qt::Key_Return, 1000);
            QTest::mouseClick(dialog.widget()->windowHandle(), Qt::LeftButton, {}, QPoint{3, 3});
            happened << (dialog.alive() ? "open" : "closed");
            QTest::qWait(350);
            user::press_timed(Qt::Key_Return, 1000);
        });
        happened.clear();
        open<w_dialog>();
        QVERIFY(happened.contains("open") && !the<w_dialog>());
    }
};

QTEST_MAIN(test_windows)
#include "test_windows.moc"
