#pragma once

namespace host {

class window;

/// The window follows the mouse until its button is released, as when it is held by the title bar.
void drag(window& window);

}  // namespace host
