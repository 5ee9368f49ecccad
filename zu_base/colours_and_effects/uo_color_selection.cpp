/*
 * Lets the user mix a colour in three rows, each of which ties a bar and a number field to one
 * value. Input in either of them is brought into 0 to 255 or refused, stored, shown in the other
 * one and mixed into the sample, and then color_changed is raised. Setting the colour from code
 * takes the same way through show and mix, but without raising that event itself.
 */
#include "zu_base/colours_and_effects/uo_color_selection.h"

#include <QApplication>

#include "host/value/text.h"

uo_color_selection::component::component(uo_color_selection& in, const char* name, host::colour shown, host::colour ink,
                                         int y, int taborder)
    : label{in,
            {.x = 9,
             .y = y + 8,
             .width = 192,
             .height = 72,
             .text = name,
             .enabled = false,
             .textcolor = shown,
             .backcolor = host::transparent,
             .alignment = host::align::right}},
      bar{in, {.x = 393, .y = y, .width = 311, .height = 64, .taborder = taborder}, 255},
      entry{in,
            {.x = 201,
             .y = y,
             .width = 178,
             .height = 76,
             .text = "0",
             .taborder = taborder + 10,
             .textcolor = ink,
             .backcolor = shown,
             .borderstyle = host::border_style::lowered},
            {.plain = true}} {
    // The event comes last, so that its handlers already read the new colour from uf_get_rgb.
    const auto change = [this, &in](int number) {
        show(number);
        in.mix();
        in.color_changed();
    };
    // From 230, a page to the right gives 280, held at 255. A further step there keeps 255 but
    // still raises the event.
    const auto step = [this, change](int by) { return [this, change, by] { change(std::clamp(value + by, 0, 255)); }; };
    bar.lineleft.extend(step(-10));
    bar.lineright.extend(step(10));
    bar.pageleft.extend(step(-50));
    bar.pageright.extend(step(50));
    bar.moved.extend([this, change] { change(bar.position()); });
    entry.getfocus.extend([this] { entry.select_text(1, static_cast<int>(entry.text().size())); });
    entry.modified.extend([this, &in] {
        // Text that is no number becomes -1 and is refused just like 300: the field returns to the
        // last good value and no event follows.
        const auto typed = host::is_number(entry.text()) ? host::number(entry.text()).to_integer() : -1;
        if (typed < 0 || typed > 255) {
            QApplication::beep();
            entry.set_text(QString::number(value));
            return;
        }
        value = static_cast<int>(typed);
        // Only the bar is set, not the field, which already holds what was typed.
        bar.set_position(value);
        in.mix();
        in.color_changed();
    });
}

void uo_color_selection::component::show(int number) {
    value = number;
    bar.set_position(number);
    entry.set_text(QString::number(number));
}

uo_color_selection::uo_color_selection(host::container& parent, const host::design& placed)
    : user_object{
          parent,
          host::design{.width = 754, .height = 460, .backcolor = host::button_face, .border = true}.with(placed)} {}

void uo_color_selection::uf_set_rgb(long al_rgb) {
    // Takes the lowest part first: 16744448 gives red 0, green 128 and blue 255. Whatever lies
    // above these three parts is dropped.
    for (auto* part : {&red_, &green_, &blue_}) {
        part->show(static_cast<int>(al_rgb % 256));
        al_rgb /= 256;
    }
    mix();
}

void uo_color_selection::mix() {
    rr_1.set_fillcolor(uf_get_rgb());
}
