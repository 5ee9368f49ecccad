#pragma once

/// Paints the frame's navigation bar and the texts of the item list in the colour of the skin that the user chose last.
void f_index_pf();
