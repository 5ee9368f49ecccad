#pragma once

#include <QString>

namespace host {

/// Whether the print server answers within a few seconds. To be asked before anything of the toolkit that looks for
/// printers: that waits for minutes, or without end.
bool print_server_answers();

/// Whether others may print on it too.
bool print_server_shares(const QString& printer);

}  // namespace host
