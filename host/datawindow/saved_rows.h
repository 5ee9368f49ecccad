#pragma once

#include <QByteArray>
#include <optional>

#include "host/datawindow/data_store.h"

namespace host {

/// The rows as a file of this kind; nothing when they are too many or too long for it. Columns are all those of the
/// definition, under the captions that people read; only the kinds for programs, dBASE and SQL, use the names of the
/// database. The older kinds are in code page 936, with "?" for what that lacks.
std::optional<QByteArray> saved_rows(data_store& rows, file_kind kind, bool headings);

/// One value after the other, in the byte order of the files of that time.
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

/// The cells that a sheet is made of.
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

/// A workbook of Excel 97 and later; nothing with more rows than it can have.
std::optional<QByteArray> excel_file(const sheet& sheet);

}  // namespace host
