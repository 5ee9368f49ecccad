#pragma once

#include <QPointer>
#include <QWidget>
#include <memory>

#include "host/object/event.h"
#include "host/window/design.h"

namespace host {

class canvas;
class container;
class window;

/// The built-in class of a control, whatever was derived from it.
enum class control_type {
    check_box,
    radio_button,
    command_button,
    picture,
    data_window,
    drop_down_list_box,
    drop_down_picture_list_box,
    list_box,
    multi_line_edit,
    edit_mask,
    tab,
    group_box,
    h_scroll_bar,
    list_view,
    picture_button,
    picture_list_box,
    single_line_edit,
    tree_view,
    user_object,
    v_scroll_bar,
    graph,
    ole_control,
    rich_text_edit,
    static_text,
    line,
    rectangle,
    round_rectangle,
    static_hyperlink,
    mdi_client,
    status_bar,
    progress_bar
};

/// A control on a window, a page or a user object. It is a member of its window, page or object; the first one declared
/// there lies in front.
///
/// Places and sizes are in layout units and read back as they were set.
class control : public virtual object {
public:
    ~control() override;

    control_type type_of() const { return type_; }
    container& parent() const { return parent_; }
    /// The window that holds the control, however deep.
    window& holder() const;

    int x() const { return x_; }
    int y() const { return y_; }
    int width() const { return width_; }
    int height() const { return height_; }
    void set_x(int x) { place(x, y_, width_, height_); }
    void set_y(int y) { place(x_, y, width_, height_); }
    void set_width(int width) { place(x_, y_, width, height_); }
    void set_height(int height) { place(x_, y_, width_, height); }
    void move_to(int x, int y) { place(x, y, width_, height_); }
    void set_size(int width, int height) { place(x_, y_, width, height); }
    void place(int x, int y, int width, int height);

    /// As set, whether or not the window is open.
    bool visible() const { return visible_; }
    virtual void show() { set_visible(true); }
    virtual void hide() { set_visible(false); }
    void set_visible(bool on);
    bool enabled() const { return enabled_; }
    void set_enabled(bool on);
    const QString& tag() const { return tag_; }
    void set_tag(const QString& tag) { tag_ = tag; }
    int taborder() const { return taborder_; }

    virtual QString text() const { return text_; }
    /// Every change raises ue_editchange in edits before this returns.
    virtual void set_text(const QString& text);
    colour textcolor() const { return textcolor_; }
    void set_textcolor(colour code);
    colour backcolor() const { return backcolor_; }
    void set_backcolor(colour code);
    QFont font() const;
    int weight() const { return weight_; }
    border_style borderstyle() const { return border_; }
    void set_weight(int weight);
    void set_textsize(int points);
    void set_pointer(const QString& name);
    void set_borderstyle(border_style style);

    /// Runs losefocus of the control that had the focus, and getfocus of this one, before it returns. Does nothing when
    /// this control has the focus already.
    void set_focus();
    bool has_focus() const;
    void bring_to_top();
    /// Switches painting off and on; use `painting_off` rather than calling it in pairs. On without off before paints
    /// at once.
    void set_redraw(bool on);
    /// Lets a function draw the control in place of its widget. Nested controls stay on top.
    void set_face(std::function<void(canvas&)> face);
    /// Asks for a repaint.
    void redraw();
    /// The place of the mouse in units, relative to the control.
    int pointer_x() const;
    int pointer_y() const;

    QWidget* widget() const { return widget_; }

    event<> constructor{*this, "constructor"};
    event<> destructor{*this, "destructor"};
    event<> getfocus{*this, "getfocus"};
    event<> losefocus{*this, "losefocus"};
    // Key and mouse events as Qt reports them, before the widget gets them; a script that returns 1 keeps them from it.
    // Places are in units, relative to the control.
    event<int, unsigned long> ue_keydown{*this, "ue_keydown"};
    event<int, unsigned long> ue_keyup{*this, "ue_keyup"};
    event<unsigned long, int, int> ue_mousemove{*this, "ue_mousemove"};
    event<unsigned long, int, int> ue_lbuttondown{*this, "ue_lbuttondown"};
    event<unsigned long, int, int> ue_lbuttonup{*this, "ue_lbuttonup"};
    event<unsigned long, int, int> ue_lbuttondblclk{*this, "ue_lbuttondblclk"};  ///< in place of the second press
    event<unsigned long, int, int> rbuttondown{*this, "rbuttondown"};
    event<> capturelost{*this, "capturelost"};  ///< see `capture`

protected:
    /// `widget` becomes a child of the container's; the control owns it.
    control(container& parent, control_type type, QWidget* widget, const design& values);

    // Each of these updates the widget after the values named here have changed.
    virtual void restyle();               ///< colours, font and border
    virtual void retext() {}              ///< text()
    virtual void arrange();               ///< place and size
    virtual void update_visibility();     ///< visible()
    virtual void focus_moved(bool here);  ///< before getfocus and losefocus
    /// Notes a place and size that the widget has taken by itself.
    void keep_place(int x, int y, int width, int height);

private:
    friend class container;
    friend class window;
    friend struct focus;
    void end();

    container& parent_;
    control_type type_;
    QPointer<QWidget> widget_;
    int x_ = 0, y_ = 0, width_ = 0, height_ = 0;
    bool visible_ = true, enabled_ = true, constructed_ = false, in_front_ = false, listed_ = true;
    int taborder_ = 0;
    colour textcolor_ = window_text, backcolor_ = window_background;
    QString tag_, text_;
    int textsize_ = 9, weight_ = 400;
    bool italic_ = false, underline_ = false;
    border_style border_ = border_style::none;
    std::function<void(canvas&)> face_;
    struct raw_events;
    std::unique_ptr<raw_events> raw_events_;
};

/// The control that a widget belongs to, itself or as a part; null when there is none.
control* control_of(const QWidget* widget);

/// Keeps a control or window from painting as long as this object exists.
class painting_off {
public:
    /// `updatesEnabled()` would also be false while only the window around the control doesn't paint.
    explicit painting_off(QWidget* widget)
        : widget_{widget}, before_{!widget->testAttribute(Qt::WA_ForceUpdatesDisabled)} {
        widget->setUpdatesEnabled(false);
    }
    ~painting_off() {
        if (widget_)
            widget_->setUpdatesEnabled(before_);
    }
    painting_off(const painting_off&) = delete;
    painting_off& operator=(const painting_off&) = delete;

private:
    QPointer<QWidget> widget_;
    bool before_;
};

/// What a control looks like now.
QPixmap picture_of(const control& shown);

}  // namespace host
