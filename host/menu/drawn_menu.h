#pragma once

class QMenu;
class QWidget;

namespace host {

struct menu_painter;

/// A menu whose items the painter draws; the toolkit's own without one.
QMenu* make_menu(menu_painter* painter, QWidget* parent = nullptr);

}  // namespace host
