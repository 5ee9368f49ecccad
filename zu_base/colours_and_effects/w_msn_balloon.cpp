/*
 * Slides a notice in from below the screen and out again. Opening cuts the message text into three
 * lines, widens the window to fit them, places it just under the screen and paints its gradient;
 * after that the timer drives every move through slide.
 */
#include "zu_base/colours_and_effects/w_msn_balloon.h"

#include <QFontMetrics>

#include "host/object/message.h"
#include "host/style/units.h"
#include "host/window/application.h"
#include "zu_base/colours_and_effects/f_gradientwindow.h"

w_msn_balloon::w_msn_balloon()
    : window{{.x = 823,
              .y = 360,
              .width = 681,
              .height = 532,
              .title = "系统公告",
              .titlebar = true,
              .controlmenu = true,
              .minbox = false,
              .maxbox = false,
              .resizable = false,
              .backcolor = host::button_face,
              .notice = true}} {
    open.extend([this] {
        const QString text = host::message().text_parameter;
        st_ln1.set_text(text.left(20));
        // The first line starts further right and so takes 20 characters, the others 22 each; the
        // rest is dropped.
        st_ln2.set_text(text.mid(20, 22));
        st_ln3.set_text(text.mid(42, 22));
        for (auto* line : {&st_ln1, &st_ln2, &st_ln3}) {
            const int needed = host::x_to_units(QFontMetrics{line->font()}.horizontalAdvance(line->text())) + 20;
            line->set_width(std::max(line->width(), needed));
            set_size(std::max(width(), line->x() + needed), height());
        }
        // Has to follow the loop, since the place depends on the final width.
        move_to(host::x_to_units(host::screen_width()) - width() - 5, host::y_to_units(host::screen_height()));
        f_gradientwindow(*this, "V", host::rgb(100, 135, 220), host::white, true);
        set_timer(a_step);
    });
    timer.extend([this] { slide(); });
}

void w_msn_balloon::slide() {
    static constexpr int step = 7;
    // At a height of 532 the rise ends at 539, the first multiple of 7 above it.
    if (state_ == rising && risen_ > height()) {
        state_ = resting;
        return set_timer(a_rest);
    }
    // The rest is over: this tick restores the fast pace and goes on to make the first step down.
    if (state_ == resting) {
        state_ = sinking;
        set_timer(a_step);
    }
    if (state_ == sinking && risen_ <= 0) {
        set_timer(0);
        return host::close(*this);
    }
    risen_ += state_ == rising ? step : -step;
    move_to(x(), host::y_to_units(host::screen_height()) - risen_);
}
