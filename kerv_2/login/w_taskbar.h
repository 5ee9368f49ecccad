#pragma once

#include "host/window/window.h"

class cv_taskbar_button;
class w_taskbar_sheet;

/// The edge of the frame that a bar stands on.
enum class toolbaralignment { left, top, right, bottom };

/// The strip with one button for each open sheet. Sheets get their number from it when they open, counted from 1; no
/// number is given out twice.
class w_taskbar : public host::window {
public:
    static constexpr int gap_horz = 12, gap_vert = 14, vert_width = 242, horz_height = 116;

    w_taskbar();

    // Called by the sheets.
    long of_register(w_taskbar_sheet& aw_sheet);
    void of_unregister(long al_sheetid);
    void of_activatesheet(long al_sheetid);
    void of_unactivatesheet(long al_sheetid);
    void of_settext(long al_sheetid, const QString& as_text);

    /// Closes a sheet, but never the home sheet.
    void of_closesheet(long al_sheetid);
    /// Closes all sheets but the home sheet.
    void of_closeallsheets();

    /// The buttons follow at the next `of_arrangebuttons`.
    void of_setalignment(toolbaralignment atba_alignment) { alignment = atba_alignment; }
    void of_arrangebuttons();

private:
    cv_taskbar_button& button(long al_sheetid) const;

    std::vector<host::ref<w_taskbar_sheet>> iw_sheets;
    std::vector<host::ref<cv_taskbar_button>> iv_button;
    host::ref<w_taskbar_sheet> iw_activesheet;
    toolbaralignment alignment = toolbaralignment::left;
};

/// Reports to the task bar when the window is activated, deactivated, renamed and closed. A window with the number 0
/// has no button there, because it opened before the bar.
void keep_taskbar_informed(host::window& about, const long& al_sheetid);
