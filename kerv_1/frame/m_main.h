#pragma once

#include "host/menu/menu.h"

/// The menu of frames. It has no items: everything opens from the home sheet.
class m_main : public host::menu_item {};
