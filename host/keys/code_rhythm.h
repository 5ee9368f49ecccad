#pragma once

#include <QtGlobal>
#include <limits>

namespace host {

/// Tells the codes of scanners from what hands type, by the times of the keys alone. A code begins after a pause, and
/// all of it, Enter included, is as quick as only a scanner is.
class code_rhythm {
public:
    enum class stroke { letter, enter, other };
    enum class verdict { typed, undecided, code };

    /// Each key in turn, with its milliseconds of any clock.
    verdict strike(stroke key, qint64 at);
    /// Milliseconds for which the next key of a code may still come, after an undecided one.
    int patience() const;
    /// It has not come.
    void give_up() { letters_ = 0; }
    /// Letters of what may become a code, the last one included.
    int letters() const { return letters_; }

private:
    // Milliseconds. Scanners take up to 30 from letter to letter and 80 to the Enter. Hands take 50 to 250, and 40
    // where they roll over keys.
    static constexpr qint64 apart = 37;  ///< letters of a code, on the average
    static constexpr int stumble = 40;   ///< what the first ones may be late
    static constexpr int longest = 100;  ///< a single wait in a code
    static constexpr int pause = 275;    ///< before a code
    static constexpr int fewest_letters = 3;

    static constexpr qint64 never = std::numeric_limits<qint64>::min() / 2;
    int letters_ = 0;  ///< of what may become a code
    qint64 first_ = 0, last_ = never;
};

}  // namespace host
