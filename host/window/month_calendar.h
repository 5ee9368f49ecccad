#pragma once

#include <QDate>
#include <array>

#include "host/window/control.h"

class QCalendarWidget;

namespace host {

/// Areas of a calendar that can be coloured.
enum class calendar_area { background, text, title, title_text, month, trailing_text };
using calendar_colours = std::array<colour, 6>;
inline constexpr calendar_colours usual_calendar_colours{134217744, window_text, 134217730,
                                                         134217737, white,       134217745};

/// Makes the calendar that a month calendar shows and a date picker drops down.
QCalendarWidget* make_calendar();
void colour_calendar(QCalendarWidget& calendar, const calendar_colours& colours);

/// What lies at a point of a calendar. Days of the months before and after are there too.
enum class calendar_part { title, month_back, month_on, weekday, week_number, day, day_before, day_after };

/// A month on display, with one selected date or several in a row.
class month_calendar : public control {
public:
    month_calendar(container& parent, const design& placed);

    QDate selected() const;
    /// Returns false and keeps the selection when the date is outside the range.
    bool select(QDate date);

    /// Lets a click with Shift select all days from the first selected one, up to so many; 0 = one date only.
    void set_most_days(int days);
    int most_days() const { return most_days_; }
    std::pair<QDate, QDate> selected_days() const { return {first_, last_}; }
    /// Returns false and keeps the selection when these are too many days, or some are outside the range.
    bool select_days(QDate first, QDate last);

    /// An invalid limit means no limit. False when they are in the wrong order.
    bool set_range(QDate lowest, QDate highest);
    QDate lowest() const { return lowest_; }
    QDate highest() const { return highest_; }

    /// Sets the date that is marked as today; an invalid one means the clock's.
    void set_today(QDate date);
    QDate today() const;
    void set_colour(calendar_area area, colour code);
    colour colour_of(calendar_area area) const { return colours_[static_cast<std::size_t>(area)]; }
    /// Without this call weeks begin on Monday.
    void set_first_day(Qt::DayOfWeek day);
    std::optional<Qt::DayOfWeek> first_day() const { return first_day_; }
    /// How many months the arrows of the title move.
    void set_month_step(int months) { month_step_ = months; }
    int month_step() const { return month_step_; }

    void show_week_numbers();  ///< as ISO 8601 counts

    QSize least_size() const;  ///< pixels
    calendar_part part_at(QPoint pixel) const;

    /// The left button was released on the calendar; a date there is selected already.
    event<unsigned long, int, int> clicked{*this, "clicked"};

private:
    struct releases;
    QCalendarWidget& shown() const;
    bool in_range(QDate date) const;
    void mark_days();

    QDate lowest_, highest_, today_, first_, last_;
    std::optional<Qt::DayOfWeek> first_day_;
    int most_days_ = 0, month_step_ = 1;
    calendar_colours colours_ = usual_calendar_colours;
};

}  // namespace host
