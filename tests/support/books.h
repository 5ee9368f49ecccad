#pragma once

#include <QMap>
#include <QStringList>

#include "host/database/transaction.h"

/// What the databases of the demonstration shop hold, read over a connection of its own, which no test cuts.
class books {
public:
    /// With `texts` changes() compares those too, by their checksums.
    explicit books(bool texts = false);

    /// Changes something behind the back of the program.
    void run(const QString& sql, std::initializer_list<host::value> arguments = {});
    /// All cells in one line, with spaces between them.
    QString read(const QString& sql, std::initializer_list<host::value> arguments = {});

    /// All columns of the rows that carry the key of a document in `column`; "key" stands for it, "now" for time stamps
    /// and "number" for the number of the document.
    QString rows(const QString& table, const QString& column, const QString& key);

    /// How the number of rows and the sum of each figure has changed since the last call: "kt_order_product +1",
    /// "kt_member.stay_money -85.00". Keys that the server numbers are left out.
    QStringList changes();

private:
    QMap<QString, host::decimal> add_up();

    host::transaction connection_;
    QString sums_;
    QMap<QString, host::decimal> figures_;
};
