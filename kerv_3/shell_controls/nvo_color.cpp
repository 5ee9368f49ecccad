#include "kerv_3/shell_controls/nvo_color.h"

#include <algorithm>
#include <iterator>

host::colour nvo_color::of_getcolor(QStringView as_colorname) {
    struct named {
        QLatin1StringView name;
        host::colour code;
    };
    static constexpr named colours[] = {
        {QLatin1StringView{"ACTIVE_BORDER"}, 134217738},
        {QLatin1StringView{"ACTIVE_TITLE_BAR"}, 134217730},
        {QLatin1StringView{"ACTIVE_TITLE_BAR_TEXT"}, 134217737},
        {QLatin1StringView{"APPLICATION_WORKSPACE"}, 268435456},
        {QLatin1StringView{"BUTTON_DARK_SHADOW"}, 134217749},
        {QLatin1StringView{"BUTTON_FACE"}, 67108864},
        {QLatin1StringView{"BUTTON_HIGHLIGHT"}, 134217748},
        {QLatin1StringView{"BUTTON_LIGHT_SHADOW"}, 134217750},
        {QLatin1StringView{"BUTTON_SHADOW"}, 134217744},
        {QLatin1StringView{"BUTTON_TEXT"}, 134217746},
        {QLatin1StringView{"DESKTOP"}, 134217729},
        {QLatin1StringView{"DISABLED_TEXT"}, 134217745},
        {QLatin1StringView{"HIGHLIGHT"}, 134217741},
        {QLatin1StringView{"HIGHLIGHT_TEXT"}, 134217742},
        {QLatin1StringView{"INACTIVE_BORDER"}, 134217739},
        {QLatin1StringView{"INACTIVE_TITLE_BAR"}, 134217731},
        {QLatin1StringView{"INACTIVE_TITLE_BAR_TEXT"}, 134217747},
        {QLatin1StringView{"LINK"}, 134217856},
        {QLatin1StringView{"LINK_HOVER"}, 134217857},
        {QLatin1StringView{"LINK_ACTIVE"}, 134217858},
        {QLatin1StringView{"LINK_VISITED"}, 134217859},
        {QLatin1StringView{"MENU_BAR"}, 134217732},
        {QLatin1StringView{"MENU_TEXT"}, 134217735},
        {QLatin1StringView{"SCROLLBAR"}, 134217728},
        {QLatin1StringView{"SCROLL_BAR"}, 134217728},
        {QLatin1StringView{"TRANSPARENT"}, 536870912},
        {QLatin1StringView{"TOOLTIP"}, 134217752},
        {QLatin1StringView{"TOOLTIP_TEXT"}, 134217751},
        {QLatin1StringView{"WINDOW_FRAME"}, 134217734},
        {QLatin1StringView{"WINDOW_TEXT"}, 33554432},
    };
    const auto found = std::find_if(std::begin(colours), std::end(colours), [&](const named& colour) {
        return colour.name.compare(as_colorname, Qt::CaseInsensitive) == 0;
    });
    return found == std::end(colours) ? -1 : found->code;
}
