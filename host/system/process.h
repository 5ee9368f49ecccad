#pragma once

#include <QStringList>

namespace host {

/// The program of a command and its arguments. Its file may be named as the dialogs do, "C:\folder\program".
QStringList words_of(const QString& command);
/// Starts a program from the current directory, without a shell; false when it did not start.
bool run(const QString& command);
bool open_address(const QString& url);

}  // namespace host
