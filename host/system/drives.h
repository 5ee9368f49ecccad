#pragma once

#include <QString>
#include <functional>
#include <vector>

namespace host {

/// A file system under a letter: C is the root of this computer, the mounted ones follow.
struct drive {
    enum kind { unknown, no_root, removable, fixed, remote, cdrom, ramdisk };
    char letter;
    QString root;
    kind type;
    QString label, filesystem;
    unsigned serial;
    long long size, free;
};
/// In the order of their letters. `set_drives` replaces the computer's drives in tests.
std::vector<drive> drives();
void set_drives(std::function<std::vector<drive>()> found);

/// The file behind "C:\folder\file.txt", in any letter case; empty when the name begins with no drive that is there.
QString path_of(const QString& name);
/// The reverse: a path as scripts write it.
QString name_of(const QString& path);

/// Whether another program has locked the file.
bool is_locked(const QString& path);
// An interrupted copy leaves no part of a file, and a file that is being moved is always whole at one of the two
// places. A file that another program has locked is not replaced.
bool copy_file(const QString& from, const QString& to, bool replace);
bool move_file(const QString& from, const QString& to, bool replace = false);

}  // namespace host
