#pragma once

#include <QString>

/// What every list does about an error of the database: tells the user when there is no server. An operation does so
/// itself. Gives 1: the list shows no message of its own.
int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext);
