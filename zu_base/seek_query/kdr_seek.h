#pragma once

#include "host/datawindow/data_window.h"
#include "host/window/controls.h"
#include "host/window/window.h"

/// Narrows the rows that a list shows. Each row of the grid is a condition on one of its columns, joined to the next
/// one; several values with commas between them are a range or a choice.
class kdr_seek : public host::window {
public:
    /// Columns that are hidden or have the tag "noseek" are not offered.
    explicit kdr_seek(const host::ref<host::data_window>& adw_data);

    int f_center();
    /// A date, a time or both. A date alone is its midnight.
    static bool of_isdatetime(const QString& al_string) { return !of_convertdatetime(al_string).isEmpty(); }
    /// "yyyy-mm-dd hh:mm:ss", or nothing.
    static QString of_convertdatetime(const QString& al_string);

    // clang-format off
    host::command_button cb_add {*this, {.x = 965,  .y = 704, .width = 315, .height = 92, .text = "增加(&A)", .taborder = 120}};
    host::command_button cb_dele{*this, {.x = 1294, .y = 704, .width = 315, .height = 92, .text = "删除(&D)", .taborder = 110}};
    host::command_button cb_find{*this, {.x = 1618, .y = 704, .width = 315, .height = 92, .text = "查找(&F)", .taborder = 100}};
    host::command_button cb_exit{*this, {.x = 1943, .y = 704, .width = 315, .height = 92, .text = "取消(&X)", .taborder = 90}};
    host::data_window    dw_seek{*this, {.width = 2254, .height = 656, .taborder = 10}, {.dataobject = "kdr_seek", .hscrollbar = false}};
    // clang-format on

private:
    void add_row();
    /// Lets the value be entered as the chosen column shows it: codes by their texts.
    void restyle(long row);
    /// Keeps in the row what its value is in a filter.
    void check_value(long row);
    void check_values(long row, const QStringList& entered);
    void find();
    QString condition(long row) const;
    /// char, date, datetime, time or anything else, which is a number.
    QString type_of(long row) const;
    QString text(long row, int column) const;

    host::ref<host::data_window> idw_data;
};
