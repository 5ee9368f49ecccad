#include "kerv_4/settlement/holds_number.h"

#include "host/value/text.h"
#include "host/window/application.h"

bool holds_number(host::edit& box) {
    if (!host::ungrouped(box.text().trimmed()).contains(u','))
        return true;
    host::message_box("提示：", "小数请用小数点，不用逗号 ...");
    turn_to(box);
    return false;
}
