#include "host/database/statement.h"

#include <algorithm>
#include <array>
#include <initializer_list>
#include <string_view>

namespace host {

namespace {

/// Goes once over an SQL text, token by token.
class reader {
public:
    reader(const QByteArray& sql, values arguments) : sql_{sql}, arguments_{arguments} {}

    std::optional<statement> read() {
        while (at_ < sql_.size()) {
            const char c = sql_[at_];
            if (c == '\'' || c == '"')
                copy_to(end_of_text(c));
            else if (is_comment())
                copy_to(end_of_comment());
            else if (c == '`' || is_word(c))
                read_word();
            else if (c == '?' && !place_argument())
                return {};
            else if (c != '?')
                read_sign(c);
        }
        if (next_argument_ != arguments_.size())
            return {};
        result_.table = table_;
        if (first_ == "INSERT" && plain_insert_)
            result_.inserts_into = table_;
        if (tables_ > 0 && conditions_ > 0)
            result_.concerned = "SELECT * FROM" + result_.text.sliced(tables_, tables_end_ - tables_) +
                                result_.text.sliced(conditions_);
        result_.writes |= !is(first_, {"SELECT", "SHOW", "WITH", "DESCRIBE", "EXPLAIN", "SET"});
        result_.names_databases &= is(first_, {"SELECT", "INSERT", "UPDATE", "DELETE"});
        return std::move(result_);
    }

private:
    static bool is(const QByteArray& word, std::initializer_list<std::string_view> words) {
        return std::ranges::find(words, std::string_view{word.data(), static_cast<std::size_t>(word.size())}) !=
               words.end();
    }
    static bool is_word(char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '$' ||
               static_cast<signed char>(c) < 0;
    }

    void copy_to(qsizetype end) {
        result_.text.append(sql_.constData() + at_, end - at_);
        at_ = end;
    }

    qsizetype end_of_text(char quote) const {
        qsizetype end = at_ + 1;
        for (; end < sql_.size() && sql_[end] != quote; ++end)
            if (sql_[end] == '\\')
                ++end;
        return std::min(end + 1, sql_.size());
    }

    bool is_comment() const {
        const auto rest = QByteArrayView{sql_}.sliced(at_);
        return rest.startsWith('#') || rest.startsWith("/*") ||
               (rest.startsWith("--") && (rest.size() == 2 || rest[2] <= ' '));
    }
    qsizetype end_of_comment() const {
        const bool block = sql_[at_] == '/';
        const qsizetype end = sql_.indexOf(block ? "*/" : "\n", at_);
        return end < 0 ? sql_.size() : end + (block ? 2 : 1);
    }

    bool place_argument() {
        if (next_argument_ == arguments_.size())
            return false;
        const value& argument = arguments_[next_argument_++];
        ++at_;
        if (argument.is_null()) {
            result_.text += "NULL";
        } else if (argument.is_number()) {
            const QByteArray digits = argument.to_decimal().to_text().toLatin1();
            result_.text += digits.startsWith('-') ? "(" + digits + ")" : digits;
        } else {
            result_.text += '?';
            result_.texts.push_back(argument.to_text().toUtf8());
            const bool stands_alone = texts_in_ == in_tables_.size() && column_ < columns_.size();
            result_.columns.push_back(stands_alone ? QByteArray{columns_[column_]}.replace('`', "") : QByteArray{});
        }
        return true;
    }

    QByteArray copy_name() {
        const qsizetype begin = at_;
        const bool quoted = at_ < sql_.size() && sql_[at_] == '`';
        const qsizetype closing = quoted ? sql_.indexOf('`', at_ + 1) : -1;
        copy_to(closing >= 0 ? closing + 1
                             : std::find_if_not(sql_.begin() + at_ + quoted, sql_.end(), is_word) - sql_.begin());
        return sql_.sliced(begin, at_ - begin);
    }

    void read_word() {
        const qsizetype begin = result_.text.size();
        const QByteArray name = copy_name();
        const QByteArray word = name.toUpper();
        if (first_.isEmpty())
            first_ = word;
        if (in_tables_.size() == 1)
            note_parts(word, begin);
        else if (in_tables_.size() == 2 && first_ == "INSERT" && texts_in_ == 0)
            columns_.push_back(word);
        if (table_follows_ && !is(word, {"INTO", "SELECT"}))
            read_table(name);
        else if (is(word, {"FROM", "JOIN", "STRAIGHT_JOIN", "INTO", "INSERT"}) ||
                 (word == "UPDATE" && !is(last_, {"KEY", "FOR"})))
            table_follows_ = in_tables_.back() = true;
        else if (is(word, {"SELECT", "SET", "VALUES", "WHERE", "GROUP", "HAVING", "ORDER", "LIMIT", "UNION", "FOR"}))
            table_follows_ = in_tables_.back() = false;
        if (is(word, {"DUPLICATE", "RETURNING", "IGNORE"}) || (word == "SELECT" && in_tables_.size() == 1))
            plain_insert_ = false;
        if ((last_ == "FOR" && word == "UPDATE") || (last_ == "IN" && word == "SHARE"))
            result_.writes = true;
        last_ = word;
    }

    /// Where the tables and conditions of an UPDATE or DELETE lie in the text.
    void note_parts(const QByteArray& word, qsizetype begin) {
        if (tables_ == 0 && ((first_ == "UPDATE" && word == "UPDATE") || (first_ == "DELETE" && word == "FROM")))
            tables_ = result_.text.size();
        if (tables_end_ == 0 && is(word, {"SET", "WHERE"}))
            tables_end_ = begin;
        if (conditions_ == 0 && word == "WHERE") {
            conditions_ = begin;
            result_.concerned_texts = result_.texts.size();
        }
        if (is(word, {"SET", "VALUES", "WHERE"}))
            texts_in_ = word == "SET" ? 1 : word == "VALUES" ? 2 : 0;
    }

    void read_table(QByteArray name) {
        table_follows_ = false;
        if (at_ < sql_.size() && sql_[at_] == '.') {
            copy_to(at_ + 1);
            name += '.' + copy_name();
        } else {
            result_.names_databases = false;
        }
        if (table_.isEmpty())
            table_ = name;
    }

    void read_sign(char sign) {
        if (sign == '(')
            in_tables_.push_back(false);
        else if (sign == ')' && in_tables_.size() > 1)
            in_tables_.pop_back();
        if (sign > ' ')
            table_follows_ = sign == ',' && in_tables_.back();
        plain_insert_ &= sign != ';';
        if (sign == '=' && in_tables_.size() == texts_in_)
            columns_ = {last_};
        if (sign == '=' || (sign == '(' && in_tables_.size() == 2))
            column_ = 0;
        else if (sign == ',' && in_tables_.size() == 2)
            ++column_;
        copy_to(at_ + 1);
    }

    const QByteArray& sql_;
    values arguments_;
    statement result_;
    qsizetype at_ = 0;
    std::size_t next_argument_ = 0;
    QByteArray first_, last_, table_;
    qsizetype tables_ = 0, tables_end_ = 0, conditions_ = 0;
    std::vector<QByteArray> columns_;  ///< of an INSERT, or the one that an UPDATE sets at this place
    std::size_t column_ = 0;
    std::size_t texts_in_ = 0;  ///< how many brackets, from 1, are open around what goes into a column
    bool plain_insert_ = true;
    bool table_follows_ = false;
    /// For each open bracket: whether a comma is followed by a table.
    std::vector<bool> in_tables_{false};
};

}  // namespace

std::optional<statement> statement::read(const QString& sql, values arguments) {
    const QByteArray text = sql.toUtf8();
    return reader{text, arguments}.read();
}

}  // namespace host
