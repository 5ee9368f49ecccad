#pragma once

#include <QString>

/// What a customer reads on a paper that was printed to a file, without blanks and with plain letters:
/// "实付支付:12.50".
QString printed_text(const QString& pdf);
