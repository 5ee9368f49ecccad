/*
 * Keeps the list of members and narrows it without reading it again: the search box and the level
 * box both end in show_asked, which builds one filter from the two. Adding and editing happen in
 * another window; the hook set in the constructor takes the id of a saved member and leads the
 * list to him. Each read notes booking::stored_count, and come_back reads again only when that
 * count has moved since.
 */
#include "kerv_4/members/tabpage_member.h"

#include "host/datawindow/syntax.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/member_records.h"
#include "kerv_4/pages/w_member_add.h"

using host::decimal;

tabpage_member::tabpage_member(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    dw_member.constructor.extend([this] {
        dw_member.set_property("datawindow.readonly", true);
        // The level box is filled whenever the rows of this child list have arrived, so read()
        // sets it off through retrieve_child and need not call it.
        dw_member.child(u"level_id")->retrieveend.extend([this] { offer_levels(); });
    });
    // The hook holds a reference to the page that is tested at each call, and does nothing when
    // there is no page behind it.
    when_member_saved = [list = host::ref{*this}](const decimal& id) {
        if (list)
            list->show_saved(id);
    };
    dw_member.doubleclicked.extend([this] { edit(); });
    dw_member.kdr_dwnprocessenter.extend([this] {
        edit();
        return 1;
    });
    ddlb_level.selectionchanged.extend([this] {
        dw_member.forget_row();
        show_asked();
    });
    // A level can be typed in part: with an entry "3-VIP", "vip" becomes "3-VIP", and text that
    // fits no entry becomes the one for all levels. show_asked relies on this, as it takes the id
    // from the front of the text.
    ddlb_level.modified.extend([this] {
        ddlb_level.set_text(level_called(ddlb_level.text()));
        // A click on a button may have ended the entry: it means the member who is current before the filter.
        dw_member.choose_row();
        show_asked();
        dw_member.set_focus();
    });
    sle_member.lead_to(dw_member);
    sle_member.ue_editchange.extend([this] {
        dw_member.forget_row();
        show_asked();
    });

    sle_member.on_enter([this] { cb_member_find.clicked(); });
    // The list was filtered with each key already.
    cb_member_find.clicked.extend([this] {
        // The focus goes to the list only when there is something to choose and something was
        // asked for. The cast gives both branches the common type that the conditional needs.
        turn_to(dw_member.row_count() > 0 && !sle_member.text().isEmpty() ? static_cast<host::control&>(dw_member)
                                                                          : sle_member);
    });
    cb_new_member.clicked.extend([] { host::open<w_member_add>(); });
    cb_edit_member.clicked.extend([this] { edit(); });
    cb_del_member.clicked.extend([this] { remove(); });
}

// The list and its frame start at the same x and get the same width, so their right edges stay in
// line. A window 4515 wide gives 3895.
void tabpage_member::fit_height(int height) {
    const int width = parent().holding_window().width() - 620;
    dw_member.set_size(width, height - 300);
    rr_member.set_width(width);
}

void tabpage_member::clear() {
    sle_member.set_text("");
    ddlb_level.set_text(every_level);
    dw_member.forget_row();
    show_asked();
    read();
    dw_member.set_focus();
}

bool tabpage_member::read() {
    // Noted before the reading starts: whatever is stored while it runs makes the counts differ,
    // and come_back reads again.
    read_at_ = booking::stored_count;
    dw_member.retrieve_child(u"level_id", {li_company_id});
    return dw_member.retrieve(li_company_id, li_store_id) >= 0;
}

void tabpage_member::show_saved(const decimal& id) {
    if (!read())
        return;
    // Looks the row up anew at each use, because show_asked changes which rows are in the list and
    // where they stand.
    const auto row = [&] { return dw_member.find("id = " + id.to_text(), 1, dw_member.row_count()); };
    // The member was read but may be hidden by the filter, so both conditions are dropped before
    // he is looked for again. If he still isn't there, the list doesn't scroll.
    if (row() < 1) {
        sle_member.set_text("");
        ddlb_level.set_text(every_level);
        show_asked();
    }
    if (row() > 0)
        dw_member.scroll_to_row(row());
}

void tabpage_member::come_back() {
    if (read_at_ != booking::stored_count)
        read();
}

void tabpage_member::offer_levels() {
    // reset() empties the box, so the chosen text is kept here and put back at the end; otherwise
    // each reading would lose the level that the list is filtered by.
    const QString chosen = ddlb_level.text();
    ddlb_level.reset();
    for (const char* always : {every_level, "0-未分等级"}) ddlb_level.add_item(always);
    const auto& levels = *dw_member.child(u"level_id");
    for (long row = 1; row <= levels.row_count(); ++row)
        if (const QString id = levels.item_text(row, u"id"); id != "0")
            ddlb_level.add_item(id + "-" + levels.item_text(row, u"member_level"));
    ddlb_level.set_text(chosen);
}

// An entry equal to the text wins at once. Otherwise the loop, which runs from the last entry to
// the first, ends with the topmost one that contains the text, in upper or lower case.
QString tabpage_member::level_called(const QString& text) const {
    QString found = every_level;
    for (int i = ddlb_level.total_items(); i > 0; --i) {
        const QString level = ddlb_level.item(i);
        if (level == text)
            return level;
        if (!text.isEmpty() && level.contains(text, Qt::CaseInsensitive))
            found = level;
    }
    return found;
}

void tabpage_member::show_asked() {
    QStringList filters;
    if (const QString text = sle_member.text(); !text.isEmpty())
        filters += "(" + host::contains_filter({"username", "phone", "plate_number", "card_number"}, text) + ")";
    // "3-VIP" gives "level_id=3". With all levels and an empty search box no condition is left,
    // and the empty filter shows every member that was read.
    if (const QString chosen = ddlb_level.text(); chosen != every_level)
        filters += "level_id=" + host::number(chosen.section('-', 0, 0)).to_text();
    dw_member.set_filter(filters.join(" and "));
    dw_member.filter();
}

void tabpage_member::edit() {
    if (const long row = dw_member.chosen_row("会员"); row > 0)
        host::open<w_member_add>(dw_member.item_number(row, u"id"));
}

void tabpage_member::remove() {
    const long row = dw_member.chosen_row("会员");
    if (row < 1)
        return;
    // The member may have paid in elsewhere since the list was read.
    const auto whose = f_member(dw_member.item_number(row, u"id"));
    if (!whose)
        return show_member_read_failed();
    // Both texts are taken before the row goes: the closing message still needs the name.
    const QString name = dw_member.item_text(row, u"username"), money = host::format(whose->stay_money, u"#,##0.00");
    if (host::message_box("提示",
                          "确定删除会员 【" + name + "】吗 ?  " +
                              (whose->stay_money == 0 ? "" : "\r\n\r\n该会员的余额还有 " + money + " 元。") +
                              "\r\n\r\n1、会员删除后无法再次恢复。\r\n\r\n2、会员删除后无法接收微信消息推送。",
                          host::icon::question, host::buttons::yes_no, 2) != 1 ||
        !delete_member(whose->id))
        return;
    dw_member.delete_row(row);
    host::message_box("提示：", "会员 【" + name + "】已删除 ...");
}
