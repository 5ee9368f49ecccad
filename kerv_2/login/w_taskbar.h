#pragma once

#include "host/window/window.h"

/// The bar of open sheets.
class w_taskbar : public host::window {
public:
    w_taskbar();

    void of_activatesheet(long al_sheetid);
    void of_closesheet(long al_sheetid);
};
