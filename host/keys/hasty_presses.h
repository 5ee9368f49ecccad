#pragma once

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QPointer>
#include <QWindow>
#include <optional>

namespace host {

/// Finds the presses that nobody can have meant: an Enter that only repeats the last one, and keys and clicks that came
/// before their window could be seen. After something else was typed, an Enter is always meant.
class hasty_presses {
public:
    // Milliseconds. Hands take 50 to 250 from key to key.
    static constexpr int same_press = 60;      ///< of Enter, whose key bounces
    static constexpr int too_soon = 250;       ///< another Enter, before the eye has seen what the last one did
    static constexpr int time_to_react = 150;  ///< whoever expects a dialog may answer it as soon as he sees it
    static constexpr int double_click = 300;   ///< its second click takes longer
    static constexpr int end_of_text = 1000;   ///< from a text that nobody takes to its Enter

    enum class sense {
        meant,
        none,
        moves_on  ///< as the last Enter did, and no more: somebody skips a box
    };

    void opens(QWindow& window);
    void is_painted(QWindow& window);
    /// The window has the keyboard again, after a message.
    void comes_back(QWindow* window);

    /// Something other than Enter was typed, or composed by an input method.
    void typed(const QWindow* into);
    /// `early`: the key was pressed before the window could be used.
    sense sense_of(const QWindow& window, const QKeyEvent& key, bool repeats, bool early);
    /// The last Enter has done no more than this key does.
    void moved_on(Qt::Key like) { last_enter_.way_on = like; }
    /// It has done more than that: another one that follows too quickly does nothing.
    void acted() { last_enter_.way_on = {}; }
    /// The key that moves on as it did; for `moves_on` alone.
    Qt::Key way_on() const { return *last_enter_.way_on; }
    /// Such a click presses no button.
    bool is_hasty_click(const QWindow& window);

    /// Notes a key that no window and no box has taken. A text that nobody takes was meant for another place, and so
    /// is the Enter or the space that soon follows.
    void note_ignored(const QKeyEvent& key);
    /// Whether this key is such a one.
    bool ends_ignored_text(const QKeyEvent& key);
    void forget_ignored_text() { ignored_text_.reset(); }

private:
    /// Whether a press comes before somebody has seen the window for so long.
    bool is_unseen(const QWindow& window, int time, bool early = false) const;

    QPointer<QWindow> newest_;
    QElapsedTimer since_newest_;
    bool typed_into_ = false;
    bool clicked_ = false;      ///< last, and no key pressed since
    bool always_seen_ = false;  ///< a key has closed the message before it: no click was meant for that one
    qint64 now_ = 0;            ///< when the last key was pressed
    bool is_letter_ = false;    ///< that key
    struct {
        std::optional<qint64> at = {};       ///< as long as nothing was typed since
        std::optional<Qt::Key> way_on = {};  ///< none when it has done something else
    } last_enter_;
    std::optional<qint64> ignored_text_;  ///< when
};

}  // namespace host
