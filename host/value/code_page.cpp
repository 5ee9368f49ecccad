#include <iconv.h>

#include <cerrno>
#include <stdexcept>

#include "host/value/text.h"

namespace host {
namespace {

class converter {
public:
    converter(const char* to, const char* from) : handle_{iconv_open(to, from)} {
        if (handle_ == iconv_t(-1))
            throw std::runtime_error{"the C library has no conversion for code page 936"};
    }
    ~converter() { iconv_close(handle_); }
    converter(const converter&) = delete;
    converter& operator=(const converter&) = delete;

    /// What does not convert becomes `replacement`; `skip` tells how many bytes of the input it takes.
    template <class Skip>
    QByteArray operator()(QByteArrayView input, QByteArrayView replacement, Skip skip) {
        QByteArray result;
        auto* from = const_cast<char*>(input.data());
        auto left = static_cast<std::size_t>(input.size());
        while (left > 0) {
            char buffer[4096];
            char* to = buffer;
            std::size_t room = sizeof buffer;
            const bool failed = iconv(handle_, &from, &left, &to, &room) == std::size_t(-1);
            const bool unknown = failed && errno != E2BIG;
            result.append(buffer, to - buffer);
            if (unknown) {
                result.append(replacement);
                const auto taken = std::min<std::size_t>(skip(from, left), left);
                from += taken;
                left -= taken;
            }
        }
        return result;
    }

private:
    iconv_t handle_;
};

}  // namespace

QByteArray to_code_page(QStringView text) {
    static thread_local converter convert{"CP936", "UTF-16LE"};
    const QByteArrayView units{reinterpret_cast<const char*>(text.utf16()), text.size() * 2};
    return convert(units, "?", [](const char* at, std::size_t left) {
        const bool pair = left >= 4 && (at[1] & 0xfc) == 0xd8;
        return pair ? 4 : 2;
    });
}

QString from_code_page(QByteArrayView bytes) {
    static thread_local converter convert{"UTF-16LE", "CP936"};
    const QByteArray units = convert(bytes, "\xfd\xff", [](const char*, std::size_t) { return 1; });
    return QString{reinterpret_cast<const QChar*>(units.data()), units.size() / 2};
}

QString cut_bytes(const QString& text, int limit) {
    const QByteArray bytes = to_code_page(text);
    if (bytes.size() <= limit)
        return text;
    int characters = 0;
    for (qsizetype at = 0; at < bytes.size(); ++characters) {
        at += static_cast<unsigned char>(bytes[at]) > 0x80 ? 2 : 1;
        if (at > limit)
            break;
    }
    return cut(text, characters);
}

}  // namespace host
