#pragma once

#include <QString>

namespace host {

/// The text of a cell behind a mask such as "####.##.##": "20240229" shows as "2024.02.29". What the mask has no room
/// for follows it.
QString masked(QStringView text, QStringView mask);
/// The signs that belong to the mask, and not to the text.
QString signs_of(const QString& mask);
/// What is left of a typed text without them.
QString unmasked(QStringView text, const QString& mask);

}  // namespace host
