/*
 * Converts one cell to a value in the type of its column: null is tested first, then the binary
 * whole numbers are copied, and what remains is parsed from its UTF-8 text.
 */
#include "host/database/row_block.h"

#include <sqlext.h>

namespace host {

value row_block::item(int column, int row) const {
    if (is_null(column, row))
        return {};
    if (is_whole(column))
        return whole(column, row);
    const std::string_view bytes = text(column, row);
    const QString text = QString::fromUtf8(bytes.data(), static_cast<qsizetype>(bytes.size()));
    switch (columns_[column].type) {
        case SQL_BIT:
        case SQL_TINYINT:
        case SQL_SMALLINT:
        case SQL_INTEGER:
        case SQL_BIGINT: {
            bool fits = false;
            const long long whole = text.toLongLong(&fits);
            // An unsigned BIGINT can exceed long long: 18446744073709551615 fails `toLongLong` and
            // is parsed as a decimal instead. Text that neither can read becomes a null decimal.
            return fits ? value{whole} : value{decimal::parse(text).value_or(decimal::null())};
        }
        case SQL_DECIMAL:
        case SQL_NUMERIC:
            return decimal::parse(text).value_or(decimal::null());
        case SQL_REAL:
        case SQL_FLOAT:
        case SQL_DOUBLE:
            return text.toDouble();
        case SQL_TYPE_DATE:
            return QDate::fromString(text, Qt::ISODate);
        case SQL_TYPE_TIME:
            return QTime::fromString(text, Qt::ISODate);
        case SQL_TYPE_TIMESTAMP:
            return QDateTime::fromString(text, Qt::ISODateWithMs);
        default:
            return text;
    }
}

}  // namespace host
