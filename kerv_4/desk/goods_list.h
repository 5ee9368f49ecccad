#pragma once

#include "kerv_4/pages/search_box.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The goods and services that a page offers, by category. It always shows those whose name or code holds what its
/// search box asks for.
class goods_list : public kdr_u_dw {
public:
    static constexpr const char* hint = "请输入商品/项目/编号";  ///< what the empty search box shows

    goods_list(host::container& parent, const host::design& placed, const host::data_design& own);

    void follow(search_box& box);
    /// A search that has found nothing ends with the next customer: it may have been his card.
    void end_vain_search();
    /// Reads them anew, from the first one; their order and the closed categories stay.
    void read();
    /// The same where the server has others by now: they are many, and the line may be thin. False when it did not
    /// answer; what was read before stays.
    bool keep_up();
    /// What Enter does after a search: takes the only one in view, or goes on in the list. False when the server has
    /// none either, nothing when it did not answer.
    std::optional<bool> take_found();

    /// One was taken, with the mouse or the keyboard.
    host::event<const host::decimal&> chosen{*this, "chosen"};

private:
    search_box* box_ = nullptr;
    QString read_;  ///< the fingerprint of what is shown
};
