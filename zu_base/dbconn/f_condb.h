#pragma once

#include <QString>
#include <functional>

/// Describes both databases to the driver manager.
void f_setup_ver();

/// Connects `sqlca` and `sqlca2`. When one cannot be connected, a message appears and the program ends.
void f_condb();

/// Connects both again, whatever state they are in, and returns what went wrong, or "". The program goes on without a
/// connection: open pages keep what was entered.
QString f_connectagain();

/// Reads something that the day's work needs, until `read` returns true. After each failure the user can try again or
/// end the program. With `otherwise`, which names the consequence, the program goes on without it instead.
void f_read_surely(const QString& what, const std::function<bool()>& read, const QString& otherwise = "");

/// Why `sqlca` has just failed to read, in words for users.
QString reading_fault();
