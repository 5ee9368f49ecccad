/*
 * Adds or takes away a member's points by a figure typed with its sign. Each edit and each change
 * of member runs show_points, which works out the result in advance. Enter only checks the entry
 * and moves to the button; the button runs confirm, which checks again, reads the member again and
 * stores the change.
 */
#include "kerv_4/members/tabpage_jf.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv_4/business/member_records.h"
#include "kerv_4/business/payment.h"
#include "kerv_4/settlement/read_number.h"

tabpage_jf::tabpage_jf(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    em_zjjf.ue_editchange.extend([this] { show_points(); });
    // Only the button stores the points: what was scanned here may be the next member's card.
    em_zjjf.on_enter([this] {
        if (check())
            cb_jf_sk.set_focus();
        return true;
    });
    cb_jf_sk.clicked.extend([this] { confirm(); });
}

void tabpage_jf::fit_height(int height) {
    // At a height of 2000 the frame is 1460 high and ends at 1664, as it starts at 204; the bar
    // below starts at 1695.
    r_jf_kj.set_height(height - 540);
    rr_jf.set_y(height - 305);
    st_jf6.set_y(height - 225);
    cb_jf_sk.set_y(height - 245);
}

void tabpage_jf::clear() {
    // Emptied before the member, so that show_points finds no change once nobody is served and
    // leaves the remaining points blank.
    em_zjjf.set_text("");
    customer.clear();
    go_on();
}

host::decimal tabpage_jf::change() const {
    return host::number(em_zjjf.text());
}

void tabpage_jf::come_back() {
    customer.read_again();
    show_points();
}

void tabpage_jf::show_points() {
    const auto& whose = customer.served();
    em_xyjf.set_text(whose ? whose->stay_score.to_text() : "");
    // A member with 120 points and an entry of -100 shows 20. Without a member the entry counts
    // from 0, and without either the box stays empty.
    em_syjf.set_text(whose || change() != 0 ? ((whose ? whose->stay_score : 0) + change()).to_text() : "");
}

bool tabpage_jf::check() {
    if (!customer.served()) {
        customer.ask_for("请选择增减积分的会员 ...", {&em_zjjf});
        return false;
    }
    // Whole numbers of either sign pass, up to largest_number; 0 would change nothing.
    const bool counts = change() != 0 && change() == change().round(0) && abs(change()) <= largest_number;
    if (!counts)
        refuse("请正确填写增减积分的数量 ...", em_zjjf);
    return counts;
}

void tabpage_jf::confirm() {
    if (!check())
        return;
    if (abs(change()) >= unusual::points &&
        !confirm_figure(em_zjjf, abs(change()), change() > 0 ? u"增加积分 #,##0" : u"扣减积分 #,##0"))
        return;
    // A copy, because the member is read again on the next line and the points that were on the
    // screen are still needed for storing and comparing.
    const member shown = *customer.served();
    const auto now = customer.read_again();
    if (!now)
        return;
    if (!change_points(shown, change())) {
        // Points were spent elsewhere meanwhile: one more Enter would take them again.
        if (change() < 0 && now->stay_score != shown.stay_score)
            em_zjjf.set_text("");
        return show_points();
    }
    clear();
    host::message_box("提示：", "积分增减成功 ...");
}
