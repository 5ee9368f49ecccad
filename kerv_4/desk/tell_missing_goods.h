#pragma once

/// Tells the cashier why no goods were found: there are none, or nobody could look.
void tell_missing_goods(bool looked_up);
