#pragma once

#include <functional>

#include "host/datawindow/definition.h"

namespace host {

class syntax_reader;

/// The properties of a definition by their paths: `datawindow.print.preview`, `header.height`, `level_id.dddw.name`,
/// `#3.edit.style`. The letter case doesn't matter.
class property_tree {
public:
    /// Sets a property that belongs to the control, such as its scroll position. Returns false for those of the
    /// definition.
    using view_setter = std::function<bool(const QString& name, const QString& value)>;

    explicit property_tree(definition& layout, view_setter set_in_view = {})
        : layout_{layout}, set_in_view_{std::move(set_in_view)} {}

    /// Returns "!" when there is no such object or property, and "?" when it has no value. Truth values are "yes" and
    /// "no", of `visible` "1" and "0", whatever word was set.
    QString get(QStringView path) const;
    /// Returns "" or an error text. An attribute of an edit style, such as `ddlb.allowedit`, gives the column that
    /// style; only `edit.autoselect` doesn't.
    QString set(QStringView path, const QString& value);
    /// Runs assignments, `create text(…)` and `destroy name`, separated by spaces. Returns the text of the first error,
    /// but runs the parts after it too.
    QString modify(QStringView changes);
    /// Whether the definition has been changed.
    bool changed() const { return changed_; }

private:
    struct place {
        definition::clause* clause = nullptr;
        int column = 0;  ///< the number of the column in the table, also when the layout doesn't show it
        QString attribute;
    };
    place find(QStringView path) const;
    QString create(syntax_reader& reader);
    QString destroy(syntax_reader& reader);

    definition& layout_;
    view_setter set_in_view_;
    bool changed_ = false;
};

/// Whether an attribute has any effect in clauses with this keyword; "" stands for the columns of the table.
bool has_attribute(QStringView keyword, QStringView attribute);
/// Returns edit, editmask, ddlb, dddw, radiobuttons or checkbox.
QString edit_style(const definition::clause& column);
/// False for attributes that hold a plain text, such as a caption: it is never read as an expression, nor as yes or no.
bool is_computable(QStringView attribute);
/// An attribute as it is written: "usual⇥expression" when it differs by row, or an expression alone. After a number, a
/// space does as well as the tab.
struct attribute_text {
    explicit attribute_text(QStringView written);
    bool by_row() const { return !expression.isEmpty(); }

    QStringView usual, expression;
};
/// Returns "yes" for yes and true, "no" for no and false, and any other value as it is.
QString truth_word(const QString& value);

}  // namespace host
