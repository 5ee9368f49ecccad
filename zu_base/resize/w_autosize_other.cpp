/*
 * Gives the business dialogs a default size that the user cannot change, leaves hyperlinks out of
 * the scaling as well, and lets kdr_save answer success from the start.
 */
#include "zu_base/resize/w_autosize_other.h"

using host::control_type;

static constexpr control_types kept_in_dialogs = {control_type::rectangle, control_type::round_rectangle,
                                                  control_type::static_hyperlink, control_type::progress_bar};

w_autosize_other::w_autosize_other(const host::window_design& values)
    : proportional_window{host::window_design{.width = 2414, .height = 1372, .resizable = false}.with(values),
                          kept_in_dialogs} {
    kdr_save.extend([] { return success; });
}
