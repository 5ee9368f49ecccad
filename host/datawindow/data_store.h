#pragma once

#include <QString>
#include <initializer_list>
#include <memory>

#include "host/database/transaction.h"
#include "host/datawindow/definition.h"
#include "host/datawindow/look_up.h"
#include "host/object/event.h"
#include "host/value/value.h"

namespace host {

/// What a click hit: an object of the layout, in lower case; "datawindow" where there was none.
struct dwobject {
    QString name = "datawindow";
    QString band;
    QString type;
};

/// Where rows lie on paper, for as long as somebody prints or previews them. Pages count from 0.
class pagination {
public:
    virtual int count() const = 0;
    virtual int page_of(long row) const = 0;

protected:
    ~pagination() = default;
};

/// What rows can be saved as.
enum class file_kind {
    csv,
    text,  ///< columns divided by tabs
    dbase2,
    dbase3,
    dif,
    excel,
    excel5,
    html_table,
    ps_report,  ///< definition and rows, to be opened again in a preview
    sql_insert,
    sylk,
    wks,
    wk1,
    wmf  ///< a picture of the first page
};

/// A data window without its picture: definition, rows with their states, expressions, reading and saving. The control,
/// drop-down lists and nested reports are built on it. Rows count from 1; columns answer to name or number.
class data_store : public virtual object {
public:
    data_store();
    ~data_store() override;

    // Definition
    const QString& dataobject() const;
    /// A fresh copy, for the same name too: no rows, filter or sort, and no transaction.
    void set_dataobject(const QString& name);
    /// From the text of a definition; 1 or -1.
    int create(const QString& syntax, QString* error = nullptr);
    QString describe(const QString& properties) const;
    /// "" or an error text; goes on after a part that fails.
    QString modify(const QString& changes);
    /// Definition, rows with their states, order and choice, and what its drop-downs hold: all but the transaction.
    void copy_from(const data_store& other);
    /// The same properties as values, without quoting: texts of receipts and anything that a user typed.
    QString property(const QString& path) const;
    void set_property(const QString& path, const value& v);

    // Rows and the database
    void set_transaction(transaction& transaction);
    /// The number of rows, or -1 and no rows after dberror.
    template <class... Arguments>
    long retrieve(const Arguments&... arguments) {
        return retrieve_with(std::initializer_list<value>{value{arguments}...});
    }
    long retrieve_with(std::initializer_list<value> arguments) {
        return retrieve_with(values{arguments.begin(), arguments.size()});
    }
    long retrieve_with(values arguments);

    /// There are no rows because the last retrieve has failed: nobody knows how many there are. Who decides by
    /// `row_count` asks this too. A list that is seen says so and reads again when it is clicked; a drop-down is read
    /// again with its list, or when it is opened.
    bool read_failed() const { return read_fault() != fault::none; }
    enum class fault { none, line_lost, server_error };
    fault read_fault() const;
    /// What the last retrieve has asked for, whatever became of the SELECT since; gives what that gives. A retrieve
    /// with the same arguments is the same.
    long retrieve_again();
    /// 1, else -1. Saved rows keep the state they had until the transaction has committed, so that an update that was
    /// rolled back can be repeated.
    int update();
    void reset();
    /// All rows as they are shown, in a new file or in place of an old one: whole, or not at all. 1 or -1.
    int save_as(const QString& path, file_kind kind, bool headings = true);

    long row_count() const;
    long filtered_count() const;
    long deleted_count() const;
    long modified_count() const;
    /// Before `before`, 0 = at the end; gives the row.
    long insert_row(long before = 0);
    int delete_row(long row);
    /// In front of `before`, or behind the last one; 1 or -1.
    int move_row(long from, long before);
    /// Shows the rows of another data window from now on, and those of its drop-downs, until either gets a new
    /// definition: what one changes, sorts or filters is seen in both. -1 when the columns differ.
    int share_rows(data_store& source);

    value item(long row, QStringView column) const;
    value item(long row, int column) const;
    decimal item_number(long row, QStringView column) const { return item(row, column).to_decimal(); }
    QString item_text(long row, QStringView column) const { return item(row, column).to_text(); }
    /// Raises no event, checks nothing, filters nothing. A row or column that does not exist is a script_error.
    void set_item(long row, QStringView column, const value& v);
    void set_item(long row, int column, const value& v);
    void set_items(long row, std::initializer_list<std::pair<QStringView, value>> items);

    // Order and choice
    int set_filter(const QString& expression);
    int filter();
    int set_sort(const QString& order);
    int sort();
    long find(const QString& expression, long from, long to) const;

    /// The current row is a record, not a place: sorted, filtered or read again, told by its keys, it stays the same
    /// one. Once it is chosen, since somebody went to it or did something with it, no other one takes its place: when
    /// it is gone, none is current, 0. Before that it gives way to the first row of another order or filter.
    long row() const;
    /// The same for something to be done with it: it is chosen then.
    long take_row();
    bool row_chosen() const;
    /// Another one is looked for: none is current until the next filter, sort or retrieve has found the first.
    void forget_row();
    /// A number that the row keeps wherever filters and sorts put it, and that no other one ever has; -1 for no row.
    long row_id(long row) const;
    /// Gives the row with this number an item, also where a filter hides it.
    void set_item_of(long id, int column, const value& v);
    /// Grows whenever other rows are to be shown, by a filter or because others are asked for.
    unsigned long filter_revision() const;
    virtual int set_row(long row);
    virtual int scroll_to_row(long row);
    int column() const;
    QString column_name() const;  ///< "" without a column
    virtual int set_column(int column);
    void select_row(long row, bool on);
    bool is_selected(long row) const;
    long selected_row(long after) const;

    /// The rows of a drop-down or nested report: bound and retrieved by the script alone; its errors are reported here
    /// too. Null when there is none.
    data_store* child(QStringView name);

    /// Takes what stands in the editor into the row; 1 or -1.
    virtual int accept_text() { return 1; }

    // What the painter asks for each object and row.
    /// The text as shown: formatted, looked up in the drop-down or code table. Of a picture, its file name.
    QString display_text(const definition::clause& object, long row) const;
    /// An attribute for a row, its expression evaluated; null when not given, 1 and 0 for words like yes and no. Any
    /// clause may be asked: a band or the data window itself too.
    value attribute(const definition::clause& object, QStringView name, long row) const;
    /// The shown texts and data of a column's code table, in order.
    const std::vector<look_up::entry>& code_table(int column) const;
    /// What a typed text means for a column: the data of the entry that shows it, else the text as a value of the
    /// column's type; null when it is empty and the column holds no text. Nothing when it does not fit.
    std::optional<value> typed_value(int column, const QString& text) const;
    value evaluate(const QString& expression, long row) const;
    const definition& layout() const;
    /// Grows with every change of rows, order, items, current row or definition: what was computed before is stale.
    unsigned long revision() const;
    /// Who answers page() and pagecount() in expressions; gives the one before.
    const pagination* set_pagination(const pagination* pages);

    /// Code, text, sql, buffer (0 = rows, 1 = deleted rows), row; 1 = no message.
    event<long, QString, QString, int, long> dberror{*this, "dberror"};
    event<long, long> rowfocuschanging{*this, "rowfocuschanging"};  ///< current, new; 1 keeps the current row
    event<long> rowfocuschanged{*this, "rowfocuschanged"};          ///< 0: the current one is gone
    event<> retrievestart{*this, "retrievestart"};                  ///< 2 keeps the rows there are
    event<long> retrieveend{*this, "retrieveend"};

protected:
    /// Called after anything that changes what is seen.
    virtual void changed() {}
    /// Properties of the data window that only its picture knows, in lower case: firstrowonpage,
    /// horizontalscrollposition …; null leaves the answer to the definition.
    virtual QString view_property(QStringView) const { return {}; }
    /// False leaves the value to the definition.
    virtual bool set_view_property(QStringView, const QString&) { return false; }

private:
    /// What is asked for now; `others` than before.
    long read(bool others);

    struct engine;
    std::unique_ptr<engine> engine_;
};

/// One function for every search box: rows in which one of the columns holds the text, literally, in any letter case; a
/// number also without the blanks between its digits.
QString contains_filter(std::initializer_list<const char*> columns, const QString& text);

}  // namespace host
