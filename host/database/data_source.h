#pragma once

#include <QByteArray>
#include <QString>

namespace host {

/// Where a transaction connects to.
struct data_source {
    /// From "ConnectString='DSN=…;UID={…};PWD={…}'". What the data source's key in the registry says stands behind what
    /// the text says itself; the user's own data sources are never read.
    static data_source read(const QString& dbparm);

    QByteArray server;    ///< connection text for the driver, without the database; empty when nothing is known
    QByteArray database;  ///< where tables are that a statement names without their database
};

}  // namespace host
