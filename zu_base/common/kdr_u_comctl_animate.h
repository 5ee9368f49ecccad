#pragma once

#include <QTimer>

#include "host/drawing/canvas.h"
#include "host/drawing/clip.h"
#include "host/window/controls.h"

/// Plays a silent film without end.
class kdr_u_comctl_animate : public host::user_object {
public:
    kdr_u_comctl_animate(host::container& parent, const host::design& placed)
        : user_object{parent, host::design{.width = 393, .height = 96}.with(placed)} {
        set_face([this](host::canvas& on) {
            if (frame_ < film_.frames.size())
                on.picture(film_.frames[frame_], on.area().topLeft());
        });
        QObject::connect(&beat_, &QTimer::timeout, [this] {
            frame_ = (frame_ + 1) % film_.frames.size();
            redraw();
        });
    }

    /// 1, or 0 when there is no such film.
    long of_playavi(const QString& as_avifilename) {
        film_ = host::clip::load(as_avifilename);
        frame_ = 0;
        redraw();
        film_.frames.empty() ? beat_.stop() : beat_.start(film_.milliseconds);
        return !film_.frames.empty();
    }
    long of_stopplay() {
        beat_.stop();
        return 1;
    }

private:
    host::clip film_;
    std::size_t frame_ = 0;
    QTimer beat_;
};
