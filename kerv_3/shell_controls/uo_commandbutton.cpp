#include "kerv_3/shell_controls/uo_commandbutton.h"

#include "host/drawing/canvas.h"
#include "host/system/pictures.h"
#include "host/window/application.h"

drawn_button_design pale_button(const QString& picture) {
    constexpr auto pale = host::rgb(236, 233, 216), orange = host::rgb(255, 238, 194), grey = host::rgb(222, 223, 222);
    return {.captionalign = 1,
            .normalpicname = picture,
            .bordercolor = host::rgb(0, 128, 192),
            .backcolor = pale,
            .backcolorover = orange,
            .backcolordown = grey,
            .backcoloricon = pale,
            .backcoloriconover = orange,
            .backcoloricondown = grey};
}

uo_commandbutton::uo_commandbutton(host::container& parent, const host::design& placed, const drawn_button_design& look,
                                   const tip_design& tip)
    : command_button{parent, host::design{.width = 306, .height = 100, .text = "none"}.with(placed)},
      drawn_button_design{look},
      tip_design{tip} {
    set_face([this](host::canvas& on) { of_paint(on); });
    mouse_.look.extend([this](int look) {
        if (look == pressing::lowered)
            set_focus();
        redraw();
    });
    mouse_.click.extend([this] { clicked.post(); });
    const auto follow_enter = [this](int key, unsigned long) {
        if (key == host::key_enter)
            redraw();
    };
    ue_keydown.extend(follow_enter);
    ue_keyup.extend(follow_enter);
    constructor.extend([this] { of_refresh(); });
}

void uo_commandbutton::of_refresh() {
    tooltip.of_removetool(*this, tip_);
    if (tooltiptype != no_tip)
        tip_ = tooltip.of_controlregister(*this, *this);
    redraw();
}

uo_commandbutton::areas uo_commandbutton::of_setrect(const QRect& button) const {
    const auto between = [](int left, int top, int right, int bottom) {
        return QRect{left, top, right - left, bottom - top};
    };
    const int right = button.width(), bottom = button.height(), half = bottom / 2;
    if (!iconok)
        return {{}, button};
    switch (pic_align) {
        case 0:
            return {between(1, 1, bottom, bottom - 1), between(bottom, 1, right - 1, bottom - 1)};
        case 1:
            return {between(1, 1, right - 1, half), between(1, half, right - 1, bottom - 1)};
        case 2:
            return {between(right - 1 - bottom, 1, right - 1, bottom - 1),
                    between(1, 1, right - 1 - bottom, bottom - 1)};
        case 3:
            return {between(1, half, right - 1, bottom - 1), between(1, 1, right - 1, half)};
        default:
            return {button, button};
    }
}

void uo_commandbutton::of_paint(host::canvas& on) {
    const bool held_by_enter = has_focus() && host::key_down(host::key_enter);
    const int look = !enabled() ? pressing::flat : held_by_enter ? pressing::raised : mouse_.shown();
    const auto of_look = [look](auto rest, auto over, auto down) {
        return look == pressing::flat ? rest : look == pressing::raised ? over : down;
    };
    const auto button = on.area();
    const auto [picture, caption] = of_setrect(button);
    const bool has_background = bkpicname.contains(".bmp", Qt::CaseInsensitive);
    if (const auto drawn = has_background ? host::load_picture(bkpicname, button.size()) : QPixmap{}; !drawn.isNull()) {
        on.picture(drawn, {});
    } else {
        const auto back = of_look(backcolor, backcolorover, backcolordown);
        on.fill(caption, back);
        on.fill(picture, of_look(backcoloricon, backcoloriconover, backcoloricondown));
        on.frame(button, borderok ? of_look(bordercolor, bordercolorover, bordercolordown) : back);
    }
    if (iconok) {
        const QSize size{iconsizewidth, iconsizeheight};
        const auto load = [&](const QString& name) {
            return name.contains(".ico", Qt::CaseInsensitive) ? host::load_picture(name, size) : QPixmap{};
        };
        auto icon = look == pressing::raised ? load(movepicname) : QPixmap{};
        if (icon.isNull())
            icon = load(normalpicname);
        const auto room = picture.size() - size;
        const auto half = [](int length) { return length >> 1; };
        on.picture(icon, picture.topLeft() + QPoint{half(room.width()), half(room.height())}, enabled());
    }
    if (chimb && look != pressing::flat)
        on.edge(button, look == pressing::raised ? host::canvas::relief::raised : host::canvas::relief::sunken);
    of_drawtext(on, caption, enabled() ? of_look(fontcolor, fontcolorover, fontcolordown) : host::rgb(128, 128, 128));
    if (showfocus && enabled() && has_focus())
        on.focus_frame(button.adjusted(2, 2, -2, -2));
}

void uo_commandbutton::of_drawtext(host::canvas& on, const QRect& area, host::colour colour) const {
    using c = host::canvas;
    const unsigned across = captionalign == 1 ? c::centre : captionalign == 2 ? c::right : c::left;
    const auto layout = multiline ? across : across | c::middle | c::one_line;
    const auto caption = multiline ? text().replace("~n", "\n") : text();
    on.set_textcolor(shadowcolor);
    if (fontshadow && enabled())
        for (int offset = 1; offset <= shadowsize; ++offset)
            on.text(caption, area.adjusted(1, 1, -1, -1).translated(offset, offset), layout);
    on.set_textcolor(colour);
    on.text(caption, area, layout);
}
