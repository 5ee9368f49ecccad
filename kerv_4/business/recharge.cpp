/*
 * Books what a member pays into his account: a header, the new balance and points, a record of the
 * points and the commissions, all in one booking. The header comes first because its key goes into
 * the points record and the commissions. The error codes in the messages tell which step failed.
 */
#include "kerv_4/business/recharge.h"

#include "kerv_4/business/booking_steps.h"
#include "kerv_4/business/codes.h"
#include "kerv_4/business/list_buffer.h"

using host::decimal;

std::optional<decimal> store_recharge(const recharge& recharge, const payment& payment) {
    const auto& customer = recharge.customer;
    const auto points = earned_points(payment.due, li_many_recharge);
    // Someone who pays 500 and is given 50 gets 550 on his balance, while `all_money` grows by 500
    // and the points are reckoned from the 500 alone.
    const auto credited = payment.due + recharge.gift;
    list_buffer header{"dw_dan_cz_in"};
    std::optional<decimal> id;

    booking paid;
    paid.set_title("提示：");
    paid.step("会员充值失败，错误码：01 ...", [&] {
        header.insert_row();
        enter(header, {{u"company_id", li_company_id},
                       {u"store_id", li_store_id},
                       {u"from_store_id", li_from_store_id},
                       {u"member_id", customer.id},
                       {u"employee_id", li_employee_id},
                       {u"order_number", order_number("CZ")},
                       {u"recharge_money", payment.due},
                       {u"give_money", recharge.gift},
                       {u"give_score", points},
                       {u"arrive_money", credited},
                       {u"pay_money", payment.due},
                       {u"order_status", order_status::paid},
                       {u"pay_id", payment.pay_id},
                       {u"is_swap", answer::no},
                       {u"remark", payment.remark},
                       {u"editor_time", paid.now},
                       {u"createtime", paid.now}});
        id = save_header(header);
        return id.has_value();
    });
    paid.step("会员充值失败，错误码：02 ...", [&] {
        return add_to_member(paid, customer,
                             {.all_money = payment.due,
                              .give_money = recharge.gift,
                              .stay_money = credited,
                              .all_score = points,
                              .stay_score = points});
    });
    // Has to follow the step directly, before another statement on `sqlca` replaces the count.
    // Finding no row is not an SQL error, so without this test the recharge would be stored with
    // no balance to show for it.
    paid.require(sqlca.matched() == 1, "会员充值失败，该会员已在别处删除 ...");
    // When recharges earn no points there is nothing to record.
    if (li_many_recharge > 0)
        paid.step("会员充值失败，错误码：03 ...", [&] {
            return record_points(paid, {.member_id = customer.id,
                                        .order_id = *id,
                                        .score_count = points,
                                        .score_name = "充值送积分",
                                        .score_status = 1,
                                        .record_status = 2});
        });
    save_commissions(paid, recharge.commissions, id, {{u"member_id", customer.id}, {u"level_id", customer.level_id}});
    return paid.finish() ? id : std::nullopt;
}
