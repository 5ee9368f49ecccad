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
