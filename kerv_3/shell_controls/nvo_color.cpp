#include "kerv_3/shell_controls/nvo_color.h"

#include <algorithm>
#include <iterator>

host::colour nvo_color::of_getcolor(QStringView as_colorname) {
    struct named {
        QLatin1StringView name;
        host::colour code;
    };
    static constexpr named colours[] = {
        {QLatin1StringView{"ACTIVE_BORDER"}, active_border},
        {QLatin1StringView{"ACTIVE_TITLE_BAR"}, active_title_bar},
        {QLatin1StringView{"ACTIVE_TITLE_BAR_TEXT"}, active_title_bar_text},
        {QLatin1StringView{"APPLICATION_WORKSPACE"}, application_workspace},
        {QLatin1StringView{"BUTTON_DARK_SHADOW"}, button_dark_shadow},
        {QLatin1StringView{"BUTTON_FACE"}, button_face},
        {QLatin1StringView{"BUTTON_HIGHLIGHT"}, button_highlight},
        {QLatin1StringView{"BUTTON_LIGHT_SHADOW"}, button_light_shadow},
        {QLatin1StringView{"BUTTON_SHADOW"}, button_shadow},
        {QLatin1StringView{"BUTTON_TEXT"}, button_text},
        {QLatin1StringView{"DESKTOP"}, desktop},
        {QLatin1StringView{"DISABLED_TEXT"}, disabled_text},
        {QLatin1StringView{"HIGHLIGHT"}, highlight},
        {QLatin1StringView{"HIGHLIGHT_TEXT"}, highlight_text},
        {QLatin1StringView{"INACTIVE_BORDER"}, inactive_border},
        {QLatin1StringView{"INACTIVE_TITLE_BAR"}, inactive_title_bar},
        {QLatin1StringView{"INACTIVE_TITLE_BAR_TEXT"}, inactive_title_bar_text},
        {QLatin1StringView{"LINK"}, link},
        {QLatin1StringView{"LINK_HOVER"}, link_hover},
        {QLatin1StringView{"LINK_ACTIVE"}, link_active},
        {QLatin1StringView{"LINK_VISITED"}, link_visited},
        {QLatin1StringView{"MENU_BAR"}, menu_bar},
        {QLatin1StringView{"MENU_TEXT"}, menu_text},
        {QLatin1StringView{"SCROLLBAR"}, scrollbar},
        {QLatin1StringView{"SCROLL_BAR"}, scroll_bar},
        {QLatin1StringView{"TRANSPARENT"}, transparent},
        {QLatin1StringView{"TOOLTIP"}, tooltip},
        {QLatin1StringView{"TOOLTIP_TEXT"}, tooltip_text},
        {QLatin1StringView{"WINDOW_FRAME"}, window_frame},
        {QLatin1StringView{"WINDOW_TEXT"}, window_text},
    };
    const auto found = std::find_if(std::begin(colours), std::end(colours), [&](const named& colour) {
        return colour.name.compare(as_colorname, Qt::CaseInsensitive) == 0;
    });
    return found == std::end(colours) ? -1 : found->code;
}
