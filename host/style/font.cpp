/*
 * Chooses the program's font and sets text into boxes with line heights of its own instead of
 * those of the font. In draw_text, fitted first squeezes a single line, cut_text then shortens
 * what still doesn't fit, and at last the lines are placed by hand. Line heights are multiples of
 * the size in pixels, and wrapped_size measures with the same multiple that draw_text uses where
 * there is room.
 */
#include "host/style/font.h"

#include <QFontDatabase>
#include <QFontMetricsF>
#include <QPainter>
#include <QTextLayout>
#include <algorithm>
#include <cmath>

namespace host {
namespace {

// Looked up once, at the first call, which needs the application object. The list is in order of
// preference; when none is installed, Qt's default serves.
const QString& family() {
    static const QString found = [] {
        const auto installed = QFontDatabase::families();
        for (const char* name : {"Noto Sans CJK SC", "Source Han Sans SC", "Noto Sans SC", "WenQuanYi Micro Hei",
                                 "Microsoft YaHei", "WenQuanYi Zen Hei"})
            if (installed.contains(name))
                return QString{name};
        return QFont{}.family();
    }();
    return found;
}

/// The height of a line where there is room, as a multiple of the text's size.
constexpr double comfortable = 1.35;
/// Where the base line of a Chinese face lies in its square.
constexpr double above_base_line = 0.87;

double size_of(const QFont& font) {
    // pixelSize is -1 for a font whose size was set in points.
    return font.pixelSize() > 0 ? font.pixelSize() : QFontInfo{font}.pixelSize();
}

QFont fitted(const QFont& font, const QString& line, double room) {
    const double excess = QFontMetricsF{font}.horizontalAdvance(line) - room;
    // The excess is shared among the gaps: 9 pixels too many in 11 characters make 0.9 for each of
    // 10 gaps. At 16 pixels up to 1.44 is allowed; beyond that the font stays as it is and the
    // text is cut later.
    const double step = excess / std::max(1.0, static_cast<double>(line.size() - 1));
    if (excess <= 0 || step > closest * font.pixelSize())
        return font;
    auto closer = font;
    closer.setLetterSpacing(QFont::AbsoluteSpacing, -step);
    return closer;
}

QTextOption wrapping() {
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    return option;
}

}  // namespace

QFont font(int points, int weight, bool italic, bool underline) {
    QFont made{family()};
    // 9 points give 12 pixels and 10 give 13. The sign is ignored, and Qt takes no size below 1.
    made.setPixelSize(std::max(1, static_cast<int>(std::lround(std::abs(points) * 96 / 72.0))));
    made.setWeight(weight >= 600 ? QFont::Bold : QFont::Normal);
    made.setItalic(italic);
    made.setUnderline(underline);
    return made;
}

QFont in_face(QFont font, const QString& name) {
    if (QFontDatabase::hasFamily(name))
        font.setFamily(name);
    return font;
}

int comfortable_line(const QFont& font) {
    return static_cast<int>(std::lround(size_of(font) * comfortable));
}

QSize wrapped_size(const QString& text, const QFont& font, int width) {
    // QTextLayout breaks at the line separator, not at a newline.
    QTextLayout layout{QString{text}.replace('\n', QChar::LineSeparator), font};
    layout.setTextOption(wrapping());
    layout.beginLayout();
    double widest = 0;
    for (auto line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(width);
        widest = std::max(widest, line.naturalTextWidth());
    }
    layout.endLayout();
    return {static_cast<int>(std::ceil(widest)), layout.lineCount() * comfortable_line(font)};
}

QString cut_text(const QString& text, const QFont& font, double width, int lines) {
    QTextLayout layout{QString{text}.replace('\n', QChar::LineSeparator), font};
    layout.setTextOption(wrapping());
    layout.beginLayout();
    int last = 0;
    for (int count = 1;; ++count) {
        auto line = layout.createLine();
        if (!line.isValid())
            return text;
        line.setLineWidth(width);
        // The loop goes one line further than allowed: only when that line exists is the text too
        // long, and last then holds the start of the last allowed one.
        if (count > lines)
            break;
        last = line.textStart();
    }
    // Each newline was replaced by one character, so the layout's positions hold for the text as
    // well. The rest becomes a single line, as the elision needs it.
    return text.first(last) +
           QFontMetricsF{font}.elidedText(text.sliced(last).replace('\n', ' '), Qt::ElideRight, width);
}

bool draw_text(QPainter& painter, const QRect& box, const QString& text, Qt::Alignment alignment, bool wrap,
               int underlined) {
    if (text.isEmpty() || box.isEmpty())
        return true;
    const double size = size_of(painter.font());
    const double lowest = size * 1.12;
    // Text of 12 pixels needs 13.44 for a line, so a box of 30 has room for 2. A lower box still
    // gets one.
    const int room_for = std::max(1, static_cast<int>(box.height() / lowest));
    auto content = text;
    // The pair goes first, or it would count as two line breaks.
    content.replace("\r\n", "\n").replace('\r', '\n');
    const bool one_line = (room_for == 1 || !wrap) && !content.contains('\n');
    const auto face = one_line ? fitted(painter.font(), content, box.width()) : painter.font();
    // Rounding may make a line that was drawn closer a pixel too wide, and cost it its last character.
    const auto shown = one_line || wrap ? cut_text(content, face, box.width() + 1, one_line ? 1 : room_for) : content;
    const bool whole = shown == content;

    QTextLayout layout{QString{shown}.replace('\n', QChar::LineSeparator), face};
    QTextOption option{alignment & Qt::AlignHorizontal_Mask};
    option.setWrapMode(wrap && room_for > 1 ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::ManualWrap);
    layout.setTextOption(option);
    if (underlined >= 0) {
        QTextCharFormat line_below;
        line_below.setFontUnderline(true);
        layout.setFormats({{underlined, 1, line_below}});
    }
    layout.beginLayout();
    int lines = 0;
    while (lines < room_for) {
        auto line = layout.createLine();
        if (!line.isValid())
            break;
        line.setLineWidth(box.width());
        ++lines;
    }
    layout.endLayout();
    if (lines == 0)
        return true;

    // Lines spread with the box, within limits: 3 lines of 12 pixels in 42 get 14 each, but 2
    // lines in 40 get 16.2 and not 20.
    const double step = std::clamp(static_cast<double>(box.height()) / lines, lowest, size * comfortable);
    double top = 0;
    if (alignment & Qt::AlignVCenter)
        top = (box.height() - step * lines) / 2;
    else if (alignment & Qt::AlignBottom)
        top = box.height() - step * lines;
    for (int i = 0; i < lines; ++i) {
        auto line = layout.lineAt(i);
        // A single line of 12 pixels, centred in a box of 20, has step 16.2 and top 1.9. Its base
        // line is at 1.9 + 2.1 + 10.44, rounded to 14: on whole pixels the characters stay sharp.
        const double base = std::round(top + i * step + (step - size) / 2 + size * above_base_line);
        line.setPosition({line.position().x(), base - line.ascent()});
    }
    layout.draw(&painter, box.topLeft());
    return whole;
}

}  // namespace host
