/*
 * Works the main window as a user would, by clicks and keys, and checks the pages, messages,
 * colours and connection state that follow. One till and one frame are opened in initTestCase()
 * and shared by the tests, which run in the order they are declared, so a test has to close the
 * sheets it opens and empty the carts it fills. messages_ records the texts of the questions and
 * answers them, and cleanup() fails a test that leaves a message unread.
 */
#include <QtTest>

#include "host/menu/menu.h"
#include "host/system/registry.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "kerv_4/reminders/m_index_pf.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

namespace {

const QString connected = "已连接云服务", lost = "云服务已断网，重新连接中...";

w_frame& frame() {
    return *host::the<w_frame>();
}
w_navi& home() {
    return *host::the<w_navi>();
}
QString shown_connection() {
    // Parts of the status bar count from 0, while rows of a data store count from 1.
    return frame().uo_status.part_text(2);
}

QStringList names(const host::data_store& list) {
    QStringList names;
    for (long row = 1; row <= list.row_count(); ++row) names += list.item_text(row, u"name");
    return names;
}

}  // namespace

class test_frame : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() {
        till_.emplace();
        host::open<w_frame>();
        host::run_posted();
    }
    void cleanupTestCase() { till_.reset(); }
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void shows_who_works_where() {
        const auto& status = frame().uo_status;
        QCOMPARE(status.part_text(0), "欢迎使用   Corvane云店会员管理收银系统");
        QCOMPARE(status.part_text(1), "当前用户: 陈思雨");
        QCOMPARE(shown_connection(), connected);
        QCOMPARE(frame().uo_navibar.st_systitle.text(), "人民路店");
    }

    void lists_modules_and_their_items() {
        QCOMPARE(names(home().dw_module), (QStringList{"系统首页", "收银前台", "会员管理"}));
        QVERIFY(home().gb_index_01.visible());

        // The modules lie about 200 units apart: clicks at 100, 300 and 500 choose the first,
        // second and third row.
        user::click(home().dw_module, 300, 300);
        QCOMPARE(names(home().dw_function),
                 (QStringList{"收银记账", "次卡扣减", "快速收银", "会员充值", "单据管理", "挂单列表"}));
        QVERIFY(!home().gb_index_01.visible() && !home().dw_index_01.visible() && !home().uo_index_rq.visible());

        // The second item of the second line. A click on its note runs nothing, nor does one beside all items.
        const auto right = home().dw_function.property("name_2.x").toInt();
        // Items stand two to a line, and a line is 436 high. The right one in the second line is
        // therefore item 4. Its name is hit 60 below the top of the line and its note 180 below.
        // Six items fill three lines, so four lines down there is nothing.
        const auto first = home().dw_function.property("header.height").toInt();
        user::click(home().dw_function, right + 50, first + 436 + 180);
        user::click(home().dw_function, right + 50, first + 4 * 436);
        QCOMPARE(messages_.take(), QStringList{});
        user::click(home().dw_function, right + 50, first + 436 + 60);
        QCOMPARE(home().dw_function.row(), 4);
        const auto desk = host::the<w_index_syqt>();
        QVERIFY(desk && frame().active_sheet() == desk);
        // The item opens the desk on the tab that belongs to it, here the fourth.
        QCOMPARE(desk->title() + QString::number(desk->tab_1.selectedtab()), "会员充值4");
        user::click(frame().uo_navibar.st_close);
        // `desk` turns empty when its window closes, so it can be tested afterwards.
        QVERIFY(!desk && frame().active_sheet() == host::the<w_navi>());

        user::click(home().dw_module, 300, 500);
        QCOMPARE(names(home().dw_function), (QStringList{"会员列表", "跟进记录", "积分管理", "积分兑换"}));
        user::click(home().dw_module, 300, 100);
        QVERIFY(home().gb_index_01.visible() && home().dw_index_01.visible() && home().uo_index_rq.visible());
    }

    void the_home_page_is_a_module_like_the_others() {
        const auto shown = [] { return std::pair{home().dw_module.row(), home().gb_index_01.visible()}; };
        user::click(home().dw_module, 300, 300);
        QCOMPARE(shown(), std::pair(2L, false));
        user::click(frame().uo_navibar.shl_home);
        QCOMPARE(messages_.take(), QStringList{"本店尚未设置Corvane官网的网址 ..."});
        QCOMPARE(shown(), std::pair(1L, true));
        home().dw_module.set_focus();
        for (const auto& [key, row] :
             {std::pair{Qt::Key_Down, 2L}, {Qt::Key_Down, 3L}, {Qt::Key_Up, 2L}, {Qt::Key_Up, 1L}}) {
            // The keys go to the widget that has the focus, so set_focus() above has to reach the
            // list itself for the rows to change.
            QTest::keyClick(QApplication::focusWidget(), key);
            QCOMPARE(shown(), std::pair(row, row == 1));
        }
    }

    void the_home_page_rests_while_it_is_covered() {
        // Static because the handler stays attached to the home page after this test has returned,
        // and would otherwise write to a variable that is gone.
        static int ticks = 0;
        home().timer.extend([] { ++ticks; });
        home().show_home_page(true);
        host::open_sheet<w_index_syqt>();
        QTest::qWait(100);
        // One tick may still come before the sheet covers the page. After the sheet has closed the
        // count goes on to 2 and holds there for the next 50 ms.
        QVERIFY(ticks <= 1);
        host::close(host::the<w_index_syqt>());
        QTRY_COMPARE(ticks, 2);
        QTest::qWait(50);
        QCOMPARE(ticks, 2);
    }

    void keeps_the_chosen_skin() {
        const auto colours = [] {
            QStringList texts{QString::number(frame().uo_navibar.backcolor()),
                              QString::number(frame().uo_navibar.st_close.backcolor())};
            for (const char* name : {"name_1", "name_2", "note_1", "note_2"})
                texts += home().dw_function.property(QString{name} + ".color");
            // With duplicates removed, a single number is left only if the bar, its close button
            // and the texts of the items share one colour.
            texts.removeDuplicates();
            return texts.join(' ');
        };
        QCOMPARE(colours(), "13474304");
        // The menu calls the given function once a skin is chosen, and the frame then repaints
        // itself in the new colours.
        m_index_pf skins{[] { frame().show_skin(); }};
        skins.item(6).clicked();
        QCOMPARE(colours(), "10053171");
        QString stored;
        // The choice is stored as the number of the menu item, so changing the order of the items
        // would change the skin of those who have chosen one.
        QVERIFY(host::registry_get(preferences, "pf", stored));
        QCOMPARE(stored, "6");
        skins.item(2).clicked();
        QCOMPARE(colours(), "6908265");
    }

    void closes_pages_but_not_home() {
        user::click(frame().uo_navibar.st_close);
        user::click(frame().uo_navibar.st_closeall);
        QVERIFY(host::the<w_navi>());
    }

    void stays_open_without_upgrade_program() {
        // One answer is laid in for the first click. The second click finds none and gets the
        // default.
        messages_.answer({1});
        user::click(frame().uo_navibar.st_update);
        QCOMPARE(messages_.take(), (QStringList{"是否确定在线升级 ...", "升级程序未能启动，请继续使用当前版本 ..."}));
        user::click(frame().uo_navibar.st_update);  // Cancel is the default
        QCOMPARE(messages_.take(), QStringList{"是否确定在线升级 ..."});
        QVERIFY(host::the<w_frame>());
    }

    void does_not_end_over_a_full_cart() {
        host::open_sheet<w_index_syqt>();
        auto& page = host::the<w_index_syqt>()->tab_1.tabpage_syjz;
        auto& cart = page.dw_syjz_1;
        cart.insert_row();
        const QString full = "还有商品没有结账，确定关闭吗 !";
        // After "no" the keyboard is in the box where work goes on, not in the cell that was open.
        for (auto* asks : {&frame().uo_navibar.st_close, &frame().uo_navibar.st_exit}) {
            // Set again in each round, because the refusal moves the focus to the entry box.
            cart.set_focus();
            user::click(*asks);
            QCOMPARE(messages_.take(), QStringList{full});
            QVERIFY(page.next_entry()->has_focus());
        }
        home().set_focus();
        // The single answer goes to the upgrade question. Both questions about the cart, one from
        // the upgrade and one from the exit button, then get the default "no", and the program
        // stays open.
        messages_.answer({1});
        user::click(frame().uo_navibar.st_update);
        user::click(frame().uo_navibar.st_exit);
        QCOMPARE(messages_.take(), (QStringList{"是否确定在线升级 ...", full, full}));
        // The question comes with its page in front.
        QVERIFY(cart.widget()->isVisible());
        // An empty cart raises no question on closing, which would otherwise be left over for
        // cleanup() to find.
        cart.reset();
        host::close(host::the<w_index_syqt>());
    }

    void survives_an_outage() {
        host::data_store page;
        page.create("table(column=(type=long name=id dbname=\"id\") select=\"SELECT id FROM store.kt_employee\")");
        page.set_transaction(sqlca);
        // Counted before the outage and compared after it, to show that the same data store reads
        // again through sqlca without being set up anew.
        const long employees = page.retrieve();
        QVERIFY(employees > 0);

        till_->line.set_reachable(false);
        // The timer event is called directly instead of waiting for it. A second failing round
        // must leave the state as it was, and the first one after the line is back must restore
        // it.
        frame().timer();
        QCOMPARE(shown_connection(), lost);
        frame().timer();
        QCOMPARE(shown_connection(), lost);
        QVERIFY(host::the<w_navi>());

        till_->line.set_reachable(true);
        frame().timer();
        QCOMPARE(shown_connection(), connected);
        QCOMPARE(page.retrieve(), employees);
    }

    void never_reports_lost_work_as_saved() {
        const auto rename = [](const char* name) {
            return sqlca.execute("UPDATE store.kt_employee SET username = ? WHERE phone = '13900000102'", {name});
        };
        const auto name = [] {
            QString name;
            sqlca.select_into("SELECT username FROM store.kt_employee WHERE phone = '13900000102'", {}, name);
            return name;
        };
        // The update isn't committed, so from here on sqlca is in the midst of an operation.
        QVERIFY(rename("甲"));
        // The timer leaves the connection alone in the midst of an operation, though the server is away.
        till_->line.set_reachable(false);
        frame().timer();
        QCOMPARE(shown_connection(), connected);
        till_->line.set_reachable(true);
        // The server dropped the change together with the connection. Reconnecting quietly and
        // committing there would succeed with nothing in it, so commit() has to fail, and the old
        // name is read afterwards.
        QVERIFY(!sqlca.commit());
        sqlca.rollback();
        frame().timer();
        frame().timer();
        QCOMPARE(name(), "陈思雨");

        QVERIFY(rename("乙"));
        // With the line up, a timer round in the midst of an operation must not disturb it: the
        // commit still succeeds and the new name stays. Tests that need the old name have to run
        // before this one.
        frame().timer();
        QVERIFY(sqlca.commit());
        QCOMPARE(name(), "乙");
    }

    void switches_menus_by_rights() {
        host::menu_item menu;
        // `count` lies one level below `stock`, so the whole tree has to be walked. The apostrophe
        // in its name checks that a quote doesn't break the search for its row.
        host::menu_item sales{menu, "收银"}, stock{menu, "库存"}, count{stock, "盘点's"};
        frame().wf_setmenu(menu);
        QVERIFY(sales.enabled && stock.enabled);
        // A row with "0" disables its item. The first item has no row here and stays enabled.
        frame().ds_menu.create(
            "table(column=(type=char(40) name=item_text) column=(type=char(1) name=abled))"
            "data(\"库存\",\"0\",\"盘点's\",\"0\")");
        frame().wf_setmenu(menu);
        QVERIFY(sales.enabled && !stock.enabled && !count.enabled);
    }

private:
    message_recorder messages_;
    std::optional<till> till_;
};

QTEST_MAIN(test_frame)
#include "test_frame.moc"
