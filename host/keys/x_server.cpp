/*
 * Asks the X server over Qt's own connection. Both queries block until the answer is there, and
 * need x_server() to be non-null.
 */
#include "host/keys/x_server.h"

#include <QGuiApplication>
#include <memory>

namespace host {

xcb_connection_t* x_server() {
    // On the platform "offscreen" there may be an interface without a connection.
    const auto* x = qApp->nativeInterface<QNativeInterface::QX11Application>();
    return x ? x->connection() : nullptr;
}

xcb_atom_t x_atom(const QByteArray& name) {
    // With false the server creates a name that it doesn't know yet.
    const auto request = xcb_intern_atom(x_server(), false, name.size(), name.data());
    // xcb allocates replies with malloc, so free has to release them.
    const std::unique_ptr<xcb_intern_atom_reply_t, decltype(&free)> reply{
        xcb_intern_atom_reply(x_server(), request, nullptr), free};
    return reply ? reply->atom : xcb_atom_t{XCB_ATOM_NONE};
}

xcb_window_t x_focus() {
    const std::unique_ptr<xcb_get_input_focus_reply_t, decltype(&free)> reply{
        xcb_get_input_focus_reply(x_server(), xcb_get_input_focus(x_server()), nullptr), free};
    return reply ? reply->focus : xcb_window_t{XCB_NONE};
}

}  // namespace host
