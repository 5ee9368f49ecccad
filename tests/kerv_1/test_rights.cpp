/*
 * Drives the windows for operators, rights and passwords with clicks and keys, and compares the
 * messages and the stored rows with what is expected. One till, one set of books and one frame
 * serve all the tests, while each test opens and closes its own windows. Messages collect in a
 * shared recorder that a test has to empty before it ends.
 */
#include <QtTest>

#include "kerv/f_menu.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/frame/w_navi.h"
#include "kerv_1/rights/w_user.h"
#include "kerv_1/rights/w_user_qxgl.h"
#include "kerv_2/login/w_pwd.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

class test_rights : public QObject {
    Q_OBJECT

private slots:
    // The frame is opened last, when the till and the books are there, and stays open for the
    // sheets of the later tests.
    void initTestCase() {
        till_.emplace();
        books_.emplace();
        host::open<w_frame>();
    }
    void cleanupTestCase() { till_.reset(); }
    // Runs after each test function, so a message that a test didn't expect and take makes it
    // fail.
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void keeps_operators() {
        host::open_sheet<w_user>();
        auto& sheet = *host::the<w_user>();
        const QString before = operators();
        // Saving an untouched sheet says nothing: the list of messages compared below begins with
        // the success of the later save.
        user::click(sheet.cb_save);
        const auto add = [&](const char* id) {
            user::click(sheet.cb_insert);
            sheet.dw_1.set_item(sheet.dw_1.row(), u"u_id", id);
        };
        add("3");
        // A new row that is left empty doesn't hinder saving and doesn't become an operator. Just
        // "3" is added.
        user::click(sheet.cb_insert);
        user::click(sheet.cb_save);
        QCOMPARE(operators(), before + " 3");
        // The id "1" is already taken, so this save has to fail and leave the row in the sheet.
        add("1");
        user::click(sheet.cb_save);
        QCOMPARE(messages_.take(),
                 (QStringList{"数据保存成功!", "数据保存失败！\r\n有可能是输入的记录重复，请检查！"}));
        // The duplicate is still the current row and goes first. Then "3" is looked up and deleted
        // too.
        user::click(sheet.cb_delete);
        sheet.dw_1.set_row(sheet.dw_1.find("u_id = '3'", 1, sheet.dw_1.row_count()));
        user::click(sheet.cb_delete);
        // The deletion of "3" isn't stored yet, so closing is held up by the question and the
        // sheet stays open for the save that follows.
        host::close(sheet);
        QCOMPARE(messages_.take(), QStringList{not_saved});
        user::click(sheet.cb_save);
        QCOMPARE(operators(), before);
        QCOMPARE(messages_.take(), QStringList{"数据保存成功!"});
        // An empty new row is no unsaved change: the sheet closes without a question.
        user::click(sheet.cb_insert);
        host::close(sheet);
        QVERIFY(!host::the<w_user>());
    }

    void gives_and_takes_rights() {
        host::open_sheet<w_user_qxgl>();
        auto& sheet = *host::the<w_user_qxgl>();
        // Looks for an item by its data, trying handles from 2 upwards until the tree has no such
        // item. It gives 0 if nothing matches; the L is needed because both returns must have the
        // type long.
        const auto handle = [&](const char* name) {
            host::tree_view::item one;
            for (long item = 2; sheet.tv_1.get_item(item, one); ++item)
                if (one.data == name)
                    return item;
            return 0L;
        };
        // The flag tells the tree that the click hit the mark and not the text. It is set just
        // around the call, so that later clicks aren't taken for ticks.
        const auto tick = [&](const char* name) {
            sheet.tv_1.ib_stateclick = true;
            sheet.tv_1.clicked(handle(name));
            sheet.tv_1.ib_stateclick = false;
        };
        // The keys still work while the pointer rests on a mark.
        user::click(sheet.tv_1, 200, 144);
        QVERIFY(sheet.tv_1.of_isselected(2));
        // The click above ticked item 2. After the Down key item 2 is the current one, so the
        // keyboard still moves through the tree.
        user::press(Qt::Key_Down);
        QCOMPARE(sheet.tv_1.find_item(host::tree_view::relation::current, 0), 2);
        // A double click on the mark takes the tick away again and leaves the module expanded.
        user::double_click(sheet.tv_1, 200, 144);
        QVERIFY(!sheet.tv_1.of_isselected(2));
        host::tree_view::item module;
        QVERIFY(sheet.tv_1.get_item(2, module) && module.expanded);

        const auto ticked = [&](const char* name) { return sheet.tv_1.of_isselected(handle(name)); };
        // m_19 and m_25 both lie under m_18. The module is ticked as long as one of its items is:
        // it stays ticked when m_19 goes and loses its tick when m_25 goes too.
        tick("m_19");
        tick("m_25");
        QVERIFY(ticked("m_18"));
        tick("m_19");
        QVERIFY(ticked("m_18"));
        tick("m_25");
        QVERIFY(!ticked("m_18"));
        tick("m_25");
        user::click(sheet.cb_save);
        // Saving twice must replace the rows and not add to them. The 61 rows match the 10 modules
        // and 51 items of the menu, and the sum 2 is m_25 with its module m_18.
        user::click(sheet.cb_save);
        QCOMPARE(messages_.take().last(), "用户权限更新成功!");
        QCOMPARE(books_->read("SELECT COUNT(*), SUM(abled) FROM store.t_popedom WHERE u_id = '1'"), "61 2");

        // f_menu answers for the operator in gs_id and leaves its answer in the global
        // ls_menu_mess: "0" for the function without a tick, "1" for the ticked one.
        gs_id = "1";
        f_menu("员工管理");
        QCOMPARE(ls_menu_mess, "0");
        f_menu("密码更改");
        QCOMPARE(ls_menu_mess, "1");

        // After a click on an operator "保存" stores the rights that are shown.
        const auto click_row = [&](long row) { user::click(sheet.dw_1, 100, 104 + 112 * static_cast<int>(row) - 56); };
        // The y of a click is the middle of a row 112 units high below a heading of 104: row 1 is
        // hit at 160, row 2 at 272.
        click_row(2);
        user::click(sheet.cb_save);
        QCOMPARE(messages_.take(), QStringList{"用户权限更新成功!"});
        QCOMPARE(books_->read("SELECT COUNT(*) FROM store.t_popedom WHERE u_id = '" + sheet.dw_1.item_text(2, u"u_id") +
                              "'"),
                 "61");
        // Going back to the first operator reads the stored rights again, so m_25 shows its tick.
        click_row(1);
        QVERIFY(ticked("m_25"));

        // A new operator appears in the list, and the chosen one stays chosen.
        click_row(2);
        // The sheet must lose the focus and get it back, because that is when it reads its list
        // again. The insert happens in between, behind its back.
        host::the<w_navi>()->set_focus();
        sqlca.execute("INSERT INTO store.t_user (u_id) VALUES ('3')");
        sqlca.commit();
        sheet.set_focus();
        QCOMPARE(std::pair(sheet.dw_1.row_count(), sheet.dw_1.row()), std::pair(3L, 2L));
        QVERIFY(!ticked("m_25"));
        click_row(1);
        QVERIFY(ticked("m_25"));

        // When saving fails in the middle, the old rights stay.
        tick("m_19");
        till_->line.cut(3, cut_proxy::before);
        user::click(sheet.cb_save);
        QVERIFY(messages_.take().first().startsWith("数据库错误,不能存盘!"));
        // The count and the sum are those from before. Neither a half-written set nor the new tick
        // of m_19 has reached the table.
        QCOMPARE(books_->read("SELECT COUNT(*), SUM(abled) FROM store.t_popedom WHERE u_id = '1'"), "61 2");
        // A click on another operator doesn't lose unsaved ticks.
        click_row(1);
        QVERIFY(ticked("m_19"));
        // Both the change to row 2 and the closing ask about unsaved rights, hence two equal
        // messages. Neither goes through, so m_19 keeps its tick. The click on row 1 before asked
        // nothing, as that operator was already chosen.
        click_row(2);
        host::close(sheet);
        QCOMPARE(messages_.take(), (QStringList{not_saved, not_saved}));
        QVERIFY(ticked("m_19"));
        // Rights that could not be read are not taken away.
        messages_.answer({1});
        // With the answer 1 the change to row 2 goes ahead without storing the tick of m_19. The
        // refused connection then makes the reading of the new operator's rights fail.
        till_->line.cut(1, cut_proxy::refused);
        click_row(2);
        QCOMPARE(messages_.take(), (QStringList{not_saved, "该用户的权限读取失败，请稍后再次点击该用户 ..."}));
        // After the failed reading no operator counts as chosen, so saving asks for one instead of
        // writing an empty tree over stored rights.
        user::click(sheet.cb_save);
        QCOMPARE(messages_.take(), QStringList{"请选择操作用户 ..."});
        QCOMPARE(books_->read("SELECT COUNT(*), SUM(abled) FROM store.t_popedom WHERE u_id = '1'"), "61 2");
        host::close(sheet);
    }

    void changes_a_password() {
        // Fills in the window, confirms and gives back the messages. If the window is still open
        // afterwards, as after a refusal, it is dismissed so that the next call starts with a new
        // one.
        const auto change = [&](const char* old, const char* fresh, const char* again) {
            host::open<w_pwd>();
            auto& window = *host::the<w_pwd>();
            window.sle_1.set_text(old);
            window.sle_2.set_text(fresh);
            window.sle_3.set_text(again);
            user::click(window.cb_1);
            if (const auto open = host::the<w_pwd>())
                user::click(open->cb_2);
            return messages_.take().join(' ');
        };
        // An operator that doesn't exist gets the same message as a wrong old password.
        gs_id = "nobody";
        QCOMPARE(change("", "x", "x"), "原密码错误!");
        gs_id = "2";
        QCOMPARE(change("654321", "x", "x"), "原密码错误!");
        QCOMPARE(change("123456", "", ""), "请录入新密码 ！");
        // Upper and lower case count as different when the two entries are compared.
        QCOMPARE(change("123456", "x", "X"), "两次输入的密码不一致，请重输！");
        // The quote and the space must reach the table unchanged. This case comes last, because
        // afterwards "123456" is no longer the old password.
        QCOMPARE(change("123456", "x' y", "x' y"), "密码已更改！");
        QCOMPARE(books_->read("SELECT u_password FROM store.t_user WHERE u_id = '2'"), "x' y");
    }

private:
    // The ids come sorted and parted by spaces. That is why the new operator "3" can be expected
    // at the end, as before + " 3".
    QString operators() { return books_->read("SELECT u_id FROM store.t_user ORDER BY u_id"); }

    // Declared first and so destroyed last: it outlives the till and the books.
    message_recorder messages_;
    std::optional<till> till_;
    std::optional<books> books_;
};

QTEST_MAIN(test_rights)
#include "test_rights.moc"
