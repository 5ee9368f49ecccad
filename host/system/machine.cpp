#include "host/system/machine.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <time.h>
#include <unistd.h>

#include <QDir>
#include <QFileInfo>
#include <QLockFile>
#include <QProcess>
#include <QScopeGuard>
#include <map>
#include <memory>

// Instead of Qt Network, which would be one more package for two functions.
#include <ifaddrs.h>
#include <netpacket/packet.h>

namespace host {
namespace {

bool set_system_clock(const QDateTime& moment) {
    const timespec now{static_cast<time_t>(moment.toSecsSinceEpoch()), 0};
    return moment.isValid() && clock_settime(CLOCK_REALTIME, &now) == 0;
}

bool ping(const QString& address, int milliseconds) {
    in_addr number = {};
    if (inet_pton(AF_INET, address.toLatin1().constData(), &number) != 1)
        return false;
    // The system's ping may send such packets without special rights, this program may not.
    QProcess asked;
    asked.start("ping", {"-n", "-c1", "-W" + QString::number(milliseconds / 1000.0), address});
    return asked.waitForFinished(milliseconds + 1000) && asked.exitStatus() == QProcess::NormalExit &&
           asked.exitCode() == 0;
}

bool play(const QString& file, bool wait, bool repeat) {
    static QProcess repeated;
    repeated.disconnect();
    repeated.close();
    const QStringList arguments{"-q", "--", file};
    if (!QFileInfo{file}.isFile())
        return false;
    if (!repeat)
        return wait ? QProcess::execute("aplay", arguments) == 0 : QProcess::startDetached("aplay", arguments);
    QObject::connect(&repeated, &QProcess::finished, [](int code) {
        if (code == 0)
            repeated.start();
    });
    repeated.start("aplay", arguments);
    return repeated.waitForStarted();
}

std::vector<machine::adapter> adapters() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
        return {};
    const auto freed = qScopeGuard([&] { freeifaddrs(first); });
    std::map<QString, QString> hardware;
    std::vector<machine::adapter> found;
    const auto text = [](const sockaddr* address) {
        char digits[INET_ADDRSTRLEN] = "";
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, digits, sizeof digits);
        return QString{digits};
    };
    for (const auto* one = first; one; one = one->ifa_next) {
        if (one->ifa_addr && one->ifa_addr->sa_family == AF_PACKET) {
            const auto& link = *reinterpret_cast<const sockaddr_ll*>(one->ifa_addr);
            const QByteArray bytes{reinterpret_cast<const char*>(link.sll_addr), link.sll_halen};
            if (link.sll_halen == 6 && bytes != QByteArray{6, '\0'})
                hardware[one->ifa_name] = bytes.toHex('-').toUpper();
        } else if (one->ifa_addr && one->ifa_addr->sa_family == AF_INET) {
            found.push_back({one->ifa_name, text(one->ifa_addr), text(one->ifa_netmask), ""});
        }
    }
    for (auto& one : found) one.hardware = hardware[one.name];
    return found;
}

}  // namespace

machine& the_machine() {
    static machine real{set_system_clock, ping, [] { return QFileInfo::exists("/dev/snd"); }, play, adapters};
    return real;
}

bool is_running(const QString& application) {
    static std::map<QString, std::unique_ptr<QLockFile>> held;
    auto& lock = held[application];
    if (lock)
        return true;
    lock = std::make_unique<QLockFile>(QDir::temp().filePath(application + '-' + QString::number(getuid()) + ".lock"));
    lock->setStaleLockTime(0);
    if (lock->tryLock())
        return false;
    lock.reset();
    return true;
}

}  // namespace host
