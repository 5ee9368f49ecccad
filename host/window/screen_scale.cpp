#include "host/window/screen_scale.h"

#include <QGuiApplication>
#include <QScreen>
#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <vector>

#include "host/system/settings.h"

namespace host {
namespace {

/// As large as the screen allows, in steps of a tenth; never smaller than drawn, for the sake of Chinese texts.
double fitting(QSize screen) {
    constexpr double width = 1366, height = 768;  // of the screen that windows are drawn for
    const double most = std::min(screen.width() / width, screen.height() / height);
    return std::max(1.0, std::floor(most * 10) / 10);
}

double find_scale(int argc, char** argv) {
    try {
        if (const int chosen = read_settings(settings_path()).scale; chosen > 0)
            return std::clamp(chosen / 100.0, 0.5, 4.0);
    } catch (const std::runtime_error&) {
        // The program tells it when it opens.
    }
    // Only a running toolkit knows the screen, and it takes its own arguments away.
    std::vector<char*> arguments{argv, argv + argc + 1};
    const QGuiApplication probe{argc, arguments.data()};
    return fitting(QGuiApplication::primaryScreen()->size());
}

}  // namespace

void scale_to_screen(int argc, char** argv) {
    constexpr const char* name = "QT_SCALE_FACTOR";
    if (!qEnvironmentVariableIsSet(name))
        qputenv(name, QByteArray::number(find_scale(argc, argv)));
}

}  // namespace host
