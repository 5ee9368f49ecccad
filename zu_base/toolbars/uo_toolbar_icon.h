#pragma once

#include "host/window/controls.h"

/// A small picture at the upper left corner, without a life of its own.
class uo_toolbar_icon : public host::user_object {
public:
    uo_toolbar_icon(host::container& parent, const host::design& placed);

    bool ib_enabled = true;  ///< grey otherwise; shown with the next `redraw`

    /// An icon file, or a built-in picture, "Update5!"; one that is not built in leaves the old picture.
    void of_loadicon(const QString& name);
    /// From a file, counted from 0, drawn at this size in pixels.
    void of_loadicon1(const QString& file, int index, int size);

private:
    QString icon_ = "";
    int size_ = 16;
};
