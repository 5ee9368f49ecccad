/*
 * Turns a file of `name = value` lines into a settings struct and holds the one in force for the
 * program. read_settings hands each line to take_line, which finds the member in the table
 * `fields`, stores the value and returns a text when something is wrong; the first such text ends
 * the reading with an exception. Reading does not touch the shared settings: set_installation has
 * to be called with the result, and until then installation returns the defaults.
 */
#include "host/system/settings.h"

#include <QDir>
#include <QFile>
#include <QHash>
#include <QStandardPaths>
#include <stdexcept>
#include <utility>
#include <variant>

namespace host {
namespace {

// Ties a name in the file to a member of settings. The type held in `target` decides whether
// take_line stores text or a number.
struct setting {
    const char* name;
    std::variant<QString settings::*, int settings::*> target;
    const char* choice = "";  ///< "one 或 other" when only these are allowed
};

// A member can be set from the file only when it has a row here. Names are compared with letter
// case.
constexpr setting fields[] = {
    {"server", &settings::server},
    {"port", &settings::port},
    {"account", &settings::account},
    {"password", &settings::password},
    {"scale", &settings::scale},
    {"driver", &settings::driver},
    {"encryption", &settings::encryption, "auto 或 yes 或 no"},
    {"authority", &settings::authority},
    {"digest_salt", &settings::digest_salt},
    {"digest_bytes", &settings::digest_bytes, "gbk 或 utf16"},
    {"super_user", &settings::super_user},
    {"picture_address", &settings::picture_address},
    {"upgrade_command", &settings::upgrade_command},
    {"home_page_address", &settings::home_page_address},
    {"tutorial_address", &settings::tutorial_address},
    {"system_title", &settings::system_title},
    {"system_title_english", &settings::system_title_english},
    {"edition_caption", &settings::edition_caption},
    {"rights_caption", &settings::rights_caption},
};

settings& the_installation() {
    static settings values;
    return values;
}

/// Returns what is wrong, or nothing. `lines` remembers on which line each name stands.
QString take_line(settings& target, const QString& line, int number, QHash<QString, int>& lines) {
    // Only the first = splits, so `password = a=b` gives the value a=b.
    const auto split = line.indexOf(u'=');
    if (split < 0)
        return "应为“名称 = 值”";
    const QString name = line.first(split).trimmed();
    const QString value = line.sliced(split + 1).trimmed();
    if (const int before = std::exchange(lines[name], number); before > 0)
        return QString{"第 %1 行已经有 %2，请删除其中一行"}.arg(before).arg(name);

    const auto known =
        std::find_if(std::begin(fields), std::end(fields), [&](const setting& f) { return name == f.name; });
    if (known == std::end(fields))
        return QString{"没有名为“%1”的设置"}.arg(name);
    if (const auto* text = std::get_if<QString settings::*>(&known->target)) {
        target.*(*text) = value;
        // An empty value passes as free text and replaces the default, but is refused where
        // choices are given.
        const QString choice = known->choice;
        return choice.isEmpty() || choice.split(" 或 ").contains(value) ? "" : QString{"%1 应为 %2"}.arg(name, choice);
    }
    // toInt gives 0 for text that is no number, so the range check refuses that too.
    const int amount = value.toInt();
    target.*std::get<int settings::*>(known->target) = amount;
    return amount >= 1 && amount <= 65535 ? "" : QString{"%1 应为 1 到 65535 的数字"}.arg(name);
}

}  // namespace

void make_settings(const QString& path) {
    QDir{}.mkpath(QFileInfo{path}.path());
    // copy does not overwrite, so an existing file keeps its rights as well. A file copied out of
    // the resources is read-only; these rights let the owner edit it and satisfy the check in
    // read_settings.
    if (QFile::copy(":/settings.ini", path))
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner);
}

settings read_settings(const QString& path) {
    QFile file{path};
    if (!file.open(QIODevice::ReadOnly | QIODevice::Text))
        throw std::runtime_error{QString{"无法读取设置文件 %1：%2"}.arg(path, file.errorString()).toStdString()};
    constexpr QFile::Permissions others = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
    // Mode 600 passes, 644 does not.
    if (file.permissions() & others)
        throw std::runtime_error{QString{"设置文件 %1 含有密码，只能由所有者读写：chmod 600"}.arg(path).toStdString()};

    settings result;
    QHash<QString, int> lines;
    for (int number = 1; !file.atEnd(); ++number) {
        const QString line = QString::fromUtf8(file.readLine()).trimmed();
        if (line.isEmpty() || line.startsWith(u'#'))
            continue;
        if (const QString fault = take_line(result, line, number, lines); !fault.isEmpty())
            throw std::runtime_error{QString{"%1 第 %2 行：%3"}.arg(path).arg(number).arg(fault).toStdString()};
    }
    return result;
}

const settings& installation() {
    return the_installation();
}

void set_installation(settings values) {
    the_installation() = std::move(values);
}

QString setting_place(const QString& name) {
    QFile file{settings_path()};
    // Reads the file afresh, so the number fits its present lines.
    if (file.open(QIODevice::ReadOnly | QIODevice::Text))
        for (int number = 1; !file.atEnd(); ++number)
            if (QString::fromUtf8(file.readLine()).section(u'=', 0, 0).trimmed() == name)
                return QString{"第 %1 行 %2"}.arg(number).arg(name);
    return name;
}

QString settings_path() {
    const QString chosen = qEnvironmentVariable("SHOP_SETTINGS");
    return chosen.isEmpty()
               ? QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/shop/settings.ini"
               : chosen;
}

}  // namespace host
