#include <QPainter>
#include <QtTest>

#include "host/object/script_error.h"
#include "zu_base/owner_drawn_menu/nvo_supermenu_class.h"
#include "zu_base/start_menu/nvo_startmenu_class.h"

namespace {

struct m_desk : host::menu_item {
    m_desk() { hidden.visible = false; }
    host::menu_item sale{*this, "收银\tCtrl+S"}, hidden{*this, "隐藏"}, line{*this, "-"}, more{*this, "更多"};
    host::menu_item find{more, "查找 "};
};

struct w_desk : host::window {
    w_desk() : window{{.width = 400, .height = 300}} {}
};

/// An item as the engine paints it into a pop-up of this height.
QImage painted(host::menu_painter& engine, const host::menu_item& item, const QRect& box, int state, int height) {
    QImage image{box.width(), height, QImage::Format_RGB32};
    image.fill(Qt::white);
    QPainter painter{&image};
    host::canvas on{painter, image.rect()};
    engine.draw(on, {item, box, state});
    return image;
}

}  // namespace

class test_drawn_menus : public QObject {
    Q_OBJECT

private slots:
    void knows_visible_items_once() {
        nvo_startmenu_class engine;
        m_desk menu;
        engine.of_registermenu(menu);
        engine.of_registermenu(menu);
        QCOMPARE(engine.of_find_byname("收银"), 1);
        QCOMPARE(engine.of_find_byname(" 收银 \tF2"), 1);
        QCOMPARE(engine.of_find_byname("隐藏"), 0);
        QCOMPARE(engine.of_find_byname("查找"), 4);
        QCOMPARE(engine.of_find_byid(4), 4);
        QCOMPARE(engine.of_find_byid(5), 0);
        QVERIFY(!menu.line.enabled);
        QVERIFY(engine.measure(menu.hidden).isEmpty());
        QCOMPARE(engine.measure(menu.sale).height(), 31);
        QCOMPARE(engine.measure(menu.line).height(), 6);
        QCOMPARE(engine.measure(menu.find).height(), 22);
    }

    void takes_colours_and_flags_apart() {
        const struct {
            long colour;
            int r, g, b;
        } colours[] = {{host::rgb(64, 128, 255), 64, 128, 255}, {33554432, 0, 0, 512}, {-1, -1, 0, 0}};
        for (const auto& [colour, red, green, blue] : colours) {
            int r = 0, g = 0, b = 0;
            nvo_startmenu_class::of_color2rgb(colour, r, g, b);
            QVERIFY(r == red && g == green && b == blue);
        }
        const struct {
            long flags, flag;
            bool in;
        } sums[] = {{5, 1, true},  {5, 4, true},   {5, 2, false}, {3, 2, true},
                    {7, 3, false}, {-1, 1, false}, {1, 0, false}};
        for (const auto& [flags, flag, in] : sums) QCOMPARE(nvo_supermenu_class::of_containselement(flags, flag), in);
    }

    void follows_the_menu_of_a_window() {
        w_desk window;
        nvo_supermenu_class engine;
        engine.of_registerwindow(window);
        {
            m_desk menu;
            window.menuid = menu;
            engine.of_registerwindow(window);
            QVERIFY(engine.measure(menu.more).isEmpty());
            QCOMPARE(engine.measure(menu.find).height(), 22);
            host::menu_item late{menu.more, "清空"};
            late.visible = false;
            engine.of_setvisible(late, true);
            QCOMPARE(engine.measure(late).height(), 22);
        }
        QCOMPARE(engine.of_find_byname("查找"), 0);
        nvo_supermenu_class alone;
        m_desk menu;
        QVERIFY_EXCEPTION_THROWN(alone.of_setvisible(menu.hidden, true), host::script_error);
    }

    void tells_items_of_two_engines_apart() {
        nvo_supermenu_class first, second;
        m_desk one, other;
        first.of_registermenu(one);
        second.of_registermenu(other);
        QVERIFY(first.measure(other.sale).isEmpty());
        second.of_registermenu(one);
        QVERIFY(!second.measure(one.sale).isEmpty());
    }

    void keeps_the_first_picture() {
        nvo_supermenu_class engine;
        m_desk menu;
        menu.sale.name = "m_sale";
        engine.of_registermenu(menu);
        const QRect box{0, 0, 200, 22};
        const auto look = [&] { return painted(engine, menu.sale, box, 0, 22); };
        const auto plain = look();
        engine.of_setmenuicon("id", "收银", "print!");
        engine.of_setmenuicon("", "收银", "print");
        engine.of_setmenuicon("", "收银", "pic\\absent_picture.ico");
        QCOMPARE(look(), plain);
        engine.of_setmenuicon("ById", "m_sale", "print!");
        const auto with_picture = look();
        QVERIFY(with_picture != plain);
        engine.of_setmenuicon("", "收银", "pic\\Save.ico");
        QCOMPARE(look(), with_picture);
    }

    void makes_the_corner_of_a_bitmap_transparent() {
        QTemporaryDir folder;
        QImage bitmap{32, 32, QImage::Format_RGB32};
        bitmap.fill(Qt::magenta);
        QPainter{&bitmap}.fillRect(15, 15, 3, 3, qRgb(1, 2, 3));
        const auto file = folder.filePath("mark.BMP");
        QVERIFY(bitmap.save(file));
        nvo_supermenu_class engine;
        engine.menubkstyle = nvo_supermenu_class::style_bkgray;
        m_desk menu;
        menu.sale.toolbarpicture = file;
        engine.of_registermenu(menu);
        const auto image = painted(engine, menu.sale, {0, 0, 200, 22}, 0, 22);
        QCOMPARE(image.pixel(11, 11), qRgb(1, 2, 3));
        // Between the mark and the ground nothing has the colour of the corner.
        for (int x = 3; x < 19; ++x) QVERIFY(qGreen(image.pixel(x, 11)) > qRed(image.pixel(x, 11)));
    }

    void fills_bands() {
        constexpr auto blue = host::rgb(0, 0, 255), red = host::rgb(255, 0, 0);
        nvo_supermenu_class engine;
        engine.color_start = blue;
        engine.color_end = red;
        host::menu_item menu, item{menu, " "};
        engine.of_registermenu(menu);
        const auto at = [&](int style, QSize size, QPoint point) {
            engine.menustyle = style;
            return painted(engine, item, {QPoint{}, size}, 1, size.height()).pixelColor(point).name();
        };
        const auto name = [](int r, int g, int b) { return QColor{r, g, b}.name(); };
        using m = nvo_supermenu_class;
        QCOMPARE(at(m::style_gradient, {101, 22}, {2, 10}), name(8, 0, 247));
        QCOMPARE(at(m::style_gradient, {101, 22}, {86, 10}), name(232, 0, 23));
        QCOMPARE(at(m::style_gradient, {101, 22}, {99, 10}), name(232, 0, 23));
        QCOMPARE(at(m::style_vgradient, {101, 38}, {50, 0}), name(13, 0, 242));
        QCOMPARE(at(m::style_vheadergradient, {101, 45}, {50, 1}), name(25, 0, 230));
        QCOMPARE(at(m::style_vheadergradient, {101, 45}, {50, 44}), name(250, 0, 5));
        QCOMPARE(at(m::style_vedgegradient, {101, 45}, {50, 44}), name(25, 0, 230));
        QCOMPARE(at(m::style_vedgegradient, {101, 45}, {50, 22}), name(250, 0, 5));
    }

    void keeps_texts_readable_on_gradients() {
        nvo_supermenu_class engine;
        engine.menustyle = nvo_supermenu_class::style_vheadergradient;
        m_desk menu;
        engine.of_registermenu(menu);
        const auto lower_half = painted(engine, menu.sale, {0, 0, 200, 22}, 1, 22).copy(0, 12, 199, 10);
        int darkest = 255;
        for (int x = 0; x < lower_half.width(); ++x) darkest = std::min(darkest, qGray(lower_half.pixel(x, 2)));
        QVERIFY(darkest < 100);
    }

    void paints_the_banner_with_the_first_item() {
        nvo_startmenu_class engine;
        m_desk menu;
        engine.of_registermenu(menu);
        const auto first = painted(engine, menu.sale, {0, 0, 200, 31}, 0, 190);
        QCOMPARE(first.pixel(23, 189), qRgb(0, 0, 252));
        QCOMPARE(first.pixel(24, 189), qRgb(255, 255, 255));
        QCOMPARE(painted(engine, menu.more, {0, 37, 200, 31}, 1, 190).pixel(0, 40), qRgb(255, 255, 255));
    }

    void is_pale_where_blue_pictures_lie_on_the_selection() {
        m_desk menu;
        const auto darkest = [&](menu_engine& engine, int x) {
            engine.of_registermenu(menu);
            const auto selected = painted(engine, menu.sale, {0, 0, 200, 31}, 1, 31);
            int grey = 255;
            for (int y = 0; y < selected.height(); ++y) grey = std::min(grey, qGray(selected.pixel(x, y)));
            return grey;
        };
        nvo_supermenu_class super;
        QVERIFY(darkest(super, 5) > 200);
        nvo_startmenu_class start;
        for (; start.menustyle <= nvo_startmenu_class::vedgegradient; ++start.menustyle)
            QVERIFY(darkest(start, 30) > 200);
    }

    void leaves_a_selected_disabled_item_as_it_was() {
        nvo_supermenu_class engine;
        m_desk menu;
        engine.of_registermenu(menu);
        menu.sale.enabled = false;
        QCOMPARE(painted(engine, menu.sale, {0, 0, 200, 22}, 1, 22).pixel(100, 11), qRgb(255, 255, 255));
    }

    void shares_the_width_with_the_keys() {
        const nvo_supermenu_class engine;
        host::menu_item menu, without{menu, "很长很长的菜单项目"};
        QCOMPARE(engine.of_getshortcutkeyrate(menu), 0.0);
        host::menu_item three{menu, "三个字\tF"}, two{menu, "打\t两字"};
        QCOMPARE(engine.of_getshortcutkeyrate(menu), 0.6);
        QVERIFY(engine.of_iswhitespace(" \t\r\n\b"));
        QVERIFY(!engine.of_iswhitespace("") && !engine.of_iswhitespace(" a") && !engine.of_iswhitespace(QChar{160}));
    }
};

QTEST_MAIN(test_drawn_menus)
#include "test_drawn_menus.moc"
