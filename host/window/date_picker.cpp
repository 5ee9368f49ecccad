#include "host/window/date_picker.h"

#include <QCalendarWidget>
#include <QDateTimeEdit>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMouseEvent>
#include <QStyleOption>
#include <QTimer>

#include "host/value/text.h"

namespace host {

static const QString short_date = "yyyy-MM-dd";

class date_picker::picker : public QDateTimeEdit {
public:
    picker() { lineEdit()->installEventFilter(this); }

    bool optional = false, empty = false;
    bool follows_clock = true;  ///< until a date is picked
    QDateTime lowest, highest;
    calendar_colours colours = usual_calendar_colours;

    void set_empty(bool on) {
        if (std::exchange(empty, on) != on)
            lineEdit()->setText(textFromDateTime(dateTime()));
    }

    /// Over midnight.
    void follow_clock() {
        if (!follows_clock || empty || date() == today())
            return;
        const QSignalBlocker quiet{this};
        setDateTime(now());
    }

protected:
    QString textFromDateTime(const QDateTime& moment) const override {
        return empty ? "" : QDateTimeEdit::textFromDateTime(moment);
    }
    void keyPressEvent(QKeyEvent* event) override {
        if (optional && event->key() == Qt::Key_Delete)
            return set_empty(true);
        if (const int key = event->key();
            calendarPopup() && (key == Qt::Key_F4 || (key == Qt::Key_Down && event->modifiers() & Qt::AltModifier)))
            return open_calendar();
        if (const int step = (event->key() == Qt::Key_Right) - (event->key() == Qt::Key_Left))
            return mark_section(currentSectionIndex() + step);
        if (!event->text().isEmpty())
            set_empty(false);
        // What replaces the whole date begins with its year.
        if (lineEdit()->selectedText() == lineEdit()->text() && !event->text().isEmpty() && event->text()[0].isDigit())
            mark_section(0);
        QDateTimeEdit::keyPressEvent(event);
    }

private:
    void mark_section(int index) {
        setCurrentSectionIndex(std::clamp(index, 0, sectionCount() - 1));
        setSelectedSection(currentSection());
    }
    /// As a click on its arrow does.
    void open_calendar() {
        QStyleOptionComboBox box;
        box.initFrom(this);
        box.editable = true;
        const QPointF arrow =
            style()->subControlRect(QStyle::CC_ComboBox, &box, QStyle::SC_ComboBoxArrow, this).center();
        QMouseEvent press{QEvent::MouseButtonPress, arrow, mapToGlobal(arrow), Qt::LeftButton, Qt::LeftButton, {}};
        mousePressEvent(&press);
    }
    /// A click marks the year, month or day, as the arrow keys do: what is typed then takes its place.
    bool eventFilter(QObject* watched, QEvent* event) override {
        if (event->type() == QEvent::MouseButtonRelease && !lineEdit()->hasSelectedText())
            setSelectedSection(currentSection());
        return QDateTimeEdit::eventFilter(watched, event);
    }
};

date_picker::date_picker(container& parent, const design& placed)
    : control{parent, control_type::ole_control, new picker, design{.backcolor = white}.with(placed)} {
    auto& picker = shown();
    picker.setCalendarPopup(true);
    picker.setDisplayFormat(short_date);
    picker.setDateTime(now());
    auto& calendar = *picker.calendarWidget();
    form_calendar(calendar);
    colour_calendar(calendar, picker.colours);
    const auto user_picked = [this] {
        shown().follows_clock = false;
        shown().set_empty(false);
        dispatch([this] { changed(); });
    };
    QObject::connect(&picker, &QDateTimeEdit::dateTimeChanged, &picker, user_picked);
    QObject::connect(&calendar, &QCalendarWidget::clicked, &picker, [&picker] {
        picker.follows_clock = false;
        picker.set_empty(false);
    });
    auto* minute = new QTimer{&picker};
    QObject::connect(minute, &QTimer::timeout, &picker, [&picker] { picker.follow_clock(); });
    minute->start(60'000);
}

date_picker::picker& date_picker::shown() const {
    return static_cast<picker&>(*widget());
}

QDateTime date_picker::picked() const {
    shown().follow_clock();
    return shown().empty ? QDateTime{} : shown().dateTime();
}

bool date_picker::set_picked(const QDateTime& moment) {
    auto& picker = shown();
    const bool outside =
        (picker.lowest.isValid() && moment < picker.lowest) || (picker.highest.isValid() && moment > picker.highest);
    if (moment.isValid() ? outside : !picker.optional)
        return false;
    picker.follows_clock = false;
    const QSignalBlocker quiet{picker};
    if (moment.isValid()) {
        // The toolkit keeps a picker that shows no date on the day it has.
        if (!(picker.displayedSections() & QDateTimeEdit::DateSections_Mask))
            picker.setDateRange(moment.date(), moment.date());
        picker.setDateTime(moment);
    }
    picker.set_empty(!moment.isValid());
    return true;
}

bool date_picker::set_range(const QDateTime& lowest, const QDateTime& highest) {
    if (lowest.isValid() && highest.isValid() && lowest > highest)
        return false;
    auto& picker = shown();
    picker.lowest = lowest;
    picker.highest = highest;
    const QSignalBlocker quiet{picker};
    picker.clearMinimumDateTime();
    picker.clearMaximumDateTime();
    if (lowest.isValid())
        picker.setMinimumDateTime(lowest);
    if (highest.isValid())
        picker.setMaximumDateTime(highest);
    return true;
}

QDateTime date_picker::lowest() const {
    return shown().lowest;
}
QDateTime date_picker::highest() const {
    return shown().highest;
}

bool date_picker::set_format(const QString& format) {
    shown().setDisplayFormat(format.isEmpty() ? short_date : format);
    return true;
}

void date_picker::set_optional(bool on) {
    shown().optional = on;
}
void date_picker::set_calendar(bool on) {
    shown().setCalendarPopup(on);
}

void date_picker::set_colour(area area, colour code) {
    shown().colours[static_cast<std::size_t>(area)] = code;
    if (auto* calendar = shown().calendarWidget())
        colour_calendar(*calendar, shown().colours);
}

colour date_picker::colour_of(area area) const {
    return shown().colours[static_cast<std::size_t>(area)];
}

}  // namespace host
