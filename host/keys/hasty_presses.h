#pragma once

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QPointer>
#include <QWindow>
#include <optional>
#include <utility>

namespace host {

/// Finds the presses that nobody can have meant: those of a held key, an Enter that only repeats the last one, and keys
/// and clicks that came before their window could be seen. After something else was typed, an Enter is always meant.
class hasty_presses {
public:
    // Milliseconds. Hands take 50 to 250 from key to key.
    static constexpr int same_press = 60;      ///< an Enter so soon after another is the same press: the key bounces
    static constexpr int too_soon = 250;       ///< a second Enter before anybody can have seen what the first one did
    static constexpr int time_to_react = 150;  ///< from the first paint of a dialog to the key that answers it
    static constexpr int double_click = 300;   ///< the same for clicks, so that a double click answers no dialog
    static constexpr int end_of_text = 1000;   ///< from a text that no box has taken to the Enter that ends it

    enum class sense {
        meant,
        none,
        moves_on  ///< a second Enter that only goes on to the next box, as the first one did
    };

    void opens(QWindow& window);
    void is_painted(QWindow& window);
    /// A message has closed, and this window gets the keyboard back.
    void comes_back(QWindow* window);

    /// Something other than Enter was typed, or composed by an input method.
    void typed(const QWindow* into);
    /// `early`: the key was pressed before the window could be used.
    sense sense_of(const QWindow& window, const QKeyEvent& key, bool repeats, bool early);
    /// The last Enter has only moved the focus, as this key does.
    void moved_on(Qt::Key like) { last_enter_.way_on = like; }
    /// The last Enter has done more than that: a second one that follows too quickly does nothing.
    void acted() { last_enter_.way_on = {}; }
    /// The key that moves the focus as the last Enter did; to be called after `moves_on` only.
    Qt::Key way_on() const { return *last_enter_.way_on; }
    /// Whether a click came too early to press a button.
    bool is_hasty_click(const QWindow& window);

    /// Notes a key that no window and no box has taken. Text that goes nowhere was meant for a box: the Enter or the
    /// space that soon follows must press no button.
    void note_ignored(const QKeyEvent& key);
    /// Whether this key is that Enter or space. `late`: also when it doesn't follow soon, or after Backspace.
    bool ends_ignored_text(const QKeyEvent& key, bool late);
    void forget_ignored_text() { ignored_text_.reset(); }
    /// Whether an Enter has ended such a text since this was asked last.
    bool take_lost_text() { return std::exchange(lost_text_, false); }

private:
    /// Whether the window is new, and has been visible for less than so many milliseconds.
    bool is_unseen(const QWindow& window, int time, bool early = false) const;

    QPointer<QWindow> newest_;
    QElapsedTimer since_newest_;
    bool typed_into_ = false;
    bool clicked_ = false;      ///< the last press was a click, not a key
    bool always_seen_ = false;  ///< for clicks: a key has closed the last message, so this is no double click on it
    qint64 now_ = 0;            ///< when the last key was pressed
    bool is_letter_ = false;    ///< the last key types a character, and no space
    struct {
        std::optional<qint64> at = {};       ///< none when something was typed since
        std::optional<Qt::Key> way_on = {};  ///< none when that Enter has done more than move the focus
    } last_enter_;
    struct ignored {
        qint64 at;         ///< when its last character was typed
        bool lost = true;  ///< false when a box has taken it: its last letter has opened a message
    };
    std::optional<ignored> ignored_text_;
    bool lost_text_ = false;
};

}  // namespace host
