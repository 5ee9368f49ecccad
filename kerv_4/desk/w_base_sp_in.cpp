/*
 * Prepares one row of new goods with default values, lets the cashier complete it and stores it.
 * start runs when the window opens and inserts row 1, the row that save relies on. save checks the
 * entries, then fills the empty columns and writes the row inside a booking that first looks for
 * the same code. On success the saved_ callback runs and the window closes; otherwise the filled
 * columns are emptied again and the window stays open.
 */
#include "kerv_4/desk/w_base_sp_in.h"

#include "host/window/application.h"
#include "kerv_4/business/booking.h"
#include "kerv_4/business/payment.h"

w_base_sp_in::w_base_sp_in(std::function<void()> saved)
    : w_autosize_other{{.width = 3159,
                        .height = 1708,
                        .title = "新增商品/项目",
                        .windowtype = host::window_type::response,
                        .controlmenu = false,
                        .minbox = false,
                        .maxbox = false,
                        .backcolor = host::white}},
      saved_{std::move(saved)} {
    open.extend([this] { start(); });
    dw_1.kdr_dwnprocessenter.extend([this] { return cbx_1.enter(); });
    cb_close.clicked.extend([this] { host::close(*this); });
    cb_save.clicked.extend([this] { save(); });
}

void w_base_sp_in::start() {
    dw_1.retrieve_child(u"sort_id", {li_company_id});
    dw_1.set_transaction(sqlca2);
    dw_1.insert_row();
    // Read once, so that editor_time and createtime are equal in a new row.
    const QString now = f_today();
    dw_1.set_items(1, {{u"company_id", li_company_id},
                       {u"store_id", li_store_id},
                       {u"employee_id", li_employee_id},
                       {u"product_type", 1},
                       {u"expire_day", 0},
                       {u"is_convert", 2},
                       {u"convert_point", 0},
                       {u"is_stock", 1},
                       {u"sort", 100},
                       {u"editor_time", now},
                       {u"createtime", now},
                       {u"images_id", 0},
                       {u"buy_price", 0},
                       {u"product_format", " "},
                       {u"product_unit", " "},
                       {u"remark", " "}});
    dw_1.set_focus();
}

void w_base_sp_in::save() {
    // Leads to a column of dw_1, where the message alone would leave the cashier searching for the
    // wrong entry.
    const auto refuse = [this](const QString& text, QStringView field) {
        host::message_box(title(), text);
        dw_1.turn_to(field);
    };
    if (!dw_1.accept_aloud(title()))
        return;
    if (dw_1.item_text(1, u"product_name").isEmpty())
        return refuse("请填写商品/项目名称 ...", u"product_name");
    const QString bar_code = dw_1.item_text(1, u"bar_code");
    if (bar_code.isEmpty())
        return refuse("请填写条码/编码，无码的请选择【自动生成】 ...", u"bar_code");
    // Prices and counts have different limits. The first figure that is negative or too large ends
    // the saving, so only one message appears at a time.
    for (const auto& [figure, largest] : {std::pair<QStringView, host::decimal>{u"retail_price", largest_amount},
                                          {u"member_price", largest_amount},
                                          {u"buy_price", largest_amount},
                                          {u"expire_day", largest_number},
                                          {u"convert_point", largest_number}})
        if (const auto typed = dw_1.item_number(1, figure); typed < 0 || typed > largest)
            return refuse("请填写正确的数字 ...", figure);

    // Empty columns get 0, or the other price. When saving fails they are emptied again.
    std::vector<QStringView> unset;
    // Entries that were typed stay as they are; unset remembers only the columns changed here.
    const auto fill = [&](QStringView column, const host::value& with) {
        if (!dw_1.item(1, column).is_null())
            return;
        dw_1.set_item(1, column, with);
        unset.emplace_back(column);
    };
    booking goods;
    goods.set_title(title());
    // Declared outside the steps, because the failure branch below uses it to recognise a
    // duplicate code.
    long held = 0;
    goods.step("保存失败 ...", [&] {
        // Counts within the whole company, whatever the store. It has to come before the update,
        // or the new row would count itself.
        return sqlca.select_into("SELECT COUNT(*) FROM store2.kt_product WHERE company_id = ? AND bar_code = ?",
                                 {li_company_id, bar_code}, held);
    });
    goods.require(held == 0, "条码/编码重复，请录入其他编号 ...");
    goods.step("保存失败 ...", [&] {
        // With only a member price of 8, the retail price becomes 8 too. With neither price, both
        // are still null after these two lines and get 0 in the loop.
        fill(u"retail_price", dw_1.item(1, u"member_price"));
        fill(u"member_price", dw_1.item(1, u"retail_price"));
        for (const auto* column :
             {u"sort_id", u"retail_price", u"member_price", u"buy_price", u"expire_day", u"convert_point", u"sort"})
            fill(column, 0);
        return dw_1.update() == 1;
    });
    if (!goods.finish()) {
        for (const auto column : unset) dw_1.set_item(1, column, {});
        if (held > 0)
            dw_1.turn_to(u"bar_code");
        return;
    }
    host::message_box(title(), "保存成功 ...");
    // saved_ belongs to this window, so it runs before the window is closed.
    saved_();
    host::close(*this);
}
