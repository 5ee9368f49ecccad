#pragma once

#include <QString>

/// What every list does about an error of the database: adds a line to error.log and tells the user when there is no
/// server. Gives 1: the list shows no message of its own.
int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext);
