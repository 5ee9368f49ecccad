#include "host/system/registry.h"

#include <sys/file.h>

#include <QDeadlineTimer>
#include <QDir>
#include <QSettings>
#include <QStandardPaths>
#include <QThread>
#include <cerrno>
#include <functional>
#include <map>

namespace host {
namespace {

/// One file for each user.
QString folder() {
    return QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/shop";
}
QSettings store() {
    return QSettings{folder() + "/registry.ini", QSettings::IniFormat};
}

/// Lets one program write at a time: QSettings alone loses a value now and then. A program that hangs while it writes
/// is waited for only once, for a second; its lock in QSettings is removed then.
void take_turn(const QFile& turn) {
    constexpr int second = 1000;
    static int patience = second;
    const QDeadlineTimer end{patience};
    bool taken_by_other = false;
    while ((taken_by_other = flock(turn.handle(), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) && !end.hasExpired())
        QThread::msleep(1);
    patience = taken_by_other ? 0 : second;
    if (taken_by_other)
        QFile::remove(folder() + "/registry.ini.lock");
}

bool write(const std::function<void(QSettings&)>& change) {
    QDir{}.mkpath(folder());
    QFile turn{folder() + "/registry.turn"};
    if (turn.open(QFile::WriteOnly))
        take_turn(turn);
    auto settings = store();
    change(settings);
    settings.sync();
    return settings.status() == QSettings::NoError;
}

QString normal(const QString& key) {
    return key.toLower().replace(u'\\', u'/');
}

/// The ODBC data sources that this program uses to connect. They are kept in memory, so that another program that
/// starts neither changes nor removes them, and the user's own stay untouched.
std::map<QString, QString>& data_sources() {
    static std::map<QString, QString> values;
    return values;
}

bool is_data_source(const QString& path) {
    return path.startsWith("hkey_current_user/software/odbc/odbc.ini/");
}

}  // namespace

bool registry_get(const QString& key, const QString& name, QString& target) {
    const QString path = normal(key) + u'/' + normal(name);
    if (is_data_source(path)) {
        const auto found = data_sources().find(path);
        if (found == data_sources().end())
            return false;
        target = found->second;
        return true;
    }
    const QVariant value = store().value(path);
    if (!value.isValid())
        return false;
    target = value.toString();
    return true;
}

bool registry_set(const QString& key, const QString& name, const QString& value) {
    const QString path = normal(key) + u'/' + normal(name);
    if (is_data_source(path)) {
        data_sources()[path] = value;
        return true;
    }
    return write([&](QSettings& settings) { settings.setValue(path, value); });
}

bool registry_delete(const QString& key, const QString& name) {
    const QString path = name.isEmpty() ? normal(key) : normal(key) + u'/' + normal(name);
    if (path.isEmpty())
        return false;
    if (is_data_source(path)) {
        std::erase_if(data_sources(),
                      [&](const auto& entry) { return entry.first == path || entry.first.startsWith(path + u'/'); });
        return true;
    }
    return write([&](QSettings& settings) { settings.remove(path); });
}

}  // namespace host
