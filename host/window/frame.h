#pragma once

#include "host/window/window.h"

class QScrollArea;

namespace host {

/// The client area of a frame, in which its sheets lie. A script places it.
class mdi_client : public control {
public:
    explicit mdi_client(container& parent);

private:
    friend class frame_window;
    friend struct open_windows;
    void arrange() override;
    QScrollArea& area() const;
    /// Scrolls a widget that gets the focus into view; of one that is too large, its upper part.
    void scroll_to(const QWidget& part) const;
};

/// The main window that holds sheets.
class frame_window : public window {
public:
    mdi_client& mdi_1() { return *client_; }
    ref<window> active_sheet() const { return active_; }
    /// In the order of opening.
    std::vector<window*> sheets() const;
    /// Brings the next sheet to the front, or the one before.
    void step(bool forward);

protected:
    explicit frame_window(const window_design& values);

private:
    friend class mdi_client;
    friend struct open_windows;
    void activate_sheet(window& sheet);
    void sheet_closed();
    void fit_sheets();
    /// The size for a sheet, in units. A sheet is never smaller than on the screen that it was designed for: where that
    /// doesn't fit, the frame scrolls.
    QSize room_for(window& sheet) const;

    std::unique_ptr<mdi_client> client_;
    ref<window> active_;
    std::vector<ref<window>> recent_;  ///< the active one last
};

}  // namespace host
