#pragma once

#include <QString>

namespace host {

// The data sources of this process, known to the driver manager and to nobody else: the user's own stay untouched.

bool get_data_source(const QString& source, const QString& name, QString& target);
bool set_data_source(const QString& source, const QString& name, const QString& value);
bool delete_data_source(const QString& source);

}  // namespace host
