#pragma once

namespace host {

class control;
class window;

/// The window follows the mouse until its button is released, as when it is held by the title bar.
void drag(window& window);
/// The same for a control, which can't be dragged out of its parent.
void drag(control& control);

}  // namespace host
