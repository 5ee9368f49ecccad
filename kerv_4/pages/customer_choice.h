#pragma once

#include <functional>

#include "kerv_4/business/member.h"
#include "kerv_4/pages/member_list.h"
#include "kerv_4/pages/member_pane.h"
#include "kerv_4/pages/sheet_page.h"

/// Shows that a member, or the result of a search for members, could not be read.
void show_member_read_failed();

/// The customer whom a page serves, and the search for members that leads to him. The page has it as a member, declared
/// after the controls that it uses.
class customer_choice {
public:
    static constexpr const char* hint = "请输入手机号/姓名/车牌号/卡号";  ///< what the empty search box shows

    struct controls {
        search_box& box;
        host::command_button& search;
        member_list& found;
        member_pane& pane;
        host::check_box* walk_in = nullptr;
        host::static_text* label = nullptr;  ///< shows whether the customer is a member
    };
    /// How the pages differ.
    struct manner {
        bool hit_disables_walk_in = false;     ///< when a search finds only one member
        bool walk_in_disables_search = false;  ///< while its box is ticked
        /// Reads what else the page needs of a customer, 0 = a walk-in one. False, with a message, when the page can't
        /// serve him.
        std::function<bool(const host::decimal& id)> accepts = {};
        /// Runs when the customer is deselected: removes what belongs to him.
        std::function<void()> left = {};
        /// Runs when a customer was chosen, and leads to the next entry.
        std::function<void()> chosen;
    };
    customer_choice(const controls& on, manner how);

    /// The customer as the page shows him: nothing while none is chosen, `member{}` for a walk-in customer.
    const std::optional<member>& served() const { return served_; }
    /// Reads the customer again, and shows his balance and points. Nothing, with a message, when that failed, or when
    /// he was deleted since he was chosen: then he is deselected.
    std::optional<member> read_again();

    /// Serves a member. False when he could not be read, or the page does not accept him: then it serves nobody.
    bool take(const host::decimal& id);
    /// Serves the customer of a stored order, 0 = a walk-in one. False when he could not be read.
    bool restore(const host::decimal& id);
    /// Keeps the customer from being changed while the cart holds something: its prices are for him.
    void lock();
    /// Lets another customer be chosen: the cart is empty again.
    void unlock();
    /// Deselects the customer, and empties the search.
    void clear();
    /// The search box; null while another customer can't be chosen. Text that is typed there deselects the customer:
    /// the page would show one and serve another.
    search_box* search_entry() const { return on_.box.enabled() ? &on_.box : nullptr; }
    /// The control in which work goes on: the search box until a customer is chosen, then this entry.
    host::control* before(host::control& entry) const { return served_ ? &entry : &on_.box; }
    /// The same on a page that begins with this entry: the search box only while a list of members is open.
    host::control* unless_choosing(host::control& entry) const { return on_.found.visible() ? &on_.box : &entry; }
    /// Shows a message that asks for a customer, and leads to the search box. When one of the boxes for figures holds
    /// a text that can't be one, that is the customer's card or phone: it is searched for at once.
    void ask_for(const QString& message, std::initializer_list<host::edit*> figures = {});

private:
    void serve(std::optional<member> customer);
    void leave();
    void enable_choice(bool on);
    /// Deselects the customer, then shows `why`.
    void give_up(const QString& why);
    void search();
    /// Takes the only member found.
    void take_hit(const host::decimal& id);
    void pick();
    void turn_walk_in(bool on);

    controls on_;
    manner how_;
    std::optional<member> served_;
};
