#pragma once

#include <QAbstractNativeEventFilter>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QTimer>
#include <array>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <vector>

namespace host {

/// The keyboard below the input methods. These hand keys on late, some without their time, and keep others; after a
/// long script all come at once. The X server tells what was struck and when, and takes keys back to be struck anew.
/// Other screens tell no more than what comes through.
class keyboard : public QAbstractNativeEventFilter {
public:
    struct stroke {
        qint64 at = 0;  ///< milliseconds of the screen's clock
        int late = 0;   ///< milliseconds that it has taken to come through
        QString text;   ///< what it types; "" for Enter and the like
        bool enter = false;
        bool modifier = false;
        bool repeated = false;           ///< by a key that is held
        bool again = false;              ///< struck by the program
        std::array<quint32, 8> event{};  ///< the X server's own; all 0 where there is none
    };
    keyboard();
    /// Whether a dialog has come up that has not got the keyboard yet. What is struck meanwhile waits for it: the
    /// window behind takes nothing any more.
    std::function<bool()> dialog_comes = [] { return false; };

    /// The stroke behind a key that has come through; to be asked once about each, pressed or released.
    stroke come_through(const QKeyEvent& key);

    /// Strikes the key again, for the input method of the box that has the keyboard now. False where that can't be
    /// done.
    bool strike_again(const stroke& key);
    /// Such a key has not come back yet: those behind it have to go the same way.
    bool strikes_again() const { return !sent_.empty(); }

    bool nativeEventFilter(const QByteArray& type, void* message, qintptr* result) override;

protected:
    /// What the key types on the first layout, as the X server numbers signs.
    virtual quint32 sign(quint32 code, quint32 state);
    /// Hands an event back to the X server, from where it comes anew.
    virtual void send(const std::array<quint32, 8>& event);

private:
    struct change {
        quint32 code;
        stroke key;
        bool release = false;
    };
    void note(const change& one);
    /// Keeps a key for a dialog that comes, or that an Enter before it may open.
    bool keeps(const stroke& key);
    /// An Enter is on its way, and no input method has kept it.
    bool enter_comes() const;
    void hand_on();
    /// Takes it from those under way, with what was kept before it: input methods keep to the order, and hand on each
    /// release.
    std::optional<stroke> arrive(const QKeyEvent& key);
    stroke read(const void* event);
    bool below_ = false;
    std::deque<change> under_way_;
    std::deque<change> sent_;  ///< struck again and not here yet
    std::deque<stroke> kept_;
    QElapsedTimer since_enter_;
    QTimer rest_;
    std::map<quint32, qint64> released_;
    qint64 behind_ = 0, last_compared_ = 0;  ///< the screen's clock and ours, in milliseconds

    std::vector<std::array<quint32, 2>> signs_;  ///< of each key, alone and with Shift
    qint64 signs_read_ = 0;
};

}  // namespace host
