#pragma once

#include <QByteArray>
#include <utility>
#include <vector>

namespace host {

/// Lets the program fill its screen, whatever scale the desktop has. It has to exist while the QApplication is made,
/// and gets the same arguments.
class screen_scale {
public:
    screen_scale(int argc, char** argv);
    ~screen_scale();
    screen_scale(const screen_scale&) = delete;
    screen_scale& operator=(const screen_scale&) = delete;

private:
    /// The environment variables as they were: programs that this one starts need them.
    std::vector<std::pair<const char*, QByteArray>> before_;
};

}  // namespace host
