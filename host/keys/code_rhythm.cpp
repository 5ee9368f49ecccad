#include "host/keys/code_rhythm.h"

#include <algorithm>
#include <utility>

#include "host/keys/times.h"

namespace host {

code_rhythm::verdict code_rhythm::strike(stroke key, qint64 at) {
    const auto before = std::exchange(last_, at);
    const auto wait = at - before;
    const int letters = std::exchange(letters_, 0);
    switch (key) {
        case stroke::letter:
            if (wait > times::longest || wait < 0) {
                soon_ = wait >= 0 && wait <= times::pause;
                first_ = at;
                letters_ = 1;
            } else if (letters > 0 && at - first_ <= letters * times::apart + stumble()) {
                letters_ = letters + 1;
            }
            return letters_ > 0 ? verdict::undecided : verdict::typed;
        case stroke::enter:
            // A code may follow at once.
            last_ = never;
            return letters < (soon_ ? times::letters_soon : times::letters) || wait > times::longest ||
                           before - first_ > (letters - 1) * times::apart
                       ? verdict::typed
                       : verdict::code;
        default:
            return verdict::typed;
    }
}

int code_rhythm::stumble() const {
    return soon_ ? 0 : times::stumble;
}

int code_rhythm::patience() const {
    const auto left = letters_ * times::apart + stumble() - (last_ - first_);
    return letters_ < times::letters ? static_cast<int>(std::clamp<qint64>(left, 0, times::longest)) : times::longest;
}

}  // namespace host
