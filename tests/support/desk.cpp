#include "tests/support/desk.h"

#include "kerv_1/frame/w_frame.h"

namespace desk {

void open() {
    host::open<w_frame>();
    QCoreApplication::processEvents();  // the screen maximizes it
    host::open_sheet<w_index_syqt>();
    host::run_posted();
}

w_index_syqt::pages& pages() {
    return host::the<w_index_syqt>()->tab_1;
}

void click_row(const host::data_window& list, long row, const QString& object) {
    const auto height = [&](const char* band) {
        return list.property(QString{"datawindow.%1.height"}.arg(band)).toInt();
    };
    user::click(list, list.property(object + ".x").toInt() + 30,
                height("header") + height("detail") * (2 * row - 1) / 2);
}

}  // namespace desk
