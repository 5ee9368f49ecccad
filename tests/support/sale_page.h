#pragma once

#include "kerv_4/business/goods.h"
#include "tests/support/desk.h"

/// The sale page of the desk, as a cashier works it.
namespace sale_page {

using desk::open, desk::type_into;

tabpage_syjz& page();

/// Serves a member, or with an empty text a customer who is no member.
void serve(const QString& member);
void use_scanner(bool on);
/// Types a code in scan mode, which sells at once.
void enter_code(const QString& bar_code);
/// Puts goods into the cart that need not be on the list.
void add_line(const goods& one, const host::decimal& price, int number = 1);
/// Clicks the middle of what a line of the cart shows as `object`.
void click_line(long row, const QString& object);
/// Credits an employee with a commission on a line of the cart: as the rules say, or the given amount.
void commission(long row, const QString& employee, const QString& amount = {});
/// Works in the checkout dialog; closes it if it is still open afterwards.
void at_checkout(const std::function<void()>& work);

}  // namespace sale_page
