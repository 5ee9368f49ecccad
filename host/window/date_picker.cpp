#include "host/window/date_picker.h"

#include <QCalendarWidget>
#include <QDateTimeEdit>
#include <QLineEdit>
#include <QTextCharFormat>

#include "host/value/text.h"
#include "host/window/style.h"

namespace host {

class date_picker::picker : public QDateTimeEdit {
public:
    picker() { lineEdit()->installEventFilter(this); }

    QTime time;  ///< of the value; the user picks only the date
    QDateTime lowest, highest;
    std::array<colour, 6> colours{134217744, window_text, 134217741, 134217742, white, 134217745};

    void colour_calendar();

private:
    /// A click marks the year, month or day: what is typed then takes its place.
    bool eventFilter(QObject* watched, QEvent* event) override {
        if (event->type() == QEvent::MouseButtonRelease && !lineEdit()->hasSelectedText())
            setSelectedSection(currentSection());
        return QDateTimeEdit::eventFilter(watched, event);
    }
};

void date_picker::picker::colour_calendar() {
    auto& calendar = *calendarWidget();
    auto palette = calendar.palette();
    const auto of = [&](area which) { return resolve(colours[static_cast<std::size_t>(which)]); };
    palette.setColor(QPalette::Window, of(area::background));
    palette.setColor(QPalette::Base, of(area::month));
    palette.setColor(QPalette::Text, of(area::text));
    palette.setColor(QPalette::Disabled, QPalette::Text, of(area::trailing_text));
    calendar.setPalette(palette);
    QTextCharFormat title;
    title.setForeground(of(area::text));
    title.setBackground(QColor{tone::face});
    calendar.setHeaderTextFormat(title);
    QTextCharFormat day;
    day.setForeground(of(area::text));
    for (const auto free : {Qt::Saturday, Qt::Sunday}) calendar.setWeekdayTextFormat(free, day);
}

date_picker::date_picker(container& parent, const design& placed)
    : control{parent, control_type::ole_control, new picker, design{.backcolor = white}.with(placed)} {
    auto& picker = shown();
    const auto moment = now();
    picker.time = moment.time();
    picker.setCalendarPopup(true);
    picker.setDisplayFormat("yyyy-MM-dd");
    picker.setDate(moment.date());
    auto& calendar = *picker.calendarWidget();
    calendar.setFirstDayOfWeek(Qt::Monday);
    calendar.setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
    calendar.setContentsMargins(1, 1, 1, 1);
    picker.colour_calendar();
    QObject::connect(&picker, &QDateTimeEdit::dateChanged, &picker, [this] { dispatch([this] { changed(); }); });
}

date_picker::picker& date_picker::shown() const {
    return static_cast<picker&>(*widget());
}

QDateTime date_picker::picked() const {
    return {shown().date(), shown().time};
}

bool date_picker::set_picked(const QDateTime& moment) {
    auto& picker = shown();
    if (!moment.isValid() || (picker.lowest.isValid() && moment < picker.lowest) ||
        (picker.highest.isValid() && moment > picker.highest))
        return false;
    const QSignalBlocker quiet{picker};
    picker.time = moment.time();
    picker.setDate(moment.date());
    return true;
}

bool date_picker::set_range(const QDateTime& lowest, const QDateTime& highest) {
    if (lowest.isValid() && highest.isValid() && lowest > highest)
        return false;
    auto& picker = shown();
    picker.lowest = lowest;
    picker.highest = highest;
    picker.clearMinimumDate();
    picker.clearMaximumDate();
    if (lowest.isValid())
        picker.setMinimumDate(lowest.date());
    if (highest.isValid())
        picker.setMaximumDate(highest.date());
    return true;
}

QDateTime date_picker::lowest() const {
    return shown().lowest;
}
QDateTime date_picker::highest() const {
    return shown().highest;
}

bool date_picker::set_format(const QString& format) {
    shown().setDisplayFormat(format.isEmpty() ? "yyyy-MM-dd" : format);
    return true;
}

void date_picker::set_colour(area area, colour code) {
    shown().colours[static_cast<std::size_t>(area)] = code;
    shown().colour_calendar();
}

colour date_picker::colour_of(area area) const {
    return shown().colours[static_cast<std::size_t>(area)];
}

}  // namespace host
