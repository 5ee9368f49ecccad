/*
 * Ties each menu item but the separator to a filter expression. A click passes that filter and the
 * item's caption to the callback, which is captured by value since the constructor's argument may
 * be gone by then.
 */
#include "kerv_4/desk/m_djgl.h"

m_djgl::m_djgl(const std::function<void(const QString& filter, const QString& name)>& show) {
    for (const auto& [item, filter] : {std::pair{&m_0, "kind = 'SP'"},
                                       {&m_recharges, "kind = 'CZ'"},
                                       {&m_1, "kind = 'CK'"},
                                       {&m_2, "kind = 'DH'"},
                                       {&m_4, "order_status = 1"},
                                       {&m_5, "order_status = 2"},
                                       {&m_6, "order_status = 4"}})
        item->clicked.extend([show, filter = filter, name = item->text] { show(filter, name); });
}
