/*
 * Books uses taken from count cards as one operation: header, deduction, lines, the member's last
 * visit and commissions. The header comes first because its key goes into the lines and
 * commissions. The deduction reports how many cards it set out to change; when fewer rows match,
 * one was used elsewhere and the booking must not go through.
 */
#include "kerv_4/business/card_use.h"

#include "kerv_4/business/booking_steps.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/list_buffer.h"

using host::decimal;

// Money, number of uses and name of the document come from the first line; 等 is added to the name
// when there are more lines.
static void enter_lines(host::data_store& header, const card_use& use, const QString& now) {
    const auto& lines = use.lines;
    header.insert_row();
    enter(header, {{u"company_id", li_company_id},
                   {u"store_id", li_store_id},
                   {u"from_store_id", li_from_store_id},
                   {u"member_id", use.customer.id},
                   {u"employee_id", li_employee_id},
                   {u"order_number", order_number("CK")},
                   {u"order_money", lines.item(1, u"h_jine")},
                   {u"order_name", lines.item_text(1, u"card_name") + (lines.row_count() > 1 ? "等" : "")},
                   {u"images_id", li_images_id},
                   {u"use_count", lines.item(1, u"hji")},
                   {u"order_status", order_status::paid},
                   {u"editor_time", now},
                   {u"createtime", now}});
}

/// Takes the uses from all cards in one statement. Cards of another member, or used meanwhile, do not match.
static bool deduct_uses(const card_use& use, long& picked_cards) {
    const auto& cards = use.cards;
    QStringList rows;
    std::vector<host::value> arguments;
    for (long row = 1; row <= cards.row_count(); ++row)
        if (const auto picked = cards.item_number(row, u"picked"); picked > 0) {
            // `surplus_count` on the page is what remains after the picked uses. A card read with
            // 10 uses, 3 of them picked, shows 7 here, and the update matches only while the
            // database still holds 7 + 3. At least one card must be picked, or the join would have
            // no table to work on.
            rows += "SELECT ? id, ? picked, ? surplus_count";
            arguments.insert(arguments.end(),
                             {cards.item(row, u"id"), picked, cards.item_number(row, u"surplus_count")});
        }
    picked_cards = rows.size();
    // Its placeholder stands behind those of the rows, so it is added last.
    arguments.emplace_back(use.customer.id);
    return sqlca.execute(
        "UPDATE store.kt_member_card card JOIN (" + rows.join(" UNION ALL ") +
            ") page ON page.id = card.id SET card.use_count = COALESCE(card.use_count, 0) + page.picked, "
            "card.surplus_count = page.surplus_count "
            "WHERE card.member_id = ? AND card.surplus_count = page.surplus_count + page.picked",
        arguments);
}

std::optional<decimal> store_card_use(const card_use& use) {
    list_buffer header{"dw_member_card_in02"};
    std::optional<decimal> id;
    long cards = 0;

    booking used;
    used.set_title("提示：");
    used.step("扣减失败，错误号：01 ...", [&] {
        enter_lines(header, use, used.now);
        id = save_header(header);
        return id.has_value();
    });
    used.step("扣减失败，错误号：02 ...", [&] { return deduct_uses(use, cards); });
    used.require(sqlca.matched() == cards, "扣减失败，该会员的次卡已在别处使用，请删除后重新选择 ...");
    used.step("扣减失败，错误号：03 ...", [&] { return save_rows(use.lines, *id); });
    // No amounts are passed, so the guards let it through and only `last_consume` changes.
    used.step("扣减失败，错误号：04 ...", [&] { return add_to_member(used, use.customer, {}); });
    save_commissions(used, use.commissions, id, {{u"member_id", use.customer.id}});
    return used.finish() ? id : std::nullopt;
}
