#include "kerv_4/desk/goods_list.h"

#include "kerv/globals.h"

goods_list::goods_list(host::container& parent, const host::design& placed, const host::data_design& own)
    : kdr_u_dw{parent, host::design{.border = false}.with(placed), own} {
    const auto choose = [this](long row) {
        if (row > 0)
            chosen(item_number(row, u"id"));
    };
    doubleclicked.extend([choose](int, int, long row, const host::dwobject&) { choose(row); });
    kdr_dwnprocessenter.extend([this, choose] {
        choose(row());
        return 1;
    });
}

void goods_list::follow(search_box& box) {
    box_ = &box;
    box.ue_editchange.extend([this, &box] {
        set_filter(host::contains_filter({"product_name", "bar_code"}, box.text()));
        forget_row();
        filter();
    });
}

void goods_list::end_vain_search() {
    if (row_count() == 0)
        box_->set_text("");
}

/// All that lists of goods show, as the server has it now, in a few bytes; nothing when it can't be read.
static QString fingerprint() {
    QString goods;
    sqlca.select_into(
        "SELECT CONCAT_WS(' ', COUNT(*), SUM(CRC32(CONCAT_WS(CHAR(9), p.id, p.product_name, p.bar_code, "
        "p.product_type, p.retail_price, p.member_price, p.is_convert, p.convert_point, p.sort, s.id, s.name)))) "
        "FROM store2.kt_product p "
        "LEFT JOIN store2.kt_product_sort s ON s.id = p.sort_id AND s.company_id = p.company_id "
        "AND s.deletetime IS NULL WHERE p.company_id = ? AND p.deletetime IS NULL",
        {li_company_id}, goods);
    return goods;
}

void goods_list::read() {
    read_.clear();
    forget_row();
    keep_up();
}

bool goods_list::keep_up() {
    const auto now = fingerprint();
    const bool known = !read_.isEmpty() && !unread();
    if (known && (now.isEmpty() || now == read_))
        return !now.isEmpty();
    read_ = now;
    retrieve_child(u"sort_id", {li_company_id});
    return retrieve(li_company_id) >= 0;
}

std::optional<bool> goods_list::take_found() {
    if (row_count() == 0 && !keep_up())
        return {};
    if (row_count() == 1)
        chosen(item_number(1, u"id"));
    else if (row_count() > 1)
        set_focus();
    return row_count() > 0;
}
