/*
 * Shows the ordinary controls, the rarer ones, the drawing calls of a canvas and a menu drawn by a
 * painter. The first two pages consist almost wholly of members with their designs. The other two
 * hand over drawing code that `host` calls back: a function set as the face of a user object, and
 * a page that is itself the menu's painter.
 */
#include "host/drawing/canvas.h"
#include "host/menu/menu.h"
#include "host/window/month_calendar.h"
#include "host/window/scroll_bar.h"
#include "host/window/tab.h"
#include "tests/gallery/gallery.h"

// The plain controls of `host`, to compare with.
namespace {

struct plain_controls : gallery::page {
    using page::page;
    host::command_button cb_1{*this, {.x = 90, .y = 80, .width = 400, .height = 112, .text = "确定", .taborder = 10}};
    host::single_line_edit sle_1{*this,
                                 {.x = 90, .y = 240, .width = 700, .height = 92, .text = "V000002", .taborder = 20}};
    host::check_box cbx_1{*this, {.x = 90, .y = 380, .width = 400, .height = 72, .text = "打印小票", .taborder = 30}};
};
const gallery::entry<plain_controls> e1{"plain", "What the shop's own screens are made of"};

struct rare_controls : gallery::page {
    rare_controls(host::container& parent, const host::design& placed) : page{parent, placed} {
        // The handlers move the bar themselves, by 10 for each click on an arrow: from 0 to 10,
        // then to 20.
        hsb_1.lineright.extend([this] { hsb_1.set_position(hsb_1.position() + 10); });
        hsb_1.lineleft.extend([this] { hsb_1.set_position(hsb_1.position() - 10); });
    }
    host::h_scroll_bar hsb_1{*this, {.x = 90, .y = 80, .width = 900, .height = 64, .taborder = 10}};
    // The mask has room for three digits and the lowest value is 1, so the arrows work between 1
    // and 999.
    host::edit_mask em_copies{*this,
                              {.x = 90, .y = 200, .width = 475, .height = 84, .text = "1", .taborder = 20},
                              {.mask = "###", .spin = true, .lowest = 1}};
    host::edit_mask em_time{*this,
                            {.x = 590, .y = 200, .width = 400, .height = 84, .text = "09:59:30", .taborder = 30},
                            {.mask = "hh:mm:ss", .masktype = host::mask_type::time, .spin = true}};
    host::month_calendar uo_month{*this, {.x = 90, .y = 340, .width = 1221, .height = 740, .taborder = 40}};
    // A class of its own, so that the two tabs below have the same pages and differ in the side on
    // which their labels stand.
    struct pages : host::tab {
        using tab::tab;
        host::tab_page first{*this, {.text = "第一页"}, {.picturename = "Update5!"}};
        host::tab_page second{*this, {.text = "第二页"}};
    };
    pages tab_1{*this, {.x = 1500, .y = 80, .width = 1500, .height = 500}, {.tabposition = host::tab_side::bottom}};
    pages tab_2{*this, {.x = 1500, .y = 640, .width = 1500, .height = 500}, {.tabposition = host::tab_side::right}};
};
const gallery::entry<rare_controls> e4{"rare", "A scroll bar, small arrows, a calendar, tabs on other sides"};

/// Everything that a face can be drawn with.
struct faces : gallery::page {
    faces(host::container& parent, const host::design& placed) : page{parent, placed} {
        // Hands over the drawing to be done whenever the face is painted; draw keeps no state, so
        // it can be repeated at will.
        uo_1.set_face([this](host::canvas& on) { draw(on); });
    }
    host::user_object uo_1{*this, {.x = 90, .y = 80, .width = 2200, .height = 1400}};

private:
    static void draw(host::canvas& on) {
        using c = host::canvas;
        // Comes first, because whatever is drawn later lies on top of it.
        on.fill(on.area(), host::white);
        on.frame(on.area(), host::rgb(10, 36, 106));
        on.box({10, 10, 80, 30}, host::rgb(182, 189, 210), host::rgb(10, 36, 106));
        on.box({100, 10, 80, 30}, host::rgb(182, 189, 210), host::rgb(10, 36, 106), 4);
        on.edge({190, 10, 80, 30}, c::relief::raised);
        on.edge({280, 10, 80, 30}, c::relief::sunken);
        on.gradient({10, 50, 80, 30}, host::rgb(255, 255, 255), host::rgb(47, 111, 222), Qt::Horizontal);
        on.gradient({100, 50, 80, 30}, host::rgb(255, 255, 255), host::rgb(47, 111, 222), Qt::Vertical);
        on.gradient({190, 50, 80, 30}, {host::rgb(255, 0, 0), host::rgb(0, 255, 0), host::rgb(0, 0, 255), 0});
        on.focus_frame({280, 50, 80, 30});
        on.line({10, 90}, {90, 90}, 0);
        on.line({10, 95}, {90, 95}, 0, 3);
        on.line({100, 90}, {180, 110}, 0);
        on.polygon({QPoint{190, 110}, QPoint{230, 90}, QPoint{270, 110}}, host::rgb(255, 216, 136), 0);
        on.picture("Update5!", {280, 90, 16, 16});
        on.picture("Update5!", {310, 90, 16, 16}, false);
        // The same picture in a box twice as wide and high, to show how it is scaled.
        on.picture("Update5!", {340, 86, 32, 32});
        // From here on a pale frame is drawn on the very rectangle that the text is given, so that
        // alignment, wrapping and cutting can be judged against its edges.
        on.frame({10, 120, 100, 40}, host::rgb(200, 200, 200));
        on.text("左上 &A", {10, 120, 100, 40});
        on.frame({120, 120, 100, 40}, host::rgb(200, 200, 200));
        on.text("居中 &B", {120, 120, 100, 40}, c::centre | c::middle | c::one_line);
        on.frame({230, 120, 100, 40}, host::rgb(200, 200, 200));
        // By the usual rule for captions a single & marks the access key, and a doubled one stands
        // for the character itself.
        on.text("右下 &&", {230, 120, 100, 40}, c::right | c::bottom | c::one_line);
        on.frame({10, 170, 100, 40}, host::rgb(200, 200, 200));
        on.text("两行\n文字在这里", {10, 170, 100, 40}, c::centre);
        on.frame({120, 170, 100, 40}, host::rgb(200, 200, 200));
        on.text("这里的文字太长，会自动换行", {120, 170, 100, 40}, c::wrap);
        // Two boxes of height 20, one below the other, fill the height of a single box beside
        // them; they set the ellipsis against the plain cut.
        on.frame({230, 170, 100, 20}, host::rgb(200, 200, 200));
        on.text("这里的文字太长，会被截断", {230, 170, 100, 20}, c::one_line | c::ellipsis);
        on.frame({230, 190, 100, 20}, host::rgb(200, 200, 200));
        on.text("这里的文字太长，会被切掉", {230, 190, 100, 20}, c::one_line);
        // Stays in force for the calls that follow, so it is set only after the framed texts; the
        // two turned ones are blue.
        on.set_textcolor(host::rgb(47, 111, 222));
        // Angles run against the clock: 90 reads upwards from its starting point and 270
        // downwards.
        on.turned_text("向上 90", {340, 210}, 90);
        on.turned_text("向下 270", {380, 130}, 270);
    }
};
const gallery::entry<faces> e2{"canvas", "Everything that a face can be drawn with"};

// The page is its own painter: it passes itself to pop_menu, which then asks measure for the size
// of an item and draw for its looks.
struct drawn_menu : gallery::page, host::menu_painter {
    drawn_menu(host::container& parent, const host::design& placed) : page{parent, placed} {
        // The menu opens 112 below the top of cb_1, which is the button's height, so it hangs from
        // its lower edge. A change of the height has to be made here too.
        cb_1.clicked.extend([this] { host::pop_menu(m_top, cb_1, 0, 112, this); });
    }
    // An item with the text "-" is a separating line, 5 high where the others are 24.
    QSize measure(const host::menu_item& item) override { return item.text == "-" ? QSize{150, 5} : QSize{150, 24}; }
    void draw(host::canvas& on, const host::drawn_item& drawn) override {
        // The item at the top paints the coloured strip for the whole height of the canvas, so the
        // gradient runs through and does not start anew with each item.
        if (drawn.box.top() == 0)
            on.gradient({0, 0, 20, on.area().height()}, host::rgb(47, 111, 222), host::white, Qt::Vertical);
        // Leaves out the 20 of the strip; filling the whole box would wipe out what the top item
        // has drawn there.
        const auto room = drawn.box.adjusted(20, 0, 0, 0);
        on.fill(room, drawn.state == 1 ? host::rgb(182, 189, 210) : host::white);
        if (drawn.item.text == "-")
            return on.line({room.left() + 4, room.top() + 2}, {room.right() - 4, room.top() + 2}, 0);
        on.text(drawn.item.text, room.adjusted(8, 0, 0, 0), host::canvas::one_line | host::canvas::middle);
    }
    struct : host::menu_item {
        // m_sub is given m_more as its parent, which makes it a submenu. Members are built in the
        // order of declaration, so m_more has to stand before it.
        host::menu_item m_new{*this, "新增(&N)"}, m_line{*this, "-"}, m_more{*this, "更多"}, m_sub{m_more, "子菜单"};
    } m_top;
    host::command_button cb_1{*this, {.x = 90, .y = 80, .width = 400, .height = 112, .text = "菜单", .taborder = 10}};
};
const gallery::entry<drawn_menu> e3{"drawn menu", "A menu whose items a painter draws"};

}  // namespace
