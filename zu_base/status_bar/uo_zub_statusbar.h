#pragma once

#include "host/datawindow/data_window.h"
#include "host/window/controls.h"
#include "zu_base/status_bar/us_statusbar_panel.h"

/// A bar of panels at the bottom of its window, each with a text and perhaps a picture. Panels count from 1 and stay.
///
///     uo_zub_statusbar uo_status{*this, {}};
///     …
///     uo_status.of_addpanels({{.text = "就绪"}, {.text = "张三", .width = 120, .picturename = "users"}});
///     resize.extend([this] { uo_status.of_resize(); });
class uo_zub_statusbar : public host::user_object {
public:
    uo_zub_statusbar(host::container& parent, const host::design& placed);

    int align = 1;  ///< 1 = at the bottom, over the full width; with any other the bar stays where it is put
    /// Follows the window.
    void of_resize();
    /// 0 when the bar stands there already.
    int of_arrangeme(int align);

    /// What is changed here is shown by `of_drawpanels`.
    std::vector<us_statusbar_panel> panels;
    /// Returns the number of panels.
    int of_addpanel(const us_statusbar_panel& panel);
    /// Returns how many were added.
    int of_addpanels(const std::vector<us_statusbar_panel>& added);
    /// -1 when there is no such panel.
    int of_settext(int panel, const QString& text);

    /// Returns the number of panels.
    int of_drawpanels();
    /// The grip in the corner; 0 takes it away.
    int of_drawresizeindicator(int mode);

    host::event<int> clicked{*this, "clicked"};              ///< on this panel
    host::event<int> doubleclicked{*this, "doubleclicked"};  ///< on this panel

protected:
    void arrange() override;

private:
    int width_of(int panel, int room) const;
    bool maximized() const;
    static void report(host::event<int>& event, const QString& object);

    host::data_window dw_panel;
};
