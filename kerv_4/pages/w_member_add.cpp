#include "kerv_4/pages/w_member_add.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv/password.h"
#include "kerv_4/business/f_today.h"
#include "kerv_4/business/member_records.h"
#include "kerv_4/pages/customer_choice.h"

static constexpr const char* wrong_birthday = "请填写正确的生日，例如 1990-01-05 或 01-05 ...";

/// The first day on which a member can have been born.
static const QDate earliest{1900, 1, 1};

/// Returns no date for a text that is none, and for a day on which no member was born.
static QDate birthday(const QString& text) {
    const QDate day = host::date(text);
    return day >= earliest && day <= host::today() ? day : QDate{};
}

/// Returns a typed birthday as it is stored: a whole date, or 05-12 when the year isn't told. Empty for any other text.
static QString stored_birthday(const QString& text) {
    const QDate day = birthday(text);
    return day.isValid() ? day.toString(u"yyyy-MM-dd") : host::date("2000-" + text).toString(u"MM-dd");
}

w_member_add::w_member_add(const host::decimal& id)
    : w_autosize_other{{.width = 3159,
                        .height = 1708,
                        .title = id == 0 ? "新增会员" : "修改信息",
                        .windowtype = host::window_type::response,
                        .controlmenu = false,
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}} {
    open.extend([this, id] {
        dw_1.retrieve_child(u"level_id", {li_company_id});
        if (id == 0) {
            start();
        } else {
            dw_1.retrieve(li_company_id, id);
            dw_1.set_property("card_number.protect", 1);
        }
        dw_1.set_focus();
    });
    dw_1.itemchanged.extend([this](long row, const host::dwobject& dwo, const QString& data) {
        if (dwo.name == "recommender")
            return take_recommender(data) ? 0 : 1;
        if (dwo.name == "phone") {
            dw_1.set_item(row, u"phone", host::unspaced_number(data));
            return 2;
        }
        if (dwo.name != "birthday" || data.isEmpty())
            return 0;
        const QString day = stored_birthday(data);
        if (day.isEmpty()) {
            host::message_box(title(), wrong_birthday);
            dw_1.select_text(1, 99);
            return 1;
        }
        dw_1.set_item(row, u"birthday", day);
        return 2;
    });
    script_birthday();
    dw_1.kdr_dwnprocessenter.extend([this] { return cbx_1.enter(); });
    cb_save.clicked.extend([this] { save(); });
    cb_close.clicked.extend([this] { host::close(*this); });
}

void w_member_add::script_birthday() {
    uo_rq.set_optional(true);
    uo_rq.changed.extend([this] {
        const QDate day = uo_rq.picked().date();
        if (dw_1.row() > 0)
            dw_1.set_item(dw_1.row(), u"birthday", day.isValid() ? day.toString(u"yyyy-MM-dd") : "");
    });
    cb_find.clicked.extend([this] {
        if (uo_rq.visible())
            return leave_picker();
        if (show_picker())
            uo_rq.set_focus();
    });
    dw_1.clicked.extend([this](int, int, long row, const host::dwobject& dwo) {
        if (dwo.name != "birthday")
            return 0;
        // The picker would cover a text that is no whole date, such as 05-12.
        const QString shown = dw_1.column_name() == dwo.name ? dw_1.edit_text() : dw_1.item_text(row, dwo.name);
        const bool shows = shown.isEmpty() || birthday(shown).isValid();
        return shows && !show_picker() ? 1 : 0;  // a click that goes on would refuse the open field again
    });
    // The picker would cover what is typed.
    dw_1.editchanged.extend([this](long, const host::dwobject& dwo, const QString&) {
        if (dwo.name == "birthday")
            uo_rq.hide();
    });
    // Enter and Tab lead behind the birthday, where what is typed next can't change the day.
    uo_rq.entered.extend([this] {
        leave_picker();
        // Another field may be open with a refused text: its message was shown, and the next one would say the same.
        if (dw_1.column_name() == u"birthday")
            host::press_tab();
    });
    uo_rq.tabbed_out.extend([this] {
        if (uo_rq.refused())
            refuse_birthday();
        else
            uo_rq.entered();
        return 1;
    });
}

bool w_member_add::show_picker() {
    if (dw_1.row() < 1 || !dw_1.accept_aloud(title()))
        return false;
    uo_rq.set_range(earliest.startOfDay(), host::today().endOfDay());
    uo_rq.set_picked(birthday(dw_1.item_text(dw_1.row(), u"birthday")).startOfDay());
    uo_rq.show();
    return true;
}

void w_member_add::refuse_birthday() {
    host::message_box(title(), wrong_birthday);
    leave_picker();  // the field also takes a day without its year
}

void w_member_add::leave_picker() {
    uo_rq.hide();
    dw_1.turn_to(u"birthday");
}

bool w_member_add::take_recommender(const QString& number) {
    const auto id = number.isEmpty() ? std::optional<host::decimal>{0} : member_with_card_or_id(number);
    if (id)
        dw_1.set_item(dw_1.row(), u"recommend_id", *id);
    else if (sqlca.read_failed())
        show_member_read_failed();
    else
        host::message_box(title(), "没有卡号为 " + number + " 的会员，请填写推荐人的会员卡号 ...");
    if (!id)
        dw_1.select_text(1, 99);
    return id.has_value();
}

void w_member_add::start() {
    const QString now = f_today();
    cbx_1.set_enabled(true);
    dw_1.set_items(dw_1.insert_row(), {{u"company_id", li_company_id},
                                       {u"store_id", li_store_id},
                                       {u"level_id", 0},
                                       {u"phone", ""},
                                       {u"sex", 0},
                                       {u"birthday", ""},
                                       {u"id_card", ""},
                                       {u"plate_number", ""},
                                       {u"address", ""},
                                       {u"recommend_id", 0},
                                       {u"remark", ""},
                                       {u"editor_time", now},
                                       {u"createtime", now},
                                       {u"password", password_digest(ls_init_password)}});
}

void w_member_add::save() {
    if (dw_1.row_count() == 0)
        return show_member_read_failed();
    if (uo_rq.visible() && uo_rq.refused())
        return refuse_birthday();
    if (!dw_1.accept_aloud(title()))
        return;
    // A member whom another program has added may have no card number, and gets none here.
    const bool added = cbx_1.enabled();
    for (const auto& [needed, column, missing] :
         {std::tuple{true, u"username", "请填写会员姓名 ..."},
          {added, u"card_number", "请填写会员卡号/编号，无码的请选择【自动生成】 ..."}})
        if (needed && dw_1.item_text(dw_1.row(), column).isEmpty()) {
            host::message_box(title(), missing);
            return dw_1.turn_to(column);
        }
    const auto became = save_member(dw_1, title());
    if (became == saving::card_taken)
        dw_1.turn_to(u"card_number");
    if (became != saving::stored)
        return;
    if (when_member_saved)
        when_member_saved(dw_1.item_number(dw_1.row(), u"id"));
    host::message_box(title(), "保存成功 ...");
    cb_close.clicked();
}
