#include "host/window/month_calendar.h"

#include <QCalendarWidget>
#include <QHeaderView>
#include <QTableView>
#include <QTextCharFormat>

#include "host/window/style.h"

namespace host {

void form_calendar(QCalendarWidget& calendar) {
    calendar.setFirstDayOfWeek(Qt::Monday);
    calendar.setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
    calendar.setContentsMargins(1, 1, 1, 1);
    // As narrow as its place.
    if (auto* days = calendar.findChild<QTableView*>())
        days->horizontalHeader()->setMinimumSectionSize(0);
}

void colour_calendar(QCalendarWidget& calendar, const calendar_colours& colours) {
    auto palette = calendar.palette();
    const auto of = [&](calendar_area which) { return resolve(colours[static_cast<std::size_t>(which)]); };
    palette.setColor(QPalette::Window, of(calendar_area::background));
    palette.setColor(QPalette::Base, of(calendar_area::month));
    palette.setColor(QPalette::Text, of(calendar_area::text));
    palette.setColor(QPalette::Disabled, QPalette::Text, of(calendar_area::trailing_text));
    calendar.setPalette(palette);
    if (auto* bar = calendar.findChild<QWidget*>("qt_calendar_navigationbar")) {
        palette.setColor(QPalette::Highlight, of(calendar_area::title));
        palette.setColor(QPalette::HighlightedText, of(calendar_area::title_text));
        bar->setPalette(palette);
    }
    QTextCharFormat title;
    title.setForeground(of(calendar_area::text));
    title.setBackground(QColor{tone::face});
    calendar.setHeaderTextFormat(title);
    QTextCharFormat day;
    day.setForeground(of(calendar_area::text));
    for (const auto free : {Qt::Saturday, Qt::Sunday}) calendar.setWeekdayTextFormat(free, day);
}

month_calendar::month_calendar(container& parent, const design& placed)
    : control{parent, control_type::ole_control, new QCalendarWidget, placed} {
    form_calendar(shown());
    colour_calendar(shown(), colours_);
    QObject::connect(&shown(), &QCalendarWidget::clicked, widget(), [this] { dispatch([this] { clicked(); }); });
}

QCalendarWidget& month_calendar::shown() const {
    return static_cast<QCalendarWidget&>(*widget());
}

QDate month_calendar::selected() const {
    return shown().selectedDate();
}

bool month_calendar::select(QDate date) {
    if (!date.isValid() || date < shown().minimumDate() || date > shown().maximumDate())
        return false;
    shown().setSelectedDate(date);
    return true;
}

bool month_calendar::set_range(QDate lowest, QDate highest) {
    if (lowest.isValid() && highest.isValid() && lowest > highest)
        return false;
    lowest_ = lowest;
    highest_ = highest;
    shown().setDateRange(lowest.isValid() ? lowest : QDate{1752, 9, 14},
                         highest.isValid() ? highest : QDate{9999, 12, 31});
    return true;
}

void month_calendar::set_colour(calendar_area area, colour code) {
    colours_[static_cast<std::size_t>(area)] = code;
    colour_calendar(shown(), colours_);
}

void month_calendar::set_first_day(Qt::DayOfWeek day) {
    shown().setFirstDayOfWeek(day);
}

Qt::DayOfWeek month_calendar::first_day() const {
    return shown().firstDayOfWeek();
}

QSize month_calendar::least_size() const {
    return shown().minimumSizeHint();
}

}  // namespace host
