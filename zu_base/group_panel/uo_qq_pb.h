#pragma once

#include "zu_base/group_panel/uo_qq_panel.h"

/// A bar of up to eight groups, one of them open. A click on the title of another slides that one open.
///
///     auto& desk = uo_1.of_addgroup("desk", "收银");
///     desk.of_addbutton("sale", "收银记账", "sale.png");
///     uo_1.of_draw();
class uo_qq_pb : public host::user_object {
public:
    uo_qq_pb(host::container& parent, const host::design& placed);

    /// The last group when there is no room for more.
    nvo_qq_group& of_addgroup(const QString& st_groupid, const QString& st_text);
    /// Shows the groups there are.
    void of_draw() { of_drawpanels(); }
    void of_drawpanels();
    /// Fits the panels into the bar; it does so by itself when its size has changed.
    void of_resize();
    void of_showpanel(const QString& st_groupid);
    /// Opens a group too, but only one above the open group.
    void of_movedown(const QString& st_groupid);
    /// Sets how fast panels slide, from 1 to 20. Other values are ignored, and so is 6.
    void of_movespeed(long lg_movespeed);

    host::event<QString> ue_header_clicked{*this, "ue_header_clicked"};           ///< group
    host::event<QString, QString> ue_button_clicked{*this, "ue_button_clicked"};  ///< group, entry
    /// For the window, when it is left: no button stays raised.
    host::event<> ue_deactivate{*this, "ue_deactivate"};

private:
    static constexpr int maxgroups = 8, margin = 7;

    uo_qq_panel& add_panel();
    /// Returns the number of the panel, from 0; -1 when there is none.
    int find_panel(const QString& groupid) const;
    int open_panel() const;
    void open(int wanted);
    void move_up(int wanted);
    void move_down(int wanted);
    void slide(uo_qq_panel& panel, int to);

    std::vector<std::unique_ptr<nvo_qq_group>> groups_;
    std::vector<uo_qq_panel*> panels_;
    int movespeed = 3;
};
