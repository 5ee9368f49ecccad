#pragma once

#include <QPixmap>
#include <QString>
#include <optional>

namespace host {

/// The picture of a file or, for a name ending in "!", of the built-in set, at this size in pixels and the screen's
/// resolution, stretched or as large as fits in. An empty size is the picture's own. A picture that does not exist is
/// null.
QPixmap load_picture(const QString& name, QSize size = {}, Qt::AspectRatioMode shape = Qt::IgnoreAspectRatio);
QSize picture_size(const QString& name);
/// Makes an opaque picture transparent where it has this colour; without one, where it has that of its upper left
/// corner.
QPixmap load_without_ground(const QString& name, QSize size = {}, std::optional<QColor> ground = {});

}  // namespace host
