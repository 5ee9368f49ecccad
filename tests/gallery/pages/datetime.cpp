/*
 * Shows month calendars, analog clocks and the choosers that serve the columns of a data window. A
 * chooser gets its settings from an nvo_month_dw that travels in the shared message, so that
 * object has to be filled and put there before the chooser is opened. Controls that need a live
 * window are made in the constructor or open event, not in the C++ constructor.
 */
#include "host/object/message.h"
#include "tests/gallery/gallery.h"
#include "zu_base/datetime/uo_comctl_date_fordw.h"
#include "zu_base/datetime/uo_comctl_datetime_fordw.h"

namespace {

struct monthcal : gallery::page {
    monthcal(host::container& parent, const host::design& placed) : page{parent, placed} {
        // of_create takes the page's window handle, so the call waits for the constructor event.
        constructor.extend([this] {
            // Adding the two styles equals combining them with "or", as long as they are different
            // bits.
            week.of_create(host::handle(*this),
                           nvo_comctl_monthcal::mcs_multiselect + nvo_comctl_monthcal::mcs_weeknumbers, 320, 50);
            const QDateTime today = week.of_gettoday();
            // Asks for a range that ends three days later: from 6 May to 9 May, which is four days
            // when both ends count.
            week.of_setselrange(today, today.addDays(3));
        });
    }
    uo_comctl_monthcal uo_month{*this, {.x = 90, .y = 200, .width = 1230, .height = 580, .taborder = 10}};
    nvo_comctl_monthcal week;
    gallery::trial t1{*this, "of_getselrange", [this] {
                          // Both dates are filled through references; a selection from 6 to 9 May
                          // 2012 reads "2012-05-06, 2012-05-09".
                          QDateTime first, last;
                          week.of_getselrange(first, last);
                          return first.toString("yyyy-MM-dd") + ", " + last.toString("yyyy-MM-dd");
                      }};
};
const gallery::entry<monthcal> e1{"uo_comctl_monthcal",
                                  "One date; or several days, with Shift, and the numbers of their weeks"};

struct clock : gallery::page {
    clock(host::container& parent, const host::design& placed) : page{parent, placed} {
        constructor.extend([this] {
            uo_1.em_time.set_text("10:08:30");
            uo_2.em_time.set_text("15:00:00");
        });
    }
    u_analog_clock uo_1{*this, {.x = 90, .y = 80}};
    u_analog_clock uo_2{*this, {.x = 690, .y = 80, .enabled = false}};
};
const gallery::entry<clock> e2{"u_analog_clock",
                               "A time of day, changed in its box; the right button offers the present"};

/// A click on a column chooses its value.
struct w_choosers : host::window {
    w_choosers() : window{{.width = 3400, .height = 1500, .title = "Choosers"}} {
        dw_1.create(R"(release 7;
            datawindow(color=16777215) header(height=80) detail(height=80) summary(height=0) footer(height=0)
            table(column=(type=datetime name=booked) column=(type=date name=birthday) column=(type=char(8) name=since))
            text(band=header name=booked_t text="booked" x=9 y=8 width=700 height=64)
            text(band=header name=birthday_t text="birthday" x=750 y=8 width=500 height=64)
            text(band=header name=since_t text="since" x=1300 y=8 width=500 height=64)
            column(band=detail id=1 x=9 y=8 width=700 height=64 format="yyyy-mm-dd hh:mm:ss" tabsequence=0)
            column(band=detail id=2 x=750 y=8 width=500 height=64 format="yyyy-mm-dd" tabsequence=0)
            column(band=detail id=3 x=1300 y=8 width=500 height=64 tabsequence=0))");
        // The row has to exist before set_items can address row 1.
        dw_1.insert_row();
        dw_1.set_items(1, {{u"booked", QDateTime{QDate{2012, 5, 6}, QTime{8, 30}}},
                           {u"birthday", QDate{1990, 2, 28}},
                           {u"since", "20120506"}});
        open.extend([this] {
            choose<uo_comctl_datetime_fordw>("booked", 60);
            choose<uo_comctl_date_fordw>("birthday", 1950);
        });
        // A row of 0 or less means that no data row was hit, and nothing opens. "booked" gets the
        // chooser with a time; the other columns share the date chooser at 1950, so a click on
        // "since" replaces the one for "birthday".
        dw_1.clicked.extend([this](int, int, long row, const host::dwobject& at) {
            if (row > 0 && at.name == "booked")
                choose<uo_comctl_datetime_fordw>(at.name, 60);
            else if (row > 0 && at.type == "column")
                choose<uo_comctl_date_fordw>(at.name, 1950);
        });
    }

    /// Opens a chooser in place of the one that is open there.
    template <class Chooser>
    void choose(const QString& column, int x) {
        // x is both the horizontal position and the key of the slot. The first use of a key makes
        // an empty slot, whose chooser is null, so there is nothing to close yet.
        auto& [month, chooser] = choosers[x];
        if (chooser)
            close_user_object(*chooser);
        month.iw_parent = this;
        month.idw_datawindow = dw_1;
        month.ls_colname = column;
        // The two flags tell the column's type: "birthday" sets bl_isdate, "since" sets
        // bl_isstring, and "booked" leaves both false. They are assigned on each call because the
        // slot is used again for another column.
        month.bl_isdate = column == "birthday";
        month.bl_isstring = column == "since";
        // All three forms of the starting value are filled whatever the column is. They are
        // constants that match the first row as it was inserted, not what the row holds now.
        month.ld_date = QDate{1990, 2, 28};
        month.ls_date = "20120506";
        month.ld_datetime = QDateTime{QDate{2012, 5, 6}, QTime{8, 30}};
        // Has to come before open_user_object, since the settings are not among its arguments.
        host::message().object_parameter = month;
        chooser = open_user_object<Chooser>(x, 300);
    }

    // Keeps the settings beside the chooser that was opened with them. A std::map does not move
    // its entries when others are added, so a month stays at its address while the window lives.
    struct place {
        nvo_month_dw month;
        host::ref<host::control> chooser;
    };
    std::map<int, place> choosers;
    host::data_window dw_1{*this, {.x = 60, .y = 40, .width = 2000, .height = 200}};
};
const gallery::entry<gallery::opens<w_choosers>> e3{"uo_comctl_datetime_fordw",
                                                    "Choose a date, and a time, for a column"};

}  // namespace
