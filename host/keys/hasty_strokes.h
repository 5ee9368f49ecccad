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
    void opens(QWindow& screen);
    void is_painted(const QWindow& screen);
    /// It has the keyboard again, after a message.
    void comes_back(QWindow* screen);

    /// Something other than Enter was typed, or composed by an input method.
    void typed(const QWindow* into);
    /// An Enter that ended a code.
    void enter_taken(qint64 at) { last_enter_ = at; }
    bool is_hasty(const QWindow& screen, const QKeyEvent& key, const keyboard::stroke& struck);
    bool is_hasty_click(const QWindow& screen) const;

    /// Notes a key that nobody has taken. A text that nobody takes was meant for something else, and so is the Enter
    /// that soon follows.
    void pass_over(const QKeyEvent& key, qint64 at);
    /// Whether this key is such an Enter.
    bool ends_passed_over(const QKeyEvent& key, qint64 at);
    void forget_passed_over() { passed_over_.reset(); }

private:
    bool is_unseen(const QWindow& screen, int late, int seeing) const;

    QPointer<QWindow> newest_;
    QElapsedTimer since_newest_;
    bool typed_into_ = false;
    qint64 last_enter_ = -1'000'000;
    std::optional<qint64> passed_over_;  ///< when
};

}  // namespace host
