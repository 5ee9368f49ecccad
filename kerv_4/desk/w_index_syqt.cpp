#include "kerv_4/desk/w_index_syqt.h"

#include "host/window/application.h"

w_index_syqt::w_index_syqt()
    : w_taskbar_sheet{
          {.width = 6208, .height = 2496, .title = "收银记账", .tag = "收银记账", .backcolor = host::white}} {
    open.extend([this] {
        set_title(title());
        tab_1.tabpage_syjz.sle_member.set_focus();
    });
    closequery.extend([this] {
        return tab_1.tabpage_syjz.dw_syjz_1.row_count() > 0 &&
               host::message_box("提示", "还有商品没有结账，确定关闭吗 !", host::icon::question,
                                 host::buttons::yes_no) != 1;
    });
    resize.extend([this] { arrange(); });
    tab_1.selectionchanged.extend([this] { show_page(); });
    key.extend([this] { return &tab_1.shown() == &tab_1.tabpage_syjz && tab_1.tabpage_syjz.take_scan(); });
    st_new.clicked.extend([this] { tab_1.shown().clear(); });
}

void w_index_syqt::show_page() {
    auto& page = tab_1.shown();
    p_logo.set_picturename(page.tag());
    st_win_name.set_text(page.text().trimmed());
    page.load();
    st_new.clicked();
}

void w_index_syqt::arrange() {
    tab_1.set_size(width() - 60, height() - 300);
    const int height = tab_1.height();
    auto& sale = tab_1.tabpage_syjz;
    const auto set = [](void (host::control::*part)(int), int units, std::initializer_list<host::control*> controls) {
        for (auto* control : controls) (control->*part)(units);
    };
    constexpr auto top = &host::control::set_y, tall = &host::control::set_height;

    set(tall, height - 540, {&sale.dw_syjz_1});
    set(tall, height - 290, {&sale.dw_spxx, &sale.dw_hyxx});
    set(tall, height - 1290, {&sale.dw_sy_tc});
    set(top, height - 305, {&sale.rr_syjz2});
    set(top, height - 255, {&sale.cb_jz, &sale.cb_gd});
    set(top, height - 240, {&sale.sle_youhui, &sale.sle_zk, &sale.st_2, &sale.em_jine});
}

void w_index_syqt::wf_find_cp(const host::decimal& ls_id_t) {
    if (const auto found = goods_with_id(ls_id_t))
        tab_1.tabpage_syjz.add_line(*found);
    else
        tell_missing_goods();
}
