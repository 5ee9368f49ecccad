#pragma once

#include <QFont>
#include <QSize>
#include <QString>

class QPainter;

namespace host {

/// The face in which the program shows everything: a well hinted one that holds Chinese and Latin, at the size that
/// `points` have at 96 dots per inch.
QFont font(int points, int weight = 400, bool italic = false, bool underline = false);
/// The same font in another face, where that is installed.
QFont in_face(QFont font, const QString& name);

/// How much closer than usual the characters of a line may stand before it is cut, as a part of their size.
constexpr double closest = 0.09;

/// The text as far as it fits into a number of lines, with "…" where it goes on.
QString cut_text(const QString& text, const QFont& font, double width, int lines);
/// Draws text in one line, or wrapped where the box is high enough. The text is never cut at its upper or lower edge,
/// and a line that is a little too long is drawn closer. Returns false when the text doesn't fit and ends in "…".
bool draw_text(QPainter& painter, const QRect& box, const QString& text, Qt::Alignment alignment, bool wrap = true,
               int underlined = -1);
/// The height of a line where there is room, in pixels.
int comfortable_line(const QFont& font);
/// How much of this width a wrapped text needs, and its height where there is room.
QSize wrapped_size(const QString& text, const QFont& font, int width);

}  // namespace host
