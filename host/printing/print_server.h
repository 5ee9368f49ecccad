#pragma once

#include <QByteArray>
#include <QSizeF>

#include "host/printing/printer_settings.h"

namespace host {

struct print_order {
    QString printer, title;
    QByteArray document, format;
    std::vector<std::pair<QByteArray, QByteArray>> options;  ///< with the names that the server uses
};
enum class delivery {
    taken,
    refused,    ///< nothing will be printed
    unanswered  ///< it may still be printed, so only the user may send it again
};

/// Asks the print server in a thread of its own. The program waits for an answer for a few seconds at most, and its
/// windows stay on the screen.
struct print_server {
    /// Nothing when there is no answer.
    std::optional<std::vector<printer>> (*printers)();
    /// "" is the default printer.
    std::optional<printer> (*printer_named)(const QString& name);
    /// The name that the server has for paper of this size in millimetres.
    QByteArray (*media_name)(QSizeF size);
    delivery (*hand_over)(print_order order);
};
/// Loads the library that talks to the print server, at the first call: loading it with the program would delay each
/// start.
const print_server& the_print_server();

}  // namespace host
