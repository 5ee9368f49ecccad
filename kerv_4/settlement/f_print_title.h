#pragma once

/// Reads the titles of the shop's receipts (`ls_product_header1` …). A kind that has none keeps what it had.
void f_print_title();
