#pragma once

#include "kerv_4/pages/search_box.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The goods and services that a page offers, by category. It only shows those whose name or code contains the text of
/// its search box.
class goods_list : public kdr_u_dw {
public:
    static constexpr const char* hint = "请输入商品/项目/编号";  ///< what the empty search box shows

    goods_list(host::container& parent, const host::design& placed, const host::data_design& own);

    /// Connects its search box and the button "刷新"; `none` is the message when nothing was found.
    void follow(search_box& box, host::command_button& refresh, const char* none);
    /// Empties a search that has found nothing, once a customer was chosen: it may have been the number of his card.
    void end_vain_search();
    /// Reads the goods from the server. The order, the current row and the closed categories stay.
    void read();
    /// What Enter does after a search: takes the goods that the text names, or goes on in the list.
    void take_found();
    /// Shows why no goods were found, and leads to the search box. `sought` may be the next customer's card.
    void show_not_found(const QString& sought = "");

    /// Raised when goods are chosen, with the mouse or the keyboard. 1 = the search for them is over.
    host::event<const host::decimal&> chosen{*this, "chosen"};

private:
    /// The row with this bar code, in any letter case, or else the only one in view; 0 when there is none. Digits that
    /// are only a part of its code name nothing: they may be the end of a phone number.
    long row_named(const QString& text) const;
    /// Chooses the goods on a row, then empties the search.
    void take(long row);

    search_box* box_ = nullptr;
    const char* none_ = "";
};
