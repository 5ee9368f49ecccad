#pragma once

#include <QDate>
#include <array>

#include "host/window/control.h"

class QCalendarWidget;

namespace host {

/// Areas of a calendar that can be coloured.
enum class calendar_area { background, text, title, title_text, month, trailing_text };
using calendar_colours = std::array<colour, 6>;
inline constexpr calendar_colours usual_calendar_colours{134217744, window_text, 134217741,
                                                         134217742, white,       134217745};

// For calendars of the toolkit.
void form_calendar(QCalendarWidget& calendar);
void colour_calendar(QCalendarWidget& calendar, const calendar_colours& colours);

/// A month on display, with one selected date.
class month_calendar : public control {
public:
    month_calendar(container& parent, const design& placed);

    QDate selected() const;
    /// False, and the selection stays, outside of the range.
    bool select(QDate date);
    /// An invalid limit is none. False when they are in the wrong order.
    bool set_range(QDate lowest, QDate highest);
    QDate lowest() const { return lowest_; }
    QDate highest() const { return highest_; }
    void set_colour(calendar_area area, colour code);
    colour colour_of(calendar_area area) const { return colours_[static_cast<std::size_t>(area)]; }
    void set_first_day(Qt::DayOfWeek day);
    Qt::DayOfWeek first_day() const;
    QSize least_size() const;  ///< pixels

    event<> clicked{*this, "clicked"};  ///< on a date, which is selected already

private:
    QCalendarWidget& shown() const;
    QDate lowest_, highest_;
    calendar_colours colours_ = usual_calendar_colours;
};

}  // namespace host
