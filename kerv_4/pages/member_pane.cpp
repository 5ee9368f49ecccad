#include "kerv_4/pages/member_pane.h"

member_pane::member_pane(host::container& parent, const host::design& placed)
    : kdr_u_dw{parent,
               host::design{.visible = false, .enabled = false, .border = false}.with(placed),
               {.dataobject = "dw_member_brow", .hscrollbar = false, .vscrollbar = false}} {}

bool member_pane::show_member(const host::decimal& id) {
    show();
    return retrieve(id) > 0;
}

host::decimal member_pane::member_id() const {
    return row() > 0 ? item_number(row(), u"id") : 0;
}
