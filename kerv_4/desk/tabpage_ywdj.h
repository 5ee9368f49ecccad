#pragma once

#include "kerv_4/desk/document_pane.h"
#include "kerv_4/pages/customer_choice.h"
#include "kerv_4/pages/sheet_page.h"
#include "zu_base/datetime/uo_comctl_datetime.h"

/// The documents of the shop: found by date, member, kind or state, looked at, and printed again.
class tabpage_ywdj : public sheet_page {
public:
    tabpage_ywdj(host::tab& parent, const host::design& placed);

    void clear() override;
    void come_back() override;
    void fit_height(int height) override;
    host::control* next_entry() override { return &sle_djgl_member; }

    // clang-format off
    host::picture          p_8                {*this, {.x = 1335, .y = 52, .width = 105, .height = 80}, {.picturename = "pic\\find.png"}};
    host::command_button   cb_6               {*this, {.x = 3744, .y = 44, .width = 352, .height = 92, .text = "补打小票", .taborder = 70, .textsize = 10}};
    host::static_text      st_gengduo         {*this, {.x = 3205, .y = 64, .width = 457, .height = 52, .text = "更多单据...", .textsize = 10, .backcolor = host::white, .pointer = "HyperLink!"}};
    member_list            dw_djgl_member_find{*this, {.x = 1367, .y = 196, .width = 1614, .height = 1488, .taborder = 50}};
    document_pane          dw_djgl_br2        {*this, {.x = 4352, .y = 192, .width = 1289, .height = 1716, .taborder = 80}};
    uo_comctl_datetime     uo_rq_2            {*this, {.x = 882, .y = 52, .width = 421, .height = 76, .taborder = 20}};
    host::static_text      st_15              {*this, {.x = 709, .y = 64, .width = 169, .height = 52, .text = "至", .textsize = 10, .backcolor = host::white, .alignment = host::align::center}};
    uo_comctl_datetime     uo_rq_1            {*this, {.x = 288, .y = 52, .width = 421, .height = 76, .taborder = 10}};
    host::static_text      st_11              {*this, {.x = 114, .y = 64, .width = 197, .height = 52, .text = "日期：", .textsize = 10, .backcolor = host::white}};
    host::radio_button     rb_1               {*this, {.x = 2761, .y = 52, .width = 384, .height = 76, .text = "全部单据", .taborder = 46, .textsize = 10, .backcolor = host::white}, {.checked = true}};
    host::command_button   cb_5               {*this, {.x = 2368, .y = 44, .width = 247, .height = 92, .text = "搜索", .taborder = 44, .textsize = 10}};
    kdr_u_dw               dw_djgl_br         {*this, {.x = 59, .y = 192, .width = 4288, .height = 1372, .taborder = 60, .border = false}, {.dataobject = "dw_djgl_br1", .hscrollbar = false}};
    search_box             sle_djgl_member    {*this, {.x = 1445, .y = 64, .width = 992, .taborder = 40}, customer_choice::hint};
    page_bar               rr_8               {*this, {.x = 69, .y = 16, .width = 5079, .height = 144}};
    // clang-format on

private:
    /// Makes the list narrower on a small screen, while a document is open beside it.
    void share_width();
    /// The first and the last day, as the pickers show them.
    std::pair<QDate, QDate> days() const;
    void read();
    void list_documents();
    /// Opens the document of a row beside the list, until another row becomes current.
    void show_details(long row);
    void close_details();
    /// Filters the documents. `asked` is the text for the search box, when they are those of a member.
    void show_only(const QString& filter, const QString& asked = "");
    void find_member();
    /// Shows the members that were found, to choose one.
    void choose_member();
    void take_member();
    /// Prints the receipt of the current document, for the employee who made it.
    void print_again();

    QString asked_ = "";
    std::pair<QDate, QDate> listed_;  ///< the days that were read; after midnight `days` returns other ones
};
