#pragma once

#include <QString>

/// The text of a receipt that was printed to a file, without spaces and with plain characters: "实付支付:12.50".
QString printed_text(const QString& pdf);
