#pragma once

#include <QString>

/// The lines that a shop prints above and below its receipts of one kind, as f_print_title read them.
struct receipt_titles {
    QString &header1, &header2, &footer1, &footer2;
};

/// A kind of document. Its letters begin the numbers that this program gives; other programs number in ways of their
/// own.
struct document_kind {
    const char *letters, *name;
    const char* details;                      ///< the data object that shows a document
    const char *receipt, *walk_in = receipt;  ///< those that print it; a member's also says what he has left
    receipt_titles titles;

    /// The kind with these letters, as the list of documents names it.
    static const document_kind& of(const QString& letters);
};
extern const document_kind sale_document, recharge_document, card_document, exchange_document;
