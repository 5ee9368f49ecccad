#include "tests/gallery/sample_menu.h"
#include "zu_base/start_menu/nvo_startmenu_class.h"

namespace {

using menu = nvo_startmenu_class;

struct startmenu : gallery::menu_styles<menu> {
    startmenu(host::container& parent, const host::design& placed) : menu_styles{parent, placed} {
        const std::pair<const char*, int> styles[] = {
            {"normal", menu::style_normal},         {"gradient", menu::style_gradient},
            {"vgradient", menu::style_vgradient},   {"vheadergradient", menu::vheadergradient},
            {"vedgegradient", menu::vedgegradient}, {"officexp", menu::style_officexp},
            {"officexp2", menu::style_officexp2}};
        for (const auto& [name, style] : styles) add(name, [this, style = style] { engine.menustyle = style; });
    }
};
const gallery::entry<startmenu> e1{"nvo_startmenu_class", "A banner, large icons, small ones below"};

}  // namespace
