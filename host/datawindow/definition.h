#pragma once

#include <QString>
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

namespace host {

/// What a column holds, and in which form.
enum class column_kind : std::uint8_t { text, whole, scaled, real, date, time, moment };

inline bool is_number(column_kind kind) {
    return kind == column_kind::whole || kind == column_kind::scaled || kind == column_kind::real;
}

/// The definition of a list, form, drop-down or receipt: one property tree, read from its text and written back to it.
///
/// `release 7; keyword(name=value …)…` with the clauses datawindow, the bands, table, data, and the objects text,
/// column, compute, bitmap, line, rectangle and report. Names answer in any letter case; unknown clauses and attributes
/// are kept.
class definition {
public:
    /// The attributes of one clause, in order. Of an attribute given twice the first wins.
    struct clause {
        QString keyword;
        std::vector<std::pair<QString, QString>> attributes;
        const QString* find(QStringView attribute) const;
        void set(QStringView attribute, const QString& value);
        /// The value as a whole number, cut toward zero; `otherwise` when it is not given or no number.
        int number(QStringView attribute, int otherwise = 0) const;
    };
    struct table_column {
        QString name, dbname, type;  ///< type as written: char(40), long, decimal(2), date …
        clause attributes;

        /// One of those that tell rows apart.
        bool is_key() const;
        /// What is written to it is saved.
        bool is_saved() const;
        /// Its name in the database, without the table.
        QString field() const;
        column_kind kind() const;
        /// The most characters of a text, or the places of a decimal; 0 when the type names none.
        int size() const;
    };

    static std::optional<definition> parse(QStringView text, QString* error = nullptr);
    /// The data object with this name; a missing one gives nothing.
    static std::optional<definition> load(const QString& dataobject);
    /// Makes a data object known under a name, instead of a file of that name.
    static void provide(const QString& dataobject, const QString& text);
    QString write() const;

    clause datawindow{"datawindow", {}}, header{"header", {}}, detail{"detail", {}}, summary{"summary", {}},
        footer{"footer", {}}, table{"table", {}};
    std::vector<table_column> columns;
    std::vector<clause> objects;  ///< later ones lie in front
    std::vector<std::vector<QString>> data;
    std::vector<clause> others;

    /// By its name, or by the number of its column: "#3". A column object without a name has that of its column.
    clause* object(QStringView name);
    const clause* object(QStringView name) const;
    /// The band of this name; null when it is none.
    clause* band(QStringView name);
    /// An attribute of an object. What an object doesn't say of its font is that of its band.
    const QString* find(const clause& object, QStringView attribute) const;
    /// The name that an object answers to, in lower case.
    QString name_of(const clause& object) const;
    /// From 1, by name or "#n"; 0 when there is no such column.
    int column_number(QStringView name) const;
};

}  // namespace host
