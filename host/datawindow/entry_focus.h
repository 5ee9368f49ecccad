#pragma once

#include <vector>

#include "host/datawindow/band_painter.h"
#include "host/datawindow/data_window.h"

namespace host {

class cell_editor;
class data_view;

/// The field of a data window that takes what is typed, and the ways from one field to the next by keys and clicks.
class entry_focus {
public:
    entry_focus(data_view& view, data_window& rows);
    ~entry_focus();
    entry_focus(const entry_focus&) = delete;
    entry_focus& operator=(const entry_focus&) = delete;

    cell_editor& editor() { return *editor_; }
    /// Whether the list has the focus, or gets it when its window is activated.
    bool is_here() const;
    /// The object in which a column of a row is edited; null when it can't be edited.
    const band_layout::part* field(int column, long row);
    /// Whether the cell is edited as text, and not with buttons.
    bool takes_text(int column, long row);
    dwobject object_of(int column) const;

    /// To be called when the control gets or loses the focus.
    void control_entered();
    void control_left();
    /// Opens the editor in the current cell, and raises itemfocuschanged when that is another one than before.
    void moved();
    /// Updates the editor after a change of rows or definition.
    void follow();
    /// Puts the editor over its field as it is scrolled now.
    void place_editor();
    /// Goes to a field as a click on this place of it does: the typed text is accepted, a list drops down, a button is
    /// pressed. Without a column (0), goes to the row. `record` is its `row_id`: scripts may move the rows meanwhile.
    void enter(long record, int column, QPointF in_object);
    /// Goes to a field without opening its list or pressing its buttons.
    void reach(long record, int column);

    /// Raises the events for a key; true when a script has handled it.
    bool offer_to_scripts(const QKeyEvent& key);
    /// Handles keys that press the buttons of a field or go to another row; false for other keys.
    bool press(const QKeyEvent& key);
    /// Goes to the next or previous field as Tab does, and out of the control after the last one.
    bool move_on(bool next);

    /// Stores a value in the current row, unless itemchanged answers 1 or 2. The value goes to this record, even if the
    /// script has sorted the rows or gone to another one. Returns the answer.
    long change_item(int column, const value& entered);

    // Called by the editor
    void edited(const QString& text);
    /// Moves the focus from the editor, which is closing, to the view.
    void take_over();

private:
    /// The columns of a row that can be entered, in the order of Tab.
    std::vector<int> field_order(long row);
    void open_editor();
    bool press_button(const QKeyEvent& key);
    void choose(const band_painter::choice& button, int column);
    /// The row that a key goes to; 0 for other keys.
    long row_for(const QKeyEvent& key);
    bool go_to(long record);
    bool is_current(long record) const { return rows_.alive() && rows_.row_id(rows_.row()) == record; }

    data_view& view_;
    data_window& rows_;
    cell_editor* const editor_;
    bool moving_ = false;
    bool leaving_ = false;
    std::pair<long, int> reported_{-1, 0};  ///< record and column of the last itemfocuschanged
};

}  // namespace host
