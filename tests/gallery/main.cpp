#include <QDir>
#include <QFileInfo>

#include "host/window/application.h"
#include "tests/gallery/w_gallery.h"

// gallery                  shows the library's classes
// gallery --check FOLDER   tries those of one folder
int main(int argc, char** argv) {
    const auto own = QFileInfo{argv[0]}.absolutePath() + "/pictures";
    // Nothing that is tried here may reach the user's settings or the printer of a shop.
    qputenv("XDG_CONFIG_HOME", (own + "/settings").toLocal8Bit());
    const QString folder = argc == 3 && QString{argv[1]} == "--check" ? argv[2] : "";
    int failures = 0;
    const auto open = [&] {
        host::open<w_gallery>();
        if (folder.isEmpty())
            return;
        failures = gallery::check(folder, own + '/' + folder);
        host::close(*host::the<w_gallery>());
    };
    const int ended = host::run_application(argc, argv, open, [] {});
    return failures > 0 ? 1 : ended;
}
