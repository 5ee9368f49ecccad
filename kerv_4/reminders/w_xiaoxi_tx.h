#pragma once

#include "host/window/tab.h"
#include "kerv_4/reminders/reminder.h"
#include "zu_base/dwservices/kdr_u_dw.h"
#include "zu_base/resize/w_autosize_other.h"

/// The message centre: the lists behind the tiles of the home page.
class w_xiaoxi_tx : public w_autosize_other {
public:
    /// Opens on the list of a reminder.
    explicit w_xiaoxi_tx(const QString& reminder_name);

    /// The list of a reminder. It is read again each time its page comes up.
    class page : public host::tab_page {
    public:
        page(host::tab& parent, const reminder& reminder);
        void read();

        kdr_u_dw list;

    private:
        host::static_text frame_;
        const char* name_;
    };

    // clang-format off
    host::command_button cb_exit{*this, {.x = 2670, .y = 1576, .width = 347, .height = 112, .text = "退出", .taborder = 20, .textsize = 10}};
    host::tab            tab_1  {*this, {.x = 5, .y = 0, .width = 3081, .height = 1516, .taborder = 10, .textsize = 10, .backcolor = host::white}};
    // clang-format on

private:
    std::vector<std::unique_ptr<page>> pages_;
};
