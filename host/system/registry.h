#pragma once

#include <QString>

namespace host {

/// The user's preferences on this computer, by key and name, as texts. Keys look like
/// "HKEY_CURRENT_USER\software\kerv"; letter case does not matter. Failures are silent. Data sources, below
/// "…\software\ODBC\ODBC.INI", last as long as the program and are seen by nobody else.

/// A missing value leaves the target as it is and returns false.
bool registry_get(const QString& key, const QString& name, QString& target);
bool registry_set(const QString& key, const QString& name, const QString& value);
/// An empty name removes the whole key.
bool registry_delete(const QString& key, const QString& name);

}  // namespace host
