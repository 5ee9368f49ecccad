/*
 * Drives two data windows with simulated mouse and keyboard, and checks what their rows hold,
 * which events are raised and what is painted or printed. Before each test a new window opens with
 * a cart of three filled rows and an entry form without rows; its handlers note events in one
 * shared list. The cart's handler accepts the text whenever it changes and computes the money from
 * it, so many expectations rest on values being stored while typing goes on. Places for clicks are
 * in units and fit the layouts defined here.
 */
#include <QFileInfo>
#include <QLabel>
#include <QLineEdit>
#include <QListView>
#include <QScrollBar>
#include <QToolTip>
#include <QtTest>

#include "host/database/transaction.h"
#include "host/datawindow/data_window.h"
#include "host/datawindow/printed_pages.h"
#include "host/datawindow/text_painter.h"
#include "host/style/units.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/window.h"
#include "tests/host/database/server.h"
#include "tests/support/drawn_texts.h"
#include "tests/support/user.h"

using namespace host;

namespace {

// Columns are numbered by the table: 3 is number, 4 is price. Tab follows tabsequence, so number
// comes before price although it is written later, and columns without one, such as name, can't be
// entered. The moneys 12.5, 60 and 12 add up to 84.5.
const char* cart = R"dw(release 7; datawindow(color=16777215) header(height=88) detail(height=96) footer(height=88)
    table(column=(type=long name=id) column=(type=char(40) name=name) column=(type=long name=number)
      column=(type=decimal(2) name=price) column=(type=decimal(2) name=money))
    data(1, "Soap", 1, "12.5", "12.5",  2, "Towel", 2, 30, 60,  3, "Comb", 3, 4, 12)
    text(band=header name=name_t text="商品" x=0 y=8 width=400 height=72)
    column(band=detail id=2 x=0 y=8 width=400 height=80)
    column(band=detail id=4 x=600 y=8 width=300 height=80 tabsequence=20)
    column(band=detail id=3 x=400 y=8 width=200 height=80 tabsequence=10)
    column(band=detail id=5 x=900 y=8 width=300 height=80)
    bitmap(band=detail name=p_del filename="pic\delete.png" x=1200 y=8 width=80 height=80)
    compute(band=footer name=total expression="sum(money for all)" x=900 y=8 width=300 height=72))dw";

// One field for each way of entering: plain text, drop-down, radio buttons, check box, date and
// mask. They are 80 high and start 100 apart, so y 140 is the middle of the drop-down and 440 that
// of the date. There is no data: a test has to insert a row before it clicks.
const char* goods = R"dw(datawindow() detail(height=600)
    table(column=(type=char(20) name=name) column=(type=long name=sort_id) column=(type=long name=kind initial="1" values="商品	1/服务	2")
      column=(type=long name=sold initial="1") column=(type=date name=since)
      column=(type=char(8) name=code))
    column(id=1 x=0 y=0 width=600 height=80 tabsequence=10)
    column(id=2 x=0 y=100 width=600 height=80 tabsequence=20 dddw.name=sorts dddw.displaycolumn=name dddw.datacolumn=id)
    column(id=3 x=0 y=200 width=900 height=80 tabsequence=30 radiobuttons.columns=2)
    column(id=4 x=0 y=300 width=600 height=80 tabsequence=40 checkbox.on=1 checkbox.off=0 checkbox.text="在售")
    column(id=5 x=0 y=400 width=600 height=80 tabsequence=50)
    column(id=6 x=0 y=500 width=600 height=80 tabsequence=60 editmask.mask="####.##.##"))dw";

const char* sorts = R"dw(detail(height=80) table(column=(type=long name=id) column=(type=char(20) name=name))
    column(id=2 width=300 height=80))dw";

QStringList raised;

struct w_sale : window {
    w_sale() : window{{.width = 4000, .height = 2500}} {
        // clicked is raised before the current row moves, so the clicked and the current row can
        // differ here. Deleting the row makes the control go on with a click whose row is gone.
        dw_cart.clicked.extend([this](int, int, long row, const dwobject& hit) {
            raised << QString{"clicked %1 %2 %3 current %4"}.arg(row).arg(hit.band, hit.name).arg(dw_cart.row());
            if (hit.name == "p_del")
                dw_cart.delete_row(row);
        });
        dw_cart.doubleclicked.extend([this](int, int, long row, const dwobject&) {
            raised << QString{"doubleclicked %1 current %2"}.arg(row).arg(dw_cart.row());
        });
        dw_cart.rowfocuschanging.extend(
            [](long from, long to) { raised << QString{"changing %1 %2"}.arg(from).arg(to); });
        dw_cart.rowfocuschanged.extend([](long row) { raised << QString{"changed %1"}.arg(row); });
        // Everything is selected on entering a field, so that the next typed character replaces
        // the old figure.
        dw_cart.itemfocuschanged.extend([this](long row, const dwobject& item) {
            raised << QString{"item %1 %2"}.arg(row).arg(item.name);
            dw_cart.select_text(1, 999);
        });
        // The sale page does the same while a price is being typed.
        dw_cart.editchanged.extend([this](long row, const dwobject&, QString text) {
            raised << "edit " + text;
            // This has to come first, since item_number reads the stored values. The field must
            // stay as typed: after "9." the price is 9.00, but the next character still has to
            // follow the point.
            dw_cart.accept_text();
            dw_cart.set_item(row, u"money", dw_cart.item_number(row, u"number") * dw_cart.item_number(row, u"price"));
        });
    }
    data_window dw_cart{
        *this, {.width = 1500, .height = 700, .taborder = 10}, {.dataobject = "cart", .vscrollbar = true}};
    data_window dw_goods{*this, {.x = 1600, .width = 1500, .height = 700, .taborder = 20}, {.dataobject = "goods"}};
    single_line_edit after{*this, {.y = 1000, .width = 300, .height = 80, .taborder = 30}};
};

/// The middle of a column of the cart, in units.
int x_of(const char* column) {
    return QString{column} == "number" ? 500 : QString{column} == "price" ? 750 : QString{column} == "del" ? 1240 : 200;
}
// The middle of a row: a header of 88, then rows of 96, so row 2 gives 88 + 96 + 48 = 232. This
// holds only while the list isn't scrolled.
int y_of(long row) {
    return 88 + static_cast<int>(row - 1) * 96 + 48;
}

}  // namespace

class test_data_window : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        definition::provide("cart", cart);
        definition::provide("goods", goods);
        definition::provide("sorts", sorts);
    }
    // The message box is replaced by a list, since a real one would wait for an answer. What
    // opening the window has posted is run, and the lists are emptied, before the test begins.
    void init() {
        set_message_box([this](const shown_message& message) {
            messages << message.text;
            return 1;
        });
        open<w_sale>();
        run_posted();
        raised.clear();
        messages.clear();
    }
    void cleanup() {
        close(the<w_sale>());
        run_posted();
    }

    void a_click_raises_its_events_in_order();
    void the_editor_keeps_what_is_typed();
    void the_open_field_has_the_keyboard();
    void what_is_refused_is_not_continued();
    void the_editor_survives_scripts();
    void what_was_typed_ends_with_its_rows();
    void takes_only_what_fits();
    void keys_move_through_fields_and_rows();
    void drop_downs_choose_from_their_rows();
    void buttons_in_a_row_are_pressed();
    void what_is_entered_reaches_its_record();
    void read_only_and_disabled();
    void the_current_row_is_seen();
    void equal_texts_that_are_cut_have_their_tips();
    void scrolled_rows_look_repainted();
    void corners_are_round();
    void later_objects_lie_in_front();
    void rows_stand_below_nodes();
    void another_definition_has_its_own_reports();
    void rows_stand_side_by_side();
    void sets_reports_out_on_paper();
    void what_could_not_be_read_is_read_by_a_click();

private:
    data_window& rows() { return the<w_sale>()->dw_cart; }
    data_window& form() { return the<w_sale>()->dw_goods; }
    void click(const char* column, long row) { user::click(rows(), x_of(column), y_of(row)); }

    QStringList messages;
};

// The order matters to scripts: clicked still sees the old row, then the row changes, then the new
// field is announced. A double click on name, which can't be entered, keeps the column, so the
// item is price in row 3, and clicked comes once.
void test_data_window::a_click_raises_its_events_in_order() {
    click("price", 2);
    QCOMPARE(raised, (QStringList{"clicked 2 detail price current 1", "changing 1 2", "changed 2", "item 2 price"}));
    raised.clear();
    user::double_click(rows(), x_of("name"), y_of(3));
    QCOMPARE(raised, (QStringList{"clicked 3 detail name current 2", "changing 2 3", "changed 3", "item 3 price",
                                  "doubleclicked 3 current 3"}));
    raised.clear();
    // Row 0 stands for a place outside the rows: the header, the space below them (three rows end
    // at 88 + 288 = 376, the footer starts at 612) and the total. These clicks leave row 3
    // current.
    user::click(rows(), 200, 40);
    user::click(rows(), 200, 600);
    user::click(rows(), 1000, 660);
    QCOMPARE(raised, (QStringList{"clicked 0 header name_t current 3", "clicked 0 detail datawindow current 3",
                                  "clicked 0 footer total current 3"}));
    QCOMPARE(rows().select_text(1, 999), 1);
    QCOMPARE(form().select_text(1, 999), -1);

    raised.clear();
    rows().kdr_dwnmousemove.extend([](int, int, long row, const dwobject& object) {
        raised << QString{"over %1 %2 %3"}.arg(row).arg(object.band, object.name);
    });
    for (const int y : {40, y_of(2)})
        QTest::mouseMove(rows().widget(), QPoint{x_to_pixels(x_of("name")), y_to_pixels(y)});
    QTRY_COMPARE(raised, (QStringList{"over 0 header name_t", "over 2 detail name"}));

    // Both clicks are for the row of the first one, and nothing happens when another row has taken its place.
    raised.clear();
    // The first click is one pixel above the border of rows 1 and 2, the second one already on row
    // 2, as when a hand moves slightly. The second event is built here so that something can
    // happen in between: if row 1 is deleted, no doubleclicked may follow.
    const auto click_twice = [&](const std::function<void()>& between) {
        const QPoint edge{x_to_pixels(x_of("name")), y_to_pixels(88 + 96)};
        QTest::mouseClick(rows().widget(), Qt::LeftButton, {}, edge - QPoint{0, 1});
        between();
        QMouseEvent second{QEvent::MouseButtonDblClick, edge, {}, Qt::LeftButton, Qt::LeftButton, {}};
        QApplication::sendEvent(rows().widget(), &second);
    };
    click_twice([] {});
    click_twice([&] { rows().delete_row(1); });
    QCOMPARE(raised.filter("doubleclicked"), QStringList{"doubleclicked 1 current 1"});
}

void test_data_window::the_editor_keeps_what_is_typed() {
    click("price", 1);
    raised.clear();
    user::type("9.9");
    // Each character is accepted at once: 1 * 9.9 gives the money 9.90 and the total 9.9 + 60 + 12
    // = 81.90. Esc takes all of it back, the money too, although the price was stored several
    // times since the field was opened.
    QCOMPARE(raised, (QStringList{"edit 9", "edit 9.", "edit 9.9"}));
    QCOMPARE(rows().edit_text(), "9.9");
    QCOMPARE(rows().item_text(1, u"money"), "9.90");
    QCOMPARE(rows().item_text(1, u"total"), "81.90");
    user::press(Qt::Key_Escape);
    QCOMPARE(rows().item_text(1, u"money"), "12.50");
    // A value confirmed with Enter stays after Esc.
    user::enter("7");
    user::press(Qt::Key_Up);
    user::press(Qt::Key_Escape);
    QCOMPARE(rows().item_text(1, u"money"), "7.00");

    // A click selects the figure, in an open cell too; the arrow keys can select a part of it.
    for (const char* typed : {"3", "2"}) {
        // The second round clicks into the cell that is already open: without a new selection the
        // 2 would be added to the 3.
        click("number", 1);
        user::type(typed);
        QCOMPARE(rows().item_text(1, u"number"), typed);
    }
    // In 45 the cursor goes before the 5, then the 4 is selected. Typing 1 replaces only the 4,
    // which gives 15.
    user::double_click(rows(), x_of("number"), y_of(1));
    user::type("45");
    user::press(Qt::Key_Left);
    user::press(Qt::Key_Left, Qt::ShiftModifier);
    user::type("1");
    QCOMPARE(rows().item_text(1, u"number"), "15");
    // A field shows all digits of its figure, also where its column has no room.
    click("number", 1);
    user::type("123456789");
    const auto& field = *rows().widget()->findChild<QLineEdit*>();
    QCOMPARE_GT(field.width(), field.fontMetrics().horizontalAdvance(field.text()));
    click("price", 1);

    // A value that a script sets in the open cell is shown.
    rows().set_item(1, u"price", 5);
    // Posted work and events have to run before the field is read, because its text may follow the
    // new value later. The 5 appears with the two decimals of its column.
    run_posted();
    QCoreApplication::processEvents();
    QCOMPARE(rows().edit_text(), "5.00");
}

void test_data_window::the_open_field_has_the_keyboard() {
    // The name in the same row, the space below the rows, the header, the total.
    const QPoint places[] = {{x_of("name"), y_of(1)}, {200, 600}, {200, 40}, {1000, 660}};
    // None of these places can be entered, so the field in number stays open. The click accepts
    // the 3 and selects it, and the 5 replaces it instead of making 35.
    for (const auto& place : places) {
        click("number", 1);
        user::press(Qt::Key_A, Qt::ControlModifier);
        user::type("3");
        user::click(rows(), place.x(), place.y());
        QCOMPARE(rows().item_text(1, u"number"), "3");
        // The next text replaces the accepted one.
        user::type("5");
        QCOMPARE(rows().item_text(1, u"number"), "5");
    }
    // Scrolling doesn't end the typing.
    while (rows().row_count() < 9) rows().insert_row(0);
    QCoreApplication::processEvents();
    for (auto* bar : rows().widget()->findChildren<QScrollBar*>())
        if (bar->isVisible())
            QTest::mouseClick(bar, Qt::LeftButton);
    user::type("4");
    QCOMPARE(rows().edit_text(), "54");
}

// Each way tries to go on from "12,5" in a column of whole numbers. The text is refused and
// selected again, so 10 replaces it; otherwise the field would hold "12,510". The first eight ways
// show a message each, the ones after them none.
void test_data_window::what_is_refused_is_not_continued() {
    const std::function<void()> ways_on[] = {
        [] { user::press(Qt::Key_Return); },
        [] { user::press(Qt::Key_Tab); },
        [] { user::press(Qt::Key_Backtab); },
        [] { user::press(Qt::Key_Down); },
        [] { user::press(Qt::Key_PageDown); },
        [this] { click("price", 2); },
        [this] { click("name", 1); },
        [this] {
            user::click(rows(), 200, 600);
            // Counts the ways up to here: a way with a message that is added above needs a higher
            // number here and after the loop.
            QCOMPARE(messages, QStringList(8, "请输入整数 ..."));
        },
        // A click into the same field doesn't leave it.
        [this] { click("number", 1); },
        [this] { rows().set_row(2); },
        [this] { rows().set_column(4); },
        [this] { rows().accept_text(); },
        [this] {
            user::click(the<w_sale>()->after);
            rows().set_focus();
        },
    };
    for (const auto& go_on : ways_on) {
        click("number", 1);
        user::type("12,5");
        go_on();
        user::type("10");
        QCOMPARE(rows().item_text(1, u"number"), "10");
    }
    QCOMPARE(messages.size(), 8);

    // An accepted text isn't continued either, when the key finds no other row.
    for (const auto key : {Qt::Key_Return, Qt::Key_Down, Qt::Key_PageDown}) {
        // Row 3 is the last one, so these keys lead nowhere. The accepted 1 must be selected all
        // the same: the next character makes 2, not 12.
        click("number", 3);
        user::type("1");
        user::press(key);
        user::type("2");
        QCOMPARE(rows().item_text(3, u"number"), "2");
    }

    // Nor is a text that a drop-down refuses: "5" is in no entry, "3" means "34".
    auto& child = *form().child(u"sort_id");
    for (const char* name : {"12", "34"}) child.set_item(child.insert_row(), u"name", name);
    form().insert_row();
    user::click(form(), 100, 140);
    user::type("5");
    user::press(Qt::Key_Return);
    user::type("3");
    QCOMPARE(form().edit_text(), "3");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().edit_text(), "34");
}

void test_data_window::the_editor_survives_scripts() {
    click("price", 2);
    // The script removes the row that is being typed in. Comb moves up to row 2, where the field
    // was, and neither the 7 nor the following 9 may reach its price.
    rows().editchanged.replace([this](long row, const dwobject&, QString) { rows().delete_row(row); });
    user::type("7");
    QCOMPARE(rows().row_count(), 2);
    QCOMPARE(rows().item_text(2, u"name"), "Comb");
    user::type("9");
    QCOMPARE(rows().item_text(2, u"price"), "4.00");

    // Typed text follows its row through a sort, and does not end up in another one.
    rows().editchanged.replace([](long, const dwobject&, QString) {});
    click("price", 2);
    // The 8 isn't accepted yet when the sort runs. By the stored prices 4 and 12.5 Comb goes to
    // row 1, and the text must be written there, not to row 2.
    user::type("8");
    rows().set_sort("price A");
    rows().sort();
    QCOMPARE(rows().accept_text(), 1);
    QCOMPARE(rows().item_text(rows().find("name='Comb'", 1, 9), u"price"), "8.00");
    QCOMPARE(rows().item_text(rows().find("name='Soap'", 1, 9), u"price"), "12.50");

    // When a click on its picture deletes a row, the click doesn't go to the row that takes its place.
    raised.clear();
    click("del", 1);
    QCOMPARE(raised.first(), "clicked 1 detail p_del current 1");
    QCOMPARE(rows().row_count(), 1);
    // Nor to the rows of a list that the script of the click has filled again.
    rows().clicked.replace([this] { rows().set_dataobject("cart"); });
    rows().set_dataobject("cart");
    click("price", 2);
    QCOMPARE(rows().row(), 1);
    rows().clicked.replace([] {});
    // The clicked row gets it, also when itemchanged of the text typed before has deleted the row above.
    rows().set_dataobject("cart");
    // delete_row gives 1, so the script answers 0, which accepts the value. As editchanged does
    // nothing now, itemchanged comes only when the click leaves the field: Soap goes, Towel
    // becomes row 1, and the focus has to follow it there.
    rows().itemchanged.extend([this](long row, const dwobject&, const QString&) { return rows().delete_row(row) - 1; });
    click("price", 1);
    user::type("7");
    click("price", 2);
    QCOMPARE(rows().item_text(rows().row(), u"name"), "Towel");
    // So does the row below when a key leads there.
    rows().set_dataobject("cart");
    click("price", 1);
    user::type("7");
    user::press(Qt::Key_Down);
    QCOMPARE(rows().item_text(rows().row(), u"name"), "Towel");
    rows().reset();
    QCOMPARE(rows().accept_text(), 1);
    QCOMPARE(rows().edit_text(), "");
    user::click(rows(), 750, 140);

    rows().set_dataobject("sorts");
    user::click(rows(), 10, 10);

    // The script of a key press takes the field away: nothing is typed.
    rows().set_dataobject("cart");
    click("price", 1);
    // The key event comes before the field gets the character. The script loads a definition
    // without data, so the field is gone by then, and no row may appear for the 7.
    rows().kdr_dwnkey.extend([this] { rows().set_dataobject("goods"); });
    user::type("7");
    QCOMPARE(rows().row_count(), 0);
}

void test_data_window::what_was_typed_ends_with_its_rows() {
    form().itemfocuschanged.extend([](long, const dwobject& item) { raised << item.name; });
    form().insert_row(0);
    user::click(form(), 100, 40);
    user::type("Soap");
    form().reset();
    form().insert_row(0);
    // Nothing is left to accept, so the answer is 1, and the new row 1 doesn't inherit the text
    // typed into the row 1 before it.
    QCOMPARE(form().accept_text(), 1);
    QVERIFY(form().item(1, u"name").is_null());

    // New rows and new definitions have new fields, also in the same place.
    user::click(form(), 100, 40);
    QCOMPARE(raised, (QStringList{"name", "name"}));
    user::type("Soap");
    form().set_dataobject("cart");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().item_text(1, u"id"), "1");
}

void test_data_window::takes_only_what_fits() {
    // A text that is no number for its column is refused as a whole: without one of its characters it would be another
    // number.
    const struct {
        const char* column;
        QString typed;
        const char* taken;  // stored while it was still a number
        bool fits;
    } cases[] = {
        {"price", "-12.5", "-12.50", true},
        {"price", "３。２", "3.20", true},
        {"price", "1,200", "1200.00", true},
        {"price", "1,200.5", "1200.50", true},
        {"price", "77，5", "77.00", false},
        {"price", "9.", "9.00", true},
        {"price", "1e3", "1.00", false},
        {"price", "2.345", "2.34", false},
        {"price", "7x", "7.00", false},
        {"price", "1..5", "1.00", false},
        {"number", "1.5", "1", false},
        {"number", "M007", "1", false},
        {"number", "6900000000007", "690000000", false},
        {"number", "12", "12", true},
    };
    // editchanged accepts each state that is a number, so the last good one is stored: 2.34 of
    // 2.345, which isn't rounded, and 690000000 of the long figure, as one digit more would exceed
    // 2147483647. M007 never was a number, so the old 1 stays. Full-width digits count like the
    // usual ones, and so do grouped thousands, even while "1,2" is still on its way to "1,200".
    for (const auto& [column, typed, taken, fits] : cases) {
        click(column, 1);
        user::press(Qt::Key_A, Qt::ControlModifier);
        user::type(typed.left(3));
        QVERIFY(!QToolTip::isVisible() || !fits);  // no mistake yet
        user::type(typed.mid(3));
        QCOMPARE(rows().item_text(1, QString{column}), taken);
        QCOMPARE(rows().accept_text(), fits ? 1 : -1);
        QCOMPARE(QToolTip::isVisible(), !fits);
        user::press(Qt::Key_Escape);
        QTRY_VERIFY(!QToolTip::isVisible());
        rows().set_row(2);
    }
    click("price", 1);
    user::press(Qt::Key_A, Qt::ControlModifier);
    user::press(Qt::Key_Delete);
    QVERIFY(rows().item(1, u"price").is_null());

    form().insert_row(0);
    user::click(form(), 100, 440);
    QStringList refused;
    // February 30 doesn't exist, so the text is refused and the handler notes it. It stays in the
    // field, where the last two characters can be replaced: 29 is right, as 2024 is a leap year.
    form().itemerror.extend([&](long, const dwobject& item, QString text) {
        refused << item.name + ' ' + text;
        return 1;
    });
    user::type("2024-02-30");
    QCOMPARE(form().accept_text(), -1);
    QCOMPARE(refused, QStringList{"since 2024-02-30"});
    user::press(Qt::Key_End);
    user::press(Qt::Key_Backspace);
    user::press(Qt::Key_Backspace);
    user::type("29");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().item_text(1, u"since"), "2024-02-29");

    // A text is no longer than its column, and no character is cut in two.
    user::click(form(), 100, 40);
    const QString most = QString{"长"}.repeated(19);
    // The column takes 20 characters and 19 are there, so one more fits. An emoji has two UTF-16
    // units but counts as one character: the first is taken whole and the second dropped, by
    // pasting and by typing alike.
    for (const auto& [more, taken] : {std::pair{"二二", "二"}, {"😀😀", "😀"}}) {
        user::paste(most + more);
        QCOMPARE(form().edit_text(), most + taken);
        user::paste(most);
        user::type(more);
        QCOMPARE(form().edit_text(), most + taken);
    }
    user::paste("");
    // The characters of a mask don't count.
    form().set_item(1, u"code", "20240102");
    user::click(form(), 100, 540);
    QCOMPARE(form().edit_text(), "2024.01.02");
    // The dots belong to the mask: eight digits are shown as ten characters. Removing the last one
    // leaves room for a single digit, so the 3 is taken and the 4 dropped.
    user::press(Qt::Key_End);
    user::press(Qt::Key_Backspace);
    user::type("34");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().item_text(1, u"code"), "20240103");

    // itemchanged decides: 2 drops the text, 1 keeps it in the field.
    long answer = 2;
    // Captured by reference, so that the test can change the answer between two tries. With 2 the
    // old value returns and accept_text still gives 1; with 1 it gives -1, and the stored value
    // stays.
    form().itemchanged.extend([&](long, const dwobject&, QString) { return answer; });
    user::click(form(), 100, 40);
    user::paste(" V000123\t\r\n");
    QCOMPARE(form().edit_text(), "V000123");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().edit_text(), "");
    answer = 1;
    user::type("second");
    QCOMPARE(form().accept_text(), -1);
    QCOMPARE(form().edit_text(), "second");
    QCOMPARE(form().item_text(1, u"name"), "");
    // The script may accept the text itself, and change the value after that.
    form().itemchanged.replace([&](long row, const dwobject&, QString) {
        // This nested call stores the text without raising itemchanged again, or the script would
        // call itself without end. The 2 must not undo what the script has stored, so the field
        // shows "third!" with one mark.
        form().accept_text();
        form().set_item(row, u"name", form().item_text(row, u"name") + "!");
        return 2;
    });
    form().set_edit_text("third");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().edit_text(), "third!");
}

void test_data_window::keys_move_through_fields_and_rows() {
    // Tab goes through number and price, then to the first field of the next row. Enter, Up and
    // PageDown change the row and keep the column, so the last row is reached in price, and from
    // there Tab leaves the list for the form.
    rows().set_focus();
    QCOMPARE(rows().column(), 3);
    user::press(Qt::Key_Tab);
    QCOMPARE(rows().column(), 4);
    user::press(Qt::Key_Tab);
    QCOMPARE(std::pair(rows().row(), rows().column()), std::pair(2L, 3));
    user::press(Qt::Key_Backtab);
    QCOMPARE(std::pair(rows().row(), rows().column()), std::pair(1L, 4));
    user::press(Qt::Key_Return);
    QCOMPARE(rows().row(), 2);
    user::press(Qt::Key_Up);
    user::press(Qt::Key_PageDown);
    QCOMPARE(rows().row(), 3);
    user::press(Qt::Key_Tab);
    QVERIFY(form().has_focus());
    user::press(Qt::Key_Backtab);
    QVERIFY(rows().has_focus());
    // A click elsewhere, such as on the button of another page, may lead back to the field: the next text replaces the
    // one before.
    user::type("7");
    auto& after = the<w_sale>()->after;
    after.set_focus();
    // The press goes to the top-level window, and Qt finds the widget at that place. The script
    // gives the focus back between press and release, and the 7 must be selected again by then:
    // the 3 replaces it instead of making 73.
    auto* screen = after.widget()->window()->windowHandle();
    const auto at = after.widget()->mapTo(after.widget()->window(), QPoint{3, 3});
    QCursor::setPos(after.widget()->mapToGlobal(QPoint{3, 3}));
    QTest::mousePress(screen, Qt::LeftButton, {}, at);
    rows().set_focus();
    QTest::mouseRelease(screen, Qt::LeftButton, {}, at);
    user::type("3");
    QCOMPARE(rows().edit_text(), "3");

    // An expression hides number in row 2, so Tab passes over it and goes from price in row 1 to
    // price in row 2.
    rows().modify("number.visible='1~tif(getrow()=2,0,1)'");
    rows().set_row(1);
    rows().set_column(4);
    user::press(Qt::Key_Tab);
    QCOMPARE(std::pair(rows().row(), rows().column()), std::pair(2L, 4));

    // A key that the field doesn't use is offered to scripts once.
    int keys = 0;
    rows().kdr_dwnkey.extend([&] { ++keys; });
    for (const auto key : {Qt::Key_F5, Qt::Key_Escape, Qt::Key_F6}) user::press(key);
    QCOMPARE(keys, 3);

    // Entry forms let Enter do what Tab does.
    int enters = 0;
    rows().kdr_dwnprocessenter.extend([&] {
        ++enters;
        press_tab();
        return 1;
    });
    rows().set_row(1);
    rows().set_column(3);
    user::press(Qt::Key_Return);
    QCOMPARE(std::pair(rows().row(), rows().column()), std::pair(1L, 4));
    QCOMPARE(enters, 1);

    // A field beyond the edge comes into view, with or without bars.
    const auto place = [this] { return rows().describe("datawindow.horizontalscrollposition").toInt(); };
    rows().set_width(800);
    rows().set_row(1);
    rows().set_column(3);
    QCOMPARE(place(), 0);
    user::press(Qt::Key_Tab);
    // Where the right edge of price, 900, is seen: within the width of 800, but scrolled no
    // further than needed. Going back, the left edge of number, 400, must be in view. In the form
    // the date ends at 480, so a height of 300 needs a position of at least 180.
    const int edge = 900 - place();
    QVERIFY(edge <= 800 && edge > 700);
    rows().set_column(3);
    QVERIFY(place() < 400);
    form().insert_row();
    form().set_height(300);
    form().set_focus();
    for (int i = 0; i < 4; ++i) user::press(Qt::Key_Tab);
    QCOMPARE(form().column(), 5);
    QVERIFY(form().describe("datawindow.verticalscrollposition").toInt() >= 180);
}

void test_data_window::drop_downs_choose_from_their_rows() {
    form().insert_row(0);
    auto& child = *form().child(u"sort_id");
    const auto list = [&] { return form().widget()->findChild<QListView*>(); };

    // A drop-down without entries stays a drop-down, and refuses any text.
    user::click(form(), 100, 140);
    user::type("x");
    QCOMPARE(form().accept_text(), -1);
    for (int key = 0; key < 2; ++key) user::press(Qt::Key_Escape);  // the list, then the text
    QCOMPARE(form().edit_text(), "");
    form().modify("sort_id.edit.AutoSelect='Yes'");
    QCOMPARE(form().describe("sort_id.edit.style"), "dddw");

    for (const auto& [id, name] : {std::pair{4, "洗护"}, {5, "美发"}, {6, "美容"}}) {
        const long row = child.insert_row(0);
        child.set_item(row, u"id", id);
        child.set_item(row, u"name", name);
    }
    // Typing narrows the list to the entries with this text, 美发 and 美容. The first one is already
    // marked, so a single Down leads to the second, which has id 6.
    user::type("美");
    QVERIFY(list()->isVisible());
    QCOMPARE(list()->model()->rowCount(), 2);
    user::press(Qt::Key_Down);
    user::press(Qt::Key_Return);
    QCOMPARE(form().item_text(1, u"sort_id"), "6");
    QCOMPARE(form().edit_text(), "美容");
    QVERIFY(!list()->isVisible());

    user::press(Qt::Key_F4);
    QTest::mouseClick(list()->viewport(), Qt::LeftButton, {},
                      list()->visualRect(list()->model()->index(0, 0)).center());
    QCOMPARE(form().item_text(1, u"sort_id"), "4");
    QCOMPARE(form().display_text(*form().layout().object(u"sort_id"), 1), "洗护");

    user::press(Qt::Key_F4);
    user::press(Qt::Key_Down);
    user::press(Qt::Key_Tab);
    QCOMPARE(form().item_text(1, u"sort_id"), "5");
    user::press(Qt::Key_Backtab);

    // A chosen or typed entry is also accepted when a button asks for it; Esc brings back the one before.
    user::press(Qt::Key_F4);
    user::press(Qt::Key_Down);
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().item_text(1, u"sort_id"), "6");
    user::press(Qt::Key_F4);
    user::press(Qt::Key_Up);
    user::press(Qt::Key_Escape);
    QCOMPARE(form().edit_text(), "美容");
    user::type("洗");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().edit_text() + form().item_text(1, u"sort_id"), "洗护4");

    // Tab opens no list, in the next row neither.
    form().insert_row(0);
    // With name out of the tab order the drop-down is the first field of a row, so Tab from the
    // last field lands right on it.
    form().modify("name.tabsequence=0");
    form().set_column(6);
    user::press(Qt::Key_Tab);
    QCOMPARE(std::pair(form().row(), form().column()), std::pair(2L, 2));
    QVERIFY(!list()->isVisible());
    form().delete_row(2);
    user::click(form(), 100, 140);

    // A text that means no entry is refused, not dropped.
    form().set_edit_text("剪");
    QCOMPARE(form().accept_text(), -1);
    QVERIFY(QToolTip::isVisible());
    child.set_item(2, u"name", "SPA");
    form().set_edit_text("spa");
    QCOMPARE(form().accept_text(), 1);
    QCOMPARE(form().item_text(1, u"sort_id"), "5");

    QString error;
    set_error_report([&](const QString& text) { error = text; });
    const auto usual = qScopeGuard([] { set_error_report({}); });
    form().modify("sort_id.dddw.displaycolumn=nmae");
    user::press(Qt::Key_F4);
    QVERIFY2(error.contains("nmae"), qUtf8Printable(error));

    // A drop-down that can't be read says so, and changes nothing.
    form().modify("sort_id.dddw.displaycolumn=name");
    // The failed read of the drop-down is reported to the data window that owns it. The list then
    // shows a notice in place of entries, and choosing it with Down and Enter leaves the value 5.
    form().dberror.extend([] { return 1; });
    QCOMPARE(child.retrieve(), -1);
    user::press(Qt::Key_F4);
    QVERIFY(list()->model()->index(0, 0).data().toString().contains("未能读取"));
    user::press(Qt::Key_Down);
    user::press(Qt::Key_Return);
    QCOMPARE(form().item_text(1, u"sort_id"), "5");
}

// Radio buttons and the check box store their value at once, without accept_text. Both columns
// start with 1 by their initial values, so Right gives 2 for kind, and Space turns sold off.
void test_data_window::buttons_in_a_row_are_pressed() {
    form().insert_row(0);
    user::click(form(), 20, 140);
    user::press(Qt::Key_Tab);
    user::press(Qt::Key_Right);
    QCOMPARE(form().item_text(1, u"kind"), "2");
    user::click(form(), 40, 240);
    QCOMPARE(form().item_text(1, u"kind"), "1");
    user::press(Qt::Key_Tab);
    user::press(Qt::Key_Space);
    QCOMPARE(form().item_text(1, u"sold"), "0");
    user::click(form(), 40, 340);
    QCOMPARE(form().item_text(1, u"sold"), "1");
}

void test_data_window::what_is_entered_reaches_its_record() {
    // These attributes turn number into a check box. Its 1 isn't the value for on, so a click
    // makes it 7. The script sorts during this: Soap goes from row 1 to row 3 and must still get
    // the 7.
    rows().modify("number.checkbox.on=7 number.checkbox.off=0");
    rows().set_sort("id D");
    rows().itemchanged.extend([this] { rows().sort(); });
    click("number", 1);
    QCOMPARE(rows().item_text(rows().find("id=1", 1, 3), u"number"), "7");

    // A typed value goes to its own row, also when the script has gone to another one.
    rows().editchanged.replace([] {});
    rows().itemchanged.replace([this](long row, const dwobject&, const QString&) { rows().set_row(row + 1); });
    click("price", 1);
    user::type("8");
    QCOMPARE(rows().accept_text(), 1);
    QCOMPARE(rows().row(), 2);
    QCOMPARE(rows().item_text(1, u"price") + ' ' + rows().item_text(2, u"price"), "8.00 30.00");

    // Also when the script has filtered that row out.
    rows().itemchanged.replace([this] { rows().filter(); });
    // The filter has no effect until the script calls filter. The stored 30 of Towel isn't below
    // 9, so its row is hidden in the middle of accepting, and the 70 still has to reach it.
    rows().set_filter("price < 9");
    user::type("70");
    QCOMPARE(rows().accept_text(), 1);
    rows().set_filter("");
    rows().filter();
    QCOMPARE(rows().item_text(rows().find("id=2", 1, 3), u"price"), "70.00");
}

void test_data_window::read_only_and_disabled() {
    rows().set_property("number.protect", 1);
    click("price", 1);
    click("number", 1);
    QVERIFY2(!rows().has_focus(), "the price would take what is typed for the number");
    rows().set_property("number.protect", 0);
    raised.clear();

    // Without editing, a click or Down still moves the current row, but no field opens and Enter
    // does nothing. The middle button raises no clicked, so its press on the picture deletes no
    // row.
    rows().modify("datawindow.readonly=yes");
    click("price", 2);
    QCOMPARE(rows().row(), 2);
    QCOMPARE(rows().select_text(1, 999), -1);
    user::press(Qt::Key_Return);
    QCOMPARE(rows().row(), 2);
    QTest::mouseClick(rows().widget(), Qt::MiddleButton, {}, {x_to_pixels(x_of("del")), y_to_pixels(y_of(1))});
    user::press(Qt::Key_Down);
    QCOMPARE(rows().row(), 3);
    QCOMPARE(raised.filter("clicked").size(), 1);

    rows().set_enabled(false);
    click("price", 1);
    QCOMPARE(rows().row(), 3);
    rows().hide();
    rows().delete_row(1);
    QCOMPARE(rows().row_count(), 2);
}

void test_data_window::the_current_row_is_seen() {
    const auto color = [&](long row) {
        // In pixels the header is 22 and a row 24 high, a quarter of the units. The point lies 3
        // pixels below the top of its row and beside the short names, where the background is
        // seen.
        return rows().widget()->grab().toImage().pixelColor(70, 22 + int(row - 1) * 24 + 3);
    };
    QCOMPARE(color(1), QColor(232, 232, 232));
    rows().set_row(3);
    QCOMPARE(color(3), QColor(232, 232, 232));
    QCOMPARE(color(1), QColor(Qt::white));

    // A list that is being filled shows its last row, and a row that a script makes current is scrolled into view.
    for (int i = 0; i < 30; ++i) {
        // Events run after each row, so the view is laid out while the list grows. It ends with
        // row 33, which lies from 516 to 612, and a click at 528 hits it.
        rows().set_item(rows().insert_row(0), u"name", "more");
        QCoreApplication::processEvents();
    }
    user::click(rows(), 200, 88 + 440);
    QCOMPARE(rows().row(), 33);
    rows().scroll_to_row(1);
    user::click(rows(), 200, y_of(2));
    QCOMPARE(rows().row(), 2);

    // A list with other rows shows its first one, also when it has one row more than before.
    for (const int count : {5, 6}) {
        // Five rows fit into the 524 units between header and footer, six don't. The sixth must
        // not be taken for a row added to the old list, which would be scrolled into view.
        rows().reset();
        for (int i = 0; i < count; ++i) rows().insert_row(0);
        QCoreApplication::processEvents();
    }
    QCOMPARE(rows().describe("datawindow.verticalscrollposition"), "0");
}

void test_data_window::equal_texts_that_are_cut_have_their_tips() {
    // The tip event is sent directly instead of waiting for the mouse to rest. Between the two
    // names the mouse passes the picture, which has no text, so the tip is told to hide; the equal
    // text in row 3 must bring it back.
    const auto rest = [this](long row, const char* column) {
        const QPoint at{x_to_pixels(x_of(column)), y_to_pixels(y_of(row))};
        QTest::mouseMove(rows().widget(), at);
        QHelpEvent help{QEvent::ToolTip, at, rows().widget()->mapToGlobal(at)};
        QCoreApplication::sendEvent(rows().widget(), &help);
    };
    for (const long row : {1, 3}) rows().set_item(row, u"name", QString{20, u'长'});
    rest(1, "name");
    rest(1, "del");
    rest(3, "name");
    QTest::qWait(400);  // Qt hides a tip a moment after it was told to
    QVERIFY(QToolTip::isVisible());
}

void test_data_window::scrolled_rows_look_repainted() {
    QApplication::setCursorFlashTime(0);
    auto& list = *rows().widget();
    for (int i = 0; i < 30; ++i) rows().set_item(rows().insert_row(0), u"name", QString::number(i));
    QCoreApplication::processEvents();
    rows().scroll_to_row(1);
    const auto scroll = [&](int angle) {
        QWheelEvent wheel{{50, 50}, list.mapToGlobal(QPointF{50, 50}), {}, {0, angle}, {}, {}, {}, false};
        QCoreApplication::sendEvent(&list, &wheel);
        QCoreApplication::processEvents();
    };
    auto& window = *list.window();
    // grab paints everything afresh, while the screen shows what scrolling has left there. Both
    // are brought to one format without transparency, so that the images can be compared.
    const auto repainted = [&] { return window.grab().toImage().convertToFormat(QImage::Format_RGB32); };
    const auto on_screen = [&] {
        return window.screen()->grabWindow(window.winId()).toImage().convertToFormat(QImage::Format_RGB32);
    };
    // A widget lies in front of the list.
    QLabel cover{"in front", &window};
    cover.setAutoFillBackground(true);
    cover.setGeometry(40, 60, 80, 40);
    cover.show();
    rows().modify("datawindow.readonly=yes datawindow.detail.height=104");
    QCoreApplication::processEvents();
    const auto before = repainted();
    // Three whole rows.
    const auto bars = list.findChildren<QScrollBar*>(Qt::FindDirectChildrenOnly);
    scroll(-120);
    QVERIFY(std::ranges::any_of(bars, [](const auto* bar) { return bar->value() == 78; }));
    const auto look = [&] {
        for (const int angle : {-15, -30, -50, -120, 90, 120, -2000, 120, 2000}) {
            scroll(angle);
            QCOMPARE(on_screen(), repainted());
        }
    };
    look();
    scroll(-120);
    // If the list hadn't moved at all, the comparisons above would hold as well and prove nothing.
    QVERIFY(repainted() != before);
    // The open editor moves with its row.
    rows().modify("datawindow.readonly=no");
    rows().scroll_to_row(5);
    user::click(rows(), x_of("price"), y_of(2));
    QCOMPARE(rows().select_text(1, 9), 1);
    look();
}

// 457 by 400 units are 100 by 100 pixels. The fill 255 is red, the lowest byte of a colour. The
// pixel at 2, 2 lies outside the rounded corner and stays white, and the centred square character
// is black at 50, 10.
void test_data_window::corners_are_round() {
    rows().create(
        "detail(height=400) roundrectangle(width=457 height=400 ellipsewidth=137 ellipseheight=120 pen.style=5 "
        "pen.color=0 brush.color=255) text(text=\"■\" width=457 height=80 color=0 background.mode=1 alignment=2)");
    rows().insert_row();
    const auto drawn = rows().widget()->grab().toImage();
    QCOMPARE(drawn.pixelColor(50, 50), QColor(Qt::red));
    QCOMPARE(drawn.pixelColor(2, 2), QColor(Qt::white));
    QCOMPARE(drawn.pixelColor(50, 10), QColor(Qt::black));
}

// Red is written first but belongs to the detail band, so it covers the green background, which is
// 197 pixels wide. Blue is written after green and covers it from pixel 100 to 144. The text spans
// them all without painting a background, so pixel 250 stays white.
void test_data_window::later_objects_lie_in_front() {
    rows().create(R"(detail(height=400) rectangle(width=457 height=400 brush.color=255)
        rectangle(band=background width=900 height=400 brush.color=65280)
        rectangle(band=background x=457 width=200 height=400 brush.color=16711680)
        text(width=1400 height=400 background.mode=1 background.color="0~t0"))");
    rows().insert_row();
    const auto drawn = rows().widget()->grab().toImage();
    QCOMPARE(drawn.pixelColor(50, 50), QColor(Qt::red));
    QCOMPARE(drawn.pixelColor(120, 50), QColor(Qt::blue));
    QCOMPARE(drawn.pixelColor(180, 50), QColor(Qt::green));
    QCOMPARE(drawn.pixelColor(250, 50), QColor(Qt::white));
}

void test_data_window::rows_stand_below_nodes() {
    definition::provide("tree", R"dw(datawindow(tree=kind) detail(height=80)
        table(column=(type=long name=kind values="B	2/A	1") column=(type=char(9) name=name))
        column(id=1) column(id=2 x=50 width=400 height=80)
        data(2, "first", 1, "second", 2, "third"))dw");
    rows().set_dataobject("tree");
    raised.clear();
    // B, first, third, A, second
    user::click(rows(), 100, 200);
    // Nodes and rows take lines of 80, so y 200 is the third line, which is row 3. The keys follow
    // the lines seen and pass over nodes: Down goes from row 3 to row 2, which is the last line.
    QCOMPARE(rows().row(), 3);
    user::press(Qt::Key_Down);
    QCOMPARE(rows().row(), 2);
    for (const auto& [key, row] : {std::pair{Qt::Key_PageUp, 1}, {Qt::Key_End, 2}, {Qt::Key_Home, 1}}) {
        user::press(key);
        QCOMPARE(rows().row(), row);
    }
    // The double click closes B once; a second change would open it again. A moves up to the
    // second line and its row to the third, so y 200 now hits row 2. For scripts a node is a place
    // without a row.
    user::double_click(rows(), 100, 40);
    user::click(rows(), 100, 200);
    QCOMPARE(rows().row(), 2);
    QCOMPARE(raised.filter("clicked"),
             (QStringList{"clicked 3 detail name current 1", "clicked 0 detail datawindow current 1",
                          "doubleclicked 0 current 1", "clicked 2 detail name current 1"}));

    // Enter does nothing with a row that can't be seen.
    const auto enters = [] {
        const auto before = raised.count("enter");
        user::press(Qt::Key_Return);
        return raised.count("enter") - before;
    };
    rows().kdr_dwnprocessenter.extend([] { raised << "enter"; });
    QCOMPARE(enters(), 1);
    rows().set_row(3);
    QCOMPARE(enters(), 0);

    // A filter that hides no rows leaves a node closed. After a search all nodes are open.
    rows().filter();
    user::click(rows(), 100, 200);
    QCOMPARE(rows().row(), 2);
    raised.clear();
    rows().set_filter("name='first'");
    // This filter hides row 2, the current one, hence "current 0" below. B is open again, so its
    // row "first" stands in the second line.
    rows().filter();
    user::click(rows(), 100, 120);
    QVERIFY(raised.contains("clicked 1 detail name current 0"));

    // Of two nodes with the same text, a click closes one.
    rows().set_dataobject("tree");
    rows().modify("kind.values='B~t1/B~t2'");
    // Only the first B closes. The other B is then the second line and its row the third; had both
    // closed, there would be no row at y 200.
    user::click(rows(), 100, 40);
    user::click(rows(), 100, 200);
    QCOMPARE(rows().item_text(rows().row(), u"name"), "second");
}

void test_data_window::another_definition_has_its_own_reports() {
    for (const char* name : {"first", "other"}) {
        const auto nested = QString{
            "detail(height=80) table(column=(type=char(9) name=a)) "
            "text(name=t text=\"%1\" width=300 height=80)"};
        definition::provide(name, nested.arg(QString{name}));
        rows().create(QString{"detail(height=400) report(name=dw_1 dataobject=%1 width=800 height=80)"}.arg(name));
        rows().child(u"dw_1")->insert_row();
        QCoreApplication::processEvents();
        drawn_texts paper{rows().widget()->size(), 96};
        rows().widget()->render(&paper);
        QCOMPARE(paper.lines().join(' '), name);
    }
}

void test_data_window::rows_stand_side_by_side() {
    definition::provide("icons", R"dw(datawindow(across=2) header(height=100) detail(height=100)
        table(column=(type=char(9) name=name))
        column(id=1 name=name_1 x=100 width=300 height=60) column(id=1 name=name_2 x=700 width=300 height=60)
        data("a", "b", "c"))dw");
    rows().set_dataobject("icons");
    raised.clear();
    // Two rows share a line: name_1 shows the left one and name_2 the right one, though both are
    // column 1. At y 180 the click is below the field but still in row 2. Three rows leave the
    // last place empty, so it gives row 0.
    for (const auto& [x, y] : {std::pair{200, 130}, {800, 130}, {800, 180}, {200, 230}, {800, 230}})
        user::click(rows(), x, y);
    QCOMPARE(raised.filter("clicked"),
             (QStringList{"clicked 1 detail name_1 current 1", "clicked 2 detail name_2 current 1",
                          "clicked 2 detail datawindow current 2", "clicked 3 detail name_1 current 2",
                          "clicked 0 detail datawindow current 3"}));
}

void test_data_window::sets_reports_out_on_paper() {
    const auto report = R"dw(datawindow(print.margin.top=10) detail(height=400)
        text(name=t_title text="Shop" x=0 y=0 width=828 height=80 alignment=2)
        report(name=dw_1 dataobject=cart x=0 y=100 width=800 height=80)
        text(name=t_footer text="Bye" x=0 y=200 width=800 height=80))dw";
    data_store receipt;
    QCOMPARE(receipt.create(report), 1);
    // With a height of 0 the page is as long as its content. The nested list has three rows;
    // without one of them the page is 96 units shorter, which is 24 pixels at 96 dots per inch,
    // hence the conversion from 203.
    const auto height = [&] { return printed_pages{receipt, {58, 0, 5}, 203}.size().height(); };
    const double full = height();
    receipt.child(u"dw_1")->delete_row(1);
    QCOMPARE(std::lround((full - height()) * 96 / 203), 24);
    receipt.child(u"dw_1")->reset();
    QCOMPARE(printed_pages(receipt, {58, 0, 5}, 203).count(), 1);

    QTemporaryDir folder;
    print_to_file(folder.path(), 58);
    the<w_sale>()->dw_cart.hide();
    QCOMPARE(rows().print().problem, "");
    QCOMPARE(print(receipt).problem, "");
    const auto files = QDir{folder.path()}.entryInfoList({"*.pdf"});
    QCOMPARE(files.size(), 2);
    QVERIFY(files.first().size() > 1000);
    // A line that is a little too long is drawn with closer letters, and ends where the field ends.
    drawn_texts sheet{{1000, 1000}, 600};
    QPainter painter{&sheet};
    text_painter texts;
    QFont type;
    type.setPixelSize(90);
    const int font = texts.add_font(type);
    const QRectF field{0, 0, std::floor(texts.width(font, "1,234,567.89") * 0.95), 100};
    for (int i = 0; i < 2; ++i) texts.draw(painter, font, "1,234,567.89", field, Qt::AlignRight, false);
    for (const auto& text : sheet.texts())
        QVERIFY(std::abs(text.place.left()) < 3 && std::abs(text.place.right() - field.right()) < 3);
    QCOMPARE(sheet.texts().size(), 2u);
    // A figure that is much too long is drawn smaller. Other texts are cut off, and so are figures that would be
    // unreadable.
    const QRectF narrow{0, 0, 360, 100};
    for (const char* text : {"1,234,567.89", "Shampoo for all", "13900000001 13900000002"})
        texts.draw(painter, font, text, narrow, Qt::AlignRight, false);
    // Index 2 follows the two texts drawn above. The figure stays complete, as a cut one would
    // read as another amount, while the words and the pair of long numbers end with an ellipsis.
    QCOMPARE(sheet.texts()[2].text, "1,234,567.89");
    QVERIFY(sheet.texts()[2].place.left() > -3);
    for (const int cut : {3, 4}) QVERIFY(sheet.texts()[cut].text.endsWith(u'…'));
    // A text that was drawn in too little room keeps its full height.
    texts.draw(painter, font, "Shampoo for all", narrow, Qt::AlignLeft, true);
    QVERIFY(texts.height(font, "Shampoo for all", narrow.width()) > 1.5 * narrow.height());

    print_to_file("/nowhere/at/all.pdf");
    QCOMPARE(rows().print().problem, "打印机没有接受打印任务");
    print_to_file({});

    for (int i = 0; i < 100; ++i) rows().insert_row(0);
    printed_pages list{rows(), {210, 297}, 96};
    // At 96 dots per inch 297 millimetres are 1122 pixels, which hold at most 46 rows of 24, so
    // 103 rows need three pages. Pages are counted from 0 and rows from 1.
    QCOMPARE(list.count(), 3);
    QCOMPARE(list.page_of(1), 0);
    QCOMPARE(list.page_of(103), 2);
}

void test_data_window::what_could_not_be_read_is_read_by_a_click() {
    transaction database;
    describe(database, "store");
    const auto read = [&] {
        // Each read makes the list anew and its drop-down with it, so the transaction has to be
        // set for both again. The argument 5 asks for ids above 5.
        rows().create(R"dw(detail(height=96) header(height=88) summary(height=88)
            table(column=(type=long name=id) column=(type=long name=kind)
              select="SELECT id, 2 FROM bought WHERE id > :least" arguments="least:number")
            column(band=detail id=1 x=0 y=8 width=200 height=80)
            column(band=detail id=2 x=200 y=8 width=200 height=80 dddw.name=kinds dddw.displaycolumn=name
              dddw.datacolumn=id)
            compute(band=summary expression="'sum ' + string(sum(id for all))" x=0 y=8 width=300 height=72))dw");
        rows().set_transaction(database);
        auto& kinds = *rows().child(u"kind");
        kinds.set_transaction(database);
        kinds.retrieve();
        return rows().retrieve(5);
    };
    const auto seen = [&] {
        run_posted();
        drawn_texts paper{rows().widget()->size(), 96};
        rows().widget()->render(&paper);
        return paper.lines().join(' ');
    };
    definition::provide("kinds", R"dw(table(column=(type=long name=id) column=(type=char(9) name=name)
        select="SELECT 2, 'goods' FROM bought LIMIT 1") detail(height=80) column(id=2 width=300 height=80))dw");
    rows().dberror.extend([] { return 1; });

    // Nothing is connected yet, so the read fails. The message takes the place of the summary too,
    // which would otherwise show a sum of rows that were never read.
    QCOMPARE(read(), -1);
    QCOMPARE(rows().read_fault(), data_store::fault::connection_lost);
    QVERIFY2(seen().contains("连接中断") && seen().contains("点击") && !seen().contains("sum"), qPrintable(seen()));

    WORKS(database, connect());
    QCOMPARE(read(), -1);
    QCOMPARE(rows().read_fault(), data_store::fault::server_error);
    QVERIFY2(seen().contains("服务器报告错误"), qPrintable(seen()));

    // The first click of a double click reads the rows again: the second one must not hit them.
    WORKS(database, execute("CREATE TABLE bought SELECT seq id FROM seq_1_to_7"));
    raised.clear();
    // The click repeats the read with the 5 given before, and the drop-down is read again too: of
    // the ids 1 to 7 come 6 and 7, their sum is 13, and kind 2 shows as goods. Scripts see neither
    // click.
    user::double_click(rows(), 100, 300);
    QCOMPARE(raised.filter("click"), QStringList{});
    QCOMPARE(rows().row_count(), 2);
    QVERIFY(!rows().read_failed());
    QVERIFY2(seen().contains("6 goods") && seen().contains("sum 13"), qPrintable(seen()));

    // A list that is empty, or was never read, shows no message.
    QCOMPARE(rows().retrieve(9), 0);
    QVERIFY2(!seen().contains("点击"), qPrintable(seen()));
    WORKS(database, execute("DROP TABLE bought"));
    QCOMPARE(rows().retrieve_again(), -1);
    rows().reset();
    QVERIFY(!rows().read_failed());
}

QTEST_MAIN(test_data_window)
#include "test_data_window.moc"
