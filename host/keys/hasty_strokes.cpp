#include "host/keys/hasty_strokes.h"

#include <QAbstractButton>
#include <QPlainTextEdit>

#include "host/keys/key_code.h"

namespace host {

// Milliseconds. Who expects a dialog may answer it as soon as he sees it; the second click of a double click takes
// longer.
static constexpr int repeating = 60, bouncing = 250, seeing = 150, double_click = 300, same_text = 1000;

void hasty_strokes::opens(QWindow& screen) {
    newest_ = &screen;
    since_newest_.invalidate();
    typed_into_ = false;
}

void hasty_strokes::is_painted(const QWindow& screen) {
    if (&screen == newest_ && !since_newest_.isValid())
        since_newest_.start();
}

void hasty_strokes::comes_back(QWindow* screen) {
    newest_ = screen;
    since_newest_.start();
    typed_into_ = false;
}

void hasty_strokes::typed(const QWindow* into) {
    last_enter_ = -1'000'000;
    if (into && into == newest_)
        typed_into_ = true;
}

bool hasty_strokes::is_unseen(const QWindow& screen, int late, int seeing) const {
    return &screen == newest_ && !typed_into_ && (!since_newest_.isValid() || since_newest_.elapsed() - late < seeing);
}

bool hasty_strokes::is_hasty(const QWindow& screen, const QKeyEvent& key, const keyboard::stroke& struck) {
    if (key_code(key) == Qt::Key_Space && qobject_cast<QAbstractButton*>(screen.focusObject()))
        return is_unseen(screen, struck.late, seeing);
    if (key_code(key) != key_enter || qobject_cast<QPlainTextEdit*>(screen.focusObject())) {
        if (!struck.modifier)
            typed(&screen);
        return false;
    }
    const auto since_last = struck.at - last_enter_;
    const bool held = struck.repeated || (since_last >= 0 && since_last < repeating);
    // Who strikes again and again is heard every other time.
    if (held || since_last < 0 || since_last >= bouncing)
        last_enter_ = struck.at;
    return held || (since_last >= 0 && since_last < bouncing) || is_unseen(screen, struck.late, seeing);
}

bool hasty_strokes::is_hasty_click(const QWindow& screen) const {
    return is_unseen(screen, 0, double_click);
}

void hasty_strokes::pass_over(const QKeyEvent& key, qint64 at) {
    passed_over_ = types_letter(key) && key_code(key) != Qt::Key_Space ? std::optional{at} : std::nullopt;
}

bool hasty_strokes::ends_passed_over(const QKeyEvent& key, qint64 at) {
    const auto last = std::exchange(passed_over_, {});
    return last && key_code(key) == key_enter && at - *last < same_text;
}

}  // namespace host
