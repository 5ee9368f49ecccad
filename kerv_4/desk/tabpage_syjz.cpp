#include "kerv_4/desk/tabpage_syjz.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/desk/suspended_order.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "kerv_4/settlement/w_syqt_syjz.h"
#include "kerv_4/settlement/w_syqt_tc_sy.h"
#include "zu_base/common/placeholder.h"

using host::decimal;

static bool is_hint(const QString& text) {
    return text == tabpage_syjz::member_hint || text == tabpage_syjz::goods_hint || text == tabpage_syjz::scan_hint;
}

/// For the getfocus of a search box: what is typed next takes the place of what it shows.
static void make_room(host::edit& box) {
    if (is_hint(box.text()))
        box.set_text("");
    box.select_text(1, 99);
}

tabpage_syjz::tabpage_syjz(host::tab& parent, const host::design& placed) : desk_page{parent, placed} {
    for (auto* list : {&dw_gdan, &dw_sy_tc}) list->constructor.extend([list] { list->set_transaction(sqlca2); });
    script_customer();
    script_goods();
    script_cart();
    script_payment();
}

void tabpage_syjz::load() {
    if (dw_spxx.row_count() == 0)
        cb_all_cp.clicked();
}

void tabpage_syjz::clear() {
    cbx_sk.set_enabled(true);
    cbx_sk.set_checked(false);
    sle_member.set_enabled(true);
    cb_member_find.set_enabled(true);
    for (kdr_u_dw* list : std::initializer_list<kdr_u_dw*>{&dw_syjz_1, &dw_hyxx, &dw_sy_tc, &dw_gdan, &dw_member_find})
        list->reset();
    dw_member_find.hide();
    dw_sy_tc.hide();
    st_zt.set_text(no_customer);
    drop_discount();
    em_jine.set_text("0.00");
}

void tabpage_syjz::script_customer() {
    sle_member.getfocus.extend([this] { make_room(sle_member); });
    sle_member.ue_keydown.extend([this] {
        if (!host::key_down(host::key_enter))
            return;
        const QString code = stray_code();
        cb_member_find.clicked();
        if (code.isEmpty() || !sle_member.enabled() || dw_member_find.row_count() > 0)
            return;
        sle_member.set_text("");
        scan(code);
    });
    cb_member_find.clicked.extend([this] {
        dw_member_find.search(sle_member.text());
        if (dw_member_find.row_count() == 1) {
            take_member(dw_member_find.item_number(1, u"id"));
        } else if (dw_member_find.row_count() > 1) {
            dw_member_find.show();
            dw_member_find.set_focus();
        }
    });
    const auto pick = [this] {
        if (dw_member_find.row_count() == 0)
            dw_hyxx.hide();
        else if (take_member(dw_member_find.item_number(dw_member_find.row(), u"id")))
            cbx_sk.set_enabled(false);
        return 1;
    };
    dw_member_find.doubleclicked.extend(pick);
    dw_member_find.kdr_dwnprocessenter.extend(pick);

    cbx_sk.clicked.extend([this] {
        if (cbx_sk.checked()) {
            dw_member_find.reset();
            dw_hyxx.reset();
            st_zt.set_text(walk_in);
            turn_to_goods();
        } else {
            sle_member.set_text(member_hint);
            sle_member.set_enabled(true);
            st_zt.set_text(no_customer);
        }
    });
}

bool tabpage_syjz::take_member(const decimal& id) {
    if (!dw_hyxx.show_member(id))
        return false;
    dw_member_find.reset();
    dw_member_find.hide();
    sle_member.set_text(member_hint);
    sle_member.set_enabled(false);
    st_zt.set_text(member);
    turn_to_goods();
    return true;
}

bool tabpage_syjz::has_customer() {
    if (st_zt.text() != no_customer)
        return true;
    // What is scanned meanwhile cannot be sold, and must not answer the message.
    host::message_beside_scanner("提示：", "请选择【会员】消费还是【散客】消费 ...");
    return false;
}

bool tabpage_syjz::has_sound_lines() {
    const bool accepted = dw_syjz_1.accept_text() == 1;
    const long wrong =
        dw_syjz_1.find("product_number < 1 or product_price < 0 or isnull(product_money)", 1, dw_syjz_1.row_count());
    if (accepted && wrong < 1 && dw_syjz_1.total() <= sale_cart::most)
        return true;
    host::message_box("提示：", "商品的数量或单价不正确，请修改后再操作 ...");
    if (wrong > 0)
        dw_syjz_1.scroll_to_row(wrong);
    dw_syjz_1.set_focus();
    return false;
}

void tabpage_syjz::keep_customer() {
    for (host::control* choice : std::initializer_list<host::control*>{&cbx_sk, &sle_member, &cb_member_find})
        choice->set_enabled(false);
    dw_member_find.hide();
}

void tabpage_syjz::script_goods() {
    cb_all_cp.clicked.extend([this] {
        dw_spxx.set_filter("");
        dw_spxx.retrieve_child(u"sort_id", {li_company_id});
        dw_spxx.set_transaction(sqlca2);
        dw_spxx.retrieve(li_company_id);
        dw_spxx.set_sort("ID A");
        dw_spxx.set_focus();
    });
    const auto pick = [this](long row) {
        if (row < 1 || !has_customer())
            return;
        keep_customer();
        const auto id = dw_spxx.item_number(row, u"id");
        if (!dw_syjz_1.count_up(id))
            host::the<w_index_syqt>()->wf_find_cp(id);
        drop_discount();
        show_due(dw_syjz_1.total());
    };
    dw_spxx.doubleclicked.extend([pick](int, int, long row, const host::dwobject&) { pick(row); });
    dw_spxx.kdr_dwnprocessenter.extend([this, pick] {
        pick(dw_spxx.row());
        return 1;
    });

    sle_sp_find.getfocus.extend([this] { make_room(sle_sp_find); });
    sle_sp_find.ue_editchange.extend([this] {
        const QString text = sle_sp_find.text();
        if (is_hint(text) || (text.isEmpty() && !cbx_1.checked()))
            return;
        dw_spxx.set_filter(host::contains_filter({"product_name", "bar_code"}, text));
        dw_spxx.filter();
    });
    sle_sp_find.ue_keydown.extend([this] {
        if (host::key_down(host::key_enter) && cbx_1.checked())
            scan(sle_sp_find.text());
    });
    cbx_1.clicked.extend([this] {
        // A Chinese input method would take the letters of a code for the beginning of a word.
        sle_sp_find.widget()->setAttribute(Qt::WA_InputMethodEnabled, !cbx_1.checked());
        sle_sp_find.set_focus();
        sle_sp_find.set_text(cbx_1.checked() ? scan_hint : goods_hint);
        turn_to_goods();
    });
}

void tabpage_syjz::turn_to_goods() {
    sle_sp_find.set_focus();
    sle_sp_find.select_text(1, 99);
}

bool tabpage_syjz::take_scan() {
    const QString typed = host::typed_text();
    if (!cbx_1.checked() || typed.isEmpty() || !typed[0].isPrint())
        return false;
    sle_sp_find.set_focus();
    sle_sp_find.set_text(typed);
    return true;
}

void tabpage_syjz::return_to_scanner() {
    if (cbx_1.checked())
        post([this] { turn_to_goods(); });
}

QString tabpage_syjz::stray_code() const {
    return cbx_1.checked() ? host::scanned_text() : "";
}

void tabpage_syjz::end_entry() {
    const QString code = stray_code();
    if (code.isEmpty())
        return return_to_scanner();
    drop_discount();
    show_due(dw_syjz_1.total());
    scan(code);
}

void tabpage_syjz::scan(const QString& code) {
    sle_sp_find.set_text(code);
    if (!has_customer())
        return;
    keep_customer();
    QString waiting = code + '\n';
    for (qsizetype end; (end = waiting.indexOf('\n')) >= 0;) {
        const QString next = waiting.first(end);
        waiting.remove(0, end + 1);
        sle_sp_find.set_text(next);
        if (const auto found = goods_with_code(next)) {
            if (!dw_syjz_1.count_up(found->id))
                add_line(*found);
            show_due(dw_syjz_1.total());
        } else {
            waiting += tell_missing_goods();
        }
    }
    sle_sp_find.set_text(waiting);
    sle_sp_find.set_focus();
}

void tabpage_syjz::script_cart() {
    dw_syjz_1.clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name == "p_del") {
            return_to_scanner();
            dw_syjz_1.delete_row(row);
            if (dw_syjz_1.row_count() == 0)
                return;
            show_due(dw_syjz_1.total());
            sle_youhui.set_text(discount_hint);
        } else if (dwo.name == "p_ygtc") {
            li_product_id_tc = dw_syjz_1.item_number(row, u"product_id");
            ls_product_name_tc = dw_syjz_1.item_text(row, u"product_name");
            li_product_money_tc = dw_syjz_1.item_number(row, u"product_money");
            li_product_type_tc = dw_syjz_1.item_number(row, u"product_type");
            li_product_number_tc = dw_syjz_1.item_number(row, u"product_number");
            host::open<w_syqt_tc_sy>();
            return_to_scanner();
        }
    });
    dw_syjz_1.editchanged.extend([this] {
        drop_discount();
        show_due(dw_syjz_1.total());
    });
    dw_syjz_1.kdr_dwnprocessenter.extend([this] {
        if (const QString code = stray_code(); !code.isEmpty())
            dw_syjz_1.take_back(code);
        end_entry();
        return cbx_1.checked();
    });
    dw_sy_tc.clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name == "p_del")
            dw_sy_tc.delete_row(row);
    });
}

void tabpage_syjz::add_line(const goods& one) {
    const auto& price = st_zt.text() == walk_in ? one.retail_price : one.member_price;
    dw_syjz_1.add(one, price);
    if (price > 0)
        drop_discount();
}

void tabpage_syjz::show_due(const decimal& amount) {
    em_jine.set_text((amount < 0 ? decimal{} : amount).to_text());
}

void tabpage_syjz::drop_discount() {
    sle_youhui.set_text(discount_hint);
    sle_zk.set_text(percent_hint);
}

void tabpage_syjz::script_payment() {
    sle_youhui.getfocus.extend([this] {
        if (!swap_placeholder(sle_youhui, discount_hint))
            sle_zk.set_text(percent_hint);
    });
    sle_youhui.ue_editchange.extend([this] {
        const auto discount = host::number(sle_youhui.text()), total = dw_syjz_1.total();
        if (discount > 0 && discount <= total)
            show_due(total - discount);
    });

    sle_zk.getfocus.extend([this] { swap_placeholder(sle_zk, percent_hint); });
    sle_zk.ue_editchange.extend([this] {
        const auto percent = host::number(sle_zk.text()), total = dw_syjz_1.total();
        if (dw_syjz_1.row_count() == 0 || percent <= 0)
            return;
        if (percent > 100)
            return sle_zk.set_text("100");
        if (total <= 0) {
            host::message_box("提示：", "本单金额为0 无需填写打折 ...");
            return sle_zk.set_focus();
        }
        const auto due = total * percent / 100;
        sle_youhui.set_text((total - due).to_text());
        show_due(due);
    });

    for (auto* box : {&sle_youhui, &sle_zk})
        box->kdr_keydown.extend([this] {
            if (host::key_down(host::key_enter))
                end_entry();
        });

    cb_gd.clicked.extend([this] {
        if (has_sound_lines())
            suspend_order(*this);
    });
    cb_jz.clicked.extend([this] {
        if (!has_customer())
            return;
        if (dw_syjz_1.row_count() == 0)
            return void(host::message_box("提示：", "请选择消费商品/项目再结账..."));
        if (!has_sound_lines())
            return;
        host::open<w_syqt_syjz>();
        if (dw_syjz_1.row_count() == 0)
            sle_member.set_focus();
    });
}
