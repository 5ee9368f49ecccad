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

/// What a click hit: the name of an object in lower case, or "datawindow" where there was none.
struct dwobject {
    QString name = "datawindow";
    QString band;
    QString type;
};

/// The pages on which rows are printed or previewed. Pages count from 0.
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
    text,  ///< columns separated by tabs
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

/// A data window without a control: definition, rows with their states, expressions, reading and saving. The control,
/// drop-down lists and nested reports are built on it. Rows count from 1; columns are given by name or number.
class data_store : public virtual object {
public:
    data_store();
    ~data_store() override;

    // Definition
    const QString& dataobject() const;
    /// Loads the definition, again also when the name is the same. Earlier rows, filter, sort and transaction are gone.
    void set_dataobject(const QString& name);
    /// Takes the text of a definition instead of its name. Returns 1, or -1 when it can't be read.
    int create(const QString& syntax, QString* error = nullptr);
    QString describe(const QString& properties) const;
    /// Returns "" or the text of the first error; the changes after it are made all the same.
    QString modify(const QString& changes);
    /// Copies definition, rows with their states, sort, filter and the rows of drop-downs: all but the transaction.
    void copy_from(const data_store& other);
    /// Like `describe` and `modify` for one property, whose value needs no quotes: for texts of receipts and whatever a
    /// user has typed.
    QString property(const QString& path) const;
    void set_property(const QString& path, const value& v);

    // Rows and the database
    void set_transaction(transaction& transaction);
    /// Returns the number of rows. After an error, which raises dberror, there are no rows, and it returns -1.
    template <class... Arguments>
    long retrieve(const Arguments&... arguments) {
        return retrieve_with(std::initializer_list<value>{value{arguments}...});
    }
    long retrieve_with(std::initializer_list<value> arguments) {
        return retrieve_with(values{arguments.begin(), arguments.size()});
    }
    long retrieve_with(values arguments);

    /// Whether the last retrieve has failed. There are no rows then, but that doesn't mean that the database has none:
    /// code that acts on `row_count() == 0` checks this too. A visible list shows a message and reads again on a click;
    /// a drop-down is read again with its list, or when it is opened.
    bool read_failed() const { return read_fault() != fault::none; }
    enum class fault { none, connection_lost, server_error };
    fault read_fault() const;
    /// Runs the SELECT of the last retrieve again with the same arguments, also when the definition has changed since.
    /// Returns the same as `retrieve`.
    long retrieve_again();
    /// Returns 1 or -1. After a rollback the rows count as changed again, so that the update can be repeated.
    int update();
    void reset();
    /// Writes all rows that are shown into a file. Returns 1, or -1, which leaves an existing file as it was.
    int save_as(const QString& path, file_kind kind, bool headings = true);

    long row_count() const;
    long filtered_count() const;
    long deleted_count() const;
    long modified_count() const;
    /// Inserts a row in front of `before`, 0 = at the end. Returns its number.
    long insert_row(long before = 0);
    int delete_row(long row);
    /// Moves a row in front of `before`, or to the end when there is no such row. Returns 1 or -1.
    int move_row(long from, long before);
    /// From now on shows the rows of another data window, and those of its drop-downs, until either gets a new
    /// definition: what one changes, sorts or filters is seen in both. Returns -1 when the columns differ.
    int share_rows(data_store& source);

    value item(long row, QStringView column) const;
    value item(long row, int column) const;
    decimal item_number(long row, QStringView column) const { return item(row, column).to_decimal(); }
    QString item_text(long row, QStringView column) const { return item(row, column).to_text(); }
    /// Sets a value without raising events, checking or filtering. Throws a script_error when there is no such row or
    /// column.
    void set_item(long row, QStringView column, const value& v);
    void set_item(long row, int column, const value& v);
    void set_items(long row, std::initializer_list<std::pair<QStringView, value>> items);

    // Sort, filter and current row
    int set_filter(const QString& expression);
    int filter();
    int set_sort(const QString& order);
    int sort();
    long find(const QString& expression, long from, long to) const;

    /// The current row, 0 = none. It stays the same record when the rows are sorted, filtered or read again. Once it is
    /// chosen, because the user or a script went to it or did something with it, no other row takes its place when it
    /// is gone. Before that, a new sort or filter makes the first row current.
    long row() const;
    /// Returns the current row to code that is going to do something with it, and so chooses it.
    long choose_row();
    bool row_chosen() const;
    /// Makes no row current until the next filter, sort or retrieve makes the first one current: for a new search.
    void forget_row();
    /// A number that the row keeps however it is sorted and filtered, and that no other row ever gets; -1 for no row.
    long row_id(long row) const;
    /// The row with this `row_id`; 0 when it is gone or filtered out.
    long row_of(long id) const;
    /// What a row keeps also when it is read again: its keys, or its `row_id` as long as it has none. Empty for no row.
    std::vector<value> identity(long row) const;
    /// Sets a value in the row with this `row_id`, also when a filter hides it.
    void set_item_of(long id, int column, const value& v);
    /// Grows whenever the list is to show other rows: by a filter, a reset, or a retrieve of something else.
    unsigned long filter_revision() const;
    virtual int set_row(long row);
    virtual int scroll_to_row(long row);
    int column() const;
    QString column_name() const;  ///< "" without a column
    virtual int set_column(int column);
    void select_row(long row, bool on);
    bool is_selected(long row) const;
    long selected_row(long after) const;

    /// The data store of a drop-down or nested report, null when there is none. Scripts set its transaction and
    /// retrieve it themselves; its errors raise dberror here too.
    data_store* child(QStringView name);

    /// Writes the text of the open field into the row. Returns 1 or -1.
    virtual int accept_text() { return 1; }

    // Texts and attributes as they are shown
    /// The text that an object shows in a row: formatted, or looked up in the drop-down or code table. For a picture,
    /// its file name.
    QString display_text(const definition::clause& object, long row) const;
    /// An attribute of any clause for a row, its expression evaluated; null when not given, 1 and 0 for words like yes
    /// and no.
    value attribute(const definition::clause& object, QStringView name, long row) const;
    /// The shown texts and data of a column's code table or drop-down, in order.
    const std::vector<look_up::entry>& code_table(int column) const;
    /// What a typed text means for a column: the data of the entry that shows it, else the text as a value of the
    /// column's type, without the spaces at its ends; null when it is empty and the column holds no text. Nothing when
    /// it does not fit.
    std::optional<value> typed_value(int column, const QString& text) const;
    value evaluate(const QString& expression, long row) const;
    const definition& layout() const;
    /// Grows with every change of rows, order, items, current row or definition: what was computed before is stale. No
    /// other data store ever has the same one.
    unsigned long revision() const;
    /// Sets the pages for page() and pagecount() in expressions. Returns those before.
    const pagination* set_pagination(const pagination* pages);

    /// Code, text, sql, buffer (0 = rows, 1 = deleted rows), row; 1 keeps the error out of the log.
    event<long, QString, QString, int, long> dberror{*this, "dberror"};
    event<long, long> rowfocuschanging{*this, "rowfocuschanging"};  ///< current, new; 1 keeps the current row
    event<long> rowfocuschanged{*this, "rowfocuschanged"};          ///< 0 = no row is current any more
    event<> retrievestart{*this, "retrievestart"};                  ///< 2 adds to the rows there are
    event<long> retrieveend{*this, "retrieveend"};

protected:
    /// Called after anything that changes what the data window shows.
    virtual void changed() {}
    /// A property that only the control knows, such as firstrowonpage, by its name in lower case. Null leaves the
    /// answer to the definition.
    virtual QString view_property(QStringView) const { return {}; }
    /// False leaves the value to the definition.
    virtual bool set_view_property(QStringView, const QString&) { return false; }

private:
    /// Runs the last SELECT. `other_rows` says whether it asks for something else than the one before.
    long read(bool other_rows);

    struct engine;
    std::unique_ptr<engine> engine_;
};

/// The filter of every search box: rows in which one of the columns contains the text, literally and in any letter
/// case. A number is also found without the spaces that were typed between its digits.
QString contains_filter(std::initializer_list<const char*> columns, const QString& text);

}  // namespace host
