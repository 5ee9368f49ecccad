#pragma once

namespace host {

/// Whether the print server answers within a few seconds. To be asked before anything of the toolkit that looks for
/// printers: that waits for minutes, or without end.
bool print_server_answers();

}  // namespace host
