#pragma once

#include "host/window/tab.h"
#include "host/window/window.h"
#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_4/pages/search_box.h"

/// Shows a message about one entry, and leads there.
void refuse(const QString& why, host::control& entry, const QString& title = "提示：");

/// A page of the desk or of the member centre. Its text is its name on the label and in the header, its tag the picture
/// in the header.
///
/// Each page names one entry in which work goes on, `next_entry`. Text goes there that is typed while a button or a
/// list has the focus. After a dialog or a message the focus goes there too, unless it is on the button that was
/// pressed or in the list of members to choose from. Scripts only say where it is otherwise: `host::turn_to`, `refuse`.
class sheet_page : public host::tab_page {
public:
    sheet_page(host::tab& parent, const host::design& placed)
        : tab_page{
              parent,
              host::design{.x = 475, .y = 16, .width = 5655, .height = 2004, .backcolor = host::white}.with(placed)} {}

    /// Makes the page ready for the next customer, with the focus in the first entry, and reads its lists. It is called
    /// when the page comes up, too.
    virtual void clear() = 0;
    /// The sheet is in front again: other windows may have changed what the page shows.
    virtual void come_back() {}
    /// Fits the page to the height of the tab.
    virtual void fit_height(int) {}
    /// Whether something has been entered and not saved.
    virtual bool unsaved() const { return false; }
    /// Asks whether unsaved entries may be lost; true when the user wants to keep them.
    bool user_keeps_entries(const QString& question = not_saved) {
        return unsaved() && !confirm_loss(holding_window(), question);
    }
    /// The entry in which work goes on; null on a page without entries.
    virtual host::control* next_entry() { return nullptr; }
    /// The entry for text that is typed elsewhere on the page. It is another one when `next_entry` is a list.
    virtual host::control* typed_entry() { return next_entry(); }
    /// Says how the next customer can be served, as long as the search for members is disabled; otherwise "".
    QString way_to_next_customer();
    /// Leads to `next_entry`: after a deleted line, an answered dialog, a finished entry.
    void go_on() {
        if (auto* entry = next_entry())
            turn_to(*entry);
    }

protected:
    /// The width from the left edge of the page to the end of the sheet.
    int room() { return holding_window().width() - 512; }
};

/// The frame of a bar on a page.
class page_bar : public host::round_rectangle {
public:
    page_bar(host::container& parent, const host::design& placed)
        : round_rectangle{parent,
                          host::design{.height = 212}.with(placed),
                          {.linecolor = host::rgb(192, 192, 192),
                           .fillcolor = host::white,
                           .linethickness = 4,
                           .cornerheight = 40,
                           .cornerwidth = 46}} {}
};
