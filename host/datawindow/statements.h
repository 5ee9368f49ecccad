#pragma once

#include "host/datawindow/row_set.h"

namespace host {

/// A statement with a `?` for each of its values.
struct row_statement {
    QString sql;
    std::vector<value> arguments;
    bool deletes = false;
    row_set::record record = 0;  ///< the first record that it writes
};

/// The SELECT of a definition, with a `?` and its value for each named argument. The values come in the order of the
/// definition's list. Throws a script_error when there are too few.
row_statement reading(const definition& layout, values arguments);

/// The statements that write the changes of the records: DELETEs, then INSERTs and UPDATEs in the order of the rows,
/// neighbours in one statement. Texts are cut to the width of their column, and null in a new record becomes the
/// column's default. Throws a script_error when the definition names no table, or no key to find the records by.
std::vector<row_statement> saving(const definition& layout, const row_set& rows);

}  // namespace host
