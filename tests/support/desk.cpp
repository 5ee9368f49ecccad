/*
 * Opens the cashier's desk inside its frame and turns rows of a list into points to click on.
 */
#include "tests/support/desk.h"

#include "kerv_1/frame/w_frame.h"

namespace desk {

void open() {
    host::open<w_frame>();
    QCoreApplication::processEvents();  // the window manager maximizes the frame
    host::open_sheet<w_index_syqt>();
    host::run_posted();
}

w_index_syqt::pages& pages() {
    return host::the<w_index_syqt>()->tab_1;
}

QPoint place_of(const host::data_window& list, long row, const QString& object) {
    const auto height = [&](const char* band) {
        return list.property(QString{"datawindow.%1.height"}.arg(band)).toInt();
    };
    return {list.property(object + ".x").toInt() + 30,
            height("header") + height("detail") * (2 * static_cast<int>(row) - 1) / 2};
}

void click_row(const host::data_window& list, long row, const QString& object) {
    const QPoint at = place_of(list, row, object);
    user::click(list, at.x(), at.y());
}

}  // namespace desk
