#pragma once

#include <xcb/xproto.h>

#include <QByteArray>

namespace host {

/// The program's connection to the X server; null on other platforms.
xcb_connection_t* x_server();
/// The number that the X server has for a name.
xcb_atom_t x_atom(const QByteArray& name);
/// The window that the X server sends keys to.
xcb_window_t x_focus();

}  // namespace host
