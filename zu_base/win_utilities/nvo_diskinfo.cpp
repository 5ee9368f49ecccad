#include "zu_base/win_utilities/nvo_diskinfo.h"

#include <optional>

#include "host/system/drives.h"

static std::optional<host::drive> drive_at(const QString& root) {
    for (const auto& one : host::drives())
        if (!root.isEmpty() && (QLatin1Char{one.letter} + QString{":\\"}).startsWith(root, Qt::CaseInsensitive))
            return one;
    return {};
}

str_diskspace nvo_diskinfo::of_getdiskfreespace(const QString& as_driver) const {
    constexpr unsigned long sectors = 8, bytes = 512, cluster = sectors * bytes;
    const auto disk = drive_at(as_driver);
    if (!disk)
        return {};
    return {sectors,
            bytes,
            static_cast<unsigned long>(disk->free) / cluster,
            static_cast<unsigned long>(disk->size) / cluster,
            static_cast<long>(disk->free >> 20),
            static_cast<long>(disk->size >> 20)};
}

long nvo_diskinfo::of_getdrivetype(const QString& as_driver) const {
    const auto disk = drive_at(as_driver);
    return disk ? disk->type : host::drive::no_root;
}

str_volume nvo_diskinfo::of_getvolumeinfo(const QString& as_volume) const {
    const auto disk = drive_at(as_volume);
    if (!disk)
        return {};
    return {disk->label.isNull() ? "" : disk->label.trimmed(), disk->serial, 255, disk->filesystem.trimmed()};
}
