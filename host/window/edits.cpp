/*
 * Implements the boxes for entering text: on one line, on several and with a mask. What the user
 * enters reaches typed(), which marks it and raises ue_editchange; leaving the box, or Enter in a
 * box of one line, reaches commit(), which raises modified() if the mark is set. Texts assigned by
 * the program are put in with the widget's signals blocked, so that they raise ue_editchange but
 * don't count as typed. In a box with a mask, text_ holds the value and the widget only a view of
 * it, which changes with the focus.
 */
#include <QGuiApplication>
#include <QInputMethod>
#include <QMimeData>
#include <QMouseEvent>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QValidator>

#include "host/value/text.h"
#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/line_box.h"
#include "host/window/plain_entry.h"
#include "host/window/spinner.h"

namespace host {
namespace {

/// Turns a null text of Qt into an empty one: for scripts null is a value of its own.
QString present(const QString& text) {
    return text.isNull() ? QString{""} : text;
}

Qt::Alignment side_of(align side) {
    return (side == align::center  ? Qt::AlignHCenter
            : side == align::right ? Qt::AlignRight
                                   : Qt::AlignLeft) |
           Qt::AlignVCenter;
}

// Refuses nothing, but uses the right of a validator to rewrite the text that the box is about to
// take. The property is read at each change, so capitals can be switched off while the validator
// stays.
struct capital_entry : QValidator {
    using QValidator::QValidator;
    State validate(QString& text, int&) const override {
        if (parent()->property(capitals).toBool())
            text = text.toUpper();
        return Acceptable;
    }
};

/// What fits into a mask for a text, where "#" is a digit, or for a date. Its own characters may be left out.
QString pattern_of(const QString& mask, bool date) {
    // The mask "##-##" lets both "12-34" and "1234" through. Every piece is optional because the
    // text also has to pass in all its unfinished states while it is typed.
    QString pattern;
    for (const QChar c : mask)
        pattern += (date ? c.isLetter() : c == u'#')           ? u"\\d?"_s
                   : !date && QStringView{u"!^ax"}.contains(c) ? u".?"_s
                                                               : QRegularExpression::escape(c) + u'?';
    return pattern;
}

struct multi_line_box : QPlainTextEdit {
    using QPlainTextEdit::QPlainTextEdit;
    /// Inserts what is pasted or dropped, without the spaces and line ends that other programs copy along.
    void insertFromMimeData(const QMimeData* source) override {
        // Empty text is left out, as inserting it would still delete the selection.
        if (const auto text = trimmed(source->text()); !text.isEmpty())
            insertPlainText(text);
    }
    /// Without a selection, dragging marks text; a marked one would be moved.
    void mousePressEvent(QMouseEvent* event) override {
        if (event->button() == Qt::LeftButton && !(event->modifiers() & Qt::ShiftModifier)) {
            // Setting the cursor scrolls to it. In a box scrolled away from its cursor, the press
            // would then hit another line than the one under the mouse, so the old place is
            // restored first. With Shift the selection stays, because the click extends it.
            const int place = verticalScrollBar()->value();
            auto cursor = textCursor();
            cursor.clearSelection();
            setTextCursor(cursor);  // scrolls there
            verticalScrollBar()->setValue(place);
        }
        QPlainTextEdit::mousePressEvent(event);
    }
};

line_box* make_line_box(const design& placed, const edit_design& own) {
    auto* box = new line_box;
    box->setText(placed.text.value_or(""));
    // An unset border is not equal to false and therefore gets a frame.
    box->setFrame(placed.border != false && placed.borderstyle != border_style::none);
    box->setReadOnly(own.displayonly);
    box->setPlaceholderText(own.hint);
    box->setAttribute(Qt::WA_Hover);
    box->set_limit(own.limit);
    if (own.plain)
        box->setValidator(new plain_entry{*box});
    box->setAlignment(side_of(placed.alignment.value_or(align::left)));
    return box;
}

/// Makes the font smaller until a long amount fits: without its first digits it would read as another amount.
void fit(line_box& box, QFont face) {
    // Ends at 8 pixels even if the text is still too long. A face sized in points has a
    // pixelSize() of -1 and stays as it is.
    while (face.pixelSize() > 8 && QFontMetrics{face}.horizontalAdvance(box.text()) > box.width() - 2)
        face.setPixelSize(face.pixelSize() - 1);
    box.setFont(face);
}

}  // namespace

// Compares text() before and after instead of listening to the widget, so an assignment that reads
// the same afterwards raises nothing.
void edit::change(const std::function<void()>& assign) {
    const auto before = text();
    {
        const QSignalBlocker quiet{widget()};
        assign();
    }
    if (text() != before)
        ue_editchange();
}

void edit::typed() {
    // Marked before the event, so that a commit() during its handler already finds the change.
    typed_ = true;
    dispatch([this] { ue_editchange(); });
}

void edit::focus_moved(bool here) {
    if (!here)
        commit();
}

void edit::commit() {
    // The mark is cleared before modified() runs: should the handler move the focus, the commit()
    // that follows doesn't report the same entry twice.
    if (std::exchange(typed_, false))
        modified();
}

line_edit::line_edit(container& parent, control_type type, const design& placed, const edit_design& own)
    : edit{parent, type, make_line_box(placed, own), placed} {
    // With a validator, Qt sends returnPressed only if the text is acceptable. Leaving the box
    // after Enter reports nothing more unless something was typed in between.
    QObject::connect(&shown(), &QLineEdit::returnPressed, widget(), [this] { dispatch([this] { commit(); }); });
}

line_box& line_edit::shown() const {
    return static_cast<line_box&>(*widget());
}

void line_edit::select_text(int start, int length) {
    // Positions count from 1: start 3 and length 2 select the third and fourth characters.
    shown().setSelection(std::max(0, start - 1), std::max(0, length));
}

void line_edit::set_displayonly(bool on) {
    shown().setReadOnly(on);
}

void line_edit::set_uppercase(bool on) {
    shown().setProperty(capitals, on);
    // A box has only one validator, so one that is already there is kept.
    if (on && !shown().validator())
        shown().setValidator(new capital_entry{&shown()});
}

void line_edit::set_plain(bool on, const QString& pattern) {
    // Qt holds the validator by a guarded pointer, so deleting it also takes it off the box.
    // Otherwise set_uppercase() below would find one and not put capital_entry back.
    delete shown().validator();
    if (on)
        shown().setValidator(new plain_entry{shown(), pattern});
    else
        set_uppercase(shown().property(capitals).toBool());
    // Whether an input method is allowed can depend on the validator, so Qt has to ask again.
    QGuiApplication::inputMethod()->update(Qt::ImEnabled);
}

void line_edit::set_figure(bool on) {
    shown().set_figures(on);
}

void line_edit::select_on_click() {
    shown().set_typed_over();
}

void line_edit::show_tip(const QString& text) {
    host::show_tip(shown(), text);
}

void line_edit::set_alignment(align side) {
    shown().setAlignment(side_of(side));
}

void line_edit::set_hint(const QString& hint) {
    shown().setPlaceholderText(hint);
}

single_line_edit::single_line_edit(container& parent, const design& placed, const edit_design& own)
    : line_edit{parent, control_type::single_line_edit, placed, own} {
    set_password(own.password);
    // Connected after the designed text was put in, which therefore doesn't count as typed.
    QObject::connect(&shown(), &QLineEdit::textChanged, widget(), [this] { typed(); });
}

QString single_line_edit::text() const {
    // Outer spaces are dropped only on reading and remain in the box; in a password they count.
    return present(password() ? shown().text() : trimmed(shown().text()));
}

void single_line_edit::set_text(const QString& text) {
    // The same text keeps its selection.
    if (shown().text() != text)
        change([&] { shown().setText(text); });
}

bool single_line_edit::password() const {
    return shown().echoMode() == QLineEdit::Password;
}

void single_line_edit::set_password(bool on) {
    shown().setEchoMode(on ? QLineEdit::Password : QLineEdit::Normal);
}

multi_line_edit::multi_line_edit(container& parent, const design& placed, const edit_design& own)
    : edit{parent, control_type::multi_line_edit, new multi_line_box{placed.text.value_or("")}, placed},
      limit_{own.limit},
      last_{multi_line_edit::text()} {
    auto& box = shown();
    box.setTabChangesFocus(true);
    box.setReadOnly(own.displayonly);
    box.setPlaceholderText(own.hint);
    box.document()->setDocumentMargin(2);
    // Lines are wrapped: only spaces at their ends reach beyond the box.
    box.setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    box.setFrameShape(placed.border.value_or(true) ? QFrame::StyledPanel : QFrame::NoFrame);
    QObject::connect(&box, &QPlainTextEdit::textChanged, widget(), [this] {
        // The excess goes first: if a full box gets one more letter at the cursor and loses it
        // again, the text equals last_ and nothing is reported. The comparison also filters out
        // signals that Qt sends for mere formatting.
        shorten();
        if (const auto before = std::exchange(last_, text()); before != last_)
            typed();
    });
}

QPlainTextEdit& multi_line_edit::shown() const {
    return static_cast<QPlainTextEdit&>(*widget());
}

QString multi_line_edit::text() const {
    // The box keeps a line end as one character, but callers get two; select_text() converts their
    // positions back.
    return present(shown().toPlainText().replace('\n', "\r\n"));
}

void multi_line_edit::set_text(const QString& text) {
    change([&] {
        shown().setPlainText(limit_ > 0 ? cut(text, limit_) : text);
        // The blocked signal can't update last_, and the next one would otherwise compare with an
        // outdated text.
        last_ = this->text();
    });
}

/// Takes back what was typed or pasted beyond the limit.
void multi_line_edit::shorten() {
    // Counts code points, so an emoji is one. With a limit of 10 and 12 in the text, the 2 before
    // the cursor go, where typed or pasted text ends.
    const int excess = limit_ > 0 ? static_cast<int>(text().toUcs4().size()) - limit_ : 0;
    if (excess <= 0)
        return;
    // The removal would otherwise send textChanged and lead back into this method.
    const QSignalBlocker quiet{widget()};
    auto cursor = shown().textCursor();
    cursor.movePosition(QTextCursor::PreviousCharacter, QTextCursor::KeepAnchor, excess);
    cursor.removeSelectedText();
}

void multi_line_edit::select_text(int start, int length) {
    // Converts a position in text() to one in the box. In "ab\r\ncd" the "c" has start 5: the 4
    // characters before it are 3 without "\r", which is its place in the box. A position beyond
    // the end becomes the end.
    const auto place = [text = text()](int characters) {
        return static_cast<int>(text.left(std::max(0, characters)).remove('\r').size());
    };
    auto cursor = shown().textCursor();
    cursor.setPosition(place(start - 1));
    cursor.setPosition(place(start - 1 + length), QTextCursor::KeepAnchor);
    shown().setTextCursor(cursor);
}

void multi_line_edit::set_displayonly(bool on) {
    shown().setReadOnly(on);
}

void multi_line_edit::set_hint(const QString& hint) {
    shown().setPlaceholderText(hint);
}

/// "174530", "17:45:30" or the beginning of one.
static const QRegularExpression time_form{R"(^(\d{0,2}):?(\d{0,2}):?(\d{0,2})$)"};

/// Reads a typed time; an invalid one for 25:99.
static QTime typed_time(const QString& text) {
    // Missing parts read as 0, so "1745" gives 17:45:00 and "7" gives 07:00:00.
    const auto parts = time_form.match(text);
    return parts.hasMatch()
               ? QTime{parts.capturedView(1).toInt(), parts.capturedView(2).toInt(), parts.capturedView(3).toInt()}
               : QTime{};
}

edit_mask::edit_mask(container& parent, const design& placed, const mask_design& own)
    : line_edit{parent, control_type::edit_mask, placed, {.displayonly = own.displayonly}},
      type_{own.masktype},
      mask_{own.mask},
      text_{placed.text.value_or("")},
      last_time_{text_},
      lowest_{own.lowest} {
    show_text();
    if (own.spin)
        new spinner{shown(), [this](int by) { step(by); }};
    take_mask_type();
    QObject::connect(&shown(), &QLineEdit::textChanged, widget(), [this](const QString& now) {
        // show_text() blocks this signal, so a formatted number never replaces the exact one in
        // text_.
        text_ = present(now);
        typed();
    });
}

void edit_mask::take_mask_type() {
    const bool text = type_ == mask_type::string, date = type_ == mask_type::date || type_ == mask_type::datetime;
    // Only a string without a mask takes free text. Numbers and times pass no pattern.
    set_plain(!text || !mask_.isEmpty(), text || date ? pattern_of(mask_, date) : "");
    // In a time, a click has to place the cursor, not to select all: the small arrows change the part where it is.
    set_figure(holds_figure());
}

bool edit_mask::holds_figure() const {
    return type_ == mask_type::decimal || type_ == mask_type::numeric;
}

QString edit_mask::text() const {
    if (type_ != mask_type::time || text_.isEmpty())
        return text_;
    // For "25:99" the caller gets the time that was last set, stepped to or taken over at a change
    // of focus.
    const auto time = typed_time(text_);
    return time.isValid() ? value{time}.to_text() : last_time_;
}

void edit_mask::set_text(const QString& text) {
    if (text_ == text)
        return;
    text_ = last_time_ = present(text);
    show_text();
    ue_editchange();
}

void edit_mask::set_mask(mask_type type, const QString& mask) {
    type_ = type;
    mask_ = mask;
    take_mask_type();
    set_text("");
    // Needed as well, because set_text() returns early if the text was already empty.
    show_text();
}

void edit_mask::set_mask(const QString& mask) {
    mask_ = mask;
    show_text();
}

void edit_mask::focus_moved(bool here) {
    if (!here)
        text_ = text();
    // Only after text() has run, which still needs the old time if the entry is invalid.
    last_time_ = text_;
    show_text();
    if (here && holds_figure())
        shown().selectAll();
    // Comes last, so that a handler of modified() reads the completed text.
    edit::focus_moved(here);
}

void edit_mask::show_text() {
    const QSignalBlocker quiet{widget()};
    // The mask applies only while the box is without focus; during entry the user sees text_
    // itself.
    const auto number = holds_figure() && !has_focus() && !mask_.isEmpty() ? typed_number(text_) : std::nullopt;
    QString now = number ? format(value{*number}, mask_) : text_;
    // A number with too many decimals stays as it was typed: rounded, it would look as if it had been accepted.
    if (number && !shown().isReadOnly() && host::number(now) != *number)
        now = text_;
    // Setting even the same text would clear the selection and move the cursor to the end.
    if (now != shown().text())
        shown().setText(now);
    if (holds_figure() && shown().isReadOnly())
        fit(shown(), font());
}

void edit_mask::step(int by) {
    auto& box = shown();
    const auto caret = box.cursorPosition();
    if (type_ == mask_type::time) {
        auto parts = value{time(text())}.to_text().split(':');
        // The colons before the caret choose the part: with the caret behind "17:4" there is one,
        // so the minutes change.
        const auto part = std::min<qsizetype>(text_.left(caret).count(':'), 2);
        const int whole = part == 0 ? 24 : 60;
        // Adding the whole avoids a negative remainder: one down from hour 0 is (0 - 1 + 24) % 24
        // = 23. Nothing is carried over to the other parts.
        parts[part] = QString::number((parts[part].toInt() + by + whole) % whole).rightJustified(2, '0');
        box.setText(parts.join(':'));
        // The signal of setText() has already put the new time into text_.
        last_time_ = text_;
    } else {
        box.setText(std::max(number(text_) + by, decimal{lowest_}).to_text());
    }
    // setText() moved the caret to the end; put back, it lets the next step change the same part.
    box.setCursorPosition(caret);
}

}  // namespace host
