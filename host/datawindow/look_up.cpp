/*
 * Translates between the data of a column and the texts shown for it. Both constructors fill the
 * list through `add()`, which also notes in a hash where each data text first stands. So
 * `text_of()` is a hash look-up by the key that `key_of()` makes, while `data_of()` walks the list
 * from its start.
 */
#include "host/datawindow/look_up.h"

#include <algorithm>

namespace host {

/// 5, 5.00 and "5" are the same data.
static QString key_of(const value& v) {
    auto text = v.to_text();
    // Only zeros after a point go: 5.00 becomes 5, but 500 stays.
    if (v.is_number() && text.contains('.')) {
        while (text.endsWith('0')) text.chop(1);
        if (text.endsWith('.'))
            text.chop(1);
    }
    return text;
}

look_up::look_up(QStringView values) {
    QString part;
    // Runs one step past the end, which adds the last entry when no slash closes it.
    for (qsizetype i = 0; i <= values.size(); ++i) {
        const bool slash = i < values.size() && values[i] == '/';
        if (i < values.size() && !slash) {
            part += values[i];
        } else if (slash && i + 1 < values.size() && values[i + 1] == '/') {
            part += values[i++];
        } else if (!part.isEmpty()) {
            const auto tab = part.indexOf('\t');
            // Without a tab, `tab` is -1, and `sliced(0)` takes the whole part as data.
            add(part.first(tab < 0 ? part.size() : tab), part.sliced(tab + 1));
            part.clear();
        }
    }
}

look_up::look_up(const row_set& rows, int shown_column, int data_column) {
    const auto &shown = rows.columns()[shown_column - 1], &data = rows.columns()[data_column - 1];
    entries_.reserve(rows.all().size());
    places_.reserve(static_cast<qsizetype>(rows.all().size()));
    for (const auto record : rows.all()) add(shown.get(record).to_text(), key_of(data.get(record)));
}

void look_up::add(const QString& shown, const QString& data) {
    // Of several entries with the same data, the first gives the text; the others stay in the
    // list.
    if (!places_.contains(data))
        places_.insert(data, entries_.size());
    entries_.push_back({shown, data});
}

QString look_up::text_of(const value& data) const {
    const auto found = places_.constFind(key_of(data));
    return found == places_.constEnd() ? data.to_text() : entries_[*found].shown;
}

std::optional<QString> look_up::data_of(QStringView shown) const {
    const auto found = std::ranges::find(entries_, shown, &entry::shown);
    return found == entries_.end() ? std::nullopt : std::optional{found->data};
}

QString code_values(const std::vector<look_up::entry>& entries) {
    const auto plain = [](QString text) { return text.replace('/', u"//"_s); };
    QString text;
    // The slash after the last entry adds nothing when read back, as empty parts are skipped.
    for (const auto& [shown, data] : entries) text += plain(shown) + '\t' + plain(data) + '/';
    return text;
}

}  // namespace host
