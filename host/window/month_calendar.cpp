/*
 * Shows a Qt calendar as a control and lets it hold a run of days, where Qt's own widget knows a
 * single selected date. Clicks, keys and callers end up in select_days(), which checks the run,
 * stores it in first_ and last_, gives Qt the first day as its date and has mark_days() paint the
 * rest. The filter `releases` turns a press and release of the left button into the event
 * `clicked`. Colours go through colour_calendar(), which spreads them over the palettes of the
 * calendar and its parts.
 */
#include "host/window/month_calendar.h"

#include <QAbstractButton>
#include <QApplication>
#include <QCalendarWidget>
#include <QHeaderView>
#include <QMouseEvent>
#include <QTableView>
#include <QTextCharFormat>

#include "host/keys/key_code.h"
#include "host/style/style.h"
#include "host/style/units.h"
#include "host/value/text.h"

namespace host {
namespace {

/// A calendar in which the click that ends the typing of a year counts. On a day it doesn't: the year brings another
/// one under the mouse.
class clicked_calendar : public QCalendarWidget {
protected:
    // Qt's filter runs first, so the typed year is taken over in either case; its verdict then
    // stops the click only on parts that lie directly in the table of days.
    bool eventFilter(QObject* watched, QEvent* event) override {
        return QCalendarWidget::eventFilter(watched, event) && qobject_cast<QTableView*>(watched->parent());
    }
};

}  // namespace

QCalendarWidget* make_calendar() {
    auto* calendar = new clicked_calendar;
    calendar->setFirstDayOfWeek(Qt::Monday);
    calendar->setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
    calendar->setContentsMargins(1, 1, 1, 1);
    calendar->setDateEditEnabled(false);  // Qt's own box for typed digits can turn a whole date into the lowest one
    // Lets the days shrink with the calendar.
    if (auto* days = calendar->findChild<QTableView*>())
        for (auto* header : {days->horizontalHeader(), days->verticalHeader()}) header->setMinimumSectionSize(0);
    return calendar;
}

void colour_calendar(QCalendarWidget& calendar, const calendar_colours& colours) {
    auto palette = calendar.palette();
    const auto of = [&](calendar_area which) { return resolve(colours[static_cast<std::size_t>(which)]); };
    palette.setColor(QPalette::Window, of(calendar_area::background));
    palette.setColor(QPalette::Base, of(calendar_area::month));
    palette.setColor(QPalette::Text, of(calendar_area::text));
    palette.setColor(QPalette::Disabled, QPalette::Text, of(calendar_area::trailing_text));
    calendar.setPalette(palette);
    if (auto* days = calendar.findChild<QTableView*>()) {
        // The ground of days outside the range.
        auto pale = palette;
        pale.setColor(QPalette::Window, QColor{tone::face});
        days->setPalette(pale);
    }
    if (auto* bar = calendar.findChild<QWidget*>("qt_calendar_navigationbar")) {
        // Changed after the calendar has got its palette, so the title colours stay in the bar,
        // and the highlight that mark_days() takes from the calendar's own palette remains as it
        // was.
        palette.setColor(QPalette::Highlight, of(calendar_area::title));
        palette.setColor(QPalette::HighlightedText, of(calendar_area::title_text));
        bar->setPalette(palette);
        // Under the mouse Qt fills the buttons with this colour: their white arrows must still be seen.
        palette.setColor(QPalette::Button, of(calendar_area::title));
        for (auto* arrow : {"qt_calendar_prevmonth", "qt_calendar_nextmonth"})
            if (auto* button = bar->findChild<QWidget*>(arrow))
                button->setPalette(palette);
    }
    QTextCharFormat title;
    title.setForeground(of(calendar_area::text));
    title.setBackground(QColor{tone::face});
    calendar.setHeaderTextFormat(title);
    QTextCharFormat day;
    day.setForeground(of(calendar_area::text));
    // Qt shows these two days in red unless they get a format of their own.
    for (const auto free : {Qt::Saturday, Qt::Sunday}) calendar.setWeekdayTextFormat(free, day);
}

/// Sees keys and releases of the mouse on any part of the calendar.
struct month_calendar::releases : QObject {
    // A child of the calendar's widget, so it goes when that does. It watches the parts that exist
    // now; one made later would go unseen.
    explicit releases(month_calendar& owner) : QObject{owner.widget()}, owner{owner} {
        for (auto* part : owner.widget()->findChildren<QWidget*>()) part->installEventFilter(this);
    }

    bool eventFilter(QObject* part, QEvent* event) override {
        // Enter presses the default button of the window.
        if (event->type() == QEvent::KeyPress && key_code(*static_cast<QKeyEvent*>(event)) == key_enter) {
            // Being ignored, the key goes on to the widgets around this part, though the part
            // itself doesn't get it.
            event->ignore();
            return true;
        }
        // Keys select another date without the signal `clicked`.
        if (event->type() == QEvent::KeyRelease && owner.selected() != owner.first_)
            owner.select(owner.selected());
        // A press that only ends the typing of a year doesn't get here.
        if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)
            pressed = true;
        if (event->type() != QEvent::MouseButtonRelease || !std::exchange(pressed, false))
            return false;
        const auto& mouse = *static_cast<QMouseEvent*>(event);
        const auto at = static_cast<QWidget*>(part)->mapTo(owner.widget(), mouse.position().toPoint());
        // A release that one part ignores comes again, to the part around it.
        if (mouse.button() == Qt::LeftButton && part == owner.widget()->childAt(at))
            owner.clicked.post(mouse_flags(mouse.buttons(), mouse.modifiers()), x_to_units(at.x()), y_to_units(at.y()));
        return false;
    }

    month_calendar& owner;
    bool pressed = false;
};

month_calendar::month_calendar(container& parent, const design& placed)
    : control{parent, control_type::ole_control, make_calendar(), placed}, first_{host::today()}, last_{first_} {
    widget()->setAttribute(Qt::WA_NoMousePropagation);
    colour_calendar(shown(), colours_);
    mark_days();
    new releases{*this};
    // Shift extends from first_, in either direction. With first_ on the 10th and most_days_ 7,
    // the 15th gives 10 to 15; the 17th would make 8 days, so it is selected alone.
    QObject::connect(&shown(), &QCalendarWidget::clicked, widget(), [this](QDate date) {
        const bool longer = most_days_ > 0 && QApplication::keyboardModifiers() & Qt::ShiftModifier;
        if (!longer || !select_days(std::min(first_, date), std::max(first_, date)))
            select_days(date, date);
    });
    const auto turn = [this](const char* arrow, void (QCalendarWidget::*one_month)()) {
        if (auto* button = widget()->findChild<QAbstractButton*>(arrow))
            QObject::connect(button, &QAbstractButton::clicked, widget(), [this, one_month] {
                // Qt's own handler of the button moves the first month, so a step of 3 needs two
                // more here.
                for (int more = 1; more < month_step_; ++more) (shown().*one_month)();
            });
    };
    turn("qt_calendar_prevmonth", &QCalendarWidget::showPreviousMonth);
    turn("qt_calendar_nextmonth", &QCalendarWidget::showNextMonth);
}

QCalendarWidget& month_calendar::shown() const {
    return static_cast<QCalendarWidget&>(*widget());
}

QDate month_calendar::selected() const {
    return shown().selectedDate();
}

bool month_calendar::in_range(QDate date) const {
    return date.isValid() && date >= shown().minimumDate() && date <= shown().maximumDate();
}

bool month_calendar::select(QDate date) {
    return select_days(date, date);
}

void month_calendar::set_most_days(int days) {
    most_days_ = days;
    // Cuts a run of days down to its first one, as it may be longer than is allowed now.
    select(selected());
}

bool month_calendar::select_days(QDate first, QDate last) {
    // With most_days_ 7 the 1st to the 7th passes, being 6 days apart, and the 1st to the 8th
    // doesn't. With 0 just a single day passes.
    if (!in_range(first) || !in_range(last) || first > last || first.daysTo(last) >= std::max(1, most_days_))
        return false;
    first_ = first;
    last_ = last;
    // Puts Qt's date back to the first day after a Shift click on a later one. The key filter
    // compares the two and would take a difference for a new choice.
    shown().setSelectedDate(first);
    mark_days();
    return true;
}

void month_calendar::mark_days() {
    auto& calendar = shown();
    // An empty date clears the formats of all dates, so the marks of the last run and of the
    // former today go.
    calendar.setDateTextFormat({}, {});
    QTextCharFormat format;
    format.setBackground(calendar.palette().highlight());
    format.setForeground(calendar.palette().highlightedText());
    // Qt itself highlights first_, its selected date: for 10 to 12 this marks 11 and 12.
    for (QDate day = first_; day < last_; day = day.addDays(1)) calendar.setDateTextFormat(day.addDays(1), format);
    // Starts from the format the day has by now, so that today keeps its highlight within a run.
    format = calendar.dateTextFormat(today());
    format.setFontWeight(QFont::Bold);
    format.setFontUnderline(true);
    calendar.setDateTextFormat(today(), format);
}

bool month_calendar::set_range(QDate lowest, QDate highest) {
    if (lowest.isValid() && highest.isValid() && lowest > highest)
        return false;
    lowest_ = lowest;
    highest_ = highest;
    // lowest_ and highest_ keep an invalid limit as it is; just Qt gets a real date in its place.
    shown().setDateRange(lowest.isValid() ? lowest : QDate{1752, 9, 14},
                         highest.isValid() ? highest : QDate{9999, 12, 31});
    // Qt moves its selected date into the new range; a run shrinks to that one day.
    select(selected());
    return true;
}

void month_calendar::set_today(QDate date) {
    today_ = date;
    mark_days();
}

QDate month_calendar::today() const {
    return today_.isValid() ? today_ : host::today();
}

void month_calendar::set_colour(calendar_area area, colour code) {
    colours_[static_cast<std::size_t>(area)] = code;
    colour_calendar(shown(), colours_);
}

void month_calendar::set_first_day(Qt::DayOfWeek day) {
    first_day_ = day;
    shown().setFirstDayOfWeek(day);
}

void month_calendar::show_week_numbers() {
    shown().setVerticalHeaderFormat(QCalendarWidget::ISOWeekNumbers);
}

QSize month_calendar::least_size() const {
    return shown().minimumSizeHint();
}

calendar_part month_calendar::part_at(QPoint pixel) const {
    const auto* part = widget()->childAt(pixel);
    const auto* days = widget()->findChild<QTableView*>();
    if (!part || part != days->viewport()) {
        const QString name = part ? part->objectName() : "";
        return name == "qt_calendar_prevmonth"   ? calendar_part::month_back
               : name == "qt_calendar_nextmonth" ? calendar_part::month_on
                                                 : calendar_part::title;
    }
    // Cells hold just the number of the day, so row and number together tell the month: 28 in row
    // 1 belongs to the month before, 3 in row 5 to the one after. A point on no cell has row -1
    // and counts as a weekday.
    const auto cell = days->indexAt(part->mapFrom(widget(), pixel));
    const int day = cell.data().toInt();
    // The first row names the days of the week, the first column, where it is shown, numbers the weeks.
    return cell.row() < 1                ? calendar_part::weekday
           : cell.column() < 1           ? calendar_part::week_number
           : cell.row() <= 2 && day > 14 ? calendar_part::day_before
           : cell.row() >= 5 && day < 15 ? calendar_part::day_after
                                         : calendar_part::day;
}

}  // namespace host
