#include "kerv/f_menu.h"

#include "kerv/globals.h"

void f_menu(const QString& ls_text) {
    ls_menu_mess = "";
    // When an item has several rows, one that refuses is enough.
    sqlca.select_into("SELECT abled FROM store.t_popedom WHERE u_id = ? AND item_text = ? ORDER BY abled LIMIT 1",
                      {gs_id, ls_text}, ls_menu_mess);
    if (sqlca.read_failed())
        ls_menu_mess = "0";
}
