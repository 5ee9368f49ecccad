/*
 * Gives kdr_u_dw a second name, with the same constructors and nothing added.
 */
#pragma once

#include "zu_base/dwservices/kdr_u_dw.h"

class u_dw : public kdr_u_dw {
public:
    using kdr_u_dw::kdr_u_dw;
};
