/*
 * Tests a status bar, tooltips and a table of colour names. The first two use a window that is
 * opened anew for each test, because they need a control on the screen. Tooltips have to be
 * registered before their number can be used to show, change or remove them.
 */
#include <QtTest>

#include "host/window/controls.h"
#include "host/window/window.h"
#include "kerv_3/shell_controls/n_cst_statusbar.h"
#include "kerv_3/shell_controls/n_tooltip.h"
#include "kerv_3/shell_controls/nvo_color.h"
#include "tests/support/message_recorder.h"

namespace {

class w_shell : public host::window {
public:
    w_shell() : window{{.width = 4000, .height = 1200}} {}

    host::single_line_edit sle{*this, {.width = 800, .height = 100}};
    n_cst_statusbar bar{*this, {}};
};

}  // namespace

class test_shell_controls : public QObject {
    Q_OBJECT

private slots:
    // Waits until the window is really on the screen.
    void init() {
        host::open<w_shell>();
        QVERIFY(QTest::qWaitForWindowExposed(host::the<w_shell>()->widget()));
    }
    void cleanup() { host::close(host::the<w_shell>()); }

    void the_status_bar_tells_what_it_shows() {
        auto& bar = host::the<w_shell>()->bar;
        // The numbers are the right edges of the parts, and -1 stands for the end of the bar. The
        // refused empty list leaves the three parts as they were.
        const std::vector<int> edges{250, 400, -1};
        QVERIFY(bar.of_setparts(edges) && !bar.of_setparts({}));
        std::vector<int> parts;
        QCOMPARE(bar.of_getparts(parts), 3);
        QCOMPARE(parts, edges);

        QVERIFY(bar.of_settext(2, "已连接云服务"));
        QString text;
        bar.of_gettext(2, text);
        QCOMPARE(text, "已连接云服务");
        // The length counts characters, not bytes.
        QCOMPARE(bar.of_gettextlength(2), 6);

        bar.of_setminheight(40);
        int top = -1, left = -1, right = -1, bottom = -1;
        QVERIFY(bar.of_getrect(1, top, left, right, bottom));
        // Parts count from 0: part 1 runs from the edge of part 0 at 250 to its own at 400, with
        // the minimum height as its bottom. Part 3 doesn't exist.
        QCOMPARE((QList{top, left, right, bottom}), (QList{0, 250, 400, 40}));
        QVERIFY(!bar.of_getrect(3, top, left, right, bottom));
    }

    void tips_have_numbers() {
        auto& sle = host::the<w_shell>()->sle;
        message_recorder messages;
        n_tooltip tips;
        // Adding a tool before of_controlregister fails with -1 and a message.
        QCOMPARE(tips.of_addtool(sle, "too early"), -1);
        QCOMPARE(messages.take(), QStringList{"Cannot register object in the toolwindow control!"});
        const int number = tips.of_controlregister(sle, 1, "手机号", 0, "", 500, host::white, 0);
        // The number must be taken from the result: the first tool registered here gets 2.
        QCOMPARE(number, 2);

        tips.of_settrack(sle, number, true);
        QCOMPARE(tips.shown_text(), "手机号");
        tips.of_settrack(sle, number, false);
        tips.of_settiptext(sle, number, QString{200, u'账'});
        // The tip comes up with a delay, so the comparison is tried repeatedly. Of the 200
        // characters 127 are shown.
        tips.of_relaymsg(sle);
        QTRY_COMPARE(tips.shown_text(), QString(127, u'账'));

        // Once removed, the tool shows nothing, even when tracking is switched on.
        tips.of_removetool(sle, number);
        tips.of_settrack(sle, number, true);
        QCOMPARE(tips.shown_text(), "");
    }

    void colours_have_names() {
        QCOMPARE(nvo_color::of_getcolor(u"Button_Face"), 67108864);
        QCOMPARE(nvo_color::of_getcolor(u"TOOLTIP_TEXT"), 134217751);
        // Case doesn't matter, but a leading blank does. A name that isn't found gives -1.
        QCOMPARE(nvo_color::of_getcolor(u" BUTTON_FACE"), -1);
        QCOMPARE(nvo_color::of_getcolor({}), -1);
    }
};

QTEST_MAIN(test_shell_controls)
#include "test_shell_controls.moc"
