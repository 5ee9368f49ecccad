#pragma once

#include "host/window/container.h"
#include "host/window/control.h"

// The plain controls. Each takes the values of its place; classes derived from them take the same two arguments and
// pass their own defaults on with `design{…}.with(placed)`.

namespace host {

class static_text : public control {
public:
    static_text(container& parent, const design& placed);
    event<> clicked{*this, "clicked"};
    event<> doubleclicked{*this, "doubleclicked"};
};

/// Opens its address, and runs its script too.
class static_hyperlink : public control {
public:
    static_hyperlink(container& parent, const design& placed);
    void set_url(const QString& address);
    event<> clicked{*this, "clicked"};
};

class button : public control {
public:
    event<> clicked{*this, "clicked"};

protected:
    using control::control;
};

class command_button : public button {
public:
    command_button(container& parent, const design& placed);
};

class picture_button : public button {
public:
    picture_button(container& parent, const design& placed);
    void set_picturename(const QString& name);
};

class check_box : public button {
public:
    check_box(container& parent, const design& placed);
    bool checked() const;
    void set_checked(bool on);  ///< raises no clicked
};

/// One group for each container; clicked also comes from the one already checked.
class radio_button : public button {
public:
    radio_button(container& parent, const design& placed);
    bool checked() const;
    void set_checked(bool on);
};

class picture : public control {
public:
    picture(container& parent, const design& placed);
    const QString& picturename() const;
    /// Shows at once; a missing file shows nothing.
    void set_picturename(const QString& name);
    event<> clicked{*this, "clicked"};
    event<> doubleclicked{*this, "doubleclicked"};
};

/// What edits share: the selection, and ue_editchange on every change of the text, typed or set, inside the change.
class edit : public control {
public:
    QString text() const override = 0;
    void set_text(const QString& text) override = 0;
    virtual void select_text(int start, int length) = 0;
    virtual void set_displayonly(bool on) = 0;

    event<> ue_editchange{*this, "ue_editchange"};
    event<> modified{*this, "modified"};  ///< after Enter or the loss of focus, when the user changed the text

protected:
    using control::control;
};

class single_line_edit : public edit {
public:
    single_line_edit(container& parent, const design& placed);
    QString text() const override;
    void set_text(const QString& text) override;
    void select_text(int start, int length) override;
    void set_displayonly(bool on) override;
    bool password() const;
    void set_password(bool on);
};

class multi_line_edit : public edit {
public:
    multi_line_edit(container& parent, const design& placed);
    QString text() const override;
    void set_text(const QString& text) override;
    void select_text(int start, int length) override;
    void set_displayonly(bool on) override;
};

/// An edit that shows its text through a mask while the focus is elsewhere. `text` is what was assigned or typed, never
/// rounded or regrouped by the mask.
class edit_mask : public edit {
public:
    edit_mask(container& parent, const design& placed);
    QString text() const override;
    void set_text(const QString& text) override;
    void select_text(int start, int length) override;
    void set_displayonly(bool on) override;
    void set_mask(mask_type type, const QString& mask);
};

class drop_down_list_box : public control {
public:
    drop_down_list_box(container& parent, const design& placed);
    QString text() const override;
    void set_text(const QString& text) override;
    void add_item(const QString& text);
    void reset();
    int total_items() const;
    void select_item(int index);
    event<int> selectionchanged{*this, "selectionchanged"};
    event<> modified{*this, "modified"};
};

class group_box : public control {
public:
    group_box(container& parent, const design& placed);
};

/// A line, rectangle or round rectangle: takes no input.
class line : public control {
public:
    line(container& parent, const design& placed);
    int beginx() const;
    int beginy() const;
    int endx() const;
    int endy() const;
    void set_ends(int beginx, int beginy, int endx, int endy);
};

class rectangle : public control {
public:
    rectangle(container& parent, const design& placed);
    void set_fillcolor(colour code);
};

class round_rectangle : public control {
public:
    round_rectangle(container& parent, const design& placed);
};

/// A container that is a control of its own.
class user_object : public control, public container {
public:
    user_object(container& parent, const design& placed);
    QWidget* surface() const override { return widget(); }
    window& holding_window() override { return holder(); }
    event<unsigned long, int, int> resize{*this, "resize"};
};

}  // namespace host
