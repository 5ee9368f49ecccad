#pragma once

#include <map>
#include <optional>
#include <tuple>
#include <vector>

#include "host/value/value.h"

/// What a commission is earned on: a line of a document, or all of it.
struct commission_line {
    host::decimal id;  ///< tells the lines of a document apart
    host::decimal product;
    QString name;
    host::decimal money, type, number;
};

struct earnings {
    host::decimal percent;  ///< the share of the line's money; 0 for a fixed amount
    host::decimal per_use;  ///< what each use of a count card earns
    host::decimal money;
};

/// What an employee earns on a line: a percentage of its money, or a fixed amount, for each use of a count card, else
/// for the line as a whole.
struct commission_rule {
    host::decimal type;  ///< 1 percentage, 2 fixed amount
    host::decimal appoint_percent, non_appoint_percent, appoint_money, non_appoint_money;

    /// `appointed`: the customer asked for the employee. Nothing for a rule of another type.
    std::optional<earnings> earned(const commission_line& line, bool appointed) const;
};

/// The company's rules: for some products and all roles, or for recharges.
class commission_rules {
public:
    /// Reads the rules in one round trip, or none when they were read before. False when that failed: commissions are
    /// unknown then, and the next call tries again.
    bool read(const std::vector<host::decimal>& products);
    /// Reads the one rule that holds for all employees; it has no product, role or type.
    bool read_for_recharges();
    /// The product's own rule for a role and type, else the role's for all products of the type; null when neither is
    /// there.
    const commission_rule* find(const host::decimal& product, const host::decimal& role,
                                const host::decimal& type) const;

private:
    bool read(const QString& key, const QString& source, const std::vector<host::value>& arguments);

    using key = std::tuple<long long, long long, long long>;  // product, role, type
    std::optional<std::map<key, commission_rule>> rules_;
};
