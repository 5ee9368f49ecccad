#pragma once

#include "kerv_4/pages/search_box.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The members that a search has found, to choose one from. It lies over what the page shows.
class member_list : public kdr_u_dw {
public:
    member_list(host::container& parent, const host::design& placed);

    /// Lists the members of the company whose name, phone, plate or card contains the text. The one with exactly this
    /// card comes first, then phones that end with it. False when they could not be read.
    bool search(const QString& text);
    /// Empties and hides the list.
    void close();
    /// Escape leads back to the search.
    void belong_to(search_box& box);
};
