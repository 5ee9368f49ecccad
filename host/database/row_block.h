#pragma once

#include <algorithm>
#include <cstring>
#include <string_view>
#include <vector>

#include "host/value/value.h"

namespace host {

/// Some rows of a result as they came from the server, texts in UTF-8; valid only inside the call that hands them over.
class row_block {
public:
    int columns() const { return static_cast<int>(columns_.size()); }
    int rows() const { return static_cast<int>(rows_); }
    bool is_null(int column, int row) const { return columns_[column].lengths[row] < 0; }
    /// Whether its values are read with `whole`, those of other columns with `text`.
    bool is_whole(int column) const { return columns_[column].whole; }
    /// Whether the server gives each row its number in this column.
    bool is_numbered(int column) const { return columns_[column].numbered; }
    long long whole(int column, int row) const {
        long long number = 0;
        std::memcpy(&number, columns_[column].cells.data() + row * sizeof number, sizeof number);
        return number;
    }
    std::string_view text(int column, int row) const {
        const auto& c = columns_[column];
        return {c.cells.data() + row * c.width, static_cast<std::size_t>(std::max(c.lengths[row], 0L))};
    }
    /// The value in the type of its column.
    value item(int column, int row) const;

protected:
    struct column {
        long type = 0;
        long width = 0;  ///< bytes for each value, with the closing zero of a text
        bool whole = false, numbered = false;
        std::vector<char> cells;
        std::vector<long> lengths;
    };
    explicit row_block(int columns) : columns_(static_cast<std::size_t>(columns)) {}
    ~row_block() = default;

    std::vector<column> columns_;
    unsigned long rows_ = 0;
};

}  // namespace host
