/*
 * Fills a calendar from a data window column and writes the choice back. The opener must place an
 * nvo_month_dw in the message before the chooser is opened, because the constructor event takes it
 * from there and the later steps rely on it. Whatever the column's kind, its value goes as text
 * through of_setmonthcal().
 */
#include "zu_base/datetime/month_chooser.h"

#include "host/object/message.h"
#include "host/value/text.h"
#include "host/window/drag.h"

month_chooser::month_chooser(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.backcolor = host::button_face, .border = true}.with(placed)} {
    constructor.extend([this] {
        lnvo_month = dynamic_cast<nvo_month_dw*>(host::message().object_parameter.get());
        auto& column = *lnvo_month;
        if (column.bl_isdate) {
            of_setmonthcal(host::value{column.ld_date}.to_text());
        } else if (column.bl_isstring) {
            QString& date = column.ls_date;
            // "20120506" becomes "2012" + "-" + "05" + "-" + "06", so it needs all eight digits.
            date = date.left(4) + "-" + date.mid(4, 2) + "-" + date.right(2);
            of_setmonthcal(date);
        } else {
            of_setmonthcal(host::value{column.ld_datetime}.to_text());
        }
    });
    ue_lbuttondown.extend([this] { host::drag(*this); });
}

QString month_chooser::of_getmonthcal() {
    const QDate date = month().selected();
    return date.isValid() ? date.toString("yyyy/MM/dd") : "[NONE]";
}

bool month_chooser::of_setmonthcal(const QString& ls_date) {
    QString rest = ls_date.trimmed();
    return month().select(host::date(f_get_token(rest, " ")));
}

// "2012-05-06 10:30" split at " " returns "2012-05-06" and leaves "10:30" in szsource. Without a
// separator, left(-1) returns the whole text and szsource ends up empty.
QString month_chooser::f_get_token(QString& szsource, const QString& szseparator) {
    const auto end = szsource.indexOf(szseparator);
    const QString first = szsource.left(end);
    szsource = end < 0 ? "" : szsource.mid(end + szseparator.size());
    return first;
}

void month_chooser::choose(const host::value& value) {
    auto& list = *lnvo_month->idw_datawindow;
    if (month().selected().isValid() && list.row() > 0)
        list.set_item(list.row(), lnvo_month->ls_colname, value);
    close();
}

void month_chooser::close() {
    lnvo_month->iw_parent->close_user_object(*this);
}
