#pragma once

#include <QByteArray>
#include <QSizeF>

#include "host/printing/printer_settings.h"

namespace host {

struct print_order {
    QString printer, title;
    QByteArray document, format;
    std::vector<std::pair<QByteArray, QByteArray>> options;  ///< by the names that the server has for them
};
enum class delivery {
    taken,
    refused,    ///< nothing will be printed
    unanswered  ///< perhaps it will be printed, so it may not be sent again unasked
};

/// A thread of its own asks the print server. The program waits for it for a few seconds at most, whatever the server
/// leaves unanswered, and its windows stay on the screen.
struct print_server {
    /// Nothing when there is no answer.
    std::optional<std::vector<printer>> (*printers)();
    /// "" is the default one.
    std::optional<printer> (*printer_named)(const QString& name);
    /// The name that the server has for paper of this size in millimetres.
    QByteArray (*media_name)(QSizeF size);
    delivery (*hand_over)(print_order order);
};
/// A library of its own, loaded by the first call: what it needs in turn would hold up each start of the program.
const print_server& the_print_server();

}  // namespace host
