#pragma once

#include <memory>

#include "host/datawindow/row_set.h"

namespace host {

/// The rows and definition that expressions read.
class expression_scope {
public:
    virtual const definition& layout() const = 0;
    virtual const row_set& rows() const = 0;
    virtual long current_row() const = 0;
    /// What a column shows for a record, looked up in its drop-down or code table.
    virtual QString shown_text(int column, row_set::record record) const = 0;
    /// Grows with every change of values or of the rows that are shown.
    virtual unsigned long data_revision() const = 0;
    virtual long page(long row) const = 0;
    virtual long page_count() const = 0;

protected:
    ~expression_scope() = default;
};

/// An expression of a data window, compiled once and run for each row: filters, sorts, computed fields, colours,
/// pointers.
///
/// The letter case of names doesn't matter. Null works as in SQL: operations on null give null, and a condition that is
/// null doesn't hold.
class expression {
public:
    struct place {
        row_set::record record = no_record;
        long number = 0;  ///< the row's number in the list, from 1
    };
    static constexpr row_set::record no_record = UINT32_MAX;
    struct node;

    /// Returns null when the text is no expression over the columns of `scope`, which has to outlive the result.
    static std::shared_ptr<const expression> compile(const expression_scope& scope, QStringView text,
                                                     QString* error = nullptr);
    explicit expression(std::shared_ptr<const node> root);

    value evaluate(const place& at) const;
    bool holds(const place& at) const;

private:
    std::shared_ptr<const node> root_;
};

/// Null is neither less nor greater than anything. A text is compared with a number as a number, and with a date as a
/// date.
std::partial_ordering compare(const value& a, const value& b);

}  // namespace host
