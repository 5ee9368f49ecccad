#include <QtTest>

#include "host/datawindow/data_window.h"
#include "host/window/frame.h"
#include "host/window/units.h"
#include "tests/support/user.h"
#include "zu_base/split_bars/ufc_u_splitbar.h"
#include "zu_base/split_bars/uo_zub_splitbar.h"
#include "zu_base/status_bar/uo_zub_statusbar.h"
#include "zu_base/status_bar/zu_w_master.h"

namespace {

QList<int> place(const host::control& c) {
    return {c.x(), c.y(), c.width(), c.height()};
}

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

/// Presses the bar, moves the pointer to this place in units of the window, and lets go.
void drag(const host::control& bar, int x, int y) {
    auto* widget = bar.widget();
    auto* window = widget->window();
    const auto to = window->mapToGlobal(QPoint{host::x_to_pixels(x), host::y_to_pixels(y)});
    QTest::mousePress(widget, Qt::LeftButton);
    QCursor::setPos(to);
    const auto local = widget->mapFromGlobal(to);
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
        QCOMPARE(bar.of_register(w.st_left, split_bar::above), -1);
        QCOMPARE(bar.of_register(w.st_left, split_bar::left), 1);
        QCOMPARE(bar.of_register(w.st_left, split_bar::right), -1);
        QCOMPARE(bar.of_register(nullptr, split_bar::right), -1);
        drag(bar, 576, 0);
        QCOMPARE(bar.x(), 480);  // nobody on the right yet
        QCOMPARE(bar.of_register(w.st_right, split_bar::right), 1);

        drag(bar, 576, 0);
        QCOMPARE(place(bar), (QList{576, 0, 32, 800}));
        QCOMPARE(place(w.st_left), (QList{96, 0, 480, 800}));
        QCOMPARE(place(w.st_right), (QList{608, 0, 544, 800}));
        QCOMPARE(bar.backcolor(), bar.of_getbarcolor());

        // No farther than the panes let it.
        drag(bar, 1600, 0);
        QCOMPARE(bar.x(), 1152 - 32 - 20);
        QCOMPARE(w.st_right.width(), 20);
        drag(bar, 0, 0);
        QCOMPARE(bar.x(), 96 + 20);

        // What somebody else has moved counts from a few units on.
        w.st_left.set_height(700);
        w.st_right.set_y(4);
        drag(bar, 576, 0);
        QCOMPARE(place(w.st_left), (QList{96, 0, 480, 700}));
        QCOMPARE(place(w.st_right), (QList{608, 0, 544, 800}));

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
        QCOMPARE(at("line_panels_01_t.x2"), "818");
        QCOMPARE(at("line_panels_02_t.x1"), "832");
        QCOMPARE(at("line_panels_02_t.x2"), "923");
        QCOMPARE(at("line_panels_03_t.x1"), "937");
        QCOMPARE(at("line_panels_03_t.x2"), "1000");
        QCOMPARE(at("text_panels_01.x"), "14");
        QCOMPARE(at("text_panels_02.x"), QString::number(832 + 14 + 73 + 9));
        QCOMPARE(at("text_panels_03.font.face"), "宋体");

        QCOMPARE(bar.of_settext(1, "\"quoted\" ~ and\ttabbed"), 1);
        QCOMPARE(bar.of_settext(4, "none"), -1);
        QCOMPARE(bar.of_drawpanels(), 3);
        QCOMPARE(at("text_panels_01.text"), "\"quoted\" ~ and tabbed");

        QList<int> clicks;
        bar.clicked.extend([&](int panel) { clicks += panel; });
        user::click(drawn, 30, 30);
        user::click(drawn, 860, 30);
        user::click(drawn, 826, 30);  // between two panels
        QCOMPARE(clicks, (QList{1, 2}));

        w.kdr_closeall();
        QVERIFY(!host::the<w_status>());
    }
};

QTEST_MAIN(test_bars)
#include "test_bars.moc"
