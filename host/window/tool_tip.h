#pragma once

#include <QFont>
#include <QRect>
#include <QString>
#include <memory>

#include "host/style/colour.h"

namespace host {

class control;

/// Tips of one owner: a text for each control, shown when the mouse rests on it. The last settings hold for all of
/// them.
///
/// Each registration takes the next number from 1, refused ones too. Where several tips of a control meet, the newest
/// one is shown.
class tool_tip {
public:
    enum class shape { balloon, box };
    enum class symbol { none, information, warning, error };

    tool_tip();
    ~tool_tip();

    /// The first call decides about the shape.
    void create(shape shape);
    bool created() const;

    void set_title(symbol symbol, const QString& text);  ///< an empty text shows no title line
    void set_maximum_width(int units);
    void set_backcolor(colour code);
    void set_textcolor(colour code);
    void set_font(const QFont& font);
    QFont font() const;

    /// How a tip appears. Scripts know the numbers; they add up.
    enum manner : unsigned {
        centred = 2,  ///< below the middle of its control
        tracked = 32  ///< only when `track` shows it
    };
    /// Returns the number of the tip, or -1 when there is no tip window yet.
    int add(control& target, const QString& text, unsigned manner = 0);
    void remove(control& target, int number);
    void set_text(control& target, int number, const QString& text);
    /// Sets the part of the control that has the tip, in pixels; at first all of it.
    void set_rectangle(control& target, int number, const QRect& rectangle);

    /// Shows or hides a tip at once, at the place given by `set_position`.
    void track(control& target, int number, bool on);
    void set_position(int x, int y);  ///< pixels of the screen
    /// Acts as if the mouse had moved on the control.
    void relay(control& target);

    /// The text of the tip on the screen; empty when there is none.
    QString shown_text() const;

private:
    struct tip;
    struct window;
    tip* find(const control& target, int number);
    std::unique_ptr<window> window_;
    int next_ = 1;
};

}  // namespace host
