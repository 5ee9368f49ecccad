#pragma once

#include <QString>

struct str_diskspace {
    unsigned long sectorspercluster = 0, bytespersector = 0, numberoffreeclusters = 0, toalnumberofclusters = 0;
    long mbfree = 0, mbtotal = 0;
};
struct str_volume {
    QString volume = "";
    unsigned long serialnum = 0, componentlength = 0;
    QString filesys = "";
};

/// Describes the drive with a root such as "C:\", "C:" or "C"; zeros and empty texts when there is none.
class nvo_diskinfo {
public:
    str_diskspace of_getdiskfreespace(const QString& as_driver) const;
    /// 1 no such drive, 2 removable, 3 fixed, 4 remote, 5 CD, 6 memory.
    long of_getdrivetype(const QString& as_driver) const;
    str_volume of_getvolumeinfo(const QString& as_volume) const;
};
