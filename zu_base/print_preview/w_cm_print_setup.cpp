#include "zu_base/print_preview/w_cm_print_setup.h"

#include "host/value/text.h"
#include "host/window/application.h"

w_cm_print_setup::w_cm_print_setup(QString& answer) : zub_response{{.width = 1737, .height = 980}} {
    rb_all.clicked.extend([this] { choose(all); });
    rb_curr.clicked.extend([this] { choose(current); });
    rb_range.clicked.extend([this] {
        choose(range);
        sle_page_range.set_focus();
    });
    sle_page_range.modified.extend([this] { check_range(); });
    em_copy.losefocus.extend([this] {
        if (host::number(em_copy.text()) >= 1)
            return;
        host::message_box("提示", "打印份数应该是大于或等于1的数值!!!");
        em_copy.set_focus();
    });
    uo_1.clicked.extend([this, &answer] {
        QString pages = ii_print_mode == range ? sle_page_range.text() : "";
        if (ii_print_mode != current && pages.isEmpty()) {
            ii_print_mode = all;
            pages = "0";
        }
        answer = QString{"%1&%2&%3"}.arg(ii_print_mode).arg(pages).arg(host::number(em_copy.text()).to_integer());
        host::close(*this);
    });
    uo_2.clicked.extend([this] { host::close(*this); });
}

void w_cm_print_setup::choose(modes mode) {
    ii_print_mode = mode;
    sle_page_range.set_enabled(mode == range);
}

void w_cm_print_setup::check_range() {
    const auto text = sle_page_range.text();
    for (int i = 0; i < text.size(); ++i) {
        if (QStringView{u"0123456789 -,"}.contains(text[i]))
            continue;
        host::message_box("提示", QString{"页码范围中第%1位是非法字符，请修改!!!"}.arg(i + 1));
        sle_page_range.set_focus();
        sle_page_range.select_text(i + 1, 1);
        return;
    }
}
