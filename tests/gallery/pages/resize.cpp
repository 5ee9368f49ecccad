/*
 * Opens two windows that adapt their controls to their size, one as a dialog and one as a main
 * window. Both hold an edit near the top left and a button far to the lower right, so that moving
 * and stretching can be seen when the window is resized.
 */
#include "kerv_2/autoresize/w_autoresize.h"
#include "tests/gallery/gallery.h"
#include "zu_base/common/kdr_u_sle.h"
#include "zu_base/resize/w_autosize.h"

namespace {

struct w_framed : w_autosize {
    w_framed() : w_autosize{{.title = "w_autosize"}} {}
    kdr_u_sle sle_1{*this, {.x = 200, .y = 200, .width = 800}};
    host::command_button cb_1{*this, {.x = 1800, .y = 1100, .width = 500, .height = 100, .text = "确定"}};
};
struct w_main : w_autoresize {
    w_main() : w_autoresize{{.title = "w_autoresize"}} {}
    kdr_u_sle sle_1{*this, {.x = 200, .y = 200, .width = 1800}};
    host::command_button cb_1{*this, {.x = 3800, .y = 2500, .width = 500, .height = 100, .text = "确定"}};
};
const gallery::entry<gallery::opens<w_framed>> e1{"w_autosize", "A dialog that can be resized, with its frame"};
const gallery::entry<gallery::opens<w_main>> e2{"w_autoresize", "A main window whose controls grow with it"};

}  // namespace
