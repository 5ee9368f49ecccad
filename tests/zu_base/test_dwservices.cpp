#include <QtTest>

#include "host/window/window.h"
#include "tests/support/message_recorder.h"
#include "tests/support/user.h"
#include "zu_base/dwservices/kdr_u_dw.h"

namespace {

const char* const list = R"(release 7; datawindow(color=16777215) header(height=88) detail(height=96)
    table(column=(type=char(20) name=phone dbname="phone")
      column=(type=long name=level dbname="level" values="zinc	1/yew	2/xenon	3/yarn	4")
      column=(type=long name=sort dbname="sort"))
    data("b",1,12, "a",3,12, "c",2,11, )
    text(band=header name=phone_t text="电话" x=9 y=8 width=390 height=72)
    text(band=header name=level_t text="级别" x=409 y=8 width=390 height=72)
    text(band=header name=hint_t text="提示" x=809 y=8 width=190 height=72)
    column(band=detail id=1 x=9 y=8 width=390 height=80 tabsequence=10)
    column(band=detail id=2 x=409 y=8 width=390 height=80 tabsequence=20 ddlb.allowedit=no)
    column(band=detail id=3 x=809 y=8 width=390 height=80 tabsequence=30 dddw.name="dw_sp_lei_ddw"
      dddw.displaycolumn="name" dddw.datacolumn="id"))";

class w_list : public host::window {
public:
    w_list() : window{{.width = 2000, .height = 1200}} {}
    kdr_u_dw dw{*this, {.x = 0, .y = 0, .width = 1300, .height = 800}};
};

}  // namespace

class test_dwservices : public QObject {
    Q_OBJECT

private slots:
    void init() {
        host::open<w_list>();
        dw_ = &host::the<w_list>()->dw;
        QCOMPARE(dw_->create(list), 1);
        auto& sorts = *dw_->child(u"sort");
        for (const auto& [id, name] : std::map<int, QString>{{11, "Apple"}, {12, "smart"}, {13, "O'Neill"}})
            sorts.set_items(sorts.insert_row(), {{u"id", id}, {u"name", name}});
        QVERIFY(QTest::qWaitForWindowExposed(host::the<w_list>()->widget()));
    }
    void cleanup() { host::close(host::the<w_list>()); }

    void header_clicks_sort() {
        const auto click = [this](int x, int y) {
            user::click(*dw_, x, y);
            QString order;
            for (long row = 1; row <= dw_->row_count(); ++row) order += dw_->item_text(row, u"phone");
            return order;
        };
        const int phone = 100, level = 500, hint = 900, nothing = 1250, header = 40;
        QCOMPARE(click(phone, 140), "bac");
        QCOMPARE(click(nothing, header), "bac");
        QCOMPARE(click(phone, header), "abc");
        QCOMPARE(click(phone, header), "cba");
        QCOMPARE(click(level, header), "acb");  // by the texts, not by their numbers
        QCOMPARE(click(hint, header), "acb");   // names no column
        QCOMPARE(click(phone, header), "abc");
        dw_->set_sort("");
        QCOMPARE(click(phone, header), "abc");

        QCOMPARE(dw_->of_setsort(true), 0);
        QCOMPARE(dw_->of_setsort(false), 1);
        QCOMPARE(dw_->of_setsort(false), 0);
        QCOMPARE(click(phone, header), "abc");
    }

    void clicks_select_rows() {
        const auto click = [this](int row, Qt::KeyboardModifiers keys = {}) {
            user::click(*dw_, 100, 40 + 96 * row, keys);
            QString selected;
            for (long at = dw_->selected_row(0); at > 0; at = dw_->selected_row(at)) selected += QString::number(at);
            return selected;
        };
        dw_->insert_row();
        QCOMPARE(click(2), "");
        QCOMPARE(dw_->of_setrowselect(true), 1);
        QCOMPARE(click(2), "2");
        QCOMPARE(click(3), "3");
        QCOMPARE(click(6), "3");

        auto& service = *dw_->inv_kdr_rowselect;
        QCOMPARE(service.of_setstyle(3), -1);
        QCOMPARE(service.of_setstyle(service.multiple), 1);
        QCOMPARE(click(1), "13");
        QCOMPARE(click(3), "1");
        QCOMPARE(dw_->row(), 3);

        service.of_setstyle(service.extended);
        QCOMPARE(click(2, Qt::ShiftModifier), "2");  // a range begins at a click without Shift
        QCOMPARE(click(3), "3");
        QCOMPARE(click(1, Qt::ShiftModifier), "123");
        QCOMPARE(click(4, Qt::ShiftModifier), "34");
        QCOMPARE(click(1, Qt::ControlModifier), "134");
        QCOMPARE(click(2, Qt::ControlModifier | Qt::ShiftModifier), "1234");

        // With the mouse buttons passed on too, pressing a selected row changes nothing until the release.
        click(1);
        dw_->select_row(0, true);
        service.kdr_lbuttondown();
        service.kdr_clicked(3);
        QCOMPARE(dw_->selected_row(0), 1);
        service.kdr_lbuttonup();
        QCOMPARE(dw_->selected_row(0), 3);
        service.kdr_rbuttondown(3);
        service.kdr_rbuttonup();
        QCOMPARE(service.of_invertselection(), 1);
        std::vector<long> rows;
        QCOMPARE(service.of_selectedcount(rows), 3);
        QCOMPARE(rows, (std::vector<long>{1, 2, 4}));
        service.of_setstyle(service.single);
        service.kdr_rowfocuschanged(2);  // as after an arrow key
        QCOMPARE(service.of_selectedcount(rows), 1);
        dw_->select_row(0, true);
        QCOMPARE(dw_->of_setrowselect(false), 1);
        QCOMPARE(click(2), "1234");
    }

    void scripts_select_rows() {
        dw_->insert_row();
        dw_->of_setrowselect(true);
        auto& service = *dw_->inv_kdr_rowselect;
        // The current row, and those selected.
        const auto selected = [&] {
            std::vector<long> rows;
            service.of_selectedcount(rows);
            QString text = QString::number(dw_->row()) + ':';
            for (const long row : rows) text += QString::number(row);
            return text;
        };
        service.of_rowselectmulti(2);
        service.of_rowselectext(4, true, false);
        QCOMPARE(selected(), "4:24");
        service.of_keybrowselectext(3, true, false);
        QCOMPARE(selected(), "3:24");
        service.of_keybrowselectext(3, true, true);
        QCOMPARE(selected(), "3:34");
        service.of_keybrowselectext(2, false, false);
        service.of_keybrowselectext(4, false, true);
        QCOMPARE(selected(), "4:234");
        service.of_rowselectsingle(1);
        QCOMPARE(selected(), "1:1");
        QCOMPARE(service.of_keybrowselectext(0, false, false), -1);
        QCOMPARE(kdr_n_cst_dwsrv_rowselection{}.of_rowselectsingle(1), -1);
    }

    void typing_finds_an_entry() {
        QCOMPARE(dw_->of_setdropdownsearch(true), 1);
        user::click(*dw_, 900, 140);
        user::type("S");  // replaces "smart": a shorter text is not completed
        QCOMPARE(dw_->edit_text(), "S");
        user::type("m");
        QCOMPARE(dw_->edit_text(), "smart");
        user::type("o");
        QCOMPARE(dw_->edit_text(), "smo");
        QCOMPARE(dw_->ii_ddsnotfound, 1);
        user::press(Qt::Key_A, Qt::ControlModifier);
        user::press(Qt::Key_Delete);
        user::type("o'");
        QCOMPARE(dw_->edit_text(), "O'Neill");
        QCOMPARE(dw_->ii_ddsnotfound, 0);
        QCOMPARE(dw_->accept_text(), 1);
        QCOMPARE(dw_->item_text(1, u"sort"), "13");

        user::click(*dw_, 500, 140);
        user::press(Qt::Key_Delete);
        user::type("Y");
        QCOMPARE(dw_->edit_text(), "yew");
        user::type("A");
        QCOMPARE(dw_->edit_text(), "yarn");
        user::press(Qt::Key_Tab);
        QCOMPARE(dw_->item_text(1, u"level"), "4");
    }

    void a_double_click_keeps_what_the_row_shows() {
        QCOMPARE(dw_->of_setdoubleclickedlist(true), 1);
        const auto& kept = dw_->inv_kdr_doubleclickedlist->istr_dbccolumns;
        user::double_click(*dw_, 100, 40);
        QVERIFY(kept.empty());
        user::double_click(*dw_, 100, 140 + 2 * 96);
        QString texts;
        for (const auto& [name, text] : kept) texts += name + "=" + text + " ";
        QCOMPARE(texts, "phone=c level=yew sort=Apple ");
    }

    void rows_are_striped_and_counted() {
        for (int i = 0; i < 54; ++i) dw_->insert_row();
        dw_->of_setrowcolor(7);
        dw_->of_setrowcolor(1);
        const auto colour = [&](int row) {
            return dw_->widget()->grab().toImage().pixelColor(268, 11 + 24 * row).rgb();
        };
        QCOMPARE(colour(1), qRgb(199, 227, 191));
        QCOMPARE(colour(2), qRgb(214, 235, 220));

        auto& window = *host::the<w_list>();
        dw_->scroll_to_row(1);
        dw_->kdr_displayrows(window);
        QCOMPARE(window.microhelp(), "当前行数 1 - 8    总行数 57");
        dw_->scroll_to_row(57);
        dw_->kdr_displayrows(window);
        QCOMPARE(window.microhelp(), "当前行数 50 - 57    总行数 57");
    }

    void services_know_their_list() {
        kdr_n_cst_dwsrv_sort service;
        QCOMPARE(service.of_setsort("phone A"), -1);
        QCOMPARE(service.of_setrequestor({}), -1);
        QCOMPARE(service.of_setrequestor(*dw_), 1);
        QCOMPARE(service.of_setsort("phone D"), 1);
        QCOMPARE(service.of_sort(), 1);
        QCOMPARE(dw_->item_text(1, u"phone"), "c");
        QCOMPARE(service.of_setcolumnnamesource(3), -1);

        message_recorder messages;
        messages.answer({2});
        QCOMPARE(service.of_messagebox("id", "标题", "内容", host::icon::question, host::buttons::yes_no, 1), 2);
        QCOMPARE(messages.shown().front().title + messages.shown().front().text, "标题内容");
    }

private:
    kdr_u_dw* dw_ = nullptr;
};

QTEST_MAIN(test_dwservices)
#include "test_dwservices.moc"
