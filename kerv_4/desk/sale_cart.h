#pragma once

#include "kerv_4/business/commission_rules.h"
#include "kerv_4/business/goods.h"
#include "zu_base/dwservices/kdr_u_dw.h"

/// What a customer takes, one line for each kind of goods. Money, profit and points of a line follow its quantity and
/// its price, while these are typed too.
class sale_cart : public kdr_u_dw {
public:
    sale_cart(host::container& parent, const host::design& placed, const host::data_design& own);

    host::event<> reckoned{*this, "reckoned"};  ///< a line has got its figures anew

    static const host::decimal most;  ///< the database has no room for more money; a line beyond it shows none

    /// Enter leads on from each line, not from the last one only: the next scanned code would become the quantity of
    /// another line.
    void set_one_line(bool on) { one_line_ = on; }
    /// One of the goods on a new last line.
    void add(const goods& one, const host::decimal& price, const host::decimal& points = 0);
    /// One more on the line that holds the goods; false when none does.
    bool count_up(const host::decimal& product_id);
    host::decimal total() const { return host::decimal::scaled(0, 2) + sum(u"product_money"); }
    host::decimal points() const { return sum(u"product_score_all"); }
    std::vector<commission_line> lines() const;
    /// A stored order gets another customer, and so his prices; those that were typed stay. Asks about those that may
    /// have been typed before it was stored, or have changed since.
    void reprice(bool walk_in);
    /// Tells the cashier when a quantity or a price makes no sense, or their amount has no room in the database.
    bool check();

private:
    /// What is typed there next is its quantity.
    void go_to(long line);
    void reckon(long line);
    host::decimal sum(QStringView column) const;

    bool one_line_ = false;
};
