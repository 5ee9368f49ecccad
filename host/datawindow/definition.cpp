/*
 * Turns the text of a data object into a definition and back. The parser reads clause by clause,
 * files each one as table, data, band, object or other, and at the end makes the header texts and
 * cuts the inline values into rows. load picks a registered text before a resource file and hands
 * it to parse, while write puts the clauses out in a fixed order. Attribute, object and column
 * lookups ignore letter case, take the first match and report a miss as null or 0.
 */
#include "host/datawindow/definition.h"

#include <QFile>
#include <QHash>
#include <algorithm>

#include "host/datawindow/property_tree.h"
#include "host/datawindow/syntax.h"
#include "host/value/value.h"

namespace host {
namespace {

// Decides whether a clause goes to `objects` or `others`. The comparison is exact, so the keyword
// must already be in lower case, as run() makes it.
bool draws(QStringView keyword) {
    static constexpr const char16_t* kinds[] = {u"text",   u"column",    u"compute", u"bitmap",
                                                u"line",   u"rectangle", u"ellipse", u"roundrectangle",
                                                u"report", u"button",    u"groupbox"};
    return std::ranges::any_of(kinds, [&](const char16_t* kind) { return keyword == QStringView{kind}; });
}

// One table for the whole process, created on first use. Its keys are in lower case; both users
// lower the name before they touch it.
QHash<QString, QString>& provided() {
    static QHash<QString, QString> texts;
    return texts;
}

// Reads one text into one definition. Inline values are collected in values_ first, because they
// can be cut into rows only when the number of columns is known.
class parser {
public:
    explicit parser(QStringView text) : reader_{text} {}

    // Stops at the first clause that cannot be read and returns false; `into` may then be partly
    // filled, and parse() discards it.
    bool run(definition& into) {
        while (!reader_.at_end()) {
            keyword_ = reader_.word().toLower();
            // This clause has no parentheses: the word after it is skipped, and the semicolon may
            // be absent.
            if (keyword_ == u"release") {
                reader_.word();
                reader_.take(';');
                continue;
            }
            if (keyword_.isEmpty() || !reader_.take('(') || !clause(into))
                return false;
        }
        // Runs after the loop, because the header band may come later in the text than the columns
        // whose texts are placed in it.
        add_headers(into);
        // Values of inline rows come in the order of the columns; a row that is not complete is left out.
        const auto width = into.columns.size();
        // With 3 columns and 7 values this makes two rows and drops the seventh value. The test
        // for width 0 also keeps the loop from running without advancing.
        for (std::size_t i = 0; width > 0 && i + width <= values_.size(); i += width)
            into.data.emplace_back(values_.begin() + i, values_.begin() + i + width);
        return true;
    }
    const QString& keyword() const { return keyword_; }

private:
    // Expects the opening parenthesis to be taken already. A keyword known nowhere here lands in
    // `others`, so write() can put it out again.
    bool clause(definition& into) {
        if (keyword_ == u"table")
            return table(into);
        if (keyword_ == u"data")
            return data();
        if (auto* band = into.band(keyword_))
            return reader_.attributes(*band);
        if (keyword_ == u"datawindow")
            return reader_.attributes(into.datawindow);
        auto& list = draws(keyword_) ? into.objects : into.others;
        return reader_.attributes(list.emplace_back(definition::clause{keyword_, {}}));
    }

    // Reads `column=(...)` entries as columns and every other `name=value` as an attribute of the
    // table itself, until the closing parenthesis.
    bool table(definition& into) {
        while (!reader_.take(')')) {
            const auto name = reader_.word();
            if (name.isEmpty() || !reader_.take('='))
                return false;
            if (same(name, u"column")) {
                definition::table_column column;
                if (!reader_.take('(') || !reader_.attributes(column.attributes))
                    return false;
                const auto text = [&](QStringView attribute) {
                    const auto* found = column.attributes.find(attribute);
                    return found ? *found : QString{};
                };
                // These fields are copies for quick use; the attributes keep the text as it was
                // written, and write() puts out only them. A missing attribute leaves its field
                // null.
                column.name = text(u"name").toLower();
                column.dbname = text(u"dbname");
                column.type = text(u"type").toLower();
                into.columns.push_back(std::move(column));
                continue;
            }
            const auto value = reader_.value();
            if (!value)
                return false;
            // Keeps the first of two equal names, the same one that find() would return.
            if (!into.table.find(name))
                into.table.attributes.emplace_back(name, *value);
        }
        return true;
    }

    bool data() {
        while (!reader_.take(')')) {
            // Without this test, a text that ends before the closing parenthesis would have to be
            // caught by the value reader.
            if (reader_.at_end())
                return false;
            // Must be asked before the value is read, since the quotes are not visible in the
            // result.
            const bool bare = !reader_.at_quote();
            const auto value = reader_.value(u"),");
            if (!value)
                return false;
            // An unquoted null or an empty place becomes a null string, while a quoted "null"
            // stays a text of four letters.
            values_.push_back(bare && (value->isEmpty() || same(*value, u"null")) ? QString{} : *value);
            reader_.take(',');
        }
        return true;
    }

    /// Makes the text above each column that has a `header`.
    static void add_headers(definition& into) {
        // The text is at most 72 high and otherwise leaves 16 free: a band of 100 gives height 72
        // at y 14, a band of 60 gives height 44 at y 8.
        const int room = into.header.number(u"height"), height = std::min(72, room - 16);
        // Collected apart, because inserting into `objects` during the loop would invalidate its
        // iterators.
        std::vector<definition::clause> headers;
        for (auto& column : into.objects) {
            const auto* text = column.find(u"header");
            if (!text)
                continue;
            headers.push_back({u"text"_s,
                               {{u"band"_s, u"header"_s},
                                {u"name"_s, into.name_of(column) + "_t"},
                                {u"text"_s, *text},
                                {u"x"_s, QString::number(column.number(u"x"))},
                                {u"y"_s, QString::number((room - height) / 2)},
                                {u"width"_s, QString::number(column.number(u"width"))},
                                {u"height"_s, QString::number(height)}}});
            // The attribute goes once its text has been copied. If it stayed, a written definition
            // would get a second header text when read again. `text` points into this list and
            // must not be used after this.
            std::erase_if(column.attributes, [](const auto& one) { return same(one.first, u"header"); });
        }
        // Put at the front of the list, so the header texts lie behind all other objects.
        into.objects.insert(into.objects.begin(), headers.begin(), headers.end());
    }

    syntax_reader reader_;
    QString keyword_;
    std::vector<QString> values_;
};

void write_attributes(QString& text, const definition::clause& clause) {
    for (const auto& [name, value] : clause.attributes) {
        // Scripts look for `name=x ` in the text, without quotes.
        const bool bare = same(name, u"name") && !value.isEmpty() &&
                          std::ranges::all_of(value, [](QChar c) { return c.isLetterOrNumber() || c == '_'; });
        // The blank separates the attributes and is also part of what those scripts search for.
        text += name + '=' + (bare ? value : quoted(value)) + ' ';
    }
}

void write_clause(QString& text, const definition::clause& clause) {
    text += clause.keyword + '(';
    write_attributes(text, clause);
    text += u")\n";
}

}  // namespace

// Returns a pointer into the attribute list, which holds only until attributes are added or
// removed.
const QString* definition::clause::find(QStringView attribute) const {
    const auto found = std::ranges::find_if(attributes, [&](const auto& one) { return same(one.first, attribute); });
    return found == attributes.end() ? nullptr : &found->second;
}

// An existing attribute keeps its place in the order and a new one goes to the end. The cast is
// allowed because this object is not const.
void definition::clause::set(QStringView attribute, const QString& value) {
    if (auto* found = const_cast<QString*>(find(attribute)))
        *found = value;
    else
        attributes.emplace_back(attribute.toString(), value);
}

int definition::clause::number(QStringView attribute, int otherwise) const {
    const auto* found = find(attribute);
    if (!found)
        return otherwise;
    bool valid = false;
    // Whole numbers are tried first, then reals: "12" gives 12, "12.9" gives 12, "-3.7" gives -3,
    // and "abc" gives `otherwise`.
    if (const int whole = found->toInt(&valid); valid)
        return whole;
    const double real = found->toDouble(&valid);
    return valid ? static_cast<int>(real) : otherwise;
}

// A column without the attribute is not a key; is_saved() has the opposite default, so a column
// without `update` is saved.
bool definition::table_column::is_key() const {
    const auto* key = attributes.find(u"key");
    return key && truth_word(*key) == u"yes";
}

bool definition::table_column::is_saved() const {
    const auto* update = attributes.find(u"update");
    return !update || truth_word(*update) != u"no";
}

QString definition::table_column::field() const {
    const auto& full = dbname.isEmpty() ? name : dbname;
    // "orders.phone" gives "phone". Without a dot lastIndexOf returns -1, so the cut starts at 0
    // and keeps the whole name.
    return full.sliced(full.lastIndexOf('.') + 1);
}

column_kind definition::table_column::kind() const {
    static constexpr std::pair<const char16_t*, column_kind> kinds[] = {
        {u"long", column_kind::whole},    {u"ulong", column_kind::whole},     {u"int", column_kind::whole},
        {u"integer", column_kind::whole}, {u"decimal", column_kind::scaled},  {u"real", column_kind::real},
        {u"number", column_kind::real},   {u"double", column_kind::real},     {u"date", column_kind::date},
        {u"time", column_kind::time},     {u"datetime", column_kind::moment}, {u"timestamp", column_kind::moment}};
    // Only the part before the parenthesis is compared: "decimal(2)" is looked up as "decimal" and
    // is scaled. "char(40)" leaves "char", which is not in the table, and like any unknown type
    // counts as text.
    const auto word = QStringView{type}.first(type.contains('(') ? type.indexOf('(') : type.size()).trimmed();
    const auto found = std::ranges::find_if(kinds, [&](const auto& one) { return same(word, one.first); });
    return found == std::end(kinds) ? column_kind::text : found->second;
}

int definition::table_column::size() const {
    const auto held = kind();
    // "char(40)" is cut to "40)" and then to "40". Without parentheses the rest is empty and
    // converts to 0.
    return held == column_kind::text || held == column_kind::scaled ? type.section('(', 1).section(')', 0, 0).toInt()
                                                                    : 0;
}

std::optional<definition> definition::parse(QStringView text, QString* error) {
    // Built in place, so that the optional already holds an empty definition for the parser to
    // fill.
    std::optional<definition> result{std::in_place};
    parser parser{text};
    if (!parser.run(*result)) {
        if (error)
            *error = parser.keyword().isEmpty() ? u"A clause was expected."_s
                                                : u"The clause \"%1\" cannot be read."_s.arg(parser.keyword());
        return {};
    }
    if (error)
        error->clear();
    return result;
}

// A missing file gives nothing without a message; a file that opens but cannot be parsed is also
// logged with the clause at fault.
std::optional<definition> definition::load(const QString& dataobject) {
    const auto name = dataobject.toLower();
    if (const auto known = provided().constFind(name); known != provided().constEnd())
        return parse(*known);
    QFile file{u":/dataobjects/%1.dw"_s.arg(name)};
    if (!file.open(QIODevice::ReadOnly))
        return {};
    QString error;
    auto result = parse(QString::fromUtf8(file.readAll()), &error);
    if (!result)
        qWarning("Data object %s: %s", qUtf8Printable(name), qUtf8Printable(error));
    return result;
}

// A second text under the same name replaces the first, whatever the letter case. Definitions
// already loaded don't change.
void definition::provide(const QString& dataobject, const QString& text) {
    provided().insert(dataobject.toLower(), text);
}

QString definition::write() const {
    QString text = "release 7;\n";
    for (const auto* clause : {&datawindow, &header, &summary, &footer, &detail}) write_clause(text, *clause);
    text += u"table(";
    for (const auto& column : columns) {
        text += u"column=(";
        write_attributes(text, column.attributes);
        text += u")\n ";
    }
    write_attributes(text, table);
    text += u")\n";
    if (!data.empty()) {
        text += u"data(";
        // Null goes out without quotes, so that data() can tell it from the text "null". The comma
        // after the last value does no harm, as data() takes it before it looks for the
        // parenthesis.
        for (const auto& row : data)
            for (const auto& value : row) text += (value.isNull() ? u"null"_s : quoted(value)) + ", ";
        text += u")\n";
    }
    for (const auto& object : objects) write_clause(text, object);
    // This clause comes last: the preview finds the end of the text in a saved report by its attribute.
    for (const auto& other : others)
        if (other.keyword != u"htmlgen")
            write_clause(text, other);
    // Stands in for any clause of this keyword that was read, which the loop above leaves out, so
    // the text holds it just once.
    return text + "htmlgen(generateJavaScript=\"1\" )";
}

definition::clause* definition::object(QStringView name) {
    return const_cast<clause*>(std::as_const(*this).object(name));
}

const definition::clause* definition::object(QStringView name) const {
    if (name.startsWith('#')) {
        // column_number gives 0 for a number out of range, so "#3" with two columns finds nothing.
        // The object is matched by its `id`, not by its place in the list.
        const auto number = column_number(name);
        const auto found = std::ranges::find_if(objects, [&](const clause& one) {
            return number > 0 && one.keyword == u"column" && one.number(u"id") == number;
        });
        return found == objects.end() ? nullptr : &*found;
    }
    const auto found = std::ranges::find_if(objects, [&](const clause& one) { return same(name_of(one), name); });
    return found == objects.end() ? nullptr : &*found;
}

// Returns the member itself, so the parser fills the band through this pointer.
definition::clause* definition::band(QStringView name) {
    for (auto* band : {&header, &detail, &summary, &footer})
        if (same(band->keyword, name))
            return band;
    return nullptr;
}

const QString* definition::find(const clause& object, QStringView attribute) const {
    const auto* given = object.find(attribute);
    if (given || !attribute.startsWith(u"font.", Qt::CaseInsensitive))
        return given;
    const auto* name = object.find(u"band");
    // An object that names no band is treated as part of the detail band. The cast is there
    // because band() is not const; the band is only read.
    const auto* band = const_cast<definition*>(this)->band(name ? *name : u"detail"_s);
    return band ? band->find(attribute) : nullptr;
}

QString definition::name_of(const clause& object) const {
    if (const auto* name = object.find(u"name"))
        return name->toLower();
    // A column object without a name borrows one by its id, counted from 1: id 2 takes columns[1].
    // Other nameless objects, and ids out of range, give a null string.
    const auto id = object.keyword == u"column" ? object.number(u"id") : 0;
    return id > 0 && id <= static_cast<int>(columns.size()) ? columns[id - 1].name : QString{};
}

int definition::column_number(QStringView name) const {
    const auto count = static_cast<int>(columns.size());
    if (name.startsWith('#')) {
        // Text that is no number converts to 0 and so counts as no column: of three columns "#2"
        // gives 2, while "#0", "#4" and "#x" give 0.
        const auto number = name.sliced(1).toInt();
        return number > 0 && number <= count ? number : 0;
    }
    const auto found = std::ranges::find_if(columns, [&](const table_column& one) { return same(one.name, name); });
    return found == columns.end() ? 0 : static_cast<int>(found - columns.begin()) + 1;
}

}  // namespace host
