/*
 * Tests how the drawn buttons, boxes and labels react to mouse, keys, focus and script calls,
 * mostly by comparing pictures of a control before and after. One window is opened at the start
 * and shared by the slots, so they move the mouse away, enable buttons again or close the controls
 * they added before they end. Mouse events go to the window as a whole, so finding the control
 * under the mouse and holding the mouse are tested as well. Handlers added with extend stay on a
 * shared button until replace takes their place.
 */
#include <QtTest>

#include "host/printing/printer_settings.h"
#include "host/system/machine.h"
#include "host/window/capture.h"
#include "host/window/control.h"
#include "host/window/window.h"
#include "kerv_3/shell_controls/uo_commandbutton.h"
#include "tests/support/user.h"
#include "zu_base/flat_and_plain_controls/uo_flat_btn.h"
#include "zu_base/flat_and_plain_controls/uo_flat_picbtn.h"
#include "zu_base/flat_and_plain_controls/uo_flat_textbox.h"
#include "zu_base/flat_and_plain_controls/uo_label.h"
#include "zu_base/flat_and_plain_controls/uo_navigate_treeview.h"
#include "zu_base/flat_and_plain_controls/uo_printer.h"
#include "zu_base/flat_and_plain_controls/uo_settime.h"
#include "zu_base/group_panel/uo_qq_button.h"
#include "zu_base/picture_buttons/zub_picture_command_button.h"
#include "zu_base/picture_buttons/zub_picture_status_button.h"
#include "zu_base/xp_style_controls/uo_xp_editmask.h"
#include "zu_base/xp_style_controls/uo_xp_textbox.h"
#include "zu_base/xp_style_controls/uo_xpbutton.h"

namespace {

struct w_buttons : host::window {
    w_buttons() : window{{.width = 4000, .height = 2000}} {}
    uo_commandbutton cb_1{*this, {.x = 100, .y = 100, .taborder = 10}};
    uo_xpbutton uo_xp{*this, {.x = 100, .y = 300, .tag = "&Save"}};
    uo_flat_btn uo_flat{*this, {.x = 100, .y = 500, .tag = "确定"}};
    uo_flat_picbtn uo_pic{*this, {.x = 1000, .y = 100}};
    zub_picture_command_button uo_command{*this, {.x = 100, .y = 700, .taborder = 40}};
    zub_picture_status_button uo_status{*this, {.x = 100, .y = 900}};
    uo_xp_textbox uo_text{*this, {.x = 1000, .y = 700, .tag = "abc"}};
    uo_xp_editmask uo_mask{*this, {.x = 1000, .y = 900, .tag = "abc"}};
    // uo_pic reports its click to the window that holds it, so the window has to have this event.
    host::event<> ue_flatbtn_clicked{*this, "ue_flatbtn_clicked"};
};

w_buttons& shown() {
    return *host::the<w_buttons>();
}

// Reactions may be posted for later or wait in Qt's own queue. Both are worked off here, so that a
// check sees their result.
void settle() {
    host::run_posted();
    QTest::qWait(1);
}

/// Moves and presses the mouse as the window system reports it: to the window, at a place on it.
struct mouse {
    explicit mouse(host::control& over)
        : screen{*shown().widget()->windowHandle()},
          on{over.widget()->mapTo(shown().widget(), over.widget()->rect().center())} {}

    void enter() { move(on); }
    // No control covers this corner, as the nearest ones begin at 100.
    void leave() { move({1, 1}); }
    void press() { QTest::mousePress(&screen, Qt::LeftButton, {}, at); }
    // Does not move the mouse: after leave, the button is let go outside the control that was
    // pressed.
    void release() {
        QTest::mouseRelease(&screen, Qt::LeftButton, {}, at);
        settle();
    }

private:
    void move(QPoint to) {
        at = to;
        QTest::mouseMove(&screen, to);
        settle();
    }
    QWindow& screen;
    QPoint on, at;
};

}  // namespace

class test_drawn_buttons : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        host::open<w_buttons>();
        // The mouse events need a window that is on the screen.
        QVERIFY(QTest::qWaitForWindowExposed(shown().widget()));
    }

    void a_click_is_a_release_on_the_button_that_was_pressed() {
        auto& w = shown();
        // The handlers remain on the buttons after this slot has ended, so the counter must
        // outlive it.
        static int clicks;  // the buttons go on counting
        const auto count = [] { ++clicks; };
        // The events have different arguments, so they are held by their common base and get their
        // handler through extend_plain, which passes none.
        const std::pair<host::control*, host::event_base*> buttons[] = {{&w.cb_1, &w.cb_1.clicked},
                                                                        {&w.uo_xp, &w.uo_xp.clicked},
                                                                        {&w.uo_flat, &w.uo_flat.clicked},
                                                                        {&w.uo_pic, &w.ue_flatbtn_clicked},
                                                                        {&w.uo_command, &w.uo_command.clicked},
                                                                        {&w.uo_status, &w.uo_status.clicked}};
        for (const auto& [button, clicked] : buttons) {
            clicked->extend_plain(count);
            mouse mouse{*button};
            clicks = 0;
            mouse.enter();
            // A button holds the mouse from the moment it comes over it, and so learns when it
            // leaves.
            QCOMPARE(host::capturing(), button);
            mouse.press();
            mouse.release();
            QCOMPARE(clicks, 1);
            // Pressed inside but let go outside: no click, and the hold on the mouse is given up.
            mouse.press();
            mouse.leave();
            mouse.release();
            QCOMPARE(clicks, 1);
            QCOMPARE(host::capturing(), nullptr);
            // Coming back before letting go makes it a click after all.
            mouse.enter();
            mouse.press();
            mouse.leave();
            mouse.enter();
            mouse.release();
            QCOMPARE(clicks, 2);
            // Disabling must end the hold at once, though the mouse is still over the button; else
            // a disabled button would go on receiving events.
            button->set_enabled(false);
            QCOMPARE(host::capturing(), nullptr);
            mouse.press();
            mouse.release();
            QCOMPARE(clicks, 2);
            button->set_enabled(true);
            mouse.leave();
        }
        // Two clicks have switched it on and off again.
        QVERIFY(w.uo_status.checked == false);
    }

    void a_double_click_is_one_click_but_on_steps() {
        auto& w = shown();
        int clicks = 0, steps = 0;
        w.cb_1.clicked.extend([&] { ++clicks; });
        w.uo_command.clicked.extend([&] { ++steps; });
        // A double click reaches the button as two presses. The command button makes one click of
        // them, the picture button two, so that quick clicks on a button for steps all count.
        for (host::control* button : std::initializer_list<host::control*>{&w.cb_1, &w.uo_command}) {
            const auto at = button->widget()->mapTo(w.widget(), QPoint{10, 10});
            QTest::mouseDClick(w.widget()->windowHandle(), Qt::LeftButton, {}, at);
            settle();
        }
        QCOMPARE(std::pair(clicks, steps), std::pair(1, 2));
        // The handlers refer to variables of this slot and have to go before it returns.
        w.cb_1.clicked.replace([] {});
        w.uo_command.clicked.replace([](unsigned long, long) {});
    }

    void a_release_after_its_holder_was_hidden_is_no_click() {
        struct holding : host::user_object {
            using user_object::user_object;
            uo_commandbutton cb_1{*this, {}};
        };
        auto& holder = shown().open_user_object<holding>(2000, 700);
        holder.set_size(400, 200);
        int clicks = 0;
        holder.cb_1.clicked.extend([&] { ++clicks; });
        mouse mouse{holder.cb_1};
        mouse.enter();
        mouse.press();
        // The release comes when the button can no longer be seen, although it was pressed
        // properly before.
        holder.set_visible(false);
        mouse.release();
        settle();
        QCOMPARE(clicks, 0);
        shown().close_user_object(holder);
    }

    void a_script_gives_it_a_look_until_the_mouse_comes() {
        auto& w = shown();
        auto& entry = w.open_user_object<uo_qq_button>(2000, 100);
        // The same three looks under the different names that the buttons have for them, so that
        // one loop can test all.
        struct {
            host::control* button;
            std::function<void()> rise, sink, rest;
        } const cases[] = {
            {&w.uo_flat, [&] { w.uo_flat.wf_buttonup(); }, [&] { w.uo_flat.wf_buttondown(); },
             [&] { w.uo_flat.wf_buttonflat(); }},
            {&w.uo_xp, [&] { w.uo_xp.of_drawraised(); }, [&] { w.uo_xp.of_drawlowered(); },
             [&] { w.uo_xp.of_drawnormal(); }},
            {&entry, [&] { entry.of_showln2(true); }, [&] { entry.wf_buttondown(); }, [&] { entry.wf_buttonflat(); }}};
        // Takes the focus away from the buttons, so that it has no part in the pictures compared.
        w.uo_text.of_setfocus();
        for (const auto& [button, rise, sink, rest] : cases) {
            const auto look = [&button = *button] { return host::picture_of(button).toImage(); };
            const auto flat = look();
            rise();
            const auto raised = look();
            sink();
            // All three looks must differ from each other, not just from the one at rest.
            QVERIFY(raised != flat && look() != flat && look() != raised);
            rest();
            QCOMPARE(look(), flat);
            // A look given by a script lasts until the mouse has come and gone, then the button is
            // flat without a further call.
            sink();
            mouse mouse{*button};
            mouse.enter();
            mouse.leave();
            QCOMPARE(look(), flat);
            rise();
            rest();
            QCOMPARE(look(), flat);
        }
        w.close_user_object(entry);
    }

    void a_button_looks_enabled_again() {
        auto& button = shown().uo_pic;
        const auto before = host::picture_of(button).toImage();
        button.of_enabled(false);
        QVERIFY(host::picture_of(button).toImage() != before);
        button.of_enabled(true);
        QCOMPARE(host::picture_of(button).toImage(), before);

        auto& xp = shown().uo_xp;
        const auto look = [&] { return host::picture_of(xp).toImage(); };
        const auto normal = look();
        // Draws the disabled look by itself; of_enabled(true) must then draw the normal one and
        // not assume that nothing has changed.
        xp.of_drawdisabled();
        const auto disabled = look();
        xp.of_enabled(true);
        QVERIFY(disabled != normal && look() == normal);
        xp.of_enabled(false);
        QCOMPARE(look(), disabled);
        xp.of_enabled(true);
    }

    void a_disabled_picture_button_stays_as_it_is() {
        auto& button = shown().uo_command;
        int clicks = 0;
        button.clicked.extend([&] { ++clicks; });
        // Gives the focus to another control first, so that the check below shows whether a press
        // on the disabled button takes it.
        shown().uo_text.of_setfocus();
        button.of_setenabled(false);
        const auto look = [&] { return host::picture_of(button).toImage(); };
        const auto rest = look();
        mouse mouse{button};
        mouse.enter();
        mouse.press();
        // Neither the mouse over it nor the press may change the picture, and the release must not
        // either.
        QCOMPARE(look(), rest);
        mouse.release();
        QCOMPARE(look(), rest);
        QVERIFY(!button.has_focus());
        mouse.leave();
        button.of_setenabled(true);
        QCOMPARE(clicks, 0);
    }

    void a_checked_button_shows_its_normal_picture_under_the_mouse() {
        auto& button = shown().uo_status;
        button.normalpicturename = "print!";
        mouse mouse{button};
        // One click checks the button, which was left unchecked by the clicks of the first test.
        // The mouse stays over it for the comparison.
        mouse.enter();
        mouse.press();
        mouse.release();
        const auto before = host::picture_of(button).toImage();
        // A new picture for the mouse coming in makes no difference while the button is checked.
        button.moveinpicturename = "exit!";
        QCOMPARE(host::picture_of(button).toImage(), before);
        mouse.leave();
        button.hide();
        // Setting the bitmap also makes the hidden button visible again.
        button.of_setbitmap(button.pmaskcolor);
        QVERIFY(button.visible());
    }

    void a_window_that_opens_ends_the_hold_on_the_mouse() {
        struct w_other : host::window {
            w_other() : window{{.width = 400, .height = 400}} {}
        };
        mouse mouse{shown().uo_xp};
        mouse.enter();
        QCOMPARE(host::capturing(), &shown().uo_xp);
        // A button that still held the mouse would take the events meant for the new window.
        host::open<w_other>();
        QCOMPARE(host::capturing(), nullptr);
        host::close(host::the<w_other>());
        mouse.leave();
    }

    void a_flat_box_is_flat_when_the_mouse_or_the_focus_has_left() {
        auto& box = shown().open_user_object<uo_flat_textbox>(2000, 100);
        const auto look = [&] { return host::picture_of(box).toImage(); };
        const auto flat = look();
        box.of_down();
        QVERIFY(look() != flat);
        // A move inside the box, then one to the left of its edge, which counts as leaving.
        for (const int x : {1, -1}) box.ue_mousemove(0, x, 1);
        QCOMPARE(look(), flat);
        box.of_setfocus();
        box.of_down();
        // This time the mouse stays out of it: losing the focus alone must flatten the box.
        shown().uo_text.of_setfocus();
        QCOMPARE(look(), flat);
        shown().close_user_object(box);
    }

    void keys_press_it() {
        auto& w = shown();
        int clicks = 0;
        // Replaces what earlier slots have attached, so that just the keys pressed here are
        // counted.
        w.uo_xp.clicked.replace([&] { ++clicks; });
        w.uo_command.clicked.replace([&] { ++clicks; });
        w.uo_xp.of_setfoucs();
        // Space and Return both click this button when it has the focus. The picture button below
        // reacts to Space, and to Return once it is the default.
        user::press(Qt::Key_Space);
        user::press(Qt::Key_Return);
        QCOMPARE(clicks, 2);
        w.uo_command.set_focus();
        user::press(Qt::Key_Space);
        QCOMPARE(clicks, 3);
        user::press(Qt::Key_Return);  // only a default button
        QCOMPARE(clicks, 3);
        w.uo_command.is_default = true;
        user::press(Qt::Key_Return);
        QCOMPARE(clicks, 4);
    }

    void a_key_let_go_elsewhere_leaves_no_trace() {
        auto& w = shown();
        const std::pair<host::control*, Qt::Key> cases[] = {{&w.cb_1, Qt::Key_Return}, {&w.uo_flat, Qt::Key_Space}};
        for (const auto& [button, key] : cases) {
            const auto look = [&button = *button] { return host::picture_of(button).toImage(); };
            button->set_focus();
            const auto rest = look();
            QTest::keyPress(QApplication::focusWidget(), key);
            QVERIFY(look() != rest);
            w.uo_text.of_setfocus();
            // The release goes to the text box that has the focus now, so the button does not hear
            // of it. It has to drop its pressed look when it loses the focus; otherwise it would
            // still look pressed when the focus returns.
            QTest::keyRelease(QApplication::focusWidget(), key);
            button->set_focus();
            QCOMPARE(look(), rest);
        }
    }

    void pictures_and_captions_have_their_places() {
        struct {
            int pic_align;
            QRect button, picture, caption;
        } const cases[] = {
            {0, {0, 0, 100, 30}, {1, 1, 29, 28}, {30, 1, 69, 28}},
            {1, {0, 0, 80, 31}, {1, 1, 78, 14}, {1, 15, 78, 15}},
            {2, {0, 0, 100, 30}, {69, 1, 30, 28}, {1, 1, 68, 28}},
            {3, {0, 0, 80, 31}, {1, 15, 78, 15}, {1, 1, 78, 14}},
            {4, {0, 0, 100, 30}, {0, 0, 100, 30}, {0, 0, 100, 30}},
        };
        for (const auto& one : cases) {
            shown().cb_1.pic_align = one.pic_align;
            const auto [picture, caption] = shown().cb_1.of_setrect(one.button);
            QCOMPARE(picture, one.picture);
            QCOMPARE(caption, one.caption);
        }

        auto& xp = shown().uo_xp;
        QCOMPARE(xp.of_calc(false).caption, (QRect{32, 34, 628, 48}));
        // The picture takes its room from the caption, which moves from 32 to 128 and narrows from
        // 628 to 513.
        xp.of_addpicture("Update5!");
        QCOMPARE(xp.of_calc(false).picture.topLeft(), (QPoint{35, 28}));
        QCOMPARE(xp.of_calc(false).caption, (QRect{128, 34, 513, 48}));
        // With true the face is shifted to the lower right: the picture by 5 and 5, the caption by
        // 8 and 5.
        QCOMPARE(xp.of_calc(true).picture.topLeft(), (QPoint{40, 33}));
        QCOMPARE(xp.of_calc(true).caption.topLeft(), (QPoint{136, 39}));
        // A picture that can't be used must clear the name and not leave that of the last one.
        xp.of_addpicture("a file.bmp");
        QCOMPARE(xp.picture_name, "");

        auto& tool = shown().uo_command;
        tool.buttontext = "";
        tool.normalpicturename = "print!";
        // Pixels become window units, about 4.6 across and 4 down: 24 by 23 pixels are 110 by 92.
        // Without a caption the picture is centred: (110 - 73) / 2 gives 18 and (92 - 64) / 2
        // gives 14.
        tool.of_pixelresize(24, 23);
        QCOMPARE(QSize(tool.width(), tool.height()), (QSize{110, 92}));
        QCOMPARE(tool.at_rest().picture, (QRect{18, 14, 73, 64}));
    }

    void new_settings_of_a_command_button_show_after_a_refresh() {
        auto& button = shown().cb_1;
        button.normalpicname = "pic\\Save.ico";
        // There is no such file. The picture under the mouse must then be the normal one, which is
        // why clearing normalpicname changes it below.
        button.movepicname = "pic\\no_such_picture.ico";
        mouse mouse{button};
        mouse.enter();
        const auto with_picture = host::picture_of(button).toImage();
        button.normalpicname = "";
        QVERIFY(host::picture_of(button).toImage() != with_picture);
        mouse.leave();

        button.tooltiptype = tip_design::balloon;
        // The second text shows that of_refresh replaces the tip that is already there.
        for (const auto* text : {"旧", "新"}) {
            button.set_tag(text);
            button.of_refresh();
            // The cursor itself is moved onto the button, as the tip belongs to the place where
            // the mouse is.
            QCursor::setPos(button.widget()->mapToGlobal(QPoint{5, 5}));
            button.tooltip.of_relaymsg(button);
            // The tip may appear after a delay, so this tries again for a while.
            QTRY_COMPARE(button.tooltip.shown_text(), text);
        }
    }

    void settings_of_a_label_wait_for_setlabeltext() {
        auto& label = shown().open_user_object<uo_label>(2000, 100);
        const auto look = [&] { return host::picture_of(label).toImage(); };
        const auto before = look();
        label.labeltextsize = 14;
        label.text_center = false;
        label.labelpicturename = "pic\\Save.ico";
        // Setting the fields draws nothing; setlabeltext applies all three at once.
        QCOMPARE(look(), before);
        label.setlabeltext();
        QVERIFY(look() != before);
        shown().close_user_object(label);
    }

    void the_clock_is_set_in_utc_and_a_refusal_told() {
        QDateTime reported;
        auto& set_clock = host::the_machine().set_clock;
        // Takes the place of the function that sets the computer's clock, so that the test does
        // not touch it. The real one is kept and put back at the end.
        const auto real = std::exchange(set_clock, [&](const QDateTime& moment) {
            reported = moment;
            return moment.isValid();
        });
        QCOMPARE(uo_settime{}.of_settime(QDateTime{{2024, 3, 1}, {7, 30, 15}}), 1);
        // Eight hours are taken off: 07:30:15 on 1 March becomes 23:30:15 on the day before, which
        // is 29 February in a leap year.
        QCOMPARE(reported, (QDateTime{{2024, 2, 29}, {23, 30, 15}, QTimeZone::utc()}));
        // An empty time is not valid, so the function above refuses it and the refusal must come
        // back as -1.
        QCOMPARE(uo_settime{}.of_settime({}), -1);
        set_clock = real;
    }

    void printers_are_listed_with_the_default_one_shown() {
        host::set_printers([] { return std::vector<host::printer>{{.name = "票据"}, {.name = "报表"}}; });
        auto& list = shown().open_user_object<uo_printer>(0, 1200);
        QCOMPARE(list.total_items(), 2);
        // Without a default printer the first of the list is shown.
        QCOMPARE(list.text(), host::default_printer_name().isEmpty() ? "票据" : host::default_printer_name());
        host::set_printers({});
    }

    void what_lies_in_a_box_follows_its_size() {
        auto& flat = shown().open_user_object<uo_flat_textbox>(0, 1200);
        auto& tree = shown().open_user_object<uo_navigate_treeview>(0, 1200);
        for (host::user_object* box : std::initializer_list<host::user_object*>{&shown().uo_text, &flat, &tree}) {
            // Looks for the widest control inside the box, taken as the one that fills it.
            const auto widest = [&] {
                const auto& parts = box->controls();
                return std::ranges::max(parts, {}, [](const auto* part) { return part->width(); })->width();
            };
            const int before = widest();
            box->set_size(box->width() + 300, box->height());
            // The content must grow by exactly as much as the box, without a call to draw it
            // again.
            QCOMPARE(widest(), before + 300);
        }
        shown().close_user_object(flat);
        shown().close_user_object(tree);
    }

    void boxes_keep_what_they_are() {
        auto& box = shown().uo_text;
        // The tag given in the design has become the first text.
        QCOMPARE(box.of_text(), "abc");
        box.of_password(true);
        box.of_paint();
        QCOMPARE(box.password, true);
        box.of_backcolor(host::rgb(1, 2, 3));
        box.of_readonly(true);
        // While the box is read-only it shows a colour of its own; the one that was set has to be
        // remembered and come back afterwards.
        QCOMPARE(box.backcolor(), host::rgb(240, 232, 216));
        box.of_readonly(false);
        QCOMPARE(box.backcolor(), host::rgb(1, 2, 3));
        box.fontsize = 12;
        box.of_paint();
        // The font size of the box is taken in pixels, not in points.
        QCOMPARE(box.controls().front()->font().pixelSize(), 12);
        QCOMPARE(shown().uo_mask.of_text(), "abc");
        QCOMPARE(shown().uo_mask.of_setmask(host::mask_type::decimal, "0.00"), 1);
        // A new mask empties the box, since the old text need not fit it.
        QCOMPARE(shown().uo_mask.of_text(), "");
    }

    void a_box_keeps_the_text_that_it_got_before_its_window_opened() {
        struct holding : host::user_object {
            holding(host::container& parent, const host::design& placed) : user_object{parent, placed} {
                // Runs after uo_1 has been built but before the holder is opened. Opening sets the
                // box up and must not overwrite this text.
                uo_1.of_text("first");
            }
            uo_flat_textbox uo_1{*this, {}};
        };
        auto& holder = shown().open_user_object<holding>(0, 1200);
        QCOMPARE(holder.uo_1.of_text(), "first");
        shown().close_user_object(holder);
    }

    void a_mask_limits_what_is_typed() {
        struct capitals : uo_xp_editmask {
            capitals(host::container& parent, const host::design& placed) : uo_xp_editmask{parent, placed} {
                uppercase = true;
            }
        };
        auto& box = shown().open_user_object<capitals>(0, 1200);
        box.of_setfocus();
        const struct {
            host::mask_type type;
            // What does not fit is dropped and typing goes on. For ##-## and 1x2-345, the x is no
            // digit and the 5 finds no place, which leaves 12-34. In a date the x and a third
            // digit of the day are dropped, and so is a ninth digit typed without separators.
            const char *mask, *typed, *text;
        } cases[] = {{host::mask_type::string, "", "a1-b", "A1-B"},
                     {host::mask_type::string, "##-##", "1x2-345", "12-34"},
                     {host::mask_type::date, "yyyy-mm-dd", "2024x-2-299", "2024-2-29"},
                     {host::mask_type::date, "yyyy-mm-dd", "202402291", "20240229"}};
        for (const auto& [type, mask, typed, text] : cases) {
            // Also empties the box, so that the text of the case before does not get in the way.
            box.of_setmask(type, mask);
            user::type(typed);
            QCOMPARE(box.of_text(), text);
        }
        shown().close_user_object(box);
    }
};

QTEST_MAIN(test_drawn_buttons)
#include "test_drawn_buttons.moc"
