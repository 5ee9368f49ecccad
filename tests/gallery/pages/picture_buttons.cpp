/*
 * Shows picture buttons in three settings: as commands, as switches that stay down, and in a
 * response window. A button takes two designs, one for its place on the page and one for its
 * picture and caption. The switches know nothing of each other; the page joins them into a group
 * through their clicked events.
 */
#include "tests/gallery/gallery.h"
#include "zu_base/picture_buttons/zub_picture_command_button_cancel.h"
#include "zu_base/picture_buttons/zub_picture_command_button_ok.h"
#include "zu_base/picture_buttons/zub_picture_status_button.h"
#include "zu_base/picture_buttons/zub_response.h"

namespace {

// Gives the small buttons a common size and an empty caption, so they differ in the picture alone.
// Fields that are not named keep their defaults.
zub_picture_design tool(const QString& picture) {
    return {.buttontext = "", .normalpicturename = picture, .buttonwidth = 24, .buttonheight = 23};
}

struct command_button : gallery::page {
    using page::page;
    zub_picture_command_button uo_1{*this, {.x = 90, .y = 80, .taborder = 10}, tool("VCRFirst!")};
    zub_picture_command_button uo_2{*this, {.x = 220, .y = 80, .taborder = 20}, tool("print!")};
    zub_picture_command_button uo_3{
        *this,
        {.x = 90, .y = 240, .taborder = 30},
        {.buttontext = "打印", .tooltip = "打印当前页", .normalpicturename = "print!", .is_default = true}};
    zub_picture_command_button_ok uo_4{*this, {.x = 90, .y = 400, .taborder = 40}};
    zub_picture_command_button_cancel uo_5{*this, {.x = 450, .y = 400, .taborder = 50}};
    zub_picture_command_button uo_6{
        *this, {.x = 450, .y = 240, .enabled = false}, {.buttontext = "停用", .normalpicturename = "exit!"}};
};
const gallery::entry<command_button> e1{"zub_picture_command_button",
                                        "Buttons of a tool bar, with a caption, ready made"};

/// Only one of the buttons stays checked.
struct status_button : gallery::page {
    status_button(host::container& parent, const host::design& placed) : page{parent, placed} {
        // A click on uo_2 sets uo_1 and uo_3 to false and leaves uo_2 itself alone, so a second
        // click can still release it and none is down. The pointers are captured by value and
        // point to members, which live as long as the page.
        for (auto* one : {&uo_1, &uo_2, &uo_3})
            one->clicked.extend([this, one] {
                for (auto* other : {&uo_1, &uo_2, &uo_3})
                    if (other != one)
                        other->of_setstatus(false);
            });
    }
    zub_picture_status_button uo_1{*this, {.x = 90, .y = 80}, tool("res\\zoomin.bmp")};
    zub_picture_status_button uo_2{*this, {.x = 220, .y = 80}, tool("res\\zoomout.bmp")};
    zub_picture_status_button uo_3{*this, {.x = 350, .y = 80}, tool("res\\move.bmp")};
};
const gallery::entry<status_button> e2{"zub_picture_status_button", "Stays down until it is clicked again"};

// A window, not a page, so it is registered through gallery::opens. It closes itself when OK is
// clicked.
struct question : zub_response {
    question() : zub_response{{.width = 1200, .height = 600, .title = "zub_response"}} {
        uo_ok.clicked.extend([this] { host::close(*this); });
    }
    zub_picture_command_button_ok uo_ok{*this, {.x = 450, .y = 200}};
};
const gallery::entry<gallery::opens<question>> e3{"zub_response", "Opens in the middle, a little above"};

}  // namespace
