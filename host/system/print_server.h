#pragma once

#include <QHash>
#include <QString>

namespace host {

/// Whether the print server answers within a few seconds. To be asked before anything of the toolkit that looks for
/// printers: that waits for minutes, or without end.
bool print_server_answers();

/// What the print server tells of a printer, by the names that it has for it.
QHash<QString, QString> printer_options(const QString& printer);

}  // namespace host
