#include "kerv_1/frame/w_navi.h"

#include "kerv_1/module_menu/m_module.h"

w_navi::w_navi() : w_taskbar_sheet{{.width = 5696, .height = 2516, .backcolor = 134217750}} {
    const auto list = [](uo_datawindow_navigation& items, bool modules) {
        items.ue_itemimport.extend([&items, modules] {
            items.im_menu = std::make_unique<m_module>();
            items.dwf_additem(*items.im_menu, modules);
        });
    };
    list(dw_module, true);
    list(dw_function, false);

    open.extend([this] {
        set_title(home_title);
        // Otherwise the items of all modules would look out from under the home page.
        show_items();
    });
    resize.extend([this] { arrange(); });
    dw_module.rowfocuschanged.extend([this] { show_items(); });
}

/// Those of the module in the current row.
void w_navi::show_items() {
    if (dw_module.row() < 1 || dw_function.row_count() + dw_function.filtered_count() == 0)
        return;
    dw_function.set_filter("id= " + dw_module.item_text(dw_module.row(), u"id"));
    dw_function.filter();
}

void w_navi::arrange() {
    dw_module.set_height(height());
    dw_function.set_size(width() - dw_module.width() - 10, dw_module.height());
    centre_items();
    gb_index_01.set_width(dw_function.width() - 1100);
    gb_index_02.set_size(gb_index_01.width(), dw_module.height() - 1200);
    gb_index_03.place(gb_index_01.width() + 700, gb_index_03.y(), dw_function.width() - gb_index_01.width() - 150,
                      gb_index_01.height() + gb_index_02.height() + 20);
    dw_index_01.set_x(static_cast<int>(gb_index_01.width() / 10 * 3.1));
    dw_index_02.set_x(dw_index_01.x());
    dw_index_03.place(gb_index_03.x() + 15, dw_index_03.y(), gb_index_03.width() - 30, gb_index_03.height() - 60);
}

void w_navi::centre_items() {
    constexpr int narrow = 4786;
    const int shift = std::max(0, (dw_function.width() - narrow) / 2);
    for (const auto& [name, x] : {std::pair{"bmp_1", 718},
                                  {"name_1", 1015},
                                  {"note_1", 1015},
                                  {"bmp_2", 2226},
                                  {"name_2", 2514},
                                  {"note_2", 2514}})
        dw_function.set_property(QString{name} + ".x", x + shift);
}
