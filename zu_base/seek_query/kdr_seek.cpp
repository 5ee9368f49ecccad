/*
 * Builds a filter for a list from a grid whose rows each hold a column, an operator, a value and
 * the word that joins the next row. A change in a row goes through check_value to check_values,
 * which adapts the operator to the number of values and keeps the finished filter text in
 * storevalue. find takes only that text, so a change that bypasses the check would not reach the
 * filter. The list is held by a reference that may be empty, which is tested on opening and on
 * each activation.
 */
#include "zu_base/seek_query/kdr_seek.h"

#include <QRegularExpression>

#include "host/datawindow/syntax.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "zu_base/common/centring.h"
#include "zu_base/seek_query/offer_codes.h"

namespace {

// Column numbers of the grid, counted from 1, so their order must match its data object. find also
// shows them in its messages.
enum : int { fieldname = 1, operators, fieldvalue, mode, storevalue };

/// The value as it stands in a filter; null when it does not fit the type.
QString operand(const QString& type, QString value) {
    // Wraps a value in the filter function of its type: 2024-05-01 in a date column becomes
    // date('2024-05-01').
    const auto call = [](const char* function, const QString& text) { return QString{"%1('%2')"}.arg(function, text); };
    if (type == "char")
        return host::quoted(value);
    // Quotes around a number or a date mean nothing.
    value = host::plain_characters(value).remove('\'').remove('"');
    if (type == "date")
        return host::date(value).isValid() ? call("date", value) : QString{};
    if (type == "time")
        return host::is_time(value) ? call("time", value) : QString{};
    if (type == "datetime" || type == "timestamp") {
        // Going through the conversion lets a date without a time pass as its midnight.
        const auto moment = kdr_seek::of_convertdatetime(value);
        return moment.isEmpty() ? QString{} : call("datetime", moment);
    }
    return host::is_number(value) ? value : QString{};
}

const char* refusal(const QString& type) {
    return type == "date"                              ? " 不是有效日期!"
           : type == "time"                            ? " 不是有效时间!"
           : type == "datetime" || type == "timestamp" ? " 不是有效的日期时间!"
                                                       : " 不是有效数字!";
}

// The last digit of the operator tells where the wildcard goes: for ab, like1 gives ab%, like2
// gives %ab and any other gives %ab%, each then quoted.
QString pattern(const QString& type, const QString& value) {
    return host::quoted(type.endsWith("like1")   ? value + '%'
                        : type.endsWith("like2") ? '%' + value
                                                 : '%' + value + '%');
}

}  // namespace

kdr_seek::kdr_seek(const host::ref<host::data_window>& adw_data)
    : window{{.x = 23,
              .y = 160,
              .width = 2313,
              .height = 940,
              .title = "综合查询",
              .windowtype = host::window_type::response,
              .resizable = false,
              .backcolor = host::button_face}},
      idw_data{adw_data} {
    open.extend([this] {
        f_center();
        if (!idw_data) {
            host::message_box("使用方法错误!", "请传递数据窗口名称!");
            host::close(*this);
            return;
        }
        dw_seek.set_size(workspace_width(), dw_seek.height());
        std::vector<host::look_up::entry> names;
        for (const auto& column : idw_data->layout().columns) {
            // Only "0" hides a column from the choice, so one whose visibility is an expression is
            // still offered.
            if (idw_data->property(column.name + ".tag") == "noseek" ||
                idw_data->property(column.name + ".visible") == "0")
                continue;
            const auto caption = idw_data->property(column.name + "_t.text");
            // A column without a heading is offered under its own name. The second member is the
            // data behind the shown text, so fieldname holds the column name.
            names.push_back({caption == "!" || caption.isEmpty() ? column.name : caption, column.name});
        }
        dw_seek.set_property("fieldname.values", host::code_values(names));
    });
    // The other handlers use idw_data without a test, so the window closes once it is activated
    // without a list.
    activate.extend([this] {
        if (!idw_data)
            host::close(*this);
    });
    cb_add.clicked.extend([this] { add_row(); });
    cb_dele.clicked.extend([this] {
        const long row = dw_seek.row();
        dw_seek.delete_row(row);
        // After the last row is deleted, the row before it becomes the current one.
        dw_seek.set_row(std::min(row, dw_seek.row_count()));
    });
    cb_find.clicked.extend([this] { find(); });
    cb_exit.clicked.extend([this] { host::close(*this); });

    dw_seek.itemchanged.extend([this](long row, const host::dwobject& dwo, const QString&) {
        // The joining word has no influence on the value, so nothing is checked again.
        if (dwo.name == "mode")
            return 0;
        // The helpers read the cells and not the new text passed to this handler, so the edit has
        // to be in the row first.
        dw_seek.accept_text();
        // Without a column there is no type to check a value against.
        if (text(row, fieldname).isEmpty())
            return 0;
        if (dwo.name == "fieldname")
            restyle(row);
        // Runs after a change of column, operator or value alike, because storevalue depends on
        // all three.
        check_value(row);
        return 2;
    });
    // Leaving a row that is complete but for its joining word fills in "and".
    dw_seek.rowfocuschanging.extend([this](long currentrow, long) {
        const auto given = [&](int column) { return !text(currentrow, column).isEmpty(); };
        if (currentrow > 0 && currentrow <= dw_seek.row_count() && given(fieldname) && given(operators) &&
            given(fieldvalue) && !given(mode))
            dw_seek.set_item(currentrow, mode, "and");
    });
    dw_seek.rowfocuschanged.extend([this](long currentrow) {
        if (currentrow > 0)
            restyle(currentrow);
    });
    dw_seek.kdr_dwnprocessenter.extend([this] {
        // Enter moves on like Tab, but in the last cell of the last row it starts a new condition.
        if (dw_seek.row() == dw_seek.row_count() && dw_seek.column() == mode)
            add_row();
        else
            host::press_tab();
        return 1;
    });
}

int kdr_seek::f_center() {
    return center_on_screen(*this);
}

QString kdr_seek::of_convertdatetime(const QString& al_string) {
    const auto text = al_string.trimmed();
    const auto gap = text.indexOf(' ');
    // Without a blank the whole text is the day and the time is midnight; otherwise everything
    // after the first blank is the time.
    QString day = gap < 0 ? text : text.first(gap), hour = gap < 0 ? "00:00:00" : text.sliced(gap).trimmed();
    // Four digits alone are a year that lacks its day.
    if (text.contains(u':') && gap < 0 && host::is_time(text)) {
        // A time alone gets a fixed day, so 08:30 becomes 1900-01-01 08:30:00.
        day = "1900-01-01";
        hour = text;
    }
    const auto date = host::date(day);
    return date.isValid() && host::is_time(hour) ? host::value{QDateTime{date, host::time(hour)}}.to_text() : "";
}

void kdr_seek::add_row() {
    // An entry that is not accepted keeps the cursor where it is, and no row is added.
    if (!dw_seek.accept_aloud("系统提示"))
        return;
    dw_seek.set_row(dw_seek.insert_row());
    dw_seek.set_column(fieldname);
    dw_seek.set_focus();
}

QString kdr_seek::text(long row, int column) const {
    return dw_seek.item(row, column).to_text();
}

// The type of a text column carries its length, as in char(20); it is cut to "char" so that the
// comparisons elsewhere match.
QString kdr_seek::type_of(long row) const {
    const auto type = idw_data->property(text(row, fieldname) + ".coltype");
    return type.startsWith("char") ? "char" : type;
}

// The code table belongs to the value column as a whole, not to one row, so it is set again
// whenever the focus moves to another row. Codes left by the previous column are cleared when the
// new one has none.
void kdr_seek::restyle(long row) {
    if (offer_codes(dw_seek, "fieldvalue", *idw_data, text(row, fieldname)))
        return;
    dw_seek.set_property("fieldvalue.values", "");
    dw_seek.set_property("fieldvalue.edit.codetable", "no");
}

void kdr_seek::check_value(long row) {
    const auto shown = dw_seek.display_text(*dw_seek.layout().object(u"fieldvalue"), row);
    // An empty storevalue makes find refuse the row, unless its operator tests for null.
    if (shown.trimmed().isEmpty())
        return dw_seek.set_item(row, storevalue, "");
    // Has to come before check_values, which reads the operator from the row.
    if (text(row, operators).isEmpty())
        dw_seek.set_item(row, operators, "=");
    // The full-width comma of Chinese input methods separates values too, but in a text it may be part of the value.
    const QRegularExpression comma{type_of(row) == "char" ? "\\s*,\\s*" : "\\s*[,，]\\s*"};
    // Empty parts are skipped, so "10,,20" counts as two values.
    check_values(row, shown.trimmed().split(comma, Qt::SkipEmptyParts));
    dw_seek.set_item(row, fieldvalue, shown);
}

void kdr_seek::check_values(long row, const QStringList& entered) {
    const auto type = type_of(row), how = text(row, operators);
    QStringList pieces;
    for (const auto& one : entered) {
        // Turns a shown text into the data behind it, such as the code of a drop-down entry; a
        // text without a match is used as typed.
        const auto value = dw_seek.typed_value(fieldvalue, one).value_or(one).to_text();
        if (how.contains("isnull"))
            break;
        if (how.contains("like")) {
            // A pattern takes only the first value; the rest are ignored.
            pieces += pattern(how, value);
            break;
        }
        // A value that does not fit is reported and dropped, while the others still count towards
        // the choice of operator below.
        if (const auto piece = operand(type, value); !piece.isNull())
            pieces += piece;
        else
            host::message_box("系统提示", value + refusal(type));
    }
    // Fits the operator to the number of values. Under "=", the entry 1,2 becomes between with "1
    // and 2", and 1,2,3 becomes in with "(1,2,3)"; a single value under in or between becomes "=".
    const bool range = how.contains("between"), choice = how.contains("in");
    if (pieces.size() == 1 && (range || choice))
        dw_seek.set_item(row, operators, "=");
    if (pieces.size() == 2 && !range && !choice)
        dw_seek.set_item(row, operators, "between");
    if (pieces.size() > 2 && !choice)
        dw_seek.set_item(row, operators, "in");
    // Two values are a bracketed list only if the operator was already a choice; otherwise they
    // are the limits of a range.
    const bool listed = pieces.size() > 2 || (pieces.size() == 2 && choice);
    dw_seek.set_item(row, storevalue, listed ? '(' + pieces.join(',') + ')' : pieces.join(" and "));
}

void kdr_seek::find() {
    if (!dw_seek.accept_aloud("系统提示"))
        return;
    const auto refuse = [this](long row, int column, const QString& title, const QString& text) {
        host::message_box(title, text);
        dw_seek.scroll_to_row(row);
        dw_seek.set_column(column);
    };
    // All rows are checked before the filter is touched, so a refusal leaves the list as it was.
    for (long row = 1; row <= dw_seek.row_count(); ++row) {
        for (const int column : {fieldname, operators})
            if (text(row, column).isEmpty())
                return refuse(row, column, "提示", QString{"第 %1 行第 %2 列不能为空!"}.arg(row).arg(column));
        if (!text(row, operators).contains("isnull") && text(row, storevalue).isEmpty())
            return refuse(row, fieldvalue, "系统提示", QString{"第 %1 行字段值没有输入或不合法!"}.arg(row));
        if (text(row, mode).isEmpty())
            dw_seek.set_item(row, mode, "and");
    }
    QString filter;
    // Each condition ends with a blank, and the joining word of the last row is left out: "( price
    // > 10) and ( qty <= 5) ".
    for (long row = 1; row <= dw_seek.row_count(); ++row)
        filter += condition(row) + (row < dw_seek.row_count() ? text(row, mode) + ' ' : QString{});
    idw_data->set_filter(filter);
    idw_data->filter();
    idw_data->set_focus();
    host::close(*this);
}

QString kdr_seek::condition(long row) const {
    const auto name = text(row, fieldname);
    auto how = text(row, operators);
    if (how.contains("isnull")) {
        if (type_of(row) != "char")
            return how + '(' + name + ") ";
        // In a text column, blank counts as null too.
        return QString{how == "isnull" ? "(isnull(%1) or Trim(%1)='') " : "(not isnull(%1)) and Trim(%1)<>'' "}.arg(
            name);
    }
    // Takes off the digit that chose the pattern, since the filter knows only like; the wildcards
    // are already in storevalue.
    if (how.contains("like"))
        how.chop(1);
    return QString{"( %1 %2 %3) "}.arg(name, how, text(row, storevalue));
}
