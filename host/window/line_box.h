#pragma once

#include "host/window/entry_line.h"

namespace host {

/// The box of a single-line edit. What getfocus selects stays selected after the click that has given the focus. A
/// click on a disabled box takes the focus away from the other controls: what is typed then was not meant for them. A
/// password is always selected whole: nobody sees where typing would go on.
class line_box : public entry_line {
public:
    line_box();

protected:
    bool event(QEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

private:
    void clean_around();

    bool clicked_into_ = false;
};

}  // namespace host
