#pragma once

#include "kerv_4/pages/search_box.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The goods and services that a page offers, by category. It always shows those whose name or code holds what its
/// search box asks for.
class goods_list : public kdr_u_dw {
public:
    static constexpr const char* hint = "请输入商品/项目/编号";  ///< what the empty search box shows

    goods_list(host::container& parent, const host::design& placed, const host::data_design& own);

    /// Its search box and "刷新"; `none` tells the cashier that nothing was found.
    void follow(search_box& box, host::command_button& refresh, const char* none);
    /// A search that has found nothing ends with the next customer: it may have been his card.
    void end_vain_search();
    /// Reads the goods from the server. The order, the current row and the closed categories stay.
    void read();
    /// What Enter does after a search: takes the only one in view or the one with this code, or goes on in the list.
    void take_found();
    /// Tells the cashier why the last look for goods has found none, and leads to the search.
    void tell_missing();

    /// One was taken, with the mouse or the keyboard. 1 = there is a customer for it.
    host::event<const host::decimal&> chosen{*this, "chosen"};

private:
    /// 0 = none.
    long row_with(const QString& bar_code) const;
    /// What Enter has taken is no longer looked for.
    void take(long row);

    search_box* box_ = nullptr;
    const char* none_ = "";
};
