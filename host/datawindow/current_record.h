#pragma once

#include "host/datawindow/expression.h"

namespace host {

/// The current row as a record: the same one wherever filters and sorts put it, and when all are read anew.
class current_record {
public:
    using record = row_set::record;

    /// None is current from now on, and none chosen.
    void leave() { *this = {}; }
    void move_to(record to) { record_ = to; }
    bool exists() const { return record_ != expression::no_record; }
    bool is(record other) const { return record_ == other; }
    /// Where it is shown; 0 when it is not.
    long row(const row_set& rows) const;

    /// Somebody went to it: no other one takes its place.
    void choose() { chosen_ = true; }
    bool chosen() const { return chosen_; }

    /// The rows are read anew: from now on it is known by its keys.
    void let_go(const row_set& rows);
    void find_again(const row_set& rows);

private:
    record record_ = expression::no_record;
    mutable long place_ = 0;  ///< where it was seen last
    bool chosen_ = false;
    std::vector<value> keys_;
};

}  // namespace host
