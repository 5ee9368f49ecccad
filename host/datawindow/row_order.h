#pragma once

#include <optional>

#include "host/datawindow/expression.h"

namespace host {

/// An order of rows: "phone A", "ID D, sort A", "LookUpDisplay(level_id)  A".
///
/// Texts stand as people look them up, null comes before everything, and equal rows keep their order.
class row_order {
public:
    /// Nothing when a part is no expression over the columns.
    static std::optional<row_order> compile(const expression_scope& scope, QStringView text);

    void operator()(std::vector<row_set::record>& list) const;

private:
    using records = std::vector<row_set::record>;
    struct key {
        std::shared_ptr<const expression> what;
        bool down;
    };
    /// Numbers that stand in the order of the key's values; equal ones may still differ in `texts`.
    struct ranks {
        std::vector<std::uint64_t> heads;
        const column_data* texts = nullptr;
        bool down = false;
    };

    explicit row_order(const expression_scope& scope) : scope_{&scope} {}
    ranks rank(const key& key, const records& list) const;
    std::vector<std::uint64_t> rank_shown(int column, const records& list) const;

    const expression_scope* scope_;
    std::vector<key> keys_;
};

}  // namespace host
