/*
 * Keeps the controls of a window in proportion to its size. On opening, ue_getpos notes each
 * control's share in its tag, and every resize turns the shares back into positions and sizes.
 * Both go through for_each_ground(), so they treat the same controls.
 */
#include "kerv_2/autoresize/w_autoresize.h"

#include "host/window/tab.h"
#include "kerv_2/login/w_taskbar.h"

using host::control_type;

// A tab lying on a page is left alone, because tabs are looked for only among the window's own
// controls and the pages of an inner one would not follow.
static constexpr control_types left_alone = {control_type::static_hyperlink, control_type::progress_bar},
                               left_alone_on_pages = {control_type::static_hyperlink, control_type::progress_bar,
                                                      control_type::tab};

/// Calls `each` for the window and for the pages of its tabs.
template <class Each>
static void for_each_ground(const host::window& window, Each each) {
    each(window, left_alone);
    for (const auto* control : window.controls())
        if (const auto* tab = dynamic_cast<const host::tab*>(control))
            for (const auto* page : tab->pages()) each(*page, left_alone_on_pages);
}

w_autoresize::w_autoresize(const host::window_design& values)
    : window{host::window_design{.width = 4718, .height = 2948, .center = true, .backcolor = host::button_face}.with(
          values)} {
    open.extend([this] { ue_getpos(); });
    ue_getpos.extend([this] {
        // Controls on pages are measured against the window as well, not against their page, which
        // matches the sizes that resize passes on.
        const int width = workspace_width(), height = workspace_height();
        for_each_ground(*this, [=](const host::container& ground, control_types others) {
            record_ratios(ground, width, height, others);
        });
    });
    // The tags are split through of_getrate(), a virtual method, so a derived class can read them
    // in its own way.
    resize.extend([this](unsigned long, int newwidth, int newheight) {
        const host::painting_off while_moving{widget()};
        for_each_ground(*this, [=, this](const host::container& ground, control_types others) {
            apply_ratios(ground, newwidth, newheight, others, std::bind_front(&w_autoresize::of_getrate, this));
        });
    });
    keep_taskbar_informed(*this, il_sheetid);
}
