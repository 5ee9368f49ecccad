#pragma once

#include "host/window/controls.h"

/// Shows controls with one of their colours see-through: as a picture in their place, made once.
class nvo_transparent : public host::object {
public:
    ~nvo_transparent() override;

    /// Returns 1; 0 when the control is registered already, -1 when it cannot be shown.
    int of_register(host::control& source, host::colour transparentcolor);
    int of_createtransparent(host::control& source, host::colour transparentcolor) {
        return of_register(source, transparentcolor);
    }
    // These take the number of a registered control, from 1.
    int of_draw(int index);
    /// Takes the picture away; the control stays hidden.
    int of_release(int index);

    host::event<> ue_paint{*this, "ue_paint"};  ///< draws all registered controls

    nvo_transparent();

private:
    struct entry {
        long source;
        host::ref<host::static_text> shown;
    };
    std::vector<entry> entries_;
};
