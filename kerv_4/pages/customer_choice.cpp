/*
 * Finds the customer whom a page serves and remembers him in served_. A search with one hit goes
 * straight to take, several hits open the list, and pick takes the row chosen there. take reads
 * the member, lets the page accept or reject him, and only then serves him and runs the page's
 * chosen hook. A walk-in customer needs no search and is served as member{}. Every way back to
 * nobody runs through leave.
 */
#include "kerv_4/pages/customer_choice.h"

#include <algorithm>

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/settlement/read_number.h"

using host::decimal;

static constexpr const char* member_read_failed = "会员资料读取失败，请稍后重试 ...";

void show_member_read_failed() {
    host::message_box("提示：", member_read_failed);
}

customer_choice::customer_choice(const controls& on, manner how) : on_{on}, how_{std::move(how)} {
    on_.box.on_enter([this] { on_.search.clicked(); });
    on_.search.clicked.extend([this] { search(); });
    on_.found.belong_to(on_.box);
    on_.box.ue_editchange.extend([this] {
        // The text asks for another member than those found, or the one who is served.
        on_.found.hide();
        if (served_ && !on_.box.text().isEmpty())
            leave();
    });
    const auto choose = [this] {
        pick();
        return 1;
    };
    on_.found.doubleclicked.extend(choose);
    on_.found.kdr_dwnprocessenter.extend(choose);
    if (on_.walk_in)
        on_.walk_in->clicked.extend([this] { turn_walk_in(on_.walk_in->checked()); });
}

void customer_choice::serve(std::optional<member> customer) {
    served_ = std::move(customer);
    if (on_.label)
        on_.label->set_text(!served_ ? "..." : served_->walk_in() ? "散客模式" : "会员模式");
}

// Also runs when nobody was served, from clear and turn_walk_in for instance, so the left hook
// must cope with having nothing to remove.
void customer_choice::leave() {
    if (on_.walk_in)
        on_.walk_in->set_checked(false);
    on_.pane.reset();
    serve({});
    if (how_.left)
        how_.left();
}

// The search box is enabled before ask_for, which leads the focus there.
void customer_choice::give_up(const QString& why) {
    on_.found.close();
    leave();
    enable_choice(true);
    ask_for(why);
}

std::optional<member> customer_choice::read_again() {
    if (!served_ || served_->walk_in())
        return served_;
    const auto now = f_member(served_->id);
    // Compares with the state at the time he was chosen: 0 then and 1 now gives him up, but a
    // customer of a stored order who was deleted already, 1 and 1, is still served.
    if (now && now->deleted > served_->deleted) {
        give_up("该会员已在别处删除，请重新选择 ...");
        return {};
    }
    if (now) {
        on_.pane.show_figures(*now);
        served_ = now;
    } else {
        // served_ keeps the earlier figures here; only the empty result tells the caller that they
        // are not fresh.
        show_member_read_failed();
    }
    return now;
}

void customer_choice::ask_for(const QString& message, std::initializer_list<host::edit*> figures) {
    // Finds the first box whose number is too large for a figure or whose text has a letter, such
    // as "A12". Its text moves to the search box, and the figure is emptied.
    const auto early = std::ranges::find_if(figures, [](const host::edit* box) {
        return host::number(box->text()) >= unusual::amount ||
               std::ranges::any_of(box->text(), [](QChar c) { return c.isLetter(); });
    });
    if (early == figures.end())
        return refuse(message, on_.box);
    on_.box.set_text((*early)->text());
    (*early)->set_text("");
    search();
}

void customer_choice::search() {
    // The box must lie directly on a sheet_page: the cast to a reference throws otherwise.
    if (!on_.box.enabled())
        return void(host::message_box("提示", dynamic_cast<sheet_page&>(on_.box.parent()).way_to_next_customer()));
    const QString text = on_.box.text();
    if (text.isEmpty())
        on_.found.close();
    else if (!on_.found.search(text))
        return give_up(member_read_failed);
    else if (on_.found.row_count() == 1)
        return take_hit(on_.found.item_number(1, u"id"));
    // An empty text has closed the list, so there are no rows, and the focus returns to the box
    // without the tip that nothing was found.
    on_.found.set_visible(on_.found.row_count() > 0);
    turn_to(on_.found.visible() ? static_cast<host::control&>(on_.found) : on_.box);
    if (!on_.found.visible() && !text.isEmpty())
        on_.box.show_not_found();
}

void customer_choice::take_hit(const decimal& id) {
    if (take(id) && on_.walk_in && how_.hit_disables_walk_in)
        on_.walk_in->set_enabled(false);
}

// A member picked from the list disables the walk-in box on every page that has one;
// hit_disables_walk_in matters for single hits alone.
void customer_choice::pick() {
    const long row = on_.found.chosen_row("会员");
    if (on_.found.row_count() == 0)
        on_.pane.hide();
    else if (row > 0 && take(on_.found.item_number(row, u"id")) && on_.walk_in)
        on_.walk_in->set_enabled(false);
}

bool customer_choice::take(const decimal& id) {
    const auto found = on_.pane.read(id);
    if (!found) {
        give_up(member_read_failed);
        return false;
    }
    // The pane holds the member already, though still unshown, so a refusal has to go through
    // leave to empty it.
    if (how_.accepts && !how_.accepts(id)) {
        leave();
        turn_to(on_.box);
        return false;
    }
    on_.pane.show();
    on_.found.close();
    on_.box.set_text("");
    on_.box.set_enabled(false);
    if (on_.walk_in)
        on_.walk_in->set_checked(false);
    // served_ is set before chosen runs, so that the hook finds the new customer. chosen is called
    // untested, and each page must supply it.
    serve(found);
    how_.chosen();
    return true;
}

void customer_choice::turn_walk_in(bool on) {
    on_.found.close();
    on_.box.set_text("");
    // leave unticks the walk-in box too, which is why it is ticked again below once the page has
    // accepted id 0.
    leave();
    const bool accepted = on && (!how_.accepts || how_.accepts(0));
    on_.box.set_enabled(!accepted || !how_.walk_in_disables_search);
    if (!accepted)
        return turn_to(on_.box);
    on_.walk_in->set_checked(true);
    serve(member{});
    how_.chosen();
}

// Runs neither accepts nor chosen, so the page has to bring back the rest of the order itself.
// When the reading fails, served_ stays as it was.
bool customer_choice::restore(const decimal& id) {
    const auto customer = id == 0 ? member{} : on_.pane.read(id);
    if (!customer)
        return false;
    if (on_.walk_in)
        on_.walk_in->set_checked(customer->walk_in());
    if (!customer->walk_in())
        on_.pane.show();
    serve(customer);
    return true;
}

void customer_choice::enable_choice(bool on) {
    on_.box.set_enabled(on);
    if (on_.walk_in)
        on_.walk_in->set_enabled(on);
}

void customer_choice::lock() {
    enable_choice(false);
    on_.found.hide();
}

void customer_choice::unlock() {
    enable_choice(true);
}

void customer_choice::clear() {
    enable_choice(true);
    on_.found.close();
    on_.box.set_text("");
    leave();
}
