#pragma once

#include "host/printing/printer_settings.h"

namespace host {

/// The dialogs about printers. Each returns nothing when the user cancels. Tests and the gallery replace them.
struct print_dialogs {
    struct job {
        QString printer;
        printer_settings settings;
        int from = 1, to = 1;                       ///< kept when the user prints all
        int lowest = 1, highest = 0;                ///< the pages that may be entered; 0 = no limit
        enum { all, range, only_all } pages = all;  ///< what is ticked at first; `only_all` offers no range
    };
    std::function<std::optional<job>(const job& first)> print;
    struct page {
        QString printer;
        printer_settings settings;
        int left = 0, right = 0, top = 0, bottom = 0;  ///< hundredths of a millimetre
    };
    std::function<std::optional<page>(const page& first)> page_setup;
};
print_dialogs& the_print_dialogs();

}  // namespace host
