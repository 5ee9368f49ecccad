/*
 * Sets up the list and links its events to services that can be switched on and off. The handlers
 * are attached once and look for a service when an event arrives, so switching needs no rewiring;
 * an absent service is a null pointer and is passed over. The switching functions share
 * switch_service, which creates and binds a service or destroys it. The rest are helpers for
 * windows: reading drop-downs, moving the focus, asking for a row and showing the position.
 */
#include "zu_base/dwservices/kdr_u_dw.h"

#include "host/object/script_error.h"
#include "host/window/application.h"
#include "host/window/window.h"
#include "kerv/globals.h"
#include "zu_base/dbconn/f_listdberror.h"
#include "zu_base/dwservices/kdr_select_color.h"

// Values in `placed` take precedence over the size, tab order and border given here.
kdr_u_dw::kdr_u_dw(host::container& parent, const host::design& placed, const host::data_design& own)
    : data_window{
          parent,
          host::design{.width = 494, .height = 360, .taborder = 10, .borderstyle = host::border_style::lowered}.with(
              placed),
          own} {
    constructor.extend([this] {
        set_transaction(sqlca);
        // This creates inv_kdr_sort, which the next three lines use without a test.
        of_setsort(true);
        inv_kdr_sort->of_setusedisplay(true);
        inv_kdr_sort->of_setcolumnheader(true);
        inv_kdr_sort->of_setcolumnnamesource(kdr_n_cst_dwsrv::by_header);
    });
    clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (inv_kdr_rowselect)
            inv_kdr_rowselect->kdr_clicked(row);
        if (inv_kdr_sort)
            inv_kdr_sort->kdr_clicked(dwo);
    });
    doubleclicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (inv_kdr_doubleclickedlist)
            inv_kdr_doubleclickedlist->kdr_doubleclicked(row, dwo);
    });
    editchanged.extend([this](long, const host::dwobject& dwo, const QString& data) {
        if (inv_kdr_dropdownsearch)
            ii_ddsnotfound = inv_kdr_dropdownsearch->kdr_editchanged(dwo, data);
    });
    itemfocuschanged.extend([this](long row, const host::dwobject& dwo) {
        // Selects up to 999 characters of the field just entered, so that typing replaces its
        // text.
        select_text(1, 999);
        if (inv_kdr_dropdownsearch)
            inv_kdr_dropdownsearch->kdr_itemfocuschanged(row, dwo);
    });
    dberror.extend([](long code, const QString& text, const QString&, int, long) { return f_listdberror(code, text); });
}

/// Services are switched alike: made and bound when absent, removed when present.
template <class Service>
static int switch_service(std::unique_ptr<Service>& service, bool on, kdr_u_dw& requestor) {
    if (on == static_cast<bool>(service))
        return 0;
    // Removing a service loses its settings: sorting that is switched off and on again starts with
    // its header switch false, and clicks on headers do nothing until of_setcolumnheader(true) is
    // called.
    service = on ? std::make_unique<Service>() : nullptr;
    if (service)
        service->of_setrequestor(requestor);
    return 1;
}

int kdr_u_dw::of_setsort(bool ab_switch) {
    return switch_service(inv_kdr_sort, ab_switch, *this);
}

int kdr_u_dw::of_setrowselect(bool ab_switch) {
    return switch_service(inv_kdr_rowselect, ab_switch, *this);
}

int kdr_u_dw::of_setdropdownsearch(bool ab_switch) {
    const int switched = switch_service(inv_kdr_dropdownsearch, ab_switch, *this);
    // The columns are read from the data object that is in place now, so that must be set first.
    if (switched && ab_switch)
        inv_kdr_dropdownsearch->of_register();
    return switched;
}

int kdr_u_dw::of_setdoubleclickedlist(bool ab_switch) {
    return switch_service(inv_kdr_doubleclickedlist, ab_switch, *this);
}

long kdr_u_dw::retrieve_child(QStringView column, std::initializer_list<host::value> arguments) {
    auto* rows = child(column);
    if (!rows)
        throw host::script_error{host::script_error::null_object,
                                 QString{"The column \"%1\" of %2 has no drop-down."}.arg(column, dataobject())};
    // The drop-down reads through sqlca even if the list itself is bound to another transaction.
    rows->set_transaction(sqlca);
    return rows->retrieve_with(arguments);
}

void kdr_u_dw::kdr_displayrows(host::window& aw_parentwindow) {
    // With rows 1 to 20 of 57 in view the line reads "当前行数 1 - 20    总行数 57".
    aw_parentwindow.set_microhelp("当前行数 " + property("DataWindow.FirstRowOnPage") + " - " +
                                  property("DataWindow.LastRowOnPage") + "    总行数 " + QString::number(row_count()));
}

void kdr_u_dw::turn_to(QStringView column) {
    set_column(layout().column_number(column));
    set_focus();
}

long kdr_u_dw::chosen_row(const QString& what) {
    const long row = choose_row();
    // An empty list gives 0 without a message, as there is nothing to choose.
    if (row == 0 && row_count() > 0) {
        host::message_box("提示：", "请选择" + what + " ...");
        set_focus();
    }
    return row;
}

void kdr_u_dw::of_setrowcolor(int ai_color) {
    stripe_rows(*this, ai_color);
}
