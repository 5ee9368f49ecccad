/*
 * Checks and stores a note on a member, and lists the notes that member already has. Typing
 * updates the length shown, and choosing a member reads the list. confirm stores the note and then
 * clears the page for the next one.
 */
#include "kerv_4/members/tabpage_gj.h"

#include "host/window/application.h"
#include "host/window/window.h"
#include "kerv/globals.h"
#include "kerv_4/business/member_records.h"

tabpage_gj::tabpage_gj(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    dw_gjjl.constructor.replace([this] {
        dw_gjjl.set_transaction(sqlca2);
        dw_gjjl.set_property("datawindow.readonly", true);
    });
    mle_gj.ue_editchange.extend([this] { st_gj.set_text(QString::number(mle_gj.text().size()) + "/255 字"); });
    cb_gj_sk.clicked.extend([this] { confirm(); });
}

void tabpage_gj::fit_height(int height) {
    r_gj_kj.set_height(height - 540);
    rr_gj.set_y(height - 305);
    cb_gj_sk.set_y(height - 245);
    dw_gjjl.set_size(parent().holding_window().width() - 2719, height - 300);
}

void tabpage_gj::clear() {
    customer.clear();
    mle_gj.set_text("");
    go_on();
}

void tabpage_gj::list_notes() {
    dw_gjjl.retrieve(li_company_id, customer.served().value().id);
    go_on();
}

void tabpage_gj::confirm() {
    if (mle_gj.text().trimmed().isEmpty())
        return refuse("请填写跟进内容 ...", mle_gj);
    // Outer spaces count here, unlike in the check above, so the limit agrees with the length that
    // st_gj shows.
    if (mle_gj.text().size() > 255)
        return refuse("跟进记录内容超过255个字，请删减部份内容...", mle_gj);
    if (!customer.served())
        return customer.ask_for("请选择对应的会员信息...");
    // If the member can't be read or the note isn't stored, the page keeps the text for another
    // try.
    const auto about = customer.read_again();
    if (!about || !note_down(*about, mle_gj.text()))
        return;
    clear();
    host::message_box("提示：", "跟进记录保存成功 ...");
}
