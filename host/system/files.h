#pragma once

#include <QString>

namespace host {

QString current_directory();
/// The file that a name means: either slash, any letter case, "..", relative to the current directory, then to the
/// folder of the program and its parents' `pic`. Empty when there is none.
QString find_file(const QString& name);

/// Adds a line in code page 936, with CR LF; false when the file cannot be written.
bool append_line(const QString& file, const QString& line);

}  // namespace host
