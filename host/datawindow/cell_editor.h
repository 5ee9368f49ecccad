#pragma once

#include "host/datawindow/band_layout.h"
#include "host/datawindow/data_window.h"
#include "host/window/entry_line.h"

namespace host {

class data_view;
class drop_list;
class entry_focus;

/// The field in which the current cell is edited. It floats over the painted rows and follows them: scripts may sort,
/// fill or delete the rows while a text is being typed.
class cell_editor : public entry_line {
public:
    cell_editor(data_view& view, entry_focus& entry, data_window& rows);

    bool is_open() const { return column_ > 0; }
    void open(const band_layout::part& part, long row);
    /// Closes the field. Text that was typed but not accepted is lost.
    void close();
    /// Writes the text into the row. Returns 1, or -1 when the text is refused and stays in the field.
    int accept();
    /// Shows what scripts have changed in the cell. Returns false, and closes the field, when another cell is current
    /// now.
    bool follow();
    /// Sets a text that still has to be accepted, like a typed one.
    void set_typed(const QString& text);
    void open_list();

    int column() const { return column_; }
    /// Whether a click at this place of the view hits the open field, and so doesn't leave it. What is scrolled out of
    /// sight can't be hit.
    bool is_under(QPoint place) const { return is_open() && parentWidget()->childAt(place) == this; }
    /// Takes the press of the mouse that has opened the field, and the moves after it: they come to the view.
    void take_drag(const QMouseEvent& in_view);
    /// How many pixels a field of this width lacks to show its number whole, in a smaller font if necessary.
    int lacking(int width) const;
    /// Whether the text still has to be accepted.
    bool is_typed() const { return typed_; }
    bool refused() const { return refused_; }

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    bool focusNextPrevChild(bool next) override;

private:
    /// Whether its cell is still the current one.
    bool is_current() const;
    void edited();
    void report_edited();
    int take();
    /// Undoes the typing: the cell gets the value that it had before.
    void take_back();
    /// Records whether the text still has to be accepted, and removes the message about a refused one.
    void mark_typed(bool typed);
    /// Shows what should have been typed; empty when a script has shown a message. Selects the text, so that the next
    /// key press replaces it.
    void refuse(const QString& wanted);
    /// Shows the message about a refused text, if there is one.
    void show_refusal();
    int beside_text() const;
    void fit();
    void pick(int entry);
    QString shown_text() const;
    bool drops() const;
    /// Whether a text that isn't in the list is accepted too.
    bool allows_other() const;
    std::vector<QString> list_entries() const;
    /// Returns the entry that a typed text means: the one that is equal, else begins with the text, else contains it,
    /// in any letter case. -1 when there is none. When other texts are allowed, only an equal entry counts.
    int meant_by(const QString& text) const;

    data_view& view_;
    entry_focus& entry_;
    data_window& rows_;
    drop_list* list_;
    const definition::table_column* type_ = nullptr;
    entry_style style_ = entry_style::edit;
    QFont font_;
    long record_ = 0;
    int column_ = 0;
    value held_;                ///< the value of the cell when it was last read
    value first_;               ///< the value before the typing, for Esc; a script may store each key press
    unsigned long listed_ = 0;  ///< revision of the drop-down's rows when the list was opened
    bool typed_ = false, in_editchanged_ = false, in_itemchanged_ = false, refused_ = false;
};

}  // namespace host
