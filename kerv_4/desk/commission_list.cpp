#include "kerv_4/desk/commission_list.h"

#include "kerv/globals.h"

commission_list::commission_list(host::container& parent, const host::design& placed, const char* dataobject)
    : kdr_u_dw{parent,
               host::design{.width = 1253, .height = 816, .visible = false, .border = false}.with(placed),
               {.dataobject = dataobject, .hscrollbar = false}} {
    constructor.extend([this] {
        set_transaction(sqlca2);
        set_property("datawindow.readonly", true);
    });
    clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name == "p_del")
            delete_row(row);
    });
}

void commission_list::clear() {
    reset();
    hide();
}

void commission_list::follow(const host::data_store& cart) {
    for (long row = row_count(); row > 0; --row)
        if (cart.find("product_id = " + item_text(row, u"product_id"), 1, cart.row_count()) < 1)
            delete_row(row);
}
