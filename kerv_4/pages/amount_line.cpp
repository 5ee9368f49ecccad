#include "kerv_4/pages/amount_line.h"

#include "host/value/text.h"
#include "host/window/application.h"

bool holds_amount(host::edit& box) {
    if (host::number(box.text()) < 10'000'000)
        return true;
    box.set_text("");
    host::message_box("提示：", "扫描的条码不是金额，请重新输入 ...");
    box.set_focus();
    return false;
}
