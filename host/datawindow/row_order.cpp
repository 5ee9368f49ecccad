#include "host/datawindow/row_order.h"

#include <algorithm>
#include <numeric>
#include <unordered_map>

#include "host/value/reading_order.h"

namespace host {
namespace {

constexpr std::uint64_t top_bit = 1ull << 63;

std::uint64_t head_of_real(std::int64_t bits) {
    if (bits == column_data::null)
        return 0;
    const auto plain = static_cast<std::uint64_t>(bits);
    return bits < 0 ? ~plain : plain | top_bit;
}

/// Divides at commas that stand outside brackets and quotes.
std::vector<QStringView> parts_of(QStringView text) {
    std::vector<QStringView> parts;
    qsizetype start = 0;
    int depth = 0;
    QChar quote;
    for (qsizetype i = 0; i <= text.size(); ++i) {
        if (i == text.size() || (text[i] == ',' && depth == 0 && quote.isNull())) {
            parts.push_back(text.sliced(start, i - start).trimmed());
            start = i + 1;
        } else if (!quote.isNull()) {
            if (text[i] == quote)
                quote = {};
        } else if (text[i] == '\'' || text[i] == '"') {
            quote = text[i];
        } else {
            depth += text[i] == '(' ? 1 : text[i] == ')' ? -1 : 0;
        }
    }
    return parts;
}

}  // namespace

std::optional<row_order> row_order::compile(const expression_scope& scope, QStringView text) {
    row_order order{scope};
    for (auto part : parts_of(text)) {
        bool down = false;
        if (part.size() > 2 && part[part.size() - 2].isSpace()) {
            const auto direction = part.back().toLower();
            if (direction == 'a' || direction == 'd') {
                down = direction == 'd';
                part.chop(2);
            }
        }
        auto what = expression::compile(scope, part);
        if (!what)
            return {};
        order.keys_.push_back({std::move(what), down});
    }
    return order;
}

std::vector<std::uint64_t> row_order::rank_shown(int column, const records& list) const {
    // Each value is looked up once, however many rows hold it.
    const auto& data = scope_->rows().columns()[column - 1];
    std::unordered_map<std::string_view, std::uint64_t> by_text;
    std::unordered_map<std::int64_t, std::uint64_t> by_number;
    const bool is_text = data.type() == column_data::kind::text;
    std::vector<std::uint64_t*> held;
    held.reserve(list.size());
    std::vector<std::pair<QString, std::uint64_t*>> shown;
    for (const auto record : list) {
        bool first = false;
        std::uint64_t* rank = nullptr;
        if (is_text) {
            const auto [found, added] = by_text.try_emplace(data.text(record), 0);
            rank = &found->second;
            first = added;
        } else {
            const auto [found, added] = by_number.try_emplace(data.number(record), 0);
            rank = &found->second;
            first = added;
        }
        if (first)
            shown.emplace_back(scope_->shown_text(column, record), rank);
        held.push_back(rank);
    }
    std::ranges::sort(shown, [](const auto& a, const auto& b) { return compare_readings(a.first, b.first) < 0; });
    std::uint64_t rank = 0;
    const QString* before = nullptr;
    for (const auto& [text, place] : shown) {
        if (!before || compare_readings(*before, text) != 0)
            ++rank;
        *place = rank;
        before = &text;
    }
    std::vector<std::uint64_t> heads(list.size());
    std::ranges::transform(held, heads.begin(), [](const std::uint64_t* one) { return *one; });
    return heads;
}

row_order::ranks row_order::rank(const key& key, const records& list) const {
    ranks result;
    result.down = key.down;
    if (const auto shown = key.what->shown_column()) {
        result.heads = rank_shown(shown, list);
    } else if (const auto column = key.what->column()) {
        const auto& data = scope_->rows().columns()[column - 1];
        result.heads.resize(list.size());
        if (data.type() == column_data::kind::text) {
            std::ranges::transform(list, result.heads.begin(),
                                   [&](auto record) { return reading_head(data.text(record)); });
            result.texts = &data;
        } else if (data.type() == column_data::kind::real) {
            std::ranges::transform(list, result.heads.begin(),
                                   [&](auto record) { return head_of_real(data.number(record)); });
        } else {
            std::ranges::transform(list, result.heads.begin(), [&](auto record) {
                return static_cast<std::uint64_t>(data.number(record)) ^ top_bit;
            });
        }
    } else {
        std::vector<value> values;
        values.reserve(list.size());
        long row = 0;
        for (const auto record : list) values.push_back(key.what->evaluate({record, ++row}));
        std::vector<std::uint32_t> places(list.size());
        std::iota(places.begin(), places.end(), 0u);
        const auto less = [&](std::uint32_t a, std::uint32_t b) {
            const auto &first = values[a], &second = values[b];
            if (first.is_null() || second.is_null())
                return first.is_null() && !second.is_null();
            if (first.is_text() && second.is_text())
                return compare_readings(first.to_text(), second.to_text()) < 0;
            return compare(first, second) < 0;
        };
        std::ranges::stable_sort(places, less);
        result.heads.resize(list.size());
        for (std::size_t i = 1; i < places.size(); ++i)
            result.heads[places[i]] = result.heads[places[i - 1]] + less(places[i - 1], places[i]);
    }
    if (key.down)
        for (auto& head : result.heads) head = ~head;
    return result;
}

void row_order::operator()(records& list) const {
    if (keys_.empty())
        return;
    std::vector<ranks> keys;
    for (const auto& key : keys_) keys.push_back(rank(key, list));
    struct entry {
        std::uint64_t head;
        std::uint32_t place;
    };
    std::vector<entry> entries(list.size());
    for (std::size_t i = 0; i < list.size(); ++i) entries[i] = {keys.front().heads[i], static_cast<std::uint32_t>(i)};
    std::ranges::sort(entries, [&](const entry& a, const entry& b) {
        if (a.head != b.head)
            return a.head < b.head;
        for (const auto& key : keys) {
            if (key.heads[a.place] != key.heads[b.place])
                return key.heads[a.place] < key.heads[b.place];
            if (!key.texts)
                continue;
            const auto first = list[a.place], second = list[b.place];
            const auto order = key.texts->is_null(first) != key.texts->is_null(second)
                                   ? key.texts->is_null(second) <=> key.texts->is_null(first)
                                   : compare_readings(key.texts->text(first), key.texts->text(second));
            if (order != 0)
                return key.down ? order > 0 : order < 0;
        }
        return a.place < b.place;
    });
    records sorted(list.size());
    std::ranges::transform(entries, sorted.begin(), [&](const entry& one) { return list[one.place]; });
    list = std::move(sorted);
}

}  // namespace host
