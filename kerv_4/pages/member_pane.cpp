/*
 * Reads one member into a disabled pane, which shows him but takes no input, and hands the same
 * row to the caller as a member.
 */
#include "kerv_4/pages/member_pane.h"

member_pane::member_pane(host::container& parent, const host::design& placed)
    : kdr_u_dw{parent,
               host::design{.visible = false, .enabled = false, .border = false}.with(placed),
               {.dataobject = "dw_member_brow", .hscrollbar = false, .vscrollbar = false}} {}

std::optional<member> member_pane::read(const host::decimal& id) {
    // Covers a failure as well as an unknown id, so row 1 exists below.
    if (retrieve(id) < 1)
        return {};
    return member{.id = item_number(1, u"id"),
                  .sex = item_number(1, u"sex"),
                  .level_id = item_number(1, u"level_id"),
                  .stay_money = item_number(1, u"stay_money"),
                  .stay_score = item_number(1, u"stay_score"),
                  .deleted = static_cast<int>(item_number(1, u"deleted").to_integer())};
}

// Writes into row 1, so a member must have been read before.
void member_pane::show_figures(const member& now) {
    set_items(1, {{u"stay_money", now.stay_money}, {u"stay_score", now.stay_score}});
}
