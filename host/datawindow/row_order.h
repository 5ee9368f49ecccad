#pragma once

#include <optional>

#include "host/datawindow/expression.h"

namespace host {

/// An order of rows: "phone A", "ID D, sort A", "LookUpDisplay(level_id)  A".
///
/// Texts are sorted as people look them up, Chinese by its pronunciation. Null comes first, and equal rows keep their
/// order.
class row_order {
public:
    /// Nothing when a part is no expression over the columns.
    static std::optional<row_order> compile(const expression_scope& scope, QStringView text);

    void operator()(std::vector<row_set::record>& list) const;

private:
    struct key {
        std::shared_ptr<const expression> what;
        bool down;
    };
    std::vector<key> keys_;
};

}  // namespace host
