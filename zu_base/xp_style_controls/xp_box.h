/*
 * Puts an edit inside a box that draws its own frame, and keeps the two in step. Focus and clicks
 * on the box go to the edit, while events of the edit are raised again on the box. Settings are
 * plain fields that of_paint applies; of_enabled and of_readonly then choose text colour and
 * background on top of them.
 */
#pragma once

#include "host/window/controls.h"
#include "zu_base/common/unit_line.h"

/// An edit on a pale box with a thin frame. Events of the edit are raised on the box. At first the edit shows the tag
/// of the box.
template <class Edit>
class xp_box : public host::user_object {
public:
    xp_box(host::container& parent, const host::design& placed)
        : user_object{parent, host::design{.width = 594, .height = 100, .pointer = "IBeam!"}.with(placed)} {
        set_face([this](host::canvas& on) {
            constexpr host::colour edge = 28941695;
            draw_lines(on, {{0, 0, width() - 4, 0, edge},
                            {0, 0, 0, height() - 4, edge},
                            {0, height() - 4, width(), height() - 4, edge},
                            {width() - 4, 0, width() - 4, height() - 4, edge}});
        });
        getfocus.extend([this] { of_setfocus(); });
        ue_lbuttondown.extend([this] { of_setfocus(); });
        // Positions start at 1, so 1 and the length of the text take in all of it.
        entry.getfocus.extend([this] {
            ue_getfocus();
            if (in_bl_autoselect)
                of_selecttext(1, entry.text().size());
        });
        entry.losefocus.extend([this] { ue_losefocus(); });
        entry.modified.extend([this] { ue_modified(); });
        entry.ue_keyup.extend([this] { ue_keyup(0, 0); });
        entry.rbuttondown.extend([this](unsigned long flags, int x, int y) { rbuttondown(flags, x, y); });
        resize.extend([this] { fit(); });
        // of_paint must come first: it replaces a backgroundcolor of 0, which of_enabled then uses
        // through of_readonly.
        constructor.extend([this] {
            of_paint();
            of_text(tag());
            of_enabled(enabled());
        });
    }

    // Settings of the placing window. A colour or size of 0 is the usual one.
    bool uppercase = false;
    host::colour backgroundcolor = 0;
    int fontsize = 0;  ///< pixels, or points when it is negative
    bool in_bl_autoselect = false;

    void of_text(const QString& st_text) { entry.set_text(st_text); }
    QString of_text() const { return entry.text(); }
    // The tint is not stored in backgroundcolor, so leaving read-only brings the former colour
    // back.
    void of_readonly(bool bl_readonly) {
        readonly_ = bl_readonly;
        entry.set_displayonly(bl_readonly);
        colour(bl_readonly ? host::rgb(240, 232, 216) : backgroundcolor);
    }
    bool of_readonly() const { return readonly_; }
    void of_backcolor(host::colour lg_backcolor) {
        backgroundcolor = lg_backcolor;
        colour(lg_backcolor);
    }
    // Sets read-only as well: enabling clears an earlier of_readonly(true), so a box that is
    // enabled but read-only needs of_readonly called afterwards.
    void of_enabled(bool bl_enabled) {
        set_enabled(bl_enabled);
        entry.set_textcolor(bl_enabled ? 0 : host::rgb(161, 161, 146));
        of_readonly(!bl_enabled);
    }
    bool of_enabled() const { return enabled(); }
    void of_autoselect(bool bl_autoselect) { in_bl_autoselect = bl_autoselect; }
    bool of_autoselect() const { return in_bl_autoselect; }
    void of_selecttext(long lg_beginpos, long lg_endpos) {
        entry.select_text(static_cast<int>(lg_beginpos), static_cast<int>(lg_endpos));
    }
    void of_setfocus() { entry.set_focus(); }
    /// Applies the settings above to the edit.
    virtual void of_paint() {
        if (fontsize == 0)
            fontsize = 12;
        // Whole-number arithmetic: 12 becomes 9, and 15 becomes 11. Negative sizes are passed on
        // unchanged.
        entry.set_textsize(fontsize < 0 ? fontsize : fontsize * 3 / 4);
        // False leaves the edit as it is, so a repaint does not undo upper case set directly on
        // it.
        if (uppercase)
            entry.set_uppercase(true);
        if (backgroundcolor == 0)
            backgroundcolor = host::rgb(248, 244, 248);
        colour(backgroundcolor);
        fit();
        redraw();
    }

    host::event<> ue_getfocus{*this, "ue_getfocus"};
    host::event<> ue_losefocus{*this, "ue_losefocus"};
    host::event<> ue_modified{*this, "ue_modified"};

protected:
    Edit entry{*this, {.taborder = 10, .textsize = 9, .border = false}};

private:
    // At 594 by 100 the edit is 574 by 80 and ends at (589, 95), just inside the frame lines at
    // 590 and 96.
    void fit() { entry.place(15, 15, width() - 20, height() - 20); }
    // Box and edit take the same colour, so the margin around the edit does not stand out.
    void colour(host::colour back) {
        set_backcolor(back);
        entry.set_backcolor(back);
    }
    bool readonly_ = false;
};
