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
    /// What was typed and not accepted is dropped.
    void close();
    /// Takes the text into the row; 1, or -1 when it was refused and stays to be mended.
    int accept();
    /// Makes up for what scripts have done to the row. False when it is no longer the current one.
    bool follow();
    /// As if typed.
    void set_typed(const QString& text);
    void open_list();

    int column() const { return column_; }
    /// Whether a click there is one into this field, and leaves nothing.
    bool is_under(QPoint place) const { return is_open() && geometry().contains(place); }
    /// What a field of this width lacks to show its figure whole, in smaller type if need be.
    int lacking(int width) const;
    /// Holds what has not been accepted yet.
    bool is_typed() const { return typed_; }
    bool refused() const { return refused_; }

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    bool focusNextPrevChild(bool next) override;

private:
    /// Its row is still the current one.
    bool stands() const;
    void edited();
    void tell_edited();
    int take();
    /// Gives the row what it held before this was typed.
    void take_back();
    /// Whether the text is still to be accepted. It is another one than was refused.
    void mark(bool typed);
    /// Tells what should have been typed, unless a script has told it. What is typed next takes its place, wherever the
    /// keyboard has been since.
    void refuse(const QString& wanted);
    /// Shows what is wrong with the text, if anything.
    void tell();
    int beside_text() const;
    void fit();
    void pick(int entry);
    QString shown_text() const;
    bool drops() const;
    /// Texts that are not in its list.
    bool allows_other() const;
    std::vector<QString> list_entries() const;
    /// The entry that is meant by a typed text: the one that is called so, begins so or else holds it, in any letter
    /// case. -1 when there is none, or when the text may stand for itself.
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
    value held_;                ///< what the row held when the editor last looked
    value first_;               ///< and before what is being typed, though a script may accept each key
    unsigned long listed_ = 0;  ///< revision of the drop-down's rows when the list was opened
    bool typed_ = false, typing_ = false, accepting_ = false, refused_ = false;
};

}  // namespace host
