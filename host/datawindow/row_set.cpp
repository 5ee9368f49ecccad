#include "host/datawindow/row_set.h"

#include <algorithm>
#include <numeric>

namespace host {

row_set::row_set(const definition& layout) {
    for (const auto& column : layout.columns) {
        columns_.emplace_back(column);
        const auto* initial = column.attributes.find(u"initial");
        initial_.push_back(!initial || initial->isEmpty() ? value{} : value{*initial});
        is_key_.push_back(column.is_key());
    }
}

row_set::record row_set::insert(std::size_t place) {
    const auto record = static_cast<row_set::record>(states_.size());
    states_.push_back(static_cast<std::uint8_t>(state::untouched));
    for (std::size_t i = 0; i < columns_.size(); ++i) {
        columns_[i].append_null();
        if (!initial_[i].is_null())
            columns_[i].set(record, initial_[i]);
    }
    if (!all_.empty())
        all_.insert(place < shown_.size() ? std::ranges::find(all_, shown_[place]) : all_.end(), record);
    shown_.insert(shown_.begin() + static_cast<std::ptrdiff_t>(place), record);
    return record;
}

void row_set::adopt_appended() {
    const auto from = states_.size();
    const auto size = columns_.empty() ? from : columns_.front().size();
    states_.resize(size, static_cast<std::uint8_t>(state::stored));
    const auto append = [&](std::vector<record>& list) {
        list.resize(list.size() + size - from);
        std::iota(list.end() - static_cast<std::ptrdiff_t>(size - from), list.end(), static_cast<record>(from));
        list.shrink_to_fit();
    };
    if (!all_.empty())
        append(all_);
    append(shown_);
    for (auto& column : columns_) column.shrink();
}

void row_set::remove(std::size_t place) {
    const auto record = shown_[place];
    shown_.erase(shown_.begin() + static_cast<std::ptrdiff_t>(place));
    if (!all_.empty())
        all_.erase(std::ranges::find(all_, record));
    if (all_.size() == shown_.size())
        all_.clear();
    if (state_of(record) == state::stored || state_of(record) == state::changed)
        deleted_.push_back(record);
}

void row_set::move(std::size_t place, std::size_t before) {
    const auto put = [](auto from, auto to) {
        from < to ? std::rotate(from, from + 1, to) : std::rotate(to, from, from + 1);
    };
    if (!all_.empty())
        put(std::ranges::find(all_, shown_[place]),
            before < shown_.size() ? std::ranges::find(all_, shown_[before]) : all_.end());
    const auto begin = shown_.begin();
    put(begin + static_cast<std::ptrdiff_t>(place), begin + static_cast<std::ptrdiff_t>(before));
}

void row_set::write(record record, int column, const value& v) {
    auto& data = columns_[column - 1];
    const auto before = is_key_[column - 1] || state_of(record) == state::stored ? data.get(record) : value{};
    data.set(record, v);
    auto& change = changes_[record];
    change.columns.resize(columns_.size());
    change.columns[column - 1] = true;
    switch (state_of(record)) {
        case state::untouched:
            set_state(record, state::added);
            break;
        case state::stored:
            if (!(data.get(record) == before))
                set_state(record, state::changed);
            break;
        default:
            break;
    }
    if (is_key_[column - 1] && state_of(record) == state::changed)
        change.keys.try_emplace(column, before);
}

std::vector<value> row_set::keys_of(record record) const {
    std::vector<value> keys;
    for (std::size_t i = 0; i < columns_.size(); ++i)
        if (is_key_[i])
            keys.push_back(columns_[i].get(record));
    return keys;
}

const row_set::change* row_set::change_of(record record) const {
    const auto found = changes_.find(record);
    return found == changes_.end() ? nullptr : &found->second;
}

long row_set::modified() const {
    return std::ranges::count_if(
        all(), [&](record record) { return state_of(record) == state::added || state_of(record) == state::changed; });
}

row_set::saved_states row_set::mark_saved() {
    saved_states saved;
    for (const auto record : all()) {
        const auto state = state_of(record);
        if (state != state::added && state != state::changed)
            continue;
        saved.states.emplace_back(record, state);
        set_state(record, state::stored);
    }
    saved.changes = std::exchange(changes_, {});
    saved.deleted = std::exchange(deleted_, {});
    return saved;
}

void row_set::restore(const saved_states& saved) {
    for (const auto& [record, state] : saved.states)
        if (state == state::added || state_of(record) == state::stored)
            set_state(record, state);
    for (const auto& [record, before] : saved.changes) {
        auto& change = changes_[record];
        change.columns.resize(columns_.size());
        for (std::size_t i = 0; i < before.columns.size(); ++i)
            if (before.columns[i])
                change.columns[i] = true;
        for (const auto& [column, key] : before.keys) change.keys.insert_or_assign(column, key);
    }
    deleted_.insert(deleted_.end(), saved.deleted.begin(), saved.deleted.end());
    std::erase_if(deleted_, [&](record record) { return state_of(record) == state::added; });
}

}  // namespace host
