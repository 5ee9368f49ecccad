/*
 * Opens menus on a window and works them by keys, as a user would. pop_menu returns only when the
 * menu is closed, so each test sets a timer beforehand that runs while the menu is up, looks at it
 * and closes it. One test lets Qt draw the items, the other hands in a painter of its own.
 */
#include <QMenu>
#include <QtTest>

#include "host/menu/menu.h"
#include "host/object/script_error.h"
#include "host/window/controls.h"
#include "host/window/window.h"

using namespace host;

namespace {

struct m_skins : menu_item {
    // The items hang themselves under the parent that they are given, so their order here is their
    // number in the menu, from 1 to 4. A text of "-" makes a separating line.
    menu_item blue{*this, "蓝"}, line{*this, "-"}, hidden{*this, "无"}, more{*this, "更多"};
    menu_item grey{more, "灰"};
};

struct w_menu : window {
    w_menu() : window{{.width = 2000, .height = 1000}} {}
    static_text link{*this, {.width = 400, .height = 80}};
};

}  // namespace

class test_menu : public QObject {
    Q_OBJECT

private slots:
    void counts_from_one() {
        m_skins menu;
        // The invisible flag plays no part in counting, and grey counts under more, not here.
        QCOMPARE(menu.item_count(), 4);
        QCOMPARE(menu.item(4).item(1).text, "灰");
        QVERIFY_EXCEPTION_THROWN(menu.item(0), script_error);
        QVERIFY_EXCEPTION_THROWN(menu.item(5), script_error);
    }

    void returns_after_the_chosen_item_has_run() {
        open<w_menu>();
        m_skins menu;
        menu.hidden.visible = false;
        QStringList reported;
        menu.blue.clicked.extend([&] { reported << "blue"; });
        QTimer::singleShot(0, [&] {
            auto* shown = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            // The hidden item is missing from the actions, and the line has an empty text.
            for (const auto* action : shown->actions()) reported << action->text();
            QTest::keyClick(shown, Qt::Key_Down);
            QTest::keyClick(shown, Qt::Key_Return);
        });
        pop_menu(menu, the<w_menu>()->link, 0, 80);
        // No event loop runs between pop_menu and this check, so the script of the chosen item
        // must have run before the return.
        QCOMPARE(reported, (QStringList{"蓝", "", "更多", "blue"}));
        close(the<w_menu>());
    }

    void a_painter_draws_only_what_changes() {
        struct : menu_painter {
            QStringList drawn;
            QSize measure(const menu_item& item) override {
                // An empty size leaves the item to Qt, and draw is then not called for it.
                return item.text == "更多" ? QSize{} : QSize{100, item.text == "-" ? 5 : 20};
            }
            void draw(canvas&, const drawn_item& one) override {
                drawn << QString{"%1 %2 %3"}.arg(one.item.text).arg(one.box.top()).arg(one.state);
            }
        } painter;
        open<w_menu>();
        m_skins menu;
        menu.hidden.visible = false;
        QTimer::singleShot(0, [&] {
            auto* shown = QApplication::activePopupWidget();
            shown->grab();
            // The first item is 20 high, so the line begins at 20. The last number is the state, 0
            // while nothing is selected.
            QCOMPARE(painter.drawn, (QStringList{"蓝 0 0", "- 20 0"}));
            QVERIFY(shown->height() > 40);  // Qt draws the item that the painter leaves out
            painter.drawn.clear();
            QTest::keyClick(shown, Qt::Key_Down);
            // Grabbed twice on purpose: the selected item is drawn once with state 1, and neither
            // the line nor the second grab causes more drawing.
            shown->grab();
            shown->grab();
            QCOMPARE(painter.drawn, (QStringList{"蓝 0 1"}));
            // Closes the menu, without which pop_menu would not return.
            QTest::keyClick(shown, Qt::Key_Escape);
        });
        pop_menu(menu, the<w_menu>()->link, 0, 80, &painter);
        close(the<w_menu>());
    }
};

QTEST_MAIN(test_menu)
#include "test_menu.moc"
