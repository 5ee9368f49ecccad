#pragma once

#include <QString>

namespace host {

/// Starts a program from the current directory, without a shell; false when it did not start.
bool run(const QString& command);
bool open_address(const QString& url);

}  // namespace host
