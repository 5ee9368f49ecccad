#include "host/drawing/clip.h"

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QtEndian>

#include "host/system/files.h"

namespace host {
namespace {

quint32 number_at(QByteArrayView bytes, qsizetype at) {
    return at + 4 <= bytes.size() ? qFromLittleEndian<quint32>(bytes.data() + at) : 0;
}

class film_reader {
public:
    /// Reads chunks, each with its name and size; a list holds further chunks.
    void read(QByteArrayView chunks) {
        constexpr qsizetype head = 8, name = 4;
        for (qsizetype at = 0; at + head <= chunks.size();) {
            const auto kind = chunks.sliced(at, name);
            const auto size = std::min<qsizetype>(number_at(chunks, at + name), chunks.size() - at - head);
            const auto content = chunks.sliced(at + head, size);
            if ((kind == "RIFF" || kind == "LIST") && size >= name)
                read(content.sliced(name));
            else
                take(kind, content);
            at += head + size + size % 2;
        }
    }

    clip film;

private:
    void take(QByteArrayView kind, QByteArrayView content) {
        if (kind == "avih" && number_at(content, 0) > 0)
            film.milliseconds = std::max(1, static_cast<int>(number_at(content, 0) / 1000));
        else if (kind == "strf" && format_.isEmpty())
            format_ = content.toByteArray();
        else if (kind.endsWith("db") || kind.endsWith("dc"))
            add_frame(content);
    }
    /// A frame is a bitmap file without its header; an empty frame repeats the one before.
    void add_frame(QByteArrayView content) {
        QByteArray head = "BM";
        const quint32 numbers[] = {static_cast<quint32>(14 + format_.size() + content.size()), 0,
                                   static_cast<quint32>(14 + format_.size())};
        for (const auto one : numbers) {
            const auto bytes = qToLittleEndian(one);
            head.append(reinterpret_cast<const char*>(&bytes), sizeof bytes);
        }
        QByteArray file = head + format_ + content.toByteArray();
        QBuffer buffer{&file};
        // Reads into the picture before, which shows through where a compressed frame leaves pixels out.
        if (!content.isEmpty() && QImageReader{&buffer, "BMP"}.read(&picture_))
            film.frames.push_back(QPixmap::fromImage(picture_));
        else if (!film.frames.empty())
            film.frames.push_back(film.frames.back());
    }

    QByteArray format_;
    QImage picture_;
};

}  // namespace

clip clip::load(const QString& file) {
    QFile film{find_file(file)};
    film_reader reader;
    if (film.exists() && film.open(QIODevice::ReadOnly))
        reader.read(film.readAll());
    return reader.film;
}

}  // namespace host
