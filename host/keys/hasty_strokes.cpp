#include "host/keys/hasty_strokes.h"

#include <QAbstractButton>
#include <QPlainTextEdit>

#include "host/keys/key_code.h"
#include "host/keys/times.h"

namespace host {

void hasty_strokes::opens(QWindow& screen, const keyboard::stroke& last) {
    newest_ = &screen;
    since_newest_.invalidate();
    typed_into_ = always_seen_ = false;
    // Whoever was typing ends that with his next Enter, and has not read a message that a letter has brought.
    if (!clicked_ && !last.text.trimmed().isEmpty())
        passed_over_ = last.at;
    acted();
}

void hasty_strokes::is_painted(const QWindow& screen) {
    if (&screen == newest_ && !since_newest_.isValid())
        since_newest_.start();
}

void hasty_strokes::comes_back(QWindow* screen) {
    newest_ = screen;
    since_newest_.start();
    typed_into_ = false;
    always_seen_ = !clicked_;
}

void hasty_strokes::typed(const QWindow* into) {
    last_enter_ = {};
    if (into && into == newest_)
        typed_into_ = true;
}

bool hasty_strokes::is_unseen(const QWindow& screen, int late, int seeing) const {
    return &screen == newest_ && !typed_into_ && (!since_newest_.isValid() || since_newest_.elapsed() - late < seeing);
}

hasty_strokes::sense hasty_strokes::sense_of(const QWindow& screen, const QKeyEvent& key,
                                             const keyboard::stroke& struck) {
    clicked_ = false;
    const bool unseen = is_unseen(screen, struck.late, times::seeing);
    if (key_code(key) == Qt::Key_Space && qobject_cast<QAbstractButton*>(screen.focusObject()))
        return unseen ? sense::none : sense::meant;
    if (key_code(key) != key_enter) {
        if (!struck.modifier)
            typed(&screen);
        return sense::meant;
    }
    // In a note it types the end of a line, again and again when it is held.
    const bool in_note = qobject_cast<QPlainTextEdit*>(screen.focusObject());
    const auto before = std::exchange(last_enter_.at, struck.at);
    const auto wait = before ? std::abs(struck.at - *before) : times::same_wish;
    if (wait < times::same_stroke || (struck.repeated && (before || !in_note)))
        return sense::none;
    if (wait < times::same_wish)
        return last_enter_.way_on ? sense::moves_on : sense::none;
    last_enter_.way_on = {};
    if (unseen) {
        forget_passed_over();
        return sense::none;
    }
    if (in_note)
        typed(&screen);
    return sense::meant;
}

bool hasty_strokes::is_hasty_click(const QWindow& screen) {
    clicked_ = true;
    return !always_seen_ && is_unseen(screen, 0, times::double_click);
}

void hasty_strokes::pass_over(const QKeyEvent& key, qint64 at) {
    passed_over_ = types_letter(key) && key_code(key) != Qt::Key_Space ? std::optional{at} : std::nullopt;
}

bool hasty_strokes::ends_passed_over(const QKeyEvent& key, qint64 at) {
    const auto last = std::exchange(passed_over_, {});
    const bool blank = key_code(key) == Qt::Key_Space;
    if (!last || at - *last >= times::passed_over || !(blank || key_code(key) == key_enter))
        return false;
    if (blank)
        passed_over_ = at;
    return true;
}

}  // namespace host
