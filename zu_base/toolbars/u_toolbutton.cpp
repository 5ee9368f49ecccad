/*
 * Shows a menu item as a button and passes clicks on to it. The item supplies picture and state at
 * each drawing, while mouse_ supplies the raised or pressed look and asks for a redraw when that
 * changes.
 */
#include "zu_base/toolbars/u_toolbutton.h"

#include "zu_base/toolbars/tool_look.h"

u_toolbutton::u_toolbutton(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 270, .height = 168, .backcolor = host::button_face}.with(placed)} {
    set_face([this](host::canvas& on) { draw(on); });
    mouse_.look.extend([this] { redraw(); });
    mouse_.click.extend([this] {
        if (imenu && imenu->enabled)
            imenu->clicked();
    });
}

void u_toolbutton::of_highlight(int ai_type) {
    if (ai_type >= pressing::flat && ai_type <= pressing::lowered)
        mouse_.show(ai_type);
}

void u_toolbutton::draw(host::canvas& on) const {
    on.fill(on.area(), backcolor());
    if (!imenu)
        return;
    const bool usable = imenu->enabled;
    // A checked item is drawn pressed even when disabled; the mouse look counts only while the
    // item is enabled.
    const bool lowered = imenu->checked || (usable && mouse_.shown() == pressing::lowered);
    if (lowered || (usable && mouse_.shown() == pressing::raised))
        tool_look::draw_edge(on, {5, 4, 256, 156}, lowered);
    const int shift = lowered ? 4 : 0;
    on.picture(imenu->toolbarpicture, pixels_of({101 + shift, 16 + shift, 73, 64}), usable);
    tool_look::draw_caption(on, text(), {23, 96, 238, 60}, usable);
}
