/*
 * Declares the sheet that edits the list of operators, adding three buttons and the saving to what
 * the base sheet shows.
 */
#pragma once

#include "kerv_1/rights/operator_sheet.h"

/// Who may use the system.
class w_user : public operator_sheet {
public:
    w_user();

    // clang-format off
    host::static_text st_1     {*this, {.x = 1184, .y = 80, .width = 1696, .height = 60, .text = "注意：新增用户后要对此用户进行授权后才可以使用此帐号！", .textsize = 9, .textcolor = host::rgb(255, 0, 0), .backcolor = host::white}};
    // The three buttons stand 160 apart; at a height of 96 that leaves 64 between them.
    operator_button   cb_insert{*this, 652, "增加", "pic\\Insert.ico"};
    operator_button   cb_delete{*this, 812, "删除", "pic\\Delete.ico"};
    operator_button   cb_save  {*this, 972, "保存", "pic\\Save.ico"};
    // clang-format on

private:
    bool unsaved() override;
    void save();
};
