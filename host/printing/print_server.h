#pragma once

#include <QByteArray>
#include <QSizeF>

#include "host/printing/printer_settings.h"

namespace host {

// A thread of its own asks the print server. The program waits for it for a few seconds at most, whatever the server
// leaves unanswered, and its windows stay on the screen.

/// Nothing when there is no answer.
std::optional<std::vector<printer>> ask_for_printers();
/// "" is the default one.
std::optional<printer> ask_for_printer(const QString& name);

/// The name that the server has for paper of this size in millimetres.
QByteArray media_name(QSizeF size);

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
delivery hand_over(print_order order);

}  // namespace host
