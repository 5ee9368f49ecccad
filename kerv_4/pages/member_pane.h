#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

/// The member whom a page serves, with level, balance and points; hidden until there is one.
class member_pane : public kdr_u_dw {
public:
    member_pane(host::container& parent, const host::design& placed);

    /// False when there is no such member.
    bool show_member(const host::decimal& id);
    /// 0 when it shows nobody.
    host::decimal member_id() const;
};
