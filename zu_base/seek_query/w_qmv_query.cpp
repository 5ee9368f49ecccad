/*
 * Lets the user put together an SQL condition from comparisons on the columns of a list. The
 * single row of dw_2 is the entry form, and dw_3 collects the finished comparisons, each with its
 * SQL text beside what the user sees. Choosing a column sets type_ and fits operators and value
 * cell to it; add() later relies on type_ to check and write the value. The text reaches the
 * caller's `condition` only when pb_ok joins the rows of dw_3 in their order.
 */
#include "zu_base/seek_query/w_qmv_query.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "zu_base/seek_query/offer_codes.h"
#include "zu_base/seek_query/select_text.h"

namespace {

// Column numbers of dw_qmv_query, used where a call takes a number instead of a name. They start
// at 1 and must follow the column order of that data object.
enum : int { column_name = 1, column_compare, column_result, column_conn, sql };

/// A text as an SQL literal. In a LIKE pattern a backslash has to be doubled once more.
QString literal(QString text, bool pattern) {
    // One typed backslash becomes two here and four after the next line; in an ordinary literal it
    // becomes two. A quote is doubled, so O'Neil gives O''Neil.
    if (pattern)
        text.replace('\\', "\\\\");
    return text.replace('\\', "\\\\").replace('\'', "''");
}

// Writes one comparison, with a blank at its end so that a connector can follow directly. The
// three-argument arg() fills the markers in one pass, so a %1 inside a value isn't replaced again.
QString piece(const QString& type, const QString& name, const QString& how, const QString& value) {
    if (type.startsWith("date"))
        return QString{"date(%1) %2 date('%3') "}.arg(name, how, value);
    // Numbers share the operator code "not like" with text, so it is turned into <> here: code 5
    // gives "code <> 5". The value stands without quotes, which is why add() lets only numbers
    // through.
    if (!type.startsWith("char"))
        return QString{"%1 %2 %3 "}.arg(name, how == "not like" ? "<>" : how, value);
    const auto text = literal(value, how.contains("like"));
    const auto like = [&](const char* before, const char* after) {
        return name + " like '" + before + text + after + "' ";
    };
    if (how == "llike")
        return like("", "%");
    if (how == "rlike")
        return like("%", "");
    // "like" finds the text anywhere, while "not like" gets no percent signs and so is compared
    // with the whole text.
    return how == "like" ? like("%", "%") : name + ' ' + how + " '" + text + "' ";
}

}  // namespace

// Both references are kept, `condition` by the button handlers, so the list and the string must
// outlive the window.
w_qmv_query::w_qmv_query(host::data_window& data, QString& condition)
    : window{{.width = 2857,
              .height = 1260,
              .title = "查询窗口",
              .windowtype = host::window_type::response,
              .resizable = false,
              .center = true,
              .backcolor = host::button_face}},
      data_{data} {
    pb_ok.set_default(true);
    pb_can.set_cancel(true);
    open.extend([this] {
        dw_2.modify("#1.background.color=16777215");
        // The list shares the data object of the entry row, so it loses its header and its first
        // three columns are locked. column_conn is left out, so that a connector can still be
        // changed.
        dw_3.modify(
            "datawindow.header.height = 0 column_name.tabsequence = 0 column_compare.tabsequence = 0 "
            "column_result.edit.displayonly = 'yes'");
        fill_names();
        dw_2.set_focus();
    });
    dw_2.itemchanged.extend([this](long, const host::dwobject& dwo, const QString& data) {
        const host::painting_off still{dw_2.widget()};
        if (dwo.name == "column_name")
            take_column(data);
        dw_2.set_column(column_result);
    });
    // Order matters, because pb_ok joins the comparisons from top to bottom.
    ue_me_moveup.extend([this] {
        if (dw_3.row() > 1)
            dw_3.move_row(dw_3.row(), dw_3.row() - 1);
    });
    // Moves the row below up by one instead of the current one down: with row 2 current, row 3
    // goes before it.
    ue_me_movedown.extend([this] {
        if (const long row = dw_3.row(); row > 0 && row < dw_3.row_count())
            dw_3.move_row(row + 1, row);
    });
    pb_add.clicked.extend([this] {
        if (!add(false))
            return;
        // Column and operator stay, so another value for the same column can be entered at once.
        dw_2.set_items(1, {{u"column_result", ""}, {u"column_conn", ""}});
        dw_2.set_column(column_name);
        dw_2.set_focus();
    });
    pb_del.clicked.extend([this] {
        const long row = dw_3.row();
        dw_3.delete_row(row);
        // Selects the row that moved up into the gap, or the new last one: after deleting row 3 of
        // 3 this is row 2.
        dw_3.set_row(std::min(row, dw_3.row_count()));
    });
    pb_can.clicked.extend([this, &condition] {
        condition = "";
        host::close(*this);
    });
    pb_ok.clicked.extend([this, &condition] {
        // A complete entry row is taken along even if it was not added before. A wrong value in it
        // keeps the dialog open.
        if (!add(true))
            return;
        condition = "";
        // Each connector stands between its own row and the next, so that of the last row is
        // dropped. "a = 1 " with "and", then "b = 2 ", gives "a = 1 and b = 2 ".
        for (long row = 1; row <= dw_3.row_count(); ++row)
            condition += dw_3.item_text(row, u"sql") +
                         (row < dw_3.row_count() ? dw_3.item_text(row, u"column_conn") + ' ' : QString{});
        host::close(*this);
    });
}

void w_qmv_query::fill_names() {
    std::vector<host::look_up::entry> names;
    for (const auto& column : data_.layout().columns) {
        const auto caption = data_.property(column.name + "_t.text");
        // "?" and "!" are the answers for a property without a value and for an unknown object. A
        // column without a usable heading object, named like the column plus "_t", is therefore
        // not offered.
        if (data_.property(column.name + ".visible") == "1" && !caption.isEmpty() && caption != "?" && caption != "!")
            names.push_back({caption, column.name});
    }
    dw_2.set_property("column_name.values", host::code_values(names));
    dw_2.insert_row();
}

// type_ has to be set before set_value_cell, which reads it. The old entries are cleared first,
// because wf_setddlb then puts "=" into the operator.
void w_qmv_query::take_column(const QString& name) {
    dw_2.set_items(1, {{u"column_result", ""}, {u"column_compare", ""}, {u"column_conn", ""}});
    type_ = data_.property(name + ".coltype").toLower();
    wf_setddlb(type_, data_.property(name + ".edit.style") == "dddw");
    set_value_cell(name);
}

int w_qmv_query::wf_setddlb(const QString& as_type, bool ab_dddw) {
    const host::look_up::entry equal{"等于", "="}, other{"不等于", "not like"};
    std::vector<host::look_up::entry> operators{equal};
    const bool is_text = as_type.startsWith("char"), is_day = as_type.startsWith("date");
    // Dates keep their order comparisons even with a drop-down, numbers lose them, and text has
    // none in either case.
    if (!is_text && (is_day || !ab_dddw))
        operators.insert(operators.end(), {{"大于", ">"}, {"大于等于", ">="}, {"小于", "<"}, {"小于等于", "<="}});
    operators.push_back(is_day ? host::look_up::entry{"不等于", "<>"} : other);
    if (is_text)
        operators.push_back({"包含", "like"});
    dw_2.set_property("column_compare.values", host::code_values(operators));
    // "=" is in every list built above, so it fits whatever column was chosen.
    dw_2.set_item(1, column_compare, "=");
    return 1;
}

void w_qmv_query::set_value_cell(const QString& name) {
    const auto of_column = [&](const char* property) { return data_.property(name + property); };
    const auto set_cell = [this](const char* property, const QString& value) {
        dw_2.set_property(QString{"column_result"} + property, value);
    };
    const auto known = [](const QString& answer) { return answer != "?" && answer != "!"; };
    // A check box starts in its "off" state, so the value counts as filled in even if the user
    // never clicks it.
    if (const auto on = of_column(".checkbox.on"); known(on)) {
        set_cell(".values", known(of_column(".values")) ? of_column(".values") : "");
        set_cell(".checkbox.text", of_column(".checkbox.text"));
        set_cell(".checkbox.off", of_column(".checkbox.off"));
        set_cell(".checkbox.on", on);
        dw_2.set_item(1, column_result, of_column(".checkbox.off"));
        return;
    }
    if (offer_codes(dw_2, "column_result", data_, name))
        return;
    // Removes the choices that the column chosen before may have left in the cell.
    set_cell(".values", "");
    // Only columns of text keep their mask: on a number it would hide the decimal point.
    const auto mask = of_column(".editmask.mask");
    if (type_.startsWith("date"))
        set_cell(".editmask.mask", "####.##.##");
    else if (type_.startsWith("char") && known(mask))
        set_cell(".editmask.mask", mask);
    else
        set_cell(".edit.limit", "40");
}

bool w_qmv_query::refuse(int column, const QString& text) {
    host::message_box("错误", text, host::icon::exclamation);
    dw_2.set_column(column);
    dw_2.set_focus();
    return false;
}

bool w_qmv_query::add(bool may_be_incomplete) {
    // Text still being typed is not yet in the row, and the checks below read the row.
    if (!dw_2.accept_aloud("错误"))
        return false;
    const std::pair<int, const char*> needed[] = {
        {column_name, "项目不能为空！"}, {column_compare, "条件不能为空！"}, {column_result, "结果不能为空！"}};
    // Stops at the first empty cell. When the dialog is ending, true comes back without a new row
    // in dw_3.
    for (const auto& [column, text] : needed)
        if (dw_2.item(1, column).to_text().isEmpty())
            return may_be_incomplete || refuse(column, text);
    if (dw_2.item_text(1, u"column_conn").isEmpty())
        dw_2.set_item(1, column_conn, "and");

    auto value = dw_2.item_text(1, u"column_result");
    if (!type_.startsWith("char"))
        value = host::plain_characters(value).trimmed();
    if (type_.startsWith("date")) {
        // An impossible date gives an empty text, which is how it is recognised.
        value = host::date(value).toString(u"yyyy.MM.dd");
        if (value.isEmpty())
            return refuse(column_result, "时间输入错误！\r\n\r\n输入时间格式为 yyyy.mm.dd ");
    } else if (!type_.startsWith("char") && !host::is_number(value)) {
        return refuse(column_result, "数据类型错误！");
    }
    // The list shows captions and display texts, whereas the SQL is made from the codes behind
    // them.
    const auto shown = [this](const char16_t* column) { return dw_2.display_text(*dw_2.layout().object(column), 1); };
    const auto source = source_of(data_.layout(), dw_2.item_text(1, u"column_name"));
    const long row = dw_3.insert_row();
    dw_3.set_items(row, {{u"column_name", shown(u"column_name")},
                         {u"column_compare", shown(u"column_compare")},
                         {u"column_result", shown(u"column_result")},
                         {u"column_conn", dw_2.item(1, column_conn)},
                         {u"sql", piece(type_, source, dw_2.item_text(1, u"column_compare"), value)}});
    dw_3.scroll_to_row(row);
    return true;
}
