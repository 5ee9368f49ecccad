#include "host/system/data_sources.h"

#include <odbcinst.h>
#include <sys/mman.h>

namespace host {
namespace {

constexpr auto file_name = "odbc.ini";

/// Points the driver manager at a file that lives in memory and ends with the process, however that ends.
bool ready() {
    static const bool made = [] {
        const int file = memfd_create(file_name, MFD_CLOEXEC);
        return file >= 0 && qputenv("ODBCINI", "/proc/self/fd/" + QByteArray::number(file));
    }();
    return made;
}

}  // namespace

// The driver manager remembers what it has read. Writing through its own functions makes it read again.

bool get_data_source(const QString& source, const QString& name, QString& target) {
    char value[1024];
    if (!ready() || SQLGetPrivateProfileString(source.toUtf8(), name.toUtf8(), "", value, sizeof value, file_name) <= 0)
        return false;
    target = QString::fromUtf8(value);
    return true;
}

bool set_data_source(const QString& source, const QString& name, const QString& value) {
    return ready() && SQLWritePrivateProfileString(source.toUtf8(), name.toUtf8(), value.toUtf8(), file_name);
}

bool delete_data_source(const QString& source) {
    return ready() && SQLWritePrivateProfileString(source.toUtf8(), nullptr, nullptr, file_name);
}

}  // namespace host
