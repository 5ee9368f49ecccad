#pragma once

#include "host/datawindow/data_store.h"
#include "host/printing/printers.h"
#include "host/window/control.h"

namespace host {

class cell_editor;
class data_view;

struct data_design {
    QString dataobject;
    bool hscrollbar = true, vscrollbar = true;  ///< shown when not everything fits
};

/// A data store as a control: list, form or report, with editing in place, drop-downs, scrolling and printing.
class data_window : public control, public data_store {
public:
    data_window(container& parent, const design& placed, const data_design& own = {});
    ~data_window() override;

    int set_row(long row) override;
    int scroll_to_row(long row) override;
    int set_column(int column) override;
    /// Scrolls by as many rows as are visible; a preview by a page.
    void scroll_page(bool next);
    int accept_text() override;
    /// Accepts the text before a field is left or something is saved. When the text is refused, shows a message with
    /// this title that says why, selects the text and returns false.
    bool accept_aloud(const QString& title = "提示：");

    /// The text of the open field; without one, what the current cell shows. The other two return -1 then.
    QString edit_text() const;
    int set_edit_text(const QString& text);
    int select_text(int start, int length);

    /// Prints without a dialog, on the printer that `datawindow.printer` names or on the default one.
    print_result print();

    // One click raises, in this order: clicked with the current row still the old one, the pending edit accepted,
    // rowfocuschanging, rowfocuschanged, itemfocuschanged. Places are in units; row 0 is header or empty space.
    event<int, int, long, const dwobject&> clicked{*this, "clicked"};
    event<int, int, long, const dwobject&> doubleclicked{*this, "doubleclicked"};
    event<int, int, long, const dwobject&> rbuttondown{*this, "rbuttondown"};
    event<int, int, long, const dwobject&> kdr_dwnmousemove{*this, "kdr_dwnmousemove"};
    event<long, const dwobject&> itemfocuschanged{*this, "itemfocuschanged"};
    event<long, const dwobject&, QString> editchanged{*this, "editchanged"};
    event<long, const dwobject&, QString> itemchanged{*this, "itemchanged"};
    event<long, const dwobject&, QString> itemerror{*this, "itemerror"};
    event<int, unsigned long> kdr_dwnkey{*this, "kdr_dwnkey"};
    event<long> scrollvertical{*this, "scrollvertical"};        ///< a preview was scrolled to this place, in units
    event<> kdr_dwnprocessenter{*this, "kdr_dwnprocessenter"};  ///< 1 = the script has handled Enter

private:
    template <class Function>
    int move_entry(const Function& move);
    void changed() override;
    void restyle() override;
    void focus_moved(bool here) override;
    QString view_property(QStringView name) const override;
    bool set_view_property(QStringView name, const QString& value) override;
    cell_editor& editor() const;

    data_view& view_;
};

/// Prints a store that has no control.
print_result print(data_store& report);

}  // namespace host
