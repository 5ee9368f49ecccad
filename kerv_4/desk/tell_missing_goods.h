#pragma once

/// Tells the cashier why the last look-up of goods found nothing.
void tell_missing_goods();
