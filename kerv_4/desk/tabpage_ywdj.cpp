/*
 * Lists the documents of a span of days, narrows them by kind or member, shows the details of one
 * beside the list and prints its receipt again. The days last read are kept in listed_ and the
 * member text last searched in asked_; comparing them with the controls tells whether to read or
 * search again. Filters go through show_only, which also brings the controls above the list in
 * line. Details belong to the current row, so a new reading or a change of row closes them.
 */
#include "kerv_4/desk/tabpage_ywdj.h"

#include "host/value/text.h"
#include "kerv/globals.h"
#include "kerv_4/business/f_today.h"
#include "kerv_4/desk/m_djgl.h"
#include "kerv_4/settlement/receipt.h"

tabpage_ywdj::tabpage_ywdj(host::tab& parent, const host::design& placed) : sheet_page{parent, placed} {
    dw_djgl_br.constructor.extend([this] { dw_djgl_br.set_transaction(sqlca2); });
    cb_5.clicked.extend([this] { list_documents(); });
    // Behind a day that is typed after midnight, the other one would become the new day.
    uo_rq_1.changed.extend([this] { uo_rq_2.of_setdate(listed_.second); });
    uo_rq_2.changed.extend([this] { uo_rq_1.of_setdate(listed_.first); });
    for (auto* picker : {&uo_rq_1, &uo_rq_2}) {
        // Later: the click that ends the typing of a day may be on a row of the list.
        picker->changed.extend([this] { cb_5.clicked.post(); });
        picker->entered.extend([this] { list_documents(); });
    }
    rb_1.clicked.extend([this] { show_only(""); });
    st_gengduo.clicked.extend([this] {
        m_djgl views{[this](const QString& filter, const QString& name) {
            // show_only puts the general text back on st_gengduo, so the name of the view has to
            // be set after it.
            show_only(filter);
            st_gengduo.set_text(name + "...");
            dw_djgl_br.set_focus();
        }};
        host::pop_menu(views, st_gengduo, 0, st_gengduo.height());
    });
    dw_djgl_br.doubleclicked.extend([this](int, int, long row, const host::dwobject&) {
        // The list may have been read between the two clicks, with its first row as the current one.
        if (row > 0)
            dw_djgl_br.set_row(row);
        show_details(row);
    });
    dw_djgl_br.kdr_dwnprocessenter.extend([this] {
        show_details(dw_djgl_br.row());
        return 1;
    });
    dw_djgl_br.rowfocuschanged.extend([this] { close_details(); });
    cb_6.clicked.extend([this] { print_again(); });

    sle_djgl_member.on_enter([this] { find_member(); });
    // The members found belong to the text before this change.
    sle_djgl_member.ue_editchange.extend([this] { dw_djgl_member_find.hide(); });
    const auto take = [this] {
        take_member();
        return 1;
    };
    dw_djgl_member_find.belong_to(sle_djgl_member);
    dw_djgl_member_find.doubleclicked.extend(take);
    dw_djgl_member_find.kdr_dwnprocessenter.extend(take);
}

void tabpage_ywdj::clear() {
    dw_djgl_member_find.close();
    dw_djgl_br.forget_row();
    dw_djgl_br.set_sort("");
    for (auto* picker : {&uo_rq_1, &uo_rq_2}) picker->of_setdate(host::today());
    // Reading after the pickers are set makes listed_ equal to days(), so show_only just filters
    // and doesn't read a second time.
    read();
    show_only("");
    go_on();
}

void tabpage_ywdj::come_back() {
    read();
}

void tabpage_ywdj::fit_height(int height) {
    dw_djgl_br.set_height(height - 310);
    dw_djgl_br2.set_height(height - 310);
    rr_8.set_width(std::min(width() - 150, room() - 89));
    // The button keeps 40 from the right end of the bar, but never moves beyond 3744.
    cb_6.set_x(std::min(3744, rr_8.x() + rr_8.width() - cb_6.width() - 40));
    share_width();
}

// Details overlap the list's full width when room is short, and the list then gives way. With a
// room of 5000, the list at 50 and details 1500 wide, the details go to 3454 and the list shrinks
// to 3399. With the details hidden it has its full 4288.
void tabpage_ywdj::share_width() {
    constexpr int list_width = 4288, edge = 46;
    const int right = room() - edge;
    dw_djgl_br2.set_x(std::min(dw_djgl_br.x() + list_width + 5, right - dw_djgl_br2.width()));
    const int end = dw_djgl_br2.visible() ? dw_djgl_br2.x() : right;
    dw_djgl_br.set_width(std::min(list_width, end - dw_djgl_br.x() - 5));
}

std::pair<QDate, QDate> tabpage_ywdj::days() const {
    return {uo_rq_1.of_getdate().date(), uo_rq_2.of_getdate().date()};
}

void tabpage_ywdj::read() {
    close_details();
    listed_ = days();
    // The end is the start of the day after the last one, so that the whole last day is covered:
    // the 1st to the 3rd gives the bounds 1st and 4th.
    dw_djgl_br.retrieve(li_company_id, li_store_id, start_of_day(listed_.first),
                        start_of_day(listed_.second.addDays(1)));
}

void tabpage_ywdj::list_documents() {
    read();
    // Text typed but not yet searched takes effect as well. Text equal to asked_ already has its
    // filter.
    if (sle_djgl_member.text() != asked_)
        find_member();
}

void tabpage_ywdj::show_details(long row) {
    // A double click outside the rows, or Enter in an empty list, gives no row.
    if (row < 1)
        return;
    dw_djgl_br2.show_document(dw_djgl_br, row);
    // The widths depend on whether the details are visible, so this comes after showing them.
    share_width();
}

void tabpage_ywdj::close_details() {
    dw_djgl_br2.hide();
    share_width();
}

void tabpage_ywdj::show_only(const QString& filter, const QString& asked) {
    // The filter is set before the branch, so it is in place for a new reading; without one,
    // filter() applies it to the rows already there.
    dw_djgl_br.set_filter(filter);
    if (days() != listed_)
        read();
    else
        dw_djgl_br.filter();
    rb_1.set_checked(filter.isEmpty());
    st_gengduo.set_text("更多单据...");
    // Views by kind pass no member text, which empties the box and ends an earlier search.
    asked_ = asked;
    sle_djgl_member.set_text(asked);
}

void tabpage_ywdj::find_member() {
    const QString text = sle_djgl_member.text();
    auto& found = dw_djgl_member_find;
    found.hide();
    if (text.isEmpty()) {
        // An empty box undoes a member search. Without one, a view by kind that is in force stays.
        if (!asked_.isEmpty())
            show_only("");
        return;
    }
    if (!found.search(text))
        return show_member_read_failed();
    if (found.row_count() == 0) {
        // The text is recorded as asked even though nobody was found, or list_documents would
        // repeat the search each time.
        show_only("member_id < 0", text);
        sle_djgl_member.show_not_found();
    } else if (found.row_count() == 1) {
        take_member();
    } else {
        choose_member();
    }
}

void tabpage_ywdj::choose_member() {
    dw_djgl_member_find.show();
    dw_djgl_member_find.set_focus();
}

void tabpage_ywdj::take_member() {
    auto& found = dw_djgl_member_find;
    const long row = found.chosen_row("会员");
    if (row < 1)
        return;
    // Noted before hiding: the list is visible when the user picked from several members, and
    // hidden when a single hit was taken directly.
    const bool chosen = found.visible();
    found.hide();
    dw_djgl_br.forget_row();
    show_only("member_id = " + found.item_text(row, u"id"), sle_djgl_member.text());
    // The chosen member has no documents: another one of those found may have some.
    if (chosen && dw_djgl_br.row_count() == 0)
        choose_member();
    else
        dw_djgl_br.set_focus();
}

void tabpage_ywdj::print_again() {
    const long row = dw_djgl_br.chosen_row("单据");
    if (row < 1)
        return;
    // The values come from the document's own row, including the job number, where a new exchange
    // prints ls_job_number.
    receipt again{document_kind::of(dw_djgl_br.item_text(row, u"kind")), dw_djgl_br.item_number(row, u"member_id"),
                  dw_djgl_br.item_text(row, u"job_number"), dw_djgl_br.item_number(row, u"id")};
    again.print_again(state_unless_paid(dw_djgl_br, row));
}
