#include "host/keys/hasty_presses.h"

#include <QAbstractButton>
#include <QDeadlineTimer>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTimer>

#include "host/keys/key_code.h"

namespace host {

/// Whether a key other than Enter presses or answers something in this window.
static bool is_press(const QWindow& window, const QKeyEvent& key) {
    const auto* here = window.focusObject();
    const bool types = qobject_cast<const QLineEdit*>(here) || qobject_cast<const QPlainTextEdit*>(here);
    return key_code(key) == key_escape || key.modifiers() & Qt::AltModifier ||
           (key_code(key) == Qt::Key_Space && !types);
}

void hasty_presses::opens(QWindow& window) {
    newest_ = &window;
    since_newest_.invalidate();
    typed_into_ = always_seen_ = false;
    // When a typed letter has opened a message, the next Enter still ends that text, and must not answer the message.
    if (!clicked_ && is_letter_)
        ignored_text_ = {now_, false};
    acted();
}

void hasty_presses::is_painted(QWindow& window) {
    if (&window != newest_ || since_newest_.isValid())
        return;
    // Later, behind the keys that are waiting: they were pressed while a script still ran, before anybody could use the
    // window.
    QTimer::singleShot(0, &window, [this, &window] {
        if (&window == newest_ && !since_newest_.isValid())
            since_newest_.start();
    });
}

void hasty_presses::comes_back(QWindow* window) {
    newest_ = window;
    since_newest_.start();
    typed_into_ = false;
    always_seen_ = !clicked_;
}

void hasty_presses::typed(const QWindow* into) {
    last_enter_ = {};
    if (into && into == newest_)
        typed_into_ = true;
}

bool hasty_presses::is_unseen(const QWindow& window, int time, bool early) const {
    return &window == newest_ && !typed_into_ && (early || !since_newest_.isValid() || since_newest_.elapsed() < time);
}

hasty_presses::sense hasty_presses::sense_of(const QWindow& window, const QKeyEvent& key, bool repeats, bool early) {
    clicked_ = false;
    now_ = key.timestamp() ? static_cast<qint64>(key.timestamp()) : QDeadlineTimer::current().deadline();
    is_letter_ = types_letter(key) && key_code(key) != Qt::Key_Space;
    if (repeats && is_press(window, key))
        return sense::none;
    const bool unseen = is_unseen(window, time_to_react, early);
    if (key_code(key) == key_escape ||
        (key_code(key) == Qt::Key_Space && qobject_cast<QAbstractButton*>(window.focusObject())))
        return unseen ? sense::none : sense::meant;
    if (key_code(key) != key_enter) {
        if (!is_modifier(key))
            typed(&window);
        return sense::meant;
    }
    // In a multi-line box Enter types the end of a line, again and again when it is held.
    const bool types_line = qobject_cast<QPlainTextEdit*>(window.focusObject());
    const auto before = std::exchange(last_enter_.at, now_);
    const auto wait = before ? std::abs(now_ - *before) : too_soon;
    if (wait < same_press || (repeats && (before || !types_line)))
        return sense::none;
    if (wait < too_soon)
        return last_enter_.way_on ? sense::moves_on : sense::none;
    last_enter_.way_on = {};
    if (unseen) {
        forget_ignored_text();
        return sense::none;
    }
    if (types_line)
        typed(&window);
    return sense::meant;
}

bool hasty_presses::is_hasty_click(const QWindow& window) {
    clicked_ = true;
    return !always_seen_ && is_unseen(window, double_click);
}

void hasty_presses::note_ignored(const QKeyEvent& key) {
    // Scanners can send each character as a number, typed with Alt on the number pad.
    const auto number = Qt::AltModifier | Qt::KeypadModifier;
    if ((types_letter(key) && key_code(key) != Qt::Key_Space) || (key.modifiers() & number) == number)
        ignored_text_ = {now_};
}

bool hasty_presses::ends_ignored_text(const QKeyEvent& key, bool late) {
    // Some number pads send Num Lock with each digit, and Backspace corrects that text.
    if (is_modifier(key) || (late && key.key() == Qt::Key_Backspace))
        return false;
    const auto text = std::exchange(ignored_text_, {});
    const bool space = key_code(key) == Qt::Key_Space;
    if (!text || (now_ - text->at >= end_of_text && !late) || !(space || key_code(key) == key_enter))
        return false;
    if (space)
        ignored_text_ = {now_, text->lost};
    else
        lost_text_ = lost_text_ || text->lost;
    return true;
}

}  // namespace host
