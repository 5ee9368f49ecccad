/*
 * Gives mounted file systems drive letters, translates between drive names and paths, and copies
 * or moves files. Both translations ask drives() anew on each call, so a list given through
 * set_drives governs them too. path_of leaves the letter case to find_file, which itself begins by
 * calling path_of; this ends because the second call gets a path without a drive letter. The
 * copying and moving functions take plain paths, not drive names.
 */
#include "host/system/drives.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QStorageInfo>
#include <QTemporaryFile>
#include <cerrno>
#include <cstring>

#include "host/system/files.h"

namespace host {
namespace {

bool can_be_pulled_out(const QString& root) {
    return root.startsWith("/media/") || root.startsWith("/run/media/");
}

drive::kind kind_of(const QStorageInfo& volume) {
    const QByteArray type = volume.fileSystemType();
    // The type is tested before the place, so a disc mounted under /media is a cdrom and not a
    // removable drive.
    if (type == "iso9660" || type == "udf")
        return drive::cdrom;
    if (type.startsWith("nfs") || type == "cifs" || type == "smb3")
        return drive::remote;
    if (type == "tmpfs" || type == "ramfs")
        return drive::ramdisk;
    return can_be_pulled_out(volume.rootPath()) ? drive::removable : drive::fixed;
}

/// The number that the volume got when it was formatted; for a volume without one, that of its device.
unsigned serial_of(const QStorageInfo& volume) {
    const auto device = QFileInfo{QFile::decodeName(volume.device())}.canonicalFilePath();
    // The links here are named by UUID: 1A2B-3C4D is read as hexadecimal 1A2B3C4D, and of a longer
    // one the last eight digits count. A device that resolves to nothing must not match a dangling
    // link, whose path is empty as well.
    for (const auto& one : QDir{"/dev/disk/by-uuid"}.entryInfoList(QDir::System | QDir::Files))
        if (!device.isEmpty() && one.canonicalFilePath() == device)
            return one.fileName().remove('-').right(8).toUInt(nullptr, 16);
    struct stat found = {};
    return stat(QFile::encodeName(volume.rootPath()).constData(), &found) == 0 ? static_cast<unsigned>(found.st_dev)
                                                                               : 0;
}

std::vector<drive> mounted() {
    std::vector<drive> found;
    const auto add = [&](const QStorageInfo& volume) {
        // Letters run from C to Z: with 23 found the next is 'C' + 23 = 'Z', and further volumes
        // are left out.
        if (found.size() < 24)
            found.push_back({static_cast<char>('C' + found.size()), volume.rootPath(), kind_of(volume), volume.name(),
                             volume.fileSystemType(), serial_of(volume), volume.bytesTotal(), volume.bytesAvailable()});
    };
    add(QStorageInfo::root());
    for (const auto& volume : QStorageInfo::mountedVolumes())
        if (volume.isReady() && !volume.isRoot() &&
            (can_be_pulled_out(volume.rootPath()) || volume.rootPath().startsWith("/mnt/")))
            add(volume);
    return found;
}

/// What all paths on a drive begin with, without the slash behind it.
QString beginning_of(const drive& one) {
    // Callers add a slash themselves, so the root has to become empty or nothing but "//" would
    // match.
    return one.root == "/" ? "" : one.root;
}

/// Copies the permissions, the time of the last change and the user's extended attributes.
void keep_attributes(int from, int to) {
    char names[4096], text[4096];
    // The names come one after another, each ended by a zero byte. On failure, or when the list
    // exceeds the buffer, the result is -1 and the loop copies nothing.
    const auto end = flistxattr(from, names, sizeof names);
    for (ssize_t at = 0; at < end; at += static_cast<ssize_t>(std::strlen(names + at)) + 1)
        if (const auto length = fgetxattr(from, names + at, text, sizeof text);
            length >= 0 && QByteArrayView{names + at}.startsWith("user."))
            fsetxattr(to, names + at, text, static_cast<std::size_t>(length), 0);
    struct stat found = {};
    if (fstat(from, &found) != 0)
        return;
    const timespec times[] = {found.st_atim, found.st_mtim};
    futimens(to, times);
    fchmod(to, found.st_mode & 0777);
}

/// Finds a file or folder in any letter case, and leaves the name of a new one as it is written.
QString in_any_case(const QString& path) {
    const auto whole = QDir::cleanPath(path);
    if (const auto found = find_file(whole); !found.isEmpty())
        return found;
    const QFileInfo file{whole};
    const auto folder = find_file(file.path());
    return folder.isEmpty() ? whole : QDir{folder}.filePath(file.fileName());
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
    if (name.size() < 2 || name[1] != ':' || (name.size() > 2 && name[2] != '\\'))
        return {};
    for (const auto& one : drives())
        if (name[0].toUpper() == QLatin1Char{one.letter})
            return in_any_case(beginning_of(one) + '/' + QString{name.sliced(2)}.replace('\\', '/'));
    return {};
}

QString name_of(const QString& path) {
    const drive* holder = nullptr;
    // The list must outlive the loop, as holder points into it.
    const auto all = drives();
    // The longest root wins: with D at /mnt/data, /mnt/data/a.txt also lies under C but becomes
    // D:\a.txt. The added slash keeps /mnt/data2 from matching D.
    for (const auto& one : all)
        if ((path + '/').startsWith(beginning_of(one) + '/') && (!holder || one.root.size() > holder->root.size()))
            holder = &one;
    if (!holder)
        return {};
    const auto below = path.sliced(beginning_of(*holder).size()).replace('/', '\\');
    return QChar{holder->letter} + QString{":"} + (below.isEmpty() ? "\\" : below);
}

bool is_locked(const QString& path) {
    QFile file{path};
    // With start and length zero the query covers the whole file, and a write lock conflicts with
    // read locks too. The flock below, if it succeeds, is given up when the file closes on return.
    struct flock other = {};
    other.l_type = F_WRLCK;
    return QFileInfo{path}.isFile() && file.open(QIODevice::ReadOnly) &&
           ((flock(file.handle(), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) ||
            (fcntl(file.handle(), F_GETLK, &other) == 0 && other.l_type != F_UNLCK));
}

bool copy_file(const QString& from, const QString& to, bool replace) {
    QFile source{from};
    const QFileInfo before{to};
    if (before.isDir() || (replace ? is_locked(to) : before.exists()) || !source.open(QIODevice::ReadOnly))
        return false;
    // Being in the target's folder allows a plain rename at the end; an early return deletes the
    // partial copy.
    QTemporaryFile target{before.path() + "/.copy-XXXXXX"};
    if (!target.open())
        return false;
    QByteArray part;
    while (!(part = source.read(1 << 20)).isEmpty())
        if (target.write(part) != part.size())
            return false;
    // An empty read means the end or an error, so the error is checked here. Flushing precedes the
    // attributes because a later write would change the copied time.
    if (source.error() != QFileDevice::NoError || !target.flush())
        return false;
    keep_attributes(source.handle(), target.handle());
    const auto made = QFile::encodeName(target.fileName()),
               name = QFile::encodeName(before.isSymLink() ? before.symLinkTarget() : to);
    // The data reach the disk before the name points to them.
    return fsync(target.handle()) == 0 && std::rename(made.constData(), name.constData()) == 0;
}

bool move_file(const QString& from, const QString& to, bool replace) {
    // A rename would silently replace an existing file, hence the test beforehand.
    if (QFileInfo{to}.isDir() || (replace ? is_locked(to) : QFileInfo::exists(to)))
        return false;
    if (std::rename(QFile::encodeName(from).constData(), QFile::encodeName(to).constData()) == 0)
        return true;
    // To another file system: copy the file first, then remove the source.
    return errno == EXDEV && copy_file(from, to, replace) && QFile::remove(from);
}

}  // namespace host
