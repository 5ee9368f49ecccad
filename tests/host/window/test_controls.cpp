/*
 * Drives the controls with Qt events, as a user would, and checks what they show, hold and report.
 * Before a test function, init opens a new w_controls, waits until it is active and empties
 * `happened`; cleanup closes the window afterwards. Handlers from the window's constructor and
 * those that a test adds with `extend` append to `happened`, so one comparison of that list shows
 * which scripts ran and in what order. Sizes and places of controls are in units, those of Qt
 * events in pixels: 32 units are 7 pixels across, and 4 units are 1 pixel down.
 */
#include <QAbstractScrollArea>
#include <QCalendarWidget>
#include <QClipboard>
#include <QLineEdit>
#include <QMenu>
#include <QMimeData>
#include <QScrollBar>
#include <QTableView>
#include <QToolTip>
#include <QtTest>

#include "host/keys/hasty_presses.h"
#include "host/object/script_error.h"
#include "host/style/units.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "host/window/date_picker.h"
#include "host/window/handle.h"
#include "host/window/scroll_bar.h"
#include "host/window/status_bar.h"
#include "host/window/tab.h"
#include "host/window/tool_tip.h"
#include "host/window/tree_view.h"
#include "host/window/window.h"
#include "tests/support/user.h"

using namespace host;

namespace {

// Shared by the window's handlers and the tests. Taking or losing the focus adds entries too, so a
// test that moves the focus first has to clear the list before the part that it compares.
QStringList happened;

// Controls that few tests need. They aren't part of w_controls: a test opens them in the window
// with open_user_object and reaches the siblings of one control through its parent.
struct arrows : user_object {
    using user_object::user_object;
    edit_mask copies{*this, {.width = 300, .height = 80, .text = "1"}, {.mask = "###", .spin = true, .lowest = 1}};
    edit_mask time{
        *this, {.width = 300, .height = 80, .text = "09:59:30"}, {.masktype = mask_type::time, .spin = true}};
    h_scroll_bar bar{*this, {.width = 300, .height = 80}};
};

// Three pages, of which only the second holds a control. Tests use that box to see how focus and
// keys pass between a tab and what lies inside it.
struct pages : tab {
    using tab::tab;
    tab_page first{*this, {.text = "一"}};
    struct second_page : tab_page {
        using tab_page::tab_page;
        single_line_edit box{*this, {.width = 300, .height = 80, .taborder = 10}};
    } second{*this, {.text = "二"}};
    tab_page third{*this, {.text = "三"}};
};

// The window under test. The order of its members matters: a control declared earlier lies in
// front of a later one, unless bringtotop lifts it. The taborder values set the way of the Tab
// key: other 10, name 20, amount 30, tab_1 40, then the two radio buttons with 50.
struct w_controls : window {
    w_controls() : window{{.width = 5000, .height = 2500}} {
        // The members are built before this body runs, so their addresses are valid here. The
        // lambdas copy `box`, because the loop variable is gone when the events come.
        for (auto* box : {&name, &other}) {
            box->getfocus.extend([box] { happened << "+" + box->tag(); });
            box->losefocus.extend([box] { happened << "-" + box->tag(); });
        }
        ok.clicked.extend([] { happened << "ok"; });
        cancel.clicked.extend([] { happened << "cancel"; });
    }
    single_line_edit name{*this, {.x = 10, .y = 10, .width = 500, .height = 80, .tag = "name", .taborder = 20}};
    single_line_edit other{*this, {.x = 10, .y = 110, .width = 500, .height = 80, .tag = "other", .taborder = 10}};
    edit_mask amount{*this,
                     {.x = 10, .y = 210, .width = 500, .height = 80, .taborder = 30},
                     {.mask = "###,###,##0", .masktype = mask_type::decimal}};
    // It is displayonly, and Tab passes it by although its 32 lies between the 30 of amount and
    // the 40 of tab_1. At 384 units it is 84 pixels wide, too narrow for a long amount in its
    // usual font.
    edit_mask due{*this,
                  {.x = 600, .y = 210, .width = 384, .height = 92, .taborder = 32, .textsize = 11, .weight = 700},
                  {.displayonly = true, .mask = "###,###,##0.00", .masktype = mask_type::numeric}};
    // As the default button it is pressed by an Enter in a box whose script doesn't keep the key,
    // so "ok" in `happened` often stands for an Enter that got through.
    command_button ok{*this, {.x = 10, .y = 310, .width = 300, .height = 100}, {.is_default = true}};
    command_button cancel{*this, {.x = 310, .y = 310, .width = 300, .height = 100}};
    multi_line_edit notes{*this, {.x = 10, .y = 450, .width = 500, .height = 300}, {.limit = 9}};
    pages tab_1{*this, {.x = 1000, .y = 10, .width = 1500, .height = 900, .taborder = 40}};
    pages tab_2{*this, {.x = 2600, .y = 10, .width = 1500, .height = 900}, {.tabposition = tab_side::left}};
    // Both radio buttons have taborder 50: Tab stops once for the two, at the checked one, and the
    // arrow keys move between them.
    radio_button cash{*this, {.y = 1000, .width = 300, .height = 80, .taborder = 50}, {.checked = true}};
    radio_button card{*this, {.y = 1100, .width = 300, .height = 80, .taborder = 50}};
    // Fills the whole window behind the other controls. Being disabled, it hands mouse presses on
    // to the window, so a press on an empty place still counts as one on the window.
    picture background{*this, {.width = 5000, .height = 2500, .enabled = false}};
    // Declared last and thus at the back, but bringtotop puts it in front of name, whose upper
    // left corner it covers. It is 60 units wide, about 13 pixels, which leaves room for one
    // Chinese character at most.
    static_text raised{*this, {.x = 10, .y = 10, .width = 60, .height = 60, .bringtotop = true}};
};

// Gives the window that init has opened, so call it only between init and cleanup. Each test gets
// a new window, and handlers that a test adds to it end with that window.
w_controls& shown() {
    return *the<w_controls>();
}

}  // namespace

class test_controls : public QObject {
    Q_OBJECT

private slots:
    void init() {
        open<w_controls>();
        // Focus and key events need an active window. Only after that is the list cleared, since
        // the focus that other receives on opening has added an entry by then.
        QVERIFY(QTest::qWaitForWindowActive(shown().widget()));
        happened.clear();
    }
    void cleanup() {
        close(the<w_controls>());
        // Runs what is still posted now, so that it doesn't run in the middle of the next test.
        run_posted();
    }

    void reads_back_places_as_set() {
        auto& box = shown().name;
        // A control gives back the numbers it was given, even where no widget can have such a
        // size. Only the width of -40 becomes 0 pixels in the widget. The height is cut to 16
        // bits: 70000 - 65536 = 4464 units, which are 1116 pixels.
        box.place(11, 13, -40, 70000);
        QCOMPARE(box.x(), 11);
        QCOMPARE(box.y(), 13);
        QCOMPARE(box.width(), -40);
        QCOMPARE(box.height(), 4464);
        QCOMPARE(box.widget()->size(), QSize(0, 1116));
    }

    void the_first_in_the_list_lies_in_front() {
        auto& w = shown();
        // Finds the foremost control at a place in pixels. The point 20, 20 lies in name but
        // beyond raised, which ends at about 15; 4, 4 lies in both; and at 600, 400 there is only
        // the background.
        const auto top = [&](int x, int y) { return control_of(w.widget()->childAt(x, y)); };
        QCOMPARE(top(20, 20), &w.name);
        QCOMPARE(top(4, 4), &w.raised);
        QCOMPARE(top(600, 400), &w.background);
        // A control that is opened later goes in front of those declared in the window, but not in
        // front of one with bringtotop. Closing it brings name to light again.
        auto& added = w.open_user_object<static_text>(10, 10);
        added.set_size(500, 80);
        QCOMPARE(top(20, 20), &added);
        QCOMPARE(top(4, 4), &w.raised);
        w.close_user_object(added);
        QVERIFY(!added.alive());
        QCOMPARE(top(20, 20), &w.name);
    }

    void a_copied_code_brings_no_line_end() {
        // Sends the event of a right click, takes the popup that opens and triggers the entry that
        // names Ctrl+V. It tests the menu's own way to paste, which doesn't pass through a key
        // press.
        const auto paste_by_menu = [](const control& into) {
            QContextMenuEvent click{QContextMenuEvent::Mouse, {5, 5}, into.widget()->mapToGlobal(QPoint{5, 5})};
            QCoreApplication::sendEvent(into.widget(), &click);
            auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            QVERIFY(menu);
            for (auto* action : menu->actions())
                if (action->text().contains("Ctrl+V"))
                    action->trigger();
            menu->close();
        };
        const auto& box = shown().name;
        box.widget()->setFocus();
        // Blanks, tabs and line ends around the text are dropped, and so is the line end within
        // it: "V000" and "123" become one code.
        user::paste("\t V000\n123 \r\n");
        QCOMPARE(box.text(), "V000123");
        paste_by_menu(box);
        QCOMPARE(box.text(), "V000123V000123");
        const auto& picker = shown().open_user_object<date_picker>(0, 0);
        QGuiApplication::clipboard()->setText(" 2024/2/29\n");
        paste_by_menu(picker);
        QCOMPARE(picker.picked().date(), (QDate{2024, 2, 29}));
        QMimeData dragged;
        dragged.setText("A \r\n");
        // Dropping text with the mouse is a third way in and must clean it in the same way. The
        // drop at x = 3 is before the first character, so the "A" lands in front.
        QDragEnterEvent enter{QPoint{3, 5}, Qt::CopyAction, &dragged, Qt::LeftButton, {}};
        QCoreApplication::sendEvent(box.widget(), &enter);
        QDropEvent drop{QPointF{3, 5}, Qt::CopyAction, &dragged, Qt::LeftButton, {}};
        QCoreApplication::sendEvent(box.widget(), &drop);
        QCOMPARE(box.text(), "AV000123V000123");
        // Two numbers on two lines don't become one.
        shown().amount.set_text("5");
        shown().amount.set_focus();
        // A paste of nothing but blanks leaves the 5 alone. "100\n200" must not be read as 100200:
        // the box then holds a text that is no number, for which number() gives 0.
        for (const auto& [pasted, number] : {std::pair{" \n", 5}, {"100\n200", 0}}) {
            user::paste(pasted);
            QCOMPARE(host::number(shown().amount.text()), number);
        }
        user::paste(" 100\n");
        QCOMPARE(shown().amount.text(), "100");
    }

    void a_click_into_a_number_selects_all_of_it() {
        const auto& box = shown().amount;
        auto& line = static_cast<QLineEdit&>(*box.widget());
        const int digit = line.fontMetrics().horizontalAdvance('0');
        // A point behind the given number of digits: the text starts about 4 pixels from the edge
        // and digits are equally wide. place(1) is thus behind the first digit and place(3) behind
        // the third.
        const auto place = [&](int digits) { return QPoint{4 + digits * digit, 10}; };
        shown().amount.set_text("1234");
        // In the first round the press also brings the focus, in the second the box has it
        // already. Both times the press must select everything, so that "300" replaces "1234" and
        // "200" replaces "300" instead of being put in after the first digit.
        for (const char* typed : {"300", "200"}) {
            QTest::mousePress(&line, Qt::LeftButton, {}, place(1));
            // A quick user types before he releases the button, and the mouse shakes.
            QTest::mouseMove(&line, place(1) + QPoint{1, 1});
            QTest::keyClicks(&line, typed);
            QTest::mouseRelease(&line, Qt::LeftButton, {}, place(1));
            QCOMPARE(box.text(), typed);
        }
        QTest::mouseDClick(&line, Qt::LeftButton, {}, place(1));
        QCOMPARE(line.selectedText(), "200");
        for (int i = 0; i < 2; ++i) {
            QTest::mousePress(&line, Qt::LeftButton, {}, place(1));
            // Built by hand to state that the left button is held during the move. Dragging from
            // behind the first digit of "200" to its end must select "00", not the whole number,
            // and must do so again when a selection exists.
            QMouseEvent drag{QEvent::MouseMove, place(3), line.mapToGlobal(place(3)), Qt::NoButton, Qt::LeftButton, {}};
            QCoreApplication::sendEvent(&line, &drag);
            QTest::mouseRelease(&line, Qt::LeftButton, {}, place(3));
            QCOMPARE(line.selectedText(), "00");
        }
        // In a text the second click places the cursor.
        auto& name = shown().name;
        name.set_text("123");
        name.getfocus.extend([&] { name.select_text(1, 99); });
        // The first click brings the focus, and the selection that getfocus makes survives it. The
        // second click brings no focus event, so it only places the cursor and nothing stays
        // selected.
        for (const char* text : {"123", ""}) {
            QTest::mouseClick(name.widget(), Qt::LeftButton, {}, place(1));
            QCOMPARE(static_cast<QLineEdit&>(*name.widget()).selectedText(), text);
        }
    }

    void a_disabled_picture_lets_the_mouse_through() {
        // The window reports the press in units: 700 pixels are 700 * 32 / 7 = 3200, and 400
        // pixels are 400 * 4 = 1600. The second press, on the enabled static text, doesn't reach
        // the window, so one entry is all that is expected.
        shown().mousedown.extend([](unsigned long, int x, int y) { happened << QString{"%1 %2"}.arg(x).arg(y); });
        shown().background.ue_lbuttondown.extend([] { happened << "background"; });
        QTest::mousePress(shown().background.widget(), Qt::LeftButton, {}, {700, 400});
        QTest::mousePress(shown().raised.widget(), Qt::LeftButton, {}, {1, 1});
        QCOMPARE(happened, QStringList{"3200 1600"});
    }

    void a_press_on_a_user_object_stays_there() {
        shown().mousedown.extend([] { happened << "window"; });
        auto& outer = shown().open_user_object<user_object>(0, 0);
        outer.set_size(4000, 2000);
        auto& nested = outer.open_user_object<user_object>(0, 0);
        nested.set_size(2000, 1000);
        outer.ue_lbuttondown.extend([] { happened << "outer"; });
        nested.ue_lbuttondown.extend([] { happened << "nested"; });
        // A press goes to exactly one receiver, the innermost that is enabled. With nested
        // disabled it is outer, and with both disabled it is the window; hence three presses at
        // the same place give three different entries.
        QTest::mousePress(nested.widget(), Qt::LeftButton, {}, {5, 5});
        nested.set_enabled(false);
        QTest::mousePress(nested.widget(), Qt::LeftButton, {}, {5, 5});
        outer.set_enabled(false);
        QTest::mousePress(nested.widget(), Qt::LeftButton, {}, {5, 5});
        QCOMPARE(happened, (QStringList{"nested", "outer", "window"}));
    }

    void focus_events_run_inside_the_call() {
        auto& w = shown();
        QVERIFY(w.other.has_focus());  // the first in tab order
        // Setting the focus where it already is runs no event.
        w.other.set_focus();
        QCOMPARE(happened, QStringList{});
        w.name.set_focus();
        // Compared right after the call, without letting the event loop run: the losing control's
        // event comes first, then the one of the control that gets the focus, and both are done
        // when set_focus returns.
        QCOMPARE(happened, (QStringList{"-other", "+name"}));
        happened.clear();
        w.name.set_enabled(false);
        w.name.set_enabled(true);
        w.other.set_focus();
        w.name.set_visible(false);
        // A hidden control can't take the focus, and trying it doesn't take the focus from the
        // control that has it.
        w.name.set_focus();
        QVERIFY(w.other.has_focus());
    }

    void tab_follows_the_order() {
        auto& w = shown();
        QTest::keyClick(w.other.widget(), Qt::Key_Tab);
        QVERIFY(w.name.has_focus());
        press_tab();
        QVERIFY(w.amount.has_focus());
        // Chosen before Tab gets there, since Tab goes from the labels of the tab into the page
        // that is shown, and only the second page has a control to stop at.
        w.tab_1.select_tab(2);
        press_tab();
        QVERIFY(w.tab_1.has_focus());
        press_tab();
        QVERIFY(w.tab_1.second.box.has_focus());
        press_tab();
        // An arrow key between radio buttons checks the next one as well as giving it the focus.
        // Tab then wraps round to other, and the way back leads to card, the checked one, not to
        // cash, the first of the two.
        QTest::keyClick(w.cash.widget(), Qt::Key_Down);
        QVERIFY(w.card.checked() && w.card.has_focus());
        press_tab();
        QVERIFY(w.other.has_focus());
        QTest::keyClick(w.other.widget(), Qt::Key_Backtab, Qt::ShiftModifier);
        QVERIFY(w.card.has_focus());
    }

    void knows_the_key_whose_event_is_running() {
        auto& w = shown();
        w.name.ue_keydown.extend([&](int code, auto) {
            // The Tab sent below runs this handler again inside the first call. The nested call
            // sees 9 and finds Enter no longer down, so it sends no further Tab and the recursion
            // ends.
            happened << QString::number(code) << (key_down(key_enter) ? "enter" : "other");
            // The account box moves on in this way: the Tab that it sends must not count as Enter.
            if (key_down(key_enter))
                press_tab();
        });
        w.name.set_focus();
        happened.clear();
        QTest::keyClick(w.name.widget(), Qt::Key_Return);
        // Only the first four entries are compared, because the move of the focus adds its own
        // entry behind them.
        QCOMPARE(happened.first(4), (QStringList{"13", "enter", "9", "other"}));
        QVERIFY(w.amount.has_focus());
        // Outside a key event no key counts as down.
        QVERIFY(!key_down(key_enter));
        // When Enter moves the focus away, the number isn't selected.
        w.amount.ue_keydown.extend([&] {
            if (key_down(key_enter))
                w.name.set_focus();
        });
        user::enter("5");
        QVERIFY(w.name.has_focus());
        QVERIFY(!static_cast<QLineEdit&>(*w.amount.widget()).hasSelectedText());
    }

    void keys_in_a_nested_control_are_its_own() {
        auto& pages = shown().tab_1;
        pages.select_tab(2);
        pages.second.box.set_focus();
        pages.ue_keydown.extend([] { happened << "pages"; });
        pages.second.box.ue_keydown.extend([] { happened << "box"; });
        happened.clear();
        // The key must reach the box alone. If it went on to the tab, that would run the script of
        // the tab and could turn to another page.
        QTest::keyClick(pages.second.box.widget(), Qt::Key_Down);
        QCOMPARE(happened, QStringList{"box"});
        QCOMPARE(pages.selectedtab(), 2);
    }

    void enter_presses_the_focused_button_or_the_default_one() {
        auto& w = shown();
        QTest::keyClick(w.other.widget(), Qt::Key_Return);
        QCOMPARE(happened, QStringList{"ok"});
        // A keydown script that returns 1 keeps the key: the Enter that follows presses no button,
        // and the list stays as it was.
        w.other.ue_keydown.extend([] { return 1; });
        QTest::keyClick(w.other.widget(), Qt::Key_Return);
        QCOMPARE(happened, QStringList{"ok"});
        w.cancel.set_focus();
        QTest::keyClick(w.cancel.widget(), Qt::Key_Return);
        // On a focused button both Enter and Space press that button. The default button ok gets
        // neither, which is why no second "ok" follows.
        QTest::keyClick(w.cancel.widget(), Qt::Key_Space);
        QCOMPARE(happened, (QStringList{"ok", "-other", "cancel", "cancel"}));
    }

    void a_scanned_code_goes_where_the_keyboard_is() {
        auto& w = shown();
        w.name.set_text("");
        w.name.set_focus();
        happened.clear();
        user::scan("69A1");
        QCOMPARE(w.name.text(), "69A1");
        // The code ends as if with an Enter, which the box leaves to the default button after all
        // characters have arrived.
        QCOMPARE(happened.last(), "ok");
    }

    void what_was_typed_first_stands_first() {
        auto& w = shown();
        w.name.set_focus();
        // Imitates an input method: `text` is what it commits, and `underlined` is what it still
        // shows as unfinished. An empty call ends the composing without any text.
        const auto compose = [&](const QString& text, const QString& underlined = {}) {
            QInputMethodEvent composed{underlined, {}};
            composed.setCommitString(text);
            QCoreApplication::sendEvent(w.name.widget(), &composed);
        };
        user::press_timed({}, 1000, "6");
        compose("年");
        // Pressed keys and composed texts come in two different ways, and some keys may be held
        // back for a moment to judge them. The result must still follow the order in which they
        // were typed.
        user::press_timed({}, 60, "7");
        compose("；");
        QCOMPARE(w.name.text(), "6年7；");

        // A composed text that was deleted stays deleted, also when Qt sends it later.
        compose({}, "法");
        compose({});
        // This key makes the difference to the case below. With a key in between, a text that was
        // composed and deleted is over, and its late arrival is dropped; without one, the same
        // text is accepted.
        user::press_timed({}, 1000, "8");
        compose("法");
        QCOMPARE(w.name.text(), "6年7；8");
        // Some input methods delete their own text before they send it.
        compose({}, "法");
        compose({});
        compose("法");
        QCOMPARE(w.name.text(), "6年7；8法");
    }

    /// The Enter was meant to end the number: nobody can have read the message yet.
    void an_enter_answers_no_message_that_its_digits_have_brought() {
        auto& w = shown();
        w.name.set_focus();
        int later = 0, enters = 0;
        w.name.ue_editchange.extend([&] {
            // The timer has to be started before message_box is called, since that call returns
            // only after an answer. The timer then fires while the message is open, and presses
            // the keys that answer it.
            QTimer::singleShot(300, [&] {
                // The message may be destroyed by the Enter that answers it. QPointer turns null
                // then, which ends the loop. The limit of 3 ends it if no Enter is accepted.
                const QPointer<QWidget> message = QApplication::activeWindow();
                for (enters = 0; enters < 3 && message && message->isVisible(); ++enters)
                    user::press_timed(Qt::Key_Return, enters == 0 ? later : 300);
            });
            message_box("提示", "...");
        });
        // The number of presses until the message closes tells whether the first one counted.
        // After a pause of 300 it is ignored and a second is needed, after 1100 it is accepted.
        for (const auto& [pause, needed] : {std::pair{300, 2}, {1100, 1}}) {
            QVERIFY(QTest::qWaitForWindowActive(w.widget()));
            later = pause;
            enters = 0;
            user::press_timed({}, 1000, "5");
            // Waits for the count, because it is only final when the timer's loop has ended inside
            // the message.
            QTRY_COMPARE(enters, needed);
        }
    }

    void the_enter_behind_ignored_text_presses_nothing() {
        auto& w = shown();
        const auto type = [&](const QString& text) {
            QTest::keyClicks(w.cancel.widget(), text);
            QTest::keyClick(w.cancel.widget(), Qt::Key_Return);
        };
        // The comma operator notes the loss and then returns 1, for a script that has dealt with
        // it.
        w.text_lost.extend([] { return happened << "lost", 1; });
        w.cancel.set_focus();
        happened.clear();
        type("69");
        // The spaces would press the focused button if taken one by one. As part of a text they
        // don't: the whole input is lost once, and its Enter presses nothing either.
        type("xi hu ");
        QCOMPARE(std::exchange(happened, {}), (QStringList{"lost", "lost"}));
        // An Enter without text before it is a real press of the button. It also shows that the
        // loss of the two texts before isn't held against it.
        type("");
        QCOMPARE(happened, QStringList{"cancel"});
        // After a pause the user has seen where the focus is.
        user::press_timed({}, 1000, "6");
        user::press_timed(Qt::Key_Return, 2000);
        QCOMPARE(happened.size(), 2);
        // Text that the window takes doesn't count as typed to nowhere.
        w.key.extend([] { return 1; });
        type("5");
        QCOMPARE(happened.size(), 3);
    }

    void a_held_key_presses_once() {
        auto& w = shown();
        hasty_presses presses;
        // Asks for the judgement alone, without sending the key. By default the key counts as held
        // down, so the plain calls below are about repeats; with `held` false it is a first press.
        const auto is_meant = [&](control& here, Qt::Key key, const QString& text = {}, bool held = true) {
            here.set_focus();
            const QKeyEvent event{QEvent::KeyPress, key, {}, text};
            return presses.sense_of(*w.widget()->windowHandle(), event, held, false) == hasty_presses::sense::meant;
        };
        // In text boxes a held key is wanted: it writes several blanks or deletes several
        // characters.
        for (control* box : std::initializer_list<control*>{&w.name, &w.notes})
            QVERIFY(is_meant(*box, Qt::Key_Space, " ") && is_meant(*box, Qt::Key_Backspace));
        // On controls that Space switches or presses, only the first press is meant. A repeat
        // would do it again, perhaps on whatever the first one has brought up.
        for (control* button : std::initializer_list<control*>{&w.cancel, &w.cash, &w.tab_1})
            QVERIFY(is_meant(*button, Qt::Key_Space, " ", false) && !is_meant(*button, Qt::Key_Space, " "));
        // It depends on the key as well: a held Escape is refused even in a text box, while a held
        // arrow may run through the radio buttons.
        QVERIFY(!is_meant(w.name, Qt::Key_Escape) && is_meant(w.cash, Qt::Key_Down));
    }

    void a_repeated_enter_confirms_nothing() {
        shown().name.set_focus();
        happened.clear();
        user::press_timed(Qt::Key_Return, 1000);
        // Three repeats of the held key, and then a new press after only 120, all add nothing to
        // the one "ok". A press after a pause of 400 is taken as meant again.
        for (int held = 0; held < 3; ++held) user::press_timed(Qt::Key_Return, 200, {}, true);
        user::press_timed(Qt::Key_Return, 120);
        QCOMPARE(happened, QStringList{"ok"});
        user::press_timed(Qt::Key_Return, 400);
        QCOMPARE(happened, (QStringList{"ok", "ok"}));
        // After something was typed, a quick Enter is meant.
        for (int i = 0; i < 3; ++i) {
            user::press_timed({}, 90, "5");
            user::press_timed(Qt::Key_Return, 90);
        }
        // The 2 presses from above and 3 more, one for each digit: with text typed before it, an
        // Enter counts even 90 after the last key.
        QCOMPARE(happened.size(), 5);
    }

    void the_second_click_is_not_for_the_page_that_the_first_one_brings() {
        auto& w = shown();
        QList<static_text*> texts;
        // Both pages get a text at the same place and of the same size, so that one point in the
        // window hits whichever page is shown.
        for (tab_page* page : std::initializer_list<tab_page*>{&w.tab_1.first, &w.tab_1.second}) {
            texts += &page->open_user_object<static_text>(0, 0);
            texts.back()->set_size(300, 200);
            texts.back()->doubleclicked.extend([] { happened << "doubleclicked"; });
        }
        texts[0]->clicked.extend([&] { w.tab_1.select_tab(2); });
        happened.clear();
        const auto at = texts[0]->widget()->mapTo(w.widget(), QPoint{5, 5});
        // In the first round the first click turns the page, so the rest of the double click falls
        // on a text that the user didn't aim at, and is not reported. In the second round page 2
        // is there from the start, and the double click counts.
        for (const int count : {0, 1}) {
            // Sent to the window and not to a widget, so that Qt looks for the widget under the
            // mouse anew for each event. Sent to texts[0], it would never meet the other page.
            QTest::mouseDClick(w.widget()->windowHandle(), Qt::LeftButton, {}, at);
            QCOMPARE(w.tab_1.selectedtab(), 2);
            QCOMPARE(happened.count("doubleclicked"), count);
        }
    }

    void a_double_click_presses_a_button_once() {
        auto& w = shown();
        QTest::mouseDClick(w.widget()->windowHandle(), Qt::LeftButton, {},
                           w.ok.widget()->mapTo(w.widget(), QPoint{5, 5}));
        // A button takes a double click as one press, so that what it starts doesn't start twice.
        QCOMPARE(happened.count("ok"), 1);
    }

    void ue_editchange_runs_inside_every_change_of_a_text() {
        auto& box = shown().name;
        box.ue_editchange.extend([&] { happened << "change " + box.text(); });
        box.modified.extend([&] { happened << "modified"; });
        box.set_text("9");
        // The same text again is no change and runs no event.
        box.set_text("9");
        happened << "after";
        QTest::keyClicks(box.widget(), ".5");
        QTest::keyClick(box.widget(), Qt::Key_Return);
        box.set_text("");
        // "change 9" stands before "after", so the event runs inside set_text. Each typed
        // character brings one more, with the new text already in place. "modified" comes only for
        // what the user typed, when Enter ends it, and before the default button is pressed. The
        // change to "" by script brings no "modified".
        QCOMPARE(happened, (QStringList{"change 9", "after", "change 9.", "change 9.5", "modified", "ok", "change "}));
        // An emptied box holds an empty string, not a null one, which QString tells apart.
        QVERIFY(!box.text().isNull());
    }

    void an_error_in_ue_editchange_reaches_the_caller() {
        auto& w = shown();
        w.name.ue_editchange.extend([] { throw script_error{script_error::failed_call, "test"}; });
        w.ok.clicked.extend([&] {
            w.name.set_text("9");
            happened << "never";
        });
        // The error passes from the event through set_text into this script and ends it there, so
        // "never" isn't added. The call from the test returns normally.
        w.ok.clicked();
        QCOMPARE(happened, QStringList{"ok"});
        QTest::keyClicks(w.name.widget(), "5");
        // The 9 was set although its event failed, and an error while a key is handled doesn't
        // undo the typed 5 either.
        QCOMPARE(w.name.text(), "95");
    }

    void multi_line_boxes_keep_their_limit_and_line_ends() {
        auto& notes = shown().notes;
        notes.ue_editchange.extend([&] { happened << notes.text(); });
        notes.set_textsize(12);
        // The limit of 9 counts a line end as two characters: 1 + 2 + 7 = 10, so the last
        // character is cut off. The box is full then, and the "x" is refused without an event.
        notes.set_text("一\r\n二三四五六七八");
        QTest::keyClicks(notes.widget(), "x");
        // Positions start at 1 and count the line end as two as well, so character 4 is the first
        // of the second line. The "a" takes its place, and for the "b" there is no room.
        notes.select_text(4, 1);
        QTest::keyClicks(notes.widget(), "ab");
        QCOMPARE(happened, (QStringList{"一\r\n二三四五六七", "一\r\na三四五六七"}));
        // Deletes the character behind the "a", which makes room for exactly one more.
        QTest::keyClick(notes.widget(), Qt::Key_Delete);
        QTest::keyClicks(notes.widget(), "b");
        QCOMPARE(notes.text(), "一\r\nab四五六七");
        notes.set_focus();
        // A pasted "\n" becomes "\r\n", and the blanks and line ends around the text are dropped.
        user::paste(" 1\n2\n");
        QCOMPARE(notes.text(), "1\r\n2");
        user::paste(QString{"😀"}.repeated(20));
        // The limit counts whole characters. Each of these takes two UTF-16 units in a QString, so
        // counting units would leave fewer than 9 and might cut one in half.
        QCOMPARE(notes.text(), QString{"😀"}.repeated(9));
    }

    void a_mask_formats_only_what_is_seen() {
        auto& amount = shown().amount;
        auto& seen = static_cast<QLineEdit&>(*amount.widget());
        amount.ue_editchange.extend([&] { happened << amount.text(); });
        // text() gives the amount as it was set; what the mask makes of it is seen only in the
        // widget, which is why the two are compared separately from here on.
        amount.set_text("1234.89");
        QCOMPARE(amount.text(), "1234.89");
        amount.set_displayonly(true);
        amount.set_mask("###,###,##0");
        // Rounding is accepted in a box that is only for display. As soon as it can be edited, the
        // same mask shows all decimals instead.
        QCOMPARE(seen.text(), "1,235");
        amount.set_displayonly(false);
        // A mask without decimals doesn't show the amount rounded: it would be another one.
        amount.set_mask("###,###,##0");
        QCOMPARE(seen.text(), "1234.89");
        amount.set_mask("###,###,##0.00");
        QCOMPARE(seen.text(), "1,234.89");
        amount.set_focus();
        // With the focus the box shows the plain number, without separators, so that the user
        // edits what is really stored.
        QCOMPARE(seen.text(), "1234.89");
        amount.select_text(1, 999);
        happened.clear();
        // A text that is no number, or has more decimals than the mask, is shown as it was typed: a part would be
        // another number.
        for (const char* typed : {"V000262", "12/5", "100-", "-", "100,5", "1e3", "12.345", "20\n30"}) {
            user::paste(typed);
            // The mask is applied when the focus leaves, so the box has to lose it before the look
            // is checked.
            shown().name.set_focus();
            QCOMPARE(amount.text(), typed);
            QCOMPARE(seen.text(), typed);
            // The focus selects it, so that the next text replaces it.
            amount.set_focus();
        }
        user::type("1");
        // The Enter leaves the number selected, so the 7 replaces it instead of being added to it.
        user::enter("5");
        user::type("7");
        QCOMPARE(amount.text(), "7");
        amount.select_text(1, 999);
        // Chinese input methods type full-width digits.
        amount.select_text(1, 999);
        // The full stop of a Chinese keyboard counts as the decimal point, and full-width digits
        // are stored as plain ones, mixed with plain ones or not.
        for (const char* sign : {"１", "２", "。", "３", "4"}) user::type(sign);
        QCOMPARE(amount.text(), "12.34");
        // The box tells Qt that it wants no input method, as there is nothing to compose in a
        // number.
        QVERIFY(!amount.widget()->inputMethodQuery(Qt::ImEnabled).toBool());
        shown().name.set_focus();
        QCOMPARE(amount.text(), "12.34");
        QCOMPARE(seen.text(), "12.34");
    }

    void a_long_amount_keeps_its_first_digits() {
        auto& due = shown().due;
        const auto& seen = static_cast<QLineEdit&>(*due.widget());
        // Read before any text is set, since the font shrinks for a long text.
        const int usual = seen.font().pixelSize();
        due.set_text("1760000");
        QCOMPARE(seen.text(), "1,760,000.00");
        // The text must fit the width as a whole. Cut off at one side, an amount would look like a
        // smaller one. A short text gets the usual size back.
        QVERIFY(seen.fontMetrics().horizontalAdvance(seen.text()) <= seen.width());
        due.set_text("88");
        QCOMPARE(seen.font().pixelSize(), usual);
    }

    void a_click_into_an_edit_keeps_what_its_script_selects() {
        auto& box = shown().name;
        box.set_text("12345");
        box.getfocus.extend([&] { box.select_text(1, 99); });
        // The click brings the focus, and getfocus selects the text. The click itself must not
        // place the cursor afterwards and undo this, or the 7 would be put in between the digits.
        QTest::mouseClick(box.widget(), Qt::LeftButton, {}, {15, 10});
        QTest::keyClicks(box.widget(), "7");
        QCOMPARE(box.text(), "7");
    }

    void a_locked_edit_is_grey_unless_it_has_a_colour() {
        auto& box = shown().name;
        // Paints the box into an image and takes the pixel in the middle. The box is empty there,
        // so this is its background colour.
        const auto middle = [&] { return box.widget()->grab().toImage().pixelColor(box.widget()->rect().center()); };
        box.set_enabled(false);
        QVERIFY(middle() != Qt::white);
        const QColor beige{240, 232, 216};
        box.set_backcolor(rgb(beige.red(), beige.green(), beige.blue()));
        QCOMPARE(middle(), beige);
    }

    /// What is typed then was meant for the disabled box: up to its Enter nothing else gets it.
    void a_click_into_a_locked_edit_takes_the_keyboard_away() {
        auto& w = shown();
        // Text that reaches the window because no control has the focus is led into amount. It is
        // what must not happen to the text meant for the locked box.
        w.key.extend([&] { return type_into(&w.amount); });
        w.text_lost.extend([] { happened << "lost"; });
        // The message that follows a loss is answered at once and noted, so that no box waits for
        // a user.
        set_message_box([](const auto&) { return happened << "message", 1; });
        w.name.set_enabled(false);
        // The Enter belongs to the lost text after a short pause and after a long one. On a
        // focused button a long pause would make it count as a press; here it must not.
        for (const int pause : {2, 3000}) {
            w.amount.set_text("");
            w.amount.set_focus();
            happened.clear();
            user::click(w.name);
            // Both the control and its Qt widget are asked, because keys would still arrive if
            // only one of them had let the focus go.
            QVERIFY(!w.amount.has_focus() && !w.amount.widget()->hasFocus());
            user::press_timed({}, 1000, "7");
            // Neither a correction nor a move of the mouse ends the waiting for the Enter.
            user::press_timed(Qt::Key_Backspace, 100);
            QTest::mouseMove(w.widget()->windowHandle(), {300, 300});
            user::press_timed(Qt::Key_Return, pause);
            QCOMPARE(std::exchange(happened, {}), (QStringList{"lost", "message"}));
            user::press_timed({}, 1000, "5");
            // The 7 from before hasn't come in later: the box holds the 5 alone, so after the
            // Enter typing works as usual again.
            QCOMPARE(w.amount.text(), "5");
        }
        // Nothing is lost by an Enter alone, or when the right box is clicked in time.
        user::click(w.name);
        user::press_timed(Qt::Key_Return, 1000);
        user::press_timed({}, 1000, "7");
        user::click(w.amount);
        user::press_timed(Qt::Key_Return, 1000);
        // One "ok" for each of the two Enters, and no "lost" or "message".
        QCOMPARE(happened, (QStringList{"ok", "ok"}));
        // The message handler isn't part of the window and would stay for the tests that follow.
        set_message_box({});
    }

    /// Qt hides a tip a moment after it was told to.
    void the_same_tip_is_shown_again() {
        auto& box = shown().name;
        for (int i = 0; i < 2; ++i) {
            box.show_tip("");
            box.show_tip("没有找到会员");
        }
        // Long enough for a late hiding, started by one of the empty tips, to take the new tip
        // away if it still could.
        QTest::qWait(500);
        QCOMPARE(QToolTip::text(), "没有找到会员");
    }

    void a_number_is_typed_over_after_an_enter_that_a_script_has_handled() {
        auto& w = shown();
        w.amount.ue_keydown.extend([&](int key, unsigned long) {
            // Returning 0 leaves the digits of the code to the box. Only the Enter at its end is
            // taken over by this script.
            if (key != key_enter)
                return 0;
            w.amount.set_text("88.00");
            return 1;
        });
        w.amount.set_focus();
        user::scan("6901234567892");
        // The scan's Enter never got past the script, yet the amount that the script has set must
        // be replaced as after a normal Enter, and not become "88.00100".
        QTest::keyClicks(w.amount.widget(), "100");
        QCOMPARE(w.amount.text(), "100");
    }

    void a_text_without_room_is_cut_and_has_a_tip() {
        auto& label = shown().raised;
        const auto tip = [&](const QString& text) {
            label.set_text(text);
            // Painting is when it shows whether the text fits, so the label is painted with the
            // new text before its tip is read.
            label.widget()->grab();
            return label.widget()->toolTip();
        };
        // The "<" has to be escaped, or Qt could take the tip for rich text and swallow "<b>". A
        // text that fits clears the tip of the one before.
        QVERIFY(tip("美容美发<b>总店").contains("美发&lt;b"));
        QCOMPARE(tip("美"), "");
    }

    void arrows_step_within_limits() {
        auto& w = shown();
        auto& copies = w.open_user_object<arrows>(0, 1200).copies;
        copies.set_focus();
        QStringList seen;
        // From 1 up to 3 and down again; the last step stays at 1, the lowest value allowed.
        for (const auto key : {Qt::Key_Up, Qt::Key_Up, Qt::Key_Down, Qt::Key_Down, Qt::Key_Down}) {
            QTest::keyClick(copies.widget(), key);
            seen << copies.text();
        }
        QCOMPARE(seen, (QStringList{"2", "3", "2", "1", "1"}));
        auto& time = static_cast<arrows&>(copies.parent()).time;
        // Puts the cursor before character 4, which is in the minutes, and the arrow turns that
        // part only. 59 goes on to 00 without adding an hour.
        time.select_text(4, 0);
        QTest::keyClick(time.widget(), Qt::Key_Up);
        QCOMPARE(time.text(), "09:00:30");
        // A time is read with colons or without; a text that is no time leaves the old one.
        for (const auto& [typed, meant] : {std::pair{"174530", "17:45:30"},
                                           {"9:5", "09:05:00"},
                                           {"25:99:99", "09:00:30"},
                                           {"1260", "09:00:30"},
                                           {"12a0", "09:00:30"},
                                           {"17:45:30", "17:45:30"}}) {
            time.select_text(1, 99);
            QTest::keyClicks(time.widget(), typed);
            QCOMPARE(time.text(), meant);
        }
        time.set_text("");
        // "5:99" is no time and there is no old one, so the step starts from 00:00:00. The cursor
        // is behind the colon, thus in the minutes.
        QTest::keyClicks(time.widget(), "5:99");
        QTest::keyClick(time.widget(), Qt::Key_Up);
        QCOMPARE(time.text(), "00:01:00");
    }

    void a_scroll_bar_leaves_its_steps_to_the_script() {
        auto& bar = shown().open_user_object<arrows>(0, 1200).bar;
        bar.lineright.extend([] { happened << "line"; });
        bar.pageleft.extend([] { happened << "page"; });
        bar.moved.extend([](int position) { happened << QString::number(position); });
        bar.set_position(50);
        auto& widget = static_cast<QScrollBar&>(*bar.widget());
        // The keys only run the events for a line and a page. The script decides how far to move,
        // so the position stays at 50.
        QTest::keyClick(&widget, Qt::Key_Right);
        QTest::keyClick(&widget, Qt::Key_PageUp);
        QCOMPARE(bar.position(), 50);
        // Does what dragging the slider does, and this alone reports a position. The 50 set by
        // script above has brought no event.
        widget.setSliderDown(true);
        widget.setSliderPosition(70);
        QCOMPARE(happened, (QStringList{"line", "page", "70"}));
    }

    void a_page_is_chosen_with_its_event() {
        auto& pages = shown().tab_1;
        pages.selectionchanged.extend([&](int before, int now) {
            // The third number tells that the new page is already visible when the event runs, so
            // a script may set the focus in it.
            happened << QString{"%1 %2 %3"}.arg(before).arg(now).arg(pages.second.widget()->isVisible());
        });
        pages.select_tab(2);
        // Neither the page that is already chosen nor a number without a page brings an event, so
        // the list has one entry.
        pages.select_tab(2);
        pages.select_tab(9);
        QCOMPARE(happened, QStringList{"1 2 1"});
        QTest::mouseClick(pages.widget(), Qt::LeftButton, {}, {20, 10});
        QCOMPARE(pages.selectedtab(), 1);
        // The arrow key passes over a hidden page: from 1 it goes to 3.
        pages.second.set_visible(false);
        QTest::keyClick(pages.widget(), Qt::Key_Right);
        QCOMPARE(pages.selectedtab(), 3);
    }

    void a_refused_tab_page_leaves_the_focus_where_it_was() {
        auto& pages = shown().tab_1;
        pages.select_tab(2);
        pages.second.box.set_focus();
        // A click on an empty place of the page takes the focus from nothing.
        QTest::mouseClick(pages.second.widget(), Qt::LeftButton, {}, {300, 150});
        QVERIFY(pages.second.box.has_focus());
        // Returning 1 refuses the change. The click on the label must then not leave the focus on
        // the tab, or the user would type into nothing.
        pages.selectionchanging.extend([] { return 1; });
        QTest::mouseClick(pages.widget(), Qt::LeftButton, {}, {20, 10});
        QVERIFY(pages.second.box.has_focus() && pages.selectedtab() == 2);
    }

    void pages_follow_their_tab_at_once() {
        auto& on_top = shown().tab_1;
        auto& on_left = shown().tab_2;
        on_top.set_size(2000, 1000);
        on_left.set_size(6149, 2036);
        const auto place = [](const control& page) { return QRect{page.x(), page.y(), page.width(), page.height()}; };
        // The third page isn't shown, yet it already has its new place: 18 units are free at both
        // sides (2000 - 2 * 18 = 1964), 100 above for the labels and 16 below (1000 - 116 = 884).
        QCOMPARE(place(on_top.third), QRect(18, 100, 1964, 884));
        QCOMPARE(place(on_left.third), QRect(475, 16, 5655, 2004));
        // A designed page sets the margins, which count from the labels.
        const tab_page designed{on_left, {.x = 480, .y = 20, .width = 5600, .height = 2000}};
        QCOMPARE(place(on_left.third), QRect(480, 20, 5600, 2000));
        // With the labels at another side, the margins of the designed page no longer count. The
        // usual ones give 6149 - 2 * 18 = 6113 and 2036 - 116 = 1920.
        on_left.set_tabposition(tab_side::top);
        QCOMPARE(place(on_left.third), QRect(18, 100, 6113, 1920));
    }

    void one_radio_button_of_a_window_is_checked() {
        auto& w = shown();
        w.card.clicked.extend([] { happened << "card"; });
        QTest::mouseClick(w.card.widget(), Qt::LeftButton);
        // A click on the button that is already checked runs its event again but changes nothing.
        // Checking cash by script below runs no clicked event and unchecks card.
        QTest::mouseClick(w.card.widget(), Qt::LeftButton);
        QVERIFY(!w.cash.checked());
        w.cash.set_checked(true);
        QVERIFY(!w.card.checked());
        QCOMPARE(happened, (QStringList{"-other", "card", "card"}));
    }

    void the_status_bar_docks_itself() {
        auto& w = shown();
        auto& bar = w.open_user_object<status_bar>(59, 2732);
        // The place and size given by the script don't matter: the bar lies at the lower right
        // corner of the window and finds its own height.
        bar.set_size(-1, -1);
        QCOMPARE(bar.widget()->geometry().bottomRight(), w.widget()->rect().bottomRight());
        QVERIFY(bar.height() > 0);
        QVERIFY(!bar.set_parts({}));
        // Each number is the right edge of a part in pixels, and -1 stands for the right edge of
        // the bar. The parts count from 0, so there is no part 3 to set a text in.
        QVERIFY(bar.set_parts({250, 400, -1}));
        QVERIFY(bar.set_part_text(2, "已连接云服务") && !bar.set_part_text(3, "x"));
        QCOMPARE(bar.part_text(2), "已连接云服务");
        QCOMPARE(bar.part_rectangle(2), QRect(400, 0, w.widget()->width() - 400, bar.widget()->height()));
        // A long text takes room from the last part, as far as that has some.
        bar.set_part_text(1, "当前用户: 欧阳上官慕容诸葛司马");
        // The part had 400 - 250 = 150 pixels. It grows with its text, and the next part starts
        // right behind it. Even a text of 500 characters leaves the last part more than 60.
        QVERIFY(bar.part_rectangle(1).width() > 160);
        QCOMPARE(bar.part_rectangle(2).left(), bar.part_rectangle(1).right() + 1);
        bar.set_part_text(0, QString{500, u'长'});
        QVERIFY(bar.part_rectangle(2).width() > 60);
    }

    void the_date_picker_always_holds_a_value() {
        auto& picker = shown().open_user_object<date_picker>(0, 0);
        QCOMPARE(picker.picked().date(), QDate::currentDate());
        const QDateTime moment{QDate{2024, 1, 5}, QTime{14, 30}};
        QVERIFY(picker.set_picked(moment));
        // Without set_optional the picker can't be empty, so an empty value is refused. So is a
        // date before the range, and after either refusal the old value stays, including its time
        // of day.
        QVERIFY(!picker.set_picked({}));
        QVERIFY(picker.set_range(QDate{2024, 1, 1}.startOfDay(), {}));
        QVERIFY(!picker.set_picked(QDate{2023, 12, 31}.startOfDay()));
        QCOMPARE(picker.picked(), moment);

        // A click selects the part of the date that is typed next, and the arrow keys select the other parts.
        auto* text = picker.widget()->findChild<QLineEdit*>();
        QTest::mouseClick(text, Qt::LeftButton, {}, {4, text->height() / 2});
        // Starting in the year, eight digits run on through the month and the day without a
        // separator.
        QTest::keyClicks(picker.widget(), "20251231");
        QCOMPARE(picker.picked().date(), (QDate{2025, 12, 31}));
        QTest::keyClick(picker.widget(), Qt::Key_Left);
        QTest::keyClicks(picker.widget(), "11");
        QTest::keyClick(picker.widget(), Qt::Key_Right);
        for (const char digit : {'1', '5'}) {
            QTest::keyClick(picker.widget(), digit);
            QTest::keyClick(picker.widget(), Qt::Key_NumLock);  // some number pads send it with each digit
        }
        QCOMPARE(picker.picked().date(), (QDate{2025, 11, 15}));
        QTest::keyClick(picker.widget(), Qt::Key_A, Qt::ControlModifier);
        QTest::keyClicks(picker.widget(), "20240229");
        QCOMPARE(picker.picked().date(), (QDate{2024, 2, 29}));
        // All usual ways to write a date.
        QVERIFY(picker.set_range({}, {}));
        for (const auto& [typed, meant] : {std::pair{"1990-01-09", "1990-01-09"},
                                           {"1990/1/9", "1990-01-09"},
                                           {"1990.1.09", "1990-01-09"},
                                           {"1990年1月9日", "1990-01-09"},
                                           {"2024-2-29", "2024-02-29"},
                                           {"1990>01>09", "1990-01-09"},
                                           {"1990512", "1990-05-12"},
                                           {"1990-a01-09", "1990-01-09"},
                                           {"90-11-2", "1990-11-02"},
                                           {"05-0123", "2005-01-23"},
                                           // of the year that is shown
                                           {"01-15", "2025-01-15"},
                                           {"12/5", "2025-12-05"},
                                           {"1月15日", "2025-01-15"},
                                           {"1990-01-08<<9", "1990-01-09"},
                                           // no such day: the old date stays
                                           {"1990-13-9", "2025-12-31"},
                                           {"1990-02-31", "2025-12-31"},
                                           {"1990-1-99", "2025-12-31"},
                                           {"199-1-9", "2025-12-31"}}) {
            // Also after a click into the year, the month or the day.
            const int digit = text->fontMetrics().horizontalAdvance('0');
            // Place 0 selects the whole text. The others are characters to click behind in
            // "2025-12-31": 1 is in the year, 6 in the month and 9 in the day. All four must read
            // the typed date alike.
            for (const int place : {0, 1, 6, 9}) {
                picker.set_picked(QDate{2025, 12, 31}.startOfDay());
                if (place == 0)
                    text->selectAll();
                else
                    QTest::mouseClick(text, Qt::LeftButton, {}, {4 + place * digit, text->height() / 2});
                for (const QChar sign : QString{typed}) {
                    // In the table, > stands for the right arrow key and < for Backspace. So in
                    // "1990-01-08<<9" the 8 and the 0 are deleted, and the 9 becomes the day.
                    const auto key = sign == '>' ? Qt::Key_Right : sign == '<' ? Qt::Key_Backspace : Qt::Key_unknown;
                    QKeyEvent press{QEvent::KeyPress, key, {}, key == Qt::Key_unknown ? QString{sign} : QString{}};
                    QApplication::sendEvent(picker.widget(), &press);
                }
                // The typed text is added on both sides, so that a failure names its row.
                QCOMPARE(picker.picked().toString("yyyy-MM-dd") + " for " + typed, QString{meant} + " for " + typed);
                QCOMPARE(text->text(), meant);
            }
        }
        // A digit too many is taken back.
        picker.set_picked(QDate{2025, 12, 31}.startOfDay());
        QTest::mouseClick(text, Qt::LeftButton, {}, {4 + 9 * text->fontMetrics().horizontalAdvance('0'), 9});
        // A third digit makes no day, and one Backspace leads back to 15. When all of the digits
        // are deleted, leaving the part brings back the 15 as well.
        QTest::keyClicks(picker.widget(), "155");
        QTest::keyClick(picker.widget(), Qt::Key_Backspace);
        QCOMPARE(picker.picked().date(), (QDate{2025, 12, 15}));
        QTest::keyClicks(picker.widget(), "155");
        for (int i = 0; i < 3; ++i) QTest::keyClick(picker.widget(), Qt::Key_Backspace);
        QTest::keyClick(picker.widget(), Qt::Key_Left);
        QTest::keyClicks(picker.widget(), "11");
        QCOMPARE(picker.picked().date(), (QDate{2025, 11, 15}));

        picker.set_size(500, 90);
        // F4 and Alt with the down arrow both open the calendar.
        for (const auto& [key, held] : {std::pair{Qt::Key_F4, Qt::NoModifier}, {Qt::Key_Down, Qt::AltModifier}}) {
            QTest::keyClick(picker.widget(), key, held);
            auto* calendar = QApplication::activePopupWidget();
            QVERIFY(calendar);
            // Looking around there chooses no date, and what is typed goes to the box.
            auto* days = calendar->findChild<QTableView*>();
            QTest::keyClick(days, Qt::Key_Up);
            // The digit closes the calendar and goes to the month, where the cursor was left. With
            // the 2 typed into the box it makes 12, and the arrow key before has changed no day.
            QTest::keyClick(days, '1');
            QVERIFY(!QApplication::activePopupWidget());
            QTest::keyClicks(picker.widget(), "2");
            QCOMPARE(picker.picked().date(), (QDate{2025, 12, 15}));
            QTest::keyClicks(picker.widget(), "11");
        }
        // After a whole date, typing replaces all of it.
        QCOMPARE(picker.picked().date(), (QDate{2025, 11, 15}));
        QTest::keyClick(picker.widget(), Qt::Key_A, Qt::ControlModifier);
        QTest::keyClicks(picker.widget(), "20240229");
        QTest::keyClick(picker.widget(), Qt::Key_F4);
        QTest::keyClick(picker.widget()->findChild<QTableView*>(), '2');
        QTest::keyClicks(picker.widget(), "025");
        // The 2 from the calendar and "025" make the year 2025. That year has no 29 February, so
        // the day becomes the 28th.
        QCOMPARE(picker.picked().date(), (QDate{2025, 2, 28}));
        // The small arrows that a calendar replaces don't work at the edge of the box.
        QTest::mouseClick(picker.widget(), Qt::LeftButton, {}, {picker.widget()->width() - 1, 0});
        QCOMPARE(picker.picked().date(), (QDate{2025, 2, 28}));
    }

    void a_date_picker_that_holds_today_follows_the_clock() {
        // Gives the clock back even if a comparison fails, as that leaves the function early.
        // Other tests count on the real date.
        const auto real_clock = qScopeGuard([] { set_clock({}); });
        QDateTime time{QDate{2024, 2, 29}, QTime{23, 59}};
        set_clock([&] { return time; });
        auto& untouched = shown().open_user_object<date_picker>(0, 0);
        auto& chosen = shown().open_user_object<date_picker>(0, 100);
        chosen.set_picked(time.addDays(-1));
        auto& again = shown().open_user_object<date_picker>(0, 200);
        // Chooses yesterday and then today. Holding today's date is what makes a picker follow the
        // clock, not being untouched.
        for (const int back : {1, 0}) again.set_picked(time.date().addDays(-back).startOfDay());
        // Two minutes after 23:59 it is 1 March, since 2024 has a 29 February. The third picker
        // moves on by a day but keeps its time, the start of the day.
        time = time.addSecs(120);
        QCOMPARE(untouched.picked().date(), (QDate{2024, 3, 1}));
        QCOMPARE(untouched.widget()->findChild<QLineEdit*>()->text(), "2024-03-01");
        QCOMPARE(chosen.picked().date(), (QDate{2024, 2, 28}));
        QCOMPARE(again.picked(), (QDate{2024, 3, 1}.startOfDay()));
    }

    void an_empty_date_picker_reports_what_the_user_chooses() {
        auto& picker = shown().open_user_object<date_picker>(0, 0);
        auto* box = picker.widget();
        picker.set_size(500, 90);
        picker.set_optional(true);
        QVERIFY(picker.set_picked({}));
        QStringList chosen;
        const QString day = today().toString(u"yyyy-MM-dd");
        picker.changed.extend([&] { chosen << picker.picked().toString(u"yyyy-MM-dd"); });
        // Passing with the keyboard, or looking at another month, chooses no date, nor does Enter on the first day.
        picker.set_focus();
        // Enter, an arrow and Escape in an empty box leave it empty.
        for (const auto key : {Qt::Key_Return, Qt::Key_Right, Qt::Key_Escape}) QTest::keyClick(box, key);
        QTest::keyClick(box, Qt::Key_F4);
        auto& calendar = *box->findChild<QCalendarWidget*>();
        calendar.showNextMonth();
        auto* days = calendar.findChild<QTableView*>();
        QTest::keyClick(days, Qt::Key_Return);
        QVERIFY(!QApplication::activePopupWidget());
        // Leaving the box is the last moment at which a date might be filled in, so the list is
        // compared after it.
        shown().name.set_focus();
        QCOMPARE(chosen, QStringList{});
        // A missing day is not taken from the clock.
        picker.set_focus();
        QTest::keyClicks(box, "199005");
        // Year and month without a day are refused, and the picker stays empty. No event tells of
        // it: the final list has no entry for this text.
        QVERIFY(picker.refused() && picker.picked().isNull());
        QTest::keyClicks(box, day);
        QTest::keyClick(box, Qt::Key_Delete);
        QTest::keyClick(box, Qt::Key_F4);
        // The place of the current day is taken only when the calendar is open. Unlike the Enter
        // above, a click on that day does choose it.
        const auto here = days->visualRect(days->currentIndex()).center();
        QTest::mouseClick(days->viewport(), Qt::LeftButton, {}, here);
        QCOMPARE(chosen, (QStringList{day, "", day}));
    }

    void the_wheel_turns_only_what_was_clicked_into() {
        auto& picker = shown().open_user_object<date_picker>(0, 0);
        auto& choice = shown().open_user_object<drop_down_list_box>(0, 200);
        picker.set_size(500, 90);
        for (const char* item : {"1", "2", "3"}) choice.add_item(item);
        choice.select_item(1);
        picker.set_picked(QDate{2024, 1, 5}.startOfDay());
        const auto turn = [](const control& over) {
            // One step of the wheel downwards over the middle of nothing special: the event is
            // sent straight to the widget, whether it has the focus or not.
            QWheelEvent wheel{{5, 5}, over.widget()->mapToGlobal(QPointF{5, 5}), {}, {0, -120}, {}, {}, {}, false};
            QApplication::sendEvent(over.widget(), &wheel);
        };
        const auto values = [&] { return picker.picked().toString(u"yyyy ") + choice.text(); };
        for (const control* one : std::initializer_list<control*>{&picker, &choice}) turn(*one);
        picker.set_focus();
        // For the picker the focus alone isn't enough; it turns after a click into its text, which
        // here is in the year, so 2024 becomes 2023. The list turns once it has the focus.
        turn(picker);
        QCOMPARE(values(), "2024 1");
        QTest::mouseClick(picker.widget()->findChild<QLineEdit*>(), Qt::LeftButton, {}, {8, 8});
        turn(picker);
        choice.set_focus();
        turn(choice);
        QCOMPARE(values(), "2023 2");
    }

    void a_choice_that_was_taken_back_has_no_text() {
        auto& choice = shown().open_user_object<drop_down_list_box>(0, 200);
        const std::function<void()> ways[] = {[&] { choice.select_item(0); }, [&] { choice.reset(); }};
        for (const auto& take_back : ways) {
            choice.set_text("请选择");
            choice.add_item("1");
            choice.select_item(1);
            // The text set before the choice must not come back: after either way the box is
            // empty.
            take_back();
            QCOMPARE(choice.text(), "");
        }
    }

    void paints_again_after_painting_was_off() {
        auto& w = shown();
        {
            const painting_off all{w.widget()};
            // Ends before the one of the window, as locals go in reverse order. It is then undone
            // while painting is still off for the window, and the box must nevertheless be painted
            // again afterwards.
            const painting_off one{w.name.widget()};
        }
        QVERIFY(w.name.widget()->updatesEnabled());
    }

    void tips_are_numbered_and_have_areas() {
        auto& w = shown();
        tool_tip tips;
        // Before create there is nothing to add a tip to, which gives -1. Afterwards the numbers
        // of a control's tips start at 2.
        QCOMPARE(tips.add(w.name, "未建"), -1);
        tips.create(tool_tip::shape::balloon);
        QCOMPARE(tips.add(w.name, "请输入账号"), 2);
        QCOMPARE(tips.add(w.name, "请输入密码"), 3);
        QTest::mouseMove(w.name.widget(), {20, 10});
        // Of two tips for the whole control, the one added last is shown.
        QTRY_COMPARE(tips.shown_text(), "请输入密码");
        QTest::mouseClick(w.name.widget(), Qt::LeftButton);
        QCOMPARE(tips.shown_text(), "");
        // Outside the area of a tip, the tip before is shown.
        tips.set_rectangle(w.name, 3, {0, 0, 30, 20});
        // The area is in pixels and ends at x = 30. The way out, in and out again shows that the
        // tips change in both directions while the mouse stays on the same control.
        for (const auto& [x, text] : {std::pair{60, "请输入账号"}, {10, "请输入密码"}, {60, "请输入账号"}}) {
            QTest::mouseMove(w.name.widget(), {x, 10});
            tips.relay(w.name);  // without a window system the mouse seems to leave when a tip closes
            QTRY_COMPARE(tips.shown_text(), text);
        }
        // A control that has captured the mouse gets moves outside itself: these hide the tip.
        QTest::mouseMove(w.name.widget(), {20, 10});
        QMouseEvent outside{QEvent::MouseMove, {-1, -1}, {}, Qt::NoButton, Qt::NoButton, Qt::NoModifier};
        QApplication::sendEvent(w.name.widget(), &outside);
        // Waits to see that the tip isn't only gone for a moment.
        QTest::qWait(500);
        QCOMPARE(tips.shown_text(), "");

        // A tip that only a script shows, below the middle of the control.
        for (const int other : {2, 3}) tips.remove(w.name, other);
        const int kept = tips.add(w.name, "已停用", tool_tip::centred + tool_tip::tracked);
        QTest::mouseMove(w.name.widget(), {22, 10});
        // A tracked tip doesn't come by itself, however long the mouse rests there. It appears
        // inside the call of track.
        QTest::qWait(500);
        QCOMPARE(tips.shown_text(), "");
        tips.track(w.name, kept, true);
        QCOMPARE(tips.shown_text(), "已停用");
        const auto tops = QApplication::topLevelWidgets();
        // The tip is a top-level window of its own, found by its type. From here on `shown` is
        // this iterator and hides the function of that name, so the test goes on with `w`.
        const auto shown = std::ranges::find_if(
            tops, [](const QWidget* top) { return top->isVisible() && top->windowType() == Qt::ToolTip; });
        const QRect box{w.name.widget()->mapToGlobal(QPoint{}), w.name.widget()->size()};
        // One pixel is allowed, because the centres of an even and an odd width can't be equal in
        // whole pixels.
        QVERIFY(std::abs((*shown)->geometry().center().x() - box.center().x()) <= 1);
        // Clicks go through the tip.
        QVERIFY((*shown)->windowFlags() & Qt::WindowTransparentForInput);
        // It stays until it is taken away, or its control is.
        tips.set_text(w.name, kept, "已停用三天");
        QApplication::sendEvent(w.name.widget(), &outside);
        QCOMPARE(tips.shown_text(), "已停用三天");
        w.name.hide();
        QCOMPARE(tips.shown_text(), "");
    }

    void a_click_on_a_state_picture_leaves_the_selection() {
        auto& tree = shown().open_user_object<tree_view>(0, 0);
        tree.set_size(1500, 1000);
        const long root = tree.insert_item_last(0, "主菜单", 1);
        tree_view::item made;
        made.label = "收银";
        made.data = "m_0";
        made.statepictureindex = 1;
        const long first = tree.insert_item_last(root, made), second = tree.insert_item_last(root, made);
        // Handles count up from 1 in the order of insertion, so 0 is free to mean no item, as the
        // parent of the root above and as the result of a click on nothing.
        QCOMPARE((QList{root, first, second}), (QList<long>{1, 2, 3}));
        QVERIFY(tree.select_item(second));
        // Without this the two rows below the root aren't shown, and the clicks would hit nothing.
        QVERIFY(tree.set_expanded(root, true));

        bool on_state = false;
        tree.ue_mousemove.extend([&](auto, int x, int y) {
            long handle = 0;
            // The event gives units but hit_test wants pixels, so both values are converted. The
            // result is kept for selectionchanging, which isn't told where the mouse is.
            on_state = tree.hit_test(x_to_pixels(x), y_to_pixels(y), handle) == tree_view::on_state_picture;
            happened << QString::number(handle);
        });
        tree.selectionchanging.extend([&] { return on_state; });
        tree.clicked.extend([](long handle) { happened << QString{"clicked %1"}.arg(handle); });
        auto* area = static_cast<QAbstractScrollArea*>(tree.widget())->viewport();
        const auto click = [&](QPoint at) {
            // The move has to come before the click: its event sets on_state, and the click asks
            // for it through selectionchanging.
            QTest::mouseMove(area, at);
            QTest::mouseClick(area, Qt::LeftButton, {}, at);
        };
        const int row = 24;
        tree.set_focus();
        happened.clear();
        // The middle of the second row, which is `first`. At x = 41 is its state picture: the
        // click is reported, but the selection stays at `second`. At x = 66 is its label, and the
        // selection moves.
        click({18 * 2 + 5, row + 12});
        QCOMPARE(happened, (QStringList{"2", "clicked 2"}));
        QCOMPARE(tree.find_item(tree_view::relation::current, 0), second);
        click({18 * 2 + 30, row + 12});
        QCOMPARE(tree.find_item(tree_view::relation::current, 0), first);
        click({100, 200});
        QCOMPARE(happened.last(), "clicked 0");

        QCOMPARE(tree.find_item(tree_view::relation::next, first), second);
        QCOMPARE(tree.find_item(tree_view::relation::next, second), -1);
        QCOMPARE(tree.find_item(tree_view::relation::parent, second), root);
        QVERIFY(tree.delete_item(root));
        // Deleting an item takes those below it along, so the handle of `first` is no longer known
        // and the tree has no root left.
        QVERIFY(!tree.get_item(first, made));
        QCOMPARE(tree.find_item(tree_view::relation::root, 0), -1);
    }

    void handles_die_with_their_control() {
        auto& made = shown().open_user_object<static_text>(0, 0);
        const long number = handle(made);
        QCOMPARE(control_with_handle(number), &made);
        // Asking again gives the same number, so scripts can store it and compare it. Once the
        // control is closed, the number stands for nothing.
        QCOMPARE(handle(made), number);
        QVERIFY(number != handle(shown()) && !is_handle(0) && !is_handle(-1));
        shown().close_user_object(made);
        QVERIFY(!is_handle(number));
    }
};

QTEST_MAIN(test_controls)
#include "test_controls.moc"
