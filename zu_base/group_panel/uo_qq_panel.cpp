#include "zu_base/group_panel/uo_qq_panel.h"

static constexpr int most_buttons = 16, button_height = 300;

uo_qq_panel::uo_qq_panel(host::container& parent, const host::design& placed)
    : user_object{parent,
                  host::design{.width = 699, .height = 5072, .backcolor = host::rgb(241, 241, 241)}.with(placed)} {
    for (int i = 0; i < most_buttons; ++i) {
        auto& button = *buttons_.emplace_back(std::make_unique<uo_qq_button>(
            *this, host::design{.x = 91, .y = 140 + 304 * i, .height = button_height, .visible = false}));
        button.ue_clicked.extend([this, &button] { ue_button_clicked(button.btnid); });
    }
    uo_header.ue_clicked.extend([this] { ue_header_clicked(); });
    cb_down.clicked.extend([this] { page(1); });
    cb_up.clicked.extend([this] { page(-1); });
    ue_deactivate.extend([this] {
        for (const auto& button : buttons_) button->rest();
    });
}

void uo_qq_panel::of_setgroup(nvo_qq_group& group) {
    group_ = group;
    nodes_.clear();
    for (auto* node = group.firstnode(); node; node = node->nextnode()) nodes_.push_back(*node);
    first_on_page_ = 0;
    uo_header.of_text(group.text);
    of_redraw();
}

/// How many buttons there is room for; the last one need only be seen in part.
int uo_qq_panel::of_calc() const {
    constexpr double slot = button_height + 16, least_part = 0.2;
    return static_cast<int>((height() - uo_qq_header::header_height) / slot + 1 - least_part);
}

void uo_qq_panel::of_redraw() {
    uo_header.set_width(width() - 6);
    const int room = std::min(of_calc(), most_buttons), count = static_cast<int>(nodes_.size());
    for (int i = 0; i < most_buttons; ++i) {
        auto& button = *buttons_[i];
        const int at = first_on_page_ + i;
        const auto* node = i < room && at < count ? nodes_[at].get() : nullptr;
        button.set_visible(node);
        if (!node)
            continue;
        button.btnid = node->btnid;
        button.set_width(width() - 240);
        button.set_x((width() - button.width()) / 2);
        button.of_text(node->text);
        button.of_picture(node->picnormal);
        button.of_focuspicture(node->picfocus);
    }
    cb_up.move_to(width() - 100, 120);
    cb_down.move_to(width() - 100, height() - 120);
    cb_up.set_visible(room > 0 && first_on_page_ > 0);
    cb_down.set_visible(room > 0 && count > first_on_page_ + room);
}

void uo_qq_panel::of_resize() {
    for (const auto& button : buttons_) button->of_paint();
}

void uo_qq_panel::of_hidespin() {
    cb_up.hide();
    cb_down.hide();
}

void uo_qq_panel::page(int by) {
    first_on_page_ = std::clamp(first_on_page_ + by, 0, std::max(0, static_cast<int>(nodes_.size()) - 1));
    of_redraw();
}
