#include "kerv_3/tab_renderer/nvo_tab.h"

#include "host/drawing/canvas.h"
#include "host/style/font.h"
#include "host/style/units.h"
#include "host/system/pictures.h"
#include "host/window/application.h"
#include "host/window/capture.h"
#include "kerv_3/shell_controls/nvo_color.h"
#include "zu_base/colours_and_effects/f_gradientwindow.h"
#include "zu_base/common/parent_colour.h"

namespace {

constexpr int picture_side = 16, last_system_colour = 30;

/// Turns a colour code into red, green and blue.
host::colour uf_color(host::colour code) {
    switch (const long kind = code >> 24) {
        case 0x00:
        case 0x01:
        case 0x02:
        case 0x04:
        case 0x10:
        case 0x40:
            break;
        case 0x08:
            if (const auto number = code & 0xffffff; number > last_system_colour)
                return number;
            break;
        case 0x20:
            return host::transparent;
        default:
            host::message_box("unknow color values:", QString::number(code), host::icon::stop_sign);
            code = nvo_color::scrollbar + kind;
    }
    const auto plain = host::resolve(code);
    return host::rgb(plain.red(), plain.green(), plain.blue());
}

QPoint to_pixels(int x, int y) {
    return {host::x_to_pixels(x), host::y_to_pixels(y)};
}

}  // namespace

int nvo_tab::of_register(host::tab& atab) {
    if (atab.tabposition() != host::tab_side::bottom)
        atab.set_tabposition(host::tab_side::top);
    if (std::exchange(itab_, &atab) != &atab) {
        atab.set_face([this](host::canvas& on) { draw(on); });
        atab.ue_mousemove.extend([this](unsigned long, int x, int y) { mousemove(x, y); });
        atab.capturelost.extend([this] { point_at(0); });
        atab.ue_lbuttondown.extend([this](unsigned long, int x, int y) { return clicked(x, y); });
        atab.ue_lbuttondblclk.extend([this](unsigned long, int x, int y) {
            scroll(x, y);
            itab_->doubleclicked.post(label_at(x, y));
            return 1;
        });
        atab.selectionchanged.extend([this](int, int now) { show_label(now); });
    }
    post([this] { read_pages(); });
    return 1;
}

void nvo_tab::read_pages() {
    const auto own = itab_->backcolor();
    backcolor_ = uf_color(own == host::transparent ? parent_colour(*itab_) : own);
    pages_.clear();
    for (const auto* page : itab_->pages())
        pages_.push_back({.tabtext = page->text(),
                          .image = host::load_picture(page->picturename().trimmed(), {picture_side, picture_side}),
                          .visible = page->visible(),
                          .enabled = page->enabled(),
                          .lightcolor = uf_color(page->tabbackcolor()),
                          .darkcolor = uf_color(page->backcolor()),
                          .textcolor = uf_color(page->tabtextcolor())});
    show_label(itab_->selectedtab());
}

const nvo_tab::st_tabpageinfo* nvo_tab::page(int index) const {
    return index >= 1 && index <= static_cast<int>(pages_.size()) ? &pages_[static_cast<std::size_t>(index) - 1]
                                                                  : nullptr;
}

host::colour nvo_tab::of_getdarkcolor(int index) const {
    return page(index) ? page(index)->darkcolor : 0;
}

host::colour nvo_tab::of_getlightcolor(int index) const {
    return page(index) ? page(index)->lightcolor : 0;
}

host::colour nvo_tab::of_gettextcolor(int index) const {
    return page(index) ? page(index)->textcolor : 0;
}

void nvo_tab::of_setdarkcolor(host::colour color, int index) {
    set_colour(&st_tabpageinfo::darkcolor, color, index);
}

void nvo_tab::of_setlightcolor(host::colour color, int index) {
    set_colour(&st_tabpageinfo::lightcolor, color, index);
}

void nvo_tab::set_colour(host::colour st_tabpageinfo::* which, host::colour color, int index) {
    if (!page(index))
        return;
    pages_[static_cast<std::size_t>(index) - 1].*which = uf_color(color);
    itab_->redraw();
}

void nvo_tab::uf_color2rgb(host::colour al_color, int& r, int& g, int& b) {
    f_long2rgb(al_color, r, g, b);
}

int nvo_tab::uf_gettextsize(const QString& as_text, const QString& as_fontface, int ai_fontsize, bool ab_bold,
                            int& ai_height, int& ai_width) {
    const auto font = host::in_face(host::font(ai_fontsize, ab_bold ? 700 : 400), as_fontface);
    ai_height = host::comfortable_line(font);
    ai_width = QFontMetrics{font}.horizontalAdvance(as_text);
    return 1;
}

int nvo_tab::strip_height() const {
    return itab_->widget()->height() - itab_->pages().front()->widget()->height();
}

tab_strip nvo_tab::strip() const {
    auto bold = itab_->font();
    bold.setBold(true);
    const QFontMetrics metrics{bold};
    const bool upright = itab_->perpendiculartext();
    const int line = host::comfortable_line(bold);
    std::vector<tab_strip::label> labels;
    for (const auto& page : pages_)
        labels.push_back({.text_width = upright ? line : metrics.horizontalAdvance(page.tabtext),
                          .picture_width = page.image.isNull() ? 0 : picture_side,
                          .visible = page.visible,
                          .selected = &page == this->page(itab_->selectedtab())});
    return {labels,
            {.size = itab_->widget()->size(),
             .height = strip_height(),
             .below = below(),
             .upright = upright,
             .rows = itab_->multiline() && !upright ? std::max(1, (strip_height() - 8) / (line + 5)) : 1,
             .left_space = leftspace_,
             .first = first_}};
}

int nvo_tab::label_at(int x, int y) const {
    if (pages_.empty())
        return 0;
    const int index = strip().label_at(to_pixels(x, y));
    return index > 0 && page(index)->enabled ? index : 0;
}

long nvo_tab::clicked(int x, int y) {
    const int index = label_at(x, y);
    if (index > 0)
        itab_->press_label(index);
    else
        scroll(x, y);
    itab_->clicked.post(index);
    return 1;
}

void nvo_tab::scroll(int x, int y) {
    if (pages_.empty())
        return;
    const auto shown = strip();
    const int step = shown.hidden_left && inside(shown.left_arrow, to_pixels(x, y))     ? -1
                     : shown.hidden_right && inside(shown.right_arrow, to_pixels(x, y)) ? 1
                                                                                        : 0;
    if (step != 0) {
        first_ += step;
        itab_->redraw();
    }
}

void nvo_tab::show_label(int index) {
    if (!page(index))
        return;
    first_ = std::min(first_, index);
    while (first_ < index && strip().places[static_cast<std::size_t>(index) - 1].isEmpty()) ++first_;
    itab_->redraw();
}

void nvo_tab::mousemove(int x, int y) {
    const int now = label_at(x, y);
    if (now > 0)
        host::capture(*itab_);  // to notice when the mouse leaves the label
    else if (pointed_ > 0)
        host::release_capture();
    point_at(now);
}

void nvo_tab::point_at(int index) {
    if (std::exchange(pointed_, index) != index)
        itab_->redraw();
}

void nvo_tab::draw(host::canvas& on) const {
    if (pages_.empty())
        return;
    const auto& area = on.area();
    on.fill(area, backcolor_);
    const auto* selected = page(itab_->selectedtab());
    const int height = strip_height();
    on.box(below() ? area.adjusted(0, 0, 0, 6 - height) : area.adjusted(0, height - 7, 0, 0),
           selected ? selected->darkcolor : backcolor_, borderlinecolor_);
    const auto shown = strip();
    for (std::size_t i = 0; i < shown.places.size(); ++i)
        if (!shown.places[i].isEmpty())
            draw_label(on, shown.places[i], static_cast<int>(i) + 1);
    if (shown.scrolls())
        draw_arrows(on, shown);
}

void nvo_tab::draw_label(host::canvas& on, const QRect& place, int index) const {
    const auto& label = *page(index);
    const bool below = this->below(), selected = index == itab_->selectedtab();
    const int width = place.width(), height = place.height();
    // A label below the pages has the same shape, turned by 180°.
    const auto part = [&](int x, int y, int wide, int high) {
        return (below ? QRect{width - x - wide, height - y - high, wide, high} : QRect{x, y, wide, high})
            .translated(place.topLeft());
    };
    const auto line = [&](QPoint from, QPoint to) {
        on.line(part(from.x(), from.y(), 1, 1).topLeft(), part(to.x(), to.y(), 1, 1).topLeft(), borderlinecolor_);
    };

    on.gradient(place, below ? label.darkcolor : label.lightcolor, below ? label.lightcolor : label.darkcolor,
                Qt::Vertical);
    if (index == pointed_ || selected)
        on.fill(part(0, 0, width, 4), index == pointed_ ? pointedtipcolor_ : selectedtipcolor_);
    for (int row = 0; row < 5; ++row) on.fill(part(width - 5 + row, row, 5 - row, 1), backcolor_);
    line({0, 0}, {width - 6, 0});
    line({width - 6, 0}, {width - 1, 5});
    line({width - 1, 5}, {width - 1, height - 1});
    if (!selected)  // the selected label is open towards its page
        line({width - 1, height - 1}, {0, height - 1});
    line({0, height - 1}, {0, 0});

    auto font = itab_->font();
    font.setBold(selected && itab_->boldselectedtext());
    on.set_font(font);
    const bool upright = itab_->perpendiculartext();
    const int beside = label.image.isNull() ? 5 : picture_side + 5;
    const auto write = [&](host::colour ink, QPoint by) {
        using host::canvas;
        on.set_textcolor(ink);
        if (upright) {
            const auto start = part((width - host::comfortable_line(font)) / 2, height - beside, 0, 0).topLeft();
            on.turned_text(label.tabtext, start + by, below ? 270 : 90);
        } else {
            on.text(label.tabtext, place.adjusted(beside, below ? 0 : 5, -2, below ? -2 : -1).translated(by),
                    canvas::centre | canvas::middle | canvas::one_line | canvas::ellipsis);
        }
    };
    if (label.enabled)
        write(label.textcolor, {});
    else {
        write(nvo_color::button_highlight, {});
        write(nvo_color::button_shadow, {-1, -1});
    }
    const auto picture =
        upright ? part((width - picture_side) / 2, height - picture_side - 3, picture_side, picture_side).topLeft()
                : place.topLeft() + QPoint{5, below ? 3 : (height - picture_side) / 2 + 1};
    on.picture(label.image, picture, label.enabled);
    if (selected && itab_->has_focus())
        on.focus_frame(place.adjusted(3, below ? 3 : 6, -3, below ? -6 : -3));
}

void nvo_tab::draw_arrows(host::canvas& on, const tab_strip& strip) const {
    for (const auto& button : {strip.left_arrow, strip.right_arrow}) on.box(button, backcolor_, borderlinecolor_);
    const auto arrow = [&](const QRect& button, int base, int tip, bool usable) {
        const auto ink = usable ? host::rgb(0, 0, 0) : borderlinecolor_;
        on.polygon(QPolygon{{{base, 3}, {base, 11}, {tip, 7}}}.translated(button.topLeft()), ink, ink);
    };
    arrow(strip.left_arrow, 9, 6, strip.hidden_left);
    arrow(strip.right_arrow, 6, 9, strip.hidden_right);
}
