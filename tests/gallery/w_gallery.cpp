#include "tests/gallery/w_gallery.h"

#include <cxxabi.h>

namespace {

QString class_of(const host::object& object) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name{
        abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, &status), &std::free};
    return name.get();
}

}  // namespace

w_gallery::w_gallery() : window{{.width = 4480, .height = 2800, .title = "Gallery"}} {
    open.extend([this] { list_classes(); });
    sle_search.ue_editchange.extend([this] { list_classes(); });
    tv_classes.selectionchanged.extend([this](long, long chosen) {
        host::tree_view::item item;
        if (tv_classes.get_item(chosen, item) && !item.data.isEmpty())
            show_page(gallery::all()[item.data.toUInt()]);
    });
}

void w_gallery::list_classes() {
    for (long top; (top = tv_classes.find_item(host::tree_view::relation::root, 0)) > 0;) tv_classes.delete_item(top);
    long folder = 0;
    QString last;
    const auto& all = gallery::all();
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (!(all[i].name + all[i].folder).contains(sle_search.text(), Qt::CaseInsensitive))
            continue;
        if (std::exchange(last, all[i].folder) != all[i].folder || folder == 0)
            folder = tv_classes.insert_item_last(0, {.label = all[i].folder, .children = true});
        tv_classes.insert_item_last(folder, {.label = all[i].name, .data = QString::number(i)});
        tv_classes.set_expanded(folder, true);
    }
}

gallery::page& w_gallery::show_page(const gallery::listed& entry) {
    close_page();
    st_about.set_text(entry.name + ": " + entry.about);
    mle_log.set_text("");
    auto& made = entry.make(*this, 1225, 148);
    page_ = made;
    made.said.extend([this](const QString& text) { log(text); });
    for (auto* control : made.controls()) watch(*control);
    return made;
}

void w_gallery::close_page() {
    if (page_)
        close_user_object(*page_);
}

void w_gallery::watch(host::control& control) {
    const auto caption = control.text().isEmpty() ? control.tag() : control.text();
    const auto name = class_of(control) + (caption.isEmpty() ? "" : " \"" + caption + '"');
    // Events that controls raise for themselves, and those that come all the time, are not shown.
    static const QStringList unseen{"constructor", "getfocus", "losefocus", "ue_mousemove", "look", "click"};
    for (auto* event : control.events()) {
        const QString called = event->name();
        if (!unseen.contains(called))
            event->extend_plain([this, line = name + ": " + called] { log(line); });
    }
}

void w_gallery::log(const QString& line) {
    mle_log.set_text(mle_log.text() + line + "\r\n");
    mle_log.select_text(static_cast<int>(mle_log.text().size()) + 1, 0);
}
