#pragma once

#include "host/window/status_bar.h"

/// The status bar of the frame.
class n_cst_statusbar : public host::status_bar {
public:
    n_cst_statusbar(host::container& parent, const host::design& placed)
        : status_bar{
              parent,
              host::design{.width = 2501, .height = 100, .text = "StatusBar", .backcolor = host::rgb(166, 202, 240)}
                  .with(placed)} {}

    /// Right edges in pixels, -1 = to the end.
    bool of_setparts(const std::vector<int>& alparts) { return set_parts(alparts); }
    /// Returns the number of parts.
    int of_getparts(std::vector<int>& alparts) const {
        alparts = parts();
        return static_cast<int>(alparts.size());
    }

    // Parts count from 0.
    bool of_settext(int aipart, const QString& astext) { return set_part_text(aipart, astext); }
    void of_gettext(int aipart, QString& astext) const { astext = part_text(aipart); }
    int of_gettextlength(int alpart) const { return static_cast<int>(part_text(alpart).size()); }
    /// The place of a part in pixels of the bar; false for a part that does not exist.
    bool of_getrect(int alpart, int& altop, int& alleft, int& alright, int& albottom) const;

    /// Shows one text, that of part 255, in place of the parts.
    bool of_setsimple(bool absimple);
    void of_setminheight(int alminheight) { set_minimum_height(alminheight); }
    bool of_getborders(int& alhorizontalwidth, int& alverticalwidth, int& alseperatorwidth) const;
};
