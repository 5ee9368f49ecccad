#pragma once

#include <QString>

namespace host {

// Programs that were started and are watched, by their number. No shell reads the command.

/// Returns the program's number, or 0 when it did not start.
long start_program(const QString& command);
bool program_runs(long number);
bool end_program(long number);

}  // namespace host
