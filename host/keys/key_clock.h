#pragma once

#include <QAbstractNativeEventFilter>
#include <QKeyEvent>
#include <deque>

namespace host {

/// Knows when keys were struck. Input methods hand them on late and some without their time, and after a long script
/// they come all at once; the X server's own time is read below all that.
class key_clock : public QAbstractNativeEventFilter {
public:
    struct stroke {
        qint64 at;      ///< milliseconds of the screen's clock
        int late;       ///< milliseconds that it has taken to come here
        bool repeated;  ///< by a key that is held
    };
    /// To be asked once about each pressed key that has come through.
    stroke time_of(const QKeyEvent& key);
    /// When the last key was struck, also one that an input method has kept.
    qint64 last() const { return last_; }
    /// A key is on its way through an input method.
    bool expects_key() const;

    bool nativeEventFilter(const QByteArray& type, void* message, qintptr* result) override;

private:
    struct press {
        quint32 code;
        qint64 at;
        bool repeated;
    };
    std::deque<press> pressed_;  ///< not come through yet, or kept by an input method
    std::map<quint32, qint64> released_;
    qint64 last_ = 0;
    qint64 behind_ = 0;         ///< what the screen's clock is behind ours
    qint64 last_compared_ = 0;  ///< by our clock; 0 = never
};

}  // namespace host
