/*
 * Puts a masked picture of a control in its place and keeps a list of such pairs. Registering
 * takes the picture, hides the control and adds an entry; drawing and releasing find the static
 * text through that list, and the destructor releases every entry. Entries are never erased, so an
 * index stays valid after a release.
 */
#include "zu_base/colours_and_effects/nvo_transparent.h"

#include <QBitmap>

#include "host/drawing/canvas.h"
#include "host/window/control.h"
#include "host/window/handle.h"

nvo_transparent::nvo_transparent() {
    ue_paint.extend([this] {
        for (int i = 1; i <= static_cast<int>(entries_.size()); ++i) of_draw(i);
    });
}

nvo_transparent::~nvo_transparent() {
    for (int i = 1; i <= static_cast<int>(entries_.size()); ++i) of_release(i);
}

int nvo_transparent::of_register(host::control& source, host::colour transparentcolor) {
    const long handle = host::handle(source);
    if (std::any_of(entries_.begin(), entries_.end(), [&](const auto& one) { return one.source == handle; }))
        return 0;
    if (source.backcolor() == transparentcolor)
        source.set_backcolor(host::transparent);  // otherwise this colour stays at the edges of smooth letters
    QPixmap picture = host::picture_of(source);
    // Checked before the control is hidden, so a failure leaves it on the screen.
    if (picture.isNull())
        return -1;
    const auto key = host::resolve(transparentcolor).rgb();
    // Only pixels that match the key exactly drop out; a slightly different shade stays visible.
    picture.setMask(QBitmap::fromImage(picture.toImage().createMaskFromColor(key, Qt::MaskInColor)));
    source.hide();
    auto& shown = source.parent().open_user_object<host::static_text>(source.x(), source.y());
    shown.set_size(source.width(), source.height());
    shown.set_backcolor(host::transparent);
    shown.set_enabled(false);
    // The face holds its own copy of the picture, as it draws long after this method has returned.
    shown.set_face([picture](host::canvas& on) { on.picture(picture, QPoint{0, 0}); });
    entries_.push_back({handle, shown});
    return 1;
}

int nvo_transparent::of_draw(int index) {
    // An index below 1 or past the last entry makes at() throw.
    if (const auto& shown = entries_.at(index - 1).shown)
        shown->redraw();
    return 1;
}

int nvo_transparent::of_release(int index) {
    if (const auto& shown = entries_.at(index - 1).shown)
        shown->parent().close_user_object(*shown);
    return 1;
}
