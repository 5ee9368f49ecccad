#pragma once

#include <QByteArray>
#include <optional>

#include "host/datawindow/data_store.h"

namespace host {

/// The rows as a file of this kind; nothing when there are too many rows or too long texts for it. It has all columns
/// of the definition, under the captions that people read; only dBASE and SQL files, which are for programs, use the
/// names of the database. The older kinds are in code page 936, with "?" for characters that it lacks.
std::optional<QByteArray> saved_rows(data_store& rows, file_kind kind, bool headings);

/// Appends numbers as they are in memory: all these files want the lowest byte first.
class byte_writer {
public:
    explicit byte_writer(QByteArray& to) : to_{to} {}

    template <class... Numbers>
    byte_writer& put(Numbers... numbers) {
        (to_.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
        return *this;
    }

private:
    QByteArray& to_;
};

/// The cells of a spreadsheet.
struct sheet {
    struct column {
        QString heading;
        bool is_number;
        int scale;  ///< decimal places that are always shown
    };
    std::vector<column> columns;
    std::vector<std::vector<value>> rows;
    bool headings;
};

/// A workbook of Excel 97 and later; nothing when the sheet is too large for it.
std::optional<QByteArray> excel_file(const sheet& sheet);

}  // namespace host
