#pragma once

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QPointer>
#include <QWindow>
#include <optional>

#include "host/keys/keyboard.h"

namespace host {

/// Keeps back what nobody can have meant: an Enter that only repeats itself, and what was struck or clicked before the
/// window that gets it could be seen. Whoever has typed something since means his Enter.
class hasty_strokes {
public:
    enum class sense {
        meant,
        none,
        moves_on  ///< as the last Enter did, and no more: somebody skips a box
    };

    /// `last` is the stroke before it; a click may have come since.
    void opens(QWindow& screen, const keyboard::stroke& last);
    void is_painted(const QWindow& screen);
    /// It has the keyboard again, after a message.
    void comes_back(QWindow* screen);

    /// Something other than Enter was typed, or composed by an input method.
    void typed(const QWindow* into);
    sense sense_of(const QWindow& screen, const QKeyEvent& key, const keyboard::stroke& struck);
    /// The last Enter has done no more than this key does.
    void moved_on(Qt::Key like) { last_enter_.way_on = like; }
    /// It has done more than that: another one that follows too quickly does nothing.
    void acted() { last_enter_.way_on = {}; }
    /// The key that moves on as it did; for `moves_on` alone.
    Qt::Key way_on() const { return *last_enter_.way_on; }
    /// Such a click presses no button.
    bool is_hasty_click(const QWindow& screen);

    /// Notes a key that nobody has taken. A text that nobody takes was meant for something else, and so is the Enter or
    /// the blank that soon follows.
    void pass_over(const QKeyEvent& key, qint64 at);
    /// Whether this key is such a one.
    bool ends_passed_over(const QKeyEvent& key, qint64 at);
    void forget_passed_over() { passed_over_.reset(); }

private:
    bool is_unseen(const QWindow& screen, int late, int seeing) const;

    QPointer<QWindow> newest_;
    QElapsedTimer since_newest_;
    bool typed_into_ = false;
    bool clicked_ = false;      ///< last, and no key struck since
    bool always_seen_ = false;  ///< a key has closed the message before it: no click was meant for that one
    struct {
        std::optional<qint64> at = {};       ///< as long as nothing was typed since
        std::optional<Qt::Key> way_on = {};  ///< none when it has done something else
    } last_enter_;
    std::optional<qint64> passed_over_;  ///< when
};

}  // namespace host
