/*
 * Keeps the company's member levels: a name and a discount are typed above the list and stored as
 * a new level or as a change. begin sets the mode, and edited_ holds it: null means a new level,
 * otherwise it is the id being changed. save and remove end by reading the list again. Before a
 * changed entry is lost to editing another level or to a move in the list, the user is asked.
 */
#include "kerv_4/members/tabpage_level.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/member_records.h"
#include "kerv_4/settlement/read_number.h"

using host::decimal;

static constexpr const char* discards = "还有内容没有保存，确定放弃吗 !";

tabpage_level::tabpage_level(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    dw_level.constructor.extend([this] { dw_level.set_property("datawindow.readonly", true); });
    dw_level.clicked.extend([this](int, int, long row, const host::dwobject&) {
        // A click returns to entering a new level only while nothing would be lost by it.
        if (row > 0 && !unsaved())
            begin();
        sle_level.set_focus();
    });
    // The level that is being changed stays the current row, unless the changes are given up.
    dw_level.rowfocuschanging.extend([this] {
        // 0 lets the row change and 1 stops it. While a new level is entered, no row is bound to
        // the entries, so the list moves freely.
        if (edited_.is_null())
            return 0;
        if (user_keeps_entries(discards))
            return 1;
        begin();
        return 0;
    });
    sle_level.on_enter([] { host::press_tab(); });
    // Enter goes through the button's own event, so both ways of saving stay the same.
    em_level_zk.on_enter([this] { cb_add.clicked(); });
    em_level_zk.let_enter_hurry();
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

bool tabpage_level::unsaved() const {
    return sle_level.text() != name_ || em_level_zk.text() != discount_;
}

void tabpage_level::begin(const decimal& id, const QString& name, const QString& discount) {
    edited_ = id;
    cb_add.set_text(id.is_null() ? "添加" : "保存");
    sle_level.set_text(name);
    em_level_zk.set_text(discount);
    // Read back from the controls, not taken from the arguments: a control may show a text
    // differently, and unsaved would then report a change nobody made.
    name_ = sle_level.text();
    discount_ = em_level_zk.text();
}

void tabpage_level::clear() {
    // Comes before the reading: with edited_ null, row changes in the list raise no question.
    begin();
    dw_level.retrieve(li_company_id);
    go_on();
}

void tabpage_level::edit() {
    const long row = dw_level.chosen_row("会员等级");
    if (row < 1 || user_keeps_entries(discards))
        return;
    begin(dw_level.item_number(row, u"id"), dw_level.item_text(row, u"member_level"),
          dw_level.item_text(row, u"member_discount"));
    go_on();
}

void tabpage_level::save() {
    const QString name = sle_level.text();
    if (name.isEmpty())
        return refuse("请填写会员等级 ...", sle_level);
    const auto typed = read_number(em_level_zk);
    if (!typed)
        return;
    if (*typed != typed->round(0))
        return refuse("折扣请填写整数，例如9.5折填写95 ...", em_level_zk);
    if (*typed > 100)  // a scanned code, maybe
        return refuse("折扣请填写1到100 ...", em_level_zk);
    if (!confirm_percent(em_level_zk, *typed, QString{"会员只付原价的 %1%"}.arg(typed->to_text())))
        return;
    // An entry of 0 is stored as 100, the full price; 95 stays 95.
    const auto discount = *typed > 0 ? *typed : decimal{100};
    // Compares the texts, but passes on the value. If only the discount of a level goes from 95 to
    // 90, change_level gets an empty name and 90.
    const auto changed = [](const QString& before, const QString& shown, const host::value& entered) {
        return shown == before ? host::value{} : entered;
    };
    // Holds the id of the added or changed level, or nothing after a failure, when the entries
    // stay for another try. Being a copy, it survives clear, which resets edited_.
    const auto id =
        edited_.is_null() ? add_level(name, discount)
        : change_level(edited_, changed(name_, name, name), changed(discount_, em_level_zk.text(), discount))
            ? std::optional{edited_}
            : std::nullopt;
    if (!id)
        return;
    clear();
    // The saved level becomes the current row: a mistake in it can be mended at once.
    if (const long row = dw_level.find("id = " + id->to_text(), 1, dw_level.row_count()); row > 0)
        dw_level.scroll_to_row(row);
}

void tabpage_level::remove() {
    const long row = dw_level.chosen_row("会员等级");
    if (row < 1)
        return;
    const auto id = dw_level.item_number(row, u"id");
    const QString name = dw_level.item_text(row, u"member_level");
    long long members = 0;
    // A level that members still have is not deleted, and a failed count stops the deletion as
    // well.
    if (!sqlca.select_into("SELECT COUNT(*) FROM store.kt_member WHERE company_id = ? AND level_id = ?",
                           {li_company_id, id}, members))
        return void(host::message_box("提示：", "删除失败 ..."));
    if (members > 0)
        return void(host::message_box("提示：", QString{"该等级存在 %1 位会员,不能删除 ..."}.arg(members)));
    // The second button, No, is the default. delete_level runs only after the answer 1, Yes.
    if (host::message_box("提示：", "确定删除会员等级 【" + name + "】吗 ?", host::icon::question,
                          host::buttons::yes_no, 2) != 1 ||
        !delete_level(id))
        return;
    // Entries for another level survive the deletion. Those for the deleted level are dropped, as
    // there is nothing left to change.
    if (!unsaved() || id == edited_)
        begin();
    dw_level.retrieve(li_company_id);
}
