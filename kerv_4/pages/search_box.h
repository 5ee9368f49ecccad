#pragma once

#include "host/datawindow/data_window.h"
#include "host/window/application.h"
#include "host/window/controls.h"

/// The search box of a page. Enter and a click select its text, so that the next search replaces it.
class search_box : public host::single_line_edit {
public:
    search_box(host::container& parent, const host::design& placed, const QString& hint)
        : single_line_edit{parent,
                           host::design{.x = 187,
                                        .y = 60,
                                        .width = 965,
                                        .height = 84,
                                        .textsize = 10,
                                        .backcolor = host::white,
                                        .border = false}
                               .with(placed),
                           {.hint = hint}} {
        select_on_click();
        getfocus.extend([this] { select_text(1, 99); });
        ue_editchange.extend([this] { show_tip(""); });
    }

    /// Shows that no member was found: an empty list alone looks as if nothing had happened.
    void show_not_found() { show_tip("没有找到会员"); }

    /// The list that shows what was found: the arrow keys lead there.
    void lead_to(host::data_window& found) {
        ue_keydown.extend([&found] {
            if ((host::key_down(host::arrow_down) || host::key_down(host::arrow_up)) && found.row_count() > 0)
                found.set_focus();
        });
    }
};
