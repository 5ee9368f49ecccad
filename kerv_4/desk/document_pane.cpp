/*
 * Copies one row of the documents list into a layout that suits its kind, then reads the
 * document's lines. The kind picks the layout, the row's values are appended to the labels that
 * this layout has, and only a layout with a query reads from the database. The pane is shown after
 * all that is done.
 */
#include "kerv_4/desk/document_pane.h"

#include "kerv/globals.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/payment.h"
#include "kerv_4/settlement/document_kind.h"

// The text for other states comes from the display values of the list's own status column, so it
// matches what the list shows.
QString state_unless_paid(const host::data_store& documents, long row) {
    return documents.item_number(row, u"order_status") == order_status::paid
               ? ""
               : documents.display_text(*documents.layout().object(u"order_status"), row);
}

document_pane::document_pane(host::container& parent, const host::design& placed)
    : kdr_u_dw{parent,
               host::design{.visible = false, .border = false}.with(placed),
               {.dataobject = "dw_djgl_br2", .hscrollbar = false}} {}

void document_pane::show_document(const host::data_store& documents, long row) {
    const auto text = [&](QStringView column) { return documents.item_text(row, column); };
    const auto number = [&](QStringView column) { return documents.item_number(row, column); };
    reset();
    const auto kind = document_kind::of(text(u"kind"));
    // Member 0 is a walk-in customer, who gets a fixed text in place of a name.
    const bool walk_in = number(u"member_id") == 0;
    const auto due = number(u"pay_money");
    // Comes before the labels are set, as they belong to the layout that is loaded here.
    set_dataobject(kind.details);
    const auto state = state_unless_paid(documents, row);
    set_property("order_type.text", QString{kind.name} + (state.isEmpty() ? "" : "（" + state + "）"));
    // Each layout shows what its kind of document has.
    for (const auto& [label, value] : std::initializer_list<std::pair<QString, QString>>{
             {"order_number", text(u"order_number")},
             {"member_id", text(u"card_number")},
             {"member_name", walk_in ? "散客消费" : text(u"member_name")},
             {"store_id", ls_store_name},
             {"createtime", text(u"rq")},
             {"employee_id", text(u"job_number")},
             {"remark", text(u"remark")},
             {"pay_id", booked_by(number(u"pay_id"))},
             {"order_money", (due + number(u"reduce_money")).to_text()},
             {"use_balance", text(u"use_balance")},
             {"recharge_money", due.to_text()},
             {"give_money", text(u"give_money")},
             {"arrive_money", (due + number(u"give_money")).to_text()},
             {"pay_money", text(u"paid")},
             {"reduce_money", text(u"reduce_money")}})
        if (const QString path = label + ".text"; layout().object(label))
            set_property(path, property(path) + "  " + value);
    // A recharge has no lines.
    if (layout().table.find(u"select")) {
        set_transaction(sqlca2);
        retrieve(number(u"id"));
    }
    show();
}
