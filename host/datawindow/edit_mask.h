#pragma once

#include <QString>

namespace host {

/// The text of a cell behind a mask such as "####.##.##": "20240229" shows as "2024.02.29".
QString masked(QStringView text, QStringView mask);
/// What is left of a typed text without the signs that belong to the mask.
QString unmasked(QStringView text, QStringView mask);

}  // namespace host
