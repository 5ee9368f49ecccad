#pragma once

#include "host/datawindow/row_set.h"

namespace host {

/// A statement with a `?` for each of its values.
struct row_statement {
    QString sql;
    std::vector<value> arguments;
    bool deletes = false;
    row_set::record record = 0;  ///< the first one that it writes
};

/// The SELECT of a definition, its named arguments replaced by the values given in the order of their list. Too few of
/// them are a script_error.
row_statement reading(const definition& layout, values arguments);

/// What writes the changes of the records: DELETEs, then INSERTs and UPDATEs in the order of the rows, neighbours in
/// one statement. Texts are cut to the width of their column, and new records leave what is null to the database. A
/// definition that names no table or no key for them is a script_error.
std::vector<row_statement> saving(const definition& layout, const row_set& rows);

}  // namespace host
