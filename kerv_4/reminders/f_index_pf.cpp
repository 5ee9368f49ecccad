/*
 * Turns the stored skin number into its colour, taking skin 1 when none is stored.
 */
#include "kerv_4/reminders/f_index_pf.h"

#include "host/system/registry.h"
#include "kerv/globals.h"

static constexpr host::colour skins[] = {host::rgb(0, 154, 205),   host::rgb(105, 105, 105), host::rgb(144, 151, 97),
                                         host::rgb(131, 139, 139), host::rgb(102, 153, 204), host::rgb(51, 102, 153)};

std::optional<host::colour> f_index_pf() {
    QString chosen;
    host::registry_get(preferences, "pf", chosen);
    if (chosen.isEmpty())
        chosen = "1";
    // The length is checked because the text "10" would also sort between "1" and "6".
    if (chosen.size() != 1 || chosen < "1" || chosen > "6")
        return {};
    return skins[chosen[0].digitValue() - 1];
}
