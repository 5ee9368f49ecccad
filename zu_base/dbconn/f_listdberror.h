#pragma once

class QString;

/// What every list answers to an error of the database: 1, it shows no message of its own. By then the error is in the
/// log and a lost line was tried anew, and the list says in its place what could not be read.
inline int f_listdberror(long /*al_sqldbcode*/, const QString& /*as_sqlerrtext*/) {
    return 1;
}
