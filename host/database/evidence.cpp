#include "host/database/evidence.h"

#include <QRegularExpression>
#include <algorithm>

namespace host {

/// Others have changed a new row, or a server that has crashed gave its key to somebody else's. Ours keeps its number,
/// or the time when it was made: ten digits and more. The same second may be that of another row.
static outcome judge_changed(const QByteArray& row, const QByteArray& ours) {
    static const QRegularExpression mark{"^[A-Z]{0,2}[0-9]{10,}$"};
    QByteArrayList marks = ours.split('\n');
    marks.removeIf([](const QByteArray& cell) { return !mark.match(QString::fromUtf8(cell)).hasMatch(); });
    if (marks.isEmpty())
        return outcome::unclear;
    const auto cells = row.split('\n');
    marks.removeIf([&](const QByteArray& cell) { return !cells.contains(cell); });
    if (marks.isEmpty())
        return outcome::lost;
    return std::ranges::any_of(marks, [](const auto& cell) { return cell.size() > 10; }) ? outcome::stored
                                                                                         : outcome::unclear;
}

outcome evidence::judge(const QByteArray& now) const {
    if (now == with)
        return outcome::stored;
    if (now == without)
        return outcome::lost;
    const bool inserted = without == QByteArray{""};
    return inserted ? judge_changed(now, *with) : outcome::unclear;
}

}  // namespace host
