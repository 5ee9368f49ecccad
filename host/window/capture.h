#pragma once

namespace host {

class control;

/// Sends all mouse events of this program to one control, in its coordinates, until `release_capture`; no button need
/// be down. The control sees the pointer leave the program as a move outside of it.
///
/// Its event capturelost tells that the capture has ended by itself: a window or menu has opened, the control was
/// hidden or disabled, another one has captured the mouse, or the user has gone to another program.
void capture(control& by);
void release_capture();
/// Null when there is none.
control* capturing();

}  // namespace host
