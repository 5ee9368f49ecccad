#pragma once

#include <QPixmap>
#include <QString>
#include <vector>

namespace host {

/// The pictures of a silent AVI film whose frames are plain or run-length encoded bitmaps.
struct clip {
    std::vector<QPixmap> frames;
    int milliseconds = 100;  ///< for each

    /// Without frames when the file cannot be read or is no such film.
    static clip load(const QString& file);
};

}  // namespace host
