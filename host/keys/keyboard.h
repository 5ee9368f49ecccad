#pragma once

#include <xcb/xproto.h>

#include <QAbstractNativeEventFilter>
#include <QTimer>
#include <deque>
#include <functional>
#include <optional>

class QWindow;

namespace host {

/// Whether a dialog is open that this window doesn't belong to. Menus and lists that drop down belong to it.
bool is_behind_dialog(const QWindow& window);

/// Lets one key at a time through to the input method and the widgets: the next one when the scripts of the last one
/// have run, and none while a dialog is opening or a finger taps. Otherwise keys that are typed ahead would go to the
/// window and the box of the moment, not to those that the keys and taps before them lead to.
///
/// The other keys wait, and then come from the X server again. So do those of the number pad while Num Lock is off: the
/// input method gets their digits, too. On other platforms no key waits.
class keyboard : public QAbstractNativeEventFilter {
public:
    keyboard();
    /// Whether a dialog has opened that hasn't got the keyboard yet.
    std::function<bool()> dialog_opens = [] { return false; };
    /// Whether a finger taps, and its click isn't over yet.
    std::function<bool()> finger_taps = [] { return false; };

    /// Runs a click after the keys that were pressed before it; `time` is that of the click, in milliseconds of the X
    /// server. False when no such key waits.
    bool run_behind(quint32 time, std::function<void()> click);
    /// To be called when the dialog in front of a window closes. This window gets the keyboard at once: the X server
    /// drops keys until a window manager has given it to a window.
    static void comes_to_front(const QWindow& window);
    /// Presses the last key again, before those that wait: an input method composes only words whose first letter went
    /// to the same box. False where that can't be done.
    bool press_again();
    /// Whether the last key is held down and repeats itself.
    bool repeats() const { return last_.repeats; }
    /// Whether the last key was pressed before its window could be used.
    bool is_early() const { return last_.early; }

    bool nativeEventFilter(const QByteArray& type, void* message, qintptr* result) override;

protected:
    /// Has the X server send the key again, to the window that has the keyboard. False when none has it.
    virtual bool send(xcb_key_press_event_t key);

private:
    struct entry {
        xcb_key_press_event_t key = {};
        bool repeats = false, early = false, again = false;
        std::function<void()> click = {};  ///< in place of a key
    };
    void go_on();
    void go_on_later();

    std::deque<entry> waiting_;
    std::optional<entry> sent_;  ///< on its way back from the X server
    entry last_;
    xcb_key_press_event_t released_ = {};
    bool runs_click_ = false;
    int tries_ = 0;  ///< how often no window could take the first key; one try each 5 ms
    QTimer next_;    ///< active until the scripts of the last key or click have run
};

}  // namespace host
