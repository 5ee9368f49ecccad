#pragma once

#include "host/value/decimal.h"

/// An amount in the capital numerals of financial documents, with yuan, jiao and fen. From 1 yuan on it begins with a
/// space. Empty for amounts of more than 13 digits before the point.
QString f_amount_upper(const host::decimal& ad_amout);
