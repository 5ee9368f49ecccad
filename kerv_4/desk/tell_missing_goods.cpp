/*
 * Words the refusal by whether the goods could not be read or do not exist.
 */
#include "kerv_4/desk/tell_missing_goods.h"

#include "kerv_4/pages/sheet_page.h"

void tell_missing_goods(bool unread, host::control& search) {
    refuse(unread ? "商品信息读取失败，请稍后重试 ..." : "无该产品信息，请添加后再开单操作 ...", search);
}
