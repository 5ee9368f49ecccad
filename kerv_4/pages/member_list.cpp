/*
 * Fills a list that starts out hidden with the members who fit a search; the caller shows it when
 * there are rows, and Escape empties it and gives the focus back to the search box.
 */
#include "kerv_4/pages/member_list.h"

#include "host/value/text.h"
#include "kerv/globals.h"

member_list::member_list(host::container& parent, const host::design& placed)
    : kdr_u_dw{parent,
               host::design{.visible = false, .borderstyle = host::border_style::shadow}.with(placed),
               {.dataobject = "dw_member_find", .hscrollbar = false}} {}

// Finding nobody is a success with 0 rows; only a negative result counts as a failure.
bool member_list::search(const QString& text) {
    forget_row();
    set_filter(host::contains_filter({"username", "phone", "plate_number", "card_number"}, text));
    // The SELECT finds some more members than the filter, but keeps nearly all others from being sent.
    return retrieve(li_company_id, host::unspaced_number(text)) >= 0;
}

void member_list::close() {
    reset();
    hide();
}

void member_list::belong_to(search_box& box) {
    box.lead_to(*this);
    kdr_dwnkey.extend([this, &box](int key, unsigned long) {
        if (key != host::key_escape)
            return 0;
        close();
        box.set_focus();
        return 1;
    });
}
