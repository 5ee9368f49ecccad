#include "host/database/evidence.h"

#include <QRegularExpression>
#include <algorithm>

namespace host {

/// A server that has crashed may give the key of a lost row to somebody else's. A row of ours that others have changed
/// still has the time when it was made or its number: ten digits and more.
static bool is_another(const QByteArray& row, const QByteArray& ours) {
    static const QRegularExpression mark{"^[A-Z]{0,2}[0-9]{10,}$"};
    QByteArrayList marks = ours.split('\n');
    marks.removeIf([](const QByteArray& cell) { return !mark.match(QString::fromUtf8(cell)).hasMatch(); });
    const auto cells = row.split('\n');
    return !marks.isEmpty() && std::ranges::none_of(marks, [&](const auto& cell) { return cells.contains(cell); });
}

outcome evidence::judge(const QByteArray& now) const {
    if (now == with)
        return outcome::stored;
    const bool inserted = without == QByteArray{""};
    return now == without || (inserted && is_another(now, *with)) ? outcome::lost : outcome::unclear;
}

}  // namespace host
