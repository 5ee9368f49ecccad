#include "kerv_4/reminders/f_index_pf.h"

#include "host/system/registry.h"
#include "kerv/globals.h"
#include "kerv_1/frame/w_frame.h"
#include "kerv_1/frame/w_navi.h"

static constexpr host::colour skins[] = {host::rgb(0, 154, 205),   host::rgb(105, 105, 105), host::rgb(144, 151, 97),
                                         host::rgb(131, 139, 139), host::rgb(102, 153, 204), host::rgb(51, 102, 153)};

void f_index_pf() {
    QString chosen;
    host::registry_get(preferences, "pf", chosen);
    if (chosen.isEmpty())
        chosen = "1";
    if (chosen.size() != 1 || chosen < "1" || chosen > "6")
        return;
    const host::colour colour = skins[chosen[0].digitValue() - 1];

    if (const auto frame = host::the<w_frame>())
        frame->uo_navibar.of_setbackcolor(colour);
    if (const auto home = host::the<w_navi>())
        for (const char* text : {"name_1", "name_2", "note_1", "note_2"})
            home->dw_function.set_property(QString{text} + ".color", colour);
}
