/*
 * Opens one window with many kinds of control, works them with simulated mouse and keys, and
 * compares what they then hold. The two form definitions are handed over once. Before each test
 * the window is opened anew and filled, with one row in the form and thirty in the list, and
 * afterwards it is closed, so that no test starts with the values of another. Places are in the
 * units of the definitions where a control is clicked, and in pixels where a Qt widget is. Many
 * checks wait, because input may take effect only after the call that sent it.
 */
#include <QCalendarWidget>
#include <QClipboard>
#include <QMenu>
#include <QScrollBar>
#include <QToolButton>
#include <QtTest>

#include "host/datawindow/data_window.h"
#include "host/datawindow/definition.h"
#include "host/menu/menu.h"
#include "host/style/units.h"
#include "host/window/date_picker.h"
#include "host/window/tab.h"
#include "host/window/window.h"
#include "tests/support/hands.h"
#include "tests/support/user.h"

using namespace host;

namespace {

// Each drop-down list opens over fields that would change if a click fell through it.
const char* member = R"dw(datawindow() detail(height=900)
    table(column=(type=char(20) name=name) column=(type=char(20) name=phone)
      column=(type=long name=sex initial="0" values="男	1/女	2/未知	0")
      column=(type=long name=kind initial="1" values="商品	1/服务	2")
      column=(type=long name=sold initial="1"))
    text(name=phone_t text="手机号码" x=650 y=100 width=300 height=80)
    column(id=1 x=0 y=0 width=600 height=80 tabsequence=10)
    column(id=2 x=0 y=100 width=600 height=80 tabsequence=20)
    column(id=3 x=0 y=200 width=600 height=80 tabsequence=30 ddlb.allowedit=no)
    column(id=4 x=0 y=300 width=600 height=80 tabsequence=40 radiobuttons.columns=2)
    column(id=5 x=0 y=400 width=600 height=80 tabsequence=50 checkbox.on=1 checkbox.off=0 checkbox.text="在售"))dw";

// The tests count their clicks from these heights: unscrolled, row n starts at 88 + 96 * (n - 1),
// so row 2 starts at 184.
const char* goods = R"dw(datawindow() header(height=88) detail(height=96)
    table(column=(type=long name=id) column=(type=long name=number))
    text(band=header name=id_t text="编号" x=0 y=8 width=400 height=72)
    column(band=detail id=1 x=0 y=8 width=400 height=80)
    column(band=detail id=2 x=400 y=8 width=400 height=80 tabsequence=10))dw";

struct pages : tab {
    using tab::tab;
    tab_page first{*this, {.text = "第一页"}}, second{*this, {.text = "第二页"}};
};

// No control covers another, so a click meets only the one it is meant for. `level` allows typing,
// and the tests open it by the arrow at its right end; `zoom` they click without choosing a place.
struct w_controls : window {
    w_controls() : window{{.width = 5000, .height = 2800, .title = "控件"}} {}
    data_window form{
        *this, {.x = 50, .y = 50, .width = 1400, .height = 1000, .taborder = 10}, {.dataobject = "member"}};
    data_window list{*this,
                     {.x = 1500, .y = 50, .width = 1000, .height = 700, .taborder = 20},
                     {.dataobject = "goods", .vscrollbar = true}};
    drop_down_list_box level{*this,
                             {.x = 2600, .y = 50, .width = 600, .height = 88, .text = "all", .taborder = 30},
                             {.item = {"all", "gold", "silver"}, .allowedit = true}};
    drop_down_list_box zoom{
        *this, {.x = 2600, .y = 200, .width = 600, .height = 88, .taborder = 40}, {.item = {"50", "100", "200"}}};
    date_picker day{*this, {.x = 2600, .y = 350, .width = 600, .height = 88, .taborder = 50}};
    check_box print{*this, {.x = 2600, .y = 500, .width = 600, .height = 88, .text = "打印", .taborder = 60}};
    radio_button cash{
        *this, {.x = 2600, .y = 650, .width = 300, .height = 88, .text = "现金", .taborder = 70}, {.checked = true}};
    radio_button card{*this, {.x = 2900, .y = 650, .width = 300, .height = 88, .text = "银行卡", .taborder = 70}};
    edit_mask copies{*this,
                     {.x = 2600, .y = 800, .width = 600, .height = 88, .text = "1", .taborder = 80},
                     {.mask = "###", .spin = true, .lowest = 1}};
    pages tab_1{*this, {.x = 3300, .y = 50, .width = 1400, .height = 800, .taborder = 90}};
    command_button more{*this, {.x = 2600, .y = 950, .width = 300, .height = 100, .text = "更多", .taborder = 100}};
    single_line_edit search{*this, {.x = 50, .y = 1300, .width = 900, .height = 88, .taborder = 110}};
};

// Dereferences without asking, so it may be called only between init() and cleanup(), while the
// window is open.
w_controls& shown() {
    return *the<w_controls>();
}

// Counts from 0: the fields lie 100 apart and are 80 high, so click_field(2) hits y = 240, the
// middle of `sex`, which is column 3 of the definition.
void click_field(int number) {
    user::click(shown().form, 100, 100 * number + 40);
}

}  // namespace

/// Each kind of control once, by mouse and by keyboard.
class test_each_control : public QObject {
    Q_OBJECT

private slots:
    // The definitions must be there before the first window opens, as its data windows ask for
    // them by these names.
    void initTestCase() {
        definition::provide("member", member);
        definition::provide("goods", goods);
    }
    // Qt calls this before each test function and each data row. insert_row() returns the number
    // of the new row, which set_item() needs. Thirty rows of 96 make 2880, far more than the
    // list's height of 700, so there is something to scroll.
    void init() {
        open<w_controls>();
        QVERIFY(QTest::qWaitForWindowActive(shown().widget(), 30'000));
        shown().form.insert_row();
        for (int i = 1; i <= 30; ++i) shown().list.set_item(shown().list.insert_row(), u"id", i);
        run_posted();
    }
    void cleanup() {
        close(the<w_controls>());
        run_posted();
        // The flag outlives the window, so a test that worked by keyboard must not leave it set
        // for the next one.
        hands::by_keyboard = false;
    }

    void lists_of_a_form() {
        auto& form = shown().form;
        click_field(2);
        user::choose("女");
        QTRY_COMPARE(form.item_text(1, u"sex"), "2");
        click_field(2);
        // The list opens on the present choice, 女, so one step up reaches 男, which is stored as 1.
        user::press(Qt::Key_Up);
        user::press(Qt::Key_Return);
        QTRY_COMPARE(form.item_text(1, u"sex"), "1");
        // `kind` and `sold` still hold their initial 1 each, joined to "11". A click that fell
        // through the list could have turned the first to 2 or the second to 0.
        QCOMPARE(form.item_text(1, u"kind") + form.item_text(1, u"sold"), "11");
    }

    void fields_of_a_form() {
        auto& form = shown().form;
        click_field(1);
        user::type("139");
        // Clicks on a caption and on the empty form leave the focus in the field.
        user::click(form, 800, 140);
        user::click(form, 800, 800);
        // No click into the field comes before this, so the digits can follow the 139 only if the
        // field has kept the focus and its caret.
        user::type("5555");
        QTRY_COMPARE(form.edit_text(), "1395555");

        QGuiApplication::clipboard()->setText("张三");
        // This click lands in `name` and so leaves `phone`, whose text thereby passes into the
        // row. The check of `phone` below relies on that.
        user::right_click(form, 100, 40);
        QTRY_VERIFY(QApplication::activePopupWidget());
        QString paste;
        // The label may end in its shortcut, so the entry is looked up by its beginning, and its
        // whole text is then passed to choose().
        for (auto* action : qobject_cast<QMenu*>(QApplication::activePopupWidget())->actions())
            if (action->text().startsWith(QLineEdit::tr("&Paste")))
                paste = action->text();
        user::choose(paste);
        QTRY_COMPARE(form.edit_text(), "张三");
        QCOMPARE(form.item_text(1, u"phone"), "1395555");

        // Two radio buttons share a width of 600, so x = 400 is in the second half and gives 2.
        // The other click turns the check box from 1 to 0, hence "20".
        user::click(form, 400, 340);
        user::click(form, 30, 440);
        QTRY_COMPARE(form.item_text(1, u"kind") + form.item_text(1, u"sold"), "20");
    }

    /// The press that opens a field or its list may begin a drag.
    void drags_in_a_form() {
        auto& form = shown().form;
        form.set_item(1, u"phone", "48.00");
        run_posted();
        // From here on the places are pixels of the widget, not units of the form, and are turned
        // into places on the screen for the drag.
        const auto at = [&](int x, int y) { return form.widget()->mapToGlobal(QPoint{x, y}); };
        const auto* field = form.widget()->findChild<QLineEdit*>();
        // Pressed behind the text and released just after the 4, the mouse selects "8.00" from the
        // right. The 9 replaces that and leaves "49".
        user::drag(at(100, 42), at(4 + field->fontMetrics().horizontalAdvance('4'), 42));
        user::type("9");
        QTRY_COMPARE(form.edit_text(), "49");

        // Entries are 24 pixels apart and counted from 0, so entry(1) is at y = 108, on 女, and
        // entry(2) at y = 132, on 未知.
        const auto entry = [&](int number, int by = 0) { return at(50, 84 + 24 * number + by); };
        user::drag(at(50, 60), entry(1));
        QTRY_COMPARE(form.item_text(1, u"sex"), "2");
        // A mouse that slips while it clicks opens the list, and chooses what it points at.
        user::drag(at(50, 67), at(50, 74));
        QCOMPARE(form.item_text(1, u"sex"), "2");
        // From y = 118 to y = 122: a drag of only 4 pixels crosses from one entry to the next, and
        // the one under the release counts.
        user::drag(entry(1, 10), entry(2, -10));
        QTRY_COMPARE(form.item_text(1, u"sex"), "0");
    }

    void rows_of_a_list() {
        auto& list = shown().list;
        QString hit;
        list.clicked.extend(
            [&](int, int, long row, const dwobject& object) { hit = QString::number(row) + ' ' + object.name; });
        // A click on the header belongs to no row, so the event reports row 0 together with the
        // caption that was hit.
        user::click(list, 100, 40);
        QTRY_COMPARE(hit, "0 id_t");
        // y = 232 is the middle of row 2. Down and Up each leave a field and so store its text: 7
        // in row 2 and 8 in row 3.
        user::click(list, 600, 88 + 96 + 48);
        user::type("7");
        user::press(Qt::Key_Down);
        user::type("8");
        user::press(Qt::Key_Up);
        QTRY_COMPARE(list.item_text(2, u"number") + list.item_text(3, u"number"), "78");

        // The open field is scrolled under the header: a click there leaves it.
        user::type("9");
        // Scrolling by 180 moves the field of row 2 from y = 192 to y = 12, and it reaches down to
        // 92. The click at y = 20 is thus within its bounds, but also within the header, which
        // ends at 88.
        list.modify("datawindow.verticalscrollposition=180");
        user::click(list, 600, 20);
        QTRY_COMPARE(list.item_text(2, u"number"), "9");

        const auto bars = list.widget()->findChildren<QScrollBar*>();
        const auto bar = std::ranges::find_if(bars, [](auto* one) { return one->orientation() == Qt::Vertical; });
        user::turn_wheel(*list.widget(), {50, 60}, 1);
        QTRY_VERIFY((*bar)->value() > 0);
        const int before = (*bar)->value();
        // Five pixels above the lower end of the bar, where a click scrolls further down.
        user::click(**bar, {(*bar)->width() / 2, (*bar)->height() - 5});
        QTRY_VERIFY((*bar)->value() > before);
    }

    /// At the end of a preview, the wheel must not scroll the rows behind it.
    void a_preview_at_its_end() {
        auto& list = shown().list;
        list.modify("datawindow.print.preview=yes datawindow.print.preview.zoom=30");
        QTest::qWait(50);
        user::turn_wheel(*list.widget(), {50, 60}, 40);
        const auto seen = list.widget()->grab().toImage();
        list.widget()->update();
        // The forty turns before have reached the end of the preview, so five more must leave the
        // picture the same, pixel for pixel.
        user::turn_wheel(*list.widget(), {50, 60}, 5);
        QCOMPARE(list.widget()->grab().toImage(), seen);
        list.modify("datawindow.print.preview=no");
        // With the rows back in view, bars at 0 show that none of the turns went through to them.
        for (const auto* bar : list.widget()->findChildren<QScrollBar*>()) QCOMPARE(bar->value(), 0);
    }

    /// Arrow keys change the choice; only Enter or a click in the list raises `modified`.
    void drop_down_lists() {
        auto& level = shown().level;
        // Moving the focus makes the event visible: as long as `level` keeps the focus, `modified`
        // has not been raised.
        level.modified.extend([] { shown().search.set_focus(); });
        QStringList chosen;
        level.selectionchanged.extend([&] { chosen += level.text(); });
        hands::by_keyboard = true;
        hands::go_to(level);
        user::press(Qt::Key_Down);
        user::press(Qt::Key_Down);
        // From "all", two steps down pass "gold" and "silver", and each of them raises
        // `selectionchanged` while the list stays closed to `modified`.
        QTRY_COMPARE(chosen, (QStringList{"gold", "silver"}));
        QVERIFY(level.has_focus());
        user::press(Qt::Key_Return);
        QTRY_VERIFY(shown().search.has_focus());

        user::click(level, level.width() - 20, 40);
        user::choose("gold");
        QTRY_COMPARE(level.text(), "gold");
        // The click has taken the focus to `level`, so finding it in `search` again shows a second
        // `modified`, this time from the mouse.
        QTRY_VERIFY(shown().search.has_focus());
        user::click(shown().zoom);
        user::choose("200");
        QTRY_COMPARE(shown().zoom.text(), "200");
    }

    void calendars() {
        auto& day = shown().day;
        day.set_picked(QDate{2024, 2, 10}.startOfDay());
        user::click(day, day.width() - 20, 40);
        QTRY_VERIFY(QApplication::activePopupWidget());
        auto* calendar = QApplication::activePopupWidget()->findChild<QCalendarWidget*>();
        // The buttons are found by the object names that QCalendarWidget gives them, as it has no
        // methods that return them.
        const auto click = [&](const char* part) {
            auto* button = calendar->findChild<QToolButton*>(part);
            user::click(*button, button->rect().center());
        };
        click("qt_calendar_nextmonth");
        QTRY_COMPARE(calendar->monthShown(), 3);
        // The click that ends the typing of a year also opens the list of months.
        click("qt_calendar_yearbutton");
        user::press(Qt::Key_A, Qt::ControlModifier);
        user::type("2020");
        const auto* months = calendar->findChild<QToolButton*>("qt_calendar_monthbutton")->menu();
        // Set before the click, as an open menu may keep the click from returning. The index
        // counts from 0, so 2 is March.
        QTimer::singleShot(100, [&] { user::choose(months->actions()[2]->text()); });
        click("qt_calendar_monthbutton");
        QTRY_COMPARE(calendar->yearShown(), 2020);
        user::press(Qt::Key_Right);
        user::press(Qt::Key_Return);
        QTRY_VERIFY(!QApplication::activePopupWidget());
        // The date that was picked lies in the month turned to, not in the February that the
        // control started with.
        QCOMPARE(day.picked().date().month(), 3);
    }

    void buttons_data() {
        QTest::addColumn<bool>("keyboard");
        QTest::newRow("mouse") << false;
        QTest::newRow("keyboard") << true;
    }
    void buttons() {
        QFETCH(bool, keyboard);
        hands::by_keyboard = keyboard;
        hands::push(shown().print);
        QTRY_VERIFY(shown().print.checked());
        // Only `card` is pushed; `cash`, which was checked at first, must give way by itself.
        hands::push(shown().card);
        QTRY_VERIFY(shown().card.checked() && !shown().cash.checked());

        auto& copies = shown().copies;
        if (keyboard) {
            hands::go_to(copies);
            user::press(Qt::Key_Up);
        } else {
            // The arrow that counts up is in the upper half of the right end: y = 20 of 88. One
            // click takes the copies from 1 to 2.
            user::click(copies, copies.width() - 20, 20);
        }
        QTRY_COMPARE(copies.text(), "2");

        if (keyboard) {
            hands::go_to(shown().tab_1);
            user::press(Qt::Key_Right);
        } else {
            user::click(shown().tab_1, 450, 40);
        }
        QTRY_COMPARE(shown().tab_1.selectedtab(), 2);

        menu_item menu, open{menu, "打开"}, remove{menu, "删除"};
        QString chosen;
        // `item` is captured by value, because it changes with each turn of the loop while the
        // handlers run later.
        for (auto* item : {&open, &remove}) item->clicked.extend([&chosen, item] { chosen = item->text; });
        shown().more.clicked.extend([&] {
            // Started before the menu opens, since pop_menu() may not return until the menu is
            // closed. By keyboard, the first Down reaches 打开 and the second 删除.
            QTimer::singleShot(100, [&] {
                if (!keyboard)
                    return user::choose("删除");
                user::press(Qt::Key_Down);
                user::press(Qt::Key_Down);
                user::press(Qt::Key_Return);
            });
            pop_menu(menu, shown().more, 0, 100);
        });
        hands::push(shown().more);
        QTRY_COMPARE(chosen, "删除");
    }

    /// The double click would open a row that isn't the current one.
    void the_click_that_closes_a_menu_begins_no_double_click() {
        auto& list = shown().list;
        // y = 130 lies in row 1, between 88 and 184, so that row is current before the menu opens.
        user::click(list, 100, 130);
        QStringList opened;
        list.doubleclicked.extend([&](int, int, long row, const dwobject&) {
            opened += QString{"%1 while %2 is current"}.arg(row).arg(list.row());
        });
        menu_item menu, item{menu, "打开"};
        QTimer::singleShot(100, [&] {
            // y = 420 is in row 4, which runs from 376 to 472. The first click has the menu to
            // close, so the list must not take the pair for a double click on a row that it has
            // not yet made current.
            user::double_click(list, 100, 420);
            // A menu that is still open could hold up pop_menu() below, and the test with it.
            if (auto* still_open = QApplication::activePopupWidget())
                still_open->close();
        });
        pop_menu(menu, shown().more, 0, 100);
        QTRY_COMPARE(list.row(), 4);
        // Either no double click arrived, or it came when row 4 was already current. A text such
        // as "4 while 1 is current" fails and is shown.
        QVERIFY2(opened.isEmpty() || opened == QStringList{"4 while 4 is current"}, qPrintable(opened.join('\n')));
    }
};

QTEST_MAIN(test_each_control)
#include "test_each_control.moc"
