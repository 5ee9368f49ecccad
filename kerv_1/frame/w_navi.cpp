#include "kerv_1/frame/w_navi.h"

#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_1/module_menu/m_module.h"
#include "kerv_1/module_menu/open_page.h"
#include "kerv_4/reminders/f_xiaoxi_tx.h"

/// Seconds until the figures are read: the page has to appear first, since it is frozen while the server counts.
static constexpr double soon = 0.01;
/// The row of the home page in the list of modules.
static constexpr long home_module = 1;

w_navi::w_navi() : w_taskbar_sheet{{.width = 4672, .height = 2516, .backcolor = 134217750}} {
    const auto list = [](uo_datawindow_navigation& items, bool modules) {
        items.ue_itemimport.extend([&items, modules] {
            items.im_menu = std::make_unique<m_module>();
            items.dwf_additem(*items.im_menu, modules);
        });
    };
    list(dw_module, true);
    list(dw_function, false);

    open.extend([this] {
        set_title(home_title);
        for (auto* panel : {&dw_index_01, &dw_index_02, &dw_index_03}) panel->insert_row();
        set_timer(soon);
        // Otherwise the items of all modules would look out from under the home page.
        show_items();
    });
    timer.extend([this] { load(); });
    activate.extend([this] {
        if (dw_index_01.visible())
            set_timer(soon);
    });
    resize.extend([this] { arrange(); });
    cb_find.clicked.extend([this] { choose_first_day(); });
    uo_index_rq.entered.extend([this] { choose_first_day(); });
    dw_index_02.clicked.replace([this](int, int, long, const host::dwobject& dwo) {
        // A tile has several objects, which all end with the reminder's name: t_birthday, r_birthday.
        const auto tiles = reminders();
        const auto clicked = std::ranges::find(tiles, dwo.name.section('_', 1), &reminder::name);
        if (clicked == tiles.end())
            return;
        go_to_tile(clicked - tiles.begin());
        open_reminder(clicked->name);
    });
    dw_index_02.kdr_dwnkey.extend([this](int key, unsigned long) { return choose_tile(key); });
    dw_index_02.getfocus.extend([this] { mark_tile(true); });
    dw_index_02.losefocus.extend([this] { mark_tile(false); });
    dw_module.rowfocuschanged.extend([this] {
        show_items();
        show_home_page(dw_module.row() == home_module);
    });
}

void w_navi::load() {
    // At the start the window system needs a moment to show the frame.
    if (visible() && !on_screen() && ++waited_ < 50)
        return;
    set_timer(0);
    if (!visible())
        return;
    // A new day begins with its own figures.
    if (const QDate today = host::today(); day_ != today)
        day_ = first_day_ = today;
    // The date box may hold a day for which no figures were asked.
    uo_index_rq.of_setdate(first_day_);
    st_index_rq.set_text("正在努力加载中，请稍后...");
    st_index_rq.set_textcolor(host::rgb(255, 99, 71));
    st_index_rq.widget()->repaint();
    find_reminders();
    find_figures();
}

void w_navi::choose_first_day() {
    const QDate first = uo_index_rq.of_getdate().date(), today = host::today();
    if (first > today)
        return void(host::message_box("提示：", "日期不能超出当前日期 ..."));
    if (first.daysTo(today) > 31)
        return void(host::message_box("提示：", "查询日期不能超出一个月 ..."));
    day_ = today;
    first_day_ = first;
    load();
}

void w_navi::find_figures() {
    const QString first = first_day_.toString(Qt::ISODate), today = host::today().toString(Qt::ISODate);
    const auto found = f_index_jrxf(li_company_id, li_store_id, first);
    show_figures(found);
    st_index_rq.set_text(found ? "日期" + first + " 至 " + today + "的营业数据" : "营业数据未能读取，请稍后刷新 ...");
    if (found)
        st_index_rq.set_textcolor(host::rgb(169, 169, 169));
}

void w_navi::show_figures(const std::optional<shop_figures>& found) {
    const auto grouped = [](const host::decimal& number) {
        return host::format(number, number == number.round(0) ? u"###,###,##0" : u"###,###,##0.00");
    };
    const auto figures = found.value_or(shop_figures{});
    for (const auto& [name, text] :
         {std::pair{"t_pay_money", grouped(figures.sales)},
          {"t_xfid", figures.sale_count.to_text() + "笔"},
          {"t_cz_pay_money", grouped(figures.recharges)},
          {"t_czid", figures.recharge_count.to_text() + "笔"},
          {"t_add_member", grouped(figures.new_members)},
          {"t_lj_member", figures.members > 0 ? "累计:" + grouped(figures.members) + "个" : "累计0个"}})
        dw_index_01.set_property(QString{name} + ".text", found ? text : "—");
    if (found)
        show_reminder("appointment", found->appointments.to_text());
}

void w_navi::find_reminders() {
    const auto counts = f_xiaoxi_tx();
    for (const auto& reminder : reminders()) {
        const auto found = counts.find(reminder.name);
        show_reminder(reminder.name, found == counts.end() ? "—" : found->second.to_text());
    }
}

/// Shows the count behind the caption of the reminder's tile.
void w_navi::show_reminder(const QString& name, const QString& count) {
    const QString text = "t_" + name + ".text";
    dw_index_02.set_property(text, dw_index_02.property(text).section("：", 0, 0) + "：   " + count);
}

void w_navi::show_home_page(bool on) {
    if (on)
        dw_module.set_row(home_module);
    for (host::control* part :
         std::initializer_list<host::control*>{&gb_index_01, &gb_index_02, &gb_index_03, &dw_index_01, &dw_index_02,
                                               &dw_index_03, &st_index_rq, &cb_find, &uo_index_rq})
        part->set_visible(on);
    // The home page covers the items: the keyboard must not reach them either.
    dw_function.set_enabled(!on);
    if (on && visible())
        set_timer(soon);
}

void w_navi::go_to_tile(long tile) {
    mark_tile(false);
    tile_ = tile;
    mark_tile(true);
}

void w_navi::mark_tile(bool on) {
    constexpr int solid = 0, none = 5;
    dw_index_02.set_property(QString{"r_"} + reminders()[tile_].name + ".pen.style", on ? solid : none);
}

long w_navi::choose_tile(int key) {
    if (key == host::key_enter) {
        open_reminder(reminders()[tile_].name);
        return 1;
    }
    const int step = key == host::arrow_left    ? -1
                     : key == host::arrow_right ? 1
                     : key == host::arrow_up    ? -tiles_in_a_line
                     : key == host::arrow_down  ? tiles_in_a_line
                                                : 0;
    if (step == 0)
        return 0;
    if (tile_ + step >= 0 && tile_ + step < std::ssize(reminders()))
        go_to_tile(tile_ + step);
    return 1;
}

/// Shows the items of the module in the current row.
void w_navi::show_items() {
    if (dw_module.row() < 1 || dw_function.row_count() + dw_function.filtered_count() == 0)
        return;
    dw_function.forget_row();
    dw_function.set_filter("id= " + dw_module.item_text(dw_module.row(), u"id"));
    dw_function.filter();
}

/// Spreads the objects of a panel, whose layout was drawn for this width and the height of its row, over the size it
/// has now.
static void spread(host::data_window& panel, int width) {
    const auto drawn = host::definition::load(panel.dataobject());
    const int height = drawn->detail.number(u"height");
    const auto stretch = [&](const QStringList& attributes, int now, int then) {
        for (const auto& object : drawn->objects)
            for (const auto& attribute : attributes)
                if (object.find(attribute))
                    panel.set_property(drawn->name_of(object) + "." + attribute, object.number(attribute) * now / then);
    };
    stretch({"x", "width", "x1", "x2"}, panel.width(), width);
    stretch({"y", "height", "y1", "y2"}, panel.height(), height);
    panel.set_property("datawindow.detail.height", panel.height());
}

void w_navi::arrange() {
    dw_module.set_height(height());
    dw_function.set_size(width() - dw_module.width() - 10, dw_module.height());
    centre_items();
    gb_index_01.set_width(dw_function.width() - 1100);
    gb_index_02.set_size(gb_index_01.width(), dw_module.height() - 1200);
    gb_index_03.place(gb_index_01.width() + 700, gb_index_03.y(), dw_function.width() - gb_index_01.width() - 150,
                      gb_index_01.height() + gb_index_02.height() + 20);
    // The panels keep their size where their frames allow it, and else follow them.
    constexpr int drawn_width = 3040, drawn_height = 936;
    const int room = gb_index_01.width(), usual = static_cast<int>(room / 10.0 * 3.1);
    const bool fits = usual - gb_index_01.x() + drawn_width + 60 <= room;
    dw_index_01.set_x(fits ? usual : gb_index_01.x() + std::max(60, (room - drawn_width) / 2));
    dw_index_02.set_x(dw_index_01.x());
    const int left = dw_index_01.x() - gb_index_01.x(), high = gb_index_02.height();
    dw_index_01.set_width(std::clamp(drawn_width, room - 2 * left, room - left - 60));
    dw_index_02.set_size(dw_index_01.width(), std::clamp(drawn_height, high - 380, high - 200));
    dw_index_03.place(gb_index_03.x() + 15, dw_index_03.y(), gb_index_03.width() - 30, gb_index_03.height() - 60);
    spread(dw_index_01, drawn_width);
    spread(dw_index_02, drawn_width);
    spread(dw_index_03, 920);
}

void w_navi::centre_items() {
    // Where they stand in the smallest window, and how far their texts reach.
    constexpr int narrow = 4786, low = 2412, left = 718, right = 3114;
    const int width = dw_function.width(), height = dw_function.height();
    const int shift = std::max(0, std::min(width - narrow, (width - left - right) / 2));
    for (const auto& [name, x] : {std::pair{"mark_1", left - 28},
                                  {"bmp_1", left},
                                  {"name_1", 1015},
                                  {"note_1", 1015},
                                  {"mark_2", 2198},
                                  {"bmp_2", 2226},
                                  {"name_2", 2514},
                                  {"note_2", 2514}})
        dw_function.set_property(QString{name} + ".x", x + shift);
    dw_function.set_property("header.height", 364 + std::max(0, height - low) / 3);
}
