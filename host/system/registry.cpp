#include "host/system/registry.h"

#include <QSettings>
#include <QStandardPaths>

#include "host/system/data_sources.h"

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

/// The data source that a key stands for; empty for every other key.
QString data_source(const QString& key) {
    const QString folder = "hkey_current_user/software/odbc/odbc.ini/";
    const QString name = normal(key);
    return name.startsWith(folder) ? name.sliced(folder.size()) : QString{};
}

}  // namespace

bool registry_get(const QString& key, const QString& name, QString& target) {
    if (const QString source = data_source(key); !source.isEmpty())
        return get_data_source(source, name, target);
    const QVariant value = store().value(normal(key) + u'/' + normal(name));
    if (!value.isValid())
        return false;
    target = value.toString();
    return true;
}

bool registry_set(const QString& key, const QString& name, const QString& value) {
    if (const QString source = data_source(key); !source.isEmpty())
        return set_data_source(source, name, value);
    auto settings = store();
    settings.setValue(normal(key) + u'/' + normal(name), value);
    settings.sync();
    return settings.status() == QSettings::NoError;
}

bool registry_delete(const QString& key, const QString& name) {
    if (key.isEmpty())
        return false;
    if (const QString source = data_source(key); !source.isEmpty())
        return delete_data_source(source);
    auto settings = store();
    const QString path = name.isEmpty() ? normal(key) : normal(key) + u'/' + normal(name);
    settings.remove(path);
    settings.sync();
    return settings.status() == QSettings::NoError;
}

}  // namespace host
