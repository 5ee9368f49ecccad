#pragma once

#include <QString>
#include <optional>
#include <utility>
#include <vector>

namespace host {

/// The definition of a list, form, drop-down or receipt: one property tree, read from its text and written back to it.
///
/// `release 7; keyword(name=value …)…` with the clauses datawindow, the bands, table, data, and the objects text, column,
/// compute, bitmap, line, rectangle and report. Names answer in any letter case; unknown clauses and attributes are kept.
class definition {
public:
    /// The attributes of one clause, in order. Of an attribute given twice the first wins.
    struct clause {
        QString keyword;
        std::vector<std::pair<QString, QString>> attributes;
        const QString* find(QStringView attribute) const;
        void set(QStringView attribute, const QString& value);
    };
    struct table_column {
        QString name, dbname, type;  ///< type as written: char(40), long, decimal(2), date …
        clause attributes;
    };

    static std::optional<definition> parse(QStringView text, QString* error = nullptr);
    /// The text of the data object with this name; a missing one gives nothing.
    static std::optional<definition> load(const QString& dataobject);
    QString write() const;

    clause datawindow, header, detail, summary, footer, table;
    std::vector<table_column> columns;
    std::vector<clause> objects;  ///< later ones lie in front
    std::vector<std::vector<QString>> data;
    std::vector<clause> others;

    clause* object(QStringView name);
    const clause* object(QStringView name) const;
    /// From 1; 0 when there is no such column.
    int column_number(QStringView name) const;
};

}  // namespace host
