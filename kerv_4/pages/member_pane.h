#pragma once

#include "kerv_4/business/member.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The member whom a page serves, with level, balance and points; hidden until there is one.
class member_pane : public kdr_u_dw {
public:
    member_pane(host::container& parent, const host::design& placed);

    /// Reads and returns a member; nothing when there is none, or the SELECT failed.
    std::optional<member> read(const host::decimal& id);
    /// Shows the balance and points that the member has now.
    void show_figures(const member& now);
};
