#pragma once

#include "kerv_4/business/commission_rules.h"
#include "kerv_4/business/goods.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// What a customer takes, one line for each kind of goods. Money, profit and points of a line follow its quantity and
/// its price, while these are typed too. Enter leads from each line back to where work on the page goes on.
class sale_cart : public kdr_u_dw {
public:
    sale_cart(host::container& parent, const host::design& placed, const host::data_design& own);

    host::event<> reckoned{*this, "reckoned"};  ///< the figures of a line were calculated again

    /// Adds goods on a new last line.
    void add(const goods& one, const host::decimal& price, const host::decimal& points = 0);
    /// Adds one to the line that has the goods; false when there is none.
    bool count_up(const host::decimal& product_id);
    host::decimal total() const { return host::decimal::scaled(0, 2) + sum(u"product_money"); }
    host::decimal points() const { return sum(u"product_score_all"); }
    std::vector<commission_line> lines() const;
    /// Enters the prices for another kind of customer; those that were typed stay. Asks about prices that may have been
    /// typed before an order was suspended, or have changed since.
    void reprice(bool walk_in);
    /// False when a quantity or a price makes no sense, can't be stored or isn't meant. Then it is the current field.
    bool check();

private:
    /// Goes to the quantity of a line, so that it can be typed next.
    void go_to(long line);
    /// Calculates the figures of a line. An amount that the database can't store becomes null.
    void reckon(long line);
    host::decimal sum(QStringView column) const;
    /// Asks about the figures of a column from `limit` on; false when one isn't meant.
    bool confirm(QStringView column, int limit, QStringView shown);
};
