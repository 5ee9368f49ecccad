#pragma once

#include "host/datawindow/expression.h"

namespace host {

/// The current row, kept as a record: it stays the same one when the rows are filtered, sorted or read again.
class current_record {
public:
    using record = row_set::record;

    /// From now on no record is current, and none chosen.
    void clear() { *this = {}; }
    void move_to(record to) { record_ = to; }
    bool exists() const { return record_ != expression::no_record; }
    bool is(record other) const { return record_ == other; }
    /// The row that shows the record; 0 when it is filtered out or gone.
    long row(const row_set& rows) const;

    /// To be called when the user or a script goes to the row: if it disappears, no other row becomes current.
    void choose() { chosen_ = true; }
    bool chosen() const { return chosen_; }

    /// Remembers the record by its keys: reading the rows again gives it another number.
    void remember_keys(const row_set& rows);
    /// Returns false when no record was current before the rows were read.
    bool find_again(const row_set& rows);

private:
    record record_ = expression::no_record;
    mutable long place_ = 0;  ///< the row where it was found last
    bool chosen_ = false;
    bool sought_ = false;  ///< was current before the rows were read; stays set while that fails
    std::vector<value> keys_;
};

}  // namespace host
