#pragma once

#include <QSet>
#include <QString>
#include <vector>

#include "host/datawindow/data_store.h"

namespace host {

/// The lines of a list: a row on each, several side by side, or rows below the nodes of a tree. Lines count from 0.
class row_lines {
public:
    void arrange(data_store& rows, int across);

    long count() const { return tree_ ? static_cast<long>(lines_.size()) : (rows_ + across_ - 1) / across_; }
    /// The first row of the line; 0 where a node stands.
    long row(long line) const { return tree_ ? std::max(0L, lines_[line]) : line * across_ + 1; }
    /// The line of a row; below 0 when its node is closed.
    long line(long row) const;
    /// The row that is so many lines below another one, or above it when `lines` is negative; at most the last or first
    /// one.
    long row_below(long row, long lines) const;
    /// How many rows are side by side.
    int across() const { return across_; }

    bool is_node(long line) const { return tree_ && lines_[line] < 0; }
    const QString& node(long line) const { return nodes_[-lines_[line] - 1].shown; }
    bool is_open(long line) const { return !closed_.contains(nodes_[-lines_[line] - 1].value); }
    void toggle(long line);

private:
    struct node_text {
        QString value, shown;
    };

    long rows_ = 0;
    int across_ = 1;
    bool tree_ = false;
    std::vector<long> lines_;  ///< rows; nodes as -1, -2 …
    std::vector<node_text> nodes_;
    QSet<QString> closed_;               ///< by their values: several nodes may show the same text
    unsigned long filter_revision_ = 0;  ///< of the rows that were arranged last
};

}  // namespace host
