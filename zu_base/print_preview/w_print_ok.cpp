/*
 * Fills a grid with those columns of a source list that are visible and have a heading, and shows
 * the list again in a second data window that shares its rows. A change of a tick posts ue_setcol,
 * which goes through the whole grid and shows or hides each column with its heading. Preview and
 * printing work on the second data window.
 */
#include "zu_base/print_preview/w_print_ok.h"

#include "host/window/application.h"
#include "kerv/globals.h"

w_print_ok::w_print_ok(host::data_window& source)
    : w_autosize{{.width = 2853,
                  .height = 1920,
                  .title = "选择打印列",
                  .maxbox = false,
                  .windowstate = host::window_state::maximized}} {
    for (auto* line : {&ln_1, &ln_2, &ln_3, &ln_4}) line->hide();
    // The source is captured by reference, so it must still exist when the window opens.
    open.extend([this, &source] {
        for (const auto& column : source.layout().columns) {
            const auto label = column.name + "_t", text = source.property(label + ".text");
            // The heading is found by name, the column's own plus "_t"; "!" is the answer for a
            // property that cannot be read, so a column without such a heading is not offered.
            if (text == "!" || source.property(column.name + ".visible") != "1")
                continue;
            dw_col.set_items(dw_col.insert_row(), {{u"colname", column.name},
                                                   {u"coltext", text},
                                                   {u"collabel", label},
                                                   {u"colx", source.property(column.name + ".x").toInt()}});
        }
        dw_action.set_dataobject(source.dataobject());
        dw_action.set_transaction(sqlca);
        dw_action.share_rows(source);
        dw_action.set_property("datawindow.readonly", "yes");
    });
    ue_setcol.extend([this] {
        dw_col.accept_text();
        const host::painting_off still{dw_action.widget()};
        for (long row = 1; row <= dw_col.row_count(); ++row) {
            // Only "0" hides a column, so a tick that was never set counts as shown.
            const bool hidden = dw_col.item(row, u"isprint").to_text() == "0";
            for (const auto* name : {u"colname", u"collabel"}) {
                const auto object = dw_col.item_text(row, name);
                dw_action.set_property(object + ".visible", hidden ? 0 : 1);
                // The heading gets the x of its column too, not its own.
                dw_action.set_property(object + ".x", dw_col.item(row, u"colx"));
            }
        }
    });
    dw_col.itemchanged.extend([this](long, const host::dwobject& dwo, const QString&) {
        // The event is posted because ue_setcol reads the ticks from the rows, which must wait
        // until this change has been handled.
        if (dwo.name == "isprint")
            ue_setcol.post();
    });
    cb_pview.clicked.extend([this] {
        // The caption of the button is the only record of whether the preview is on.
        const bool on = cb_pview.text() == "打印预览";
        const QString word = on ? "yes" : "no";
        dw_action.modify("datawindow.print.preview=" + word + " datawindow.print.preview.rulers=" + word);
        cb_pview.set_text(on ? "取消预览" : "打印预览");
    });
    cb_print.clicked.extend([this] {
        if (const auto printed = dw_action.print(); !printed.problem.isEmpty())
            host::message_box(title(), printed.problem + " ...", host::icon::exclamation);
    });
    cb_close.clicked.extend([this] { host::close(*this); });
}
