#pragma once

#include <QString>
#include <functional>

/// Describes both databases to the driver manager.
void f_setup_ver();

/// Connects `sqlca` and `sqlca2`. When one cannot be connected the user is told and the program ends here.
void f_condb();

/// Connects both anew, whatever state they are in, and gives what went wrong, or "". An outage ends no program: open
/// pages keep what was entered.
QString f_connectagain();

/// Reads something that nobody can work without, until `read` gives true. Who does not want to try again ends the
/// program here.
void f_read_surely(const QString& what, const std::function<bool()>& read);

/// What to tell a user whose statement has found no server.
QString connection_fault(long number, const QString& error_text);
