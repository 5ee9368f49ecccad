#pragma once

#include "host/datawindow/data_window.h"
#include "host/window/controls.h"
#include "zu_base/datetime/uo_comctl_monthcal.h"

/// What a chooser is to change: a column in the current row of a data window. Its opener hands it over:
///
///     host::message().object_parameter = month;
///     month.iw_parent->open_user_object<uo_comctl_date_fordw>(x, y);
struct nvo_month_dw : host::object {
    host::ref<host::window> iw_parent;  ///< opens the chooser, and is asked to close it
    host::ref<host::data_window> idw_datawindow;
    QString ls_colname;
    // The kind of the column: a date, "yyyymmdd" as text, or else a date with a time. Its present value follows.
    bool bl_isdate = false, bl_isstring = false;
    QDate ld_date;
    QString ls_date;  ///< a chooser makes it "yyyy-mm-dd"
    QDateTime ld_datetime;
};

/// A calendar over a window that writes the chosen date into a column. It can be dragged by its edge.
class month_chooser : public host::user_object {
public:
    /// "2012/05/06", or "[NONE]".
    QString of_getmonthcal();
    /// From a date, with or without a time behind it.
    bool of_setmonthcal(const QString& ls_date);
    /// Cuts the first part off a text.
    static QString f_get_token(QString& szsource, const QString& szseparator);

protected:
    month_chooser(host::container& parent, const host::design& placed);

    virtual uo_comctl_monthcal& month() = 0;
    /// Writes the value, if there are a date and a row, and closes.
    void choose(const host::value& chosen);
    void close();

    host::ref<nvo_month_dw> lnvo_month;
};
