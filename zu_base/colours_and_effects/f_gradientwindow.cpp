/*
 * Fills the background of a window with a gradient by covering it with one disabled user object
 * whose face draws bands of colour. The window function finds that object or opens it, hands it
 * the direction and the colours, and then sets its place in the stacking order. Each band gets its
 * colour from an interpolation between the parts of both end colours, which are split into red,
 * green and blue first.
 */
#include "zu_base/colours_and_effects/f_gradientwindow.h"

#include "host/window/controls.h"
#include "zu_base/common/unit_line.h"

namespace {

/// Lies under the controls of a window and lets the mouse through.
struct gradient_ground : host::user_object {
    gradient_ground(host::container& parent, const host::design& placed)
        : user_object{parent, placed.with({.enabled = false})} {
        cover();
        // The holder's event keeps this handler, so the reference is checked before the object
        // behind it is used.
        holder().resize.extend([ground = host::ref{*this}] {
            if (ground)
                ground->cover();
        });
    }
    void cover() { set_size(holder().width(), holder().height()); }

    void paint(bool across, long start, long end) {
        set_face([=, this](host::canvas& on) {
            // Each band is 2 units longer than the step, so neighbours overlap and rounding to
            // pixels leaves no gap.
            const int length = across ? width() : height(), step = across ? 38 : 8;
            for (int at = 0; at <= length; at += step)
                on.fill(pixels_of(across ? QRect{at, 0, step + 2, height()} : QRect{0, at, width(), step + 2}),
                        gradient_colour(start, end, at, length));
        });
    }
};

}  // namespace

void f_long2rgb(long lg_color, int& r, int& g, int& b) {
    // Red is the lowest part: 14452580 gives b = 220, g = 135 and r = 100. Each part fits into 0
    // to 255 only while the colour lies between 0 and 16777215.
    b = static_cast<int>(lg_color / 65536);
    g = static_cast<int>((lg_color - b * 65536L) / 256);
    r = static_cast<int>(lg_color - b * 65536L - g * 256L);
}

host::colour gradient_colour(long start, long end, int at, int length) {
    int from[3], to[3];
    f_long2rgb(start, from[0], from[1], from[2]);
    f_long2rgb(end, to[0], to[1], to[2]);
    const auto part = [&](int i) {
        const double step = static_cast<double>(to[i] - from[i]) / length;
        // From 100 to 255 over a length of 200, a distance of 50 gives 100 + 0.775 * 50 = 138.75,
        // cut to 138.
        return static_cast<int>(from[i] + step * at);
    };
    return host::rgb(part(0), part(1), part(2));
}

void f_gradientwindow(host::window& w_window, const QString& st_direction, long lg_startcolor, long lg_endcolor,
                      bool bl_bringtotop) {
    const bool across = st_direction == "H";
    // Any other direction leaves the window alone, along with a gradient painted earlier.
    if (!across && st_direction != "V")
        return;
    const host::painting_off quiet{w_window.widget()};
    gradient_ground* ground = nullptr;
    // An existing ground is used again, so that repeated calls don't pile up objects.
    for (auto* control : w_window.controls())
        if (auto* old = dynamic_cast<gradient_ground*>(control))
            ground = old;
    if (!ground)
        ground = &w_window.open_user_object<gradient_ground>(0, 0);
    ground->paint(across, lg_startcolor, lg_endcolor);
    if (bl_bringtotop)
        ground->widget()->lower();
    else
        ground->widget()->raise();
}
