#pragma once

#include <QDateTime>
#include <QString>

#include "host/window/window.h"

/// Small functions for texts, files, disks, this computer and its user. Names are full ones, "C:\folder\file.txt". For
/// what does not exist they return a null text, and after a failure false.
class mno_public_function {
public:
    virtual ~mno_public_function() = default;

    /// Returns the last place of a text in another, from 1; 0 = none. It must end at `al_start`, or only begin there
    /// when `ab_overendpos` is set; 0 = the end.
    long uf_string_rightpos(const QString& as_string1, const QString& as_string2, long al_start,
                            bool ab_overendpos) const;
    /// Replaces each occurrence, from the left; what was put in is not searched again.
    QString uf_string_replaceall(const QString& as_string1, const QString& as_string2, const QString& as_string3) const;

    /// Letters of read-only, hidden, system, directory and archive, "RHSDA".
    QString uf_file_getattributes(const QString& as_filename) const;
    /// "R+" sets, "R-" clears; the same for H, S and A.
    bool uf_file_setattributes(const QString& as_filename, const QString& as_fileattributes) const;
    bool uf_file_isavailable(const QString& as_filename) const;
    bool uf_directory_isavailable(const QString& as_pathname) const;
    bool uf_directory_create(const QString& as_pathname) const;
    bool uf_directory_remove(const QString& as_pathname) const;
    // In security mode nothing that is there is replaced, and read-only files stay.
    bool uf_file_delete(const QString& as_filename, bool ab_securitymode = true) const;
    bool uf_file_copy(const QString& as_existingfilename, const QString& as_newfilename,
                      bool ab_securitymode = true) const;
    /// The target may be a name, a path on the same drive or a folder.
    bool uf_file_move(const QString& as_existingfilename, QString as_newfilename, bool ab_securitymode = true) const;
    /// Renames a file within its folder; never replaces another one.
    bool uf_file_rename(const QString& as_oldfilename, QString as_newfilename) const;
    QString uf_directory_getcurrent() const;
    QString uf_directory_gettemp() const;
    QString uf_directory_getwindows() const;
    QString uf_directory_getsystem() const;
    /// Returns when the file was made (0), last read (1) or last changed (any other number).
    QDateTime uf_file_getdatetime(const QString& as_filename, unsigned ai_mode) const;

    // Of a drive only the first letter counts.
    QString uf_disk_getvolumename(const QString& as_rootpathname) const;
    QString uf_disk_getserialnumber(const QString& as_rootpathname) const;
    /// "FIXED", "CDROM" … The functions below ask it.
    virtual QString uf_disk_gettype(const QString& as_rootpathname) const;
    QString uf_disk_getcdrom() const;  ///< letters
    QString uf_disk_getavailable() const;
    bool uf_disk_isavailable(const QString& as_rootpathname) const;
    float uf_disk_getfreespace(const QString& as_rootpathname) const;  ///< bytes, or -1

    QString uf_system_getlogonname() const;
    bool uf_system_setdatetime(const QDateTime& adt_systemdatetime) const;
    int uf_ctrl_alt_del_status(bool ab_ison) const;  ///< 0: not allowed
    QString uf_application_getlocation() const;
    QString uf_application_getfilename() const;
    bool uf_application_isrunning() const;
    void uf_window_center(host::window& aw_window) const;
    bool uf_network_ping(const QString& as_ipaddr) const;  ///< by iputils-ping
    /// By alsa-utils. Flag 1 = go on while it plays, 9 = and repeat it until the next call; an empty name plays
    /// nothing.
    bool uf_playwave(const QString& as_filename, int ai_flag) const;
    /// Changes the paper of the default printer, in tenths of a millimetre.
    bool uf_printer_setpapersize(unsigned ai_width, unsigned ai_height, unsigned ai_orient) const;

    /// An amount in capital numerals, as cheques have it; a flag other than 0 writes every zero.
    QString uf_chinesemoney(const QString& as_money, int ai_flag) const;
    /// The first letters of Chinese characters as they are pronounced, "hygl" for 会员管理.
    QString uf_getfirstletter(const QString& as_inputstring) const;
};
