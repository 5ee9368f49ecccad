#pragma once

#include "host/menu/menu.h"

/// The colour skins to choose from.
class m_index_pf : public host::menu_item {
public:
    /// `chosen` runs after each choice, which is stored by then.
    explicit m_index_pf(const std::function<void()>& chosen);

    menu_item m_0{*this, "大业千秋"};
    menu_item m_1{*this, "一帆风顺"};
    menu_item m_2{*this, "生意兴隆"};
    menu_item m_3{*this, "鹏程万里"};
    menu_item m_4{*this, "财运亨通"};
    menu_item m_5{*this, "日进斗金"};
};
