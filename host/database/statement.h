#pragma once

#include <QByteArray>
#include <QHash>
#include <QMap>
#include <QString>
#include <optional>
#include <variant>
#include <vector>

#include "host/value/value.h"

namespace host {

/// How many characters the text columns of the server's tables hold, by `table.column` and `database.table.column` in
/// lower case.
using text_widths = QHash<QString, int>;
/// The columns of a table that take no NULL and have no default, with what a new row gets there; names in lower case.
using required_columns = QMap<QString, QByteArray>;

/// What is known of the server's tables.
struct table_rules {
    text_widths widths;
    QHash<QByteArray, required_columns> required;  ///< by the name of the table as statements write it
};

/// An SQL text with its values, ready to be sent.
struct statement {
    /// What a `?` stands for.
    using argument = std::variant<long long, QByteArray>;

    /// Puts the values in their places, texts as quoted literals, so that one request is enough on every server. None
    /// when the values are not as many as the places.
    ///
    /// Statements that read keep their `?` for texts and whole numbers, unless `complete`: a server can be asked the
    /// same again without having to prepare another text. In those that write, texts are cut to their columns, and a
    /// plain `INSERT … VALUES` also fills the required columns that it doesn't name.
    static std::optional<statement> read(const QString& sql, values arguments, const table_rules& tables = {},
                                         bool complete = false);

    QByteArray text;
    std::vector<argument> arguments;  ///< for each `?` that is left
    bool writes = false;              ///< changes or locks rows
    QByteArray inserts_into;          ///< the table of a plain `INSERT … VALUES`; empty for all other statements
};

}  // namespace host
