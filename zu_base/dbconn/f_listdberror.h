#pragma once

#include <QString>

/// What every list does about an error of the database: connects again when the connection was lost, and adds a line to
/// error.log. The failed statement stays failed. Gives 1: the list shows no message of its own.
int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext);
