#pragma once

#include <QString>

namespace host {

/// The settings of the installation: one file that its owner alone may read, `name = value` a line with the names
/// below, # for a line of comment.
struct settings {
    QString server = "127.0.0.1";
    int port = 4600;
    QString account = "root";
    QString password = "";
    int scale = 0;        ///< per cent of the size that windows are drawn for; 0 = as large as the screen allows
    QString driver = "";  ///< name or full path of the database driver; empty = the default rule
    /// Of the connection to the server: yes, no or auto, which means to every server on another computer.
    QString encryption = "auto";
    QString authority = "";  ///< file with the CA that has signed the server's certificate; empty = those of the system
    QString digest_salt = "qa_70968";
    QString digest_bytes = "gbk";   ///< or utf16, for stored digests made from 16-bit text
    QString super_user = "Rovtal";  ///< the user id that needs no menu rights; an empty one is nobody
    QString picture_address = "";
    QString upgrade_command = "update.exe";
    QString home_page_address = "";  ///< web pages behind the links of the navigation bar
    QString tutorial_address = "";
    QString system_title = "";  ///< captions that the frame gives to the navigation bar
    QString system_title_english = "";
    QString edition_caption = "";
    QString rights_caption = "";
};

/// Makes the file of a new installation, in which the server is still missing. An existing file stays as it is.
void make_settings(const QString& path);
/// Read once, at start. A file that cannot be read, a name that is unknown or stands twice or a value that does not fit
/// ends with a std::runtime_error that names the file and the line, and never shows the value.
settings read_settings(const QString& path);
const settings& installation();
void set_installation(settings values);
/// Where in the file a setting is corrected: "第 5 行 password", or the name alone when the file has no line for it.
QString setting_place(const QString& name);
/// $SHOP_SETTINGS, else shop/settings.ini in the user's own configuration folder.
QString settings_path();

}  // namespace host
