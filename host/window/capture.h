#pragma once

namespace host {

class control;

/// Sends all mouse events of this program to one control, in its coordinates, until `release_capture`; no button need
/// be down. When the pointer leaves the program, the control gets a move to a place outside itself.
///
/// Its event capturelost is raised when the capture ends by itself: a window or menu has opened, the control was hidden
/// or disabled, another one has captured the mouse, or the user has gone to another program.
void capture(control& by);
void release_capture();
/// Null when there is none.
control* capturing();

}  // namespace host
