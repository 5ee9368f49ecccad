#pragma once

#include <functional>

#include "host/datawindow/definition.h"

namespace host {

class syntax_reader;

/// The properties of a definition by their paths: `datawindow.print.preview`, `header.height`, `level_id.dddw.name`,
/// `#3.edit.style`. Names answer in any letter case.
class property_tree {
public:
    /// Takes a property of the data window itself when that is no matter of the definition.
    using picture = std::function<bool(const QString& name, const QString& value)>;

    explicit property_tree(definition& layout, picture picture = {}) : layout_{layout}, picture_{std::move(picture)} {}

    /// "!" when there is no such object or property, "?" when it has no value; "yes" and "no" whatever word was set.
    QString get(QStringView path) const;
    /// "" or an error text. What belongs to an edit style gives the column that style, but for edit.autoselect.
    QString set(QStringView path, const QString& value);
    /// Assignments, `create text(…)` and `destroy name`, divided by blanks. The text of the first error; the parts
    /// after it are done all the same.
    QString modify(QStringView changes);
    /// The definition is another one now.
    bool changed() const { return changed_; }

private:
    struct place {
        definition::clause* clause = nullptr;
        int column = 0;  ///< of a column, shown or not
        QString attribute;
    };
    place find(QStringView path) const;
    QString create(syntax_reader& reader);
    QString destroy(syntax_reader& reader);

    definition& layout_;
    picture picture_;
    bool changed_ = false;
};

/// Whether anything reads this attribute in a clause with this keyword, which is empty for a column of the table.
bool has_attribute(QStringView keyword, QStringView attribute);
/// edit, editmask, ddlb, dddw, radiobuttons or checkbox.
QString edit_style(const definition::clause& column);
/// False for texts of a user, which are never an expression nor a word for true or false.
bool is_computable(QStringView attribute);
/// An attribute as it is written: "usual⇥expression" where it differs by row, or an expression alone. Behind a number a
/// blank does as well as the tab.
struct attribute_text {
    explicit attribute_text(QStringView written);
    bool by_row() const { return !expression.isEmpty(); }

    QStringView usual, expression;
};
/// "yes" or "no" for the words that mean it, else the value as it is.
QString truth_word(const QString& value);

}  // namespace host
