/*
 * Checks the menu tree, the opening of pages from its items, and the question of rights asked on a
 * click. The first two tests work on the menu and a small window alone. The last needs a database:
 * it changes rights rows, the super user and the connection step by step, and sorts each click by
 * the messages it leaves. Its steps build on each other, so their order matters.
 */
#include <QtTest>

#include "host/window/controls.h"
#include "host/window/tab.h"
#include "kerv/globals.h"
#include "kerv_1/module_menu/m_module.h"
#include "kerv_1/module_menu/open_page.h"
#include "tests/support/demonstration_shop.h"
#include "tests/support/message_recorder.h"
#include "zu_base/dbconn/f_condb.h"

namespace {

// Stands in for a sheet with several pages. The menu functions are handed a pointer to one of its
// pages and the picture p_logo follows the item that opened it.
struct desk : host::window {
    struct pages : host::tab {
        using tab::tab;
        host::tab_page first{*this, {}}, second{*this, {}}, third{*this, {}};
    };
    desk() : window{{.width = 2000, .height = 1000}} {}
    host::picture p_logo{*this, {}};
    pages tab_1{*this, {}};
};

// Searches two levels, the modules and their items, and gives the first match. A misspelt name
// ends the whole run through qFatal, so callers need no check for a missing item.
host::menu_item& find(const host::menu_item& in, const QString& name) {
    for (auto* module : in.items())
        for (auto* item : module->items())
            if (item->name == name)
                return *item;
    qFatal("no such item");
}

}  // namespace

class test_m_module : public QObject {
    Q_OBJECT

private slots:
    /// Stored rights and the home sheet know modules and items by name, text and place.
    void holds_every_function() {
        const m_module menu;
        QStringList modules;
        int items = 0;
        for (const auto* module : menu.items()) {
            // Packs one module into one string, so a single comparison covers name, text,
            // visibility and size. "m_9商品管理-2" reads as m_9, its text, hidden, two items.
            modules +=
                module->name + module->text + (module->visible ? "" : "-") + QString::number(module->item_count());
            items += module->item_count();
        }
        QCOMPARE(modules, (QStringList{"m_55系统首页1", "m_0收银前台7", "m_5会员管理5", "m_9商品管理-2",
                                       "m_13库存管理-6", "m_23日常收支-2", "m_28营业报表-8", "m_29员工报表-5",
                                       "m_30营销拓客-7", "m_18系统设置-8"}));
        QCOMPARE(items, 51);
        // Places count from 1. These two items are hidden although their modules are shown, which
        // the list above can't tell.
        QVERIFY(!menu.item(2).item(5).visible && !menu.item(3).item(5).visible);
        QCOMPARE(menu.item(7).item(8).name, "m_39");
    }

    void brings_a_page_up_once() {
        const m_module menu;
        // The item m_57 gives the picture 57.png, and the second page is tab 2.
        open_on_page<desk>(find(menu, "m_57"), &desk::pages::second);
        auto& first = *host::the<desk>();
        QCOMPARE(first.tab_1.selectedtab(), 2);
        QCOMPARE(first.p_logo.picturename(), "pic\\57.png");
        // Opening again from another item must give the same window. The page stays where it was,
        // while the picture changes to that of the new item.
        QCOMPARE(&open_page<desk>(find(menu, "m_10")), &first);
        QCOMPARE(first.tab_1.selectedtab(), 2);
        QCOMPARE(first.p_logo.picturename(), "pic\\10.png");
        host::close(first);
    }

    void asks_for_the_right() {
        demonstration_shop();
        f_condb();
        message_recorder messages;
        const m_module menu;
        // take() empties the recorder, so each call judges its own messages. "opened" means that
        // neither refusal nor read error was reported, not that a window was looked for.
        const auto open = [&](const char* item) {
            find(menu, item).clicked();
            const QString message = messages.take().join("");
            return message.contains("您不够权限操作 ...") ? "refused"
                   : message.contains("读取失败")         ? "unknown"
                                                          : "opened";
        };
        QCOMPARE(open("m_19"), "opened");
        // The rows are left uncommitted, so the rollback further down removes them. Before the
        // insert m_19 opened: a function without a row isn't refused.
        sqlca.execute(
            "INSERT INTO store.t_popedom (u_id, item_text, abled) VALUES ('', '员工管理', '0'), "
            "('', '密码更改', '0'), ('boss', '员工管理', '0'), ('boss', '密码更改', '0')");
        QCOMPARE(open("m_19"), "refused");
        QCOMPARE(open("m_20"), "opened");

        auto settings = host::installation();
        settings.super_user = "";
        host::set_installation(settings);
        QCOMPARE(open("m_19"), "refused");
        // Being the super user opens m_19 despite the '0' row for boss, but m_25 is still refused.
        settings.super_user = gs_id = "boss";
        host::set_installation(settings);
        QCOMPARE(open("m_19"), "opened");
        QCOMPARE(open("m_25"), "refused");
        sqlca.rollback();
        gs_id = "";

        // Both connections are dropped and the port is changed, so the next question of rights has
        // to connect anew and fails. That must be told apart from a refusal.
        sqlca.disconnect();
        sqlca2.disconnect();
        settings.port = 1;
        host::set_installation(settings);
        QCOMPARE(open("m_20"), "unknown");
    }
};

QTEST_MAIN(test_m_module)
#include "test_m_module.moc"
