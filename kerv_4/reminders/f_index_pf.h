#pragma once

#include <optional>

#include "host/style/colour.h"

/// The colour of the skin that the user chose last; nothing when what is stored names no skin.
std::optional<host::colour> f_index_pf();
