#pragma once

#include <QString>

/// The lines that a shop prints above and below its receipts of one kind, as f_print_title read them.
struct receipt_titles {
    QString &header1, &header2, &footer1, &footer2;
};

/// A kind of document, known by the first two letters of its number.
struct document_kind {
    const char *letters, *name;
    const char* details;                      ///< the data object that shows a document
    const char *receipt, *walk_in = receipt;  ///< those that print it; a member's also says what he has left
    receipt_titles titles;

    /// The kind of the document with this number; null for unknown letters.
    static const document_kind* of(const QString& order_number);
};
extern const document_kind sale_document, recharge_document, card_document, exchange_document;
