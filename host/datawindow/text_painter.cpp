/*
 * Draws and measures texts with fonts that are registered first and then named by their number.
 * Drawing and both measurements go through `lay_out`, which keeps finished layouts in a cache
 * keyed by text, font number, width, alignment and number of lines. Since the keys hold font
 * numbers, fonts and layouts have to be cleared together.
 */
#include "host/datawindow/text_painter.h"

#include <QFontMetricsF>
#include <algorithm>
#include <cmath>

#include "host/style/font.h"

namespace host {

bool is_figure(QStringView text) {
    // "12.50" and "-3 %" are figures; "A4" has a letter and "--" no digit.
    return std::ranges::any_of(text, [](QChar c) { return c.isDigit(); }) &&
           std::ranges::none_of(text, [](QChar c) { return c.isLetter(); });
}

QFont shrunk(const QFont& font, const QString& line, double width) {
    constexpr double readable = 0.6;
    auto fitting = font;
    while (QFontMetricsF{fitting}.horizontalAdvance(line) > width) {
        // The limit is measured against the original size: from 20 pixels it goes down to 12 at
        // most. If the line is still too wide there, the original font is returned, not the
        // smallest one.
        if (fitting.pixelSize() - 1 < readable * font.pixelSize())
            return font;
        fitting.setPixelSize(fitting.pixelSize() - 1);
    }
    return fitting;
}

int text_painter::add_font(const QFont& font) {
    // Equal fonts share one number, and with it their cached layouts.
    const auto known = std::ranges::find(fonts_, font, &typeface::font);
    if (known != fonts_.end())
        return static_cast<int>(known - fonts_.begin());
    const QFontMetricsF metrics{font};
    fonts_.push_back({font, metrics.height(), metrics.ascent()});
    return static_cast<int>(fonts_.size()) - 1;
}

// The cache owns the result, and a later insertion may delete it, so use the reference before the
// next call.
const text_painter::laid_out& text_painter::lay_out(int font, const QString& text, int width, int lines, int most) {
    const key key{text, font, width, lines, most};
    if (auto* known = texts_.object(key))
        return *known;
    auto* made = new laid_out{QStaticText{text}, fonts_[font].font, fonts_[font].ascent};
    made->text.setTextFormat(Qt::PlainText);
    if (lines) {
        QTextOption option{Qt::Alignment{lines}};
        option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
        made->text.setTextOption(option);
        made->text.setTextWidth(width);
        if (most > 0)
            made->text.setText(cut_text(text, made->font, width, most));
    }
    made->text.prepare({}, made->font);
    if (const double excess = made->text.size().width() - width; !lines && width > 0 && excess > 0) {
        // The excess is spread over the characters: a line of 10 that is 105 wide in a width of
        // 100 lacks 0.5 for each, and the spacing becomes about 95 per cent.
        const double step = excess / static_cast<double>(text.size());
        if (step < closest * made->font.pixelSize()) {
            // In per cent: a printer would take pixels for those of the screen.
            made->font.setLetterSpacing(QFont::PercentageSpacing, 100 * width / made->text.size().width());
        } else {
            if (is_figure(text))
                made->font = shrunk(made->font, text, width);
            // Measured after the shrinking: a figure that fits now is not cut by `elidedText`.
            const QFontMetricsF metrics{made->font};
            made->ascent = metrics.ascent();
            made->text.setText(metrics.elidedText(text, Qt::ElideRight, width));
        }
        made->text.prepare({}, made->font);
    }
    // Each layout costs 1 of the 5000, so the new one is accepted and `made` stays valid.
    texts_.insert(key, made);
    return *made;
}

void text_painter::draw(QPainter& painter, int font, const QString& text, const QRectF& place, Qt::Alignment alignment,
                        bool several_lines) {
    if (text.isEmpty() || place.width() <= 0)
        return;
    // A line counts when up to a fifth of it is missing: 38 high with lines of 20 gives 1.9 + 0.2,
    // so two lines.
    const int most = std::max(1, static_cast<int>(place.height() / fonts_[font].line + 0.2));
    const auto& [lines, face, ascent] = lay_out(font, text, static_cast<int>(std::ceil(place.width())),
                                                several_lines ? alignment.toInt() : 0, several_lines ? most : 0);
    double x = place.left(), y = place.top();
    // The painter wants the top of the text, so the ascent is taken off the base line: centre 50,
    // 20 pixels and ascent 18 give 39.
    if (!several_lines) {
        // The middle of a Chinese character, and of a capital letter, lies this far above the base line.
        y = std::round(place.center().y() + 0.37 * face.pixelSize() - ascent);
        if (alignment & Qt::AlignRight)
            x = place.right() - lines.size().width();
        else if (alignment & Qt::AlignHCenter)
            x += (place.width() - lines.size().width()) / 2;
    }
    if (painter.font() != face)
        painter.setFont(face);
    painter.drawStaticText(QPointF{x, y}, lines);
}

double text_painter::width(int font, const QString& text) {
    // Width 0 switches off squeezing and cutting, so this is the natural width.
    return lay_out(font, text, 0, 0).text.size().width();
}

double text_painter::height(int font, const QString& text, double width) {
    return text.isEmpty()
               ? 0
               : lay_out(font, text, std::max(1, static_cast<int>(width)), Qt::AlignLeft).text.size().height();
}

}  // namespace host
