#include "host/system/registry.h"

#include <QSettings>
#include <QStandardPaths>
#include <map>

namespace host {
namespace {

/// One file for each user; it is locked while a program reads or writes it.
QSettings store() {
    return QSettings{QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/shop/registry.ini",
                     QSettings::IniFormat};
}

QString normal(const QString& key) {
    return key.toLower().replace(u'\\', u'/');
}

/// Data sources stand here while the program connects. They are its own, so that another one that is starting neither
/// changes nor removes them, and the user's stay untouched.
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
    auto settings = store();
    settings.setValue(path, value);
    settings.sync();
    return settings.status() == QSettings::NoError;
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
    auto settings = store();
    settings.remove(path);
    settings.sync();
    return settings.status() == QSettings::NoError;
}

}  // namespace host
