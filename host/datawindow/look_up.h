#pragma once

#include <QHash>
#include <optional>

#include "host/datawindow/row_set.h"

namespace host {

/// The texts shown for the data of a column: from a code table, or from the rows of a drop-down.
class look_up {
public:
    struct entry {
        QString shown, data;
    };

    look_up() = default;
    /// Reads "shown⇥data/shown⇥data", with "//" for one slash; an entry without data is its own data.
    explicit look_up(QStringView values);
    look_up(const row_set& rows, int shown_column, int data_column);

    const std::vector<entry>& entries() const { return entries_; }
    /// The text shown for some data. Data that is not listed is shown as it is.
    QString text_of(const value& data) const;
    /// The data of the first entry that shows this text.
    std::optional<QString> data_of(QStringView shown) const;

private:
    void add(const QString& shown, const QString& data);

    std::vector<entry> entries_;
    QHash<QString, std::size_t> places_;
};

/// The text that `look_up` reads these entries from.
QString code_values(const std::vector<look_up::entry>& entries);

}  // namespace host
