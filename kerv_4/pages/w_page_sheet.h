#pragma once

#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_4/pages/sheet_page.h"

/// A sheet of pages under one header: the picture and the name of the page, and a link that makes the page ready again.
class w_page_sheet : public w_taskbar_sheet {
public:
    /// Shows one of the pages, ready for the next customer.
    void show_page(const sheet_page& page) { tab().select_tab(page); }

    // clang-format off
    host::static_text st_new     {*this, {.x = 2254, .y = 124, .width = 315, .height = 76, .textsize = 10, .weight = 700, .textcolor = host::rgb(0, 0, 255), .backcolor = host::white, .pointer = "HyperLink!"}};
    host::static_text st_win_name{*this, {.x = 1102, .y = 124, .width = 507, .height = 76, .textsize = 12, .weight = 700, .textcolor = host::rgb(192, 192, 192), .backcolor = host::white, .alignment = host::align::center}};
    host::picture     p_logo     {*this, {.x = 110, .y = 32, .width = 229, .height = 176}};
    // clang-format on

protected:
    /// `renew` is the text of the link.
    w_page_sheet(const QString& title, const QString& renew);

    struct page_tab : host::tab {
        page_tab(w_page_sheet& sheet)
            : tab{sheet,
                  {.x = 37,
                   .y = 252,
                   .width = 6149,
                   .height = 2036,
                   .taborder = 10,
                   .textsize = 10,
                   .backcolor = host::white},
                  {.boldselectedtext = true, .tabposition = host::tab_side::left}} {
            selectionchanging.extend([this] { return shown().user_keeps_entries(); });
            selectionchanged.extend([&sheet] { sheet.page_changed(); });
        }
        sheet_page& shown() const { return static_cast<sheet_page&>(*selected_page()); }
    };
    virtual page_tab& tab() = 0;

private:
    /// Shows name and picture of the page that was selected, by a click or by a script, and makes it ready.
    void page_changed();
};
