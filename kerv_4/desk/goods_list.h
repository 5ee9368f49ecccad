#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

/// The goods and services that a page offers, by category.
class goods_list : public kdr_u_dw {
public:
    static constexpr const char* hint = "请输入商品/项目/编号";  ///< what the empty search box shows

    goods_list(host::container& parent, const host::design& placed, const host::data_design& own);

    /// Reads all of them anew.
    void read();
    /// Keeps those in view whose name or code holds the text.
    void search(const QString& text);
    /// What Enter does after a search: takes the only one in view, or goes on in the list. False when there is none. A
    /// list that could not be read is read first.
    bool take_found();

    /// One was taken, with the mouse or the keyboard.
    host::event<const host::decimal&> chosen{*this, "chosen"};
};
