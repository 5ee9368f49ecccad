#include "host/datawindow/row_order.h"

#include <algorithm>
#include <ranges>

#include "host/value/reading_order.h"

namespace host {
namespace {

std::string turned(std::string key) {
    for (char& byte : key) byte = static_cast<char>(~byte);
    return key;
}

/// Returns bytes that sort like the values: null, numbers below 0, texts, other numbers. No key is the beginning of
/// another one, so that the key of the next column can follow.
std::string sort_key(const value& v) {
    if (v.is_null())
        return {'\0'};
    if (v.is_text())
        return '\x80' + reading_key(v.to_text()) + '\0';
    if (!v.is_number())
        return sort_key(QDate{1, 1, 1}.daysTo(v.to_date()) * 86'400'000 + v.to_time().msecsSinceStartOfDay());

    // The number of digits before the point, then the digits: 12.50 is 0x82 and "12.5".
    auto digits = v.to_text().toStdString();
    const bool negative = digits.starts_with('-');
    digits.erase(0, negative);
    if (digits.find('.') == std::string::npos)
        digits += '.';
    else
        digits.resize(digits.find_last_not_of('0') + 1);
    const auto key = static_cast<char>(0x80 + digits.find('.')) + digits + '\0';
    return negative ? turned(key) : key;
}

/// Splits at commas outside brackets and quotes.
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
    row_order order;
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

void row_order::operator()(std::vector<row_set::record>& list) const {
    std::vector<std::pair<std::string, row_set::record>> rows;
    rows.reserve(list.size());
    for (const auto record : list) {
        auto& keys = rows.emplace_back(std::string{}, record).first;
        const auto row = static_cast<long>(rows.size());
        for (const auto& [what, down] : keys_) {
            auto key = sort_key(what->evaluate({record, row}));
            keys += down ? turned(std::move(key)) : key;
        }
    }
    std::ranges::stable_sort(rows, {}, [](const auto& row) -> auto& { return row.first; });
    std::ranges::copy(rows | std::views::values, list.begin());
}

}  // namespace host
