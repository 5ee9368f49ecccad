#pragma once

#include "host/window/window.h"

/// A plain sheet.
class w_sheet_ancestor : public host::window {
protected:
    explicit w_sheet_ancestor(const host::window_design& values);
};
