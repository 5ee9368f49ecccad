#include "host/database/evidence.h"

#include <QRegularExpression>

namespace host {

/// Others have changed a new row, or a server that has crashed gave its key to somebody else's. Ours keeps its number,
/// or the time when it was made: ten digits and more. The same second may be that of another row.
static outcome judge_changed(const QByteArray& row, const QByteArray& ours) {
    static const QRegularExpression mark{"^[A-Z]{0,2}[0-9]{10,}$"};
    const auto cells = row.split('\n');
    bool marked = false, same_second = false;
    for (const QByteArray& cell : ours.split('\n')) {
        if (!mark.match(QString::fromUtf8(cell)).hasMatch())
            continue;
        marked = true;
        if (!cells.contains(cell))
            continue;
        if (cell.size() > 10)
            return outcome::stored;
        same_second = true;
    }
    return marked && !same_second ? outcome::lost : outcome::unclear;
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
