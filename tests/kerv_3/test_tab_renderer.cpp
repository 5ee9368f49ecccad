/*
 * Tests how tab labels are laid out, selected, scrolled and coloured. The layout is computed by
 * tab_strip from sizes alone and is checked without a window. The other tests open one with five
 * pages, click at fixed pixels and read the selected page, the events heard or the colours of a
 * grabbed picture. Clicks that scroll change which label lies under a fixed point, so their order
 * matters.
 */
#include <QtTest>

#include "host/style/units.h"
#include "host/window/window.h"
#include "kerv_3/tab_renderer/nvo_tab.h"
#include "tests/support/message_recorder.h"
#include "tests/support/user.h"

namespace {

struct w_tabs : host::window {
    w_tabs() : window{{.width = 2000, .height = 1000}} {
        // The renderer is registered when the window opens. Both kinds of click go into one list:
        // a single click as the label's index, with 0 for no label, and a double click as its
        // negative.
        open.extend([this] { invo_tab.of_register(tab_1); });
        tab_1.clicked.extend([this](int index) { heard << index; });
        tab_1.doubleclicked.extend([this](int index) { heard << -index; });
    }
    /// 219 pixels wide: room for three labels and the arrows.
    struct pages : host::tab {
        using tab::tab;
        host::tab_page a{*this, {.x = 18, .y = 108, .width = 965, .height = 676, .text = "会员资料"}};
        // Disabled, so it can be scrolled to but not selected.
        host::tab_page b{*this, {.text = "停用", .enabled = false}};
        host::tab_page c{*this, {.text = "消费记录"}, {.tabbackcolor = host::rgb(10, 20, 30)}};
        host::tab_page d{*this, {.text = "充值记录"}};
        host::tab_page e{*this, {.text = "积分兑换"}};
    } tab_1{*this, {.width = 1001, .height = 800, .backcolor = host::white}};
    // Declared after tab_1 and so destroyed before it, while the tab it was registered with still
    // exists.
    nvo_tab invo_tab;
    QList<int> heard;
};

// Takes pixels, since the layout is in pixels while user::click expects units.
void click(const host::control& on, QPoint pixels) {
    user::click(on, host::x_to_units(pixels.x()), host::y_to_units(pixels.y()));
}

}  // namespace

class test_tab_renderer : public QObject {
    Q_OBJECT
private slots:
    void lays_out_labels();
    void selects_and_scrolls();
    void shows_its_colours();
};

void test_tab_renderer::lays_out_labels() {
    using places = std::vector<QRect>;
    const std::vector<tab_strip::label> labels{{40}, {60}, {300}, {50}};
    // A label is 12 wider than its text and one pixel from the next: 40 gives 52, and the second
    // starts at 5 + 52 + 1 = 58. The third would need 312 and is cut to 196.
    const tab_strip above{labels, {.size = {400, 300}, .height = 30}};
    // The third is cut, the fourth has no room.
    QCOMPARE(above.places, (places{{5, 4, 52, 20}, {58, 4, 72, 20}, {131, 4, 196, 20}, {}}));
    QVERIFY(!above.hidden_left && above.hidden_right);
    // Labels count from 1, and 0 means none. The second has the columns 58 to 129, but its left
    // edge doesn't count: 58 misses, 59 and 129 hit, 130 misses.
    QCOMPARE(above.label_at({58, 10}), 0);
    QCOMPARE(above.label_at({59, 5}), 2);
    QCOMPARE(above.label_at({129, 23}), 2);
    QCOMPARE(above.label_at({130, 23}), 0);

    // The hidden label takes no room, so the third moves up to 58. Its extra 16 makes it 21 wider,
    // 73 instead of 52. Below the pages the row starts at 300 - 30 + 5 = 275.
    const tab_strip below{{{40}, {.text_width = 40, .visible = false}, {40, 16}},
                          {.size = {400, 300}, .height = 30, .below = true}};
    QCOMPARE(below.places, (places{{5, 275, 52, 21}, {}, {58, 275, 73, 21}}));
    QVERIFY(!below.scrolls());

    int high = 0, wide = 0, higher = 0, wider = 0;
    QCOMPARE(nvo_tab::uf_gettextsize("会员资料", "", -9, false, high, wide), 1);
    // An unknown font must measure like no font name at all, and twice the size must give exactly
    // twice the extent.
    nvo_tab::uf_gettextsize("会员资料", "no such face", -18, false, higher, wider);
    QCOMPARE((QSize{wider, higher}), (QSize{2 * wide, 2 * high}));

    // Upright, the labels stand side by side, 20 wide and one pixel apart. The extra 16 of the
    // first doesn't widen it here.
    const tab_strip upright{{{14, 16}, {14}}, {.size = {400, 300}, .height = 90, .upright = true}};
    QCOMPARE(upright.places, (places{{5, 4, 20, 80}, {26, 4, 20, 80}}));

    // The row of the selected label lies next to the pages, above or below.
    const std::vector<tab_strip::label> many{{100}, {.text_width = 100, .selected = true}, {100}, {100}, {100}};
    // Two labels of 112 fit into 270, so five need three rows, 21 apart. The selected second label
    // pulls its row down to 46, next to the pages, and the others move to 4 and 25.
    tab_strip::room room{.size = {270, 300}, .height = 72, .rows = 3};
    QCOMPARE(tab_strip(many, room).places,
             (places{{5, 46, 112, 20}, {118, 46, 112, 20}, {5, 4, 112, 20}, {118, 4, 112, 20}, {5, 25, 112, 20}}));
    room.below = true;
    QCOMPARE(tab_strip(many, room).places[0].y(), 233);
    QVERIFY(!tab_strip(many, room).scrolls());
    // Two rows hold four of the five labels, so the strip has to scroll.
    room.rows = 2;
    QVERIFY(tab_strip(many, room).hidden_right);

    // Starting at the fourth label, the first three get empty places and count as hidden on the
    // left.
    const tab_strip scrolled{labels, {.size = {400, 300}, .height = 30, .first = 4}};
    QCOMPARE(scrolled.places, (places{{}, {}, {}, {5, 4, 62, 20}}));
    QVERIFY(scrolled.hidden_left && !scrolled.hidden_right);
}

void test_tab_renderer::selects_and_scrolls() {
    host::open<w_tabs>();
    auto& w = *host::the<w_tabs>();
    host::run_posted();
    auto& tab = w.tab_1;
    // The label that is leftmost at the moment lies under the first point, whichever it is. The
    // arrows lie at the right end of the 219 pixels.
    const QPoint first{15, 15}, left_arrow{191, 13}, right_arrow{206, 13};
    QCOMPARE(tab.widget()->width(), 219);

    click(tab, left_arrow);  // nothing is hidden there
    click(tab, right_arrow);
    click(tab, first);  // now the disabled one
    QCOMPARE(tab.selectedtab(), 1);
    // One step further the third label lies under the same point and can be selected.
    click(tab, right_arrow);
    click(tab, first);
    QCOMPARE(tab.selectedtab(), 3);
    click(tab, left_arrow);
    click(tab, left_arrow);
    click(tab, first);
    QCOMPARE(tab.selectedtab(), 1);
    // One entry for each of the eight clicks. Arrows and the disabled label give 0, the two
    // selections 3 and 1.
    QCOMPARE(w.heard, (QList<int>{0, 0, 0, 0, 3, 0, 0, 1}));

    w.heard.clear();
    user::double_click(tab, host::x_to_units(first.x()), host::y_to_units(first.y()));
    QCOMPARE(w.heard.last(), -1);

    // Keys bring the selected label into view; a fast second click on an arrow counts.
    QVERIFY(tab.has_focus());
    // Three steps lead from 1 to 5, because the disabled second label is skipped.
    for (int i = 0; i < 3; ++i) user::press(Qt::Key_Right);
    QCOMPARE(tab.selectedtab(), 5);
    user::double_click(tab, host::x_to_units(left_arrow.x()), host::y_to_units(left_arrow.y()));
    click(tab, left_arrow);
    click(tab, first);
    QCOMPARE(tab.selectedtab(), 1);
    host::close(w);
}

void test_tab_renderer::shows_its_colours() {
    host::open<w_tabs>();
    auto& w = *host::the<w_tabs>();
    host::run_posted();
    auto& labels = w.invo_tab;
    // The third page brought this colour as its own. Indexes outside 1 to 5 give 0.
    QCOMPARE(labels.of_getlightcolor(3), host::rgb(10, 20, 30));
    QCOMPARE(labels.of_getlightcolor(0), 0);
    QCOMPARE(labels.of_getlightcolor(6), 0);
    // A system colour is turned into a real one when it is set, so white is read back.
    labels.of_setdarkcolor(host::window_background, 1);
    QCOMPARE(labels.of_getdarkcolor(1), host::white);
    labels.of_setdarkcolor(134217768, 1);  // a colour of the system that does not exist
    QCOMPARE(labels.of_getdarkcolor(1), 40);

    // The colours of the edge around the page, of its label, and of the tips of the selected label and the one under
    // the mouse.
    labels.of_setdarkcolor(host::rgb(200, 0, 0), 1);
    auto* widget = w.tab_1.widget();
    // The mouse must rest on the second label before the picture is taken, or its tip wouldn't
    // have the highlight.
    QTest::mouseMove(widget->window()->windowHandle(), widget->mapTo(widget->window(), QPoint{120, 15}));
    const auto drawn = widget->grab().toImage();
    QCOMPARE(drawn.pixelColor(2, 100), QColor(200, 0, 0));
    // The label is shaded, so no exact colour is asked for, just that red clearly outweighs green.
    QVERIFY(drawn.pixelColor(8, 24).red() > 2 * drawn.pixelColor(8, 24).green());
    QCOMPARE(drawn.pixelColor(30, 6), QColor(255, 200, 60));
    QCOMPARE(drawn.pixelColor(130, 6), QColor(114, 248, 20));
    // With the mouse gone from the label, the highlight must go too.
    QTest::mouseMove(widget->window()->windowHandle(), {1, 1});
    QVERIFY(widget->grab().toImage().pixelColor(130, 6) != QColor(114, 248, 20));

    message_recorder boxes;
    // This value is reported in a message box that shows the number itself.
    labels.of_setlightcolor(100663296, 1);
    QCOMPARE(boxes.take(), QStringList{"100663296"});
    host::close(w);
}

QTEST_MAIN(test_tab_renderer)
#include "test_tab_renderer.moc"
