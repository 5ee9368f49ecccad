#include "kerv_4/desk/w_index_syqt.h"

w_index_syqt::w_index_syqt()
    : w_taskbar_sheet{
          {.width = 6208, .height = 2496, .title = "收银记账", .tag = "收银记账", .backcolor = host::white}} {
    open.extend([this] { set_title(title()); });
    resize.extend([this] { arrange(); });
    tab_1.selectionchanged.extend([this] { show_page(); });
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
    auto& sale = tab_1.tabpage_syjz;
    const int tall = tab_1.height();
    constexpr auto y = &host::control::set_y, high = &host::control::set_height;
    const struct {
        void (host::control::*set)(int);
        int units;
        std::vector<host::control*> controls;
    } lines[] = {
        {high, tall - 540, {&sale.dw_syjz_1, &tab_1.tabpage_kssy.r_kssy01, &tab_1.tabpage_hycz.r_cz_kj}},
        {high, tall - 290, {&sale.dw_spxx, &sale.dw_hyxx}},
        {high, tall - 1290, {&sale.dw_sy_tc}},
        {y,
         tall - 305,
         {&sale.rr_syjz2, &tab_1.tabpage_kssy.r_kssy02, &tab_1.tabpage_ckkj.rr_ckkj, &tab_1.tabpage_hycz.rr_cz,
          &tab_1.tabpage_jfdf.rr_jfdh, &tab_1.tabpage_gdlb.rr_gd}},
        {y, tall - 255, {&sale.cb_jz, &sale.cb_gd}},
        {y, tall - 240, {&sale.sle_youhui, &sale.sle_zk, &sale.st_2, &sale.em_jine}},
    };
    for (const auto& line : lines)
        for (auto* control : line.controls) (control->*line.set)(line.units);
    tab_1.tabpage_ywdj.rr_8.set_width(tab_1.tabpage_ywdj.width() - 150);
}
