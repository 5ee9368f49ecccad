#pragma once

class QMenu;
class QWidget;

namespace host {

struct menu_painter;

/// A menu whose items the painter draws; without a painter Qt does.
QMenu* make_menu(menu_painter* painter, QWidget* parent = nullptr);

}  // namespace host
