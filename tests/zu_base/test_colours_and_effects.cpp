/*
 * Checks the colour arithmetic, the colour mixer and the see-through text by opening small windows
 * and reading back numbers and pixels. The slots that need a window open it with host::open, fetch
 * it with host::the and close it at the end, so that none is left to the next slot.
 */
#include <QtTest>

#include "zu_base/colours_and_effects/f_gradientwindow.h"
#include "zu_base/colours_and_effects/uo_color_selection.h"
#include "zu_base/colours_and_effects/uo_transparent_st.h"

namespace {

struct w_colours : host::window {
    w_colours() : window{{.width = 1200, .height = 800}} {}
    uo_color_selection uo_1{*this, {}};

    // Counts down for controls of the wanted type alone, since && reaches number-- after a
    // successful cast. Counting starts at 0, so part<Control>(1) is the second one; asking for
    // more than there are throws.
    template <class Control>
    Control& part(int number) {
        for (auto* control : uo_1.controls())
            if (auto* found = dynamic_cast<Control*>(control); found && number-- == 0)
                return *found;
        throw std::out_of_range{"part"};
    }
};

struct w_text : host::window {
    w_text() : window{{.width = 1200, .height = 400}} {}
    uo_transparent_st st_1{*this, {.backcolor = host::white}};
    host::static_text st_behind{*this, {.width = 1200, .height = 400, .text = ""}};
};

}  // namespace

class test_colours_and_effects : public QObject {
    Q_OBJECT

private slots:
    void colours_of_a_gradient() {
        using host::rgb;
        QCOMPARE(gradient_colour(rgb(0, 0, 255), rgb(255, 0, 0), 38, 255), rgb(38, 0, 217));
        // Fractions are cut off, not rounded: 200 - 200 * 38 / 300 is 174.67 and gives 174.
        QCOMPARE(gradient_colour(rgb(200, 0, 0), rgb(0, 0, 0), 38, 300), rgb(174, 0, 0));
        QCOMPARE(gradient_colour(rgb(3, 0, 0), rgb(250, 0, 0), 456, 456), rgb(249, 0, 0));
        int r, g, b;
        f_long2rgb(-1, r, g, b);
        QVERIFY(r == -1 && g == 0 && b == 0);
    }

    void a_colour_is_mixed() {
        host::open<w_colours>();
        auto& shown = *host::the<w_colours>();
        int changes = 0;
        shown.uo_1.color_changed.extend([&] { ++changes; });
        // The bits above the three colour bytes fall away, which leaves 166 red, 202 green and 240
        // blue. A colour set by a script raises no color_changed.
        shown.uo_1.uf_set_rgb(16777216 + 15780518);
        QCOMPARE(shown.uo_1.uf_get_rgb(), 15780518);
        QCOMPARE(changes, 0);

        auto& green = shown.part<host::h_scroll_bar>(1);
        auto& entry = shown.part<host::single_line_edit>(1);
        green.pageright();
        QCOMPARE(green.position(), 252);
        // A page took green from 202 to 252; two more steps end at the limit of 255.
        green.lineright();
        green.lineright();
        QCOMPARE(entry.text(), "255");
        QCOMPARE(changes, 3);
        for (const char* refused : {"256", "-1", "12a", ""}) {
            entry.set_text(refused);
            // A refused entry gets its old text back and raises no event, so 007 alone takes
            // changes from 3 to 4.
            entry.modified();
            QCOMPARE(entry.text(), "255");
        }
        entry.set_text("007");
        entry.modified();
        QCOMPARE(shown.uo_1.uf_get_rgb(), host::rgb(166, 7, 240));
        QCOMPARE(changes, 4);
        host::close(shown);
    }

    void a_gradient_fills_its_window() {
        host::open<w_text>();
        auto& shown = *host::the<w_text>();
        f_gradientwindow(shown, "H", 0, host::white, true);
        // The second gradient takes the place of the first: with st_1 and st_behind that makes
        // three controls, not four.
        f_gradientwindow(shown, "H", host::white, 0, true);
        shown.set_size(2400, 800);
        const auto& ground = *shown.controls().back();
        QCOMPARE((QSize{ground.width(), ground.height()}), (QSize{2400, 800}));
        QCOMPARE(shown.controls().size(), 3U);
        host::close(shown);
    }

    void a_text_shows_what_lies_behind_it() {
        host::open<w_text>();
        auto& shown = *host::the<w_text>();
        for (const auto colour : {host::rgb(200, 0, 0), host::rgb(0, 0, 200)}) {
            shown.st_behind.set_backcolor(colour);
            const auto text = shown.widget()->grab(shown.st_1.widget()->geometry()).toImage();
            // The copy has the size and format of the grabbed picture. Filled with the colour
            // behind st_1, it must agree in the corner but not as a whole, because something is
            // drawn on it.
            auto ground = text;
            ground.fill(host::resolve(colour));
            QCOMPARE(text.pixel(0, 0), ground.pixel(0, 0));
            QVERIFY(text != ground);
        }
        host::close(shown);
    }
};

QTEST_MAIN(test_colours_and_effects)
#include "test_colours_and_effects.moc"
