#pragma once

#include <QString>

namespace host {

/// MD5 of the text as 32 lower-case hexadecimal digits; the bytes are those that the installation's digests were made
/// of.
QString md5(const QString& text);
/// Without regard to letter case; a null digest equals nothing.
bool same_digest(const QString& one, const QString& other);

}  // namespace host
