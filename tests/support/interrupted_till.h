#pragma once

#include <QTemporaryDir>

#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/settlement/payment_dialog.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"

/// How a cashier confirms a settlement, `press` being what does it.
using confirm = std::function<void(const std::function<void()>& press)>;

/// A till with a printer, whose line breaks while it serves a member who can pay for everything. Whatever becomes of
/// the line: a settlement is stored whole and reported as done, or not at all and reported as failed, never as unknown,
/// and can be confirmed again at once.
class interrupted_till {
public:
    interrupted_till();

    /// Wherever the line breaks, plain or encrypted, at each statement in turn from the search for the customer to
    /// COMMIT, and when nobody can say what became of that. `tables` are those that the settlement writes.
    void stores_once(const std::function<void(const confirm&)>& settle, const QStringList& tables);
    /// Presses until the cashier is told that all is stored.
    void confirm_until_stored(const std::function<void()>& press);

    void connect(bool encrypted, int patience = 0) { till_.connect(encrypted, patience); }
    cut_proxy& proxy() { return till_.proxy; }
    const QString& receipt() const { return receipt_; }

    message_recorder messages;
    ::books books;

private:
    const QTemporaryDir folder_;
    const QString receipt_ = folder_.filePath("receipt.pdf");
    till till_;
};

/// Works until it is done, as somebody does whose line breaks in between.
void insist(const std::function<bool()>& done, const std::function<void()>& work);
void insist_on_member(const customer_choice& customer, const host::control& search, const QString& text);
void insist_on_commission(kdr_u_dw& commissions, const std::function<void()>& credit);

/// Goods and a service for a member, with a discount and a commission.
void fill_cart();
/// What is in such a cart.
void sell(const confirm& confirm);
/// From the balance and with a coupon.
void pay(payment_dialog& dialog, const confirm& confirm);
