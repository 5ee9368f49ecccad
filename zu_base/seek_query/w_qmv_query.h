#pragma once

#include "host/datawindow/data_window.h"
#include "host/window/controls.h"
#include "host/window/window.h"

/// Builds an SQL condition on the columns of a list, one comparison after the other.
class w_qmv_query : public host::window {
public:
    /// `condition` becomes the text, which is empty when there is no comparison or the user left by "退出". It stays
    /// null when the window is closed otherwise.
    w_qmv_query(host::data_window& data, QString& condition);

    /// The operators for a type of column; 1 or -1. A column with a drop-down has no order.
    int wf_setddlb(const QString& as_type, bool ab_dddw);

    // clang-format off
    host::picture_button pb_can{*this, {.x = 2437, .y = 864, .width = 343, .height = 104, .text = "退出(&X)", .taborder = 70, .textsize = 9}};
    host::picture_button pb_ok {*this, {.x = 2437, .y = 652, .width = 343, .height = 104, .text = "确定(&Q)", .taborder = 30, .textsize = 9}};
    host::picture_button pb_del{*this, {.x = 2437, .y = 448, .width = 343, .height = 104, .text = "删除(&S)", .taborder = 60, .textsize = 9}};
    host::picture_button pb_add{*this, {.x = 2437, .y = 60,  .width = 343, .height = 112, .text = "添加(&A)", .taborder = 20, .textsize = 9}};
    host::static_text    st_2  {*this, {.x = 9,    .y = 208, .width = 585, .height = 68,  .text = "已添加的查询条件↓", .textsize = 10}};
    host::data_window    dw_3  {*this, {.x = 14,   .y = 276, .width = 2368, .height = 872, .taborder = 100}, {.dataobject = "dw_qmv_query", .hscrollbar = false}};
    host::group_box      gb_1  {*this, {.x = 2400, .y = 316, .width = 407, .height = 724, .text = "选择操作", .textsize = 11}};
    host::data_window    dw_2  {*this, {.x = 14,   .y = 20,  .width = 2368, .height = 168, .taborder = 10, .bringtotop = true}, {.dataobject = "dw_qmv_query", .hscrollbar = false, .vscrollbar = false}};
    host::group_box      gb_2  {*this, {.x = 2400, .y = 0,   .width = 411, .height = 204}};
    // clang-format on

    // Move the current comparison up or down.
    host::event<> ue_me_moveup{*this, "ue_me_moveup"};
    host::event<> ue_me_movedown{*this, "ue_me_movedown"};

private:
    void fill_names();
    /// Fits the operators and the value cell to the chosen column.
    void take_column(const QString& name);
    void set_value_cell(const QString& name);
    /// Takes the entry row into the list; false after a message. An incomplete row is refused by the button that adds
    /// it, and left out by the one that ends the dialog.
    bool add(bool may_be_incomplete);
    bool refuse(int column, const QString& text);

    host::data_window& data_;
    QString type_;  ///< of the column that was chosen last
};
