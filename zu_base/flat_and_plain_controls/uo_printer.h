#pragma once

#include "host/window/controls.h"

/// A list of the installed printers that shows the default one.
class uo_printer : public host::drop_down_list_box {
public:
    uo_printer(host::container& parent, const host::design& placed);

    /// Adds all printers once more; false when there is none.
    bool uf_getprinter();
    QString uf_getwindowsdirectory() const;
};
