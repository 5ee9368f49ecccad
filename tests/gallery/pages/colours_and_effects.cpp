/*
 * Registers five gallery pages for colours and effects. Each static entry adds its page to the
 * list before main() runs, under the folder colours_and_effects taken from the source's name. A
 * page holds either the class itself or a button that opens it as a window.
 */
#include "host/object/message.h"
#include "tests/gallery/gallery.h"
#include "zu_base/colours_and_effects/f_gradientwindow.h"
#include "zu_base/colours_and_effects/nvo_transparent.h"
#include "zu_base/colours_and_effects/uo_color_selection.h"
#include "zu_base/colours_and_effects/uo_transparent_st.h"
#include "zu_base/colours_and_effects/w_color.h"
#include "zu_base/colours_and_effects/w_msg.h"
#include "zu_base/colours_and_effects/w_msn_balloon.h"

namespace {

struct color_selection : gallery::page {
    color_selection(host::container& parent, const host::design& placed) : page{parent, placed} {
        // Set before the handler is attached, so the starting colour is not written to the log.
        uo_1.uf_set_rgb(15780518);
        uo_1.color_changed.extend([this] { say(QString::number(uo_1.uf_get_rgb())); });
    }
    uo_color_selection uo_1{*this, {.x = 90, .y = 80, .taborder = 10}};
};
const gallery::entry<color_selection> e1{"uo_color_selection", "Mixes a colour of red, green and blue"};

const gallery::entry<gallery::opens<w_color>> e2{"w_color", "Colours that go well together"};
const gallery::entry<gallery::opens<w_msg>> e3{"w_msg", "Asks for patience"};

struct notice : gallery::page {
    using page::page;
    gallery::trial show{*this, "open", [] {
                            // The text travels in the shared message object, so it has to be there
                            // before the window opens.
                            host::message().text_parameter =
                                "今天盘点：请各位收银员在八点以前交接班次，核对现金、"
                                "储值和次卡，并把小票放进抽屉，谢谢大家的配合";
                            host::open<w_msn_balloon>();
                            return QString{"rises, rests, sinks"};
                        }};
};
const gallery::entry<notice> e4{"w_msn_balloon", "A notice in the corner of the screen"};

/// Texts and a picture over a gradient.
struct w_gradient : host::window {
    w_gradient() : window{{.width = 1600, .height = 900, .title = "Gradient"}} {
        // The gradient is drawn when the window opens and not in the constructor. After it,
        // st_keyed is registered with white, the same colour as its background, so that this
        // colour becomes the see-through one.
        open.extend([this] {
            f_gradientwindow(*this, "H", host::rgb(100, 135, 220), host::white, true);
            service.of_register(st_keyed, host::white);
        });
    }
    uo_transparent_st st_1{*this, {.x = 90, .y = 80}};
    uo_statictext st_2{*this, {.x = 90, .y = 200, .text = "小字"}};
    host::static_text st_keyed{
        *this,
        {.x = 90, .y = 320, .width = 900, .height = 120, .text = "白色透明", .textsize = 20, .backcolor = host::white}};
    // Declared after st_keyed and so destroyed before it, which means the registered control
    // outlives the service.
    nvo_transparent service;
};
const gallery::entry<gallery::opens<w_gradient>> e5{"f_gradientwindow",
                                                    "A gradient behind texts, and a see-through colour"};

}  // namespace
