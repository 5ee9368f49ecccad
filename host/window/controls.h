#pragma once

#include "host/keys/key_code.h"
#include "host/window/container.h"
#include "host/window/control.h"

// The plain controls. Each takes a `design`, the values of its place and look, and behind it the values that only its
// class has. Classes derived from them take the same arguments and pass their own defaults on with
// `design{…}.with(placed)`.

class QAbstractButton;
class QComboBox;
class QPainter;
class QPen;
class QPlainTextEdit;

namespace host {

class line_box;

class static_text : public control {
public:
    static_text(container& parent, const design& placed);
    event<> clicked{*this, "clicked"};
    event<> doubleclicked{*this, "doubleclicked"};

protected:
    static_text(container& parent, control_type type, const design& placed);
    void restyle() override;
    void retext() override;

private:
    void paint(QPainter& painter) const;
    align alignment_;
    std::optional<colour> bordercolor_;
};

/// A text that runs its script and opens its address when it is clicked.
class static_hyperlink : public static_text {
public:
    static_hyperlink(container& parent, const design& placed, const QString& url = "");
    const QString& url() const { return url_; }
    void set_url(const QString& address) { url_ = address; }

private:
    QString url_;
};

class button : public control {
public:
    event<> clicked{*this, "clicked"};

protected:
    button(container& parent, control_type type, QAbstractButton* widget, const design& placed);
    void retext() override;
    QAbstractButton& shown() const;
};

struct button_design {
    bool is_default = false;  ///< Enter presses it, unless another button has the focus
    bool cancel = false;      ///< Esc presses it
    bool steps = false;       ///< a double click presses it twice
    bool leading = false;     ///< blue like a default button: the main action of its window or page
};

class command_button : public button {
public:
    command_button(container& parent, const design& placed, const button_design& own = {});
    bool is_default() const { return default_; }
    bool is_cancel() const { return cancel_; }
    void set_default(bool on);
    void set_cancel(bool on) { cancel_ = on; }

protected:
    command_button(container& parent, control_type type, const design& placed, const button_design& own);

private:
    bool default_ = false, cancel_ = false;
    const bool leading_;
};

struct picture_button_design {
    QString picturename, disabledname;
};

class picture_button : public command_button {
public:
    picture_button(container& parent, const design& placed, const picture_button_design& own = {});
    const QString& picturename() const { return picturename_; }
    void set_picturename(const QString& name);

protected:
    void arrange() override;

private:
    void show_picture();
    QString picturename_, disabledname_;
};

struct check_design {
    bool checked = false;
    std::optional<bool> lefttext;
};

/// A button that stays checked.
class check_button : public button {
public:
    bool checked() const;
    virtual void set_checked(bool on);  ///< raises no clicked

protected:
    check_button(container& parent, control_type type, QAbstractButton* widget, const design& placed,
                 const check_design& own);
    void restyle() override;
};

class check_box : public check_button {
public:
    check_box(container& parent, const design& placed, const check_design& own = {});
};

/// All radio buttons of a container are one group. A click on the checked one raises clicked as well.
class radio_button : public check_button {
public:
    radio_button(container& parent, const design& placed, const check_design& own = {});
    void set_checked(bool on) override;
};

struct picture_design {
    QString picturename;
    bool originalsize = false;  ///< the picture's own size, not that of the place
};

class picture : public control {
public:
    picture(container& parent, const design& placed, const picture_design& own = {});
    const QString& picturename() const { return picturename_; }
    /// Shows the picture at once; a missing file shows nothing.
    void set_picturename(const QString& name);
    event<> clicked{*this, "clicked"};
    event<> doubleclicked{*this, "doubleclicked"};

private:
    void take_original_size();
    QString picturename_;
    bool originalsize_;
};

struct edit_design {
    bool displayonly = false, password = false;
    bool plain = false;  ///< takes numbers or codes: no input method
    int limit = 0;       ///< in characters; 0 = no limit
    QString hint;        ///< seen while the box is empty, never part of its text
};

/// What all edits share: the selection, and ue_editchange, which runs inside every change of the text, typed or set.
class edit : public control {
public:
    QString text() const override = 0;
    void set_text(const QString& text) override = 0;
    virtual void select_text(int start, int length) = 0;
    virtual void set_displayonly(bool on) = 0;
    virtual void set_hint(const QString& hint) = 0;
    /// Lets Enter act in this box even when it comes too quickly after the Enter that led here: for boxes where it
    /// stores nothing, or nothing that isn't easily changed. A further quick Enter does nothing.
    void let_enter_hurry() { enter_may_hurry_ = true; }
    bool enter_may_hurry() const { return enter_may_hurry_; }
    /// Runs the script when Enter is pressed in this box; one that leads to the next box calls `press_tab`. Unless it
    /// returns true, Enter then presses the button that has the focus now, or the default one.
    template <class Script>
    void on_enter(Script script) {
        ue_keydown.extend([script](int key, unsigned long) {
            if constexpr (std::is_void_v<std::invoke_result_t<const Script&>>) {
                if (key == key_enter)
                    script();
            } else {
                return key == key_enter && script();
            }
        });
    }

    event<> ue_editchange{*this, "ue_editchange"};
    event<> modified{*this, "modified"};  ///< after Enter or the loss of focus, when the user changed the text

protected:
    using control::control;
    void focus_moved(bool here) override;
    /// Runs an assignment to the box with its signals blocked, and then ue_editchange if the text has changed:
    /// exceptions of the script reach the caller instead of Qt.
    void change(const std::function<void()>& assign);
    /// To be called when the user has changed the text.
    void typed();
    /// Raises modified if the user has typed since.
    void commit();

private:
    bool typed_ = false, enter_may_hurry_ = false;
};

/// An edit of one line.
class line_edit : public edit {
public:
    void select_text(int start, int length) override;
    void set_displayonly(bool on) override;
    void set_uppercase(bool on);  ///< for typed text
    void select_on_click();       ///< a click selects the whole text, so that typing replaces it
    void set_alignment(align side);
    void set_hint(const QString& hint) override;
    void show_tip(const QString& text);  ///< shows a short message below the box; empty hides it

protected:
    line_edit(container& parent, control_type type, const design& placed, const edit_design& own);
    line_box& shown() const;
    /// Takes numbers or codes, as in the design; only those that fit the pattern, if there is one.
    void set_plain(bool on, const QString& pattern = {});
    void set_figure(bool on);  ///< takes a number: a click selects all of it
};

class single_line_edit : public line_edit {
public:
    single_line_edit(container& parent, const design& placed, const edit_design& own = {});
    using line_edit::set_figure, line_edit::set_plain;
    /// Without the spaces at its ends, which nobody sees: a code with one would be another code. A password has them.
    QString text() const override;
    void set_text(const QString& text) override;
    bool password() const;
    void set_password(bool on);
};

class multi_line_edit : public edit {
public:
    multi_line_edit(container& parent, const design& placed, const edit_design& own = {});
    /// Lines end with CR LF.
    QString text() const override;
    void set_text(const QString& text) override;
    void select_text(int start, int length) override;
    void set_displayonly(bool on) override;
    void set_hint(const QString& hint) override;

private:
    QPlainTextEdit& shown() const;
    void shorten();
    int limit_;
    QString last_;
};

struct mask_design {
    bool displayonly = false;
    QString mask;
    mask_type masktype = mask_type::numeric;
    bool spin = false;  ///< small arrows
    int lowest = 0;     ///< for the arrows
};

/// An edit that shows its text through a mask while the focus is elsewhere. `text` is what was assigned or typed, never
/// rounded or regrouped by the mask. It may be no number: scripts have to refuse such a text as a whole, since a part
/// of it would be another number.
class edit_mask : public line_edit {
public:
    edit_mask(container& parent, const design& placed, const mask_design& own = {});
    QString text() const override;
    void set_text(const QString& text) override;
    const QString& mask() const { return mask_; }
    /// Empties the field.
    void set_mask(mask_type type, const QString& mask);
    /// Keeps the text.
    void set_mask(const QString& mask);

protected:
    void focus_moved(bool here) override;

private:
    bool holds_figure() const;
    void take_mask_type();
    void show_text();
    /// Does what the small arrows do: changes a number by 1, or the part of a time where the cursor is.
    void step(int by);

    mask_type type_;
    QString mask_, text_;
    QString last_time_;  ///< from before the typing; comes back when no time was typed
    int lowest_;
};

struct choice_design {
    std::vector<QString> item;
    bool allowedit = false, sorted = false;
};

class drop_down_list_box : public control {
public:
    drop_down_list_box(container& parent, const design& placed, const choice_design& own = {});
    QString text() const override;
    void set_text(const QString& text) override;
    void add_item(const QString& text);
    void reset();
    int total_items() const;
    QString item(int index) const;
    /// From 1; 0 = none.
    void select_item(int index);
    event<int> selectionchanged{*this, "selectionchanged"};
    /// Raised after a choice in the list. Where text can be typed, a choice by keys counts only after Enter or the loss
    /// of focus, as typed text does.
    event<> modified{*this, "modified"};

private:
    QComboBox& shown() const;
};

class group_box : public control {
public:
    group_box(container& parent, const design& placed);

protected:
    void retext() override;

private:
    void paint(QPainter& painter) const;
};

struct shape_design {
    colour linecolor = 134217750, fillcolor = white;
    int linethickness = 4, cornerheight = 0, cornerwidth = 0;
};

/// A line, rectangle or round rectangle: takes no input.
class drawing : public control {
public:
    colour linecolor() const { return linecolor_; }

protected:
    drawing(container& parent, control_type type, const design& placed, colour linecolor, int linethickness);
    virtual void paint(QPainter& painter) const = 0;
    QPen pen() const;

private:
    colour linecolor_;
    int linethickness_;
};

struct line_design {
    int beginx = 0, beginy = 0, endx = 0, endy = 0;
    colour linecolor = 134217750;
    int linethickness = 4;
};

class line : public drawing {
public:
    line(container& parent, const design& placed, const line_design& own);
    int beginx() const { return beginx_; }
    int beginy() const { return beginy_; }
    int endx() const { return endx_; }
    int endy() const { return endy_; }
    void set_ends(int beginx, int beginy, int endx, int endy);

protected:
    void arrange() override;

private:
    void paint(QPainter& painter) const override;
    int beginx_, beginy_, endx_, endy_;
};

class rectangle : public drawing {
public:
    rectangle(container& parent, const design& placed, const shape_design& own = {});
    colour fillcolor() const { return fillcolor_; }
    void set_fillcolor(colour code);

protected:
    rectangle(container& parent, control_type type, const design& placed, const shape_design& own);
    void paint(QPainter& painter) const override;

private:
    colour fillcolor_;
    int cornerwidth_, cornerheight_;
};

class round_rectangle : public rectangle {
public:
    round_rectangle(container& parent, const design& placed,
                    const shape_design& own = {.cornerheight = 40, .cornerwidth = 46});
};

/// A container that is a control of its own.
class user_object : public control, public container {
public:
    user_object(container& parent, const design& placed);
    QWidget* surface() const override { return widget(); }
    window& holding_window() override { return holder(); }
    event<unsigned long, int, int> resize{*this, "resize"};

protected:
    void arrange() override;
};

}  // namespace host
