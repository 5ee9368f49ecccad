#pragma once

/// Sets `ls_today` to the time now: Unix seconds, the clock of this computer taken as UTC+8.
void f_today();
