#include "host/keys/code_rhythm.h"

#include <algorithm>
#include <utility>

namespace host {

code_rhythm::verdict code_rhythm::strike(stroke key, qint64 at) {
    const auto before = std::exchange(last_, at);
    const auto wait = at - before;
    const int letters = std::exchange(letters_, 0);
    switch (key) {
        case stroke::letter:
            if (wait > pause || wait < 0) {
                first_ = at;
                letters_ = 1;
            } else if (letters > 0 && wait <= longest && at - first_ <= letters * apart + stumble) {
                letters_ = letters + 1;
            }
            return letters_ > 0 ? verdict::undecided : verdict::typed;
        case stroke::enter:
            if (letters < fewest_letters || wait > longest || before - first_ > (letters - 1) * apart)
                return verdict::typed;
            // The next code may follow at once.
            last_ = never;
            return verdict::code;
        default:
            return verdict::typed;
    }
}

int code_rhythm::patience() const {
    const auto left = letters_ * apart + stumble - (last_ - first_);
    return letters_ < fewest_letters ? static_cast<int>(std::clamp<qint64>(left, 0, longest)) : longest;
}

}  // namespace host
