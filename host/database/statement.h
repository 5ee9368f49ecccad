#pragma once

#include <QByteArray>
#include <QString>
#include <optional>
#include <vector>

#include "host/value/value.h"

namespace host {

/// An SQL text with its values, and what a transaction must know of it.
struct statement {
    /// Puts numbers and nulls in their places: the driver would send a decimal as text, and the server would then
    /// compute in doubles. Texts and dates stay `?`. None when the values are not as many as the places.
    static std::optional<statement> read(const QString& sql, values arguments);

    QByteArray text;
    std::vector<QByteArray> texts;    ///< for each `?` that is left
    std::vector<QByteArray> columns;  ///< for each text: where it goes as it stands, in capital letters
    QByteArray table;                 ///< the first one
    bool writes = false;              ///< or locks rows
    bool names_databases = true;      ///< every table is named with its database
    QByteArray inserts_into;          ///< the table of a plain INSERT: each row that it reports is new
    /// Reads the rows that an UPDATE or DELETE concerns, with the texts from this one on.
    QByteArray concerned;
    std::size_t concerned_texts = 0;
};

}  // namespace host
