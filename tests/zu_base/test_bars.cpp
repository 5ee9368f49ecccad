/*
 * Checks split bars, a status bar and toolbars in small windows built for the purpose, mostly by
 * comparing places in units with worked-out numbers. The tests of windows open one by its type,
 * fetch it with `host::the` and close it in the end. Within a test the steps build on each other,
 * since bars, panes and menu items keep the state that earlier steps gave them, so their order
 * matters.
 */
#include <QtTest>

#include "host/datawindow/data_window.h"
#include "host/style/units.h"
#include "host/window/capture.h"
#include "host/window/frame.h"
#include "tests/support/user.h"
#include "zu_base/split_bars/ufc_u_splitbar.h"
#include "zu_base/split_bars/uo_zub_splitbar.h"
#include "zu_base/status_bar/uo_zub_statusbar.h"
#include "zu_base/status_bar/zu_w_master.h"
#include "zu_base/toolbars/u_toolbar.h"
#include "zu_base/toolbars/uo_toolbar.h"
#include "zu_base/toolbars/uo_toolbar_icon.h"

namespace {

QList<int> place(const host::control& c) {
    return {c.x(), c.y(), c.width(), c.height()};
}

// The parts touch each other: the left pane ends at 96 + 384 = 480, the upright bar at 512 and the
// right pane at 512 + 640 = 1152. The lying bar spans them all with 1152 - 96 = 1056.
struct w_panes : host::frame_window {
    w_panes() : frame_window{{.width = 3200, .height = 1600}} {}
    host::static_text st_left{*this, {.x = 96, .width = 384, .height = 800}};
    uo_zub_splitbar uo_bar{*this, {.x = 480, .width = 32, .height = 800}};
    host::static_text st_right{*this, {.x = 512, .width = 640, .height = 800}};
    ufc_u_splitbar ufc_lying{*this, {.x = 96, .y = 800, .width = 1056, .height = 20}};
};

struct w_status : zu_w_master {
    w_status() : zu_w_master{{}} {}
    uo_zub_statusbar uo_status{*this, {}};
};

/// A menu of two lists with two items each.
struct m_four : host::menu_item {
    m_four() {
        for (auto* item : {&m_1, &m_2, &m_3, &m_4}) {
            item->toolbarpicture = "save";
            item->toolbartext = "tool";
        }
        m_2.toolbarspace = 2;
    }
    // Each item takes its parent in the constructor, so a list is declared before its items. All
    // of them exist when the constructor's body above runs.
    host::menu_item m_first{*this, "first"}, m_1{m_first, "1"}, m_2{m_first, "2"};
    host::menu_item m_second{*this, "second"}, m_3{m_second, "3"}, m_4{m_second, "4"};
};

struct w_tools : host::window {
    w_tools() : window{{.width = 3000, .height = 1200}} {}
    m_four menu;
    uo_toolbar uo_bar{*this, {.width = 100}};
    u_toolbar u_bar{*this, {.y = 300, .height = 400}};
    host::static_text st_below{*this, {.x = 1500, .y = 320, .width = 400, .height = 100}};
};

/// Presses the bar, moves the pointer to this place in units of the window, and releases the button.
void drag(const host::control& bar, int x, int y) {
    auto* widget = bar.widget();
    auto* window = widget->window();
    // The target is fixed on the screen first, because the bar's own coordinates shift as soon as
    // it moves.
    const auto to = window->mapToGlobal(QPoint{host::x_to_pixels(x), host::y_to_pixels(y)});
    QTest::mousePress(widget, Qt::LeftButton);
    QCursor::setPos(to);
    const auto local = widget->mapFromGlobal(to);
    // Names the left button as held, which makes the move part of a drag.
    QMouseEvent move{QEvent::MouseMove, local, to, Qt::NoButton, Qt::LeftButton, {}};
    QApplication::sendEvent(widget, &move);
    QTest::mouseRelease(widget, Qt::LeftButton, {}, local);
}

}  // namespace

class test_bars : public QObject {
    Q_OBJECT

private slots:
    void split_bar_moves_the_border_between_panes() {
        host::open<w_panes>();
        auto& w = *host::the<w_panes>();
        auto& bar = w.uo_bar;
        // Refused with -1 are a pane above an upright bar, a pane that already stands on the other
        // side, and null.
        QCOMPARE(bar.of_register(w.st_left, split_bar::above), -1);
        QCOMPARE(bar.of_register(w.st_left, split_bar::left), 1);
        QCOMPARE(bar.of_register(w.st_left, split_bar::right), -1);
        QCOMPARE(bar.of_register(nullptr, split_bar::right), -1);
        drag(bar, 576, 0);
        QCOMPARE(bar.x(), 480);  // no pane on the right yet
        QCOMPARE(bar.of_register(w.st_right, split_bar::right), 1);

        drag(bar, 576, 0);
        // The left pane grows up to the bar, 576 - 96 = 480. The right one begins at 576 + 32 =
        // 608 and keeps its end at 1152, which leaves 544.
        QCOMPARE(place(bar), (QList{576, 0, 32, 800}));
        QCOMPARE(place(w.st_left), (QList{96, 0, 480, 800}));
        QCOMPARE(place(w.st_right), (QList{608, 0, 544, 800}));
        QCOMPARE(bar.backcolor(), bar.of_getbarcolor());

        // The panes stop the bar.
        drag(bar, 1600, 0);
        // Each pane keeps at least 20 units: on the right the bar stops at 1152 - 32 - 20 = 1100,
        // on the left at 96 + 20 = 116.
        QCOMPARE(bar.x(), 1152 - 32 - 20);
        QCOMPARE(w.st_right.width(), 20);
        drag(bar, 0, 0);
        QCOMPARE(bar.x(), 96 + 20);

        // Panes that were moved by other code keep their new place, if it's a few units away.
        w.st_left.set_height(700);
        w.st_right.set_y(4);
        drag(bar, 576, 0);
        // The left pane keeps its height of 700, 100 less than before, while the 4 units by which
        // the right pane was moved are taken back to 0.
        QCOMPARE(place(w.st_left), (QList{96, 0, 480, 700}));
        QCOMPARE(place(w.st_right), (QList{608, 0, 544, 800}));

        // Places the area right under the lying bar, at 800 + 20. When the bar goes to 900, the
        // area starts at 920 and still ends at 1420, so its height falls from 600 to 500.
        w.mdi_1().place(96, 820, 1056, 600);
        QCOMPARE(w.ufc_lying.of_register(w.st_right, split_bar::above), 1);
        QCOMPARE(w.ufc_lying.of_register(w.mdi_1(), split_bar::below), 1);
        drag(w.ufc_lying, 0, 900);
        QCOMPARE(w.st_right.height(), 900);
        QCOMPARE(place(w.mdi_1()), (QList{96, 920, 1056, 500}));
        host::close(w);
    }

    void status_bar_lays_out_its_panels() {
        host::open<w_status>();
        auto& w = *host::the<w_status>();
        auto& bar = w.uo_status;
        // The bar draws its panels in a data window, its first control; the lines and texts are
        // read back as properties of that.
        const auto& drawn = static_cast<host::data_window&>(*bar.controls()[0]);
        const auto at = [&](const char* object) { return drawn.property(object); };
        QCOMPARE(place(bar), (QList{0, w.workspace_height() - 80, w.workspace_width(), 80}));
        QCOMPARE(bar.of_arrangeme(1), 0);

        bar.align = 2;
        bar.place(0, 0, 1006, 80);
        // 14 and 91 units are 3 and 20 pixels.
        QCOMPARE(bar.of_addpanels({{.text = "fill"},
                                   {.text = "fixed", .width = 20, .minwidth = 5, .picturename = "users"},
                                   {.text = "share", .widthtype = 1, .width = 0.25, .minwidth = 20}}),
                 3);
        // The fixed panel is 91 units wide, from 832 to 923, with 14 units between neighbours: 818
        // + 14 = 832 and 923 + 14 = 937. The first panel takes what the others leave.
        QCOMPARE(at("line_panels_01_t.x2"), "818");
        QCOMPARE(at("line_panels_02_t.x1"), "832");
        QCOMPARE(at("line_panels_02_t.x2"), "923");
        QCOMPARE(at("line_panels_03_t.x1"), "937");
        QCOMPARE(at("line_panels_03_t.x2"), "1000");
        QCOMPARE(at("text_panels_01.x"), "14");
        // The second panel has a picture, so its text begins at 928 and not right after the 14
        // units of margin.
        QCOMPARE(at("text_panels_02.x"), QString::number(832 + 14 + 73 + 9));
        QCOMPARE(at("text_panels_03.font.face"), "宋体");

        // Panels are numbered from 1 here, so a fourth is refused. Quotes and the tilde have to
        // come back unchanged, the tab as a blank.
        QCOMPARE(bar.of_settext(1, "\"quoted\" ~ and\ttabbed"), 1);
        QCOMPARE(bar.of_settext(4, "none"), -1);
        // The list itself counts from 0, so this replaces the third panel. The change is drawn by
        // `of_drawpanels()`.
        bar.panels[2] = {.text = "of\tthe caller", .picturename = "users"};
        QCOMPARE(bar.of_drawpanels(), 3);
        QCOMPARE(at("text_panels_01.text"), "\"quoted\" ~ and tabbed");
        QCOMPARE(at("text_panels_03.text") + at("text_panels_03.font.face"), "of the caller宋体");

        QList<int> clicks;
        bar.clicked.extend([&](int panel) { clicks += panel; });
        // The first panel reaches to 818 and the second from 832 to 923. A click at 826 falls into
        // the gap and reports nothing.
        user::click(drawn, 30, 30);
        user::click(drawn, 860, 30);
        user::click(drawn, 826, 30);  // between two panels
        QCOMPARE(clicks, (QList{1, 2}));

        w.kdr_closeall();
        QVERIFY(!host::the<w_status>());
    }

    void toolbar_button_fits_picture_and_caption() {
        host::open<w_tools>();
        auto& w = *host::the<w_tools>();
        // Sizes and places are in units. A child menu needs room for its triangle: without a
        // caption the width grows from 113 to 175, while the button with "ab" below its picture
        // stays at 240.
        struct {
            QString align, text;
            bool opens;
            QSize size;
            QPoint picture, caption, triangle;
        } const cases[] = {
            {"Bottom", "ab", false, {240, 166}, {83, 25}, {92, 99}, {}},
            {"Bottom", "ab", true, {240, 166}, {83, 25}, {92, 99}, {171, 69}},
            {"Bottom", "abcdefghijkl", false, {366, 166}, {146, 25}, {15, 99}, {}},
            {"None", "ab", false, {113, 104}, {25, 25}, {}, {}},
            {"None", "ab", true, {175, 104}, {35, 25}, {}, {123, 47}},
            {"Right", "abcd", false, {275, 110}, {25, 28}, {128, 29}, {}},
            {"Right", "保存", true, {307, 110}, {31, 28}, {134, 29}, {251, 49}},
        };
        for (const auto& c : cases) {
            auto& button = w.open_user_object<uo_toolbar_button>(0, 600);
            button.buttontext = c.text;
            button.textalign = c.align;
            button.of_childmenu(c.opens);
            // Called after the properties are set, so that the size and places are worked out from
            // them.
            button.constructor();
            const auto at = button.of_places();
            // The extra parentheses keep the macro from taking the commas inside the braces for
            // its own.
            QCOMPARE((QSize{button.width(), button.height()}), c.size);
            QCOMPARE(at.picture.topLeft(), c.picture);
            QCOMPARE(at.caption.topLeft(), c.caption);
            if (c.opens)
                QCOMPARE(at.triangle, c.triangle);
            w.close_user_object(button);
        }
        host::close(w);
    }

    void toolbar_follows_its_menu() {
        host::open<w_tools>();
        auto& w = *host::the<w_tools>();
        auto& m = w.menu;
        QStringList chosen;
        for (auto* item : {&m.m_1, &m.m_2, &m.m_3, &m.m_4})
            item->clicked.extend([&chosen, item] { chosen += item->text; });
        // The two items form one radio group although they belong to different lists and their
        // tags differ in case. The last item is a switch of its own.
        m.m_2.tag = "RadioGroup7";
        m.m_3.tag = "radiogroup7";
        m.m_3.checked = true;
        m.m_4.tag = "CHECKED";
        w.uo_bar.of_readmenu(m);
        const auto& buttons = w.uo_bar.buttons();
        QCOMPARE(buttons.size(), 4U);
        QCOMPARE(buttons[0]->x(), 40);
        QCOMPARE(buttons[1]->x(), 40 + buttons[0]->width() + 3 + 21);  // a gap before it
        QCOMPARE(w.uo_bar.height(), buttons[0]->height() + 25);

        user::click(*buttons[1]);
        QVERIFY(buttons[1]->checked && !buttons[2]->checked);
        user::click(*buttons[3]);
        QVERIFY(m.m_4.checked);
        w.uo_bar.of_setenabled(m.m_1, false);
        user::click(*buttons[0]);
        // The click on the disabled first item has added nothing.
        QCOMPARE(chosen, (QStringList{"2", "4"}));

        w.uo_bar.of_setalign("None");
        QCOMPARE(buttons[0]->width(), host::x_to_units(32) + 40);
        // Four buttons with 3 units after each, the gap of 21 before the second one, and 40 at the
        // start.
        QCOMPARE(w.uo_bar.minwidth, 40 + 21 + 4 * (buttons[0]->width() + 3));
        host::close(w);
    }

    void window_toolbar_follows_its_menu() {
        host::open<w_tools>();
        auto& w = *host::the<w_tools>();
        auto& m = w.menu;
        // Moves the first item behind the other three; its button is expected after 3 * 270 units
        // below.
        m.m_1.toolbarorder = 9;
        m.m_4.toolbartext = ",tip";
        QVERIFY(!w.u_bar.visible());
        // Reading a menu without tools hides the bar again, even though it was just shown.
        host::menu_item no_tools;
        w.menuid = no_tools;
        w.u_bar.show();
        w.u_bar.of_readfrommenu();
        QVERIFY(!w.u_bar.visible());
        w.menuid = m;
        w.u_bar.of_readfrommenu();
        QVERIFY(w.u_bar.visible());
        QCOMPARE(w.u_bar.height(), 168 + host::y_to_units(5));
        // The text is what is hit at its own middle, so the bar does not cover it.
        QVERIFY(w.widget()->childAt(w.st_below.widget()->geometry().center()) == w.st_below.widget());
        // Searches the bar's controls on each call, so no reference to a button is kept while
        // `of_readfrommenu()` runs.
        const auto button_of = [&](const host::menu_item& item) -> u_toolbutton& {
            for (auto* control : w.u_bar.controls())
                if (auto* button = dynamic_cast<u_toolbutton*>(control); button && button->imenu.get() == &item)
                    return *button;
            qFatal("no button");
        };
        // The 18 units come from this item's `toolbarspace`; once it is hidden, the next button
        // starts at 37.
        QCOMPARE(button_of(m.m_2).x(), 37 + 18);
        QCOMPARE(button_of(m.m_1).x(), 37 + 18 + 3 * 270);
        // What stands before the comma is the caption, here nothing.
        QCOMPARE(button_of(m.m_4).text(), "");
        int clicks = 0;
        m.m_3.clicked.extend([&] { ++clicks; });
        user::click(button_of(m.m_3));
        QCOMPARE(clicks, 1);
        // A release counts only after a press on the same button.
        QTest::mousePress(button_of(m.m_2).widget(), Qt::LeftButton);
        QTest::mouseMove(button_of(m.m_3).widget());
        QTest::mouseRelease(button_of(m.m_3).widget(), Qt::LeftButton);
        QCOMPARE(clicks, 1);
        w.u_bar.of_menusetenabled(m.m_3, false);
        user::click(button_of(m.m_3));
        QCOMPARE(clicks, 1);
        w.u_bar.of_menusetvisible(m.m_2, false);
        QCOMPARE(button_of(m.m_3).x(), 37);
        // An item without a picture gets no button, so the fourth item moves to the front.
        m.m_3.toolbarpicture.clear();
        w.u_bar.of_readfrommenu();
        QCOMPARE(button_of(m.m_4).x(), 37);
        QTest::mouseMove(button_of(m.m_1).widget());
        QCOMPARE(w.u_bar.of_getbuttonover().get(), &button_of(m.m_1));
        w.u_bar.of_clearbutton();
        // Clearing also has to give up the mouse capture, or other controls would get no clicks.
        QVERIFY(!w.u_bar.of_getbuttonover() && !host::capturing());
        host::close(w);
    }

    void an_icon_comes_back_from_what_closes() {
        host::open<w_tools>();
        auto& w = *host::the<w_tools>();
        auto& icon = w.open_user_object<uo_toolbar_icon>(0, 600);
        auto& first = w.open_user_object<host::user_object>(0, 700);
        auto& second = w.open_user_object<host::user_object>(0, 800);
        for (auto* other : {&first, &second}) {
            icon.of_setparent(*other);
            QCOMPARE(icon.widget()->parentWidget(), other->widget());
        }
        // The icon has moved on to the second object, so closing the first must not touch it.
        w.close_user_object(first);
        QCOMPARE(icon.widget()->parentWidget(), second.widget());
        w.close_user_object(second);
        // The icon is expected back, and visible, only after the posted work has run.
        host::run_posted();
        QVERIFY(icon.widget()->isVisible());
        host::close(w);
    }

    void texts_are_found_from_the_end() {
        QCOMPARE(u_toolbar::pf_lastpos("abcabc", "bc"), 5);
        // Places count from 1, and matches may overlap: the last "aa" in "aaa" begins at 2.
        QCOMPARE(u_toolbar::pf_lastpos("aaa", "aa"), 2);
        // Nothing found, an empty text and an empty search text each give 0; one sum covers all
        // three.
        QCOMPARE(u_toolbar::pf_lastpos("abc", "x") + u_toolbar::pf_lastpos({}, "x") + u_toolbar::pf_lastpos("x", {}),
                 0);
    }
};

QTEST_MAIN(test_bars)
#include "test_bars.moc"
