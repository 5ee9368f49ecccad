/*
 * Declares a page with one entry line for a level's name and discount, above the list of levels.
 * The same line serves new and existing levels, and the private fields remember which it is and
 * what was entered by the program. Comparing the controls with those texts tells whether the user
 * has typed anything. The list itself is read only; changes reach it by being stored and read
 * again.
 */
#pragma once

#include "kerv_4/members/looks.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/common/kdr_u_sle.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The levels that members can have.
class tabpage_level : public sheet_page {
public:
    tabpage_level(host::tab& parent, const host::design& placed);

    host::control* next_entry() override { return &sle_level; }
    void clear() override;
    void fit_height(int height) override;
    // False right after begin, also when it has filled in an existing level. Typing a text back to
    // what it was makes it false again.
    bool unsaved() const override;

    // clang-format off
    host::command_button cb_edit    {*this, {.x = 1691, .y = 1760, .width = 315, .height = 92, .text = "修改", .taborder = 60, .textsize = 10}};
    host::command_button cb_del     {*this, {.x = 1339, .y = 1760, .width = 315, .height = 92, .text = "删除", .taborder = 50, .textsize = 10}};
    kdr_u_dw             dw_level   {*this, {.x = 64, .y = 220, .width = 2011, .height = 1228, .taborder = 40, .border = false}, {.dataobject = "dw_member_level_in", .hscrollbar = false}};
    page_label           st_12      {*this, {.x = 2231, .y = 372, .width = 1129, .text = "2、例如9.5折请在折扣空格中填写95"}};
    // save applies this default: a discount of 0 becomes 100.
    page_label           st_11      {*this, {.x = 2231, .y = 292, .width = 1129, .text = "1、不打折默认折扣为 100"}};
    page_label           st_10      {*this, {.x = 2231, .y = 212, .width = 517, .text = "说明："}};
    kdr_u_em             em_level_zk{*this, {.x = 1307, .y = 40, .taborder = 20}, {.mask = "###"}};
    page_label           st_9       {*this, {.x = 1102, .y = 64, .width = 219, .height = 52, .text = "折扣："}};
    kdr_u_sle            sle_level  {*this, {.x = 466, .y = 44, .width = 608, .height = 92, .taborder = 10, .textsize = 11, .backcolor = host::white}, {.limit = 60}};
    page_label           st_7       {*this, {.x = 155, .y = 64, .width = 320, .height = 52, .text = "会员等级："}};
    // Its text follows the mode: begin shows 添加 for a new level and 保存 for a change.
    host::command_button cb_add     {*this, {.x = 1701, .y = 44, .width = 306, .height = 92, .text = "添加", .taborder = 30, .textsize = 10}};
    page_bar             rr_2       {*this, {.x = 59, .y = 16, .width = 2039, .height = 144}};
    work_frame           r_level    {*this, {.height = 1412}};
    page_bar             rr_level   {*this, {.x = 50, .y = 1700, .width = 2039}};
    // clang-format on

private:
    /// Fills the entries with a level, or empties them for a new one.
    void begin(const host::decimal& id = host::decimal::null(), const QString& name = "", const QString& discount = "");
    // Takes the chosen row into the entry line. Nothing is stored until save runs.
    void edit();
    // Both values are checked before anything is written, and the saved level becomes the current
    // row afterwards.
    void save();
    // Works on the row chosen in the list, which need not be the level in the entry line.
    void remove();

    host::decimal edited_ = host::decimal::null();  ///< null = a new level
    QString name_ = "", discount_ = "";             ///< the texts that `begin` has entered
};
