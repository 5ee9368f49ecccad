#pragma once

#include <QString>

/// Looks up whether the user may use a menu item: `ls_menu_mess` is "0" afterwards when not. An item without a row is
/// allowed.
void f_menu(const QString& ls_text);
