#pragma once

namespace host {

/// Lets the program fill its screen. It has to live while the toolkit starts, and is made with the same arguments.
class screen_scale {
public:
    screen_scale(int argc, char** argv);
    ~screen_scale();
    screen_scale(const screen_scale&) = delete;
    screen_scale& operator=(const screen_scale&) = delete;

private:
    bool given_;  ///< by whoever started the program
};

}  // namespace host
