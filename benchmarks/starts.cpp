/*
 * Measures how long the program needs to reach its sign-in window, against a bare Qt window. Each
 * start is a process of its own that prints its milliseconds, and the child processes inherit the
 * path of a temporary settings file through the environment.
 */
#include <QCoreApplication>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include "benchmarks/comparison.h"
#include "benchmarks/measure.h"
#include "host/system/settings.h"

namespace {

/// A settings file with which the program finds the test server.
void write_settings(const QString& path) {
    const auto& server = host::installation();
    QFile file{path};
    if (!file.open(QIODevice::WriteOnly) || !file.setPermissions(QFile::ReadOwner | QFile::WriteOwner))
        qFatal("%s cannot be written", qPrintable(path));
    file.write(QString{"server = %1\nport = %2\naccount = %3\npassword = %4\n"}
                   .arg(server.server)
                   .arg(server.port)
                   .arg(server.account, server.password)
                   .toUtf8());
}

/// Starts a program, and returns the milliseconds that it prints.
double start(const char* program) {
    QProcess process;
    process.start(QCoreApplication::applicationDirPath() + '/' + program, QStringList{});
    bool printed = false;
    // After ten seconds without an end, or with output that is not a plain number, `printed` stays
    // false, so a failed start never enters the race as 0 ms.
    const double used = process.waitForFinished(10'000) ? process.readAllStandardOutput().toDouble(&printed) : 0;
    if (!printed)
        qFatal("%s shows no window: %s", program, process.readAllStandardError().constData());
    return used;
}

}  // namespace

void measure_start() {
    // Must live until the race is over: its destructor deletes the folder together with the
    // settings file.
    const QTemporaryDir folder;
    const auto settings = folder.filePath("settings.ini");
    write_settings(settings);
    qputenv("SHOP_SETTINGS", settings.toUtf8());
    compare("start to the sign-in window", "a Qt window with one line",
            race(
                20, [] { return start("sign_in_window"); }, [] { return start("empty_window"); }),
            "ms", {reach::at_most, 2});
}
