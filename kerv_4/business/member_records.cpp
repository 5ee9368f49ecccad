/*
 * Writes members, their points, follow-up notes and levels, with one `booking` per call. The SQL
 * runs in a step of the booking, and `finish` tells whether it was stored. A step has to have run
 * when its call returns, as the lines after it read captured variables or `sqlca.matched()`. An
 * UPDATE that finds no row is no SQL error, so the count of matched rows is what shows that a
 * member or level was gone or a condition not met.
 */
#include "kerv_4/business/member_records.h"

#include "kerv_4/business/booking_steps.h"

using host::decimal;

/// Runs `write` as an operation, which fails unless its last statement has matched one row.
static bool store(const QString& failure, const std::function<bool(const booking&)>& write) {
    booking change;
    change.set_title("提示：");
    change.step(failure, [&] { return write(change) && sqlca.matched() == 1; });
    return change.finish();
}

saving save_member(host::data_store& form, const QString& title) {
    booking saved;
    saved.set_title(title);
    auto id = form.item_number(form.row(), u"id");
    // Decided before the update and the assignment of the new key; it also switches the card
    // number test on.
    const bool added = id.is_null();
    long long deleted = 0, others = 0;
    saved.step("保存失败 ...", [&] {
        // Locks the company's row: two tills can't save the same card number at the same moment.
        long long company = 0;
        if (!sqlca.select_into("SELECT id FROM store.kt_company WHERE id = ? FOR UPDATE", {li_company_id}, company) ||
            form.update() != 1)
            return false;
        if (added)
            id = sqlca.last_insert_id();
        // The card number is compared as it is stored: the column may have cut it.
        return sqlca.select_into(
            "SELECT saved.delete_time IS NOT NULL, (SELECT COUNT(*) FROM store.kt_member other WHERE ? AND "
            "other.company_id = saved.company_id AND other.card_number = saved.card_number AND other.id <> "
            "saved.id) FROM store.kt_member saved WHERE saved.id = ?",
            {static_cast<int>(added), id}, deleted, others);
    });
    saved.require(deleted == 0, "保存失败，该会员已在别处删除 ...");
    // The count covers deleted members too. For an existing member the first placeholder is 0, so
    // the count is 0 and an old duplicate doesn't keep him from being edited.
    saved.require(others == 0, "会员卡号/编号重复，请录入其他编号 ...");
    if (!saved.finish())
        return others > 0 ? saving::card_taken : saving::failed;
    // The form gets the key only now: after a failed save a new member must still have none, so
    // that the next attempt counts as new again.
    form.set_item(form.row(), u"id", id);
    return saving::stored;
}

bool delete_member(const decimal& id) {
    // A phone 555 becomes 555del, and deleting the member again leaves it so. `phone` has to be
    // assigned before `delete_time`: MySQL evaluates SET from left to right, and the other way
    // round the test would already see a deleted member.
    return store("会员删除失败 ...", [&](const booking& deleted) {
        // Where the column is too narrow for "del", IGNORE cuts it.
        return sqlca.execute(
            "UPDATE IGNORE store.kt_member SET phone = IF(phone = '' OR delete_time IS NOT NULL, phone, CONCAT(phone, "
            "'del')), "
            "delete_time = ? WHERE company_id = ? AND id = ?",
            {deleted.now, li_company_id, id});
    });
}

bool change_points(const member& whose, const decimal& change) {
    const bool given = change > 0;
    booking by_hand;
    by_hand.set_title("提示：");
    by_hand.step("积分增减失败 ...", [&] {
        // The points record comes first, so that the UPDATE is the last statement and the
        // `require` below reads its matched rows. With 100 points on the page and a change of -80,
        // LEAST gives 0 and at least 80 must be stored. With 50 on the page it gives -30, so at
        // least 50 must be stored.
        return record_points(by_hand, {.member_id = whose.id,
                                       .order_id = 0,
                                       .score_count = change,
                                       .score_name = given ? "人工赠送积分" : "人工扣减积分",
                                       .score_status = given ? 1 : 2,
                                       .record_status = 3,
                                       .employee_id = li_employee_id}) &&
               sqlca.execute(
                   "UPDATE store.kt_member SET all_score = COALESCE(all_score, 0) + ?, "
                   "stay_score = COALESCE(stay_score, 0) + ?, last_consume = ? WHERE company_id = ? AND id = ? "
                   "AND (? > 0 OR COALESCE(stay_score, 0) + ? >= LEAST(0, ?))",
                   {change, change, by_hand.now, li_company_id, whose.id, change, change, whose.stay_score + change});
    });
    by_hand.require(sqlca.matched() == 1, "扣减失败，该会员的积分已在别处使用，请核对后重新填写 ...");
    return by_hand.finish();
}

bool note_down(const member& about, const QString& note) {
    booking noted;
    noted.set_title("提示：");
    noted.step("跟进记录保存失败 ...", [&] {
        return sqlca.execute(
            "INSERT INTO store2.kt_member_follow_record (company_id, store_id, employee_id, member_id, content, "
            "createtime) VALUES (?, ?, ?, ?, ?, ?)",
            {li_company_id, li_store_id, li_employee_id, about.id, note, noted.now});
    });
    return noted.finish();
}

std::optional<decimal> add_level(const QString& name, const decimal& discount) {
    booking added;
    decimal id;
    added.set_title("提示：");
    added.step("添加失败 ...", [&] {
        const bool written = sqlca.execute(
            "INSERT INTO store.kt_member_level (company_id, store_id, member_level, member_discount, images_id, "
            "createtime) VALUES (?, 0, ?, ?, 0, ?)",
            {li_company_id, name, discount, added.now});
        id = sqlca.last_insert_id();
        return written;
    });
    return added.finish() ? std::optional{id} : std::nullopt;
}

bool change_level(const decimal& id, const host::value& name, const host::value& discount) {
    booking changed;
    changed.set_title("提示：");
    QStringList columns{"id = id"};  // SET must not be empty
    std::vector<host::value> values;
    for (const auto& [column, value] : {std::pair{"member_level = ?", name}, {"member_discount = ?", discount}})
        if (!value.is_null()) {
            columns += column;
            values.push_back(value);
        }
    // These two come last because the placeholders of WHERE follow those of SET: with a discount
    // alone the list is discount, company, id.
    values.insert(values.end(), {li_company_id, id});
    changed.step("修改失败 ...", [&] {
        return sqlca.execute("UPDATE store.kt_member_level SET " + columns.join(", ") +
                                 " WHERE company_id = ? AND id = ? AND deletetime IS NULL",
                             values);
    });
    changed.require(sqlca.matched() == 1, "修改失败，该等级已在别处删除 ...");
    return changed.finish();
}

bool delete_level(const decimal& id) {
    // A member marked as deleted still blocks the level, since the subquery doesn't look at
    // `delete_time`. A level in use matches no row, which makes `store` fail.
    return store("删除失败 ...", [&](const booking& deleted) {
        return sqlca.execute(
            "UPDATE store.kt_member_level SET deletetime = ? WHERE company_id = ? AND id = ? AND NOT EXISTS "
            "(SELECT 1 FROM store.kt_member WHERE company_id = ? AND level_id = ?)",
            {deleted.now, li_company_id, id, li_company_id, id});
    });
}
