#pragma once

#include "zu_base/group_panel/nvo_qq_group.h"
#include "zu_base/group_panel/uo_qq_button.h"
#include "zu_base/group_panel/uo_qq_header.h"

/// A group under its title: as many of its entries as there is room for, and arrows to the others.
class uo_qq_panel : public host::user_object {
public:
    uo_qq_panel(host::container& parent, const host::design& placed);

    /// Where the panel lies in a bar: the first panel, one of those that have moved up, or one still at the bottom.
    enum { fixed, down, up } movetype = fixed;
    const host::ref<nvo_qq_group>& thegroup() const { return group_; }
    /// Shows the entries that the group has now.
    void of_setgroup(nvo_qq_group& group);
    /// To be called after a change of place or size.
    void of_redraw();
    /// To be called after a change of what its entries look like.
    void of_resize();
    void of_hidespin();

    host::event<> ue_header_clicked{*this, "ue_header_clicked"};
    host::event<QString> ue_button_clicked{*this, "ue_button_clicked"};  ///< with the id of the entry
    host::event<> ue_deactivate{*this, "ue_deactivate"};                 ///< releases the mouse

private:
    int of_calc() const;
    void page(int by);

    host::ref<nvo_qq_group> group_;
    std::vector<host::ref<nvo_qq_node>> nodes_;
    int first_on_page_ = 0;  ///< from 0
    std::vector<std::unique_ptr<uo_qq_button>> buttons_;
    host::command_button cb_down{
        *this,
        {.width = 73, .height = 72, .text = "▼", .visible = false, .taborder = 30, .textsize = 8},
        {.steps = true}};
    host::command_button cb_up{
        *this,
        {.width = 73, .height = 72, .text = "▲", .visible = false, .taborder = 40, .textsize = 8},
        {.steps = true}};
    uo_qq_header uo_header{*this, {.x = 0, .y = 0, .width = 686, .taborder = 10}};
};
