/*
 * Keeps one text editor over the current field of a data window and turns keys, clicks and focus
 * changes into moves between fields. A change of field takes effect in moved(), which opens the
 * editor where the rows now stand and raises itemfocuschanged if the field is another one. Events
 * may run scripts that close the window or reorder the rows, which is why rows_.alive() is tested
 * afterwards and targets are held as record ids. The flags moving_ and leaving_ keep row and focus
 * changes made here from starting these steps again.
 */
#include "host/datawindow/entry_focus.h"

#include <QApplication>
#include <QKeyEvent>
#include <QScopeGuard>
#include <algorithm>

#include "host/datawindow/cell_editor.h"
#include "host/datawindow/data_view.h"
#include "host/keys/key_code.h"
#include "host/window/input.h"
#include "host/window/window_parts.h"

namespace host {

entry_focus::entry_focus(data_view& view, data_window& rows)
    : view_{view}, rows_{rows}, editor_{new cell_editor{view, *this, rows}} {}

entry_focus::~entry_focus() {
    delete editor_;
}

bool entry_focus::is_here() const {
    const auto* there = view_.window()->focusWidget();
    return there && (there == &view_ || there == editor_);
}

const band_layout::part* entry_focus::field(int column, long row) {
    auto& painter = view_.painter();
    const auto& layout = painter.measured();
    if (view_.preview() || layout.read_only || !view_.isEnabled() || row < 1 || row > rows_.row_count())
        return nullptr;
    // With across at 3, row 5 stands at side 1, the second of three places: (5 - 1) % 3.
    const int side = static_cast<int>((row - 1) % layout.across);
    for (const auto& part : layout.parts)
        if (part.kind == part_kind::column && part.column == column && part.band == band::detail &&
            part.across == side && part.tabsequence > 0 && painter.shown(part, row) && !painter.locked(part, row))
            return &part;
    return nullptr;
}

bool entry_focus::takes_text(int column, long row) {
    const auto* part = column > 0 ? field(column, row) : nullptr;
    return part && !part->has_buttons();
}

// A column may be drawn by several parts; the one that field() finds counts, so that a column
// comes once. Parts with the same tabsequence keep their order in the layout: sequences 20, 10, 20
// for columns 3, 1, 2 give 1, 3, 2.
std::vector<int> entry_focus::field_order(long row) {
    std::vector<std::pair<int, int>> found;
    for (const auto& part : view_.painter().measured().parts)
        if (part.tabsequence > 0 && field(part.column, row) == &part)
            found.emplace_back(part.tabsequence, part.column);
    std::ranges::stable_sort(found, {}, &std::pair<int, int>::first);
    std::vector<int> columns;
    for (const auto& [sequence, column] : found) columns.push_back(column);
    return columns;
}

dwobject entry_focus::object_of(int column) const {
    const auto& columns = rows_.layout().columns;
    if (column < 1 || column > static_cast<int>(columns.size()))
        return {};
    return {columns[column - 1].name, u"detail"_s, u"column"_s};
}

// The current field

void entry_focus::control_entered() {
    // A click into the list goes to a field itself, after its clicked event.
    const bool clicked =
        QApplication::mouseButtons() != Qt::NoButton && view_.rect().contains(view_.mapFromGlobal(QCursor::pos()));
    // leaving_ is set while take_over or move_on shifts the focus; opening an editor then would
    // pull it back.
    if (leaving_ || clicked)
        return;
    dispatch([this] {
        moved();
        if (!rows_.alive() || !editor_->is_open())
            return;
        editor_->setFocus();
        editor_->selectAll();
    });
}

void entry_focus::control_left() {
    // An editor with typed text stays open, so that the text is not dropped.
    if (!editor_->is_typed())
        editor_->close();
}

void entry_focus::take_over() {
    // The former value is put back, and not false, because a caller such as move_on may have set
    // the flag and still need it.
    const bool before = std::exchange(leaving_, true);
    view_.setFocus();
    leaving_ = before;
}

// Works only while the focus is here. If the current column can't be entered in this row, the
// first one in tab order becomes current; in a row without any, the editor closes.
void entry_focus::open_editor() {
    if (!is_here() || leaving_)
        return;
    const long row = rows_.row();
    const auto* part = field(rows_.column(), row);
    if (!part) {
        const auto order = field_order(row);
        if (order.empty())
            return editor_->close();
        // The qualified call runs data_store's own set_column and no override in data_window.
        // moved() reads the column again afterwards, and so reports the one chosen here.
        rows_.data_store::set_column(order.front());
        part = field(order.front(), row);
        if (!part)
            return editor_->close();
    }
    if (part->has_buttons()) {
        editor_->close();
        if (!view_.hasFocus())
            view_.setFocus();
        return;
    }
    rows_.choose_row();
    editor_->open(*part, row);
    place_editor();
    editor_->setFocus();
    editor_->selectAll();
}

void entry_focus::place_editor() {
    if (!editor_->is_open())
        return;
    const auto* part = field(editor_->column(), rows_.row());
    if (!part || part->has_buttons())
        return editor_->close();
    QRect place = view_.place_of(*part, rows_.row()).toRect().adjusted(1, 1, -1, -1);
    // An editor that needs more width than its place has grows away from the aligned edge: a
    // right-aligned one that starts at 100 and lacks 20 starts at 80 instead.
    const int lacking = editor_->lacking(place.width());
    if (part->alignment & Qt::AlignRight)
        place.setLeft(place.left() - lacking);
    else
        place.setRight(place.right() + lacking);
    editor_->setGeometry(place);
    const QRect seen = place & view_.body();
    // When nothing is seen, a pixel outside the editor is the mask: an empty region would count as
    // no mask, and hiding the widget would take its focus.
    if (seen == place)
        editor_->clearMask();
    else
        editor_->setMask(seen.isEmpty() ? QRegion{-1, -1, 1, 1} : QRegion{seen.translated(-place.topLeft())});
}

void entry_focus::follow() {
    if (editor_->follow())
        place_editor();
    else
        open_editor();
}

void entry_focus::moved() {
    // reach() sets row and column in two steps and calls this once at the end; a call in between
    // would report a field that is only passed through.
    if (moving_)
        return;
    view_.refresh();
    const long row = rows_.row();
    const std::pair now{rows_.row_id(row), rows_.column()};
    if (now == reported_ && (editor_->is_open() || !is_here()))
        return;
    open_editor();
    // After a click the list is not scrolled: the field would move away from the mouse.
    if (is_here() && QApplication::mouseButtons() == Qt::NoButton)
        if (const auto* part = field(rows_.column(), row))
            view_.show_field(*part, row);
    // reported_ changes before the event is raised, so that a script that leads back here doesn't
    // get the same event again. The column is read anew because open_editor may have chosen
    // another.
    const std::pair before = std::exchange(reported_, std::pair{now.first, rows_.column()});
    if (before != reported_ && row > 0)
        rows_.itemfocuschanged(row, object_of(rows_.column()));
}

void entry_focus::reach(long record, int column) {
    {
        moving_ = true;
        // The inner block ends before moved(), which does nothing while moving_ is set. The guard
        // also clears the flag on the early returns.
        const auto done = qScopeGuard([this] { moving_ = false; });
        if (rows_.set_row(rows_.row_of(record)) != 1 || !is_current(record))
            return;
        if (column > 0 && field(column, rows_.row()))
            rows_.set_column(column);
        if (!rows_.alive())
            return;
    }
    moved();
}

void entry_focus::enter(long record, int column, QPointF in_object) {
    reach(record, column);
    const auto* part = is_current(record) ? field(column, rows_.row()) : nullptr;
    if (!part)
        return;
    if (!part->has_buttons())
        return editor_->open_list();
    for (const auto& button : view_.painter().choices(*part))
        if (button.place.contains(in_object))
            return choose(button, column);
}

// Pressing the button whose value is held turns it back: with data "Y" and other "N", a held "Y"
// becomes "N", and anything else becomes "Y". If the result equals the held text, no event is
// raised.
void entry_focus::choose(const band_painter::choice& button, int column) {
    const QString held = rows_.item(rows_.row(), column).to_text();
    const QString data = button.data == held ? button.other : button.data;
    if (data != held)
        change_item(column, data);
}

long entry_focus::change_item(int column, const value& entered) {
    const long record = rows_.row_id(rows_.row());
    const long answer = rows_.itemchanged(rows_.row(), object_of(column), entered.to_text());
    if (answer == 1 || answer == 2 || !rows_.alive())
        return answer;
    rows_.set_item_of(record, column, entered);
    return answer;
}

void entry_focus::edited(const QString& text) {
    dispatch([&] {
        if (const auto* part = field(editor_->column(), rows_.row()))
            view_.show_field(*part, rows_.row());
        rows_.editchanged(rows_.row(), object_of(editor_->column()), text);
        if (rows_.alive())
            view_.refresh();
    });
}

// Keys

bool entry_focus::offer_to_scripts(const QKeyEvent& key) {
    const bool enter = key_code(key) == key_enter;
    if (enter && view_.read_again())
        return true;
    // Scripts would sell or open a row that nobody sees. One that is only scrolled away comes back, for the next Enter.
    if (const long row = rows_.row(); enter && row > 0 && !editor_->is_open() && !view_.sees(row)) {
        view_.show_row(row);
        return true;
    }
    if (enter)
        rows_.choose_row();
    const unsigned long held =
        (key.modifiers() & Qt::ShiftModifier ? 1 : 0) | (key.modifiers() & Qt::ControlModifier ? 2 : 0);
    return dispatch([&]() -> long {
        // kdr_dwnprocessenter runs only for Enter, and only if kdr_dwnkey has not answered 1 or
        // closed the window. A closed window counts as handled, so that the view is not brought up
        // to date for it.
        const bool done = rows_.kdr_dwnkey(key_code(key), held) == 1 || !rows_.alive() ||
                          (enter && rows_.kdr_dwnprocessenter() == 1) || !rows_.alive();
        // The key is handled with what the scripts have changed.
        if (!done)
            view_.catch_up();
        return done;
    });
}

bool entry_focus::press(const QKeyEvent& key) {
    if (press_button(key))
        return true;
    const long row = row_for(key);
    if (row < 1)
        return false;
    dispatch([&] {
        const bool enter = key_code(key) == key_enter;
        const long target = rows_.row_id(row);
        if (!rows_.accept_aloud())
            return;
        if (go_to(target))
            return enter ? input::state().moved_on(Qt::Key_Down) : void();
        // There is no other row: Enter presses the default button of the window. If the field stays open, its text is
        // selected, so that the next number doesn't continue it.
        if (enter)
            rows_.holder().parts().press_button(false);
        if (rows_.alive() && is_here())
            editor_->selectAll();
    });
    return true;
}

bool entry_focus::press_button(const QKeyEvent& key) {
    const long row = rows_.row();
    const int column = rows_.column();
    const auto* part = field(column, row);
    if (!part || !part->has_buttons())
        return false;
    const auto buttons = view_.painter().choices(*part);
    const auto now = std::ranges::find(buttons, rows_.item(row, column).to_text(), &band_painter::choice::data);
    const int code = key.key(), count = static_cast<int>(buttons.size());
    // Left goes on by count - 1, which is one back around the circle: from the first of three, (0
    // + 2) % 3 is the last. With a single button this step is 0, so Left stays free for moves
    // between rows.
    const int step = code == Qt::Key_Space || code == Qt::Key_Right ? 1 : code == Qt::Key_Left ? count - 1 : 0;
    if (step == 0 || count == 0)
        return false;
    const int from = now == buttons.end() ? -1 : static_cast<int>(now - buttons.begin());
    dispatch([&] { choose(buttons[static_cast<std::size_t>((from + step) % count)], column); });
    return true;
}

long entry_focus::row_for(const QKeyEvent& key) {
    const long here = rows_.row();
    // In a list without entry fields, Enter is left to the window.
    if (key_code(key) == key_enter && field_order(here).empty())
        return 0;
    const auto& lines = view_.lines();
    // When no row is current, the keys go to the first visible one.
    const auto below = [&](long by) { return here > 0 ? lines.row_below(here, by) : view_.rows_seen().first; };
    // In a text, Home and End move the cursor.
    const bool editing = editor_->is_open(), ends_of_text = editing && !(key.modifiers() & Qt::ControlModifier);
    switch (key.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
        case Qt::Key_Down:
            return below(1);
        case Qt::Key_Up:
            return below(-1);
        case Qt::Key_Left:
        case Qt::Key_Right:
            if (editing || lines.across() == 1 || here < 1)
                return 0;
            // At either end the clamp gives the same row: go_to then returns false, but press()
            // still counts the key as handled.
            return std::clamp(here + (key.key() == Qt::Key_Right ? 1 : -1), 1L, rows_.row_count());
        case Qt::Key_PageDown:
            return below(view_.page());
        case Qt::Key_PageUp:
            return below(-view_.page());
        case Qt::Key_Home:
            return ends_of_text ? 0 : below(-lines.count());
        case Qt::Key_End:
            return ends_of_text ? 0 : below(lines.count());
        default:
            return 0;
    }
}

bool entry_focus::go_to(long record) {
    const long row = rows_.row_of(record);
    if (row == 0 || row == rows_.row())
        return false;
    rows_.set_row(row);
    if (rows_.alive())
        view_.show_row(rows_.row());
    return true;
}

bool entry_focus::move_on(bool next) {
    bool handled = true;
    dispatch([&] {
        const int column = rows_.column();
        // When a script has gone to another column, Tab does nothing more.
        if (!rows_.accept_aloud() || !rows_.alive() || rows_.column() != column)
            return;
        const long row = rows_.row();
        const auto order = field_order(row);
        const auto here = std::ranges::find(order, column);
        if (here != order.end()) {
            if (next ? here + 1 != order.end() : here != order.begin()) {
                rows_.set_column(next ? *(here + 1) : *(here - 1));
                return;
            }
            const long other = next ? row + 1 : row - 1;
            // Before the first row and after the last one field_order is empty, because field()
            // refuses such rows; Tab then leaves the control.
            if (const auto there = field_order(other); !there.empty()) {
                reach(rows_.row_id(other), next ? there.front() : there.back());
                return;
            }
        }
        // Keeps the focus change from opening the editor again, as control_entered and open_editor
        // test the flag.
        leaving_ = true;
        const auto done = qScopeGuard([this] { leaving_ = false; });
        handled = view_.leave(next);
    });
    return handled;
}

}  // namespace host
