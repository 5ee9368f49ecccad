#include "host/system/pictures.h"

#include <QApplication>
#include <QBitmap>
#include <QDeadlineTimer>
#include <QFileInfo>
#include <QHash>
#include <QImageReader>
#include <QPixmapCache>

#include "host/system/files.h"

namespace host {
namespace {

/// The file of a picture. An SVG with the same name comes first, whatever ending was asked for.
QString find_picture(const QString& name) {
    if (name.endsWith(u'!'))
        return find_file("pic/stock/" + name.chopped(1) + ".svg");
    if (name.isEmpty())
        return {};
    QString base = name;
    base.replace(u'\\', u'/');
    if (const auto dot = base.lastIndexOf(u'.'); dot > base.lastIndexOf(u'/'))
        base.truncate(dot);
    for (const QString& file : {base + ".svg", "pic/" + base + ".svg", name, "pic/" + name})
        if (QString found = find_file(file); QFileInfo{found}.isFile())
            return found;
    return {};
}

/// An icon file holds its picture in several sizes: the smallest that is large enough, else the largest.
void jump_to_nearest(QImageReader& reader, QSize wanted) {
    int best = 0, best_width = 0;
    for (int i = 0; i < reader.imageCount() && reader.jumpToImage(i); ++i) {
        const int width = reader.size().width();
        if (best_width < wanted.width() ? width > best_width : width >= wanted.width() && width < best_width) {
            best = i;
            best_width = width;
        }
    }
    reader.jumpToImage(best);
}

}  // namespace

QPixmap load_picture(const QString& name, QSize size, Qt::AspectRatioMode shape) {
    const qreal ratio = qApp->devicePixelRatio();
    const QString key = QString{"%1|%2|%3|%4|%5"}.arg(name).arg(size.width()).arg(size.height()).arg(shape).arg(ratio);
    QPixmap result;
    if (QPixmapCache::find(key, &result))
        return result;

    // A list may name a missing picture in every row: the search would take too long.
    static QHash<QString, QDeadlineTimer> missing;
    if (!missing.value(name).hasExpired())
        return {};
    const QString file = find_picture(name);
    if (file.isEmpty()) {
        missing[name].setRemainingTime(1000);
        return {};
    }
    QImageReader reader{file};
    const QSize shown = size.isEmpty() ? reader.size() : reader.size().scaled(size, shape);
    jump_to_nearest(reader, shown * ratio);
    reader.setScaledSize(shown * ratio);
    result = QPixmap::fromImageReader(&reader, Qt::NoOpaqueDetection);
    result.setDevicePixelRatio(ratio);
    QPixmapCache::insert(key, result);
    return result;
}

QSize picture_size(const QString& name) {
    const QString file = find_picture(name);
    return file.isEmpty() ? QSize{} : QImageReader{file}.size();
}

QPixmap load_without_ground(const QString& name, QSize size, std::optional<QColor> ground) {
    const auto opaque = load_picture(name, size);
    if (opaque.isNull() || opaque.hasAlphaChannel())
        return opaque;
    // Scaled first, the picture would keep a rim in the colour of its ground.
    QPixmap picture{find_picture(name)};
    picture.setMask(picture.createMaskFromColor(ground.value_or(picture.toImage().pixelColor(0, 0))));
    picture = picture.scaled(opaque.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    picture.setDevicePixelRatio(opaque.devicePixelRatio());
    return picture;
}

}  // namespace host
