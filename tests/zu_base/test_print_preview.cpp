/*
 * Takes a list of 200 rows through the preview window: turning pages, zooming, choosing pages,
 * printing to a PDF file, saving and opening. init builds the list and opens the preview on it;
 * cleanup closes both and checks that the definition of the list is what it was before. Printing
 * goes to a file in a temporary folder, and message boxes go to a recorder whose take() hands over
 * what was shown since the last call. Dialogs that block are worked by code queued before they
 * open.
 */
#include <QtTest>

#include "host/datawindow/printed_pages.h"
#include "host/printing/printers.h"
#include "host/window/dialogs.h"
#include "tests/support/drawn_texts.h"
#include "tests/support/message_recorder.h"
#include "tests/support/user.h"
#include "zu_base/print_preview/gf_cm_dw_printpreview.h"
#include "zu_base/print_preview/w_cm_dw_print_preview_popup.h"
#include "zu_base/print_preview/w_cm_print_setup.h"
#include "zu_base/print_preview/w_print_ok.h"

namespace {

// Each heading carries the name of its column with _t added; the test of the ticked columns
// expects the two to vanish together.
const char* const list = R"dw(release 7; datawindow(color=16777215) header(height=88) detail(height=96)
    table(column=(type=long name=id) column=(type=char(60) name=username))
    text(band=header name=id_t text="编号" width=300 height=80) text(band=header name=username_t text="姓名" x=400 width=300 height=80)
    column(id=1 x=0 y=8 width=300 height=80) column(id=2 x=400 y=8 width=400 height=80 tabsequence=10))dw";

class w_list : public host::window {
public:
    w_list() : window{{.width = 2000, .height = 1200}} {}
    host::data_window dw{*this, {.width = 1900, .height = 1100}};
};

host::data_window& rows() {
    return host::the<w_list>()->dw;
}
w_cm_dw_print_preview_popup& preview() {
    return *host::the<w_cm_dw_print_preview_popup>();
}

/// The pointer leaves one button of the tool strip before it comes to another.
void go_and_click(const host::control& control) {
    QTest::mouseMove(control.widget(), {5, 5});
    user::click(control);
}

}  // namespace

class test_print_preview : public QObject {
    Q_OBJECT

private slots:
    // Runs once, before the first init, which needs the definition under this name.
    void initTestCase() { host::definition::provide("preview_list", list); }
    void init() {
        // A new recorder for each test, so that no message or prepared answer is left from the one
        // before.
        messages_.emplace();
        host::print_to_file(file("printed.pdf"), 210);
        host::open<w_list>();
        rows().set_dataobject("preview_list");
        for (int row = 1; row <= 200; ++row) {
            rows().insert_row();
            rows().set_items(row, {{u"id", row}, {u"username", "会员" + QString::number(row)}});
        }
        // Taken before the preview opens, for cleanup to compare with.
        syntax_ = rows().describe("datawindow.syntax");
        gf_cm_dw_printpreview(rows());
    }
    void cleanup() {
        host::close(host::the<w_cm_dw_print_preview_popup>());
        // Whatever zoom, range or printer a test has set in the preview must not show in the list
        // it was opened on.
        QCOMPARE(rows().describe("datawindow.syntax"), syntax_);
        host::close(host::the<w_list>());
        host::print_to_file({});
    }

    void finds_the_pages_of_a_range() {
        // The document has 6 pages. An open end reaches to the first or last page and a span is
        // cut at 6, so 5-12 gives 5 and 6. One page that does not exist voids the whole text: 1,99
        // does not even give page 1.
        const std::pair<const char*, std::set<int>> ranges[] = {{"", {1, 2, 3, 4, 5, 6}},
                                                                {" 1, 3-4 ,", {1, 3, 4}},
                                                                {"5-", {5, 6}},
                                                                {"-2", {1, 2}},
                                                                {"5-12", {5, 6}},
                                                                {"12-10", {}},
                                                                {"1,99", {}},
                                                                {"0", {}},
                                                                {"1--3", {}},
                                                                {",", {}}};
        for (const auto& [range, pages] : ranges) QCOMPARE(host::pages_in(range, 6), pages);
    }

    void scales_what_fits_on_the_paper() {
        host::data_store wide;
        wide.create(R"dw(datawindow() detail(height=80) table(column=(type=long name=id)) data(1)
            text(name=t_1 text="Left" x=0 width=800 height=80) text(name=t_2 text="Right" x=9000 width=800 height=80))dw");
        const auto place = [&](int zoom) {
            // Zoom comes on top of the scale that fits the report to the paper: if the texts are
            // 600 apart at 100, they should be 570 apart at 95 and 300 at 50.
            wide.set_property("datawindow.zoom", zoom);
            host::printed_pages pages{wide, {210, 297, 10}, 96};
            drawn_texts paper{pages.size(), 96};
            QPainter painter{&paper};
            pages.paint(painter, 0);
            // The distance between two texts of equal width leaves the margin out of the
            // measurement.
            return paper.texts()[1].place.left() - paper.texts()[0].place.left();
        };
        const double whole = place(100);
        QVERIFY(whole < 700 && std::abs(place(95) - whole * 0.95) < 2 && std::abs(place(50) - whole / 2) < 2);
    }

    void turns_pages() {
        const auto pages = preview().st_pages.text();
        QVERIFY(pages.startsWith("1/"));
        const QString last = pages.sliced(2);
        // Going back from the first page and on from the last one must leave the page where it is.
        const std::pair<zub_picture_command_button*, QString> clicks[] = {
            {&preview().uo_prior_page, "1"}, {&preview().uo_next_page, "2"},  {&preview().uo_last_page, last},
            {&preview().uo_next_page, last}, {&preview().uo_first_page, "1"},
        };
        for (const auto& [button, page] : clicks) {
            go_and_click(*button);
            QCOMPARE(preview().st_pages.text(), page + '/' + last);
        }
        QCOMPARE(preview().title(), "  预览");
        go_and_click(preview().cbx_rule);
        QCOMPARE(preview().dw_print.property("datawindow.print.preview.rulers"), "no");
    }

    void tells_the_pages_of_another_printer() {
        // Makes sure that there is a change to see, since a report of one page would pass without
        // any.
        QVERIFY(preview().st_pages.text() != "1/1");
        host::print_to_file(file("printed.pdf"), 80);
        preview().dw_print.set_property("datawindow.printer", "Receipts");
        // The pages may be counted again after the property is set, so the check waits for the
        // result.
        QTRY_COMPARE(preview().st_pages.text(), "1/1");
    }

    void zooms_and_pans() {
        const auto zoom = [] {
            // Joins the property and the text of the list, so one comparison covers both: 67 and
            // 67% give 6767%.
            return preview().dw_print.property("datawindow.print.preview.zoom") + preview().ddlb_pre.text();
        };
        // A plain fraction is turned into a percentage, 2/3 into 67. After a line break the number
        // is itself the percentage, and 12.5 is rounded to 13.
        preview().trigger(u"ue_zoom", 0, "2/3");
        QCOMPARE(zoom(), "6767%");
        preview().trigger(u"ue_zoom", 0, "1/10");
        QCOMPARE(zoom(), "1010%");
        preview().trigger(u"ue_zoom", 0, "\n12.5");
        QCOMPARE(zoom(), "1313%");
        // A text without a number leaves the zoom as it was.
        preview().trigger(u"ue_zoom", 0, "\nlarge");
        QCOMPARE(zoom(), "1313%");
        preview().trigger(u"ue_zoom", 0, "smooth");
        QCOMPARE(zoom(), "100100%");
        // The button chooses what the next click on the page does. The steps are not mirror
        // images: in goes from 100 to 125, out from 125 to 115.
        go_and_click(preview().uo_zoomin);
        go_and_click(preview().dw_print);
        QCOMPARE(zoom(), "125125%");
        go_and_click(preview().uo_zoomout);
        go_and_click(preview().dw_print);
        QCOMPARE(zoom(), "115115%");
        preview().trigger(u"ue_zoom", 0, "\n200");

        go_and_click(preview().uo_move);
        auto& pages = preview().dw_print;
        pages.modify("datawindow.verticalscrollposition=2000");
        // Dragging up by 400 at a zoom of 200 scrolls by 400 / 2 = 200, from 2000 to 2200. The
        // move after the button is released must not scroll.
        pages.ue_lbuttondown(1, 300, 1000);
        pages.ue_mousemove(1, 300, 600);
        QCOMPARE(pages.property("datawindow.verticalscrollposition"), "2200");
        pages.ue_lbuttonup(0, 300, 600);
        pages.ue_mousemove(0, 300, 100);
        QCOMPARE(pages.property("datawindow.verticalscrollposition"), "2200");

        user::type_into(preview().em_font, "80");
        user::press(Qt::Key_Return);
        // This is the zoom of the report itself, a different property from the zoom of the preview
        // checked above.
        QCOMPARE(pages.property("datawindow.zoom"), "80");
        // An emptied field means 100, and stays empty.
        user::type_into(preview().em_font, "");
        user::press(Qt::Key_Delete);
        user::press(Qt::Key_Return);
        // The field contributes nothing to the joined text, so 100 is the property alone.
        QCOMPARE(preview().em_font.text() + pages.property("datawindow.zoom"), "100");
        go_and_click(preview().cb_font_1);
        QCOMPARE(preview().em_font.text(), "95");
        // From 100 the button went down to 95, but at 50 it stays: field and property both read
        // 50.
        preview().em_font.set_text("50");
        go_and_click(preview().cb_font_1);
        QCOMPARE(preview().em_font.text() + pages.property("datawindow.zoom"), "5050");
    }

    void prints_the_chosen_pages() {
        const auto choose = [](const std::function<void(w_cm_print_setup&)>& work) {
            // ue_print_option returns when its dialog is closed, so the work is queued first and
            // runs while the dialog is open.
            host::run_later([work] {
                auto& dialog = *host::the<w_cm_print_setup>();
                work(dialog);
                go_and_click(dialog.uo_1);
                // Input that was refused keeps the dialog open even after the click on uo_1;
                // closing it here lets ue_print_option return.
                host::close(host::the<w_cm_print_setup>());
            });
            return preview().ue_print_option();
        };
        const auto printed = [this] {
            go_and_click(preview().uo_print);
            QFile pdf{file("printed.pdf")};
            // The line break in the pattern keeps the /Type /Pages entry of the PDF from being
            // counted as a page. -1 stands for a file that cannot be opened.
            return pdf.open(QIODevice::ReadOnly) ? pdf.readAll().count("/Type /Page\n") : -1;
        };
        QCOMPARE(choose([](auto& dialog) {
                     user::click(dialog.rb_range);
                     // The wide comma and dash of a Chinese keyboard are accepted and stored as
                     // plain ones.
                     user::type("1，3－4");
                     dialog.em_copy.set_focus();
                     user::press(Qt::Key_Up);
                 }),
                 1);
        QCOMPARE(preview().dw_print.property("datawindow.print.page.range"), "1,3-4");
        QCOMPARE(preview().dw_print.property("datawindow.print.copies"), "2");
        // Pages 1, 3 and 4; the second copy does not add pages to the file.
        QCOMPARE(printed(), 3);
        // An arrow key leads into the box, too.
        choose([](auto& dialog) {
            user::click(dialog.rb_curr);
            user::press(Qt::Key_Down);
            user::type("2-4");
        });
        QCOMPARE(preview().dw_print.property("datawindow.print.page.range"), "2-4");
        // Leaving through uo_2 gives 0 and keeps the range 2-4, so three pages are printed again.
        QCOMPARE(choose([](auto& dialog) { go_and_click(dialog.uo_2); }), 0);
        QCOMPARE(printed(), 3);
        go_and_click(preview().uo_next_page);
        // The current page is the 2 that the preview has just turned to.
        choose([](auto& dialog) { user::click(dialog.rb_curr); });
        QCOMPARE(preview().dw_print.property("datawindow.print.page.range"), "2");

        choose([](auto& dialog) {
            user::click(dialog.rb_range);
            user::type("1;3");
            user::press(Qt::Key_Return);
        });
        // The message counts characters from 1, so the semicolon in 1;3 is the second.
        QCOMPARE(messages_->take().value(0), "页码范围中第2位是非法字符，请修改!!!");

        choose([](auto& dialog) {
            user::click(dialog.rb_range);
            user::type("99");
            go_and_click(dialog.uo_1);
            // Checked inside the queued work, while the dialog is still open: after the complaint
            // the focus must be back in the box for the range.
            QVERIFY(host::the<w_cm_print_setup>() && dialog.sle_page_range.has_focus());
        });
        QVERIFY(messages_->take().value(0).startsWith("页码范围不正确"));

        const int all = preview().st_pages.text().section('/', 1).toInt();
        // With nothing touched the dialog stands for the whole report, even though the range
        // before was a single page.
        QCOMPARE(choose([](auto&) {}), 1);
        QCOMPARE(printed(), all);
        // Not done through choose, which would go on to click uo_1 in a dialog that Escape has
        // closed.
        host::run_later([] {
            host::the<w_cm_print_setup>()->em_copy.set_focus();
            user::press(Qt::Key_Escape);
        });
        QCOMPARE(preview().ue_print_option(), 0);
        preview().dw_print.reset();
        for (auto* button : {&preview().uo_last_page, &preview().uo_next_page, &preview().uo_first_page}) {
            go_and_click(*button);
            QCOMPARE(preview().st_pages.text(), "1/1");
        }
        choose([](auto& dialog) { user::click(dialog.rb_curr); });
        // A report without rows still counts as one page and prints as one.
        QCOMPARE(printed(), 1);
        QCOMPARE(messages_->take(), QStringList{});

        host::print_to_file("/nowhere/at/all.pdf");
        go_and_click(preview().uo_print);
        QCOMPARE(messages_->take(), QStringList{"打印机没有接受打印任务 ..."});
    }

    void scrolls_with_the_keys() {
        // No focus is set first: the keys must reach the pages as soon as the preview is open.
        user::press(Qt::Key_PageDown);
        QVERIFY(preview().dw_print.property("datawindow.verticalscrollposition").toInt() > 0);
    }

    void saves_and_opens_reports() {
        const auto save = [this](const char* name) {
            // The path is stored in the function, since the dialogs call it again after save has
            // returned. Opening uses the same path, so ue_open below reads the file named in the
            // last save.
            host::the_dialogs().save_file = host::the_dialogs().open_file = [path = file(name)](const auto&) {
                return host::dialogs::files{{path}};
            };
            return preview().ue_saveas();
        };
        QCOMPARE(save("members.psr"), 1);
        QVERIFY(messages_->take().value(0).endsWith("members.psr  保存成功！"));
        // A name without an extension makes the save fail with a message.
        QCOMPARE(save("members"), -1);
        QVERIFY(messages_->take().value(0).endsWith("时发生问题！"));
        // The file exists by now; this answer to the question makes the save end with -1 and
        // leaves the file to be opened below.
        messages_->answer({2});
        QCOMPARE(save("members.psr"), -1);

        // Emptied first, so that the 200 rows can only come from the file.
        preview().dw_print.reset();
        preview().ue_open();
        QCOMPARE(preview().dw_print.row_count(), 200);
        QCOMPARE(preview().dw_print.item_text(200, u"username"), "会员200");
    }

    void prints_the_ticked_columns() {
        host::open<w_print_ok>(rows());
        auto& dialog = *host::the<w_print_ok>();
        QCOMPARE(dialog.dw_col.row_count(), 2);
        QCOMPARE(dialog.dw_action.row_count(), 200);
        const auto visible = [&] { return dialog.dw_action.describe("id.visible id_t.visible username.visible"); };
        // The point lies on the tick in the row for id. One click hides the column and its
        // heading, a second brings both back.
        user::click(dialog.dw_col, 660, 120);
        QCOMPARE(visible(), "0\n0\n1");
        user::click(dialog.dw_col, 660, 120);
        QCOMPARE(visible(), "1\n1\n1");
        user::click(dialog.cb_pview);
        QCOMPARE(dialog.dw_action.property("datawindow.print.preview"), "yes");
        QCOMPARE(dialog.cb_pview.text(), "取消预览");
        host::close(host::the<w_print_ok>());
    }

    void nothing_to_preview() {
        gf_cm_dw_printpreview({});
        QCOMPARE(messages_->take(), QStringList{"指定的参数无效，是空的。"});
    }

private:
    QString file(const char* name) const { return folder_.filePath(name); }

    std::optional<message_recorder> messages_;
    QTemporaryDir folder_;
    QString syntax_;
};

// Supplies the main function that runs the private slots. The moc file is included because the
// Q_OBJECT class is declared in a source file, not in a header.
QTEST_MAIN(test_print_preview)
#include "test_print_preview.moc"
