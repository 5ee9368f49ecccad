#pragma once

#include <QByteArray>
#include <QString>

namespace host {

/// Where a transaction connects to.
struct data_source {
    /// Reads "ConnectString='DSN=…;UID={…};PWD={…}'". What the text doesn't say is taken from the registry key of its
    /// data source; the user's own ODBC data sources are never read.
    static data_source read(const QString& dbparm);

    QByteArray server;    ///< connection text for the driver, without the database; empty when nothing is known
    QByteArray database;  ///< for tables that a statement names without their database
};

}  // namespace host
