#include "host/window/date_picker.h"

#include <QCalendarWidget>
#include <QClipboard>
#include <QDateTimeEdit>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMouseEvent>
#include <QSpinBox>
#include <QStyleOption>
#include <QTableView>

#include "host/keys/key_code.h"
#include "host/value/text.h"
#include "host/window/entry_line.h"
#include "host/window/typed_date.h"

namespace host {

static const QString short_date = "yyyy-MM-dd";

/// Whether a key types something. Alt+S doesn't, though it has a text.
static bool is_text(const QKeyEvent& event) {
    return !(event.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier)) && !event.text().isEmpty() &&
           event.text()[0].isPrint();
}

class date_picker::picker : public QDateTimeEdit {
public:
    picker() { lineEdit()->installEventFilter(this); }

    bool optional = false, empty = false;
    bool refused = false;  ///< what was typed last was no date, or one outside the range
    QDateTime lowest, highest;
    calendar_colours colours = usual_calendar_colours;
    std::function<void()> changed;  ///< by the user
    std::function<bool()> tabbed_out;

    void set_empty(bool on) {
        if (std::exchange(empty, on) != on)
            lineEdit()->setText(textFromDateTime(dateTime()));
    }

    /// Shows the date again in place of what is being typed.
    void drop_typed() {
        if (typed_.empty())
            return;
        typed_.drop();
        show_date();
    }

    /// To be called when a date was set or chosen. A picker that shows today will follow the clock.
    void take_date() {
        refused = false;
        follows_clock_ = date() == today();
    }

    void add_calendar() {
        auto* calendar = make_calendar();
        setCalendarWidget(calendar);
        colour_calendar(*calendar, colours);
        // Only Enter or a click on a day chooses it: the arrow keys would change the date with each press.
        QObject::disconnect(calendar, &QCalendarWidget::selectionChanged, nullptr, nullptr);
        connect(calendar, &QCalendarWidget::clicked, this, [this] {
            take_date();
            fill();
        });
        // Enter fills an empty box only with a day that the arrow keys have reached: the first one is nobody's choice.
        connect(calendar, &QCalendarWidget::activated, this, [this] {
            if (!empty)
                take_date();
        });
        auto* days = calendar->findChild<QTableView*>();
        days->installEventFilter(this);
        // After a year was typed, no part of the calendar would have the keyboard.
        connect(calendar->findChild<QSpinBox*>(), &QSpinBox::editingFinished, days, qOverload<>(&QWidget::setFocus));
    }
    bool has_calendar() const { return calendarPopup() && displayedSections() & DateSections_Mask; }
    /// Hides the small arrows behind a calendar: a click on the edge of the box would still work them.
    void show_arrows() { setButtonSymbols(has_calendar() ? NoButtons : UpDownArrows); }

    /// Takes what has been typed as the date, or shows the old date again and a message.
    void finish() {
        if (typed_.empty())
            return;
        const QDate day = typed_.date(empty ? QDate{} : date());
        const bool all_parts = typed_.has_all_parts();
        typed_.end();
        const bool taken = day.isValid() && day >= minimumDate() && day <= maximumDate();
        if (taken) {
            setDate(day);
            take_date();
            fill();
        }
        show_date();
        // After a whole date, typing replaces all of it.
        if (all_parts)
            lineEdit()->selectAll();
        refused = !taken;
        if (refused)
            show_tip(*this, u"请输入正确的日期"_s);
    }

    /// To be called when the user has chosen or typed a date, or emptied the picker.
    void pick(bool none) {
        take_date();
        set_empty(none);
        changed();
    }
    /// Makes an empty picker show the date that it still has.
    void fill() {
        if (empty)
            pick(false);
    }

    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override {
        return query == Qt::ImEnabled ? false : QDateTimeEdit::inputMethodQuery(query);
    }

    /// Leaves typed text as it is: Qt would show 02-29 as 02-28 in most years, and then give the old month its 29th.
    QValidator::State validate(QString& text, int& place) const override {
        return typed_.empty() ? QDateTimeEdit::validate(text, place) : QValidator::Acceptable;
    }

    /// Goes on to the new day after midnight.
    void follow_clock() {
        if (!follows_clock_ || empty || !typed_.empty() || date() == today())
            return;
        const QSignalBlocker quiet{this};
        setDate(today());
    }

protected:
    QString textFromDateTime(const QDateTime& moment) const override {
        return empty ? "" : QDateTimeEdit::textFromDateTime(moment);
    }
    void keyPressEvent(QKeyEvent* event) override {
        if (is_modifier(*event))
            return event->ignore();  // some number pads send Num Lock with each digit
        if (takes_typing() && type(*event))
            return;
        finish();
        if (optional && event->key() == Qt::Key_Delete)
            return pick(true);
        if (const int key = event->key();
            has_calendar() && (key == Qt::Key_F4 || (key == Qt::Key_Down && event->modifiers() & Qt::AltModifier)))
            return open_calendar();
        if (const int step = (event->key() == Qt::Key_Right) - (event->key() == Qt::Key_Left))
            return select_section(currentSectionIndex() + step);
        // QDateTimeEdit would report a change at every Enter.
        if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
            return event->ignore();
        if (is_text(*event))
            fill();
        QDateTimeEdit::keyPressEvent(event);
    }
    void inputMethodEvent(QInputMethodEvent* event) override {
        if (takes_typing())
            type(event->commitString());
        else
            QDateTimeEdit::inputMethodEvent(event);
    }
    /// Tab leads from part to part, and out of an empty box at once: there Qt finds no part that would be the last.
    /// After a wrong date it stays, or what is typed next would replace the text of another box.
    bool focusNextPrevChild(bool next) override {
        // Qt also calls this when a script hides the picker, and nobody has pressed Tab.
        if (!isVisible())
            return QWidget::focusNextPrevChild(next);  // NOLINT(bugprone-parent-virtual-call)
        const bool typed = !typed_.empty();
        finish();
        if ((typed && refused) || (next && (empty || currentSectionIndex() == sectionCount() - 1) && tabbed_out()))
            return true;
        if (empty)
            return QWidget::focusNextPrevChild(next);  // NOLINT(bugprone-parent-virtual-call)
        return QDateTimeEdit::focusNextPrevChild(next);
    }
    void focusOutEvent(QFocusEvent* event) override {
        clicked_into_ = false;
        finish();
        QDateTimeEdit::focusOutEvent(event);
    }
    void mousePressEvent(QMouseEvent* event) override {
        clicked_into_ = true;
        finish();
        QDateTimeEdit::mousePressEvent(event);
    }
    void contextMenuEvent(QContextMenuEvent* event) override {
        if (takes_typing())
            pop_box_menu(*lineEdit(), *event, [this] { paste(); });
        else
            QDateTimeEdit::contextMenuEvent(event);
    }
    void wheelEvent(QWheelEvent* event) override {
        if (!clicked_into_)
            return event->ignore();
        finish();
        QDateTimeEdit::wheelEvent(event);
    }

private:
    // After the year, QDateTimeEdit goes on to the month by itself, and a "-" that is typed then would lead to the day.
    // So a date is read from all that was typed: digits alone, or with any separator between its parts.
    bool takes_typing() const { return displayFormat() == short_date; }

    bool type(const QKeyEvent& event) {
        const int key = event.key();
        if (event.matches(QKeySequence::Paste)) {
            paste();
            return true;
        }
        if (key == Qt::Key_Right && typed_.in_part()) {
            type(u"年"_s);  // with a "-", 05 and 12 would be a month and a day
            return true;
        }
        if (key == Qt::Key_Escape && !typed_.empty()) {
            drop_typed();
            return true;
        }
        if (key == Qt::Key_Backspace) {
            typed_.take_back();
            if (typed_.empty())
                show_date();
            else
                show_typed();
            return true;
        }
        if (is_text(event))
            type(event.text());
        return is_text(event);
    }

    void paste() {
        const QString text = trimmed(QGuiApplication::clipboard()->text());
        if (text.isEmpty())
            return;
        typed_.drop();
        lineEdit()->selectAll();
        type(text);
        finish();
    }

    /// Ignores characters that belong to no date.
    void type(const QString& text) {
        for (const QChar character : plain_characters(text)) {
            if (!typed_date::takes(character))
                continue;
            if (typed_.empty() && !character.isDigit()) {
                select_section(currentSectionIndex() + 1);
                continue;
            }
            if (typed_.empty()) {
                // What is typed over a whole date begins with the year.
                const bool all = empty || lineEdit()->selectedText() == lineEdit()->text();
                typed_.begin(all ? 0 : currentSectionIndex());
            }
            typed_.add(character);
        }
        if (typed_.is_whole())
            finish();
        else if (!typed_.empty())
            show_typed();
    }

    void show_typed() {
        const auto look = typed_.shown_in(textFromDateTime(dateTime()));
        const QSignalBlocker quiet{lineEdit()};
        lineEdit()->setText(look.text);
        lineEdit()->setSelection(look.from, look.length);
    }

    void show_date() {
        lineEdit()->setText(textFromDateTime(dateTime()));
        select_section(typed_.part());
    }

    void select_section(int index) {
        setCurrentSectionIndex(std::clamp(index, 0, sectionCount() - 1));
        if (!empty)
            setSelectedSection(currentSection());
    }
    /// Opens the calendar as a click on its arrow does.
    void open_calendar() {
        QStyleOptionComboBox box;
        box.initFrom(this);
        box.editable = true;
        const QPointF arrow =
            style()->subControlRect(QStyle::CC_ComboBox, &box, QStyle::SC_ComboBoxArrow, this).center();
        QMouseEvent press{QEvent::MouseButtonPress, arrow, mapToGlobal(arrow), Qt::LeftButton, Qt::LeftButton, {}};
        mousePressEvent(&press);
    }
    /// Ends the calendar when a character is typed there, and types it into the box.
    bool type_beside_calendar(QKeyEvent& key) {
        if (!is_text(key))
            return false;
        calendarWidget()->window()->close();
        if (!lineEdit()->hasSelectedText())
            select_section(currentSectionIndex());
        keyPressEvent(&key);
        return true;
    }
    /// A click selects the year, month or day, as the arrow keys do: typing replaces it.
    bool eventFilter(QObject* watched, QEvent* event) override {
        if (watched != lineEdit())
            return event->type() == QEvent::KeyPress && type_beside_calendar(*static_cast<QKeyEvent*>(event));
        if (event->type() == QEvent::MouseButtonPress) {
            clicked_into_ = true;
            finish();
        }
        if (event->type() == QEvent::MouseButtonRelease && !lineEdit()->hasSelectedText())
            select_section(currentSectionIndex());
        return QDateTimeEdit::eventFilter(watched, event);
    }

    typed_date typed_;  ///< typed, but not yet taken as the date
    bool follows_clock_ = true;
    bool clicked_into_ = false;  ///< since it got the focus; before, the wheel changes no date
};

date_picker::date_picker(container& parent, const design& placed)
    : control{parent, control_type::ole_control, new picker, design{.backcolor = white}.with(placed)} {
    auto& picker = shown();
    picker.setCalendarPopup(true);
    picker.setDisplayFormat(short_date);
    picker.setDateTime(now());
    picker.show_arrows();
    picker.add_calendar();
    picker.changed = [this] { dispatch([this] { changed(); }); };
    picker.tabbed_out = [this] { return dispatch([this] { return tabbed_out(); }) == 1; };
    QObject::connect(&picker, &QDateTimeEdit::dateTimeChanged, &picker, [&picker] { picker.pick(false); });
}

date_picker::picker& date_picker::shown() const {
    return static_cast<picker&>(*widget());
}

QDateTime date_picker::picked() const {
    shown().finish();
    shown().follow_clock();
    return shown().empty ? QDateTime{} : shown().dateTime();
}

bool date_picker::refused() const {
    shown().finish();
    return shown().refused;
}

bool date_picker::set_picked(const QDateTime& moment) {
    auto& picker = shown();
    const bool outside =
        (picker.lowest.isValid() && moment < picker.lowest) || (picker.highest.isValid() && moment > picker.highest);
    if (moment.isValid() ? outside : !picker.optional)
        return false;
    const QSignalBlocker quiet{picker};
    picker.drop_typed();
    if (moment.isValid()) {
        // When only the time of day is shown, QDateTimeEdit keeps its date: a range of one day changes it.
        if (!(picker.displayedSections() & QDateTimeEdit::DateSections_Mask))
            picker.setDateRange(moment.date(), moment.date());
        picker.setDateTime(moment);
    }
    picker.take_date();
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
    shown().show_arrows();
    return true;
}

void date_picker::set_optional(bool on) {
    shown().optional = on;
}
void date_picker::set_calendar(bool on) {
    shown().setCalendarPopup(on);
    shown().show_arrows();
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
