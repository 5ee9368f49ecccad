/*
 * Reads and changes a definition through dotted paths. find() turns a path into a clause, a column
 * number of the table and an attribute in lower case, and both get() and set() start from that.
 * get() looks for a written value first and then falls back on the table of known attributes.
 * modify() reads a text of changes and passes each one to set(), create() or destroy(), which note
 * in changed_ that the definition is no longer the same.
 */
#include "host/datawindow/property_tree.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "host/datawindow/syntax.h"
#include "host/value/value.h"

namespace host {
namespace {

// The order is a ranking: edit_style() takes the first style here that a column has attributes of.
// A column with both `edit.limit` and `dddw.name` is therefore a dddw.
constexpr const char16_t* styles[] = {u"dddw", u"ddlb", u"checkbox", u"radiobuttons", u"editmask", u"edit"};

/// An attribute that the program knows.
struct known {
    // Each kind is a bit of its own, so one entry of the table can serve several kinds of clauses
    // and find() can test them with a single `&`. Lines are not among the boxes, because they have
    // two end points instead of a position and a size.
    enum kind : unsigned {
        window = 1,
        table = 2,
        table_column = 4,
        band = 8,
        text = 16,
        column = 32,
        compute = 64,
        picture = 128,
        line = 256,
        shape = 512,
        report = 1024,
        texts = text | column | compute,
        boxes = texts | picture | shape | report,
        objects = boxes | line
    };
    const char16_t* name;
    unsigned of;                   ///< the kinds of clauses that have it
    const char16_t* value = u"?";  ///< when it is not given

    static const known all[];
    static const known* find(QStringView keyword, QStringView attribute);
};
// get() answers from here when nothing is written: the `x` of a text gives "0", its `color` gives
// "?", and the `x` of a line gives "!", because no entry covers it. An attribute missing here can
// still be set, and get() then returns the written value.
const known known::all[] = {
    {u"name", table_column | objects},
    {u"band", objects},
    {u"tag", objects},
    {u"visible", objects, u"1"},
    {u"pointer", window | objects},
    {u"x", boxes, u"0"},
    {u"y", boxes, u"0"},
    {u"width", boxes, u"0"},
    {u"height", band | boxes, u"0"},
    {u"x1", line, u"0"},
    {u"y1", line, u"0"},
    {u"x2", line, u"0"},
    {u"y2", line, u"0"},
    {u"color", window | band | texts},
    {u"background.color", texts | shape},
    {u"background.mode", texts | shape},
    {u"brush.color", shape},
    {u"pen.color", line | shape},
    {u"pen.style", line | shape},
    {u"pen.width", line | shape},
    {u"ellipsewidth", shape, u"0"},
    {u"ellipseheight", shape, u"0"},
    {u"font.height", band | texts},
    {u"font.weight", band | texts},
    {u"font.italic", band | texts},
    {u"font.underline", band | texts},
    {u"font.strikethrough", band | texts},
    {u"alignment", texts, u"0"},
    {u"border", texts, u"0"},
    {u"height.autosize", texts, u"no"},
    {u"text", text},
    {u"format", column | compute},
    {u"expression", compute},
    {u"filename", picture},
    {u"dataobject", report},

    {u"id", column},
    {u"bitmapname", column, u"no"},
    {u"tabsequence", column, u"0"},
    {u"protect", column, u"0"},
    {u"edit.style", column},
    {u"edit.limit", column},
    {u"edit.codes", column},
    {u"edit.displayonly", column},
    {u"editmask.mask", column},
    {u"ddlb.allowedit", column},
    {u"dddw.allowedit", column},
    {u"dddw.name", column},
    {u"dddw.displaycolumn", column},
    {u"dddw.datacolumn", column},
    {u"checkbox.on", column},
    {u"checkbox.off", column},
    {u"checkbox.text", column},

    {u"type", table_column},
    {u"dbname", table_column},
    {u"key", table_column},
    {u"initial", table_column},
    {u"values", table_column},
    {u"update", table | table_column},
    {u"select", table},
    {u"arguments", table},
    {u"sort", table},
    {u"filter", table},

    {u"across", window, u"1"},
    {u"tree", window},
    {u"readonly", window, u"no"},
    {u"rowmark", window, u"yes"},
    {u"zoom", window, u"100"},
    {u"printer", window, u""},
    {u"print.documentname", window},
    {u"print.copies", window, u"1"},
    {u"print.page.range", window, u""},
    {u"print.margin.left", window},
    {u"print.margin.right", window},
    {u"print.margin.top", window},
    {u"print.margin.bottom", window},
    {u"print.preview", window, u"no"},
    {u"print.preview.rulers", window, u"no"},
    {u"print.preview.zoom", window, u"100"},
    {u"horizontalscrollposition", window, u"0"},
    {u"verticalscrollposition", window, u"0"},
};

const known* known::find(QStringView keyword, QStringView attribute) {
    // Keywords are compared exactly, so they must come in lower case, as create() makes them. One
    // that is not listed counts as a text.
    static constexpr std::pair<const char16_t*, kind> kinds[] = {
        {u"datawindow", window}, {u"table", table},          {u"", table_column}, {u"header", band},
        {u"detail", band},       {u"summary", band},         {u"footer", band},   {u"column", column},
        {u"compute", compute},   {u"bitmap", picture},       {u"line", line},     {u"report", report},
        {u"rectangle", shape},   {u"roundrectangle", shape}, {u"ellipse", shape}};
    const auto kind = std::ranges::find_if(kinds, [&](const auto& one) { return keyword == QStringView{one.first}; });
    const unsigned of = kind == std::end(kinds) ? text : kind->second;
    const auto found =
        std::ranges::find_if(all, [&](const known& one) { return (one.of & of) && same(attribute, one.name); });
    return found == std::end(all) ? nullptr : found;
}

/// The part of an attribute before its first point, when that is an edit style.
QStringView style_in(QStringView attribute) {
    const auto point = attribute.indexOf('.');
    // Without a point the index is -1 and the first part becomes empty, which matches no style. A
    // bare `edit` is therefore not an attribute of a style.
    const auto first = attribute.first(std::max<qsizetype>(point, 0));
    return std::ranges::any_of(styles, [&](const char16_t* one) { return same(first, one); }) ? first : QStringView{};
}

}  // namespace

QString truth_word(const QString& value) {
    if (same(value, u"yes") || same(value, u"true"))
        return u"yes"_s;
    if (same(value, u"no") || same(value, u"false"))
        return u"no"_s;
    return value;
}

// Both parts are views into the given text, which must outlive this object.
attribute_text::attribute_text(QStringView written) {
    auto gap = written.indexOf('\t');
    // A space separates only after a number: "0 if(a > 1, 1, 0)" is split after the 0, but "Times
    // New Roman" stays whole.
    if (gap < 0 && written.indexOf(' ') > 0 && decimal::parse(written.first(written.indexOf(' '))))
        gap = written.indexOf(' ');
    // Without a separator, a parenthesis makes the whole text an expression and leaves `usual`
    // empty; otherwise all of it is the usual value.
    if (gap < 0)
        gap = written.contains('(') ? 0 : written.size();
    usual = written.first(gap);
    expression = written.sliced(gap).trimmed();
}

bool is_computable(QStringView attribute) {
    // For these attributes get() also returns an empty text as it was written, where others fall
    // back on their usual value.
    static constexpr const char16_t* texts[] = {u"text",
                                                u"tag",
                                                u"values",
                                                u"initial",
                                                u"expression",
                                                u"format",
                                                u"select",
                                                u"name",
                                                u"dbname",
                                                u"checkbox.on",
                                                u"checkbox.off",
                                                u"checkbox.text",
                                                u"print.documentname"};
    return std::ranges::none_of(texts, [&](const char16_t* one) { return same(attribute, one); });
}

bool has_attribute(QStringView keyword, QStringView attribute) {
    return known::find(keyword, attribute);
}

QString edit_style(const definition::clause& column) {
    // A written style wins over whatever the names of the other attributes suggest.
    if (const auto* given = column.find(u"edit.style"))
        return given->toLower();
    for (const QStringView style : styles)
        for (const auto& [name, value] : column.attributes)
            if (same(style_in(name), style))
                return style.toString();
    return u"edit"_s;
}

property_tree::place property_tree::find(QStringView path) const {
    const auto point = path.indexOf('.');
    if (point < 0)
        return {};
    const auto name = path.first(point);
    const auto rest = path.sliced(point + 1);
    // After `datawindow`, the next word may be the table or a band, so `datawindow.header.height`
    // means the same as `header.height`. Anything else, such as `print.preview`, belongs whole to
    // the window as one attribute.
    if (same(name, u"datawindow")) {
        const auto next = rest.indexOf('.');
        if (next > 0 && same(rest.first(next), u"table"))
            return {&layout_.table, 0, rest.sliced(next + 1).toString().toLower()};
        if (auto* band = next > 0 ? layout_.band(rest.first(next)) : nullptr)
            return {band, 0, rest.sliced(next + 1).toString().toLower()};
        return {&layout_.datawindow, 0, rest.toString().toLower()};
    }
    // Bands are tried first, so an object with the name of a band can't be reached by that name.
    // The attribute is put in lower case here because get() and set() compare it with plain `==`.
    place result{layout_.band(name), 0, rest.toString().toLower()};
    if (!result.clause) {
        result.clause = layout_.object(name);
        result.column = layout_.column_number(name);
        // The id of a column object decides which column of the table it shows, even if its own
        // name matches another one or none.
        if (result.clause && result.clause->keyword == u"column")
            result.column = result.clause->number(u"id");
        // An id beyond the table becomes 0, because get() and set() use the number as an index
        // without checking its upper end.
        if (result.column > static_cast<int>(layout_.columns.size()))
            result.column = 0;
    }
    return result;
}

QString property_tree::get(QStringView path) const {
    const auto [clause, column, attribute] = find(path);
    // A column of the table without an object in the layout is still a valid target: it has a
    // number but no clause.
    if (!clause && column < 1)
        return u"!"_s;
    if (clause == &layout_.datawindow) {
        if (attribute == u"syntax")
            return layout_.write();
        if (attribute == u"column.count")
            return QString::number(layout_.columns.size());
    }
    const auto* held = column > 0 ? &layout_.columns[column - 1] : nullptr;
    if (attribute == u"name")
        return clause ? layout_.name_of(*clause) : held->name;
    if (held && attribute == u"coltype")
        return held->type;
    // Not shown in the layout, so not visible, whatever else is known about the column.
    if (held && !clause && attribute == u"visible")
        return u"0"_s;
    if (held && attribute == u"edit.style")
        return clause ? edit_style(*clause) : u"edit"_s;
    // What the object says goes before what the column of the table says.
    const auto* given = clause ? layout_.find(*clause, attribute) : nullptr;
    if (!given && held)
        given = held->attributes.find(attribute);
    // An attribute that was set to nothing has its usual value again.
    if (given && !(given->isEmpty() && is_computable(attribute))) {
        // Only clear truth words become "1" or "0"; an expression comes back as it was written.
        if (attribute == u"visible")
            return truth_word(*given) == u"yes" ? u"1"_s : truth_word(*given) == u"no" ? u"0"_s : *given;
        return is_computable(attribute) ? truth_word(*given) : *given;
    }
    // This is not looked up as a known attribute but derived: a column has a code table when the
    // table gives it `values`.
    if (held && attribute.endsWith(u".codetable"))
        return held->attributes.find(u"values") ? u"yes"_s : u"no"_s;
    // A column is looked up twice, first among the attributes of column objects and then among
    // those of table columns, so `type` is known for it too.
    const auto* found = clause ? known::find(clause->keyword, attribute) : known::find(u"column", attribute);
    if (!found && held)
        found = known::find(u"", attribute);
    return found ? QString::fromUtf16(found->value) : u"!"_s;
}

QString property_tree::set(QStringView path, const QString& value) {
    const auto [clause, column, attribute] = find(path);
    if ((!clause && column < 1) || attribute.isEmpty())
        return u"There is no \"%1\"."_s.arg(path);
    // The control is asked first. If it takes the value, the definition stays as it is and doesn't
    // count as changed.
    if (clause == &layout_.datawindow && set_in_view_ && set_in_view_(attribute, value))
        return {};
    changed_ = true;
    // `values` and `initial` are kept with the table even when the column has an object. A column
    // without an object keeps everything there, so `clause` is never null below this block.
    if (column > 0 && (attribute == u"values" || attribute == u"initial" || !clause)) {
        layout_.columns[column - 1].attributes.set(attribute, value);
        return {};
    }
    clause->set(attribute, value);
    // `edit.style` itself has to be left out: its first part is `edit`, so setting it to dddw
    // would at once be overwritten with edit.
    if (const auto style = style_in(attribute); !style.isEmpty() && clause->keyword == u"column" &&
                                                attribute != u"edit.autoselect" && attribute != u"edit.style")
        clause->set(u"edit.style", style.toString());
    return {};
}

QString property_tree::create(syntax_reader& reader) {
    definition::clause made{reader.word().toLower(), {}};
    // Nothing has been changed up to here, so a clause that can't be read leaves the definition
    // alone.
    if (!reader.take('(') || !reader.attributes(made))
        return u"\"create %1\" cannot be read."_s.arg(made.keyword);
    changed_ = true;
    const auto name = layout_.name_of(made);
    // A new object replaces those with the same name. One without a name replaces nothing.
    std::erase_if(layout_.objects, [&](const auto& one) { return !name.isEmpty() && layout_.name_of(one) == name; });
    layout_.objects.push_back(std::move(made));
    return {};
}

QString property_tree::destroy(syntax_reader& reader) {
    auto name = reader.word();
    // The word `column` is optional before the name.
    if (same(name, u"column"))
        name = reader.word();
    const auto* found = layout_.object(name);
    if (!found)
        return u"There is no \"%1\" to destroy."_s.arg(name);
    changed_ = true;
    // Only the object goes. If the table has a column of that name, get() still finds it and
    // reports its `visible` as "0".
    layout_.objects.erase(layout_.objects.begin() + (found - layout_.objects.data()));
    return {};
}

// Changes take effect one after the other and are not undone by a later error. In "a.x=10 destroy
// b", the position stays set even if there is no b.
QString property_tree::modify(QStringView changes) {
    syntax_reader reader{changes};
    QString first_error;
    while (!reader.at_end()) {
        const auto word = reader.word();
        QString error;
        if (same(word, u"create")) {
            error = create(reader);
        } else if (same(word, u"destroy")) {
            error = destroy(reader);
        } else if (!reader.take('=')) {
            error = u"\"%1\" has no value."_s.arg(word);
            // An empty word means that the reader stands at something that is no word. Without
            // skipping it, the loop would meet the same place again and never end.
            if (word.isEmpty())
                reader.skip();
        } else if (const auto value = reader.value(u"")) {
            error = set(word, *value);
        } else {
            error = u"The value of \"%1\" is not closed."_s.arg(word);
        }
        if (first_error.isEmpty())
            first_error = error;
    }
    return first_error;
}

}  // namespace host
