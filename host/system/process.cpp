#include "host/system/process.h"

#include <QDesktopServices>
#include <QFileInfo>
#include <QProcess>
#include <QUrl>

#include "host/system/drives.h"
#include "host/system/files.h"

namespace host {

/// The path of a program that is named as a file, in the current directory or with a drive letter; empty for any other.
static QString file_of(const QString& name) {
    const QFileInfo here{name};
    return here.isFile() ? here.absoluteFilePath() : path_of(name);
}

QStringList words_of(const QString& command) {
    // A file name alone may contain spaces.
    if (const auto file = file_of(command); QFileInfo{file}.isFile())
        return {file};
    QStringList words = QProcess::splitCommand(command);
    if (!words.isEmpty())
        if (const auto file = file_of(words[0]); !file.isEmpty())
            words[0] = file;
    return words;
}

bool run(const QString& command) {
    QStringList words = words_of(command);
    if (words.isEmpty())
        return false;
    const QString program = words.takeFirst();
    return QProcess::startDetached(program, words, current_directory());
}

bool open_address(const QString& url) {
    return QDesktopServices::openUrl(QUrl::fromUserInput(url));
}

}  // namespace host
