/*
 * Finds a cursor by name, first among the shapes that Qt has, then as a picture. An empty name, or
 * one that gives no picture, yields nothing.
 */
#include "host/window/pointer.h"

#include "host/system/pictures.h"

namespace host {

std::optional<QCursor> pointer(const QString& name) {
    static constexpr std::pair<const char*, Qt::CursorShape> known[] = {
        {"hyperlink!", Qt::PointingHandCursor},
        {"arrow!", Qt::ArrowCursor},
        {"hourglass!", Qt::WaitCursor},
        {"sizewe!", Qt::SizeHorCursor},
        {"sizens!", Qt::SizeVerCursor},
        {"sizenesw!", Qt::SizeBDiagCursor},
        {"sizenwse!", Qt::SizeFDiagCursor},
        {"sizeall!", Qt::SizeAllCursor},
        {"ibeam!", Qt::IBeamCursor},
        {"cross!", Qt::CrossCursor},
        {"res\\hand.cur", Qt::OpenHandCursor},
        {"res\\hand2.cur", Qt::ClosedHandCursor},
    };
    if (name.isEmpty())
        return {};
    // The table comes first and ignores case, so "ARROW!" or "RES\HAND.CUR" gets Qt's shape and is
    // not loaded as a picture.
    for (const auto& [known_name, shape] : known)
        if (name.compare(QLatin1StringView{known_name}, Qt::CaseInsensitive) == 0)
            return QCursor{shape};
    // The hot spot is the upper left corner of the picture.
    if (const auto drawn = load_picture(name); !drawn.isNull())
        return QCursor{drawn, 0, 0};
    return {};
}

}  // namespace host
