#include "host/datawindow/statements.h"

#include <QHash>
#include <algorithm>

#include "host/object/script_error.h"
#include "host/value/text.h"

namespace host {
namespace {

/// The server takes at most 65,535 values in one statement.
constexpr std::size_t most_values = 60'000;

value converted(const value& v, QStringView type) {
    if (v.is_null())
        return {};
    if (type == u"string")
        return v.to_text();
    if (type == u"date")
        return v.to_date();
    if (type == u"time")
        return v.to_time();
    if (type == u"datetime")
        return v.to_datetime();
    return v.to_decimal();
}

class writer {
public:
    writer(const definition& layout, const row_set& rows) : rows_{rows} {
        const auto* table = layout.table.find(u"update");
        table_ = table ? *table : QString{};
        for (int i = 1; i <= static_cast<int>(layout.columns.size()); ++i) {
            const auto& column = layout.columns[i - 1];
            if (column.is_key())
                keys_.push_back(i);
            writable_.push_back(column.is_saved());
            names_.push_back('`' + column.field() + '`');
        }
    }

    std::vector<row_statement> run() {
        remove();
        const auto& all = rows_.all();
        for (std::size_t i = 0; i < all.size();) {
            const auto state = rows_.state_of(all[i]);
            if (state == row_set::state::added)
                i = insert(i);
            else if (state == row_set::state::changed)
                i = update(i);
            else
                ++i;
        }
        return std::move(result_);
    }

private:
    using record = row_set::record;

    enum class kind { removal, addition, change };

    row_statement& add(record first, kind what) {
        if (table_.isEmpty())
            throw script_error{script_error::failed_call, u"The rows belong to no table and cannot be saved."_s};
        if (keys_.empty() && what != kind::addition)
            throw script_error{script_error::failed_call, u"The table %1 has no key here."_s.arg(table_)};
        return result_.emplace_back(row_statement{{}, {}, what == kind::removal, first});
    }

    value saved(int column, record record) const {
        const auto& data = rows_.columns()[column - 1];
        auto v = data.get(record);
        if (data.width() > 0 && v.is_text())
            return cut(v.to_text(), data.width());
        return v;
    }

    /// The key as it is in the database, whatever was written to the row since.
    value key(int column, record record) const {
        if (const auto* change = rows_.change_of(record))
            if (const auto found = change->keys.find(column); found != change->keys.end())
                return found->second;
        return rows_.columns()[column - 1].get(record);
    }

    QString where(const std::vector<record>& records, std::vector<value>& arguments) const {
        if (keys_.size() == 1) {
            for (const auto record : records) arguments.push_back(key(keys_[0], record));
            const auto& name = names_[keys_[0] - 1];
            return records.size() == 1 ? name + "=?" : name + " IN (?" + u",?"_s.repeated(records.size() - 1) + ')';
        }
        QStringList rows;
        for (const auto record : records) {
            QStringList parts;
            for (const int column : keys_) {
                arguments.push_back(key(column, record));
                parts += names_[column - 1] + "=?";
            }
            rows += parts.join(u" AND ");
        }
        return rows.size() == 1 ? rows[0] : '(' + rows.join(u") OR (") + ')';
    }

    void remove() {
        const auto& deleted = rows_.deleted();
        const auto most = most_values / std::max<std::size_t>(keys_.size(), 1);
        for (std::size_t i = 0; i < deleted.size(); i += most) {
            const std::vector<record> some(deleted.begin() + i, deleted.begin() + std::min(i + most, deleted.size()));
            auto& made = add(some[0], kind::removal);
            made.sql = u"DELETE FROM %1 WHERE "_s.arg(table_) + where(some, made.arguments);
        }
    }

    std::size_t insert(std::size_t from) {
        const auto& all = rows_.all();
        auto& made = add(all[from], kind::addition);
        const auto most = most_values / std::max<std::size_t>(names_.size(), 1);
        std::size_t to = from;
        while (to < all.size() && to - from < most && rows_.state_of(all[to]) == row_set::state::added) ++to;
        std::vector<int> columns;
        QStringList names;
        for (int column = 1; column <= static_cast<int>(names_.size()); ++column) {
            const auto given = [&](record record) { return !rows_.columns()[column - 1].is_null(record); };
            if (writable_[column - 1] && std::any_of(all.begin() + from, all.begin() + to, given)) {
                columns.push_back(column);
                names += names_[column - 1];
            }
        }
        QStringList rows;
        for (std::size_t i = from; i < to; ++i) {
            QStringList marks;
            for (const int column : columns) {
                if (rows_.columns()[column - 1].is_null(all[i])) {
                    marks += u"DEFAULT"_s;
                } else {
                    marks += u"?"_s;
                    made.arguments.push_back(saved(column, all[i]));
                }
            }
            rows += '(' + marks.join(',') + ')';
        }
        made.sql = u"INSERT INTO %1 (%2) VALUES %3"_s.arg(table_, names.join(','), rows.join(','));
        return to;
    }

    std::vector<int> changed_columns(record record) const {
        std::vector<int> columns;
        if (const auto* change = rows_.change_of(record))
            for (std::size_t i = 0; i < change->columns.size(); ++i)
                if (change->columns[i] && writable_[i])
                    columns.push_back(static_cast<int>(i) + 1);
        return columns;
    }

    /// Writes neighbouring rows in which the same columns have changed with one UPDATE. Returns the first place after
    /// them.
    std::size_t update(std::size_t from) {
        const auto& all = rows_.all();
        const auto columns = changed_columns(all[from]);
        if (columns.empty())
            return from + 1;
        std::vector<record> records{all[from]};
        std::vector<value> keys;
        // The server sets one column after the other: a CASE on a key that has just changed would give NULL.
        const bool changes_key = std::ranges::find(columns, keys_.empty() ? 0 : keys_[0]) != columns.end();
        if (keys_.size() == 1 && !changes_key) {
            keys.push_back(key(keys_[0], all[from]));
            const auto most = std::min<std::size_t>(most_values / (2 * columns.size() + 1), 1'000);
            for (auto i = from + 1; i < all.size() && records.size() < most; ++i) {
                const auto next = key(keys_[0], all[i]);
                if (rows_.state_of(all[i]) != row_set::state::changed || changed_columns(all[i]) != columns ||
                    std::ranges::find(keys, next) != keys.end())
                    break;
                records.push_back(all[i]);
                keys.push_back(next);
            }
        }
        auto& made = add(all[from], kind::change);
        QStringList parts;
        for (const int column : columns) {
            if (records.size() == 1) {
                parts += names_[column - 1] + "=?";
                made.arguments.push_back(saved(column, all[from]));
                continue;
            }
            parts += names_[column - 1] + "=CASE " + names_[keys_[0] - 1] +
                     u" WHEN ? THEN ?"_s.repeated(records.size()) + " END";
            for (std::size_t i = 0; i < records.size(); ++i) {
                made.arguments.push_back(keys[i]);
                made.arguments.push_back(saved(column, records[i]));
            }
        }
        made.sql = u"UPDATE %1 SET %2 WHERE "_s.arg(table_, parts.join(',')) + where(records, made.arguments);
        return from + records.size();
    }

    const row_set& rows_;
    QString table_;
    std::vector<int> keys_;
    std::vector<bool> writable_;
    QStringList names_;
    std::vector<row_statement> result_;
};

}  // namespace

row_statement reading(const definition& layout, values arguments) {
    const auto* list = layout.table.find(u"arguments");
    const auto names = list ? list->split(',', Qt::SkipEmptyParts) : QStringList{};
    if (arguments.size() < static_cast<std::size_t>(names.size()))
        throw script_error{script_error::failed_call,
                           u"The list is read with %1 arguments, not %2."_s.arg(names.size()).arg(arguments.size())};
    QHash<QString, value> given;
    for (qsizetype i = 0; i < names.size(); ++i) {
        const auto parts = names[i].toLower().split(':');
        given.insert(parts[0].trimmed(), converted(arguments[i], parts.size() > 1 ? parts[1].trimmed() : u"number"_s));
    }
    const auto* select = layout.table.find(u"select");
    const auto text = select ? *select : QString{};
    row_statement result;
    QChar quote;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const auto character = text[i];
        if (!quote.isNull()) {
            if (character == quote)
                quote = {};
        } else if (character == '\'' || character == '"' || character == '`') {
            quote = character;
        } else if (character == ':') {
            auto end = i + 1;
            while (end < text.size() && (text[end].isLetterOrNumber() || text[end] == '_')) ++end;
            if (const auto found = given.constFind(text.sliced(i + 1, end - i - 1).toLower());
                found != given.constEnd()) {
                result.sql += '?';
                result.arguments.push_back(*found);
                i = end - 1;
                continue;
            }
        }
        result.sql += character;
    }
    return result;
}

std::vector<row_statement> saving(const definition& layout, const row_set& rows) {
    return writer{layout, rows}.run();
}

}  // namespace host
