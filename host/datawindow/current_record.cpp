#include "host/datawindow/current_record.h"

#include <algorithm>
#include <utility>

namespace host {

long current_record::row(const row_set& rows) const {
    if (!exists())
        return 0;
    const auto& shown = rows.shown();
    if (place_ < 1 || place_ > static_cast<long>(shown.size()) || shown[place_ - 1] != record_) {
        const auto found = std::ranges::find(shown, record_);
        place_ = found == shown.end() ? 0 : found - shown.begin() + 1;
    }
    return place_;
}

void current_record::remember_keys(const row_set& rows) {
    if (!exists())
        return;
    sought_ = true;
    keys_ = rows.keys_of(record_);
    chosen_ = chosen_ && !keys_.empty();
    record_ = expression::no_record;
}

bool current_record::find_again(const row_set& rows) {
    const auto keys = std::exchange(keys_, {});
    const bool sought = std::exchange(sought_, false);
    if (keys.empty())
        return sought;
    const auto& shown = rows.shown();
    const auto same = std::ranges::find(shown, keys, [&](record one) { return rows.keys_of(one); });
    if (same != shown.end())
        record_ = *same;
    // When the record is gone, no other row becomes current: a button pressed in the meantime would act on the wrong
    // row.
    chosen_ = chosen_ || !exists();
    return sought;
}

}  // namespace host
