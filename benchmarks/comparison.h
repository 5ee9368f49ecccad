#pragma once

#include <QElapsedTimer>
#include <algorithm>
#include <limits>

/// What two ways to do the same thing take: milliseconds or megabytes.
struct amounts {
    double ours = std::numeric_limits<double>::infinity(), other = ours;
};

template <class Function>
double duration(const Function& function) {
    QElapsedTimer timer;
    timer.start();
    function();
    return static_cast<double>(timer.nsecsElapsed()) / 1e6;
}

/// Runs both functions in turns, so that whatever else the computer does slows down both. Each returns its
/// milliseconds; the best round counts.
template <class Ours, class Other>
amounts race(int rounds, const Ours& ours, const Other& other) {
    amounts best;
    for (int round = 0; round < rounds; ++round) {
        best.ours = std::min(best.ours, ours());
        best.other = std::min(best.other, other());
    }
    return best;
}

struct reach {
    enum { at_most, faster } kind;
    double times;
};

/// Prints a line of the table.
void compare(const char* what, const char* against, amounts measured, const char* unit, reach reach);

/// Returns the word for the table, and remembers a missed target for `all_reached`.
const char* verdict(bool reached);
/// Whether all targets so far were reached.
bool all_reached();
