/*
 * Ties a tick box to a registry value: it is read once when the box is built and written at each
 * click, so the choice is there the next time a dialog opens.
 */
#pragma once

#include "host/system/registry.h"
#include "host/window/controls.h"
#include "kerv/globals.h"

/// Whether receipts of one kind are printed. The choice is stored for the user.
class print_box : public host::check_box {
public:
    print_box(host::container& parent, const host::design& placed, const QString& preference)
        : check_box{
              parent,
              host::design{
                  .text = "打印小票", .textsize = 10, .textcolor = host::rgb(128, 128, 128), .backcolor = host::white}
                  .with(placed)} {
        QString print;
        host::registry_get(preferences, preference, print);
        set_checked(print == "t");
        // `preference` is captured by value: the argument may be gone by the time someone clicks.
        clicked.extend([this, preference] { host::registry_set(preferences, preference, checked() ? "t" : "f"); });
    }
};
