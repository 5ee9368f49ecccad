/*
 * Translates between rows and the lines they stand on. Without a tree this is plain arithmetic;
 * with one, arrange() builds a list of rows and nodes that the other methods search. It has to run
 * first and again after the rows change, and also after toggle(), which only notes the node as
 * open or closed and leaves the lines as they are.
 */
#include "host/datawindow/row_lines.h"

#include <QHash>
#include <algorithm>
#include <utility>

namespace host {

void row_lines::arrange(data_store& rows, int across) {
    rows_ = rows.row_count();
    across_ = across;
    const auto* name = rows.layout().datawindow.find(u"tree");
    const int column = name ? rows.layout().column_number(*name) : 0;
    tree_ = column > 0;
    if (!tree_)
        return;
    // After a search all nodes are open: a closed one would hide the rows found.
    const auto before = std::exchange(filter_revision_, rows.filter_revision());
    if (before != filter_revision_ && rows.filtered_count() > 0)
        closed_.clear();

    // Nodes are in the order of their first rows.
    QHash<QString, std::size_t> known;
    // Rows with the same value are gathered even when they are apart. Values A, B, A give the
    // lines -1, 1, 3, -2, 2 when both nodes are open.
    std::vector<std::vector<long>> leaves;
    for (long row = 1; row <= rows_; ++row) {
        const auto key = rows.item(row, column).to_text();
        const auto found = known.constFind(key);
        const auto at = found != known.constEnd() ? *found : *known.insert(key, leaves.size());
        if (at == leaves.size())
            leaves.emplace_back();
        leaves[at].push_back(row);
    }
    nodes_.clear();
    lines_.clear();
    const auto* object = rows.layout().object(u"#%1"_s.arg(column));
    for (const auto& rows_below : leaves) {
        const long first = rows_below.front();
        const auto value = rows.item(first, column).to_text();
        nodes_.push_back({value, object ? rows.display_text(*object, first) : value});
        lines_.push_back(-static_cast<long>(nodes_.size()));
        if (!closed_.contains(value))
            lines_.insert(lines_.end(), rows_below.begin(), rows_below.end());
    }
}

long row_lines::line(long row) const {
    if (!tree_)
        return (row - 1) / across_;
    const auto found = std::ranges::find(lines_, row);
    return found == lines_.end() ? -1 : found - lines_.begin();
}

long row_lines::row_below(long row, long lines) const {
    const long onward = lines < 0 ? -1 : 1;
    long to = std::clamp(line(row) + lines, 0L, count() - 1);
    // Skips nodes. When no row follows them, goes back to the last one.
    for (const long step : {onward, -onward}) {
        while (to >= 0 && to < count() && is_node(to)) to += step;
        // Keeps the place within the line, up to the last row: with 5 rows, two on a line, one
        // line below row 4 would be row 6 and becomes 5.
        if (to >= 0 && to < count())
            return std::min(this->row(to) + (row - 1) % across_, rows_);
        to -= step;
    }
    return row;
}

void row_lines::toggle(long line) {
    const auto& value = nodes_[-lines_[line] - 1].value;
    if (!closed_.remove(value))
        closed_.insert(value);
}

}  // namespace host
