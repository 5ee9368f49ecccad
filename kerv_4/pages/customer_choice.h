#pragma once

#include <functional>

#include "kerv_4/business/member.h"
#include "kerv_4/pages/member_list.h"
#include "kerv_4/pages/member_pane.h"
#include "kerv_4/pages/sheet_page.h"

/// Tells the cashier that a member, or those who were looked for, could not be read.
void tell_unread_member();

/// Whom a page of the desk serves, and the search for members that leads to it. A member of the page, declared after
/// the controls that it works.
class customer_choice {
public:
    static constexpr const char* hint = "请输入手机号/姓名/车牌号/卡号";  ///< what the empty search box shows

    struct controls {
        search_box& box;
        host::command_button& search;
        member_list& found;
        member_pane& pane;
        host::check_box* walk_in = nullptr;
        host::static_text* label = nullptr;  ///< tells whether he is a member
    };
    /// How the pages differ.
    struct manner {
        bool hit_settles = false;      ///< the only member found leaves no way back to a walk-in customer
        bool walk_in_settles = false;  ///< a walk-in customer leaves no way to a member until he is unticked
        /// Whether the page can serve him, 0 = a walk-in customer, once it has read what else it needs; it tells the
        /// cashier why not.
        std::function<bool(const host::decimal& id)> accepts = {};
        /// Nobody is served any more: what belongs to the last one goes.
        std::function<void()> left = {};
        /// Work goes on behind the customer.
        std::function<void()> chosen;
    };
    customer_choice(const controls& on, manner how);

    /// Whom the page serves, as it shows him: nothing as long as that is nobody, `member{}` for a walk-in customer.
    const std::optional<member>& served() const { return served_; }
    /// The same as the server has him now, and so the page shows him from then on; nothing when he could not be read,
    /// or was deleted since he was chosen: then the page serves nobody.
    std::optional<member> read_again();

    /// Serves a member. False when he could not be read, or the page does not accept him: then it serves nobody.
    bool take(const host::decimal& id);
    /// Serves whom a stored order names; 0 = a walk-in customer. False when he could not be read.
    bool restore(const host::decimal& id);
    /// Once something is taken the customer stays the same, and with him the prices.
    void lock();
    /// Nothing is taken any more: somebody else can be chosen.
    void unlock();
    /// Ready for the next customer.
    void clear();
    /// Where he is looked for; null while it can't be somebody else. Text there ends serving whoever was served: the
    /// page shows and serves the same.
    search_box* search_entry() const { return on_.box.enabled() ? &on_.box : nullptr; }
    /// Where work goes on: in the search for him as long as nobody is served, then in this entry.
    host::control* before(host::control& entry) const { return served_ ? &entry : &on_.box; }
    /// The same on a page that begins with this entry: in the search only while several were found and none is chosen.
    host::control* unless_choosing(host::control& entry) const { return on_.found.visible() ? &on_.box : &entry; }
    /// A message that asks for him.
    void ask_for(const QString& message) { refuse(message, on_.box); }

private:
    void serve(std::optional<member> customer);
    void leave();
    void open_ways(bool on);
    /// Who was meant can't be served: nobody is, not even who was before.
    void give_up(const QString& why);
    void search();
    /// The only one found.
    void take_hit(const host::decimal& id);
    void pick();
    void turn_walk_in(bool on);

    controls on_;
    manner how_;
    std::optional<member> served_;
};
