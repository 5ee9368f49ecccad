#pragma once

#include <QByteArray>
#include <utility>
#include <vector>

namespace host {

/// Lets the program fill its screen, whatever scale the desktop has. It has to live while the toolkit starts, and is
/// made with the same arguments.
class screen_scale {
public:
    screen_scale(int argc, char** argv);
    ~screen_scale();
    screen_scale(const screen_scale&) = delete;
    screen_scale& operator=(const screen_scale&) = delete;

private:
    /// Programs that this one starts have their own.
    std::vector<std::pair<const char*, QByteArray>> before_;
};

}  // namespace host
