#include "kerv_4/desk/tell_missing_goods.h"

#include "host/window/application.h"

void tell_missing_goods(bool unread) {
    host::message_box("提示：", unread ? "商品信息读取失败，请稍后重试 ..." : "无该产品信息，请添加后再开单操作 ...");
}
