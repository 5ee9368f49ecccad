#pragma once

#include <vector>

#include "host/datawindow/band_painter.h"
#include "host/datawindow/data_window.h"

namespace host {

class cell_editor;
class data_view;

/// The entry focus of a data window: the field that takes what is typed, and the way from one to the next by keys and
/// clicks.
class entry_focus {
public:
    entry_focus(data_view& view, data_window& rows);
    ~entry_focus();
    entry_focus(const entry_focus&) = delete;
    entry_focus& operator=(const entry_focus&) = delete;

    cell_editor& editor() { return *editor_; }
    /// What is typed comes here, once the window is in use.
    bool is_here() const;
    /// Where a column of a row is entered; null when it can't be.
    const band_layout::part* field(int column, long row);
    /// Whether there is a text in it to type, copy or paste.
    bool takes_text(int column, long row);
    dwobject object_of(int column) const;

    /// The control has got the keyboard, or lost it.
    void control_entered();
    void control_left();
    /// A new row or column is the current one: the editor goes there, and itemfocuschanged tells it.
    void moved();
    /// Rows or definition have changed below it.
    void follow();
    /// Puts the editor where its field is seen now.
    void place_editor();
    /// As a click does that hits this place in the object of a column; column 0 is none. What was typed is accepted.
    void enter(long row, int column, QPointF in_object);
    /// The same without what the click does there: no list drops down, no button is pressed.
    void reach(long row, int column);

    /// Raises the events for keys; true when a script has done all there is to do.
    bool offer_to_scripts(const QKeyEvent& key);
    /// Keys that press the buttons of a field or lead to another row; false for the others.
    bool press(const QKeyEvent& key);
    /// To the next or last field, as Tab does, and out of the control behind the last one.
    bool move_on(bool next);

    /// Gives the current row what was entered in a column, unless itemchanged answers 1 or 2: the same record, wherever
    /// its scripts have put it or gone on to. Gives the answer.
    long give(int column, const value& entered);

    // What the editor passes on.
    void edited(const QString& text);
    /// It is going to close, and the view takes the keyboard from it.
    void take_over();

private:
    /// The columns of a row that can be entered, in the order of Tab.
    std::vector<int> field_order(long row);
    void open_editor();
    bool press_button(const QKeyEvent& key);
    void choose(const band_painter::choice& button, int column);
    /// Where a key leads; 0 when it leads nowhere.
    long row_for(const QKeyEvent& key);
    bool go_to(long row);

    data_view& view_;
    data_window& rows_;
    cell_editor* const editor_;
    bool on_its_way_ = false;
    bool leaving_ = false;
    std::pair<long, int> told_{-1, 0};  ///< record and column of the last itemfocuschanged
};

}  // namespace host
