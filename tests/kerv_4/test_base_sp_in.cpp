/*
 * Drives the goods entry dialog with keys and clicks, as a cashier would, and checks the messages
 * it shows and what it stores. in_dialog opens the dialog from the sale page and fill types into
 * its form; afterwards the tests read the product table or look at the goods list and cart on the
 * page. The tests share one till, one set of books and one sale page, which is opened before the
 * first of them. Messages collect in messages_, where a test has to take those it expects before
 * it ends.
 */
#include <QtTest>

#include "kerv_4/desk/w_base_sp_in.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/sale_page.h"
#include "tests/support/till.h"
#include "tests/support/user.h"

using sale_page::page;

namespace {

/// Works in the dialog that "新增商品" opens, and closes it if it is still open afterwards.
void in_dialog(const std::function<void(w_base_sp_in&)>& work) {
    desk::work_in<w_base_sp_in>([] { user::click(host::the<w_index_syqt>()->cb_2); }, work);
}
/// Fills in the form from the first field on, with the Enter of a scanner after each.
void fill(std::initializer_list<const char*> texts) {
    for (const char* text : texts) {
        // An empty text types nothing but still gets its Enter, so it passes over a field and
        // leaves it as it was.
        if (*text)
            user::type(text);
        user::press(Qt::Key_Return);
    }
}

}  // namespace

class test_base_sp_in : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { sale_page::open(); }
    // Fails a test that left a message untaken, and empties the recorder so that the next test
    // isn't blamed for it.
    void cleanup() { QCOMPARE(messages_.take(), QStringList{}); }

    void adds_goods_by_keyboard() {
        const long before = page().dw_spxx.row_count();
        // The count was taken before this search, so the later check of one row more holds only if
        // saving shows the whole list again, not the result of the search.
        user::type_into(page().sle_sp_find, "a search that finds nothing");
        in_dialog([&](w_base_sp_in& dialog) {
            user::click(dialog.cb_save);
            QCOMPARE(messages_.take(), QStringList{"请填写商品/项目名称 ..."});
            // Spaces typed at the ends belong to no name and no code.
            fill({"  "});
            user::click(dialog.cb_save);
            QCOMPARE(messages_.take(), QStringList{"请填写商品/项目名称 ..."});
            // The quotes, semicolon and percent sign have to reach the table unchanged, while the
            // outer spaces go: " 690'1 " is stored as 690'1. The two empty texts pass over fields,
            // and 12.5 and 10 are stored as 12.50 and 10.00.
            fill({"'; DROP TABLE x; -- \"~% ", " 690'1 ", "", "", "12.5", "10"});
            user::click(dialog.cb_save);
        });
        QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
        QCOMPARE(page().dw_spxx.row_count(), before + 1);
        QCOMPARE(
            books_.read(
                "SELECT product_name, bar_code, sort_id, product_type, retail_price, member_price, buy_price, "
                "expire_day, is_convert, is_stock, sort, employee_id FROM store2.kt_product ORDER BY id DESC LIMIT 1"),
            "'; DROP TABLE x; -- \"~% 690'1 0 1 12.50 10.00 0.00 0 2 1 100 2");
    }

    void takes_one_price_for_the_other() {
        QStringList stored;
        int number = 0;
        // A price left empty takes the value of the other one, but a typed 0 counts as a price:
        // "12.5" with nothing gives 12.50 twice, "12.5" with "0" keeps 0.00. With both empty, both
        // are 0.00.
        for (const auto& [retail, member] :
             {std::pair{"12.5", ""}, std::pair{"", "10"}, std::pair{"12.5", "0"}, std::pair{"", ""}}) {
            // Each pass needs a code of its own, P-1 to P-4, because a taken code is refused and
            // the query finds the row by it.
            const auto code = "P-" + QByteArray::number(++number);
            in_dialog([&](w_base_sp_in& dialog) {
                fill({"赠品", code, "", "", retail, member});
                user::click(dialog.cb_save);
            });
            QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
            stored += books_.read("SELECT retail_price, member_price FROM store2.kt_product WHERE bar_code = ?",
                                  {QString{code}});
        }
        QCOMPARE(stored, (QStringList{"12.50 12.50", "10.00 10.00", "12.50 0.00", "0.00 0.00"}));
    }

    void sells_at_once_what_was_missing() {
        sale_page::serve("");
        const auto sell = [] { user::press(Qt::Key_Return); };
        user::type_into(page().sle_sp_find, "N-1");
        sell();
        QCOMPARE(messages_.take(), QStringList{"无该产品信息，请添加后再开单操作 ..."});
        in_dialog([](w_base_sp_in& dialog) {
            fill({"新货", "N-1"});
            user::click(dialog.cb_save);
        });
        QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
        // The list holds just the new product, so the next Enter can sell it without another
        // search.
        QCOMPARE(page().dw_spxx.row_count(), 1);
        sell();
        QCOMPARE(page().dw_syjz_1.item_text(1, u"product_name"), "新货");

        // After "刷新" the search box is empty, and Enter sells nothing.
        user::click(page().cb_all_cp);
        QVERIFY(page().dw_spxx.row_count() > 1 && page().sle_sp_find.text().isEmpty());
        sell();
        QCOMPARE(page().dw_syjz_1.total(), 0);
        QCOMPARE(page().dw_syjz_1.row_count(), 1);
        page().clear();

        // On another page the focus goes back to where it was.
        const auto& quick = desk::turn_to(&w_index_syqt::pages::tabpage_kssy);
        QVERIFY(quick.em_xf_jine.has_focus());
        in_dialog([](w_base_sp_in& dialog) { user::click(dialog.cb_close); });
        QVERIFY(quick.em_xf_jine.has_focus());
        desk::turn_to(&w_index_syqt::pages::tabpage_syjz);
        QVERIFY(page().sle_member.has_focus());
    }

    void refuses_a_code_that_is_taken() {
        // Takes the changes made so far, so that the comparison at the end sees only those of this
        // test.
        books_.changes();
        in_dialog([&](w_base_sp_in& dialog) {
            fill({"甲", "", "", "", "99999999999999999999"});
            user::click(dialog.cb_save);
            // The price of twenty digits has been refused twice by now. Escape then drops it,
            // which lets the next save get as far as the missing code.
            QCOMPARE(messages_.take(), QStringList(2, "请输入数字，最多 2 位小数 ..."));
            user::press(Qt::Key_Escape);
            user::click(dialog.cb_save);
            user::paste("2100000024797");
            user::click(dialog.cb_save);
            QCOMPARE(messages_.take(), (QStringList{"请填写条码/编码，无码的请选择【自动生成】 ...",
                                                    "条码/编码重复，请录入其他编号 ..."}));
            // Typing right after the refusal replaces the taken code; it isn't added to its end.
            user::type("6901");
            QCOMPARE(dialog.dw_1.edit_text(), "6901");
            // The focus goes to the field behind the code.
            user::click(dialog.cbx_1);
            QCOMPARE(dialog.dw_1.item_text(1, u"bar_code").size(), 10);
            user::type("洗护");
            QCOMPARE(dialog.dw_1.edit_text(), "洗护");
            QCOMPARE(dialog.dw_1.column_name(), "sort_id");
            user::press(Qt::Key_Escape);
            user::press(Qt::Key_Escape);
            // Each figure is set to -1, refused, and must get the focus. Setting it to 1 again
            // leaves the next figure as the only wrong one.
            for (const char16_t* figure : {u"retail_price", u"expire_day", u"convert_point"}) {
                dialog.dw_1.set_item(1, figure, -1);
                user::click(dialog.cb_save);
                QCOMPARE(messages_.take(), QStringList{"请填写正确的数字 ..."});
                QCOMPARE(dialog.dw_1.column_name(), figure);
                dialog.dw_1.set_item(1, figure, 1);
            }
        });
        QCOMPARE(books_.changes(), QStringList{});
    }

    void tries_again_after_a_failure() {
        books_.changes();
        in_dialog([&](w_base_sp_in& dialog) {
            fill({"乙", "B-2"});
            dialog.dw_1.set_column(dialog.dw_1.layout().column_number(u"retail_price"));
            user::press(Qt::Key_Delete);
            // Breaks the line at the second request from here, before the server gets it, and
            // keeps it down until set_reachable.
            till_.line.cut(2, cut_proxy::before, true);
            user::click(dialog.cb_save);
            QVERIFY(messages_.take().first().startsWith("保存失败 ..."));
            // The failed save must not leave a default in the form: the empty sort is still null,
            // although a stored row gets 0.
            QVERIFY(dialog.dw_1.item(1, u"sort_id").is_null());
            till_.line.set_reachable(true);
            user::click(dialog.cb_save);
        });
        QCOMPARE(messages_.take(), QStringList{"保存成功 ..."});
        QVERIFY(books_.changes().contains("kt_product +1"));
    }

private:
    // Members are destroyed in reverse order, so the till outlasts the books and the recorder.
    till till_;
    books books_;
    message_recorder messages_;
};

QTEST_MAIN(test_base_sp_in)
#include "test_base_sp_in.moc"
