/*
 * Wires the closing check and the two buttons that open the windows for new goods and new members.
 */
#include "kerv_4/desk/w_index_syqt.h"

#include "host/window/application.h"
#include "kerv_4/desk/w_base_sp_in.h"
#include "kerv_4/pages/w_member_add.h"

w_index_syqt::w_index_syqt() : w_page_sheet{"收银记账", "清空页面"} {
    closequery.extend([this] { return tab_1.shown().user_keeps_entries("还有商品没有结账，确定关闭吗 !"); });
    cb_2.clicked.extend([this] {
        host::open<w_base_sp_in>([this] {
            // Both pages hold their own goods list, so each must read the new row.
            for (auto* goods : {&tab_1.tabpage_syjz.dw_spxx, &tab_1.tabpage_jfdf.dw_jfdh_02}) {
                goods->read();
                goods->end_vain_search();
            }
        });
    });
    cb_4.clicked.extend([] { host::open<w_member_add>(); });
}
