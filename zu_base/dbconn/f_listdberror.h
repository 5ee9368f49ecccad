#pragma once

class QString;

/// What every list returns after a database error: 1, no message box. By then the error is in the log, the program has
/// tried to connect again, and the list shows in its place what could not be read.
inline int f_listdberror(long /*al_sqldbcode*/, const QString& /*as_sqlerrtext*/) {
    return 1;
}
