#pragma once

#include "host/window/controls.h"
#include "host/window/window.h"

/// A small picture at the upper left corner, without a life of its own.
class uo_toolbar_icon : public host::user_object {
public:
    uo_toolbar_icon(host::container& parent, const host::design& placed);

    bool ib_enabled = true;  ///< grey otherwise; shown with the next `redraw`

    /// An icon file, or a built-in picture, "Update5!"; one that is not built in leaves the old picture.
    void of_loadicon(const QString& name);
    /// From a file, counted from 0, drawn at this size in pixels.
    void of_loadicon1(const QString& file, int index, int size);
    // Lies on another control or window from now on; its place counts from there. It comes back before that one ends.
    void of_setparent(host::user_object& asuserobject) { lie_on(asuserobject, asuserobject.destructor); }
    void of_setparent(host::window& aw_window) { lie_on(aw_window, aw_window.close); }

private:
    void lie_on(host::container& other, host::event<>& ends);
    void put_on(const host::container& other);

    QString icon_ = "";
    int size_ = 16;
};
