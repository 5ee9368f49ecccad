/*
 * Lists the waiting orders of a store and puts the chosen one on the sale page. A radio button
 * reads the list again through list(), while typing only changes the filter over rows already
 * read; both use show_asked(), which builds one filter from the buttons and the search box.
 * Resuming shows the sale page first and comes back here when the order can't be opened.
 */
#include "kerv_4/desk/tabpage_gdlb.h"

#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/desk/w_index_syqt.h"

tabpage_gdlb::tabpage_gdlb(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    dw_gd_01.constructor.extend([this] { dw_gd_01.set_transaction(sqlca2); });
    for (auto* customers : {&rb_all, &rb_sk_zt, &rb_hy_zt}) customers->clicked.extend([this] { list(); });
    sle_gd_member.on_enter([this] { cb_gd_member_find.clicked(); });
    sle_gd_member.lead_to(dw_gd_01);
    sle_gd_member.ue_editchange.extend([this] {
        dw_gd_01.forget_row();
        show_asked();
    });
    // Each edit filters at once, so a click only has to deal with an empty box.
    cb_gd_member_find.clicked.extend([this] {
        if (sle_gd_member.text().isEmpty())
            sle_gd_member.set_focus();
    });
    cb_gd_sk.clicked.extend([this] { resume(); });
}

void tabpage_gdlb::clear() {
    // Checked before list() runs, which reads the buttons to set the filter and enable the search.
    rb_all.set_checked(true);
    sle_gd_member.set_text("");
    list();
    go_on();
}

void tabpage_gdlb::come_back() {
    dw_gd_01.retrieve_again();
}

void tabpage_gdlb::fit_height(int height) {
    dw_gd_01.set_height(height - 540);
    rr_gd.set_y(height - 305);
    cb_gd_sk.set_y(height - 240);
}

void tabpage_gdlb::list() {
    for (host::control* part : std::initializer_list<host::control*>{&sle_gd_member, &cb_gd_member_find})
        part->set_enabled(!rb_sk_zt.checked());
    // Text left in the disabled box would stay part of the filter and hide walk-in orders that
    // don't match it.
    if (rb_sk_zt.checked())
        sle_gd_member.set_text("");
    show_asked();
    dw_gd_01.retrieve(li_company_id, li_store_id);
}

void tabpage_gdlb::show_asked() {
    QStringList filters;
    if (!rb_all.checked())
        filters += rb_sk_zt.checked() ? "member_id = 0" : "member_id > 0";
    // The parentheses keep the search in name and phone together as one condition when it is
    // joined to "member_id > 0" by "and".
    if (const QString text = sle_gd_member.text(); !text.isEmpty())
        filters += "(" + host::contains_filter({"username", "phone"}, text) + ")";
    dw_gd_01.set_filter(filters.join(" and "));
    dw_gd_01.filter();
}

void tabpage_gdlb::resume() {
    const long row = dw_gd_01.chosen_row("挂单");
    if (row < 1)
        return;
    const suspended_order order{dw_gd_01.item_number(row, u"id"), dw_gd_01.item_text(row, u"order_number")};
    auto& desk = *host::the<w_index_syqt>();
    auto& sale = desk.tab_1.tabpage_syjz;
    desk.show_page(sale);
    if (sale.resume(order)) {
        dw_gd_01.forget_row();
        return sale.cb_jz.set_focus();
    }
    desk.show_page(*this);
    if (dw_gd_01.read_failed())
        return;  // the list shows the error itself
    // An order that is still listed waits, so only reading it failed; one that is gone was settled
    // or deleted elsewhere.
    const bool waits = dw_gd_01.find("id = " + order.id.to_text(), 1, dw_gd_01.row_count()) > 0;
    host::message_box("提示：",
                      waits ? "挂单资料读取失败，请稍后重试 ..." : "该挂单已在别处结算或删除，列表已刷新 ...");
}
