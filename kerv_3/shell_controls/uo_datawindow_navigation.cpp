#include "kerv_3/shell_controls/uo_datawindow_navigation.h"

#include "host/window/application.h"

static constexpr int tab_key = 9;

uo_datawindow_navigation::uo_datawindow_navigation(host::container& parent, const host::design& placed,
                                                   const host::data_design& own)
    : data_window{parent, host::design{.width = 782, .height = 208, .border = false}.with(placed), own} {
    constructor.extend([this] { ue_itemimport(); });
    clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (row < 1)
            return;
        set_row(row);
        const bool is_module = item(row, u"id_child") == 0;
        if (is_module || dwo.name.startsWith("bmp_") || dwo.name.startsWith("name_"))
            run_item();
    });
    // Shows the edge around the current item, which is needed for the keyboard only. Modules show it by their
    // background.
    const auto mark = [this](bool on) {
        for (const char* name : {"mark_1", "mark_2"}) modify(QString{name} + (on ? ".pen.style=0" : ".pen.style=5"));
    };
    getfocus.extend([mark] { mark(host::key_down(tab_key)); });
    losefocus.extend([mark] { mark(false); });
    clicked.extend([mark] { mark(false); });
    kdr_dwnkey.extend([this, mark](int key, unsigned long) {
        mark(true);
        if (key != host::key_enter || row() < 1)
            return 0;
        run_item();
        return 1;
    });
}

bool uo_datawindow_navigation::dwf_additem(const host::menu_item& fm_menu, bool fbl_sign) {
    const auto add = [this](int id, int id_child, const host::menu_item& item) {
        const long row = insert_row();
        set_item(row, u"id", id);
        set_item(row, u"id_child", id_child);
        set_item(row, u"name", item.text);
        set_item(row, u"clicked", item.enabled ? 1 : 0);
        return row;
    };
    for (int i = 1; i <= fm_menu.item_count(); ++i) {
        const auto& module = fm_menu.item(i);
        if (fbl_sign) {
            if (module.visible)
                add(i, 0, module);
            continue;
        }
        for (int j = 1; j <= module.item_count(); ++j) {
            const auto& item = module.item(j);
            if (!item.visible)
                continue;
            const long row = add(i, j, item);
            set_item(row, u"bmp", item.tag);
            set_item(row, u"note", item.microhelp);
        }
    }
    return true;
}

void uo_datawindow_navigation::run_item() {
    const auto number = [&](QStringView column) { return static_cast<int>(item(row(), column).to_integer()); };
    const int id = number(u"id"), id_child = number(u"id_child");
    if (number(u"clicked") != 1)
        return;
    auto& module = im_menu->item(id);
    (id_child == 0 ? module : module.item(id_child)).clicked();
}
