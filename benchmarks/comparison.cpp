/*
 * Prints the benchmark table and keeps one flag across its lines, which a single missed target
 * turns false for good.
 */
#include "benchmarks/comparison.h"

#include <cstdio>
#include <utility>

static bool all = true;

void compare(const char* what, const char* against, amounts measured, const char* unit, reach reach) {
    // The division depends on the kind: 60 ms of the other against 10 ms of ours is 6 times faster
    // and must reach the target, while 3 MB of ours against 2 MB is 1.5 times and must not exceed
    // it.
    const bool faster = reach.kind == reach::faster;
    const double ratio = faster ? measured.other / measured.ours : measured.ours / measured.other;
    const bool met = faster ? ratio >= reach.times : ratio <= reach.times;
    static bool first = true;
    if (std::exchange(first, false))
        std::printf("%-34s %-41s %8s %8s    %s\n", "measured", "against", "ours", "other", "ratio");
    std::printf("%-34s %-41s %8.2f %8.2f %s %5.2f times%s, %s %g: %s\n", what, against, measured.ours, measured.other,
                unit, ratio, faster ? " faster" : "", faster ? "at least" : "at most", reach.times, verdict(met));
    std::fflush(stdout);
}

const char* verdict(bool reached) {
    all &= reached;
    return reached ? "reached" : "MISSED";
}

bool all_reached() {
    return all;
}
