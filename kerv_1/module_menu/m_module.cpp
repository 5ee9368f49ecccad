/*
 * Builds the tree of modules and their items. For each module, add_module() has make() create the
 * module itself and then the entries beneath it, all of them held in items_. An entry's action is
 * called with its own menu item, so that the page it opens can take the picture from the tag. Once
 * all modules exist, the constructor connects the modules themselves to the switch between home
 * page and item list, going by their position.
 */
#include "kerv_1/module_menu/m_module.h"

#include "kerv_1/module_menu/open_page.h"
#include "kerv_4/desk/w_index_syqt.h"
#include "kerv_4/members/w_index_member.h"
#include "kerv_4/reminders/f_w_visible.h"

using desk = w_index_syqt::pages;
using member_centre = w_index_member::pages;

// The two overloads pick the sheet from the class that the page pointer belongs to, so a table
// entry names only the page. For example, &desk::tabpage_jfdf leads to w_index_syqt and
// &member_centre::tabpage_jf to w_index_member.
template <class Page>
static auto on(Page desk::* page) {
    return [page](const host::menu_item& item) { open_on_page<w_index_syqt>(item, page); };
}
template <class Page>
static auto on(Page member_centre::* page) {
    return [page](const host::menu_item& item) { open_on_page<w_index_member>(item, page); };
}

// The names are keys: the rights window stores them as item_name and finds an operator's ticks
// again by them, so a changed name loses its stored rights. The order matters too, because the
// first and the last module are treated apart below.
m_module::m_module() {
    add_module("m_55", "系统首页", true, {{"m_56", "首页"}});
    add_module("m_0", "收银前台", true,
               {{"m_10", "收银记账", "pic\\10.png", "登记散客/会员的消费单据", on(&desk::tabpage_syjz)},
                {"m_1", "次卡扣减", "pic\\1.png", "服务/项目次卡的扣减", on(&desk::tabpage_ckkj)},
                {"m_57", "快速收银", "pic\\57.png", "无需产品，直接收银操作", on(&desk::tabpage_kssy)},
                {"m_2", "会员充值", "pic\\2.png", "登记会员储值情况", on(&desk::tabpage_hycz)},
                {"m_3", "预约管理", "pic\\3.png", "查看微信顾客预约情况", {}, false},
                {"m_4", "单据管理", "pic\\4.png", "查询与顾客相关的所有单据", on(&desk::tabpage_ywdj)},
                {"m_58", "挂单列表", "pic\\58.png", "已开单未付款的单据在此暂存", on(&desk::tabpage_gdlb)}});
    // The exchange of points, m_310, is listed among the member items but opens a page of the desk
    // sheet.
    add_module(
        "m_5", "会员管理", true,
        {{"m_6", "会员列表", "pic\\6.png", "登记会员资料及会员管理", on(&member_centre::tabpage_member)},
         {"m_59", "跟进记录", "pic\\59.png", "会员跟进登记", on(&member_centre::tabpage_gj)},
         {"m_8", "积分管理", "pic\\8.png", "添加与减少积分", on(&member_centre::tabpage_jf)},
         {"m_310", "积分兑换", "pic\\310.png", "在此积分可以兑换商品/项目", on(&desk::tabpage_jfdf)},
         {"m_7", "微信会员", "pic\\7.png", "微信电子会员卡,微信消息推送", on(&member_centre::tabpage_vx), false}});
    // Hidden modules are built like the others, because the rights window walks the whole tree and
    // lists them too.
    add_module("m_9", "商品管理", false, {{"m_11", "商品列表"}, {"m_12", "商品分类"}});
    add_module("m_13", "库存管理", false,
               {{"m_14", "进货入库"},
                {"m_15", "商品出库"},
                {"m_16", "库存盘点"},
                {"m_17", "商品调拨"},
                {"m_21", "库存查询"},
                {"m_22", "库存单据"}});
    add_module("m_23", "日常收支", false, {{"m_24", "收支入账"}, {"m_27", "收支设置"}});
    add_module("m_28", "营业报表", false,
               {{"m_31", "财务统计"},
                {"m_32", "利润统计"},
                {"m_33", "会员统计"},
                {"m_34", "客流统计"},
                {"m_35", "计次统计"},
                {"m_36", "销售统计"},
                {"m_37", "商品统计"},
                {"m_39", "卡项统计"}});
    add_module("m_29", "员工报表", false,
               {{"m_38", "员工提成明细"},
                {"m_40", "员工提成汇总"},
                {"m_41", "员工业绩汇总"},
                {"m_42", "项目提成汇总"},
                {"m_43", "员工薪资统计"}});
    add_module("m_30", "营销拓客", false,
               {{"m_44", "电子优惠券"},
                {"m_45", "优惠券设置"},
                {"m_46", "优惠券统计"},
                {"m_47", "微信会员卡"},
                {"m_48", "微信通知"},
                {"m_49", "群发短信"},
                {"m_50", "短信模板"}});
    // The three items with a function check the right before they open anything, and they look it
    // up by the item's text. Changing one of these texts therefore changes which right is asked
    // for.
    add_module("m_18", "系统设置", false,
               {{"m_19", "员工管理", "pic\\Training.bmp",
                 "操作用户添加、删除、（注意：新增用户后要对此用户进行授权后才可以使用此帐号！）...", open_users},
                {"m_25", "密码更改", "pic\\PWD.bmp", "用户密码更改 ...", open_password},
                {"m_20", "角色权限", "pic\\Users.bmp",
                 "用户权限设置、更改。新增的操作用户必须设置操作权限才可以登陆使用 ...", open_rights},
                {"m_26", "报表权限"},
                {"m_51", "提成设置"},
                {"m_52", "参数设置"},
                {"m_53", "打印机设置"},
                {"m_54", "当面付设置"}});
    // This takes the module added last, here m_18. A module added after it would receive these
    // texts in its place.
    auto& system = item(item_count());
    system.tag = system.microhelp = "系统管理";

    // Every module but the first shows its items where the home page was.
    item(1).clicked.extend(f_w_visible);
    // Positions count from 1, so the loop starts at 2 to leave out the home module, which got the
    // opposite handler above.
    for (int i = 2; i <= item_count(); ++i) item(i).clicked.extend(f_w_false);
}

void m_module::add_module(const char* name, const char* text, bool visible, std::initializer_list<entry> items) {
    auto& module = make(*this, {.name = name, .text = text, .visible = visible});
    for (const auto& values : items) make(module, values);
}

// The handler keeps a reference to the new item. That holds because items_ is a deque, where
// adding at the end leaves references to earlier elements valid; a vector could move them.
host::menu_item& m_module::make(menu_item& in, const entry& values) {
    auto& made = items_.emplace_back(in, values.text);
    made.name = values.name;
    made.tag = values.tag;
    made.microhelp = values.microhelp;
    made.visible = values.visible;
    // An entry without an action holds an empty std::function, and calling that would throw, so
    // nothing is connected for it.
    if (values.clicked)
        made.clicked.extend([&made, clicked = values.clicked] { clicked(made); });
    return made;
}
