#pragma once

#include <QCache>
#include <QFont>
#include <QPainter>
#include <QStaticText>
#include <vector>

namespace host {

/// Whether the text is an amount, number or date. When its end is cut off, it reads as another one.
bool is_figure(QStringView text);
/// The font, made smaller until the line fits; unchanged when the line would become unreadable.
QFont shrunk(const QFont& font, const QString& line, double width);

/// Draws short texts many times over: each one is laid out once for its font and width.
class text_painter {
public:
    /// Returns the number of the font, for the functions below.
    int add_font(const QFont& font);
    void clear() {
        fonts_.clear();
        texts_.clear();
    }

    /// Draws one line in the middle of the height, or several from the top. A text that is too long ends in "…", but a
    /// figure is drawn smaller if that is enough.
    void draw(QPainter& painter, int font, const QString& text, const QRectF& place, Qt::Alignment alignment,
              bool several_lines);
    double width(int font, const QString& text);
    /// The height of the text when it is broken into lines of this width.
    double height(int font, const QString& text, double width);

private:
    struct typeface {
        QFont font;
        double line, ascent;
    };
    struct key {
        QString text;
        int font, width;  ///< width 0: as long as it is
        int lines;        ///< alignment of several lines, 0 = one line
        int most;         ///< how many of them are shown, 0 = all
        bool operator==(const key&) const = default;
        friend size_t qHash(const key& key, size_t seed) noexcept {
            return qHashMulti(seed, key.text, key.font, key.width, key.lines, key.most);
        }
    };
    struct laid_out {
        QStaticText text;
        QFont font;  ///< with closer letters when the line is a little too long
        double ascent;
    };
    const laid_out& lay_out(int font, const QString& text, int width, int lines, int most = 0);

    std::vector<typeface> fonts_;
    QCache<key, laid_out> texts_{5000};
};

}  // namespace host
