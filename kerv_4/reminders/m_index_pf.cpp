/*
 * Numbers the items from 1 and has a click store that number, which f_index_pf turns into a
 * colour.
 */
#include "kerv_4/reminders/m_index_pf.h"

#include "host/system/registry.h"
#include "kerv/globals.h"

m_index_pf::m_index_pf(const std::function<void()>& chosen) {
    for (int skin = 1; skin <= item_count(); ++skin)
        item(skin).clicked.extend([skin, chosen] {
            host::registry_set(preferences, "pf", QString::number(skin));
            chosen();
        });
}
