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

/// Reads something that the day's work needs, until `read` gives true. Who does not want to try again ends the program
/// here, or goes on without it where `otherwise` says what that means.
void f_read_surely(const QString& what, const std::function<bool()>& read, const QString& otherwise = "");

/// Why `sqlca` has just failed to read, as users are told.
QString reading_fault();
