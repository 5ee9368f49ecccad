/*
 * Collects the page choice and the number of copies and writes them as one text into the caller's
 * string. The radio buttons set the mode through choose(), and typed_pages() yields text in range
 * mode alone. Leaving a changed field posts ue_check for an early test, and the OK button runs
 * check() again before it answers. The string is held by reference, so it must outlive the window.
 */
#include "zu_base/print_preview/w_cm_print_setup.h"

#include "host/datawindow/printed_pages.h"
#include "host/value/text.h"
#include "host/window/application.h"

w_cm_print_setup::w_cm_print_setup(QString& answer, int page_count)
    : zub_response{{.width = 1737, .height = 980, .title = "打印选项"}}, page_count_{page_count} {
    rb_all.clicked.extend([this] { choose(all); });
    rb_curr.clicked.extend([this] { choose(current); });
    rb_range.clicked.extend([this] {
        choose(range);
        // Posted: an arrow key gives the focus to the button after this script.
        post([this] { sle_page_range.set_focus(); });
    });
    // Posted: the click that has moved the focus must be over before the focus can return to the box.
    sle_page_range.modified.extend([this] { ue_check.post(); });
    em_copy.losefocus.extend([this] { ue_check.post(); });
    // With the focus on either button the early test is skipped: OK checks for itself, and
    // cancelling must not be held up by a message.
    ue_check.extend([this] {
        if (!uo_1.has_focus() && !uo_2.has_focus())
            check();
    });
    uo_1.clicked.extend([this, &answer] {
        if (!check())
            return;
        QString pages = typed_pages();
        // An empty range means all pages, so the answer becomes "1&0&1" for one copy. Mode current
        // keeps its empty middle part, as in "3&&1".
        if (ii_print_mode != current && pages.isEmpty()) {
            ii_print_mode = all;
            pages = "0";
        }
        answer = QString{"%1&%2&%3"}.arg(ii_print_mode).arg(pages).arg(host::number(em_copy.text()).to_integer());
        host::close(*this);
    });
    uo_2.clicked.extend([this] { host::close(*this); });
    uo_2.cancel = true;
    uo_2.ue_cancel.extend([this] { host::close(*this); });
}

void w_cm_print_setup::choose(modes mode) {
    ii_print_mode = mode;
    sle_page_range.set_enabled(mode == range);
}

/// The hint beside the box shows a full-width comma and dash, so they are accepted too.
QString w_cm_print_setup::typed_pages() const {
    return ii_print_mode == range ? sle_page_range.text().replace(u'，', u',').replace(u'－', u'-') : "";
}

bool w_cm_print_setup::check() {
    const auto text = typed_pages();
    const auto refuse = [this](const QString& why, int start, int length) {
        host::message_box("提示", why);
        sle_page_range.set_focus();
        sle_page_range.select_text(start, length);
        return false;
    };
    // Positions are counted from 1, both in the message and for select_text.
    for (int i = 0; i < text.size(); ++i)
        if (!QStringView{u"0123456789 -,"}.contains(text[i]))
            return refuse(QString{"页码范围中第%1位是非法字符，请修改!!!"}.arg(i + 1), i + 1, 1);
    if (!text.isEmpty() && host::pages_in(text, page_count_).empty())
        return refuse(QString{"页码范围不正确，共有%1页，请修改!!!"}.arg(page_count_), 1,
                      static_cast<int>(text.size()));
    // Accepts whole numbers from 1 to 999; 2.5 differs from its rounded value and is refused.
    if (const auto copies = host::number(em_copy.text()); copies >= 1 && copies < 1000 && copies == copies.round(0))
        return true;
    host::message_box("提示", "打印份数应该是大于或等于1的数值!!!");
    host::turn_to(em_copy);
    return false;
}
