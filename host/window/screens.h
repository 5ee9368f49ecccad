#pragma once

#include <QWidget>

namespace host {

/// Brings windows back when their screen goes, or becomes smaller.
void follow_screens();
/// Moves the window wholly onto a screen; of one that is too large, its upper left corner.
void keep_on_screen(QWidget& top);

}  // namespace host
