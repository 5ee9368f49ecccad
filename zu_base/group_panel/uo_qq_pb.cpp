#include "zu_base/group_panel/uo_qq_pb.h"

static constexpr int header = uo_qq_header::header_height;

uo_qq_pb::uo_qq_pb(host::container& parent, const host::design& placed)
    : user_object{parent,
                  host::design{.width = 562, .height = 1536, .backcolor = host::rgb(241, 241, 241)}.with(placed)} {
    ue_header_clicked.extend([this](const QString& groupid) { open(find_panel(groupid)); });
    ue_deactivate.extend([this] {
        for (auto* panel : panels_) panel->ue_deactivate();
    });
    resize.extend([this] { of_resize(); });
}

nvo_qq_group& uo_qq_pb::of_addgroup(const QString& st_groupid, const QString& st_text) {
    if (groups_.size() == maxgroups)
        return *groups_.back();
    auto& added = *groups_.emplace_back(std::make_unique<nvo_qq_group>());
    added.groupid = st_groupid;
    added.text = st_text;
    return added;
}

uo_qq_panel& uo_qq_pb::add_panel() {
    auto& panel = open_user_object<uo_qq_panel>(margin, margin);
    panel.ue_header_clicked.extend([this, &panel] { ue_header_clicked(panel.thegroup()->groupid); });
    panel.ue_button_clicked.extend(
        [this, &panel](const QString& btnid) { ue_button_clicked(panel.thegroup()->groupid, btnid); });
    panels_.push_back(&panel);
    return panel;
}

void uo_qq_pb::of_drawpanels() {
    const host::painting_off quiet{widget()};
    for (std::size_t i = 0; i < groups_.size(); ++i) {
        auto& panel = i < panels_.size() ? *panels_[i] : add_panel();
        panel.movetype = i == 0 ? uo_qq_panel::fixed : uo_qq_panel::up;
        panel.set_y(margin);
        panel.of_setgroup(*groups_[i]);
    }
    of_resize();
}

void uo_qq_pb::of_resize() {
    int headers = static_cast<int>(groups_.size());  // of this panel and those below
    for (auto* panel : panels_) {
        const bool closed = panel->movetype == uo_qq_panel::up;
        const int top = closed ? height() - headers * header - margin : panel->y();
        --headers;
        panel->place(margin, top, width() - 12, closed ? header : height() - top - headers * header);
        panel->of_redraw();
    }
}

int uo_qq_pb::find_panel(const QString& groupid) const {
    const auto found = std::find_if(panels_.begin(), panels_.end(),
                                    [&](const auto& panel) { return panel->thegroup()->groupid == groupid; });
    return found == panels_.end() ? -1 : static_cast<int>(found - panels_.begin());
}

int uo_qq_pb::open_panel() const {
    const auto closed = std::find_if(panels_.begin(), panels_.end(),
                                     [](const auto& panel) { return panel->movetype == uo_qq_panel::up; });
    return static_cast<int>(closed - panels_.begin()) - 1;
}

void uo_qq_pb::of_showpanel(const QString& st_groupid) {
    open(find_panel(st_groupid));
}

void uo_qq_pb::of_movedown(const QString& st_groupid) {
    if (const int wanted = find_panel(st_groupid); wanted < open_panel())
        open(wanted);
}

void uo_qq_pb::open(int wanted) {
    if (wanted < 0)
        return;
    if (wanted > open_panel())
        move_up(wanted);
    else if (wanted < open_panel())
        move_down(wanted);
    of_resize();
}

void uo_qq_pb::of_movespeed(long lg_movespeed) {
    if (lg_movespeed >= 1 && lg_movespeed <= 20 && lg_movespeed != 6)
        movespeed = static_cast<int>(lg_movespeed) * 3;
}

/// The titles between the open panel and the wanted one jump up, then that one slides after them.
void uo_qq_pb::move_up(int wanted) {
    for (int i = open_panel() + 1; i <= wanted; ++i) {
        auto& panel = *panels_[i];
        const int top = panels_[i - 1]->y() + header;
        if (i == wanted) {
            panel.of_hidespin();
            slide(panel, top);
        } else {
            panel.place(panel.x(), top, panel.width(), header);
        }
        panel.movetype = uo_qq_panel::down;
    }
}

/// The open panel slides down from the wanted one, and the titles between them jump after it.
void uo_qq_pb::move_down(int wanted) {
    const int opened = open_panel(), last = static_cast<int>(panels_.size()) - 1;
    const int bottom = opened == last ? height() - margin : panels_[opened + 1]->y();
    panels_[wanted]->set_height(bottom - panels_[wanted]->y());
    for (int i = wanted + 1; i < opened; ++i) panels_[i]->set_height(header);
    slide(*panels_[opened], bottom - header);
    for (int i = wanted + 1; i <= opened; ++i) {
        panels_[i]->set_height(header);
        panels_[i]->movetype = uo_qq_panel::up;
    }
}

/// Moves the upper edge of a panel step by step.
void uo_qq_pb::slide(uo_qq_panel& panel, int to) {
    static constexpr int steps_for_a_picture = 10;
    const int bottom = panel.y() + panel.height();
    for (int step = 1, y = panel.y(); y != to; ++step) {
        y = y < to ? std::min(y + movespeed, to) : std::max(y - movespeed, to);
        panel.place(panel.x(), y, panel.width(), bottom - y);
        if (step % steps_for_a_picture == 0)
            panel.set_redraw(true);
    }
}
