#pragma once

#include "kerv_4/pages/search_box.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// The members that a search has found, to choose one from. It lies over what the page shows.
class member_list : public kdr_u_dw {
public:
    member_list(host::container& parent, const host::design& placed);

    /// Everybody of the company whose name, phone, plate or card holds the text, first whose card or phone ends it
    /// tells; false when they could not be read.
    bool search(const QString& text);
    /// Empties and hides it.
    void close();
    /// Escape leads back to the search.
    void belong_to(search_box& box);
};
