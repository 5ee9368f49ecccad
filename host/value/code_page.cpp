/*
 * Converts text to and from GBK bytes, and cuts a text to a number of such bytes without splitting
 * a character.
 */
#include <QStringDecoder>
#include <QStringEncoder>

#include "host/value/text.h"

namespace host {

QByteArray to_code_page(QStringView text) {
    static thread_local QStringEncoder encode{"GBK", QStringEncoder::Flag::Stateless};
    return encode(text);
}

QString from_code_page(QByteArrayView bytes) {
    static thread_local QStringDecoder decode{"GBK", QStringDecoder::Flag::Stateless};
    return decode(bytes);
}

QString cut_bytes(const QString& text, int limit) {
    const QByteArray bytes = to_code_page(text);
    if (bytes.size() <= limit)
        return text;
    int characters = 0;
    for (qsizetype at = 0; at < bytes.size(); ++characters) {
        // A byte above 0x80 starts a pair. With limit 2, a中b counts 1, then 3, and keeps one
        // character.
        at += static_cast<unsigned char>(bytes[at]) > 0x80 ? 2 : 1;
        if (at > limit)
            break;
    }
    return cut(text, characters);
}

}  // namespace host
