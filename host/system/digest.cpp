/*
 * Hashes text with MD5, over its UTF-16 bytes or its code page bytes as the installation's
 * digest_bytes setting says, and compares digests so that two null ones never match.
 */
#include "host/system/digest.h"

#include <QCryptographicHash>

#include "host/system/settings.h"
#include "host/value/text.h"

namespace host {

QString md5(const QString& text) {
    const QByteArray bytes = installation().digest_bytes == "utf16"
                                 ? QByteArray{reinterpret_cast<const char*>(text.utf16()), text.size() * 2}
                                 : to_code_page(text);
    return QString::fromLatin1(QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex());
}

bool same_digest(const QString& one, const QString& other) {
    return !one.isNull() && !other.isNull() && one.compare(other, Qt::CaseInsensitive) == 0;
}

}  // namespace host
