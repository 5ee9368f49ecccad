#pragma once

#include <QLineEdit>

namespace host {

/// Pastes into a box of the toolkit when an event asks for that, whether by keys, menu or mouse: without line ends and
/// outer blanks, which copied cells and codes bring along. False when the event asks for something else. For the
/// `event` of each box of one line.
bool paste_line(QLineEdit& box, QEvent& event);

}  // namespace host
