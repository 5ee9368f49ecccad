#include "kerv_2/login/w_taskbar.h"

#include <algorithm>

#include "host/object/script_error.h"
#include "kerv_2/login/w_taskbar_sheet.h"
#include "kerv_3/shell_controls/cv_taskbar_button.h"

w_taskbar::w_taskbar()
    : window{{.width = vert_width,
              .height = horz_height,
              .windowtype = host::window_type::child,
              .titlebar = false,
              .controlmenu = false,
              .minbox = false,
              .maxbox = false,
              .resizable = false,
              .border = false,
              .backcolor = host::button_face,
              .icon = "AppIcon!",
              .bringtotop = true}} {
    resize.extend([this] { of_arrangebuttons(); });
}

template <class T>
static T& entry(const std::vector<host::ref<T>>& list, long al_sheetid) {
    if (al_sheetid < 1 || al_sheetid > static_cast<long>(list.size()))
        throw host::script_error{host::script_error::array_index, "no such sheet"};
    return *list[al_sheetid - 1];
}

cv_taskbar_button& w_taskbar::button(long al_sheetid) const {
    return entry(iv_button, al_sheetid);
}

long w_taskbar::of_register(w_taskbar_sheet& aw_sheet) {
    const int already = static_cast<int>(iw_sheets.size());
    const long id = already + 1;
    iw_sheets.push_back(aw_sheet);
    auto& button = open_user_object<cv_taskbar_button>(already * 425, 0);
    iv_button.push_back(button);
    button.of_settaskbar(*this);
    button.of_setsheetid(id);
    return id;
}

void w_taskbar::of_unregister(long al_sheetid) {
    close_user_object(button(al_sheetid));
    of_arrangebuttons();
}

void w_taskbar::of_activatesheet(long al_sheetid) {
    auto& sheet = entry(iw_sheets, al_sheetid);
    // A click on the button of the page in front gives the keyboard back to the page.
    if (iw_activesheet.get() != &sheet || button(al_sheetid).has_focus()) {
        // Set first: the sheet calls back while it takes the focus.
        iw_activesheet = sheet;
        sheet.set_focus();
    }
    button(al_sheetid).of_activatebutton();
}

void w_taskbar::of_unactivatesheet(long al_sheetid) {
    if (const auto& closed = iv_button.at(al_sheetid - 1))
        closed->of_unactivatebutton();
    of_arrangebuttons();
}

void w_taskbar::of_settext(long al_sheetid, const QString& as_text) {
    button(al_sheetid).of_settext(as_text);
}

void w_taskbar::of_closesheet(long al_sheetid) {
    auto& sheet = entry(iw_sheets, al_sheetid);
    if (!sheet.is_home())
        host::close(sheet);
}

void w_taskbar::of_closeallsheets() {
    const auto sheets = iw_sheets;
    for (std::size_t i = 1; i < sheets.size(); ++i) host::close(sheets[i]);
}

void w_taskbar::of_arrangebuttons() {
    const host::painting_off still{widget()};
    const int buttons =
        static_cast<int>(std::count_if(iv_button.begin(), iv_button.end(), [](auto& b) { return !!b; }));
    if (buttons == 0)
        return;
    const bool row = alignment == toolbaralignment::top || alignment == toolbaralignment::bottom;
    const int width = row ? std::min((this->width() - gap_horz) / buttons - gap_horz, cv_taskbar_button::max_width_horz)
                          : cv_taskbar_button::max_width_vert;
    int x = gap_horz, y = gap_vert;
    for (const auto& button : iv_button) {
        if (!button)
            continue;
        button->place(x, y, width, cv_taskbar_button::max_height);
        if (row)
            x += width + gap_horz;
        else
            y += cv_taskbar_button::max_height + gap_vert;
    }
}

void keep_taskbar_informed(host::window& about, const long& al_sheetid) {
    const auto report = [&al_sheetid](auto what) {
        return [&al_sheetid, what](auto... arguments) {
            if (const auto bar = host::the<w_taskbar>(); bar && al_sheetid > 0)
                ((*bar).*what)(al_sheetid, arguments...);
        };
    };
    about.activate.extend(report(&w_taskbar::of_activatesheet));
    about.deactivate.extend(report(&w_taskbar::of_unactivatesheet));
    about.close.extend(report(&w_taskbar::of_unregister));
    about.settext.extend(report(&w_taskbar::of_settext));
}
