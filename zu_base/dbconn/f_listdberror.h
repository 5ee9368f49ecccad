#pragma once

#include <QString>
#include <functional>

/// What every list does about an error of the database: adds a line to error.log and tells the user when there is no
/// server. Gives 1: the list shows no message of its own.
int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext);

/// Runs a script's `sqlca.select_into` or `sqlca.read`, whose errors are treated like those of lists.
bool read_surely(const std::function<bool()>& read);
