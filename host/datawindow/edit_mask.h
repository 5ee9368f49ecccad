#pragma once

#include <QString>

namespace host {

/// Puts a text into a mask: with "####.##.##", "20240229" becomes "2024.02.29". Characters that the mask has no room
/// for follow at the end.
QString masked(QStringView text, QStringView mask);
/// The mask's own characters: "." in "####.##.##".
QString fixed_characters(const QString& mask);
/// Removes the mask's own characters from a typed text.
QString unmasked(QStringView text, const QString& mask);

}  // namespace host
