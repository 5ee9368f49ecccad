/*
 * Finds one product of the company that is not deleted, by id or by bar code, through one shared
 * query. A code is tried as it stands first, then by its digits with any number of leading zeros.
 */
#include "kerv_4/business/goods.h"

#include <QRegularExpression>

#include "kerv/globals.h"

// A missing member or retail price is replaced by the other. Of several matches the shortest code
// wins, then the lowest id.
static std::optional<goods> read(const QString& condition, std::initializer_list<host::value> arguments) {
    goods found;
    if (sqlca.select_into(
            "SELECT id, images_id, COALESCE(buy_price, 0), COALESCE(member_price, retail_price, 0), "
            "COALESCE(retail_price, member_price, 0), product_name, product_type, COALESCE(expire_day, 0), "
            "COALESCE(convert_point, 0) "
            "FROM store2.kt_product WHERE company_id = ? AND deletetime IS NULL AND " +
                condition + " ORDER BY LENGTH(bar_code), id LIMIT 1",
            arguments, found.id, found.images_id, found.buy_price, found.member_price, found.retail_price,
            found.product_name, found.product_type, found.expire_day, found.convert_point))
        return found;
    return {};
}

std::optional<goods> goods_with_id(const host::decimal& id) {
    return read("id = ?", {li_company_id, id});
}

std::optional<goods> goods_with_code(const QString& bar_code) {
    // Goods without a code hold an empty one.
    auto found = read("bar_code = ? AND bar_code <> ''", {li_company_id, bar_code});
    // 00123 also finds 123 or 0123. A failed read is not taken for a miss, so it starts no second
    // query.
    if (const auto digits = digits_of(bar_code); !found && !sqlca.read_failed() && !digits.isEmpty())
        found = read("bar_code REGEXP ?", {li_company_id, "^0*" + digits + "$"});
    return found;
}

QString digits_of(const QString& bar_code) {
    static const QRegularExpression digits{"^0*([0-9]+)$"};
    // One digit is left in any case, so 000 gives 0; a code with a letter in it gives an empty
    // text.
    return digits.match(bar_code).captured(1);
}
