#pragma once

#include <QFont>
#include <QSize>
#include <QString>

class QPainter;

namespace host {

/// The face in which the program shows everything: a well hinted one that holds Chinese and Latin, at the size that
/// `points` have at 96 dots per inch.
QFont font(int points, int weight = 400, bool italic = false, bool underline = false);
/// The same in a face of this name, where it is installed.
QFont in_face(QFont font, const QString& name);

/// A line may be drawn closer by this part of the character size before it is cut.
constexpr double closest = 0.09;

/// The text as far as it fits into a number of lines, with "…" where it goes on.
QString cut_text(const QString& text, const QFont& font, double width, int lines);
/// Draws text in a box as tight as the layouts have them: in one line, or wrapped where the box is high enough for
/// more. It is never cut at its upper or lower edge, and a line that is a little too long is drawn closer. What does
/// not fit ends in "…"; false then.
bool draw_text(QPainter& painter, const QRect& box, const QString& text, Qt::Alignment alignment, bool wrap = true,
               int underlined = -1);
/// The height of a line where there is room, in pixels.
int comfortable_line(const QFont& font);
/// How much of this width a wrapped text needs, and its height where there is room.
QSize wrapped_size(const QString& text, const QFont& font, int width);

}  // namespace host
