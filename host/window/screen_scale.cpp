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

/// The largest scale at which the windows fit the screen, in steps of a tenth. Never below 1: Chinese texts must stay
/// readable.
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
        return 0;  // the program shows the error when it opens
    }
}

/// While this exists, Qt has no fonts: otherwise it would load them all when the QGuiApplication below ends, only to
/// free them.
struct without_fonts {
    without_fonts() {
        auto* none = FcConfigCreate();
        FcConfigSetCurrent(none);
        FcConfigDestroy(none);
    }
    ~without_fonts() { FcConfigSetCurrent(nullptr); }
};

/// The factor by which Qt has to enlarge, beside the scale that some displays have already. Qt leaves parts unpainted
/// when both together are below 1.
double find_scale(int argc, char** argv) {
    // Only a QGuiApplication knows the screen. It gets a copy of the arguments, since it removes its own from them.
    std::vector<char*> arguments{argv, argv + argc + 1};
    const without_fonts fast;
    const QGuiApplication probe{argc, arguments.data()};
    const auto& screen = *QGuiApplication::primaryScreen();
    const double display = screen.devicePixelRatio();
    if (const int chosen = chosen_scale(); chosen > 0)
        return std::clamp(chosen / 100.0, 1.0, 4.0) / display;
    // Qt has divided the sizes by the scale and rounded them: half a pixel makes up for that.
    return fitting((QSizeF{screen.size()} + QSizeF{0.5, 0.5}) * display,
                   (screen.availableSize().height() + 0.5) * display) /
           display;
}

}  // namespace

screen_scale::screen_scale(int argc, char** argv) {
    constexpr const char* factor = "QT_SCALE_FACTOR";
    // Switches the desktop's own scale off: texts would be less sharp, even where ours cancels it out.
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
