#include "kerv_4/members/tabpage_level.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/member_records.h"

using host::decimal;

tabpage_level::tabpage_level(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    dw_level.constructor.extend([this] { dw_level.set_property("datawindow.readonly", true); });
    dw_level.clicked.extend([this] {
        begin();
        sle_level.set_focus();
    });
    cb_edit.clicked.extend([this] { edit(); });
    cb_add.clicked.extend([this] { save(); });
    cb_del.clicked.extend([this] { remove(); });
}

void tabpage_level::fit_height(int height) {
    r_level.set_height(height - 540);
    dw_level.set_height(height - 570);
    rr_level.set_y(height - 305);
    for (auto* button : {&cb_del, &cb_edit}) button->set_y(height - 245);
}

QString tabpage_level::held(QStringView column) const {
    return editing_ ? dw_level.item_text(dw_level.row(), column) : QString{};
}

bool tabpage_level::unsaved() const {
    return sle_level.text() != held(u"member_level") || em_level_zk.text() != held(u"member_discount");
}

void tabpage_level::begin() {
    editing_ = false;
    cb_add.set_text("添加");
    sle_level.set_text("");
    em_level_zk.set_text("");
}

void tabpage_level::clear() {
    begin();
    dw_level.retrieve(li_company_id);
    dw_level.set_focus();
}

void tabpage_level::edit() {
    if (dw_level.row_count() == 0)
        return;
    editing_ = true;
    cb_add.set_text("保存");
    sle_level.set_text(dw_level.item_text(dw_level.row(), u"member_level"));
    em_level_zk.set_text(dw_level.item_text(dw_level.row(), u"member_discount"));
    sle_level.set_focus();
}

void tabpage_level::save() {
    const QString name = sle_level.text();
    if (name.isEmpty()) {
        host::message_box("提示：", "请填写会员等级 ...");
        return sle_level.set_focus();
    }
    auto discount = host::number(em_level_zk.text());
    if (discount <= 0 || discount > 100)
        discount = 100;
    const auto changed = [&](QStringView column, const QString& shown, const host::value& entered) {
        return shown == held(column) ? host::value{} : entered;
    };
    if (editing_ ? change_level(dw_level.item_number(dw_level.row(), u"id"), changed(u"member_level", name, name),
                                changed(u"member_discount", em_level_zk.text(), discount))
                 : add_level(name, discount))
        clear();
}

void tabpage_level::remove() {
    if (dw_level.row_count() == 0)
        return;
    const auto id = dw_level.item_number(dw_level.row(), u"id");
    long long members = 0;
    if (!sqlca.select_into("SELECT COUNT(*) FROM store.kt_member WHERE company_id = ? AND level_id = ?",
                           {li_company_id, id}, members))
        return void(host::message_box("提示：", "删除失败 ..."));
    if (members > 0)
        return void(host::message_box("提示：", QString{"该等级存在 %1 位会员,不能删除 ..."}.arg(members)));
    if (delete_level(id))
        clear();
}
