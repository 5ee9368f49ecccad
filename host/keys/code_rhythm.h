#pragma once

#include <QtGlobal>
#include <limits>

namespace host {

/// Tells the codes of scanners from what hands type, by the times of the keys alone. A code begins after a pause or an
/// Enter, and all of it, its own Enter included, is as quick as only a scanner is. Soon after another key it has to be
/// a longer one: hands may roll a few letters.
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
    int stumble() const;

    static constexpr qint64 never = std::numeric_limits<qint64>::min() / 2;
    int letters_ = 0;    ///< of what may become a code
    bool soon_ = false;  ///< it has begun without a pause
    qint64 first_ = 0, last_ = never;
};

}  // namespace host
