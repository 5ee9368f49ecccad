#include "host/datawindow/edit_mask.h"

#include <algorithm>

namespace host {

/// Signs that stand for a character of the text.
static bool takes_one(QChar sign) {
    return QStringView{u"#!^ax"}.contains(sign);
}

QString masked(QStringView text, QStringView mask) {
    QString result = "";
    auto next = text.begin();
    for (const auto sign : mask) {
        if (next == text.end())
            break;
        if (!takes_one(sign)) {
            result += sign;
            continue;
        }
        result += *next++;
        if (next != text.end() && next->isLowSurrogate())
            result += *next++;
    }
    return result += QStringView{next, text.end()};
}

QString signs_of(const QString& mask) {
    return QString{mask}.removeIf(takes_one);
}

QString unmasked(QStringView text, const QString& mask) {
    QString result = "";
    std::ranges::copy_if(text, std::back_inserter(result),
                         [signs = signs_of(mask)](QChar c) { return !signs.contains(c); });
    return result;
}

}  // namespace host
