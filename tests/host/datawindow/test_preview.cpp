/*
 * Drives a real data_window inside an open window through its print preview: paging, zoom, scroll
 * bars, choice of printer and speed. init opens the window and fills 200 rows before each
 * function, and cleanup closes it afterwards, so settings made on the window don't reach the next
 * function. Printers are replaced through set_printers, which holds for the whole process and is
 * therefore reset by the functions that use it. State is read back mostly through describe, as a
 * program would do it.
 */
#include <QScrollBar>
#include <QtTest>

#include "host/datawindow/data_window.h"
#include "host/datawindow/page_view.h"
#include "host/window/window.h"
#include "tests/support/user.h"

using host::data_window, host::printer, host::set_printers;

namespace {

// The second column has a tabsequence and so takes typed text. It spans x from 300 to 900, which
// is why the tests click at 500.
const char* list = R"dw(datawindow() header(height=80) detail(height=80) footer(height=80)
    table(column=(type=long name=id) column=(type=char(40) name=name))
    text(band=header name=name_t text="姓名" x=300 width=600 height=70)
    column(id=1 x=0 width=250 height=70) column(id=2 x=300 width=600 height=70 tabsequence=10)
    compute(band=footer name=pages expression="string(page()) + '/' + string(pagecount())" width=400 height=70))dw";

struct w_preview : host::window {
    w_preview() : window{{.width = 4000, .height = 2500}} {}
    // Constructed with its window, which it belongs to. Its members can be reached just as long as
    // w_preview is open.
    data_window dw{*this, {.width = 3800, .height = 2300, .taborder = 10}};
};

}  // namespace

class test_preview : public QObject {
    Q_OBJECT

private slots:
    void init() {
        host::open<w_preview>();
        QCOMPARE(dw().create(list), 1);
        for (int row = 1; row <= 200; ++row) {
            dw().insert_row();
            dw().set_items(row, {{u"id", row}, {u"name", "会员" + QString::number(row)}});
        }
    }
    void cleanup() { host::close(host::the<w_preview>()); }

    void shows_pages_and_finds_its_way() {
        // Gives the page of the first visible row and the number of pages, separated by a line
        // break, such as "2\n5".
        const auto pages = [this] {
            return dw().describe("evaluate('page()'," + dw().property("datawindow.firstrowonpage") +
                                 ") evaluate('pagecount()',1)");
        };
        // Outside the preview the list counts as a single page, whatever its length.
        QCOMPARE(pages(), "1\n1");
        QCOMPARE(dw().modify("datawindow.print.preview=yes datawindow.print.preview.rulers=yes"), "");
        QCOMPARE(pages(), "1\n5");
        dw().scroll_page(true);
        QCOMPARE(pages(), "2\n5");
        // There are 200 rows, so 201 is past the end and leads to the last page. Paging on from
        // there stays on it, and row 0 goes back to the first page.
        dw().scroll_to_row(201);
        QCOMPARE(pages(), "5\n5");
        dw().scroll_page(true);
        QCOMPARE(pages(), "5\n5");
        dw().scroll_to_row(0);
        QCOMPARE(pages(), "1\n5");
        QCOMPARE(
            dw().describe("datawindow.print.preview datawindow.print.preview.rulers datawindow.print.preview.zoom"),
            "yes\nyes\n100");

        // In a preview no cell is edited, and a click hits none.
        QString hit;
        dw().clicked.extend(
            [&](int, int, long row, const host::dwobject& object) { hit = QString::number(row) + object.name; });
        user::click(dw(), 500, 500);
        user::type("x");
        // The click is still reported, but with row 0 and the datawindow itself as the object.
        QCOMPARE(hit, "0datawindow");
        QCOMPARE(dw().item_text(1, u"name"), "会员1");

        dw().modify("datawindow.print.preview=no");
        QCOMPARE(pages(), "1\n1");
        // Past the header's height of 80 and within the first row, so the same typing now reaches
        // an editor.
        user::click(dw(), 500, 120);
        user::type("x");
        QCOMPARE(dw().edit_text(), "x");
    }

    void keeps_its_place_when_the_zoom_changes() {
        dw().modify("datawindow.print.preview=yes datawindow.print.preview.zoom=200");
        long scrolled_to = -1;
        dw().scrollvertical.extend([&](long to) { scrolled_to = to; });
        // The position read back can differ slightly from the one asked for: 292 becomes 293. What
        // matters is that the following zoom, from 200 to 400, leaves it there.
        dw().modify("datawindow.verticalscrollposition = \"2000\" datawindow.horizontalscrollposition =\"292\"");
        QCOMPARE(scrolled_to, 2000);
        const auto place = [this] {
            return dw().describe("datawindow.horizontalscrollposition datawindow.verticalscrollposition");
        };
        QCOMPARE(place(), "293\n2000");
        dw().modify("datawindow.print.preview.zoom=400");
        QCOMPARE(place(), "293\n2000");
        // A position below zero is held at 0. The check leaves out the horizontal position.
        dw().modify("datawindow.verticalscrollposition=-50 datawindow.horizontalscrollposition=99999999");
        QCOMPARE(place().section('\n', 1), "0");
    }

    void has_scroll_bars_where_the_page_is_larger() {
        dw().modify("datawindow.print.preview=yes datawindow.print.preview.zoom=30");
        const auto* bar = dw().widget()->findChild<QAbstractScrollArea*>()->horizontalScrollBar();
        // grab() paints the widget, and with that brings its layout up to date before the scroll
        // bar is looked at.
        dw().widget()->grab();
        QVERIFY(!bar->isVisible());
        dw().modify("datawindow.print.preview.zoom=400");
        // The bar may appear or vanish only once events have been handled, so the check waits for
        // it.
        QTRY_VERIFY(bar->isVisible());
        dw().modify("datawindow.print.preview.zoom=30");
        QTRY_VERIFY(!bar->isVisible());
    }

    /// A print server may take seconds to answer.
    void asks_for_the_paper_only_when_it_opens() {
        int asked = 0;
        // Counts how often the list of printers is fetched. The function refers to a local counter
        // and has to be replaced before this one returns.
        set_printers([&] {
            ++asked;
            return std::vector<printer>{};
        });
        dw().modify("datawindow.print.preview=yes");
        const int before = asked;
        // Without this the comparison below would also hold if the preview didn't ask at all.
        QVERIFY(before > 0);
        // Moving to a near row and to the last one, and painting after each, must get by with the
        // paper that is already known.
        for (const int row : {5, 200}) {
            dw().set_row(row);
            dw().widget()->grab();
        }
        QCOMPARE(asked, before);
        set_printers({});
    }

    void follows_its_printer() {
        const QTemporaryDir preferences;
        const auto before = qgetenv("XDG_CONFIG_HOME");
        // Keeps the preferences in a temporary directory while the test runs; the earlier value is
        // put back at the end.
        qputenv("XDG_CONFIG_HOME", preferences.path().toLocal8Bit());
        // A small card with its own size, so the same rows need more pages than on the other
        // printers.
        const host::printer_settings card{.paper = host::printer_settings::own_size, .width = 1480, .length = 1000};
        set_printers([&] { return std::vector<printer>{{}, {.name = "Cards", .settings = card}, {.name = "Office"}}; });
        // Paints first, so that the number of pages belongs to the current printer.
        const auto count = [this] {
            dw().widget()->grab();
            return dw().describe("evaluate('pagecount()',1)").toInt();
        };
        dw().modify("datawindow.print.preview=yes");
        const int large = count();
        dw().set_property("datawindow.printer", "Cards");
        const int small = count();
        QVERIFY(small > large);
        // An empty name means that the window has no printer of its own and follows the default.
        // That is why the next call, which changes the default, changes its pages too.
        dw().set_property("datawindow.printer", "");
        QCOMPARE(count(), large);
        host::set_default_printer("Cards");
        QCOMPARE(count(), small);
        // Empty settings replace those of the card, and the number of pages is the first one
        // again.
        QVERIFY(host::change_printer("Cards", {}));
        QCOMPARE(count(), large);

        // A printer that was chosen in another window is used as soon as this window is activated.
        QCoreApplication::processEvents();
        // The scroll event serves as the sign that the pages were laid out again. Events already
        // waiting were handled above, before the handler was added, so they can't set it.
        bool scrolled = false;
        dw().scrollvertical.extend([&] { scrolled = true; });
        host::set_default_printer("Office");
        // The activation is sent by hand, so the test doesn't depend on a window manager giving
        // the focus.
        QEvent back{QEvent::WindowActivate};
        QCoreApplication::sendEvent(dw().widget()->window(), &back);
        QTRY_VERIFY(scrolled);
        set_printers({});
        qputenv("XDG_CONFIG_HOME", before);
    }

    void goes_through_long_lists_at_once() {
        for (int row = 201; row <= 100'000; ++row) dw().insert_row();
        QElapsedTimer time;
        time.start();
        dw().modify("datawindow.print.preview=yes");
        dw().widget()->grab();
        // restart() returns the time so far and begins again from zero, so the three steps are
        // timed separately.
        const auto first = time.restart();
        for (const int zoom : {10, 33, 100, 800}) {
            dw().set_property("datawindow.print.preview.zoom", zoom);
            dw().widget()->grab();
        }
        const auto zooms = time.restart();
        dw().scroll_to_row(99'000);
        dw().widget()->grab();
        qInfo("first page %lld ms, four zooms %lld ms, a far page %lld ms", first, zooms, time.elapsed());
        // The first page has a limit; the other times are just printed.
        QVERIFY(first < 3'000);
    }

private:
    // Looks the window up on every call, because init opens a new one for each function.
    data_window& dw() { return host::the<w_preview>()->dw; }
};

QTEST_MAIN(test_preview)
#include "test_preview.moc"
