#pragma once

#include "host/datawindow/expression.h"
#include "host/datawindow/look_up.h"

namespace host {

/// How a column shows its values and reads typed ones: by an edit mask, a code table or the rows of a drop-down.
class column_look {
public:
    /// `list` holds the rows of its drop-down; null when it has none.
    column_look(const definition& layout, int column, const expression_scope* list);

    bool has_list() const { return list_; }
    /// The code table, or the rows that the drop-down has now.
    const look_up& codes() const;
    /// The text shown for a value. An object's own format comes before the edit mask.
    QString shown(const value& v, const definition::clause& object) const;
    /// What a typed text means in this column; nothing when it does not fit.
    std::optional<value> meant(const QString& text, const column_data& column) const;

private:
    const expression_scope* list_;
    QString mask_, shown_column_, data_column_;
    mutable look_up codes_;
    mutable unsigned long revision_ = 0;  ///< revision of the list when the codes were read
};

}  // namespace host
