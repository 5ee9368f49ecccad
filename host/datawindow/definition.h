#pragma once

#include <QString>
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

namespace host {

/// The type of a column's values. `scaled` is a number with fixed decimal places, `moment` a date with its time.
enum class column_kind : std::uint8_t { text, whole, scaled, real, date, time, moment };

inline bool is_number(column_kind kind) {
    return kind == column_kind::whole || kind == column_kind::scaled || kind == column_kind::real;
}

/// The definition of a list, form, drop-down or receipt: one property tree, read from its text and written back to it.
///
/// `release 7; keyword(name=value …)…` with the clauses datawindow, the bands, table, data, and the objects text,
/// column, compute, bitmap, line, rectangle and report. The letter case of names doesn't matter; unknown clauses and
/// attributes are kept. `header="手机号"` of column `phone` is short for the text object `phone_t` above it.
class definition {
public:
    /// The attributes of one clause, in order. When an attribute is given twice, the first one counts.
    struct clause {
        QString keyword;
        std::vector<std::pair<QString, QString>> attributes;
        const QString* find(QStringView attribute) const;
        void set(QStringView attribute, const QString& value);
        /// Returns the value as a whole number, cut toward zero; `otherwise` when it is missing or no number.
        int number(QStringView attribute, int otherwise = 0) const;
    };
    struct table_column {
        QString name, dbname, type;  ///< type as written: char(40), long, decimal(2), date …
        clause attributes;

        /// Whether the column belongs to the key, by which the rows are found in the database.
        bool is_key() const;
        /// Whether `data_store::update` writes the column.
        bool is_saved() const;
        /// The column's name in the database, without the table.
        QString field() const;
        column_kind kind() const;
        /// The most characters of a text, or the decimal places of a number; 0 when the type doesn't say.
        int size() const;
    };

    static std::optional<definition> parse(QStringView text, QString* error = nullptr);
    /// Reads the data object with this name. Returns nothing when there is none.
    static std::optional<definition> load(const QString& dataobject);
    /// Registers the text of a data object under a name. It is used instead of a file of that name.
    static void provide(const QString& dataobject, const QString& text);
    QString write() const;

    clause datawindow{"datawindow", {}}, header{"header", {}}, detail{"detail", {}}, summary{"summary", {}},
        footer{"footer", {}}, table{"table", {}};
    std::vector<table_column> columns;
    std::vector<clause> objects;  ///< later ones lie in front
    std::vector<std::vector<QString>> data;
    std::vector<clause> others;

    /// Finds an object by its name, or a column object by the number of its column: "#3". A column object without a
    /// name has the name of its column.
    clause* object(QStringView name);
    const clause* object(QStringView name) const;
    /// The band with this name, or null.
    clause* band(QStringView name);
    /// Finds an attribute of an object. Font attributes that an object lacks are taken from its band.
    const QString* find(const clause& object, QStringView attribute) const;
    /// The name by which an object is found, in lower case.
    QString name_of(const clause& object) const;
    /// Returns the number of a column, from 1, by its name or "#n"; 0 when there is no such column.
    int column_number(QStringView name) const;
};

}  // namespace host
