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
        const auto pages = tab_1.all();
        return std::any_of(pages.begin(), pages.end(), [](const auto* page) { return page->unsaved(); }) &&
               host::message_box("提示", "还有商品没有结账，确定关闭吗 !", host::icon::question,
                                 host::buttons::yes_no) != 1;
    });
    resize.extend([this] {
        tab_1.set_size(width() - 60, height() - 300);
        for (auto* page : tab_1.all()) page->arrange(tab_1.height());
    });
    tab_1.selectionchanged.extend([this] { page_changed(); });
    key.extend([this] {
        const QString typed = host::typed_text();
        return !typed.isEmpty() && typed[0].isPrint() && tab_1.shown().take_key();
    });
    st_new.clicked.extend([this] { tab_1.shown().clear(); });
}

void w_index_syqt::page_changed() {
    auto& page = tab_1.shown();
    p_logo.set_picturename(page.tag());
    st_win_name.set_text(page.text().trimmed());
    page.load();
    st_new.clicked();
}
