/*
 * Resolves file names with drive letters, backslashes and any letter case to existing paths, and
 * appends errors to a log. find_file turns a drive name into a path, then tries the current
 * directory, the program's folder and, for names under pic/, the folders above it. These lookups
 * all go through find_below, and the first hit wins.
 */
#include "host/system/files.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>

#include "host/system/drives.h"
#include "host/value/text.h"

namespace host {
namespace {

QString with_slashes(QString name) {
    return name.replace(u'\\', u'/');
}

/// The existing file or folder below `folder`, each part of the name in any letter case; empty when there is none.
QString find_below(const QString& folder, const QString& name) {
    QString exact = QDir::cleanPath(folder + u'/' + name);
    if (QFileInfo::exists(exact))
        return exact;
    QString found = folder;
    for (const auto& part : name.split(u'/', Qt::SkipEmptyParts)) {
        const QDir here{found};
        // An exact spelling is preferred at each level, so the folder is listed only when a part
        // differs in case.
        if (here.exists(part)) {
            found = here.filePath(part);
            continue;
        }
        const auto entries = here.entryList(QDir::AllEntries | QDir::Hidden | QDir::System);
        const auto match = std::find_if(entries.begin(), entries.end(), [&](const QString& entry) {
            return entry.compare(part, Qt::CaseInsensitive) == 0;
        });
        if (match == entries.end())
            return {};
        found = here.filePath(*match);
    }
    return QDir::cleanPath(found);
}

QString find_here(const QString& path) {
    return find_below(QDir::isAbsolutePath(path) ? "/" : current_directory(), path);
}

}  // namespace

QString current_directory() {
    return QDir::currentPath();
}

QString find_file(const QString& name) {
    const QString on_drive = path_of(name), path = with_slashes(on_drive.isEmpty() ? name : on_drive);
    if (path.isEmpty())
        return {};
    // An absolute path ends the search here even when nothing is found; only relative names go on
    // to the program's folder.
    if (QString here = find_here(path); !here.isEmpty() || QDir::isAbsolutePath(path))
        return here;

    QDir folder{QCoreApplication::applicationDirPath()};
    if (QString beside = find_below(folder.path(), path); !beside.isEmpty())
        return beside;
    // A program that lies in a build folder finds the pictures of its sources.
    if (path.startsWith("pic/", Qt::CaseInsensitive))
        while (folder.cdUp())
            if (QString above = find_below(folder.path(), path); !above.isEmpty())
                return above;
    return {};
}

// The log lies in the current directory; when it can't be opened, the message is dropped silently.
void log_error(const QString& text) {
    QFile log{"error.log"};
    if (log.open(QIODevice::WriteOnly | QIODevice::Append))
        log.write((now().toString("yyyy/MM/dd hh:mm:ss ") + text + "\n\n").toUtf8());
}

}  // namespace host
