#pragma once

#include <QHash>
#include <optional>

#include "host/datawindow/row_set.h"

namespace host {

/// What is shown for the data of a column: a code table, or the rows of a drop-down.
class look_up {
public:
    struct entry {
        QString shown, data;
    };

    look_up() = default;
    /// "shown⇥data/shown⇥data", "//" for one slash; an entry without data stands for itself.
    explicit look_up(QStringView values);
    look_up(const row_set& rows, int shown_column, int data_column);

    const std::vector<entry>& entries() const { return entries_; }
    /// Data that is not listed shows as it is.
    QString text_of(const value& data) const;
    /// Of the first entry that shows this text.
    std::optional<QString> data_of(QStringView shown) const;

private:
    void add(const QString& shown, const QString& data);

    std::vector<entry> entries_;
    QHash<QString, std::size_t> places_;
};

/// The text that `look_up` reads these entries from.
QString code_values(const std::vector<look_up::entry>& entries);

}  // namespace host
