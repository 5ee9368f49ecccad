#include "host/keys/composed_text.h"

#include <utility>

namespace host {

bool composed_text::is_meant(const QInputMethodEvent& text) {
    const QString before = std::exchange(shown_, text.preeditString()), &given = text.commitString();
    if (shown_.isEmpty() && given.isEmpty()) {
        if (!before.isEmpty())
            deleted_ = before;
        return true;
    }
    const bool returns = shown_.isEmpty() && given == long_deleted_;
    deleted_ = long_deleted_ = "";
    return !returns;
}

void composed_text::go_on() {
    if (!deleted_.isEmpty())
        long_deleted_ = std::exchange(deleted_, "");
}

}  // namespace host
