#pragma once

#include "host/window/entry_line.h"

namespace host {

/// The box of an edit: as low as the layouts have it. What is selected while it gets the focus by a click stays
/// selected. A click on a locked one takes the focus away from the others: what is typed then was not meant for them.
/// A password is always typed anew: nobody sees where it goes on.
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
