#pragma once

/// Tells the cashier why no goods were found: there are none, or they could not be read.
void tell_missing_goods(bool unread);
