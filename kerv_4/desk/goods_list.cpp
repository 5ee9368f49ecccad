/*
 * Searches a list of goods by filtering it while text is typed, and hands the key of the chosen
 * goods to the page through the chosen event. Enter leads to take(), which also ends the search; a
 * double click raises the event directly. follow() has to be called before the search functions,
 * as they use the box that it stores.
 */
#include "kerv_4/desk/goods_list.h"

#include <QRegularExpression>

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/goods.h"
#include "kerv_4/business/member.h"
#include "kerv_4/pages/sheet_page.h"

goods_list::goods_list(host::container& parent, const host::design& placed, const host::data_design& own)
    : kdr_u_dw{parent, host::design{.border = false}.with(placed), own} {
    doubleclicked.extend([this](int, int, long row, const host::dwobject&) {
        if (row > 0)
            chosen(item_number(row, u"id"));
    });
    kdr_dwnprocessenter.extend([this] {
        take(row());
        return 1;
    });
}

void goods_list::follow(search_box& box, host::command_button& refresh, const char* none) {
    box_ = &box;
    none_ = none;
    box.lead_to(*this);
    box.ue_editchange.extend([this] {
        QString sought = host::contains_filter({"product_name", "bar_code"}, box_->text());
        // Scanners may send a UPC as an EAN, with a 0 in front.
        static const QRegularExpression zeros{"^0+([0-9]+)$"};
        // The text 00123 also matches a bar code that is exactly 123.
        if (const auto code = zeros.match(box_->text()); code.hasMatch())
            sought += " or bar_code=\"" + code.captured(1) + '"';
        set_filter(sought);
        forget_row();
        filter();
    });
    refresh.clicked.extend([this] {
        box_->set_text("");
        set_sort("");
        forget_row();
        read();
        dynamic_cast<sheet_page&>(this->parent()).go_on();
    });
}

void goods_list::end_vain_search() {
    if (row_count() == 0)
        box_->set_text("");
}

void goods_list::read() {
    retrieve_child(u"sort_id", {li_company_id});
    retrieve(li_company_id);
}

void goods_list::take_found() {
    if (box_->text().isEmpty())
        return;
    // An empty list may mean that the goods could not be read before, so they are read once more
    // before the search counts as vain.
    if (row_count() == 0)
        read();
    if (row_count() == 0)
        show_not_found(box_->text());
    else if (const long row = row_named(box_->text()))
        take(row);
    else
        set_focus();
}

long goods_list::row_named(const QString& text) const {
    for (long row = 1; row <= row_count(); ++row)
        if (item_text(row, u"bar_code").compare(text, Qt::CaseInsensitive) == 0)
            return row;
    // With one row left whose code is 6901234, typing 1234 gives 0 unless the name contains it, as
    // these digits are not the whole code. Text without digits takes the row.
    const QString sought = host::unspaced_number(text), digits = digits_of(sought);
    const bool is_part = !digits.isEmpty() && digits != digits_of(item_text(1, u"bar_code")) &&
                         !item_text(1, u"product_name").contains(sought);
    return row_count() == 1 && !is_part ? 1 : 0;
}

void goods_list::take(long row) {
    // The search text stays when the event doesn't return 1 for the goods. Without a search there
    // is nothing to empty, and the cursor stays in the list.
    if (row < 1 || !chosen(item_number(row, u"id")) || box_->text().isEmpty())
        return;
    box_->set_text("");
    dynamic_cast<sheet_page&>(parent()).go_on();
}

void goods_list::show_not_found(const QString& sought) {
    // A failed read is reported first: an empty list then says nothing about whether the goods
    // exist.
    if (sqlca.read_failed())
        return refuse("商品信息读取失败，请稍后重试 ...", *box_);
    if (sought.isEmpty() || !is_member_number(sought))
        return refuse(none_, *box_);
    const QString way = dynamic_cast<sheet_page&>(parent()).way_to_next_customer();
    refuse("这是会员的卡号或手机号，不是商品 ...\n" + (way.isEmpty() ? "请在会员搜索框里扫描或输入" : way), *box_);
}
