#pragma once

#include <QTimer>

#include "host/drawing/canvas.h"
#include "host/drawing/clip.h"
#include "host/style/units.h"
#include "host/window/controls.h"

/// Plays a silent film without end, and takes its size.
class kdr_u_comctl_animate : public host::user_object {
public:
    kdr_u_comctl_animate(host::container& parent, const host::design& placed)
        : user_object{parent, host::design{.width = 393, .height = 96}.with(placed)} {
        set_face([this](host::canvas& on) {
            if (film_.frames.empty())
                return;
            on.picture(film_.frames[frame_], on.area().topLeft());
            // The next frame comes only after this one was painted: a film that nobody sees stands still.
            if (plays_ && !beat_.isActive())
                beat_.start(film_.milliseconds);
        });
        beat_.setSingleShot(true);
        QObject::connect(&beat_, &QTimer::timeout, [this] {
            frame_ = (frame_ + 1) % film_.frames.size();
            redraw();
        });
    }

    /// 1, or 0 when there is no such film.
    long of_playavi(const QString& as_avifilename) {
        beat_.stop();
        film_ = host::clip::load(as_avifilename);
        frame_ = 0;
        plays_ = !film_.frames.empty();
        if (plays_)
            set_size(host::x_to_units(film_.frames[0].width()), host::y_to_units(film_.frames[0].height()));
        redraw();
        return plays_;
    }
    long of_stopplay() {
        plays_ = false;
        beat_.stop();
        return 1;
    }

private:
    host::clip film_;
    std::size_t frame_ = 0;
    bool plays_ = false;
    QTimer beat_;
};
