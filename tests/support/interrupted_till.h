#pragma once

#include <QTemporaryDir>

#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/settlement/payment_dialog.h"
#include "tests/support/books.h"
#include "tests/support/message_recorder.h"
#include "tests/support/till.h"

/// How a cashier confirms a settlement: calls `press`, once or until it has worked.
using confirm = std::function<void(const std::function<void()>& press)>;

/// A till with a printer, whose connection breaks while it serves a member who can pay for everything. Whenever that
/// happens, a settlement is stored whole and reported as done, or not at all and reported as failed, never as unknown,
/// and can be confirmed again at once.
class interrupted_till {
public:
    interrupted_till();

    /// Settles again and again, while the connection breaks at each statement in turn, from the search for the customer
    /// to COMMIT, plain and encrypted, and once while the server stays out of reach after COMMIT. Each time everything
    /// must be stored once. `tables` are those that the settlement writes.
    void stores_once(const std::function<void(const confirm&)>& settle, const QStringList& tables);
    /// Presses until a message says that all is stored.
    void confirm_until_stored(const std::function<void()>& press);

    void connect(bool encrypted, int patience = 0) { till_.connect(encrypted, patience); }
    cut_proxy& line() { return till_.line; }
    const QString& receipt() const { return receipt_; }

    message_recorder messages;
    ::books books;

private:
    const QTemporaryDir folder_;
    const QString receipt_ = folder_.filePath("receipt.pdf");
    till till_;
};

/// Repeats the work until it is done, as a cashier does whose connection breaks in between.
void insist(const std::function<bool()>& done, const std::function<void()>& work);
void insist_on_member(const customer_choice& customer, const host::control& search, const QString& text);
void insist_on_commission(kdr_u_dw& commissions, const std::function<void()>& credit);

/// Puts goods and a service for a member into the cart, with a discount and a commission.
void fill_cart();
/// Sells such a cart.
void sell(const confirm& confirm);
/// Pays from the balance and with a coupon.
void pay(payment_dialog& dialog, const confirm& confirm);
