/*
 * Works a window of entry controls the way a user does, and drives date pickers through their
 * handles and through the functions that read them as text. Qt Test calls init before each test
 * function and cleanup after it, so a test starts with a new w_entry, which it finds through
 * host::the. Settings made on a control end with that window and do not reach the next test.
 */
#include <QtTest>

#include "host/window/handle.h"
#include "host/window/window.h"
#include "kerv_3/shell_controls/uo_sle.h"
#include "tests/support/user.h"
#include "zu_base/common/kdr_u_cb.h"
#include "zu_base/common/kdr_u_em.h"
#include "zu_base/common/kdr_u_sle.h"
#include "zu_base/datetime/uo_comctl_datetime.h"

namespace {

class w_entry : public host::window {
public:
    w_entry() : window{{.width = 2000, .height = 1200}} {
        cb.clicked.extend([this] { ++clicks; });
    }

    kdr_u_em em{*this, {.y = 100, .text = "12", .taborder = 1}};
    kdr_u_sle sle{*this, {.y = 300, .text = "旧备注", .taborder = 2}};
    kdr_u_cb cb{*this, {.y = 500, .taborder = 3}};
    uo_sle tip{*this,
               {.y = 700, .width = 800, .tag = QString{60, u'账'}, .taborder = 4},
               {},
               {.tooltiptype = tip_design::balloon}};
    uo_comctl_datetime day{*this, {.y = 900}};
    int clicks = 0;
};

}  // namespace

class test_entry : public QObject {
    Q_OBJECT

private slots:
    void init() {
        host::open<w_entry>();
        QVERIFY(QTest::qWaitForWindowExposed(host::the<w_entry>()->widget()));
    }
    void cleanup() { host::close(host::the<w_entry>()); }

    void boxes_show_where_typing_goes() {
        auto& w = *host::the<w_entry>();
        const host::colour focused = host::rgb(190, 228, 237);
        // em has taborder 1, the lowest, so it holds the focus as soon as the window is open.
        QCOMPARE(w.em.backcolor(), focused);
        QCOMPARE(w.sle.backcolor(), host::rgb(255, 251, 240));
        w.sle.set_focus();
        QCOMPARE(w.em.backcolor(), host::white);
        QCOMPARE(w.sle.backcolor(), focused);
        // The typed text replaces 旧备注 instead of joining it, so gaining the focus has to leave the
        // old text selected.
        user::type("new");
        QCOMPARE(w.sle.text(), "new");
        w.cb.set_focus();
        // After losing the focus sle is white, not the 255, 251, 240 it opened with.
        QCOMPARE(w.sle.backcolor(), host::white);
        user::press(Qt::Key_Return);
        QCOMPARE(w.clicks, 1);
    }

    void a_tip_shows_what_fits_of_the_tag() {
        auto& w = *host::the<w_entry>();
        QTest::mouseMove(w.tip.widget(), {20, 10});
        // The tag has 60 characters and the tip shows 59 of them. The check is repeated for a
        // while because a tip comes up with a delay.
        QTRY_COMPARE(w.tip.tooltip.shown_text(), QString(59, u'账'));
    }

    void a_picker_is_worked_by_its_handle() {
        const QDateTime first{QDate{2024, 1, 1}, QTime{0, 0}}, moment{QDate{2024, 1, 5}, QTime{14, 30, 7}};
        QDateTime from, to;
        nvo_comctl_datetime made;
        QVERIFY(!made.of_setdatetime(moment) && !made.of_getdatetime().isValid() && made.of_getrange(from, to) == -1);

        const long window = host::handle(*host::the<w_entry>());
        const long handle = made.of_create(window, nvo_comctl_datetime::dts_shownone, 300, 20, 110, 24);
        QVERIFY(handle > 0);
        QCOMPARE(made.of_create(window, 0, 0, 0, 110, 24), handle);
        // The 250 milliseconds are dropped: the picker works in whole seconds and gives back
        // 14:30:07.
        QVERIFY(made.of_setdatetime(moment.addMSecs(250)));
        QCOMPARE(made.of_getdatetime(), moment);
        QVERIFY(made.of_setrange(first, {}));
        QCOMPARE(made.of_getrange(from, to), nvo_comctl_datetime::gdtr_min);
        QCOMPARE(from, first);
        QVERIFY(!to.isValid() && !made.of_setdatetime(first.addDays(-1)));

        QVERIFY(made.of_setdatetime({}) && !made.of_getdatetime().isValid());
        // A picker set to no date still remembers its last moment. The key brings it back and
        // raises the year, from 2024-01-05 to 2025-01-05.
        QTest::keyClick(host::control_with_handle(handle)->widget(), Qt::Key_Up);
        QCOMPARE(made.of_getdatetime(), moment.addYears(1));

        // One for the time of day, without a calendar.
        nvo_comctl_datetime clock;
        clock.of_create(window, nvo_comctl_datetime::dts_timeformat, 300, 50, 110, 24);
        QVERIFY(clock.of_setdatetime(moment) && clock.of_setmcolor(nvo_comctl_datetime::mcsc_text, host::white));
        QTest::keyClick(host::control_with_handle(clock.of_gethandle())->widget(), Qt::Key_Up);
        QCOMPARE(clock.of_getdatetime(), moment.addSecs(3600));

        // Taking over another picker closes the first one; copies follow.
        nvo_comctl_datetime other;
        host::the<w_entry>()->day.of_getobject(other);
        const nvo_comctl_datetime copy = made;
        made.of_sethandle(other.of_gethandle());
        QCOMPARE(copy.of_gethandle(), -1);
        // The picker of the window was made without dts_shownone, so it refuses an empty date.
        QVERIFY(!made.of_setdatetime({}) && made.of_setdatetime(moment));
        QCOMPARE(f_getdata(host::the<w_entry>()->day), "2024-01-05");
    }

    void dates_are_read_as_texts() {
        date_picker_ref day{host::the<w_entry>()->day};
        for (const char* text : {"2024-01-05", "20240105"}) {
            // Puts another date in first, so that a text that is not understood cannot pass on the
            // value of the round before.
            day->of_setdate(QDate{2000, 1, 1});
            day->of_setdate(QString{text});
            // f_getyyyy gives the year together with the month.
            QCOMPARE(f_getdata(day) + " " + f_getyyyymmdd(day) + " " + f_getyyyy(day), "2024-01-05 20240105 202401");
        }
        day->of_setdate(QString{"2024/1/x"});
        QCOMPARE(f_getdata(day), "2024-01-05");
        // A time alone moves the date to 1900-01-01, while the invalid time further down changes
        // nothing.
        day->of_setdate(QTime{8, 30});
        QCOMPARE(f_getdata(day), "1900-01-01");
        day->of_setdate(QDate{2024, 1, 5});
        day->of_setdate(QTime{});
        QCOMPARE(f_getdata(day), "2024-01-05");

        host::close(host::the<w_entry>());
        // A reference whose picker has closed reads differently from an empty argument.
        QCOMPARE(f_getdata(day), "[NONE]");
        QCOMPARE(f_getdata({}), "");
    }
};

QTEST_MAIN(test_entry)
#include "test_entry.moc"
