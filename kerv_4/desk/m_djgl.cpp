#include "kerv_4/desk/m_djgl.h"

m_djgl::m_djgl(const std::function<void(const QString& filter)>& show) {
    for (const auto& [item, filter] : {std::pair{&m_0, "order_number like '%SP%'"},
                                       {&m_recharges, "order_number like '%CZ%'"},
                                       {&m_1, "order_number like '%CK%'"},
                                       {&m_2, "order_number like '%DH%'"},
                                       {&m_4, "order_status = 1"},
                                       {&m_5, "order_status = 2"},
                                       {&m_6, "order_status = 4"}})
        item->clicked.extend([show, filter = filter] { show(filter); });
}
