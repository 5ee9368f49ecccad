#pragma once

/// Describes both databases to the driver manager.
void f_setup_ver();

/// Connects `sqlca` and `sqlca2`. When one cannot be connected the user is told and the program ends here.
void f_condb();

/// Disconnects both, whatever state they are in, and connects them again; the frame's status bar tells so.
void f_reconnect();

/// Whether an error of the server means that the connection is gone.
constexpr bool connection_lost(long sqldbcode) { return sqldbcode == 2013 || sqldbcode == 2006; }
