#pragma once

#include <QString>

/// The lines that a shop prints above and below its receipts of one kind, as f_print_title read them.
struct receipt_titles {
    QString &header1, &header2, &footer1, &footer2;
};

/// What kind of document a number belongs to: its first two letters tell.
struct document_kind {
    const char *letters, *name;
    const char* details;                      ///< the data object that shows it
    const char *receipt, *walk_in = receipt;  ///< those that print it: a member's also tells what is left to him
    receipt_titles titles;

    /// Null for a number of another make.
    static const document_kind* of(const QString& order_number);
};
extern const document_kind sale_document, recharge_document, card_document, exchange_document;
