/*
 * Makes a page with one button for each menu style and each background of the owner-drawn menu.
 * Two tables pair a caption with a constant, and a loop turns each row into a button whose action
 * writes one field of the base page's engine. Styles and backgrounds go to different fields, so
 * one of each can be combined.
 */
#include "tests/gallery/sample_menu.h"
#include "zu_base/owner_drawn_menu/nvo_supermenu_class.h"

namespace {

using menu = nvo_supermenu_class;

struct supermenu : gallery::menu_styles<menu> {
    supermenu(host::container& parent, const host::design& placed) : menu_styles{parent, placed} {
        // A new style needs just one more row here. The captions are string literals, so their
        // pointers outlive this local table.
        const std::pair<const char*, int> styles[] = {{"normal", menu::style_normal},
                                                      {"office2k", menu::style_office2k},
                                                      {"style3", menu::style_style3},
                                                      {"gradient", menu::style_gradient},
                                                      {"vgradient", menu::style_vgradient},
                                                      {"vheadergradient", menu::style_vheadergradient},
                                                      {"vedgegradient", menu::style_vedgegradient},
                                                      {"officexp", menu::style_officexp},
                                                      {"officexp2", menu::style_officexp2},
                                                      {"terminal_xp", menu::style_terminal_xp},
                                                      {"color_infobk", menu::style_color_infobk}};
        // The action runs long after the loop and the table are gone, so it keeps its own copy of
        // the value; a reference would dangle.
        for (const auto& [name, style] : styles) add(name, [this, style = style] { engine.menustyle = style; });
        const std::pair<const char*, int> grounds[] = {{"on normal", menu::style_bknormal},
                                                       {"on white", menu::style_bkwhite},
                                                       {"on gray", menu::style_bkgray},
                                                       {"on gray_xp", menu::style_bkgray_xp},
                                                       {"on amb", menu::style_bkamb}};
        for (const auto& [name, ground] : grounds) add(name, [this, ground = ground] { engine.menubkstyle = ground; });
    }
};
const gallery::entry<supermenu> e1{"nvo_supermenu_class", "Each button sets a style or a background"};

}  // namespace
