#pragma once

#include <QString>
#include <functional>

/// What every list does about an error of the database: connects again when the connection was lost, and adds a line to
/// error.log. The failed statement stays failed. Gives 1: the list shows no message of its own.
int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext);

/// Runs a script's `sqlca.select_into` or `sqlca.read`. Its errors are treated like those of lists; when the connection
/// was lost, it runs once more on the new one. False without the row, too: then `sqlca.sqlcode()` is 100.
bool read_surely(const std::function<bool()>& read);
