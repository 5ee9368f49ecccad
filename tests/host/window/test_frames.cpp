/*
 * Checks how a frame window lays out, shows, activates and closes its sheets, and where the focus
 * goes meanwhile. Opening w_frame opens the bar and then the home sheet, so each test starts with
 * both, and closing it afterwards has to take them along. The windows write their events to the
 * shared list happened. Tests that compare the order of events clear it first, unless they check
 * the opening itself.
 */
#include <QScrollArea>
#include <QScrollBar>
#include <QtTest>

#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/focus.h"
#include "host/window/frame.h"
#include "host/window/status_bar.h"
#include "tests/support/user.h"

using namespace host;

namespace {

QStringList happened;

struct w_sheet : window {
    explicit w_sheet(const QString& name) : window{{.width = 4690, .height = 2380, .title = name}} {
        open.extend([this] { happened << "open " + title(); });
        activate.extend([this] { happened << "activate " + title(); });
        deactivate.extend([this] { happened << "deactivate " + title(); });
        resize.extend([this] { happened << QString{"resize %1 %2 %3"}.arg(title()).arg(width()).arg(height()); });
        close.extend([this] { happened << "close " + title(); });
    }
    single_line_edit box{*this, {.width = 400, .height = 80, .taborder = 10}};
    multi_line_edit list{*this, {.x = 500, .y = 100, .width = 4000, .height = 400, .taborder = 20}};
    user_object panel{*this, {.y = 600, .width = 1000, .height = 400}};
};
struct w_home : w_sheet {
    w_home() : w_sheet{"首页"} {}
};
struct w_desk : w_sheet {
    w_desk() : w_sheet{"收银"} {}
};

/// A bar whose text opens a sheet as soon as it gets the focus.
struct w_bar : window {
    w_bar() : window{{.width = 242, .height = 116, .windowtype = window_type::child, .titlebar = false}} {
        resize.extend([] { happened << "bar resized"; });
        // Hands the focus on at once. The text must not keep it, or a second click would bring no
        // new getfocus and the sheet would stay behind.
        home.getfocus.extend([] { the<w_home>()->set_focus(); });
    }
    static_text home{*this, {.width = 400, .height = 88, .text = "首页"}};
};

struct w_frame : frame_window {
    w_frame() : frame_window{{.width = 5000, .height = 2604, .title = "云店"}} {
        open.extend([] {
            // The bar has to exist before the first layout, as the resize handler below uses it
            // unchecked. That handler runs only after this one is through.
            host::open<w_bar>();
            open_sheet<w_home>();
        });
        resize.extend([this](auto, int width, int height) {
            happened << "layout";
            // What remains above the bar, which is 116 high, and the status bar goes to the
            // sheets. The height passed in is the inner one: 2500 for a frame of 2604.
            const int free = height - 116 - status.height();
            mdi_1().place(0, 0, width, free);
            the<w_bar>()->move_to(0, free);
            the<w_bar>()->set_size(width, 116);
        });
    }
    status_bar status{*this, {}};
};

}  // namespace

class test_frames : public QObject {
    Q_OBJECT

private slots:
    void init() {
        happened.clear();
        open<w_frame>();
    }
    void cleanup() {
        close(the<w_frame>());
        run_posted();
        // Closing the frame closes its sheets and child windows too. They are looked for only
        // after the posted work has run.
        QVERIFY(!the<w_home>() && !the<w_bar>());
    }

    void lays_out_once_with_its_sheets_and_child_windows() {
        auto& frame = *the<w_frame>();
        const int free = 2500 - 116 - frame.status.height();
        // One layout is enough, and it comes after the sheet is open and active. The sheet takes
        // the size of the area, 5000 wide, instead of its own 4690.
        QCOMPARE(happened, (QStringList{"open 首页", "activate 首页", "layout",
                                        QString{"resize 首页 5000 %1"}.arg(free), "bar resized"}));
        QCOMPARE(frame.mdi_1().type_of(), control_type::mdi_client);
        QCOMPARE(the<w_bar>()->widget()->parentWidget(), frame.widget());
        QVERIFY(the<w_home>()->box.has_focus());
    }

    void an_open_sheet_only_comes_to_the_front() {
        open_sheet<w_desk>();
        happened.clear();
        // The sheet is open already, so there is no second "open" in the list. The next call finds
        // it in front and logs nothing at all.
        open_sheet<w_home>();
        open_sheet<w_home>();
        QCOMPARE(happened, (QStringList{"deactivate 收银", "activate 首页"}));
        QVERIFY(the<w_home>()->visible() && !the<w_desk>()->visible());
        QCOMPARE(the<w_frame>()->active_sheet().get(), the<w_home>().get());
        QCOMPARE(the<w_frame>()->sheets().size(), 2U);
    }

    void a_button_leads_back_to_its_sheet_each_time() {
        open_sheet<w_desk>();
        auto* button = the<w_bar>()->home.widget();
        // The second round shows that the text has really lost the focus in between and can get it
        // again.
        for (int i = 0; i < 2; ++i) {
            QTest::mouseClick(button, Qt::LeftButton);
            QVERIFY(the<w_home>()->box.has_focus());
            the<w_desk>()->box.set_focus();
            QVERIFY(the<w_desk>()->visible());
        }
    }

    /// Text that is typed after a click on a disabled box goes nowhere, also when another program was used meanwhile.
    void a_sheet_itself_is_no_control() {
        auto& home = *the<w_home>();
        QVERIFY(QTest::qWaitForWindowActive(the<w_frame>()->widget()));
        home.box.set_enabled(false);
        QTest::mouseClick(home.box.widget(), Qt::LeftButton);
        QVERIFY(!focus::current());
        // Imitates the return from another program, when Qt gives the focus back to the sheet's
        // own widget. That widget is not a control, so there is still no current one.
        home.widget()->clearFocus();
        home.widget()->setFocus(Qt::ActiveWindowFocusReason);
        QVERIFY(!focus::current());
    }

    void a_double_click_that_opens_a_sheet_does_nothing_on_it() {
        // Puts a text at the same place on whichever sheet is given, so that a click at one point
        // of the frame hits the text of the sheet in front.
        const auto text_on = [](window& sheet) -> static_text& {
            auto& text = sheet.open_user_object<static_text>(500, 300);
            text.set_size(500, 100);
            return text;
        };
        text_on(*the<w_home>()).clicked.extend([&] {
            open_sheet<w_desk>();
            text_on(*the<w_desk>()).doubleclicked.extend([] { happened << "doubleclicked"; });
        });
        const auto double_click = [] {
            QTest::mouseDClick(the<w_frame>()->widget()->windowHandle(), Qt::LeftButton, {}, {130, 80});
            return happened.count("doubleclicked");
        };
        // The first click opens the other sheet under the pointer, and the rest of the double
        // click falls on its text without counting. The next double click both starts and ends
        // there, so it counts once.
        QCOMPARE(double_click(), 0);
        QVERIFY(the<w_desk>());
        QCOMPARE(double_click(), 1);
    }

    void closing_the_active_sheet_shows_the_one_before() {
        open_sheet<w_desk>();
        happened.clear();
        close(the<w_desk>());
        // A sheet that closes logs no "deactivate", unlike one that is merely covered by another.
        QCOMPARE(happened, (QStringList{"close 收银", "activate 首页"}));
        QVERIFY(the<w_home>()->visible() && the<w_home>()->box.has_focus());
    }

    void sheets_may_keep_the_frame_open() {
        bool refuse = true;
        // Returning true from closequery keeps the window open. One sheet that refuses is enough
        // to keep the frame, the bar and the sheets.
        the<w_home>()->closequery.extend([&] { return refuse; });
        close(the<w_frame>());
        QVERIFY(the<w_frame>() && the<w_bar>() && the<w_home>());
        refuse = false;
        // The handler reads a local variable, so the frame is closed here, while that still
        // exists, and not left to cleanup().
        close(the<w_frame>());
    }

    void a_dialog_gives_the_focus_back() {
        struct w_dialog : window {
            w_dialog() : window{{.width = 800, .height = 600, .windowtype = window_type::response}} {}
            single_line_edit box{*this, {.taborder = 10}};
        };
        auto& box = the<w_home>()->box;
        box.getfocus.extend([] { happened << "focus"; });
        happened.clear();
        // Has to be set up before the dialog opens, as open() returns only when a response window
        // is closed. The timer fires while the dialog is up, sees that the box has lost the focus
        // and closes the dialog.
        QTimer::singleShot(0, [&] {
            happened << (box.has_focus() ? "kept" : "gone");
            close(the<w_dialog>());
        });
        open<w_dialog>();
        QCOMPARE(happened, (QStringList{"gone", "focus"}));
    }

    void never_slides_a_page_sideways() {
        auto& home = *the<w_home>();
        const auto left = [&] { return home.widget()->mapTo(the<w_frame>()->mdi_1().widget(), QPoint{}).x(); };
        QVERIFY(QTest::qWaitForWindowActive(the<w_frame>()->widget()));
        // The list reaches from 500 to 4500 and sticks out at both widths, by 1500 and by 100. A
        // scroll area tends to move such a widget into view when it gets the focus, which would
        // push the left edge of the page out of sight.
        for (const int width : {3000, 4400}) {
            the<w_frame>()->set_size(width, 2604);
            home.box.set_focus();
            home.list.set_focus();
            QCOMPARE(left(), 0);
        }
    }

    void each_sheet_is_shown_from_its_top() {
        auto& frame = *the<w_frame>();
        // Smaller than a sheet in both directions, so both scroll bars have a range. Reading back
        // the 50 proves that, as a bar without a range would stay at 0.
        frame.set_size(3000, 1500);
        const auto& area = static_cast<QScrollArea&>(*frame.mdi_1().widget());
        for (auto* bar : {area.horizontalScrollBar(), area.verticalScrollBar()}) {
            bar->setValue(50);
            QCOMPARE(bar->value(), 50);
        }
        open_sheet<w_desk>();
        QCOMPARE(the<w_desk>()->widget()->mapTo(&area, QPoint{}), QPoint{});
    }

    void the_wheel_scrolls_a_sheet_over_each_of_its_parts() {
        auto& frame = *the<w_frame>();
        QVERIFY(QTest::qWaitForWindowActive(frame.widget()));
        frame.set_size(3000, 1500);
        const auto& bar = *static_cast<QScrollArea&>(*frame.mdi_1().widget()).verticalScrollBar();
        // The panel has nothing to scroll itself, so the wheel has to reach the area around the
        // sheet.
        user::turn_wheel(*the<w_home>()->panel.widget(), {5, 5}, 1);
        QVERIFY(bar.value() > 0);
    }

    void goes_back_to_its_own_size() {
        struct w_large : window {
            w_large() : window{{.width = 2286, .height = 1304, .windowstate = window_state::maximized}} {}
        };
        open<w_large>();
        auto& large = *the<w_large>();
        QVERIFY(large.width() > 2286);
        // The widget gets its large size from the window system some time after width() tells of
        // it. Going back before that would leave nothing to restore.
        QTRY_VERIFY(large.widget()->width() > 500);
        large.set_state(window_state::normal);
        QTRY_COMPARE(large.width(), 2286);
        QCOMPARE(large.height(), 1304);
        close(large);
    }
};

QTEST_MAIN(test_frames)
#include "test_frames.moc"
