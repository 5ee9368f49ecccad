#pragma once

#include "host/window/control.h"

class QScrollBar;

namespace host {

/// A bar with a thumb from 0 to `highest`. Its arrows and the room beside the thumb only raise events: the script moves
/// the thumb.
class h_scroll_bar : public control {
public:
    h_scroll_bar(container& parent, const design& placed, int highest = 100);

    int position() const;
    void set_position(int position);  ///< raises no event

    event<> lineleft{*this, "lineleft"};
    event<> lineright{*this, "lineright"};
    event<> pageleft{*this, "pageleft"};
    event<> pageright{*this, "pageright"};
    event<int> moved{*this, "moved"};  ///< the thumb was dragged; position() is the new one already

private:
    QScrollBar& shown() const;
};

}  // namespace host
