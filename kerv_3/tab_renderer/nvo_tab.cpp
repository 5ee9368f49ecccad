#include "kerv_3/tab_renderer/nvo_tab.h"

#include "host/drawing/canvas.h"
#include "host/window/application.h"
#include "host/window/units.h"

using host::canvas;

static constexpr int picture_side = 16;

int nvo_tab::of_register(host::tab& atab) {
    itab = atab;
    if (!below())
        atab.set_tabposition(host::tab_side::top);
    atab.set_face([this](canvas& on) { draw(on); });
    host::run_later([this, tab = itab] {
        if (tab)
            read_pages();
    });
    return 1;
}

void nvo_tab::read_pages() {
    il_backcolor = uf_color(itab->backcolor());
    labels_.clear();
    for (const auto* page : itab->pages())
        labels_.push_back({.text = page->text(),
                           .picture = page->picturename().trimmed(),
                           .enabled = page->enabled(),
                           .visible = page->visible(),
                           .text_colour = uf_color(page->tabtextcolor()),
                           .dark = uf_color(page->backcolor()),
                           .light = uf_color(page->tabbackcolor())});
    itab->redraw();
}

host::colour nvo_tab::uf_color(host::colour al_color) {
    const auto kind = al_color >> 24;
    if (kind < 2)
        return al_color & host::white;
    if (kind != 2 && kind != 4 && kind != 8 && kind != 16 && kind != 64)
        host::message_box("unknow color values:", QString::number(al_color), host::icon::stop_sign);
    const auto shown = host::resolve(al_color);
    return host::rgb(shown.red(), shown.green(), shown.blue());
}

host::colour nvo_tab::colour_of(int index, host::colour label::*which) const {
    return index >= 1 && index <= std::ssize(labels_) ? labels_[static_cast<std::size_t>(index) - 1].*which : 0;
}

void nvo_tab::set_colour(int index, host::colour label::*which, host::colour code) {
    if (index < 1 || index > std::ssize(labels_))
        return;
    labels_[static_cast<std::size_t>(index) - 1].*which = uf_color(code);
    itab->redraw();
}

int nvo_tab::strip_height() const {
    return itab->widget()->height() - itab->pages().front()->widget()->height();
}

void nvo_tab::draw(canvas& on) {
    if (labels_.empty())
        return;
    const QRect all = on.area();
    const int strip = strip_height();
    on.fill(all, il_backcolor);
    // The selected page's colour reaches beyond the page, up to its label.
    const QRect frame = below() ? all.adjusted(0, 0, 0, 6 - strip) : all.adjusted(0, strip - 7, 0, 0);
    const auto page = colour_of(itab->selectedtab(), &label::dark);
    on.box(frame, page, il_borderlinecolor);
    lay_out(on);
    for (int i = first_; i <= std::ssize(labels_); ++i)
        if (labels_[static_cast<std::size_t>(i) - 1].on_strip)
            draw_label(on, i);
    if (first_ > 1 || more_right_)
        for (const bool right : {false, true}) draw_arrow(on, right);
}

void nvo_tab::lay_out(const canvas& on) {
    constexpr int for_arrows = 40, beside_text = 12, beside_picture = 17;
    const QRect all = on.area();
    const int strip = strip_height(), width = all.width();
    const int top = below() ? all.height() - strip + 5 : 4, bottom = below() ? all.height() - 4 : strip - 6;
    more_right_ = false;
    int left = il_leftspace;
    for (auto& one : labels_) {
        one.on_strip = false;
        if (&one < &labels_[static_cast<std::size_t>(first_) - 1] || !one.visible)
            continue;
        int text = on.text_size(one.text).width();
        // A long one is cut, if enough of it can be seen.
        if (const int room = width - left; text > room)
            text = room >= 100 ? room - 85 : room;
        const int right = left + text + (one.picture.isEmpty() ? beside_text : picture_side + beside_picture);
        one.place = QRect{left, top, right - left, bottom - top};
        one.on_strip = right <= width - for_arrows;
        more_right_ = more_right_ || !one.on_strip;
        left = right + 1;
    }
}

void nvo_tab::draw_label(canvas& on, int index) const {
    const auto& one = labels_[static_cast<std::size_t>(index) - 1];
    const bool selected = index == itab->selectedtab(), under = below();
    const QRect& box = one.place;
    const int width = box.width(), height = box.height();
    const auto at = [&](int x, int y) { return box.topLeft() + QPoint{x, y}; };

    if (under)
        on.gradient(box, one.dark, one.light, Qt::Vertical);
    else
        on.gradient(box, one.light, one.dark, Qt::Vertical);
    const bool pointed = index == pointed_ && one.enabled;
    if (pointed || selected)
        on.fill({at(0, under ? height - 4 : 0), QSize{width, 4}}, pointed ? il_pointedtipcolor : il_selectedtipcolor);

    // One outer corner is cut off; the selected label is open towards its page.
    const auto outline = [&](std::initializer_list<QPoint> corners) {
        for (auto from = corners.begin(), to = from + 1; to != corners.end(); from = to++)
            on.line(at(from->x(), from->y()), at(to->x(), to->y()), il_borderlinecolor);
    };
    const int right = width - 1, low = height - 1;
    if (under) {
        on.polygon(QList<QPoint>{at(0, height - 5), at(4, low), at(0, low)}, il_backcolor, il_backcolor);
        outline({{right, 0}, {right, low}, {5, low}, {0, height - 6}, {0, 0}});
        if (!selected)
            outline({{0, 0}, {right, 0}});
    } else {
        on.polygon(QList<QPoint>{at(width - 5, 0), at(right, 0), at(right, 4)}, il_backcolor, il_backcolor);
        outline({{0, height}, {0, 0}, {width - 6, 0}, {right, 5}, {right, height}});
        if (!selected)
            outline({{0, low}, {right, low}});
    }

    auto face = itab->font();
    face.setBold(selected && itab->boldselectedtext());
    on.set_font(face);
    constexpr unsigned centred = canvas::centre | canvas::middle | canvas::one_line | canvas::ellipsis;
    const int start = one.picture.isEmpty() ? 5 : picture_side + 5;
    const auto write = [&](host::colour colour, int by) {
        on.set_textcolor(colour);
        on.text(one.text, {at(start + by, (under ? 0 : 5) + by), QSize{width - 2 - start, height - (under ? 2 : 6)}},
                centred);
    };
    if (one.enabled) {
        write(one.text_colour, 0);
    } else {
        constexpr host::colour highlight = 134217748, shadow = 134217744;
        write(highlight, 1);
        write(shadow, 0);
    }
    on.picture(one.picture, {at(5, under ? 3 : (height - picture_side) / 2 + 1), QSize{picture_side, picture_side}},
               one.enabled);
}

QRect nvo_tab::arrow(bool right) const {
    const QSize all = itab->widget()->size();
    return {all.width() - (right ? 21 : 36), below() ? all.height() - 21 : 5, 16, 16};
}

void nvo_tab::draw_arrow(canvas& on, bool right) const {
    const QRect box = arrow(right);
    const host::colour ink = (right ? more_right_ : first_ > 1) ? 0 : il_borderlinecolor;
    const int base = right ? 6 : 9, tip = right ? 9 : 6;
    on.box(box, il_backcolor, il_borderlinecolor);
    on.polygon(QPolygon{QList<QPoint>{{base, 4}, {base, 10}, {tip, 7}}}.translated(box.topLeft()), ink, ink);
}

int nvo_tab::label_at(QPoint at) const {
    for (int i = first_; i <= std::ssize(labels_); ++i) {
        const auto& one = labels_[static_cast<std::size_t>(i) - 1];
        if (one.on_strip && one.enabled && one.place.adjusted(1, 1, 0, 0).contains(at))
            return i;
    }
    return 0;
}

static QPoint pixels(int x, int y) {
    return {host::x_to_pixels(x), host::y_to_pixels(y)};
}

long nvo_tab::mousemove(unsigned long, int xpos, int ypos) {
    if (const int now = label_at(pixels(xpos, ypos)); std::exchange(pointed_, now) != now)
        itab->redraw();
    return 0;
}

long nvo_tab::clicked(unsigned long, int xpos, int ypos) {
    const QPoint at = pixels(xpos, ypos);
    const int hit = label_at(at);
    if (hit > 0)
        itab->select_tab(hit);
    const auto on_arrow = [&](bool right) { return arrow(right).adjusted(1, 1, 0, 0).contains(at); };
    if (first_ > 1 && on_arrow(false))
        --first_;
    else if (more_right_ && on_arrow(true))
        ++first_;
    itab->redraw();
    itab->clicked.post(hit);
    return 1;
}

long nvo_tab::dbclicked(unsigned long, int xpos, int ypos) {
    itab->doubleclicked.post(label_at(pixels(xpos, ypos)));
    return 1;
}

long nvo_tab::selectionchanged(int, int) {
    itab->redraw();
    return 0;
}
