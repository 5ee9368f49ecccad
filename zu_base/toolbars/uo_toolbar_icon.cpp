/*
 * Shows a square picture that can be lent to another container for a while. lie_on moves the
 * widget onto the other surface and hooks its return to an event, and put_on does the move both
 * ways.
 */
#include "zu_base/toolbars/uo_toolbar_icon.h"

#include "host/drawing/canvas.h"
#include "host/style/units.h"
#include "host/system/pictures.h"

uo_toolbar_icon::uo_toolbar_icon(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.enabled = false, .backcolor = host::transparent}.with(placed)} {
    set_size(host::x_to_units(size_), host::y_to_units(size_));
    set_face([this](host::canvas& on) { on.picture(icon_, {0, 0, size_, size_}, ib_enabled); });
}

void uo_toolbar_icon::of_loadicon(const QString& name) {
    // A name ending in "ico" is taken without a trial load; with any other that can't be loaded,
    // the old picture stays.
    if (!name.endsWith(u"ico", Qt::CaseInsensitive) && host::load_picture(name).isNull())
        return;
    icon_ = name;
    redraw();
}

void uo_toolbar_icon::of_loadicon1(const QString& file, int index, int size) {
    size_ = size;
    icon_ = index == 0 ? file : "";  // files hold one picture here, in several sizes
    redraw();
}

void uo_toolbar_icon::lie_on(host::container& other, host::event<>& ends) {
    if (!dynamic_cast<const host::object&>(other).alive())
        return;
    put_on(other);
    // The icon may be gone when the event comes, hence the reference that is tested. It goes home
    // only if it still lies on this surface, so a later move elsewhere isn't undone.
    ends.extend([icon = host::ref{*this}, on = other.surface()] {
        if (icon && icon->widget()->parentWidget() == on)
            icon->put_on(icon->parent());
    });
}

void uo_toolbar_icon::put_on(const host::container& other) {
    widget()->setParent(other.surface());
    // Qt hides a widget when setParent is called, so its visibility has to be restored.
    update_visibility();
}
