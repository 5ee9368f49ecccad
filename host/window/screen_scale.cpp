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

constexpr const char* variable = "QT_SCALE_FACTOR";

/// As large as the screen allows, in steps of a tenth; never smaller than drawn, for the sake of Chinese texts.
double fitting(QSize screen) {
    constexpr double width = 1366, height = 768;  // of the screen that windows are drawn for
    const double most = std::min(screen.width() / width, screen.height() / height);
    return std::max(1.0, std::floor(most * 10) / 10);
}

double find_scale(int argc, char** argv) {
    try {
        if (const int chosen = read_settings(settings_path()).scale; chosen > 0)
            return std::clamp(chosen / 100.0, 1.0, 4.0);  // the toolkit leaves parts of smaller windows unpainted
    } catch (const std::runtime_error&) {
        // The program tells it when it opens.
    }
    // Only a running toolkit knows the screen, and it takes its own arguments away.
    std::vector<char*> arguments{argv, argv + argc + 1};
    const QGuiApplication probe{argc, arguments.data()};
    return fitting(QGuiApplication::primaryScreen()->size());
}

}  // namespace

screen_scale::screen_scale(int argc, char** argv) : given_{qEnvironmentVariableIsSet(variable)} {
    if (!given_)
        qputenv(variable, QByteArray::number(find_scale(argc, argv)));
}

screen_scale::~screen_scale() {
    // Programs that this one starts have their own.
    if (!given_)
        qunsetenv(variable);
}

}  // namespace host
