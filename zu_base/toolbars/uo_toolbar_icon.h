#pragma once

#include "host/window/controls.h"
#include "host/window/window.h"

/// A small picture at the upper left corner, which ignores the mouse.
class uo_toolbar_icon : public host::user_object {
public:
    uo_toolbar_icon(host::container& parent, const host::design& placed);

    bool ib_enabled = true;  ///< grey otherwise; shown with the next `redraw`

    /// An icon file, or a built-in picture, "Update5!"; one that is not built in leaves the old picture.
    void of_loadicon(const QString& name);
    /// Loads a picture of a file, counted from 0, to be drawn at this size in pixels.
    void of_loadicon1(const QString& file, int index, int size);
    // Moves the icon to another control or window, whose corner its place counts from then. The icon returns before
    // that one closes.
    void of_setparent(host::user_object& asuserobject) { lie_on(asuserobject, asuserobject.destructor); }
    void of_setparent(host::window& aw_window) { lie_on(aw_window, aw_window.close); }

private:
    void lie_on(host::container& other, host::event<>& ends);
    void put_on(const host::container& other);

    QString icon_ = "";
    int size_ = 16;
};
