/*
 * Tests the clock, the two choosers that write a date into a data window, and the calendar object
 * worked through a handle. The choosers take their start from a shared nvo_month_dw that
 * w_month::choose fills and hands over in the message object; on Enter, a click on a day or the
 * button, the value goes into the named column and the chooser closes. Every test gets its own
 * w_month from init, while values written within a test stay there for its later steps.
 */
#include <QCalendarWidget>
#include <QPushButton>
#include <QTableView>
#include <QtTest>

#include "host/object/message.h"
#include "host/value/text.h"
#include "tests/support/user.h"
#include "zu_base/datetime/uo_comctl_date_fordw.h"
#include "zu_base/datetime/uo_comctl_datetime_fordw.h"

namespace {

struct w_month : host::window {
    w_month() : window{{.width = 3400, .height = 1600}} {
        // The four columns cover the ways a date is stored. moment and short are both datetime and
        // differ in their format, which shows a time of day for moment alone.
        dw_1.create(R"(release 7;
            datawindow(color=16777215) header(height=0) detail(height=80) summary(height=0) footer(height=0)
            table(column=(type=datetime name=moment) column=(type=date name=day) column=(type=char(10) name=digits)
                  column=(type=datetime name=short))
            column(band=detail id=1 x=0 y=8 width=700 height=64 format="yyyy-mm-dd hh:mm:ss")
            column(band=detail id=2 x=700 y=8 width=700 height=64 format="yyyy-mm-dd")
            column(band=detail id=3 x=1400 y=8 width=700 height=64)
            column(band=detail id=4 x=2100 y=8 width=700 height=64 format="yyyy-mm-dd"))");
        dw_1.insert_row();
        dw_1.set_item(1, u"moment", when);
    }

    template <class Chooser>
    Chooser& choose(const QString& column) {
        // One object serves every call, so each field is set again here; a flag left over from the
        // column before would give the value the wrong type.
        month.iw_parent = this;
        month.idw_datawindow = dw_1;
        month.ls_colname = column;
        month.bl_isdate = column == "day";
        month.bl_isstring = column == "digits";
        month.ld_date = when.date();
        month.ls_date = "20120506";
        month.ld_datetime = when;
        // The message must carry the object before the chooser opens.
        host::message().object_parameter = month;
        return open_user_object<Chooser>(0, 200);
    }

    // Declared ahead of the controls, and so built before the constructor body puts it into the
    // first row.
    const QDateTime when{QDate{2012, 5, 6}, QTime{8, 30}};
    nvo_month_dw month;
    host::data_window dw_1{*this, {.width = 3000, .height = 100}};
    u_analog_clock uo_clock{*this, {.x = 2500, .y = 200}};
    uo_comctl_monthcal uo_month{*this, {.x = 2000, .y = 900, .width = 1230, .height = 680}};
};

}  // namespace

class test_month_choosers : public QObject {
    Q_OBJECT

    w_month& shown() { return *host::the<w_month>(); }

private slots:
    void init() { host::open<w_month>(); }
    void cleanup() { host::close(shown()); }

    void hands_of_the_clock() {
        struct {
            // The centre lies near 224, 177. The second hand reaches 249 units sideways, from 224
            // to -25, but about 220 up or down, so the units differ in size across and down.
            const char* time;
            QPoint hour, minute, second;
        } static const cases[] = {
            {"00:00:00", {224, 23}, {224, -32}, {224, -42}},  {"00:00:30", {224, 23}, {226, -32}, {223, 397}},
            {"00:00:45", {225, 23}, {242, -32}, {-25, 177}},  {"03:00:00", {398, 178}, {224, -32}, {224, -42}},
            {"15:00:00", {398, 177}, {224, -32}, {224, -42}}, {"09:00:00", {49, 177}, {224, -32}, {224, -42}},
            {"no time", {224, 23}, {224, -32}, {224, -42}},
        };
        auto& clock = shown().uo_clock;
        const auto end = [](const host::line& hand) { return QPoint{hand.endx(), hand.endy()}; };
        for (const auto& one : cases) {
            // Passing the time in keeps the check independent of the time of day at which the test
            // runs.
            clock.timer(host::time(QString{one.time}));
            QCOMPARE(end(clock.ln_seconds), one.second);
            // Halving allows for rounding: 224 and 225 both give 112. The vertical position has to
            // match exactly.
            QCOMPARE(end(clock.ln_hours).x() / 2, one.hour.x() / 2);
            QCOMPARE(end(clock.ln_hours).y(), one.hour.y());
        }
        // Changing the text of the field moves the hands, too; a quarter past puts the minute hand
        // level to the right.
        clock.em_time.set_text("00:15:00");
        QCOMPARE(end(clock.ln_minutes), (QPoint{463, 178}));
    }

    void every_kind_of_column_gets_its_value() {
        struct {
            // The text set below names 10:00, but moment keeps the 08:30 it was opened with. short
            // shows no time of day and is written with midnight.
            const char *column, *written;
        } static const cases[] = {{"moment", "2012-05-07 08:30:00"},
                                  {"day", "2012-05-07"},
                                  {"digits", "20120507"},
                                  {"short", "2012-05-07 00:00:00"}};
        for (const auto& [column, written] : cases) {
            auto& chooser = shown().choose<uo_comctl_datetime_fordw>(column);
            QCOMPARE(chooser.of_getmonthcal(), "2012/05/06");
            QVERIFY(chooser.of_setmonthcal(" 2012-05-07 10:00:00 "));
            user::press(Qt::Key_Return);
            QCOMPARE(shown().dw_1.item_text(1, QString{column}), written);
        }
        // Escape closes the chooser without writing, so the column still holds the value from the
        // loop.
        shown().choose<uo_comctl_datetime_fordw>("day").of_setmonthcal("2012-05-09");
        user::press(Qt::Key_Escape);
        QCOMPARE(shown().dw_1.item_text(1, u"day"), "2012-05-07");
        // Enter chooses also after a click on a day.
        auto& chooser = shown().choose<uo_comctl_datetime_fordw>("day");
        chooser.of_setmonthcal("2012-05-09");
        // The key goes to the table inside the calendar, which has the focus after a click there,
        // and must still reach the chooser.
        QTest::keyClick(chooser.widget()->findChild<QTableView*>(), Qt::Key_Return);
        QCOMPARE(shown().dw_1.item_text(1, u"day"), "2012-05-09");
    }

    void a_click_on_a_day_chooses() {
        // A host::ref turns false once its object is closed, which is how the test sees whether a
        // click has chosen.
        const host::ref<uo_comctl_date_fordw> chooser{shown().choose<uo_comctl_date_fordw>("digits")};
        const auto click = [&](QPoint at) {
            auto* window = shown().widget();
            QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {}, chooser->widget()->mapTo(window, at));
            host::run_posted();
        };
        QTest::qWait(350);  // until the new window can have been seen
        click({130, 30});   // the title
        QVERIFY(chooser);
        click({130, 80});
        QVERIFY(!chooser);
        // The month is enough here, as the test does not fix which day lies under the point.
        QVERIFY(shown().dw_1.item_text(1, u"digits").startsWith("201205"));
        // The click that ends the typing of a year chooses nothing.
        const host::ref<uo_comctl_date_fordw> typed{shown().choose<uo_comctl_date_fordw>("day")};
        // Qt gives the parts of its calendar these object names; the button brings up the field
        // for the year.
        QTest::mouseClick(typed->widget()->findChild<QToolButton*>("qt_calendar_yearbutton"), Qt::LeftButton);
        typed->widget()->findChild<QSpinBox*>("qt_calendar_yearedit")->setValue(2014);
        auto* window = shown().widget();
        QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {}, typed->widget()->mapTo(window, QPoint{130, 80}));
        host::run_posted();
        QVERIFY(typed);
        // The chooser is still open after that click, so the test closes it before the next one.
        shown().close_user_object(*typed);
        // The button lies above the calendar.
        const host::ref<uo_comctl_date_fordw> other{shown().choose<uo_comctl_date_fordw>("day")};
        auto* ok = other->widget()->findChild<QPushButton*>();
        // Asks which child lies at the middle of the button; a calendar covering it would be
        // returned instead and take the click.
        QCOMPARE(other->widget()->childAt(ok->geometry().center()), ok);
        QTest::mouseClick(ok, Qt::LeftButton);
        host::run_posted();
        QVERIFY(!other);
    }

    void a_calendar_selects_one_date_or_several() {
        const QDateTime first{QDate{2024, 2, 27}, QTime{0, 0}}, last = first.addDays(3);
        QDateTime from, to;
        nvo_comctl_monthcal one, several, none;
        shown().uo_month.of_getmonthcal(one);
        // A calendar for one date takes setcursel and refuses ranges and their limit; the one with
        // mcs_multiselect below does the reverse.
        QVERIFY(one.of_setcursel(first) && !one.of_setselrange(first, last) && !one.of_setmaxselcount(3));
        QCOMPARE(shown().uo_month.selected(), first.date());

        const long made = several.of_create(host::handle(shown()), nvo_comctl_monthcal::mcs_multiselect, 0, 0);
        // A second create on the same object makes nothing new and returns the handle it has.
        QCOMPARE(several.of_create(host::handle(shown()), 0, 0, 0), made);
        QVERIFY(!several.of_setcursel(first) && several.of_getcursel().isNull());
        // From 27 February to 1 March 2024 is four days and is taken. The eight days up to 5 March
        // are refused, and the first range stays.
        QVERIFY(several.of_setselrange(first, last) && !several.of_setselrange(first, first.addDays(7)));
        several.of_getselrange(from, to);
        QCOMPARE(from, first);
        QCOMPARE(to, last);
        // Relies on the calendar made last being listed last, so no other may be created in
        // between.
        auto* days = shown().widget()->findChildren<QCalendarWidget*>().last()->findChild<QTableView*>();
        // The key moves on from the first day of the range, not its end, and shrinks the selection
        // to 28 February.
        QTest::keyClick(days, Qt::Key_Right);
        several.of_getselrange(from, to);
        QCOMPARE(from, first.addDays(1));
        QCOMPARE(to, from);

        // gdtr_max sets the upper end alone; the lower one stays open and reads back as null.
        QVERIFY(one.of_setrange(nvo_comctl_monthcal::gdtr_max, {}, last) && !one.of_setcursel(last.addDays(1)));
        one.of_getrange(from, to);
        QVERIFY(from.isNull() && to == last);

        QCOMPARE(one.of_getfirstdayofweek(), -1);
        QCOMPARE(none.of_getfirstdayofweek(), 0);
        nvo_comctl_monthcal numbered;
        numbered.of_create(host::handle(shown()), nvo_comctl_monthcal::mcs_weeknumbers, 0, 0);
        numbered.of_setcursel(first);
        // Row 0 of the model holds the names of the weekdays and column 0 the week numbers. If the
        // cell in column 1 shows 12, the date is 27 February less 15 days, 12 February 2024, which
        // is week 7.
        const auto& weeks =
            *shown().widget()->findChildren<QCalendarWidget*>().last()->findChild<QTableView*>()->model();
        QCOMPARE(weeks.index(3, 0).data().toInt(),
                 first.date().addDays(weeks.index(3, 1).data().toInt() - 27).weekNumber());
        several.of_destroy();
        QCOMPARE(several.of_gethandle(), -1);
    }
};

QTEST_MAIN(test_month_choosers)
#include "test_month_choosers.moc"
