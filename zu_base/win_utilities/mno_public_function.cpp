#include "zu_base/win_utilities/mno_public_function.h"

#include <pwd.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include "host/printing/printer_settings.h"
#include "host/system/drives.h"
#include "host/system/files.h"
#include "host/system/machine.h"
#include "zu_base/common/centring.h"

using host::path_of;

long mno_public_function::uf_string_rightpos(const QString& as_string1, const QString& as_string2, long al_start,
                                             bool ab_overendpos) const {
    if (al_start < 0 || as_string2.isEmpty())
        return 0;
    if (al_start == 0 || al_start > as_string1.size())
        al_start = static_cast<long>(as_string1.size());
    const auto searched = as_string1.left(al_start + (ab_overendpos ? as_string2.size() - 1 : 0));
    return static_cast<long>(searched.lastIndexOf(as_string2)) + 1;
}

QString mno_public_function::uf_string_replaceall(const QString& as_string1, const QString& as_string2,
                                                  const QString& as_string3) const {
    return as_string2.isEmpty() ? as_string1 : QString{as_string1}.replace(as_string2, as_string3);
}

// Hidden, system and archive are kept in an extended attribute of the file, the same that file servers use for them.

static constexpr char dos_attributes[] = "user.DOSATTRIB";
static constexpr unsigned read_only = 1, hidden = 2, system_file = 4, directory = 16, archive = 32;

static unsigned attributes_of(const QString& path) {
    const QFileInfo file{path};
    char text[16] = "";
    if (getxattr(QFile::encodeName(path).constData(), dos_attributes, text, sizeof text - 1) < 0)
        text[0] = '\0';
    const unsigned kept = QByteArray{text}.toUInt(nullptr, 16) & (hidden | system_file | archive);
    return kept | (file.permission(QFile::WriteOwner) ? 0 : read_only) | (file.isDir() ? directory : 0) |
           (file.fileName().startsWith('.') ? hidden : 0);
}

QString mno_public_function::uf_file_getattributes(const QString& as_filename) const {
    const QString path = path_of(as_filename);
    if (path.isEmpty() || !QFileInfo::exists(path))
        return {};
    QString letters = "";
    for (const auto& [letter, bit] :
         {std::pair{'R', read_only}, {'H', hidden}, {'S', system_file}, {'D', directory}, {'A', archive}})
        if (attributes_of(path) & bit)
            letters += QLatin1Char{letter};
    return letters;
}

bool mno_public_function::uf_file_setattributes(const QString& as_filename, const QString& as_fileattributes) const {
    const QString path = path_of(as_filename), codes = as_fileattributes.toUpper();
    if (path.isEmpty() || !QFileInfo::exists(path))
        return false;
    const unsigned before = attributes_of(path);
    unsigned wanted = before;
    for (const auto& [letter, bit] : {std::pair{'R', read_only}, {'H', hidden}, {'S', system_file}, {'A', archive}}) {
        if (codes.contains(QLatin1Char{letter} + QString{"+"}))
            wanted |= bit;
        if (codes.contains(QLatin1Char{letter} + QString{"-"}))
            wanted &= ~bit;
    }
    if (wanted == before)
        return true;
    const auto name = QFile::encodeName(path);
    const QByteArray kept = "0x" + QByteArray::number(wanted & (hidden | system_file | archive), 16);
    struct stat file = {};
    // Extended attributes can't be written while a file is read-only.
    if (stat(name.constData(), &file) != 0 ||
        (before & read_only && chmod(name.constData(), file.st_mode | S_IWUSR) != 0))
        return false;
    if ((wanted ^ before) & ~read_only)
        setxattr(name.constData(), dos_attributes, kept.constData(), static_cast<std::size_t>(kept.size()), 0);
    if (wanted & read_only)
        chmod(name.constData(), file.st_mode & ~0222u);
    return attributes_of(path) == wanted;
}

bool mno_public_function::uf_file_isavailable(const QString& as_filename) const {
    const QFileInfo file{path_of(as_filename)};
    return file.isFile() && file.isReadable() && !host::is_locked(file.filePath());
}

bool mno_public_function::uf_directory_isavailable(const QString& as_pathname) const {
    return uf_file_getattributes(as_pathname).contains('D');
}

bool mno_public_function::uf_directory_create(const QString& as_pathname) const {
    const QString path = path_of(as_pathname);
    return !path.isEmpty() && QDir{}.mkdir(path);
}

bool mno_public_function::uf_directory_remove(const QString& as_pathname) const {
    const QString path = path_of(as_pathname);
    return !path.isEmpty() && QDir{}.rmdir(path);
}

bool mno_public_function::uf_file_delete(const QString& as_filename, bool ab_securitymode) const {
    const QString letters = uf_file_getattributes(as_filename);
    if (letters.isNull() || letters.contains('D') || (ab_securitymode && letters.contains('R')))
        return false;
    const auto path = path_of(as_filename);
    return !host::is_locked(path) && QFile::remove(path);
}

bool mno_public_function::uf_file_copy(const QString& as_existingfilename, const QString& as_newfilename,
                                       bool ab_securitymode) const {
    const QString target = path_of(as_newfilename);
    return uf_file_isavailable(as_existingfilename) && !target.isEmpty() &&
           host::copy_file(path_of(as_existingfilename), target, !ab_securitymode);
}

static QString folder_of(const QString& name) {
    return name.left(name.lastIndexOf('\\') + 1);
}

bool mno_public_function::uf_file_move(const QString& as_existingfilename, QString as_newfilename,
                                       bool ab_securitymode) const {
    if (!uf_file_isavailable(as_existingfilename))
        return false;
    if (as_newfilename.size() == 2 && as_newfilename[1] == ':')
        as_newfilename += '\\';
    if (as_newfilename.mid(1, 2) != ":\\")
        as_newfilename.prepend(as_newfilename.startsWith('\\') ? as_existingfilename.left(2)
                                                               : folder_of(as_existingfilename));
    if (uf_directory_isavailable(as_newfilename))
        as_newfilename += (as_newfilename.endsWith('\\') ? "" : "\\") +
                          as_existingfilename.sliced(folder_of(as_existingfilename).size());
    const QString from = path_of(as_existingfilename), to = path_of(as_newfilename);
    if (to.isEmpty() || as_newfilename.compare(as_existingfilename, Qt::CaseInsensitive) == 0 ||
        !host::move_file(from, to, !ab_securitymode))
        return false;
    if (!ab_securitymode)
        uf_file_setattributes(as_newfilename, "R-");
    return true;
}

bool mno_public_function::uf_file_rename(const QString& as_oldfilename, QString as_newfilename) const {
    if (!uf_file_isavailable(as_oldfilename))
        return false;
    const auto folder = folder_of(as_oldfilename), named = folder_of(as_newfilename);
    if (!named.isEmpty() && named.compare(folder, Qt::CaseInsensitive) != 0)
        return false;
    as_newfilename.replace(0, named.size(), folder);
    return !as_newfilename.sliced(folder.size()).contains(':') && uf_file_getattributes(as_newfilename).isNull() &&
           host::move_file(path_of(as_oldfilename), path_of(as_newfilename));
}

static QString with_backslash(const QString& folder) {
    return folder.endsWith('\\') ? folder : folder + '\\';
}

QString mno_public_function::uf_directory_getcurrent() const {
    return host::name_of(host::current_directory());
}
QString mno_public_function::uf_directory_gettemp() const {
    return with_backslash(host::name_of(QDir::tempPath()));
}
QString mno_public_function::uf_directory_getwindows() const {
    return host::name_of("/usr");
}
QString mno_public_function::uf_directory_getsystem() const {
    return host::name_of("/usr/lib");
}

QDateTime mno_public_function::uf_file_getdatetime(const QString& as_filename, unsigned ai_mode) const {
    const QFileInfo file{path_of(as_filename)};
    if (!file.exists())
        return {};
    const auto made = file.birthTime();
    return ai_mode == 1 ? file.lastRead() : ai_mode == 0 && made.isValid() ? made : file.lastModified();
}

static std::optional<host::drive> drive_of(const QString& root) {
    for (const auto& one : host::drives())
        if (!root.isEmpty() && root[0].toUpper() == QLatin1Char{one.letter})
            return one;
    return {};
}

QString mno_public_function::uf_disk_getvolumename(const QString& as_rootpathname) const {
    const auto disk = drive_of(as_rootpathname);
    return disk ? disk->label.isNull() ? "" : disk->label : QString{};
}

QString mno_public_function::uf_disk_getserialnumber(const QString& as_rootpathname) const {
    const auto disk = drive_of(as_rootpathname);
    return disk ? QString::number(disk->serial) : QString{};
}

QString mno_public_function::uf_disk_gettype(const QString& as_rootpathname) const {
    const auto disk = drive_of(as_rootpathname);
    constexpr const char* names[] = {nullptr, nullptr, "REMOVABLE", "FIXED", "REMOTE", "CDROM", "RAMDISK"};
    return disk ? QString{names[disk->type]} : QString{};
}

static constexpr const char* all_letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

QString mno_public_function::uf_disk_getcdrom() const {
    return QString{all_letters}.removeIf([this](QChar letter) { return uf_disk_gettype(letter) != "CDROM"; });
}

QString mno_public_function::uf_disk_getavailable() const {
    return QString{all_letters}.removeIf([this](QChar letter) { return !uf_disk_isavailable(letter); });
}

bool mno_public_function::uf_disk_isavailable(const QString& as_rootpathname) const {
    return !uf_disk_gettype(as_rootpathname).isNull();
}

float mno_public_function::uf_disk_getfreespace(const QString& as_rootpathname) const {
    const auto disk = drive_of(as_rootpathname);
    return disk && uf_disk_isavailable(as_rootpathname) ? static_cast<float>(disk->free) : -1;
}

QString mno_public_function::uf_system_getlogonname() const {
    const auto* user = getpwuid(getuid());
    return user ? QString::fromLocal8Bit(user->pw_name) : QString{};
}

bool mno_public_function::uf_system_setdatetime(const QDateTime& adt_systemdatetime) const {
    return host::the_machine().set_clock(adt_systemdatetime);
}

int mno_public_function::uf_ctrl_alt_del_status(bool) const {
    return 0;
}

QString mno_public_function::uf_application_getlocation() const {
    return with_backslash(host::name_of(QCoreApplication::applicationDirPath()));
}

QString mno_public_function::uf_application_getfilename() const {
    return QFileInfo{QCoreApplication::applicationFilePath()}.fileName();
}

bool mno_public_function::uf_application_isrunning() const {
    return host::is_running(QCoreApplication::applicationName());
}

void mno_public_function::uf_window_center(host::window& aw_window) const {
    f_centerwin(aw_window);
}

bool mno_public_function::uf_network_ping(const QString& as_ipaddr) const {
    return host::the_machine().ping(as_ipaddr, 200);
}

bool mno_public_function::uf_playwave(const QString& as_filename, int ai_flag) const {
    return host::the_machine().has_sound() &&
           (host::the_machine().play(host::find_file(as_filename), !(ai_flag & 1), ai_flag & 8) ||
            as_filename.isEmpty());
}

bool mno_public_function::uf_printer_setpapersize(unsigned ai_width, unsigned ai_height, unsigned ai_orient) const {
    const auto printer = host::find_printer();
    if (!printer || ai_width == 0 || ai_height == 0)
        return false;
    auto settings = printer->settings;
    settings.paper = host::printer_settings::own_size;
    settings.width = static_cast<int>(ai_width);
    settings.length = static_cast<int>(ai_height);
    settings.orientation = ai_orient == 2 ? 2 : 1;
    return host::change_printer(printer->name, settings);
}
