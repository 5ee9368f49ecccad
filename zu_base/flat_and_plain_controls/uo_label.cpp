#include "zu_base/flat_and_plain_controls/uo_label.h"

#include "host/style/font.h"
#include "zu_base/common/unit_line.h"

uo_label::uo_label(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 553, .height = 108, .backcolor = host::button_face}.with(placed)} {
    set_face([this](host::canvas& on) { draw(on); });
    setlabeltext.extend([this] { take_over(); });
    constructor.extend([this] {
        labelbkcolor = backcolor();
        setlabeltext();
    });
}

void uo_label::take_over() {
    using c = host::canvas;
    set_backcolor(labelbkcolor);
    text_ = labeltext;
    picture_ = labelpicturename;
    font_ = host::in_face(host::font(labeltextsize, text_bold || font_.bold() ? 700 : 400,
                                     text_italic || font_.italic(), text_underline || font_.underline()),
                          labelfontname);
    alignment_ = text_center ? c::centre : text_right ? c::right : c::left;
    caption_.y = topspace;
    caption_.colour = labeltextcolor;
    behind_ = {shadownleftsize, topspace + shadowntopsize, labeltextshadowcolor};
    if (text_shadown) {
        behind_shown_ = true;
    } else if (text_raised) {
        caption_.x = behind_.x;
        std::swap(caption_.y, behind_.y);
        behind_.x = 0;
    } else if (!text_lowered) {
        behind_shown_ = false;
    }
    redraw();
}

void uo_label::setlabelsize(long labelwidth, long labelheight) {
    set_size(static_cast<int>(labelwidth), static_cast<int>(labelheight));
    setlabeltext.post();
}

void uo_label::setlabelcolor(long labelcolor1, long labelcolor2) {
    caption_.colour = labelcolor1;
    behind_.colour = labelcolor2;
    redraw();
}

void uo_label::setlabel(const QString& labelstring) {
    text_ = labelstring;
    redraw();
}

void uo_label::draw(host::canvas& on) const {
    on.picture(picture_, on.area());
    on.set_font(font_);
    const auto write = [&](const copy& one) {
        on.set_textcolor(one.colour);
        on.text(text_, pixels_of({one.x, one.y, width(), height()}), host::canvas::no_prefix | alignment_);
    };
    if (behind_shown_)
        write(behind_);
    write(caption_);
}
