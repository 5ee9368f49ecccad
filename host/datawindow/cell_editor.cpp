/*
 * Edits one cell of a data window in a text field laid over the painted one. open() takes over the
 * cell's value, look and limits, typing marks the text as typed, accept() checks it and passes the
 * change on, and close() hides the field. held_ is the stored value that the text is compared
 * with, and first_ the one that Escape returns to. Scripts run in the middle of several steps and
 * may change the value, go to another cell or close the field, so the code asks follow(),
 * is_open() or is_current() before it goes on.
 */
#include "host/datawindow/cell_editor.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QScopeGuard>
#include <QToolTip>
#include <cmath>

#include "host/datawindow/data_view.h"
#include "host/datawindow/drop_list.h"
#include "host/datawindow/edit_mask.h"
#include "host/datawindow/entry_focus.h"
#include "host/datawindow/look.h"
#include "host/style/style.h"
#include "host/value/text.h"
#include "host/window/plain_entry.h"

namespace host {
namespace {

/// The message for a refused text: what to type instead.
QString wanted(const definition::table_column& column, const QString& typed) {
    if (column.size() > 0 && typed.contains(u','))
        return u"小数请用小数点，不用逗号"_s;
    if (column.size() > 0)
        return u"请输入数字，最多 %1 位小数"_s.arg(column.size());
    if (column.kind() == column_kind::real)
        return u"请输入数字"_s;
    return is_number(column.kind()) ? u"请输入整数"_s : u"请输入正确的日期或时间"_s;
}

}  // namespace

cell_editor::cell_editor(data_view& view, entry_focus& entry, data_window& rows)
    : entry_line{&view}, view_{view}, entry_{entry}, rows_{rows}, list_{new drop_list{this}} {
    hide();
    setFrame(false);
    setFocusPolicy(Qt::ClickFocus);
    // textEdited comes only from the user's typing, textChanged from setText() as well: filling
    // the field fits the font but doesn't count as typing.
    connect(this, &entry_line::textEdited, this, &cell_editor::edited);
    connect(this, &entry_line::textChanged, this, &cell_editor::fit);
    list_->picked = [this](int entry) { pick(entry); };
}

void cell_editor::open(const band_layout::part& part, long row) {
    list_->hide();
    const auto& columns = rows_.layout().columns;
    column_ = part.column;
    type_ = &columns[column_ - 1];
    // The id is kept and not the row number, which would mean another record once a row above has
    // been deleted.
    record_ = rows_.row_id(row);
    style_ = part.style;
    held_ = first_ = rows_.item(row, column_);
    mark_typed(false);

    font_ = part.font;
    setFont(font_);
    setAlignment(part.alignment | Qt::AlignVCenter);
    auto colors = palette();
    colors.setColor(QPalette::Text, part.color);
    setPalette(colors);
    // Places the text exactly over the painted one: Qt adds 4 pixels at the left and 5 at the right, and draws it
    // lower.
    setTextMargins(look::text_indent - 4, 0, drops() ? look::arrow_width - 4 : look::text_indent - 5, 2);
    // One field serves cell after cell. Qt doesn't delete a validator that is replaced, and a cell
    // that needs none must not keep the last one.
    delete validator();
    const bool coded = drops() || !rows_.code_table(column_).empty();
    const bool text = !coded && type_->kind() == column_kind::text;
    if (!coded && (!text || rows_.describe(part.name + ".edit.codes") == u"yes"))
        setValidator(new plain_entry{*this});
    set_figures(validator() && is_number(type_->kind()));
    set_typed_over(drops());
    QGuiApplication::inputMethod()->update(Qt::ImEnabled);
    const auto* mask = style_ == entry_style::mask ? part.object->find(u"editmask.mask") : nullptr;
    // Without a limit of its own, only a plain text takes the column's size as one; for a number,
    // wanted() reads the same size as its decimals.
    set_limit(part.object->number(u"edit.limit", text ? type_->size() : 0), mask ? fixed_characters(*mask) : QString{});
    setReadOnly(rows_.describe(part.name + ".edit.displayonly") == u"yes");
    setText(shown_text());
    show();
    // After a click anywhere on the list, the open field still has the focus.
    view_.setFocusProxy(this);
}

int cell_editor::beside_text() const {
    return 2 * look::text_indent + (drops() ? look::arrow_width : 0);
}

// Returns how many pixels a number still lacks after its font has been shrunk. A text 90 wide,
// with 10 beside it, lacks 20 in a field of 80. Other kinds give 0.
int cell_editor::lacking(int width) const {
    if (!is_number(type_->kind()))
        return 0;
    const QFontMetricsF metrics{shrunk(font_, text(), width - beside_text())};
    return std::max(0, static_cast<int>(std::ceil(metrics.horizontalAdvance(text()))) + beside_text() - width);
}

// Starts from font_ each time and not from the shrunk font, so that a number gets its full size
// back when it becomes shorter.
void cell_editor::fit() {
    if (const auto fitting = is_figure(text()) ? shrunk(font_, text(), width() - beside_text()) : font_;
        font() != fitting)
        setFont(fitting);
}

// Drops typed text without storing it, so accept() must come first where the text is to be kept.
void cell_editor::close() {
    if (!is_open())
        return;
    column_ = 0;
    mark_typed(false);
    list_->hide();
    view_.setFocusProxy(nullptr);
    // Otherwise Qt would move the focus from the hidden field to another control.
    if (window()->focusWidget() == this)
        entry_.take_over();
    hide();
}

bool cell_editor::drops() const {
    return style_ == entry_style::rows || style_ == entry_style::list;
}

bool cell_editor::allows_other() const {
    return rows_.describe(type_->name + (style_ == entry_style::rows ? ".dddw.allowedit" : ".ddlb.allowedit")) ==
           u"yes";
}

// The display text is read from the current row, so the open cell must lie in it; a plain field
// without codes shows held_ instead.
QString cell_editor::shown_text() const {
    const auto* object = rows_.layout().object(u"#%1"_s.arg(column_));
    const bool coded = style_ != entry_style::edit || !rows_.code_table(column_).empty();
    return coded && object ? rows_.display_text(*object, rows_.row()) : held_.to_text();
}

bool cell_editor::is_current() const {
    return is_open() && rows_.column() == column_ && rows_.row_id(rows_.row()) == record_;
}

// Returns false only when the field was open on a cell that is no longer current, and has now been
// closed. True may also mean that it was closed before, which is why take() asks is_open() too.
bool cell_editor::follow() {
    if (!is_open())
        return true;
    // Another cell is current, or the list has other rows.
    if (!is_current()) {
        close();
        return false;
    }
    // A value stored from elsewhere replaces even typed text. take() renews held_ after a change
    // of its own, so that one isn't mistaken for a foreign one.
    if (const auto now = rows_.item(rows_.row(), column_); !(now == held_)) {
        held_ = first_ = now;
        mark_typed(false);
        setText(shown_text());
    }
    return true;
}

void cell_editor::edited() {
    // A script has deleted the row, or gone to another cell.
    if (!is_current())
        return view_.refresh();
    mark_typed(true);
    if (drops()) {
        if (const auto* child = rows_.child(type_->name);
            !list_->isVisible() || (child && child->revision() != listed_))
            open_list();
        if (const auto* child = rows_.child(type_->name); !child || !child->read_failed())
            list_->narrow(text(), meant_by(text()));
    }
    report_edited();
}

// While the flag is set, an accept() from the script raises no error about a number still being
// typed, doesn't select the text, and leaves first_ alone.
void cell_editor::report_edited() {
    in_editchanged_ = true;
    entry_.edited(text());
    in_editchanged_ = false;
}

void cell_editor::set_typed(const QString& text) {
    setText(text);
    mark_typed(true);
}

// Typing or a new value withdraws an earlier refusal. The tip on the screen is hidden only after a
// refusal here, as it may belong to another control.
void cell_editor::mark_typed(bool typed) {
    typed_ = typed;
    if (std::exchange(refused_, false))
        QToolTip::hideText();
    setToolTip({});
}

void cell_editor::refuse(const QString& wanted) {
    refused_ = true;
    setToolTip(wanted);
    show_refusal();
    // While the user is typing (a script accepts the text at each key press), the next key must not replace the text.
    if (!in_editchanged_)
        selectAll();
    view_.update();
}

void cell_editor::show_refusal() {
    if (!toolTip().isEmpty())
        show_tip(*this, toolTip());
}

// Returns 1 when the text is accepted or there was nothing to accept, and -1 when it is refused.
// first_ stays while a script accepts each key: after 5 has become 51 and then 512, Escape still
// goes back to 5.
int cell_editor::accept() {
    const int result = take();
    if (result == 1 && !in_editchanged_ && is_open())
        first_ = held_;
    return result;
}

int cell_editor::take() {
    if (!follow() || !is_open() || !typed_)
        return 1;
    const long row = rows_.row();
    const QString data = text();
    const bool chooses = drops() && !allows_other() && !data.isEmpty();
    int entry = chooses ? meant_by(data) : -1;
    // Codes may be typed themselves, such as ">=".
    if (const auto& codes = rows_.code_table(column_); chooses && entry < 0 && style_ == entry_style::list)
        if (const auto code = std::ranges::find(codes, data, &look_up::entry::data); code != codes.end())
            entry = static_cast<int>(code - codes.begin());
    const QString meant = entry < 0 ? data : list_entries()[static_cast<std::size_t>(entry)];
    const auto entered = chooses && entry < 0 ? std::nullopt : rows_.typed_value(column_, meant);
    if (!entered) {
        // When a script accepts the text at each key press, "1,0" is not wrong yet: it may become "1,005".
        if (in_editchanged_ && begins_group(data))
            return -1;
        const auto instead = chooses ? u"请从列表中选择"_s : wanted(*type_, data);
        // A script that answers 1 has dealt with the message itself, so the text is refused
        // without a tip.
        const bool explained = rows_.itemerror(row, entry_.object_of(column_), data) == 1;
        if (!rows_.alive())
            return -1;
        if (is_open())
            refuse(explained ? QString{} : instead);
        return -1;
    }
    if (meant != data)
        setText(meant);
    if (*entered == held_) {
        mark_typed(false);
        return 1;
    }
    long answer = 0;
    if (in_itemchanged_) {
        // The script of itemchanged has called accept_text: the event isn't raised again.
        rows_.set_item(row, column_, *entered);
    } else {
        in_itemchanged_ = true;
        const auto done = qScopeGuard([this] { in_itemchanged_ = false; });
        // is_current() alone isn't enough: the script may have opened this same field on another
        // cell, which is then the current one. Only the remembered pair shows that.
        const std::pair field{record_, column_};
        answer = entry_.change_item(column_, *entered);
        // The script may have gone to another cell: the lines below would change that one.
        if (!rows_.alive() || !is_current() || std::pair{record_, column_} != field)
            return 1;
    }
    // Answer 1 refuses the text, which stays typed. With 2 the field shows the stored value again,
    // and other answers leave the text.
    mark_typed(answer == 1);
    if (typed_) {
        refuse({});
        return -1;
    }
    // Read back from the store, since the script may have put another value there than the one
    // entered.
    held_ = rows_.item(rows_.row(), column_);
    if (answer == 2)
        setText(shown_text());
    return 1;
}

std::vector<QString> cell_editor::list_entries() const {
    std::vector<QString> entries;
    if (style_ == entry_style::list) {
        for (const auto& [shown, data] : rows_.code_table(column_)) entries.push_back(shown);
        return entries;
    }
    const auto* object = rows_.layout().object(u"#%1"_s.arg(column_));
    const auto* display = object ? object->find(u"dddw.displaycolumn") : nullptr;
    if (auto* child = rows_.child(type_->name); child && display) {
        entries.reserve(child->row_count());
        for (long row = 1; row <= child->row_count(); ++row) entries.push_back(child->item_text(row, *display));
    }
    return entries;
}

// Returns the index of the best match, the first among equals, or -1. With Berlin, Bern and
// Oberhof, `ber` means Berlin, `bern` means Bern and `hof` means Oberhof. An empty text is
// compared only as a whole, since it would otherwise fit the beginning of the first entry.
int cell_editor::meant_by(const QString& text) const {
    const auto entries = list_entries();
    const bool whole = text.isEmpty() || allows_other();
    int meant = -1;
    for (int i = 0, best = 0; i < static_cast<int>(entries.size()); ++i) {
        const auto& entry = entries[i];
        const int fits = entry == text                                 ? 4
                         : !entry.compare(text, Qt::CaseInsensitive)   ? 3
                         : whole                                       ? 0
                         : entry.startsWith(text, Qt::CaseInsensitive) ? 2
                         : entry.contains(text, Qt::CaseInsensitive)   ? 1
                                                                       : 0;
        if (fits > best) {
            best = fits;
            meant = i;
        }
    }
    return meant;
}

void cell_editor::open_list() {
    if (!is_open() || isReadOnly() || !drops())
        return;
    dispatch([this] {
        auto* child = rows_.child(type_->name);
        // After a failed read the rows are asked for once more. If that works, the text is looked
        // up again, unless the user has typed one.
        if (child && child->read_failed() && child->retrieve_again() >= 0 && !typed_)
            setText(shown_text());
        auto entries = list_entries();
        if (child && child->read_failed())
            entries = {u"未能读取，请稍后再点"_s};
        if (child)
            listed_ = child->revision();
        const auto current = std::ranges::find(entries, text());
        const int at = current == entries.end() ? -1 : static_cast<int>(current - entries.begin());
        list_->open(std::move(entries), at);
    });
}

// An index outside the list, such as -1 for nothing chosen, leaves the text as it is and lets
// accept() judge it.
void cell_editor::pick(int entry) {
    dispatch([&] {
        if (!follow())
            return view_.refresh();
        const auto entries = list_entries();
        if (entry >= 0 && entry < static_cast<int>(entries.size()))
            set_typed(entries[static_cast<std::size_t>(entry)]);
        accept();
        if (is_open())
            selectAll();
        view_.refresh();
    });
}

bool cell_editor::event(QEvent* event) {
    // Scripts get the key before Qt handles Tab. They may close the field.
    if (event->type() == QEvent::KeyPress && (entry_.offer_to_scripts(*static_cast<QKeyEvent*>(event)) || !is_open()))
        return true;
    return entry_line::event(event);
}

void cell_editor::keyPressEvent(QKeyEvent* event) {
    const int key = event->key();
    if (list_->isVisible()) {
        if (list_->press(*event)) {
            // An entry chosen with the arrow keys counts as typed: Tab or a click on a button accepts it too.
            const auto entries = list_entries();
            if (const auto entry = static_cast<std::size_t>(list_->chosen()); entry < entries.size())
                set_typed(entries[entry]);
            return selectAll();
        }
        if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            const int entry = list_->chosen();
            list_->hide();
            // With nothing chosen, Enter goes on to the usual handling if other texts are allowed;
            // otherwise pick() has the typed text accepted or refused.
            if (entry >= 0 || !allows_other())
                return pick(entry);
        }
        if (key == Qt::Key_Escape) {
            list_->hide();
            // Escape goes on to take_back() in the same key press only if something was typed in a
            // field limited to the entries of its list.
            if (!typed_ || allows_other())
                return;
        }
    }
    // A form has only one row, so Down opens the list of the field.
    const bool opens = key == Qt::Key_Down && (event->modifiers() & Qt::AltModifier || rows_.row_count() == 1);
    if (drops() && (key == Qt::Key_F4 || opens))
        return open_list();
    if (key == Qt::Key_Escape && (typed_ || !(held_ == first_)))
        return take_back();
    if (!entry_.press(*event))
        entry_line::keyPressEvent(event);
}

// Text that hasn't been stored is simply replaced by the stored value. Otherwise first_ is put in
// as if typed and reported, so that the script which stored the text at each key can store this
// one too.
void cell_editor::take_back() {
    if (held_ == first_) {
        mark_typed(false);
        setText(shown_text());
    } else {  // a script has stored the text at each key press
        set_typed(first_.to_text());
        report_edited();
    }
    selectAll();
    view_.update();
}

void cell_editor::paintEvent(QPaintEvent* event) {
    entry_line::paintEvent(event);
    if (!drops())
        return;
    QPainter painter{this};
    draw_arrow(painter, QRect{width() - look::arrow_width, 0, look::arrow_width, height()}, look::header_text);
}

void cell_editor::mousePressEvent(QMouseEvent* event) {
    const bool arrow = event->position().x() >= width() - look::arrow_width;
    // Noted before the list is hidden: a click on the arrow of an open list only closes it, while
    // one on the text opens it again.
    const bool was_open = list_->isVisible();
    list_->hide();
    if (!view_.press(mapToParent(event->position().toPoint()), event->button(), false) || !is_open())
        return;
    if (event->button() != Qt::LeftButton)
        return;
    if (drops()) {
        if (!was_open || !arrow)
            open_list();
        selectAll();
        return;
    }
    entry_line::mousePressEvent(event);
}

void cell_editor::mouseMoveEvent(QMouseEvent* event) {
    // From a drop-down the mouse is dragged to an entry of the list.
    if (!drops())
        entry_line::mouseMoveEvent(event);
}

// Continues a drag that the view receives: the event is copied with its position in this field's
// coordinates.
void cell_editor::take_drag(const QMouseEvent& in_view) {
    QMouseEvent here{in_view.type(),           mapFromParent(in_view.position()),
                     in_view.globalPosition(), in_view.button(),
                     in_view.buttons(),        in_view.modifiers()};
    if (here.type() == QEvent::MouseButtonPress)
        keep_selection(here);
    else
        mouseMoveEvent(&here);
}

void cell_editor::mouseDoubleClickEvent(QMouseEvent* event) {
    if (view_.press(mapToParent(event->position().toPoint()), event->button(), true) && is_open())
        entry_line::mouseDoubleClickEvent(event);
}

void cell_editor::resizeEvent(QResizeEvent* event) {
    entry_line::resizeEvent(event);
    fit();
}

void cell_editor::focusInEvent(QFocusEvent* event) {
    entry_line::focusInEvent(event);
    // The message about a refused text has disappeared while the focus was elsewhere.
    show_refusal();
    // The view paints the frame of this field and the mark of its row.
    view_.update();
}

// Leaving the field neither accepts nor drops the typed text here.
void cell_editor::focusOutEvent(QFocusEvent* event) {
    entry_line::focusOutEvent(event);
    list_->hide();
    view_.update();
}

// Qt calls this for Tab and Shift+Tab; entry_ decides where to go in place of Qt's own order of
// controls.
bool cell_editor::focusNextPrevChild(bool next) {
    list_->hide();
    return entry_.move_on(next);
}

}  // namespace host
