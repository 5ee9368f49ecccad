/*
 * Wires the sheet's events to whichever page the tab shows: coming back, clearing, typed keys and
 * text that found no entry are passed on to that page. A page change goes through page_changed,
 * which renews the header and then clears the page. Since tab() is pure virtual, the constructor
 * calls it only inside handlers, which must not run before the derived object exists.
 */
#include "kerv_4/pages/w_page_sheet.h"

#include <algorithm>

#include "host/window/application.h"
#include "host/window/focus.h"
#include "kerv_4/pages/member_list.h"

void refuse(const QString& why, host::control& entry, const QString& title) {
    host::message_box(title, why);
    turn_to(entry);
}

QString sheet_page::way_to_next_customer() {
    // A disabled search box means that the customer is fixed; the hint then names the link by its
    // current text.
    const bool fixed = std::ranges::any_of(
        controls(), [](const host::control* one) { return dynamic_cast<const search_box*>(one) && !one->enabled(); });
    return fixed ? "要换会员，请先点【" + dynamic_cast<w_page_sheet&>(holding_window()).st_new.text() + "】" : "";
}

w_page_sheet::w_page_sheet(const QString& title, const QString& renew)
    : w_taskbar_sheet{{.width = 4672, .height = 2496, .title = title, .tag = title, .backcolor = host::white}} {
    st_new.set_text(renew);
    resize.extend([this] {
        // The pages take their height from the tab, so it is resized first.
        tab().set_size(width() - 60, height() - 300);
        for (auto* page : tab().pages()) static_cast<sheet_page*>(page)->fit_height(tab().height());
    });
    activate.extend([this] { tab().shown().come_back(); });
    st_new.clicked.extend([this] { tab().shown().clear(); });
    key.extend([this] { return host::type_into(tab().shown().typed_entry()); });
    text_lost.extend([this] {
        auto& page = tab().shown();
        if (!host::focus::current())
            page.go_on();
        const QString way = page.way_to_next_customer();
        if (!way.isEmpty())
            host::message_box("提示", "刚才扫描或输入的都没有录入 ...\n" + way);
        return !way.isEmpty();
    });
    answered.extend([this] {
        auto& page = tab().shown();
        const auto* here = host::focus::current();
        const bool chooses = dynamic_cast<const member_list*>(here) && here->visible();
        // With no focus both casts give null, so the first half is true and `here` is not
        // dereferenced.
        if ((!chooses && !dynamic_cast<const host::command_button*>(here)) || &here->parent() != &page)
            page.go_on();
    });
}

void w_page_sheet::page_changed() {
    auto& page = tab().shown();
    p_logo.set_picturename(page.tag());
    st_win_name.set_text(page.text().trimmed());
    set_title(page.text().trimmed());
    page.clear();
}
