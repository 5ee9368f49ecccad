#pragma once

#include <QString>

namespace host {

QString current_directory();
/// The file that a name means: "C:\folder\file.bmp" or, with either slash, any letter case and "..", relative to the
/// current directory, then to the folder of the program and its parents' `pic`. Empty when there is none.
QString find_file(const QString& name);

/// Adds an entry to `error.log` in the current directory: the time, this text and an empty line.
void log_error(const QString& text);

}  // namespace host
