/*
 * Reads the text back from a PDF by following its objects: from each page to its packed drawing
 * orders, and from each font named there to the table that turns glyph numbers into characters.
 */
#include "tests/support/printed_text.h"

#include <QFile>
#include <QHash>
#include <QRegularExpression>

static QString object(const QString& pdf, const QString& number) {
    // The line break before the number keeps object 12 from being found in "112 0 obj".
    const auto begin = pdf.indexOf("\n" + number + " 0 obj");
    return pdf.sliced(begin, pdf.indexOf("endobj", begin) - begin);
}

/// Each font numbers the characters that it draws.
static QHash<QString, QString> characters(const QString& font) {
    static const QRegularExpression range{"<(\\w{4})> <\\w{4}> \\[([^\\]]*)\\]"}, character{"<(\\w{4})>"};
    QHash<QString, QString> found;
    for (const auto& some : range.globalMatch(font)) {
        // A range lists its characters from its first number on: "<0001> <0002> [<5B9E> <4ED8>]"
        // makes 0001 "实" and 0002 "付".
        int number = some.captured(1).toInt(nullptr, 16);
        for (const auto& one : character.globalMatch(some.captured(2)))
            found[QString{"%1"}.arg(number++, 4, 16, QChar{'0'}).toUpper()] =
                QChar{one.captured(1).toUShort(nullptr, 16)};
    }
    return found;
}

QString printed_text(const QString& pdf) {
    static const QRegularExpression page{"/Contents (\\d+) 0 R"}, unicode{"/ToUnicode (\\d+) 0 R"},
        drawn{"/F(\\d+) \\S+ Tf|<(\\w{4})> Tj"};
    QFile file{pdf};
    const QString content = file.open(QFile::ReadOnly) ? QString::fromLatin1(file.readAll()) : "";
    QHash<QString, QHash<QString, QString>> fonts;
    QString text, font;
    for (const auto& one : page.globalMatch(content)) {
        const QString packed = object(content, one.captured(1)).section("stream\n", 1);
        // qUncompress() wants the expected size in four bytes before the data. Latin-1 keeps each
        // byte as one character, so the packed data survives the way through QString.
        const QString orders = qUncompress(QByteArray{"\0\1\0\0", 4} + packed.toLatin1());
        for (const auto& order : drawn.globalMatch(orders)) {
            if (order.hasCaptured(1)) {
                // The number after "/F" is also that of the font's object. The font holds for all
                // glyphs until the next one is chosen.
                font = order.captured(1);
                if (!fonts.contains(font))
                    fonts[font] = characters(object(content, unicode.match(object(content, font)).captured(1)));
            } else {
                text += fonts[font][order.captured(2)];
            }
        }
    }
    return text.normalized(QString::NormalizationForm_KC).remove(QRegularExpression{"\\s"});
}
