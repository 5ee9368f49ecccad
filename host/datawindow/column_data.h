#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "host/datawindow/definition.h"
#include "host/datawindow/text_search.h"
#include "host/value/value.h"

namespace host {

class row_block;

/// The values of one column in all records of a data store, typed and compact. Records count from 0.
///
/// Whole numbers, scaled decimals, dates and times are integers, in 32 bits for as long as all of them fit. Texts lie
/// one after the other in UTF-8; equal ones that come close together share their place.
class column_data {
public:
    using kind = column_kind;

    explicit column_data(const definition::table_column& column);

    kind type() const { return kind_; }
    bool is_number() const { return host::is_number(kind_); }
    /// Most characters that a saved text may have; 0 = any.
    int width() const { return width_; }

    std::size_t size() const {
        return kind_ == kind::text ? places_.size() : wide_.empty() ? narrow_.size() : wide_.size();
    }
    /// A value as the server sends it.
    void append(std::string_view text);
    /// All values of a column as the server has sent them.
    void append(const row_block& rows, int column);
    void append_null();
    void set(std::size_t record, const value& v);
    value get(std::size_t record) const;
    /// Whether a column of numbers keeps this one unchanged. A whole one has 32 bits there, as in the database.
    bool holds(const decimal& number) const;
    /// A value as the column would give it back.
    value converted(const value& v) const;
    void shrink();

    bool is_null(std::size_t record) const {
        return kind_ == kind::text ? places_[record] == 0 : number(record) == null;
    }
    /// Sets the mark of every record whose text holds the one sought.
    void mark(const text_search& sought, std::vector<std::uint8_t>& marks) const;

    static constexpr std::int64_t null = INT64_MIN;

private:
    static constexpr std::int32_t narrow_null = INT32_MIN;

    /// Of a text column; null reads as empty.
    std::string_view text(std::size_t record) const { return text_at(places_[record]); }
    /// What every other column holds: the whole number, the coefficient of a decimal, the bits of a real, the Julian
    /// day, milliseconds; `null` for null.
    std::int64_t number(std::size_t record) const {
        if (!wide_.empty())
            return wide_[record];
        return narrow_[record] == narrow_null ? null : narrow_[record];
    }
    std::string_view text_at(std::uint32_t place) const;
    std::uint32_t add_text(std::string_view text);
    void append_number(std::int64_t number);
    void widen();
    std::int64_t parse(std::string_view text) const;
    std::int64_t convert(const value& v) const;
    value from_number(std::int64_t held) const;

    kind kind_ = kind::text;
    int scale_ = 0, width_ = 0;
    std::vector<std::int32_t> narrow_;
    std::vector<std::int64_t> wide_;
    std::vector<std::uint32_t> places_;  ///< of each record in texts_; 0 is null
    std::string texts_;                  ///< each with its length before it
    std::size_t kept_ = 0;               ///< bytes of texts_ when it was last without waste
    std::array<std::uint32_t, 64> recent_{};
};

}  // namespace host
