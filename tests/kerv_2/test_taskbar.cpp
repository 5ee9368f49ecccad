/*
 * Tests the bar that shows one button for each open sheet of a frame. Each test starts with a home
 * sheet and two numbered ones, then clicks buttons, closes sheets or moves the bar, and compares
 * the texts and places of the buttons. The last test splits strings of ratios and needs none of
 * these windows.
 */
#include <QtTest>

#include "host/window/controls.h"
#include "kerv_2/login/w_taskbar_frame.h"
#include "kerv_2/login/w_taskbar_sheet.h"
#include "tests/support/user.h"

namespace {

struct frame : w_taskbar_frame {
    frame() : w_taskbar_frame{{}} {}
};

// Each number makes a type of its own, so host::the can find one sheet among several.
template <int number>
struct page : w_taskbar_sheet {
    page() : w_taskbar_sheet{{.width = 1000, .height = 1000}} {
        // Page 1 takes the home title. The bar spares that sheet when sheets are closed.
        open.extend([this] { set_title(number == 1 ? QString{home_title} : QString{"第%1页"}.arg(number)); });
    }
    host::single_line_edit search{*this, {.width = 500, .height = 100, .taborder = 10}};
};

w_taskbar& bar() {
    return *host::the<w_taskbar>();
}

// Places count from 0 and follow the present order of the controls, so a button's place changes
// when one before it goes.
const host::control& button(int place) {
    return *bar().controls().at(place);
}

/// The buttons from left to right; the active one in brackets.
QString buttons() {
    // The active button is known by its bold weight, 700.
    QStringList texts;
    for (const auto* button : bar().controls())
        texts += button->weight() == 700 ? "[" + button->text() + "]" : button->text();
    return texts.join(' ');
}

}  // namespace

class test_taskbar : public QObject {
    Q_OBJECT

private slots:
    void init() {
        host::open<frame>();
        QCoreApplication::processEvents();  // the window system maximizes the frame
        // The order of opening gives the order of the buttons and leaves the third sheet active.
        host::open_sheet<page<1>>();
        host::open_sheet<page<2>>();
        host::open_sheet<page<3>>();
    }
    void cleanup() {
        // Closing the frame has to take the bar with it, once the posted work has run.
        host::close(host::the<frame>());
        host::run_posted();
        QVERIFY(!host::the<w_taskbar>());
    }

    void follows_the_sheets() {
        QCOMPARE(buttons(), "系统导航 第2页 [第3页]");
        user::click(button(1));
        QCOMPARE(buttons(), "系统导航 [第2页] 第3页");
        QCOMPARE(host::the<frame>()->active_sheet().get(), host::the<page<2>>().get());

        // A click on the button of the sheet that is already active must leave the focus and the
        // caret in its field, so that "00" follows "138".
        user::type("138");
        user::click(button(1));
        user::type("00");
        QCOMPARE(host::the<page<2>>()->search.text(), "13800");

        // The button still belongs to its sheet after the title has changed: the double click
        // closes the right one.
        host::the<page<2>>()->set_title("会员充值");
        user::double_click(button(1), 50, 40);
        QVERIFY(!host::the<page<2>>());
        QCOMPARE(buttons(), "系统导航 [第3页]");

        // A number is never given out twice: the new sheet has the fourth button, in the second free place.
        host::open_sheet<page<2>>();
        QCOMPARE(buttons(), "系统导航 第3页 [第2页]");
        user::click(button(1));
        QCOMPARE(buttons(), "系统导航 [第3页] 第2页");
    }

    void spares_the_home_sheet() {
        // Neither a double click nor closing all sheets removes the home sheet. The second call
        // finds nothing else to close.
        user::double_click(button(0), 50, 40);
        QVERIFY(host::the<page<1>>());
        bar().of_closeallsheets();
        QCOMPARE(buttons(), "[系统导航]");
        bar().of_closeallsheets();
        QVERIFY(host::the<page<1>>());
    }

    void places_the_buttons() {
        const auto places = [] {
            QString text;
            for (const auto* button : bar().controls())
                text += QString{"%1,%2 %3x%4; "}
                            .arg(button->x())
                            .arg(button->y())
                            .arg(button->width())
                            .arg(button->height());
            return text;
        };
        // The width is shared out after gaps of 12: (2000 - 4 * 12) / 3 gives 650, and the next
        // button starts at 12 + 650 + 12 = 674.
        bar().set_size(2000, 116);
        QCOMPARE(places(), "12,14 650x88; 674,14 650x88; 1336,14 650x88; ");
        bar().of_setalignment(toolbaralignment::left);
        bar().of_arrangebuttons();
        // Upright, the buttons lie below each other in steps of 102, which is 88 and a gap of 14.
        QCOMPARE(places(), "12,14 215x88; 12,116 215x88; 12,218 215x88; ");

        bar().of_setalignment(toolbaralignment::bottom);
        // A single button doesn't fill the bar but stops at 731. On a bar 500 wide it gets 500 - 2
        // * 12 = 476.
        bar().of_closeallsheets();
        QCOMPARE(places(), "12,14 731x88; ");
        bar().set_size(500, 116);
        QCOMPARE(places(), "12,14 476x88; ");
    }

    void leaves_no_gap_in_the_frame() {
        auto& all = *host::the<frame>();
        // A reference, so the checks after each change of alignment read the new places.
        const auto& sheets = all.mdi_1();
        const int under_navigation = all.uo_navibar.height();
        QCOMPARE(sheets.y(), under_navigation);
        // From top to bottom: navigation, sheets, bar, status. Each begins where the one before
        // ends, so there is neither a gap nor an overlap.
        QCOMPARE(sheets.y() + sheets.height(), bar().y());
        QCOMPARE(bar().y() + bar().height(), all.uo_status.y());
        QCOMPARE(host::the<page<3>>()->height(), sheets.height());

        all.of_settaskbaralignment(toolbaralignment::top);
        QCOMPARE(bar().y(), under_navigation);
        QCOMPARE(sheets.y(), bar().y() + bar().height());
        QCOMPARE(sheets.y() + sheets.height(), all.uo_status.y());

        all.of_settaskbaralignment(toolbaralignment::left);
        QCOMPARE(sheets.x(), bar().width());
        QCOMPARE(sheets.width(), all.width() - w_taskbar::vert_width);
        all.of_settaskbaralignment(toolbaralignment::right);
        QCOMPARE(bar().x(), sheets.width());
        // At the side the bar takes width from the sheets but has the same top and height.
        QCOMPARE((QList{bar().y(), bar().height()}), (QList{sheets.y(), sheets.height()}));
    }

    void splits_ratios() {
        const auto split = [](const char* rate) {
            // The letters show which arguments were left untouched. The call takes the height
            // before the width, while the string has the width first.
            QString x = "x", y = "y", height = "h", width = "w";
            w_taskbar_sheet::of_getrate(rate, x, y, height, width);
            QStringList parts;
            for (const auto& part : {x, y, width, height}) parts += part.isNull() ? "null" : part;
            return parts.join('|');
        };
        QCOMPARE(split("0.1/0.25/0.5/0.75"), "0.1|0.25|0.5|0.75");
        // A part that is empty between two slashes stays empty, but parts missing at the end
        // become null, even after a closing slash.
        QCOMPARE(split("10//30/40"), "10||30|40");
        QCOMPARE(split("10/20/"), "10|20|null|null");
        QCOMPARE(split("  "), "null|null|null|null");
        QCOMPARE(split(""), "x|y|w|h");
    }
};

QTEST_MAIN(test_taskbar)
#include "test_taskbar.moc"
