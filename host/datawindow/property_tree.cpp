#include "host/datawindow/property_tree.h"

#include <algorithm>
#include <iterator>

#include "host/datawindow/syntax.h"
#include "host/value/value.h"

namespace host {
namespace {

constexpr const char16_t* styles[] = {u"dddw", u"ddlb", u"checkbox", u"radiobuttons", u"editmask", u"edit"};

struct known {
    const char16_t* name;
    const char16_t* value;  ///< when it is not given
};
constexpr known attributes[] = {
    {u"visible", u"1"},
    {u"alignment", u"0"},
    {u"border", u"0"},
    {u"tabsequence", u"0"},
    {u"protect", u"0"},
    {u"x", u"0"},
    {u"y", u"0"},
    {u"width", u"0"},
    {u"height", u"0"},
    {u"height.autosize", u"no"},
    {u"ellipsewidth", u"0"},
    {u"ellipseheight", u"0"},
    {u"readonly", u"no"},
    {u"rowmark", u"yes"},
    {u"zoom", u"100"},
    {u"x1", u"0"},
    {u"y1", u"0"},
    {u"x2", u"0"},
    {u"y2", u"0"},
    {u"across", u"1"},
    {u"tag", u"?"},
    {u"text", u"?"},
    {u"values", u"?"},
    {u"format", u"?"},
    {u"color", u"?"},
    {u"pointer", u"?"},
    {u"filename", u"?"},
    {u"bitmapname", u"no"},
    {u"expression", u"?"},
    {u"initial", u"?"},
    {u"band", u"?"},
    {u"id", u"?"},
    {u"dbname", u"?"},
    {u"select", u"?"},
    {u"update", u"?"},
    {u"arguments", u"?"},
    {u"sort", u"?"},
    {u"filter", u"?"},
    {u"tree", u"?"},
    {u"units", u"0"},
    {u"processing", u"0"},
    {u"dataobject", u"?"},
    {u"printer", u""},
    {u"print.preview", u"no"},
    {u"print.preview.rulers", u"no"},
    {u"print.preview.zoom", u"100"},
    {u"print.copies", u"1"},
    {u"print.page.range", u""},
    {u"horizontalscrollposition", u"0"},
    {u"verticalscrollposition", u"0"},
};
constexpr const char16_t* families[] = {u"font.", u"background.", u"pen.",      u"brush.",    u"print.",       u"dddw.",
                                        u"ddlb.", u"edit.",       u"editmask.", u"checkbox.", u"radiobuttons."};

/// The part of an attribute before its first point, when that is an edit style.
QStringView style_in(QStringView attribute) {
    const auto point = attribute.indexOf('.');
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

bool is_computable(QStringView attribute) {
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

QString edit_style(const definition::clause& column) {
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
    if (same(name, u"datawindow")) {
        const auto next = rest.indexOf('.');
        if (next > 0 && same(rest.first(next), u"table"))
            return {&layout_.table, 0, rest.sliced(next + 1).toString().toLower()};
        if (auto* band = next > 0 ? layout_.band(rest.first(next)) : nullptr)
            return {band, 0, rest.sliced(next + 1).toString().toLower()};
        return {&layout_.datawindow, 0, rest.toString().toLower()};
    }
    place result{layout_.band(name), 0, rest.toString().toLower()};
    if (!result.clause) {
        result.clause = layout_.object(name);
        result.column = layout_.column_number(name);
        if (result.clause && result.clause->keyword == u"column")
            result.column = result.clause->number(u"id");
        if (result.column > static_cast<int>(layout_.columns.size()))
            result.column = 0;
    }
    return result;
}

QString property_tree::get(QStringView path) const {
    const auto [clause, column, attribute] = find(path);
    if (!clause && column == 0)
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
    if (held && !clause && attribute == u"visible")
        return u"0"_s;
    if (held && attribute == u"edit.style")
        return clause ? edit_style(*clause) : u"edit"_s;
    const auto* given = clause ? layout_.find(*clause, attribute) : nullptr;
    if (!given && held)
        given = held->attributes.find(attribute);
    // What is set to nothing has its usual value again.
    if (given && !(given->isEmpty() && is_computable(attribute))) {
        if (attribute == u"visible")
            return truth_word(*given) == u"yes" ? u"1"_s : truth_word(*given) == u"no" ? u"0"_s : *given;
        return is_computable(attribute) ? truth_word(*given) : *given;
    }
    if (held && attribute.endsWith(u".codetable"))
        return held->attributes.find(u"values") ? u"yes"_s : u"no"_s;
    for (const auto& [name, value] : attributes)
        if (attribute == QStringView{name})
            return QStringView{value}.toString();
    const bool known = std::ranges::any_of(
        families, [&attribute = attribute](const char16_t* one) { return attribute.startsWith(QStringView{one}); });
    return known ? u"?"_s : u"!"_s;
}

QString property_tree::set(QStringView path, const QString& value) {
    const auto [clause, column, attribute] = find(path);
    if ((!clause && column == 0) || attribute.isEmpty())
        return u"There is no \"%1\"."_s.arg(path);
    if (clause == &layout_.datawindow && picture_ && picture_(attribute, value))
        return {};
    changed_ = true;
    if (column > 0 && (attribute == u"values" || attribute == u"initial" || !clause)) {
        layout_.columns[column - 1].attributes.set(attribute, value);
        return {};
    }
    clause->set(attribute, value);
    if (const auto style = style_in(attribute); !style.isEmpty() && clause->keyword == u"column" &&
                                                attribute != u"edit.autoselect" && attribute != u"edit.style")
        clause->set(u"edit.style", style.toString());
    return {};
}

QString property_tree::create(syntax_reader& reader) {
    definition::clause made{reader.word().toLower(), {}};
    if (!reader.take('(') || !reader.attributes(made))
        return u"\"create %1\" cannot be read."_s.arg(made.keyword);
    changed_ = true;
    const auto name = layout_.name_of(made);
    std::erase_if(layout_.objects, [&](const auto& one) { return !name.isEmpty() && layout_.name_of(one) == name; });
    layout_.objects.push_back(std::move(made));
    return {};
}

QString property_tree::destroy(syntax_reader& reader) {
    auto name = reader.word();
    if (same(name, u"column"))
        name = reader.word();
    const auto* found = layout_.object(name);
    if (!found)
        return u"There is no \"%1\" to destroy."_s.arg(name);
    changed_ = true;
    layout_.objects.erase(layout_.objects.begin() + (found - layout_.objects.data()));
    return {};
}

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
