#pragma once

/// Reads the titles of the shop's receipts (`ls_product_header1` …). Kinds without titles keep those they had.
void f_print_title();
