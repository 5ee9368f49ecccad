#pragma once

#include <QByteArray>
#include <QString>
#include <optional>
#include <vector>

#include "host/value/value.h"

namespace host {

/// An SQL text with its values, ready to be sent.
struct statement {
    /// Puts numbers and nulls in their places: the driver would send a decimal as text, and the server would then
    /// compute in doubles. Texts and dates stay `?`. None when the values are not as many as the places.
    static std::optional<statement> read(const QString& sql, values arguments);

    QByteArray text;
    std::vector<QByteArray> texts;  ///< for each `?` that is left
    bool writes = false;            ///< changes or locks rows
    QByteArray inserts_into;        ///< the table of a plain `INSERT … VALUES`; empty for all other statements
};

}  // namespace host
