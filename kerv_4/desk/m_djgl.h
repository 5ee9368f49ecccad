#pragma once

#include <functional>

#include "host/menu/menu.h"

/// Filters for the list of documents: one kind of document, or one state of payment. Each replaces the last one.
class m_djgl : public host::menu_item {
public:
    explicit m_djgl(const std::function<void(const QString& filter, const QString& name)>& show);

    menu_item m_0{*this, "收银单据"};
    menu_item m_recharges{*this, "充值单据"};
    menu_item m_1{*this, "次卡单据"};
    menu_item m_2{*this, "积分兑换"};
    menu_item m_3{*this, "-"};
    menu_item m_4{*this, "已付款"};
    menu_item m_5{*this, "未付款"};
    menu_item m_6{*this, "已退款"};
};
