/*
 * Passes tips on to a single host tool tip, which is created when the first one is added.
 */
#include "zu_base/common/kdr_n_tooltip.h"

#include "host/value/text.h"

int kdr_n_tooltip::addtool(host::control& object, const QString& tiptext, int flags) {
    if (!tips_.created())
        tips_.create(host::tool_tip::shape::box);
    // Counted in bytes, so Chinese text is cut after fewer characters.
    return tips_.add(object, host::cut_bytes(tiptext, 79), static_cast<unsigned>(flags));
}

void kdr_n_tooltip::settiptext(host::control& object, long uid, const QString& tiptext) {
    tips_.set_text(object, static_cast<int>(uid), host::cut_bytes(tiptext, 254));
}

void kdr_n_tooltip::updatetiprect(host::control& object, long uid, long left, long top, long right, long bottom) {
    const QPoint corner{static_cast<int>(left), static_cast<int>(top)};
    // The caller's right and bottom lie just outside, while these corners belong to the rectangle:
    // 0 to 100 covers pixels 0 to 99.
    tips_.set_rectangle(object, static_cast<int>(uid),
                        {corner, QPoint{static_cast<int>(right) - 1, static_cast<int>(bottom) - 1}});
}
