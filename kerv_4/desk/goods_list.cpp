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
    box.ue_editchange.extend([this, &box] {
        set_filter(host::contains_filter({"product_name", "bar_code"}, box.text()));
        filter();
        scroll_to_row(1);
    });
}

void goods_list::read() {
    retrieve_child(u"sort_id", {li_company_id});
    retrieve(li_company_id);
}

bool goods_list::take_found() {
    if (unread())
        retrieve_again();
    if (row_count() == 1)
        chosen(item_number(1, u"id"));
    else if (row_count() > 1)
        set_focus();
    return row_count() > 0;
}
