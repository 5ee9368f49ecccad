#include "host/window/drag.h"

#include <QWindow>

#include "host/window/window.h"

namespace host {

void drag(window& window) {
    if (auto* handle = window.widget()->window()->windowHandle())
        handle->startSystemMove();
}

}  // namespace host
