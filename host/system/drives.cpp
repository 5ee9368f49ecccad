#include "host/system/drives.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QFile>
#include <QFileInfo>
#include <QSaveFile>
#include <QStorageInfo>
#include <cerrno>

namespace host {
namespace {

bool can_be_pulled_out(const QString& root) {
    return root.startsWith("/media/") || root.startsWith("/run/media/");
}

drive::kind kind_of(const QStorageInfo& volume) {
    const QByteArray type = volume.fileSystemType();
    if (type == "iso9660" || type == "udf")
        return drive::cdrom;
    if (type.startsWith("nfs") || type == "cifs" || type == "smb3")
        return drive::remote;
    if (type == "tmpfs" || type == "ramfs")
        return drive::ramdisk;
    return can_be_pulled_out(volume.rootPath()) ? drive::removable : drive::fixed;
}

unsigned serial_of(const QString& root) {
    struct stat found = {};
    return stat(QFile::encodeName(root).constData(), &found) == 0 ? static_cast<unsigned>(found.st_dev) : 0;
}

std::vector<drive> mounted() {
    std::vector<drive> found;
    const auto add = [&](const QStorageInfo& volume) {
        if (found.size() < 24)
            found.push_back({static_cast<char>('C' + found.size()), volume.rootPath(), kind_of(volume), volume.name(),
                             volume.fileSystemType(), serial_of(volume.rootPath()), volume.bytesTotal(),
                             volume.bytesAvailable()});
    };
    add(QStorageInfo::root());
    for (const auto& volume : QStorageInfo::mountedVolumes())
        if (volume.isReady() && !volume.isRoot() &&
            (can_be_pulled_out(volume.rootPath()) || volume.rootPath().startsWith("/mnt/")))
            add(volume);
    return found;
}

/// What the paths on a drive begin with, before the slash.
QString beginning_of(const drive& one) {
    return one.root == "/" ? "" : one.root;
}

std::function<std::vector<drive>()> look_for_drives = mounted;

}  // namespace

std::vector<drive> drives() {
    return look_for_drives();
}

void set_drives(std::function<std::vector<drive>()> found) {
    look_for_drives = found ? std::move(found) : mounted;
}

QString path_of(const QString& name) {
    if (name.size() < 3 || name[1] != ':' || name[2] != '\\')
        return {};
    for (const auto& one : drives())
        if (name[0].toUpper() == QLatin1Char{one.letter})
            return beginning_of(one) + QString{name.sliced(2)}.replace('\\', '/');
    return {};
}

QString name_of(const QString& path) {
    const drive* holder = nullptr;
    const auto all = drives();
    for (const auto& one : all)
        if ((path + '/').startsWith(beginning_of(one) + '/') && (!holder || one.root.size() > holder->root.size()))
            holder = &one;
    if (!holder)
        return {};
    return QChar{holder->letter} + QString{":"} + path.sliced(beginning_of(*holder).size()).replace('/', '\\');
}

bool copy_file(const QString& from, const QString& to, bool replace) {
    QFile source{from};
    if (QFileInfo{to}.isDir() || (!replace && QFileInfo::exists(to)) || !source.open(QIODevice::ReadOnly))
        return false;
    QSaveFile target{to};
    if (!target.open(QIODevice::WriteOnly))
        return false;
    QByteArray part;
    while (!(part = source.read(1 << 20)).isEmpty())
        if (target.write(part) != part.size())
            return false;
    return source.error() == QFileDevice::NoError && target.setPermissions(source.permissions()) && target.commit();
}

bool move_file(const QString& from, const QString& to) {
    const auto old_name = QFile::encodeName(from), new_name = QFile::encodeName(to);
    if (QFileInfo::exists(to))
        return false;
    if (::rename(old_name.constData(), new_name.constData()) == 0)
        return true;
    // Another file system: the source goes when the copy stands.
    return errno == EXDEV && copy_file(from, to, false) && QFile::remove(from);
}

}  // namespace host
