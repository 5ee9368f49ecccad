#pragma once

#include <QDateTime>
#include <QString>
#include <functional>
#include <vector>

namespace host {

/// What scripts do to the computer itself, and what they ask of its surroundings. Tests and the gallery replace it, so
/// that nothing happens.
struct machine {
    /// False when the user has no right to.
    std::function<bool(const QDateTime&)> set_clock;
    /// Whether an IPv4 address answers in time.
    std::function<bool(const QString& address, int milliseconds)> ping;
    std::function<bool()> has_sound;
    /// A sound that is repeated ends with the next call, and isn't waited for.
    std::function<bool(const QString& file, bool wait, bool repeat)> play;

    struct adapter {
        QString name, address, mask, hardware;  ///< hardware: "00-01-02-03-04-05", or ""
    };
    std::function<std::vector<adapter>()> adapters;
};
machine& the_machine();

/// Whether this function was called with the name before, by this program or by another one that the user still runs.
bool is_running(const QString& application);

}  // namespace host
