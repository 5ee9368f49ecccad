/*
 * Text goes into a mask one placeholder at a time and comes back out by dropping the mask's own
 * characters, wherever in the text they stand.
 */
#include "host/datawindow/edit_mask.h"

#include <algorithm>

namespace host {

/// Whether a character of the mask stands for one of the text.
static bool is_placeholder(QChar character) {
    return QStringView{u"#!^ax"}.contains(character);
}

QString masked(QStringView text, QStringView mask) {
    QString result = "";
    auto next = text.begin();
    for (const auto character : mask) {
        // Ends before the next fixed character is added: "2024" in "####.##.##" stays "2024",
        // without a trailing point.
        if (next == text.end())
            break;
        if (!is_placeholder(character)) {
            result += character;
            continue;
        }
        result += *next++;
        // A surrogate pair fills one placeholder together.
        if (next != text.end() && next->isLowSurrogate())
            result += *next++;
    }
    return result += QStringView{next, text.end()};
}

QString fixed_characters(const QString& mask) {
    return QString{mask}.removeIf(is_placeholder);
}

QString unmasked(QStringView text, const QString& mask) {
    QString result = "";
    std::ranges::copy_if(text, std::back_inserter(result),
                         [fixed = fixed_characters(mask)](QChar c) { return !fixed.contains(c); });
    return result;
}

}  // namespace host
