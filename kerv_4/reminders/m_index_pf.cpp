#include "kerv_4/reminders/m_index_pf.h"

#include "host/system/registry.h"
#include "kerv/globals.h"
#include "kerv_4/reminders/f_index_pf.h"

m_index_pf::m_index_pf() {
    for (int skin = 1; skin <= item_count(); ++skin)
        item(skin).clicked.extend([skin] {
            host::registry_set(preferences, "pf", QString::number(skin));
            f_index_pf();
        });
}
