/*
 * Plays touch gestures on a window of controls and checks what a finger amounts to: a click, a
 * double click, a scroll or nothing. A new w_till is opened before each test and closed after it.
 * The touch helpers run a gesture from press to release and then let queued work finish, so that a
 * test can look at the outcome right away. Clicks on goods are logged in the shared list happened,
 * while the other controls are asked for their state. The last test feeds a finger object directly
 * instead.
 */
#include <QAbstractItemView>
#include <QComboBox>
#include <QDialog>
#include <QMenu>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QtTest>

#include "host/datawindow/data_window.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/finger.h"
#include "host/window/window.h"
#include "tests/support/user.h"

using namespace host;

namespace {

QStringList happened;

struct w_till : window {
    w_till() : window{{.width = 4000, .height = 2500}} {
        goods.clicked.extend([](int, int, long row, const dwobject&) { happened << QString{"clicked %1"}.arg(row); });
        goods.doubleclicked.extend(
            [](int, int, long row, const dwobject&) { happened << QString{"doubleclicked %1"}.arg(row); });
        // Forty rows of 96 units make 3840, four times the height of goods, so there is enough to
        // scroll.
        for (int i = 0; i < 40; ++i) goods.insert_row(0);
        goods.set_row(1);
    }
    data_window goods{*this, {.width = 1500, .height = 960, .taborder = 10}, {.dataobject = "goods"}};
    radio_button cash{
        *this, {.y = 1000, .width = 400, .height = 80, .text = "现金", .taborder = 20}, {.checked = true}};
    radio_button card{*this, {.x = 400, .y = 1000, .width = 400, .height = 80, .text = "银行卡", .taborder = 30}};
    edit_mask price{*this, {.y = 1200, .width = 400, .height = 80, .text = "48.00", .taborder = 40}, {.mask = "#0.00"}};
    drop_down_list_box unit{
        *this, {.y = 1400, .width = 400, .height = 80, .taborder = 50}, {.item = {"个", "盒", "箱"}}};
    multi_line_edit remark{
        *this, {.x = 1600, .width = 600, .height = 960, .text = QString{"a\n"}.repeated(99), .taborder = 60}};
};

// Created on first use and then shared, as press, move and release have to come from the same
// device to form one gesture.
auto* screen() {
    static auto* device = QTest::createTouchDevice();
    return device;
}

/// A finger that is put down on a control, in pixels, and taken off elsewhere.
void touch(QWidget* widget, QPoint at, QPoint way = {}) {
    // Each of these statements sends one event, at its end, when the temporary sequence is
    // destroyed.
    QTest::touchEvent(widget, screen()).press(0, at, widget);
    // Multiplying comes first, as step / 4 alone would be 0 until the last step. A way of 12
    // pixels passes 3, 6, 9 and 12.
    for (int step = 1; step <= 4; ++step) QTest::touchEvent(widget, screen()).move(0, at + way * step / 4, widget);
    QTest::touchEvent(widget, screen()).release(0, at + way, widget);
    QCoreApplication::processEvents();
    run_posted();
}

void touch(const control& on, QPoint at, QPoint way = {}) {
    touch(on.widget(), at, way);
}

}  // namespace

class test_finger : public QObject {
    Q_OBJECT

private slots:
    // Must run before a w_till opens, since goods names this definition. The tests count on rows
    // that are 24 pixels high: y = 40 lies in row 2 and y = 60 in row 3.
    void initTestCase() {
        definition::provide("goods", R"(datawindow() detail(height=96) table(column=(type=long name=id))
            column(id=1 x=0 y=0 width=600 height=80))");
    }
    void init() {
        open<w_till>();
        run_posted();
        happened.clear();
    }
    void cleanup() {
        close(the<w_till>());
        run_posted();
    }

    void two_taps_are_a_double_click();
    void a_press_may_open_a_dialog();
    void a_swipe_only_scrolls();
    void a_tap_may_slip();
    void a_window_may_close_under_a_finger();
    void a_tap_ends_with_its_click();
};

void test_finger::two_taps_are_a_double_click() {
    auto& goods = the<w_till>()->goods;
    // The second tap is already on the next row.
    touch(goods, {50, 40}, {5, -9});
    // y = 49 is in row 3, yet the double click is reported for row 2, where the first tap was.
    touch(goods, {46, 49}, {-4, 9});
    QCOMPARE(happened, (QStringList{"clicked 2", "doubleclicked 2"}));
    touch(goods, {50, 40});
    QCOMPARE(happened.size(), 3);
    // 20 pixels from the tap before is too far for a double click. The tap after this one is only
    // 8 pixels away, but the key between them separates the two.
    touch(goods, {50, 60});
    QTest::keyClick(the<w_till>()->widget()->windowHandle(), Qt::Key_Shift);
    touch(goods, {50, 68});
    QCOMPARE(happened, (QStringList{"clicked 2", "doubleclicked 2", "clicked 2", "clicked 3", "clicked 3"}));
}

void test_finger::a_press_may_open_a_dialog() {
    auto& goods = the<w_till>()->goods;
    // Starts out as pressed, so the test also fails if the dialog never appears.
    Qt::MouseButtons held = Qt::LeftButton;
    goods.clicked.extend([&] {
        const auto then = user::in_next_window([&] {
            held = QGuiApplication::mouseButtons();
            user::answer();
        });
        message_box("提示", "");
    });
    touch(goods, {50, 40});
    QCOMPARE(held, Qt::NoButton);
}

void test_finger::a_swipe_only_scrolls() {
    auto& goods = the<w_till>()->goods;
    touch(goods, {50, 200});
    QCOMPARE(happened, QStringList{"clicked 9"});
    // The two swipes move the rows up by 120 and 60 pixels. The tap at y = 4 then hits 184 pixels
    // into the rows, which is row 8.
    touch(goods, {50, 200}, {10, -120});
    touch(goods, {50, 200}, {10, -60});
    QCOMPARE(happened, QStringList{"clicked 9"});
    touch(goods, {50, 4});
    QCOMPARE(happened.last(), "clicked 8");  // 180 pixels below

    const auto& remark = the<w_till>()->remark;
    auto* lines = static_cast<QPlainTextEdit*>(remark.widget());
    const int high = lines->cursorRect().height();
    // The scroll bar of a plain text edit counts lines, not pixels, so five line heights have to
    // give exactly 5.
    touch(lines->viewport(), {50, 200}, {0, -5 * high});
    QCOMPARE(lines->verticalScrollBar()->value(), 5);
}

void test_finger::a_tap_may_slip() {
    auto& till = *the<w_till>();
    // Three pixels above the lower edge: a slip of 12 pixels ends outside the control and must
    // still count as a tap on it.
    const int low = till.card.widget()->height() - 3;
    touch(till.card, {10, low}, {0, 12});
    QVERIFY(till.card.checked());

    touch(till.price, {10, low}, {10, 12});
    // The digits replace the old 48.00 instead of being added to it, so the tap has to leave the
    // whole text selected.
    user::type("35");
    QCOMPARE(till.price.text(), "35");

    touch(till.unit, {10, low}, {2, 12});
    auto* list = static_cast<QComboBox*>(till.unit.widget())->view();
    QVERIFY(list->isVisible());
    QCOMPARE(till.unit.text(), "");
    // This point is below the box, where the open list lies, although the event is addressed to
    // the box.
    touch(till.unit, {10, low + 30});
    QTRY_VERIFY(!list->isVisible());
    QVERIFY(till.unit.text() != "");

    QMenu menu;
    const auto* entry = menu.addAction("修改");
    QSignalSpy chosen{entry, &QAction::triggered};
    // The first tap is beside the menu and only closes it, the second is on the entry. Hence one
    // signal for two taps.
    for (const QPoint at : {QPoint{-50, 50}, QPoint{5, 10}}) {
        menu.popup(till.widget()->mapToGlobal(QPoint{300, 300}));
        touch(&menu, at, {4, 9});
        QVERIFY(!menu.isVisible());
    }
    QCOMPARE(chosen.size(), 1);
}

void test_finger::a_window_may_close_under_a_finger() {
    auto& till = *the<w_till>();
    QDialog message;
    message.show();
    // Point 7 is pressed and never released, because its window goes away first. The later events
    // still report it as resting while point 0 taps, and that tap has to work all the same.
    QTest::touchEvent(&message, screen()).press(7, {5, 5}, &message);
    message.close();
    message.windowHandle()->destroy();
    // The card comes first, as cash is checked from the start and its own check would prove
    // nothing.
    for (const auto* way : {&till.card, &till.cash}) {
        QTest::touchEvent(way->widget(), screen()).stationary(7).press(0, {10, 10}, way->widget());
        QTest::touchEvent(way->widget(), screen()).stationary(7).release(0, {10, 10}, way->widget());
        QCoreApplication::processEvents();
        QVERIFY(way->checked());
    }
}

/// Keys wait until then.
void test_finger::a_tap_ends_with_its_click() {
    finger one;
    const auto touch = [&](QEventPoint::State state, QPointF at) {
        QTouchEvent event{QEvent::TouchUpdate, screen(), {}, {QEventPoint{0, state, at, at}}};
        one.take(*the<w_till>()->widget()->windowHandle(), event);
        return one.taps();
    };
    // The tap isn't over with the release: taps() stays true until the event loop has run.
    QVERIFY(touch(QEventPoint::Pressed, {50, 40}) && touch(QEventPoint::Released, {50, 40}));
    QCoreApplication::processEvents();
    QVERIFY(!one.taps());

    // Moving 50 pixels is no slip any more, so the tap ends at once, without a release.
    QVERIFY(touch(QEventPoint::Pressed, {50, 40}) && !touch(QEventPoint::Updated, {50, 90}));
    // A busy program doesn't see that the finger is lifted. One that stays is a palm.
    QVERIFY(touch(QEventPoint::Pressed, {50, 40}));
    // Half a second passes without events, and the press must still count as a tap after the first
    // round of them. It is given up only later, while the loop keeps running.
    QThread::msleep(500);
    QCoreApplication::processEvents();
    QVERIFY(one.taps());
    QTRY_VERIFY(!one.taps());
}

QTEST_MAIN(test_finger)
#include "test_finger.moc"
