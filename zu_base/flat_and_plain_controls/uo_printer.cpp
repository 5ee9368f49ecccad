#include "zu_base/flat_and_plain_controls/uo_printer.h"

#include "host/printing/printer_settings.h"
#include "zu_base/win_utilities/mno_public_function.h"

uo_printer::uo_printer(host::container& parent, const host::design& placed)
    : drop_down_list_box{parent, host::design{.width = 690, .height = 84, .taborder = 10, .textsize = 9}.with(placed)} {
    constructor.extend([this] {
        if (!uf_getprinter())
            return;
        if (const auto name = host::default_printer_name(); name.isEmpty())
            select_item(1);
        else
            set_text(name);
    });
}

bool uo_printer::uf_getprinter() {
    const auto installed = host::printers().value_or(std::vector<host::printer>{});
    for (const auto& printer : installed) add_item(printer.name);
    return !installed.empty();
}

QString uo_printer::uf_getwindowsdirectory() const {
    return mno_public_function{}.uf_directory_getwindows();
}
