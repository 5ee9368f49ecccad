#include "host/window/screen_scale.h"

#include <fontconfig/fontconfig.h>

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
double fitting(QSizeF screen, double without_panels) {
    constexpr double width = 1366, height = 768, panels = 40;  // of the screen that windows are drawn for
    const double most =
        std::min({screen.width() / width, screen.height() / height, without_panels / (height - panels)});
    return std::max(1.0, std::floor(most * 10) / 10);
}

/// In per cent; 0 = none.
int chosen_scale() {
    try {
        return read_settings(settings_path()).scale;
    } catch (const std::runtime_error&) {
        return 0;  // the program tells it when it opens
    }
}

/// As the toolkit ends it gives all fonts back, and would load them for that.
struct without_fonts {
    without_fonts() {
        auto* none = FcConfigCreate();
        FcConfigSetCurrent(none);
        FcConfigDestroy(none);
    }
    ~without_fonts() { FcConfigSetCurrent(nullptr); }
};

/// What remains to be enlarged, as some displays do it by themselves. The toolkit leaves parts unpainted when both
/// together are smaller than drawn.
double find_scale(int argc, char** argv) {
    // Only a running toolkit knows the screen, and it takes its own arguments away.
    std::vector<char*> arguments{argv, argv + argc + 1};
    const without_fonts fast;
    const QGuiApplication probe{argc, arguments.data()};
    const auto& screen = *QGuiApplication::primaryScreen();
    const double display = screen.devicePixelRatio();
    if (const int chosen = chosen_scale(); chosen > 0)
        return std::clamp(chosen / 100.0, 1.0, 4.0) / display;
    // Sizes are rounded after they were divided.
    return fitting((QSizeF{screen.size()} + QSizeF{0.5, 0.5}) * display,
                   (screen.availableSize().height() + 0.5) * display) /
           display;
}

}  // namespace

screen_scale::screen_scale(int argc, char** argv) {
    constexpr const char* factor = "QT_SCALE_FACTOR";
    // Without the desktop's own scale: texts are less sharp wherever anything is scaled, even there and back.
    for (const auto& [name, value] : {std::pair{"QT_FONT_DPI", "96"}, {"QT_SCREEN_SCALE_FACTORS", ""}, {factor, ""}}) {
        before_.emplace_back(name, qgetenv(name));
        qputenv(name, value);
    }
    qputenv(factor, QByteArray::number(find_scale(argc, argv), 'g', 17));
}

screen_scale::~screen_scale() {
    for (const auto& [name, value] : before_)
        if (value.isNull())
            qunsetenv(name);
        else
            qputenv(name, value);
}

}  // namespace host
