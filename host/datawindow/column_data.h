#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "host/datawindow/definition.h"
#include "host/value/value.h"

namespace host {

class row_block;

/// The values of one column in all records of a data store. Records count from 0.
///
/// Numbers, dates and times are kept as whole numbers, texts one after the other in UTF-8.
class column_data {
public:
    using kind = column_kind;

    explicit column_data(const definition::table_column& column);

    kind type() const { return kind_; }
    bool is_number() const { return host::is_number(kind_); }
    /// Most characters that a saved text may have; 0 = any.
    int width() const { return width_; }

    std::size_t size() const { return kind_ == kind::text ? places_.size() : numbers_.size(); }
    /// A value as the server sends it.
    void append(std::string_view text);
    /// All values of a column as the server has sent them.
    void append(const row_block& rows, int column);
    void append_null();
    void set(std::size_t record, const value& v);
    value get(std::size_t record) const;
    /// Whether a column of numbers can store this one unchanged. Whole numbers have 32 bits, as in the database.
    bool holds(const decimal& number) const;
    /// The value as `get` would return it after `set`.
    value converted(const value& v) const;
    void shrink();

    bool is_null(std::size_t record) const {
        return kind_ == kind::text ? places_[record] == 0 : numbers_[record] == null;
    }
    /// For columns of texts: the text in UTF-8, which ends with `text_end`; empty for null.
    const char* text(std::size_t record) const { return texts_.data() + places_[record]; }

    static constexpr std::int64_t null = INT64_MIN;
    static constexpr char text_end = '\xff';  ///< a byte that UTF-8 never has; a pasted text may contain a zero

private:
    std::uint32_t add_text(std::string_view text);
    std::int64_t parse(std::string_view text) const;
    std::int64_t convert(const value& v) const;
    value from_number(std::int64_t held) const;

    kind kind_ = kind::text;
    int scale_ = 0, width_ = 0;
    /// By type: the whole number, the coefficient of a decimal, the bits of a real, the Julian day, or milliseconds.
    std::vector<std::int64_t> numbers_;
    std::vector<std::uint32_t> places_;  ///< where the text of each record begins in texts_; 0 is null
    std::string texts_;                  ///< all texts, with `text_end` after each
};

}  // namespace host
