/*
 * Holds a layout with its rows, reads and saves them through a transaction, and answers what a
 * view or script asks about them. The public methods work on an engine, which is also the scope in
 * which expressions are evaluated. A new layout enters through take(), rows from the database
 * through read(); both sort and filter, then settle the current row. Changes end in one of the
 * touch methods, which raise revisions and tell the owner and the data stores that share the rows.
 * Scripts run inside the events, so rows have to be looked up again afterwards.
 */
#include "host/datawindow/data_store.h"

#include <QHash>
#include <QSaveFile>
#include <algorithm>
#include <map>

#include "host/datawindow/column_look.h"
#include "host/datawindow/current_record.h"
#include "host/datawindow/expression.h"
#include "host/datawindow/property_tree.h"
#include "host/datawindow/row_order.h"
#include "host/datawindow/saved_rows.h"
#include "host/datawindow/statements.h"
#include "host/datawindow/syntax.h"
#include "host/object/script_error.h"
#include "host/value/text.h"

namespace host {
namespace {

using record = row_set::record;

/// A parsed attribute: a constant, or an expression that is evaluated for each row.
struct prepared {
    // With an expression, this is the value that counts when the expression gives null.
    value constant;
    std::shared_ptr<const expression> varying;
};

}  // namespace

struct data_store::engine final : expression_scope {
    // Taking an empty definition gives rows_ an object from the start, so the methods needn't test
    // it for null.
    explicit engine(data_store& owner) : owner{owner} { take({}); }
    // The others hold plain pointers to this engine, which must be gone before it is.
    ~engine() { share_no_longer(); }

    // What expressions read
    const definition& layout() const override { return definition_; }
    const row_set& rows() const override { return *rows_; }
    long current_row() const override { return current.row(*rows_); }
    unsigned long data_revision() const override { return data_revision_; }
    // Without a pagination, everything stands on page 1 of 1.
    long page(long row) const override { return pages ? pages->page_of(row) + 1 : 1; }
    long page_count() const override { return pages ? pages->count() : 1; }
    QString shown_text(int column, record record) const override {
        return look_of(column).codes().text_of(rows_->columns()[column - 1].get(record));
    }

    long count() const { return static_cast<long>(rows_->shown().size()); }
    bool exists(long row) const { return row >= 1 && row <= count(); }
    /// The record of a row. Throws a script_error when there is no such row or column.
    record record_with(int column, long row) const {
        if (!exists(row) || column < 1 || column > static_cast<int>(definition_.columns.size()))
            throw script_error{script_error::failed_call, u"There is no item %1 in row %2."_s.arg(column).arg(row)};
        return rows_->shown()[row - 1];
    }
    // A row that doesn't exist gives a place without a record, so expressions can also be
    // evaluated for row 0.
    expression::place place(long row) const {
        return {exists(row) ? rows_->shown()[row - 1] : expression::no_record, row};
    }

    void touch_definition();
    // For changed values or rows. The others get follow(), which calls touch() and not this
    // method; otherwise data stores that share rows would call each other without end.
    void touch_data() {
        ++data_revision_;
        touch();
        for (auto* other : sharing) other->follow(*this);
    }
    /// Updates this data store after another one has changed the rows that both show.
    void follow(const engine& other);
    void share_no_longer();
    property_tree properties();
    // The counter is common to all data stores, so two of them don't show the same revision by
    // chance. The number is raised before changed(), which may already ask for it.
    void touch() {
        revision = ++last_revision;
        owner.changed();
    }

    void take(definition taken);
    /// Sorts and filters new rows as set before.
    void arrange();
    void apply_filter();
    bool move_focus(long to, bool refusable);
    /// From now on no row or column is current, and no row chosen.
    void clear_position();
    /// Finds the current row after rows have gone, or were sorted or filtered (`rearranged`). `had_row` says whether
    /// there was one before.
    void refocus(bool had_row, bool rearranged);

    std::shared_ptr<const expression> compile(const QString& text) const;
    const prepared& prepare(const QString& text) const;

    const column_look& look_of(int column) const;
    data_store* child(const QString& name, const QString& dataobject) const;

    void read_children_again();

    long fail(transaction& at, const row_statement& failed);
    long raise(long code, const QString& text, const QString& sql, bool deleted, long row);

    data_store& owner;
    QString name;
    definition definition_;
    // Shared by the data stores that show the same rows, and with it their order and filtering. To
    // replace all rows, a new object is put here: follow() compares the pointers to tell other
    // rows from changed ones.
    std::shared_ptr<row_set> rows_;
    // Borrowed, so the transaction must outlive its use here. take() forgets it: it has to be set
    // again after each new layout.
    transaction* connection = nullptr;
    fault read_fault = fault::none;
    // Kept for reading again, and to tell whether the next retrieve asks for the same rows.
    row_statement last_select;
    std::shared_ptr<const expression> filter;
    std::optional<row_order> order;
    const pagination* pages = nullptr;
    std::vector<engine*> sharing;  ///< other data stores that show the same rows
    current_record current;
    int column = 0;
    // revision counts what may need painting, including focus and selection; data_revision_ counts
    // changes of values, rows or layout; filter_revision counts the times when a different set of
    // rows may be shown.
    unsigned long revision = 0, data_revision_ = 1, filter_revision = 0;
    static inline unsigned long last_revision = 0;

    // Filled by const methods on demand, and valid for the present definition alone: take() and
    // touch_definition() empty the first three.
    mutable QHash<QString, std::shared_ptr<const expression>> compiled;
    mutable QHash<QString, prepared> attributes;
    mutable std::vector<std::optional<column_look>> looks;  ///< by column
    // By name of the column or report. An entry may be null when its data object couldn't be
    // loaded, so loops over the children have to test it.
    mutable std::map<QString, std::unique_ptr<data_store>> children;
};

namespace {

/// The rows of a drop-down or nested report. When they change, the data window that shows them is painted again.
class child_store final : public data_store {
public:
    explicit child_store(std::function<void()> on_change) : on_change_{std::move(on_change)} {}

private:
    void changed() override {
        if (on_change_)
            on_change_();
    }
    std::function<void()> on_change_;
};

}  // namespace

// Raises no focus events. A chosen row that isn't shown any more leaves no current row; when none
// was chosen, the first row takes its place.
void data_store::engine::follow(const engine& other) {
    if (rows_ != other.rows_) {
        ++filter_revision;
        clear_position();
    }
    // Comes after the comparison above and before current_row(), which has to search the new rows.
    rows_ = other.rows_;
    if (current_row() == 0)
        current.move_to(current.chosen() ? expression::no_record : place(1).record);
    ++data_revision_;
    touch();
}

// Leaves the group on both sides. rows_ still points to the common rows, so take() and
// share_rows() replace it afterwards.
void data_store::engine::share_no_longer() {
    for (auto* other : std::exchange(sharing, {})) std::erase(other->sharing, this);
}

property_tree data_store::engine::properties() {
    return property_tree{definition_, [this](const QString& name, const QString& value) {
                             return owner.set_view_property(name, value);
                         }};
}

void data_store::engine::take(definition taken) {
    share_no_longer();
    definition_ = std::move(taken);
    // The looks point into the engines of the children, so they have to go together.
    children.clear();
    looks.clear();
    rows_ = std::make_shared<row_set>(definition_);
    ++filter_revision;
    compiled.clear();
    attributes.clear();
    const auto* sort = definition_.table.find(u"sort");
    const auto* condition = definition_.table.find(u"filter");
    // Compiled once the new definition and its empty rows are in place, because the expressions
    // are compiled against this scope. A text that doesn't compile means no sorting or no filter.
    order = sort ? row_order::compile(*this, *sort) : std::nullopt;
    filter = condition ? expression::compile(*this, *condition) : nullptr;
    for (const auto& row : definition_.data)
        for (std::size_t i = 0; i < row.size(); ++i) {
            auto& data = rows_->columns()[i];
            // A null string stands for a null value; an empty one is appended like any other text.
            row[i].isNull() ? data.append_null() : data.append(row[i].toUtf8().toStdString());
        }
    rows_->adopt_appended();
    arrange();
    connection = nullptr;
    read_fault = fault::none;
    clear_position();
    // The first row becomes current without an event and without counting as chosen, so a later
    // sort or filter may move on to another first row.
    current.move_to(place(1).record);
    ++data_revision_;
    // Not touch(), because this also runs in the constructor, while the owner is still being
    // built. set_dataobject() and create() call changed() themselves.
    revision = ++last_revision;
}

void data_store::engine::touch_definition() {
    // Computed fields may stand in other expressions, and a look-up depends on the edit style.
    compiled.clear();
    attributes.clear();
    // The children stay: child() returns the same one, with the rows already read, as long as its
    // data object has the same name.
    looks.clear();
    touch_data();
}

void data_store::engine::arrange() {
    // Raised before sorting and filtering, so that their expressions don't meet the old revision
    // together with the new rows.
    ++data_revision_;
    if (order)
        rows_->sort(*order);
    if (filter)
        apply_filter();
}

// Without a filter each record passes, which brings hidden rows back. The row number is 0 because
// rows have no settled numbers while they are being filtered.
void data_store::engine::apply_filter() {
    rows_->filter([this](record record) { return !filter || filter->holds({record, 0}); });
}

void data_store::engine::clear_position() {
    current.clear();
    column = 0;
}

// Asks the script before the move and tells it afterwards. With `refusable` off the question is
// still asked, but the answer is ignored. Returns false when the move is refused or the row has
// gone.
bool data_store::engine::move_focus(long to, bool refusable) {
    // The id stays with the row: when the script deletes row 2 during a move to row 5, the target
    // is found again as row 4.
    const long target = owner.row_id(to);
    if (owner.rowfocuschanging(current_row(), to) != 0 && refusable)
        return false;
    // The script may have deleted rows.
    to = owner.row_of(target);
    if (to == 0)
        return false;
    current.move_to(place(to).record);
    touch();
    if (const long row = current_row())
        owner.rowfocuschanged(row);
    return true;
}

// After sorting or filtering, a current row that nobody chose gives way to the new first row. A
// chosen one stays current wherever it goes; when it disappears, no row replaces it, and the
// script hears of row 0.
void data_store::engine::refocus(bool had_row, bool rearranged) {
    if (current_row() == 0 || (rearranged && !current.chosen() && !current.is(place(1).record)))
        current.move_to(expression::no_record);
    // Before the events, so that their scripts find the new revisions.
    touch_data();
    if (current.exists())
        return;
    if (!current.chosen() && count() > 0)
        move_focus(1, false);
    else if (had_row)
        owner.rowfocuschanged(0);
}

// A text that doesn't compile is remembered too, as null, and isn't tried again for each row. The
// result is a shared pointer, so it stays valid when the cache is emptied.
std::shared_ptr<const expression> data_store::engine::compile(const QString& text) const {
    if (const auto known = compiled.constFind(text); known != compiled.constEnd())
        return *known;
    if (compiled.size() > 1'000)
        compiled.clear();
    return *compiled.insert(text, expression::compile(*this, text));
}

const prepared& data_store::engine::prepare(const QString& text) const {
    if (const auto known = attributes.constFind(text); known != attributes.constEnd())
        return *known;
    // Words for yes and no are tried before numbers, and what is neither stays a text. An empty
    // text is null.
    const auto constant = [](const QString& given) -> value {
        if (given.isEmpty())
            return {};
        const auto word = truth_word(given);
        if (word == u"yes" || word == u"no")
            return word == u"yes";
        const auto number = decimal::parse(given);
        return number ? value{*number} : value{given};
    };
    // An attribute can hold its usual value, a tab and then an expression. The usual value is
    // taken whenever there is a tab, even if the expression doesn't compile.
    const attribute_text written{text};
    prepared made;
    if (written.by_row())
        made.varying = expression::compile(*this, written.expression);
    // A file name with brackets is first taken for an expression. When it isn't one, the whole text counts.
    made.constant = constant(made.varying || text.contains('\t') ? written.usual.toString() : text);
    if (attributes.size() > 1'000)
        attributes.clear();
    // The reference points into the cache, so it must not be kept beyond the next call.
    return *attributes.insert(text, made);
}

// Returns the child made earlier if it still has this data object, and otherwise loads a new one.
// Null when there is no such data object.
data_store* data_store::engine::child(const QString& name, const QString& dataobject) const {
    // This creates an empty entry for a new name, which stays empty if loading fails below.
    auto& held = children[name];
    if (held && held->dataobject().compare(dataobject, Qt::CaseInsensitive) == 0)
        return held.get();
    auto layout = definition::load(dataobject);
    if (!layout) {
        qWarning("There is no data object %s.", qUtf8Printable(dataobject));
        return nullptr;
    }
    // Children are made while const methods look something up, but their later changes have to
    // mark this engine as changed.
    auto& self = const_cast<engine&>(*this);
    // touch() is enough: the values here stay the same, and column_look notices new rows by the
    // revision of the child.
    held = std::make_unique<child_store>([&self] { self.touch(); });
    // Errors of a child are reported to the script of the owner, whose answer decides whether they
    // are logged.
    held->dberror.extend([&self](long code, const QString& text, const QString& sql, int buffer, long row) {
        return self.owner.dberror(code, text, sql, buffer, row);
    });
    held->engine_->name = dataobject;
    held->engine_->take(std::move(*layout));
    return held.get();
}

const column_look& data_store::engine::look_of(int column) const {
    // take() and touch_definition() leave this empty. Callers pass a column number from 1 that
    // exists.
    looks.resize(definition_.columns.size());
    auto& held = looks[column - 1];
    if (!held) {
        const auto* object = definition_.object(u"#%1"_s.arg(column));
        const auto* rows = object && edit_style(*object) == u"dddw" ? object->find(u"dddw.name") : nullptr;
        // Without a drop-down, or when its data object is missing, the list is null and the column
        // falls back on its own code table.
        const auto* list = rows ? child(definition_.columns[column - 1].name, *rows) : nullptr;
        held.emplace(definition_, column, list ? list->engine_.get() : nullptr);
    }
    return *held;
}

data_store::data_store() : engine_{std::make_unique<engine>(*this)} {}
data_store::~data_store() = default;

// Definition

const QString& data_store::dataobject() const {
    return engine_->name;
}

// An empty name gives an empty layout. So does an unknown one, with a warning, and its name is
// kept all the same.
void data_store::set_dataobject(const QString& name) {
    auto layout = name.isEmpty() ? std::optional<definition>{std::in_place} : definition::load(name);
    if (!layout)
        qWarning("There is no data object %s.", qUtf8Printable(name));
    engine_->name = name;
    engine_->take(layout ? std::move(*layout) : definition{});
    changed();
}

// The syntax is parsed first, so a wrong one leaves the present layout and rows as they are.
int data_store::create(const QString& syntax, QString* error) {
    auto layout = definition::parse(syntax, error);
    if (!layout)
        return -1;
    engine_->name.clear();
    engine_->take(std::move(*layout));
    changed();
    return 1;
}

// Gives one line for each property asked for. "evaluate" with an expression and a row is answered
// here; row 0 evaluates without a record, and "!" stands for a wrong expression or a missing row.
QString data_store::describe(const QString& properties) const {
    syntax_reader reader{properties};
    QStringList answers;
    while (!reader.at_end()) {
        const auto path = reader.word();
        if (path.compare(u"evaluate", Qt::CaseInsensitive) == 0 && reader.take('(')) {
            const auto text = reader.value(u",)");
            reader.take(',');
            const auto row = reader.value().value_or(QString{}).toLong();
            reader.take(')');
            const auto compiled = text ? engine_->compile(*text) : nullptr;
            answers += compiled && (row == 0 || engine_->exists(row)) ? evaluate(*text, row).to_text() : u"!"_s;
            continue;
        }
        if (path.isEmpty()) {
            // Steps over what begins no word; otherwise the loop would stay at this place.
            reader.skip();
            continue;
        }
        answers += property(path);
    }
    return answers.join('\n');
}

QString data_store::modify(const QString& changes) {
    auto properties = engine_->properties();
    const auto error = properties.modify(changes);
    // Asked even after an error, because changes before the wrong one may have been made.
    if (properties.changed())
        engine_->touch_definition();
    return error;
}

void data_store::copy_from(const data_store& other) {
    auto& e = *engine_;
    const auto& from = *other.engine_;
    e.name = from.name;
    // The filter and sort order come along, since set_filter() and set_sort() write their texts
    // into the definition and take() compiles them for this scope. The transaction doesn't come
    // along.
    e.take(from.definition_);
    // A copy, not a share: later changes on one side don't show on the other. The current record
    // can be taken over because the copied rows keep their record numbers.
    e.rows_ = std::make_shared<row_set>(*from.rows_);
    e.current = from.current;
    for (const auto& [name, child] : from.children)
        if (child)
            if (auto* own = e.child(name, child->dataobject()))
                own->copy_from(*child);
    e.touch_data();
}

QString data_store::property(const QString& path) const {
    // The view answers first. Only a null answer is passed on to the layout; an empty one counts.
    if (path.startsWith(u"datawindow.", Qt::CaseInsensitive))
        if (auto seen = view_property(path.sliced(11).toLower()); !seen.isNull())
            return seen;
    return property_tree{engine_->definition_}.get(path);
}

void data_store::set_property(const QString& path, const value& v) {
    if (v.is_null())
        return;
    auto properties = engine_->properties();
    if (const auto error = properties.set(path, v.to_text()); !error.isEmpty())
        throw script_error{script_error::failed_call, error};
    if (properties.changed())
        engine_->touch_definition();
}

// Rows and the database

void data_store::set_transaction(transaction& transaction) {
    engine_->connection = &transaction;
}

// An answer of 1 from the script means that it has dealt with the error, which then isn't logged.
// The result is -1 in either case, for the caller to return.
long data_store::engine::raise(long code, const QString& text, const QString& sql, bool deleted, long row) {
    if (owner.dberror(code, text, sql, deleted ? 1 : 0, row) != 1)
        qWarning("Database error %ld: %s", code, qUtf8Printable(text));
    return -1;
}

long data_store::engine::fail(transaction& at, const row_statement& failed) {
    // The script may connect this transaction again: everything is read from it before.
    const auto& shown = rows_->shown();
    const auto found = std::ranges::find(shown, failed.record);
    // Deleted rows and those hidden by the filter have no number, so 0 is reported for them.
    const auto row = failed.deletes || found == shown.end() ? 0 : found - shown.begin() + 1;
    return raise(at.sqldbcode(), at.sqlerrtext(), failed.sql, failed.deletes, row);
}

long data_store::retrieve_with(values arguments) {
    auto& e = *engine_;
    auto select = reading(e.definition_, arguments);
    // The same SELECT with the same arguments reads the same list again, so the current row is
    // worth finding. Otherwise the position is forgotten.
    const bool other_rows = select.sql != e.last_select.sql || select.arguments != e.last_select.arguments;
    e.last_select = std::move(select);
    return read(other_rows);
}

long data_store::retrieve_again() {
    return read(false);
}

long data_store::read(bool other_rows) {
    auto& e = *engine_;
    // A copy, because the script of retrievestart may itself start a retrieve and replace
    // last_select.
    const auto select = e.last_select;
    // An answer of 2 keeps the rows and adds the new ones at the end.
    const bool appends = retrievestart() == 2;
    if (other_rows && !appends) {
        ++e.filter_revision;
        e.clear_position();
    }
    const auto before = e.current;
    // Needs the old rows for the keys, so it comes before they are exchanged.
    e.current.remember_keys(*e.rows_);
    // The list is empty while it is read, and stays so when that fails.
    auto rows = std::exchange(e.rows_, std::make_shared<row_set>(e.definition_));
    if (!appends)
        rows = std::make_shared<row_set>(e.definition_);
    auto& columns = rows->columns();
    const auto take = [&](const row_block& block) {
        // The server may send fewer or more columns than the layout has. Surplus ones are ignored,
        // and missing ones are filled with nulls, since the columns must stay equally long.
        const int given = std::min(block.columns(), static_cast<int>(columns.size()));
        for (int column = 0; column < given; ++column) columns[column].append(block, column);
        for (auto column = static_cast<std::size_t>(given); column < columns.size(); ++column)
            for (int row = 0; row < block.rows(); ++row) columns[column].append_null();
    };
    if (!e.connection || select.sql.isEmpty() || !e.connection->read(select.sql, select.arguments, take)) {
        // A missing transaction or SELECT counts as a server error. Either fault makes a parent
        // read this list again after its own next successful read.
        e.read_fault = e.connection && e.connection->connection_lost() ? fault::connection_lost : fault::server_error;
        e.touch_data();
        if (!e.connection)
            return e.raise(-1, u"The list has no transaction."_s, select.sql, false, 0);
        if (select.sql.isEmpty())
            return e.raise(-1, u"The list has no SELECT."_s, {}, false, 0);
        return e.fail(*e.connection, select);
    }
    // Comes before sorting and filtering, whose expressions may look up texts in these lists.
    e.read_children_again();
    e.rows_ = std::move(rows);
    e.read_fault = fault::none;
    e.rows_->adopt_appended();
    e.arrange();
    // Appending leaves the old records their numbers, so the position from before is simply put
    // back. After a full read the record has to be found by its keys, which searches the rows as
    // sorted and filtered.
    if (appends)
        e.current = before;
    e.refocus(appends ? before.exists() : e.current.find_again(*e.rows_), false);
    // Taken before the event, so the result is what was read even if the script changes the rows.
    const auto count = e.count();
    retrieveend(count);
    return count;
}

data_store::fault data_store::read_fault() const {
    return engine_->read_fault;
}

void data_store::engine::read_children_again() {
    for (const auto& [name, child] : children)
        if (child && child->read_failed())
            child->retrieve_again();
}

// Accepts the text in the open field first, so that it is saved too. The first statement that
// fails ends the saving, and the rows keep their marks as changed. Nothing is committed or rolled
// back here.
int data_store::update() {
    if (accept_text() != 1)
        return -1;
    auto& e = *engine_;
    const auto statements = saving(e.definition_, *e.rows_);
    if (!statements.empty() && !e.connection)
        return static_cast<int>(e.raise(-1, u"The list has no transaction."_s, statements[0].sql, false, 0));
    for (const auto& one : statements)
        if (!e.connection->execute(one.sql, one.arguments))
            return static_cast<int>(e.fail(*e.connection, one));
    auto saved = e.rows_->mark_saved();
    // The rows count as saved from now on, but the transaction may still be rolled back. Then
    // their former marks are restored, so that the next update sends the changes again.
    if (!statements.empty())
        e.connection->when_ended(
            [self = ref{this}, rows = std::weak_ptr{e.rows_}, saved = std::move(saved)](bool committed) {
                // Rows that were replaced in the meantime need no marks. The rows can outlive this
                // data store when another one shares them, so both are tested separately.
                const auto held = committed ? nullptr : rows.lock();
                if (held)
                    held->restore(saved);
                if (held && self)
                    self->engine_->touch_data();
            });
    return 1;
}

int data_store::save_as(const QString& path, file_kind kind, bool headings) {
    const auto content = saved_rows(*this, kind, headings);
    if (!content)
        return -1;
    QSaveFile file{path};
    // QSaveFile replaces the file at commit, so a failed write leaves an existing file as it was.
    return file.open(QIODevice::WriteOnly) && file.write(*content) == content->size() && file.commit() ? 1 : -1;
}

// Forgets the rows without marking them as deleted, so a later update doesn't delete them from the
// database. The layout, filter, sort order and transaction stay.
void data_store::reset() {
    engine_->rows_ = std::make_shared<row_set>(engine_->definition_);
    engine_->read_fault = fault::none;
    ++engine_->filter_revision;
    engine_->clear_position();
    engine_->touch_data();
}

long data_store::row_count() const {
    return engine_->count();
}
long data_store::filtered_count() const {
    return static_cast<long>(engine_->rows_->hidden());
}
long data_store::deleted_count() const {
    return static_cast<long>(engine_->rows_->deleted().size());
}
long data_store::modified_count() const {
    return engine_->rows_->modified();
}

long data_store::insert_row(long before) {
    auto& e = *engine_;
    // A row that doesn't exist, such as 0, means the end.
    const auto row = e.exists(before) ? before : e.count() + 1;
    e.rows_->insert(static_cast<std::size_t>(row - 1));
    // The first row of an empty list becomes current by itself, and nothing remains of an earlier
    // choice. In a list with rows the current one stays.
    if (e.count() == 1)
        e.clear_position();
    e.touch_data();
    if (e.count() == 1)
        e.move_focus(row, false);
    return row;
}

int data_store::delete_row(long row) {
    auto& e = *engine_;
    if (!e.exists(row))
        return -1;
    e.rows_->remove(static_cast<std::size_t>(row - 1));
    // The position still holds the deleted record here, which tells refocus() that there was a
    // current row.
    e.refocus(e.current.exists(), false);
    return 1;
}

int data_store::move_row(long from, long before) {
    auto& e = *engine_;
    if (!e.exists(from))
        return -1;
    e.rows_->move(static_cast<std::size_t>(from - 1),
                  static_cast<std::size_t>(e.exists(before) ? before - 1 : e.count()));
    e.touch_data();
    return 1;
}

// Shows the rows of another data store. Both need the same column types in the same order; the
// names may differ. Drop-downs of columns with the same name share their rows as well.
int data_store::share_rows(data_store& source) {
    auto &e = *engine_, &from = *source.engine_;
    if (&e == &from || !std::ranges::equal(e.definition_.columns, from.definition_.columns, {},
                                           &definition::table_column::type, &definition::table_column::type))
        return -1;
    // Before the list of the source is copied; otherwise a repeated call would find this engine in
    // it.
    e.share_no_longer();
    e.sharing = from.sharing;
    e.sharing.push_back(&from);
    // Each member of the group knows all others. When C joins A, which shares with B, C gets B and
    // A, and each of these gets C.
    for (auto* other : e.sharing) other->sharing.push_back(&e);
    e.follow(from);
    for (const auto& column : e.definition_.columns)
        if (auto *own = child(column.name), *theirs = own ? source.child(column.name) : nullptr; theirs)
            own->share_rows(*theirs);
    return 1;
}

// Columns come first, then computed fields of that name, which are evaluated for the row. Throws a
// script_error when there is neither, or no such row.
value data_store::item(long row, QStringView column) const {
    const auto& e = *engine_;
    if (const auto number = e.definition_.column_number(column))
        return item(row, number);
    const auto* object = e.definition_.object(column);
    const auto* text = object && object->keyword == u"compute" ? object->find(u"expression") : nullptr;
    if (!text || !e.exists(row))
        throw script_error{script_error::failed_call, u"There is no item \"%1\" in row %2."_s.arg(column).arg(row)};
    return evaluate(*text, row);
}

value data_store::item(long row, int column) const {
    const auto record = engine_->record_with(column, row);
    return engine_->rows_->columns()[column - 1].get(record);
}

void data_store::set_item(long row, QStringView column, const value& v) {
    const auto number = engine_->definition_.column_number(column);
    if (number == 0)
        throw script_error{script_error::failed_call, u"There is no column \"%1\"."_s.arg(column)};
    set_item(row, number, v);
}

void data_store::set_items(long row, std::initializer_list<std::pair<QStringView, value>> items) {
    for (const auto& [column, value] : items) set_item(row, column, value);
}

void data_store::set_item(long row, int column, const value& v) {
    engine_->rows_->write(engine_->record_with(column, row), column, v);
    engine_->touch_data();
}

// Sort, filter and current row

int data_store::set_filter(const QString& expression) {
    auto compiled = expression.trimmed().isEmpty() ? nullptr : expression::compile(*engine_, expression);
    if (!compiled && !expression.trimmed().isEmpty())
        return -1;
    engine_->filter = std::move(compiled);
    engine_->definition_.table.set(u"filter", expression);
    return 1;
}

int data_store::filter() {
    auto& e = *engine_;
    ++e.filter_revision;
    e.apply_filter();
    e.refocus(e.current.exists(), true);
    return 1;
}

int data_store::set_sort(const QString& order) {
    auto compiled = order.trimmed().isEmpty() ? std::nullopt : row_order::compile(*engine_, order);
    if (!compiled && !order.trimmed().isEmpty())
        return -1;
    engine_->order = std::move(compiled);
    engine_->definition_.table.set(u"sort", order);
    return 1;
}

int data_store::sort() {
    auto& e = *engine_;
    if (e.order)
        e.rows_->sort(*e.order);
    // Also without a sort order, so that the current row is settled and the change announced in
    // either case.
    e.refocus(e.current.exists(), true);
    return 1;
}

long data_store::find(const QString& expression, long from, long to) const {
    const auto compiled = engine_->compile(expression);
    if (!compiled)
        return -1;
    // Searches forwards only and limits both ends to the existing rows, so from 5 to 2 finds
    // nothing and gives 0. A wrong expression gives -1.
    for (auto row = std::max(from, 1L); row <= std::min(to, row_count()); ++row)
        if (compiled->holds(engine_->place(row)))
            return row;
    return 0;
}

long data_store::row() const {
    return engine_->current_row();
}

long data_store::choose_row() {
    const long row = this->row();
    if (row > 0)
        engine_->current.choose();
    return row;
}

void data_store::forget_row() {
    ++engine_->filter_revision;
    engine_->clear_position();
    // The values haven't changed, so data stores that share the rows needn't hear of it.
    engine_->touch();
}

// The id belongs to the record and stays the same when sorting or filtering gives the row another
// number. -1 when there is no such row.
long data_store::row_id(long row) const {
    return engine_->exists(row) ? engine_->rows_->id_of(engine_->place(row).record) : -1;
}

long data_store::row_of(long id) const {
    const auto& rows = *engine_->rows_;
    const auto found = std::ranges::find(rows.shown(), id, [&](record one) { return rows.id_of(one); });
    return found == rows.shown().end() ? 0 : found - rows.shown().begin() + 1;
}

std::vector<value> data_store::identity(long row) const {
    if (!engine_->exists(row))
        return {};
    auto keys = engine_->rows_->keys_of(engine_->place(row).record);
    // A row without complete keys, such as a new one, is known by its id instead.
    if (keys.empty() || std::ranges::any_of(keys, &value::is_null))
        return {row_id(row)};
    return keys;
}

void data_store::set_item_of(long id, int column, const value& v) {
    auto& rows = *engine_->rows_;
    // Searches all records, so a row hidden by the filter is written too. A row that has gone is
    // passed over silently.
    const auto found = std::ranges::find(rows.all(), id, [&](record one) { return rows.id_of(one); });
    if (found == rows.all().end())
        return;
    rows.write(*found, column, v);
    engine_->touch_data();
}

unsigned long data_store::filter_revision() const {
    return engine_->filter_revision;
}

int data_store::set_row(long row) {
    if (!engine_->exists(row))
        return -1;
    // Comes before the move, so that the scripts of the focus events already see the row as
    // chosen. It stays so when the move is refused.
    engine_->current.choose();
    return row == this->row() || engine_->move_focus(row, true) ? 1 : -1;
}

bool data_store::row_chosen() const {
    return engine_->current.chosen();
}

int data_store::scroll_to_row(long row) {
    // An empty list gives row 1, which set_row() then refuses with -1.
    return set_row(std::clamp(row, 1L, std::max(row_count(), 1L)));
}

int data_store::column() const {
    return engine_->column;
}

QString data_store::column_name() const {
    return column() > 0 ? layout().columns[column() - 1].name : "";
}

int data_store::set_column(int column) {
    if (column < 1 || column > static_cast<int>(engine_->definition_.columns.size()))
        return -1;
    engine_->column = column;
    return 1;
}

// Row 0 means all rows that are shown; hidden ones keep their selection.
void data_store::select_row(long row, bool on) {
    auto& e = *engine_;
    for (auto one = row == 0 ? 1 : row; one <= (row == 0 ? e.count() : row); ++one)
        if (e.exists(one))
            e.rows_->select(e.place(one).record, on);
    e.touch();
}

bool data_store::is_selected(long row) const {
    return engine_->exists(row) && engine_->rows_->selected(engine_->place(row).record);
}

// The row given isn't looked at itself, so a loop can start with 0 and pass each result on until 0
// comes back.
long data_store::selected_row(long after) const {
    for (auto row = std::max(after, 0L) + 1; row <= row_count(); ++row)
        if (is_selected(row))
            return row;
    return 0;
}

data_store* data_store::child(QStringView name) {
    auto& e = *engine_;
    // look_of() has to run first: it creates the drop-down that is then taken from the children.
    if (const auto column = e.definition_.column_number(name))
        return e.look_of(column).has_list() ? e.children[e.definition_.columns[column - 1].name].get() : nullptr;
    const auto* object = e.definition_.object(name);
    const auto* dataobject = object && object->keyword == u"report" ? object->find(u"dataobject") : nullptr;
    return dataobject ? e.child(e.definition_.name_of(*object), *dataobject) : nullptr;
}

// Texts and attributes as they are shown

QString data_store::display_text(const definition::clause& object, long row) const {
    const auto& e = *engine_;
    const auto given = [&](QStringView name) {
        const auto* found = object.find(name);
        return found ? *found : QString{};
    };
    if (object.keyword == u"bitmap")
        return attribute(object, u"filename", row).to_text();
    if (object.keyword == u"compute")
        return format(evaluate(given(u"expression"), row), given(u"format"));
    if (object.keyword != u"column")
        return given(u"text");
    const auto column = object.number(u"id");
    if (!e.exists(row) || column < 1 || column > static_cast<int>(e.definition_.columns.size()))
        return {};
    // item() can't throw here, because the row and the column were tested above.
    return e.look_of(column).shown(item(row, column), object);
}

value data_store::attribute(const definition::clause& object, QStringView name, long row) const {
    const auto* given = object.find(name);
    if (!given)
        return {};
    // The text of other attributes is returned as it is, even when it contains a tab.
    if (!is_computable(name))
        return *given;
    const auto& prepared = engine_->prepare(*given);
    if (!prepared.varying)
        return prepared.constant;
    const auto constant = prepared.constant;
    const auto v = prepared.varying->evaluate(engine_->place(row));
    return v.is_null() ? constant : v;
}

const std::vector<look_up::entry>& data_store::code_table(int column) const {
    return engine_->look_of(column).codes().entries();
}

std::optional<value> data_store::typed_value(int column, const QString& text) const {
    return engine_->look_of(column).meant(text, engine_->rows_->columns()[column - 1]);
}

value data_store::evaluate(const QString& expression, long row) const {
    const auto compiled = engine_->compile(expression);
    return compiled ? compiled->evaluate(engine_->place(row)) : value{};
}

const definition& data_store::layout() const {
    return engine_->definition_;
}
unsigned long data_store::revision() const {
    return engine_->revision;
}

// Returns the former pagination, so that the caller can put it back. The new one is borrowed and
// must live until it is replaced.
const pagination* data_store::set_pagination(const pagination* pages) {
    return std::exchange(engine_->pages, pages);
}

// Builds a filter that finds the text in any of the columns. When the text without its spaces is a
// different number text, that is sought too: two columns then give four conditions. An empty text
// gives an empty filter, which set_filter() takes for none.
QString contains_filter(std::initializer_list<const char*> columns, const QString& text) {
    QStringList parts, texts{text};
    if (const QString number = unspaced_number(text); number != text)
        texts += number;
    for (const QString& one : texts)
        for (const auto* column : columns) parts += u"contains(%1,%2)"_s.arg(QString::fromUtf8(column), quoted(one));
    return text.isEmpty() ? QString{} : parts.join(u" or ");
}

}  // namespace host
