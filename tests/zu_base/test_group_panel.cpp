/*
 * Tests the list of entries behind a group, the layout of the bar that holds several groups, and
 * the clicks that come back from it. The list is tested without a window; the other tests share
 * the bar of a w_groups window opened afresh by init. They add groups and entries, call of_draw,
 * and then read the positions of the panels or send mouse clicks through the window.
 */
#include <QtTest>

#include "host/window/capture.h"
#include "host/window/window.h"
#include "zu_base/group_panel/uo_qq_pb.h"

namespace {

struct w_groups : host::window {
    w_groups() : window{{.width = 2000, .height = 1700}} {}
    uo_qq_pb uo_1{*this, {}};

    // Picks the panels out of the controls of the bar by their type, in the order the bar lists
    // them, which the tests take to be the order the groups were added in.
    std::vector<uo_qq_panel*> panels() {
        std::vector<uo_qq_panel*> found;
        for (auto* control : uo_1.controls())
            if (auto* panel = dynamic_cast<uo_qq_panel*>(control))
                found.push_back(panel);
        return found;
    }
};

/// The ids from first to last, then back.
QString order(const nvo_qq_group& group) {
    // Walking both ways checks both chains of links: a node tied in on one side only would make
    // the second half differ from the mirror image of the first.
    QString ids;
    for (const auto* node = group.firstnode(); node; node = node->nextnode()) ids += node->btnid;
    ids += "|";
    for (const auto* node = group.lastnode(); node; node = node->previousnode()) ids += node->btnid;
    return ids;
}

}  // namespace

class test_group_panel : public QObject {
    Q_OBJECT

    w_groups& shown() { return *host::the<w_groups>(); }
    /// Moves the mouse there as the window system reports it, and clicks.
    void click(const host::control& control, bool twice = false) {
        // The click goes to the window at the mapped point, not to the control, so whatever lies
        // on top there receives it. The posted work has to run before the result can be checked.
        auto* window = shown().widget();
        const QPoint at = control.widget()->mapTo(window, control.widget()->rect().center());
        if (twice)
            QTest::mouseDClick(window->windowHandle(), Qt::LeftButton, {}, at);
        else
            QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {}, at);
        host::run_posted();
    }
    QString places() {
        QString all;
        for (const auto* panel : shown().panels()) all += QString::number(panel->y()) + " ";
        return all.trimmed();
    }

private slots:
    void init() { host::open<w_groups>(); }
    void cleanup() { host::close(shown()); }

    void entries_keep_their_order() {
        nvo_qq_group group;
        QVERIFY(!group.of_insertbefore("b", "a", "", "", "") && !group.of_removebutton("b"));
        group.of_addbutton({}, "no id", "");
        // An entry added without an id cannot be reached through the empty text.
        QVERIFY(!group.of_removebutton(""));
        group.of_resetlist();
        group.of_addbutton("b", "", "");
        group.of_addbutton("b", "second", "");
        // With two entries named b, the first one is the anchor: a goes before it and c right
        // after it, giving a, b, c, b.
        QVERIFY(group.of_insertbefore("b", "a", "", "", "") && group.of_insertafter("b", "c", "", "", ""));
        QCOMPARE(order(group), "abcb|bcba");
        // Removal takes the first match, too, and tells upper from lower case.
        QVERIFY(group.of_removebutton("b") && !group.of_removebutton("B") && !group.of_removebutton({}));
        QCOMPARE(order(group), "acb|bca");
        QVERIFY(group.of_removebutton("a") && group.of_removebutton("b"));
        QCOMPARE(order(group), "c|c");
        group.of_addbutton("d", "", "");
        QCOMPARE(group.of_resetlist(), 2);
        QCOMPARE(order(group), "|");
    }

    void one_group_is_open() {
        auto& bar = shown().uo_1;
        for (const char* id : {"a", "b", "c"}) bar.of_addgroup(id, id).of_addbutton("1", "1", "");
        bar.of_draw();
        bar.of_movespeed(20);
        struct {
            const char *opened, *places;
        } static const cases[] = {
            {"a", "7 1345 1437"}, {"c", "7 99 191"}, {"b", "7 99 1437"}, {"a", "7 1345 1437"}, {"none", "7 1345 1437"}};
        for (const auto& [opened, expected] : cases) {
            bar.of_showpanel(opened);
            // Compared right after the call, so the panels must have arrived by the time
            // of_showpanel returns.
            QCOMPARE(places(), expected);
        }
        bar.of_movedown("b");  // it lies below the open one
        QCOMPARE(places(), "7 1345 1437");
        bar.of_showpanel("c");
        // With c open, b stays at 99 and c moves from 191 to 1437, which leaves b open.
        bar.of_movedown("b");
        QCOMPARE(places(), "7 99 1437");
        bar.of_movedown("a");
        QCOMPARE(shown().panels()[0]->height(), 1345);
        // The panels go with the bar.
        bar.set_size(1000, 1000);
        QCOMPARE(places(), "7 809 901");
        QCOMPARE(shown().panels()[2]->width(), 988);
        bar.hide();
        QVERIFY(!shown().panels()[0]->widget()->isVisible());
        bar.show();
        for (int i = 0; i < 9; ++i) bar.of_addgroup("more", "");
        // Compares addresses: by now two different ids are answered with the same group.
        QCOMPARE(&bar.of_addgroup("ninth", ""), &bar.of_addgroup("tenth", ""));
    }

    void a_click_reports_group_and_entry() {
        auto& bar = shown().uo_1;
        auto& group = bar.of_addgroup("desk", "");
        for (int i = 1; i <= 20; ++i) group.of_addbutton(QString::number(i), "", "");
        bar.of_addgroup("other", "");
        QStringList reported;
        bar.ue_button_clicked.extend([&](const QString& group, const QString& entry) { reported << group + entry; });
        bar.of_draw();
        const auto& parts = shown().panels()[0]->controls();
        const auto entries = [&] {
            return std::ranges::count_if(
                parts, [](const auto* part) { return dynamic_cast<const uo_qq_button*>(part) && part->visible(); });
        };
        const auto seen = entries();
        bar.move_to(0, 1000);
        bar.of_draw();
        QCOMPARE(entries(), seen);  // wherever the bar stands
        bar.move_to(0, 0);
        bar.of_draw();
        constexpr int arrow_down = 0, arrow_up = 1, title = 2, first = 3;
        // The entries scroll beneath fixed parts: the first place shows entry 1, then 2 after the
        // arrow down, then 1 again.
        for (const int part : {first, arrow_down, first, arrow_up, first}) click(*parts[part]);
        QCOMPARE(reported, (QStringList{"desk1", "desk2", "desk1"}));
        // Two quick clicks are two steps.
        click(*parts[arrow_down], true);
        click(*parts[first]);
        QCOMPARE(reported.last(), "desk3");
        // A title that slides away from under the mouse looks flat, and releases the mouse.
        const auto look = [&](int panel) {
            return host::picture_of(*shown().panels()[panel]->controls()[title]).toImage();
        };
        const auto resting = look(1);
        click(*shown().panels()[1]->controls()[title]);
        QCOMPARE(shown().panels()[1]->y(), 99);
        QCOMPARE(look(1), resting);
        QVERIFY(!host::capturing());
    }
};

QTEST_MAIN(test_group_panel)
#include "test_group_panel.moc"
