/*
 * Reads a company's commission rules once into a map by product, role and type, finds the rule for
 * a line and works out what it earns. The first successful read decides what the object holds: a
 * later call for other products, or for recharges, returns true and adds nothing. `find` gives
 * null before that read as well as when no rule fits.
 */
#include "kerv_4/business/commission_rules.h"

#include "kerv/globals.h"
#include "kerv_4/business/codes.h"

using host::decimal;

// At 5 percent, a line of 200 earns 10.00. A fixed amount of 4 earns 12 on a count card line with
// 3 uses, but 4 on another line whatever its number.
std::optional<earnings> commission_rule::earned(const commission_line& line, bool appointed) const {
    if (type == 1) {
        const auto& percent = appointed ? appoint_percent : non_appoint_percent;
        return earnings{.percent = percent, .money = (line.money * percent / 100).round(2)};
    }
    if (type == 2) {
        const auto& amount = appointed ? appoint_money : non_appoint_money;
        if (line.type == product_type::card_use)
            return earnings{.per_use = amount, .money = amount * line.number};
        return earnings{.money = amount};
    }
    return {};
}

bool commission_rules::read(const std::vector<decimal>& products) {
    std::vector<host::value> arguments{li_company_id};
    arguments.insert(arguments.end(), products.begin(), products.end());
    // The 0 in the list brings in the rules for all products and keeps the IN list valid when
    // `products` is empty.
    return read("product_id, role_id, product_type",
                "store.kt_product_role_percent WHERE company_id = ? AND product_id IN (0" +
                    QString{", ?"}.repeated(static_cast<qsizetype>(products.size())) + ")",
                arguments);
}

bool commission_rules::read_for_recharges() {
    return read("0, 0, 0", "store.kt_recharge_role_percent WHERE company_id = ?", {li_company_id});
}

bool commission_rules::read(const QString& key, const QString& source, const std::vector<host::value>& arguments) {
    if (rules_)
        return true;
    // Filled aside and moved to `rules_` only on success, so a failed read leaves no partial rules
    // behind.
    std::map<commission_rules::key, commission_rule> found;
    const auto take = [&](const host::row_block& rows) {
        for (int row = 0; row < rows.rows(); ++row) {
            const auto column = [&](int number) { return rows.item(number, row).to_decimal(); };
            // The columns follow the order of the rule's members. `try_emplace` keeps the first
            // rule for a key, which is the one with the lowest id.
            found.try_emplace({column(0).to_integer(), column(1).to_integer(), column(2).to_integer()},
                              commission_rule{column(3), column(4), column(5), column(6), column(7)});
        }
    };
    if (sqlca.read("SELECT " + key +
                       ", type, COALESCE(appoint_percent, 0), COALESCE(non_appoint_percent, 0), "
                       "COALESCE(appoint_money, 0), COALESCE(non_appoint_money, 0) FROM " +
                       source + " ORDER BY id",
                   arguments, take))
        rules_ = std::move(found);
    return rules_.has_value();
}

const commission_rule* commission_rules::find(const decimal& product, const decimal& role, const decimal& type) const {
    if (!rules_)
        return nullptr;
    for (const auto& wanted : {product, decimal{0}})
        if (const auto rule = rules_->find({wanted.to_integer(), role.to_integer(), type.to_integer()});
            rule != rules_->end())
            return &rule->second;
    return nullptr;
}
