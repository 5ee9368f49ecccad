/*
 * Builds one tab page for each reminder and fills a page's list only when that page is selected.
 * Creating a page sets its data object and sort order; read() then fetches the rows with arguments
 * computed at that moment.
 */
#include "kerv_4/reminders/w_xiaoxi_tx.h"

#include "kerv/globals.h"

w_xiaoxi_tx::page::page(host::tab& parent, const reminder& reminder)
    : tab_page{parent,
               {.x = 18, .y = 100, .width = 3045, .height = 1400, .text = reminder.caption, .backcolor = host::white}},
      list{*this,
           {.x = 46, .y = 64, .width = 2953, .height = 1296, .taborder = 10, .border = false},
           {.dataobject = reminder.dataobject}},
      frame_{*this,
             {.x = 23,
              .y = 40,
              .width = 2994,
              .height = 1344,
              .backcolor = host::white,
              .border = true,
              .bordercolor = host::rgb(192, 192, 192)}},
      name_{reminder.name} {
    // `order` and name_ are plain pointers to string literals, so they stay valid after the
    // reminders they came from are gone.
    list.constructor.extend([this, order = reminder.order] {
        list.set_property("datawindow.readonly", true);
        list.set_sort(order);
    });
}

void w_xiaoxi_tx::page::read() {
    // Asks reminders() again, so that the day and the limits are current even when the window has
    // stayed open past midnight.
    for (const auto& reminder : reminders())
        if (reminder.name == QLatin1String{name_})
            list.retrieve_with(reminder.arguments);
    list.set_focus();
}

w_xiaoxi_tx::w_xiaoxi_tx(const QString& reminder_name)
    : w_autosize_other{{.width = 3090,
                        .height = 1832,
                        .title = "消息中心",
                        .windowtype = host::window_type::response,
                        .controlmenu = false,
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}} {
    for (const auto& reminder : reminders()) {
        pages_.push_back(std::make_unique<page>(tab_1, reminder));
        // A name that matches no reminder leaves the tab's own selection as it is.
        if (reminder_name == reminder.name)
            tab_1.select_tab(*pages_.back());  // before any page is read
    }
    tab_1.selectionchanged.extend([this] { static_cast<page*>(tab_1.selected_page())->read(); });
    cb_exit.clicked.extend([this] { host::close(*this); });
}
