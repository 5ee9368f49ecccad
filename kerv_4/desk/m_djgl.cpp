#include "kerv_4/desk/m_djgl.h"

m_djgl::m_djgl(host::data_window& documents) {
    for (const auto& [item, filter] : {std::pair{&m_0, "order_number like '%SP%'"},
                                       {&m_recharges, "order_number like '%CZ%'"},
                                       {&m_1, "order_number like '%CK%'"},
                                       {&m_2, "order_number like '%DH%'"},
                                       {&m_4, "order_status = 1"},
                                       {&m_5, "order_status = 2"},
                                       {&m_6, "order_status = 4"}})
        item->clicked.extend([&documents, filter = filter] {
            documents.set_filter(filter);
            documents.filter();
            documents.set_focus();
        });
}
