#pragma once

#include <memory>

#include "host/datawindow/row_set.h"

namespace host {

/// What expressions read.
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
/// Names answer in any letter case. Null makes a result null, and null is not true.
class expression {
public:
    struct place {
        row_set::record record = no_record;
        long number = 0;  ///< of the row as shown
    };
    static constexpr row_set::record no_record = UINT32_MAX;
    struct node;

    /// The scope has to outlive the expression. Nothing when the text is no expression over its columns.
    static std::shared_ptr<const expression> compile(const expression_scope& scope, QStringView text,
                                                     QString* error = nullptr);
    explicit expression(std::shared_ptr<const node> root);

    value evaluate(const place& at) const;
    bool holds(const place& at) const;

private:
    std::shared_ptr<const node> root_;
};

/// Null is neither less nor greater than anything. Numbers compare with texts that hold numbers, dates with texts that
/// hold dates.
std::partial_ordering compare(const value& a, const value& b);

}  // namespace host
