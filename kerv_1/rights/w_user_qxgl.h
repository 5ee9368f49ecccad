#pragma once

#include "host/datawindow/data_store.h"
#include "kerv_1/module_menu/m_module.h"
#include "kerv_1/rights/operator_sheet.h"
#include "kerv_1/rights/u_tv.h"

/// Which items of the module menu an operator may use.
class w_user_qxgl : public operator_sheet {
public:
    w_user_qxgl();

    // clang-format off
    kerv_1::u_tv    tv_1   {*this, {.x = 2226, .y = 188, .width = 2373, .height = 2048, .taborder = 20}};
    operator_button cb_save{*this, 688, "保存", "pic\\Save.ico"};
    // clang-format on

private:
    static constexpr long root = 1;

    void insert(long parent, const host::menu_item& menu);
    /// Takes the operator of the current row, and shows what is allowed.
    void choose();
    void wf_setstate();
    /// After a click on a mark: a module is ticked as long as one of its items is, and with Ctrl they all follow it.
    void follow(long item);
    /// The ticks of all items, from the first on.
    std::vector<bool> ticks() const;
    bool unsaved() override { return !iv_uid.isEmpty() && ticks() != stored_; }
    void save();

    const m_module menu_;
    host::data_store ds_menu;  ///< the operator's rights as they are stored
    std::vector<bool> stored_;
    QString iv_uid = "";
};
