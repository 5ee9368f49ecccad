/*
 * Builds a receipt from a layout and prints it. The constructor sets the titles and reads the
 * data; `whole_` records whether the reads worked, and both print methods refuse a receipt that
 * isn't whole. Nothing is read again later, so another try needs a new `receipt`.
 */
#include "kerv_4/settlement/receipt.h"

#include "host/datawindow/data_window.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_4/business/payment.h"

receipt::receipt(const document_kind& kind, const host::decimal& member_id, const QString& job_number,
                 const host::decimal& document_id) {
    dberror.extend([](auto&&...) { return 1; });  // `print` shows the message
    set_dataobject(member_id > 0 ? kind.receipt : kind.walk_in);
    set_property("t_title1.text", kind.titles.header1);
    set_property("t_title2.text", kind.titles.header2);
    set_property("t_footer1.text", kind.titles.footer1);
    set_property("t_footer2.text", kind.titles.footer2);
    set_property("t_employee_id.text", job_number);
    const auto read = [&](data_store& part) {
        // Parts differ: only those with a `pay_id` column are given the codes.
        if (part.layout().column_number(u"pay_id") > 0)
            part.set_property("pay_id.values", method_codes());
        part.set_transaction(sqlca2);
        // No rows is still a good read. A negative result is a failure, after which the `&&` skips
        // the remaining reads.
        whole_ = whole_ && part.retrieve(li_company_id, document_id) >= 0;
    };
    // A layout without a select of its own only frames the nested reports, so there is nothing to
    // retrieve for it.
    if (this->layout().table.find(u"select"))
        read(*this);
    for (const auto* name : {u"dw_1", u"dw_2", u"dw_3"})
        if (auto* report = child(name))
            read(*report);
}

// A doubtful print may have come out, so its text doesn't claim that nothing was printed.
static QString problem_text(const host::print_result& printed) {
    return (printed.doubtful ? "小票" : "小票没有打印：") + printed.problem;
}

void receipt::print() {
    if (!whole_)
        host::message_box("提示", "小票资料读取失败，请到【单据管理】重新打印 ...");
    else if (const auto printed = host::print(*this); !printed.problem.isEmpty())
        host::message_box("提示", "单据已保存，" + problem_text(printed) +
                                      (printed.doubtful ? "。如果小票没有出来，可到【单据管理】重新打印 ..."
                                                        : "。以后可到【单据管理】重新打印 ..."));
}

void receipt::print_again(const QString& state) {
    if (!state.isEmpty())
        set_property("t_title1.text", "【" + state + "】" + QChar::LineSeparator + property("t_title1.text"));
    if (!whole_)
        host::message_box("提示", "小票资料读取失败，请稍后重试 ...");
    else if (const auto printed = host::print(*this); !printed.problem.isEmpty())
        host::message_box("提示", problem_text(printed) + " ...");
}
