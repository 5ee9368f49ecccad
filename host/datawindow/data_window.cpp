/*
 * Puts a data store on screen as a control: the store holds rows and columns, a data_view draws
 * and scrolls them, and the view's cell editor holds the text being typed. set_row and set_column
 * first accept that text, then let the data_store base make the move, and last tell the view.
 * Scripts run during such calls may close the control, so a guard reference is tested before
 * members are touched again. Scroll places pass through here as named properties and are converted
 * between pixels and units.
 */
#include "host/datawindow/data_window.h"

#include "host/datawindow/cell_editor.h"
#include "host/datawindow/data_view.h"
#include "host/datawindow/entry_focus.h"
#include "host/datawindow/property_tree.h"
#include "host/style/units.h"
#include "host/value/text.h"
#include "host/window/application.h"

namespace host {

// The control base takes the new data_view as its widget, and view_ is then fetched back from
// widget(), so the base must be initialised first.
data_window::data_window(container& parent, const design& placed, const data_design& own)
    : control{parent, control_type::data_window, new data_view, placed}, view_{*static_cast<data_view*>(widget())} {
    view_.attach(*this, own.hscrollbar, own.vscrollbar);
    if (const auto name = own.dataobject; !name.isEmpty())
        set_dataobject(name);
}

// Detaches the view while this object is still whole; the store it was attached to is destroyed
// only after this body.
data_window::~data_window() {
    view_.detach();
}

void data_window::changed() {
    view_.changed();
}

void data_window::focus_moved(bool here) {
    view_.update();
    here ? view_.entry().control_entered() : view_.entry().control_left();
}

cell_editor& data_window::editor() const {
    return view_.entry().editor();
}

QString data_window::view_property(QStringView name) const {
    if (name == u"firstrowonpage")
        return QString::number(view_.rows_seen().first);
    if (name == u"lastrowonpage")
        return QString::number(view_.rows_seen().second);
    if (name == u"horizontalscrollposition")
        return QString::number(x_to_units(static_cast<int>(std::lround(view_.place().x()))));
    if (name == u"verticalscrollposition")
        return QString::number(y_to_units(static_cast<int>(std::lround(view_.place().y()))));
    // The zoom and rulers names are answered only while a preview exists; otherwise they end in
    // the null string, like an unknown name.
    const auto* preview = view_.preview();
    if (name == u"print.preview")
        return preview ? u"yes"_s : u"no"_s;
    if (preview && name == u"print.preview.zoom")
        return QString::number(preview->zoom());
    if (preview && name == u"print.preview.rulers")
        return preview->has_rulers() ? u"yes"_s : u"no"_s;
    return {};
}

// Returns false for a name not handled here, for a zoom of 0 or less, and for zoom or rulers
// without a preview.
bool data_window::set_view_property(QStringView name, const QString& value) {
    const auto units = [&](int (*to_pixels)(int)) { return to_pixels(host::number(value).to_integer()); };
    auto* preview = view_.preview();
    // Each direction is set alone, so the other coordinate is passed back as it is.
    if (name == u"horizontalscrollposition")
        view_.scroll_to({double(units(x_to_pixels)), view_.place().y()});
    else if (name == u"verticalscrollposition")
        view_.scroll_to({view_.place().x(), double(units(y_to_pixels))});
    else if (name == u"print.preview")
        view_.set_preview(truth_word(value) == u"yes");
    else if (preview && name == u"print.preview.zoom" && host::number(value) > 0)
        preview->set_zoom(static_cast<int>(host::number(value).to_integer()));
    else if (preview && name == u"print.preview.rulers")
        preview->set_rulers(truth_word(value) == u"yes");
    else
        return false;
    return true;
}

void data_window::scroll_page(bool next) {
    if (auto* preview = view_.preview())
        return preview->show_page(preview->page() + (next ? 1 : -1));
    const auto [first, last] = view_.rows_seen();
    // The step is the difference of the two row numbers: with rows 11 to 20 seen and row 15
    // current, it goes to row 24 or row 6.
    scroll_to_row(row() + (last - first) * (next ? 1 : -1));
}

void data_window::restyle() {
    widget()->update();
}

/// Moves to another row or column, unless the typed text is refused. The scripts may close the control.
template <class Function>
int data_window::move_entry(const Function& move) {
    if (editor().accept() != 1)
        return -1;
    // The guard has to exist before the move, because afterwards `this` may no longer be valid to
    // ask.
    const ref<data_window> self{this};
    const int result = move();
    if (self)
        view_.entry().moved();
    return result;
}

// The id is taken before the text is accepted and turned back into a number afterwards: if row 2
// is deleted in between, the wanted row 5 is reached as row 4.
int data_window::set_row(long row) {
    // The script that takes the typed text may delete rows.
    return move_entry([this, target = row_id(row)] { return data_store::set_row(row_of(target)); });
}

int data_window::scroll_to_row(long row) {
    const ref<data_window> self{this};
    const int result = data_store::scroll_to_row(row);
    // Shows the row that is current after the call, which need not be the requested one.
    if (self)
        view_.show_row(this->row());
    return result;
}

int data_window::set_column(int column) {
    return move_entry([&] { return data_store::set_column(column); });
}

int data_window::accept_text() {
    return editor().accept();
}

bool data_window::accept_aloud(const QString& title) {
    const ref<data_window> self{this};
    if (accept_text() == 1)
        return true;
    if (self && !editor().toolTip().isEmpty())
        message_box(title, editor().toolTip() + " ...");
    // Tested again, since the control may also be closed while the message is shown.
    if (self)
        set_focus();
    return false;
}

QString data_window::edit_text() const {
    if (editor().is_open())
        return editor().text();
    // Column 0 gives "#0", which matches no object, so the result is then a null string, as it is
    // for row 0.
    const auto* object = layout().object(u"#%1"_s.arg(column()));
    return object && row() > 0 ? display_text(*object, row()) : QString{};
}

int data_window::set_edit_text(const QString& text) {
    if (!editor().is_open())
        return -1;
    editor().set_typed(text);
    return 1;
}

int data_window::select_text(int start, int length) {
    if (!editor().is_open())
        return -1;
    // Callers count characters from 1 and the editor from 0: start 3 becomes 2, and 0 or less
    // selects from the beginning.
    editor().setSelection(std::max(0, start - 1), length);
    return 1;
}

print_result data_window::print() {
    // The qualifier is needed, because inside the class the member print hides the free function.
    return host::print(*this);
}

}  // namespace host
