#pragma once

#include <QColor>
#include <QFont>
#include <QRectF>
#include <vector>

#include "host/datawindow/definition.h"

namespace host {

enum class band { background, header, detail, summary, footer };
enum class part_kind { text, column, compute, picture, line, rectangle, report };
enum class entry_style { edit, mask, list, rows, radio_buttons, check_box };

/// Pixels of the screen, or dots of the paper, for one unit across (`x`) and down (`y`), and for one point of a font.
struct drawing_scale {
    double x = 16.0 / 73, y = 0.25, point = 96.0 / 72;
    bool paper = false;

    /// Converts a length in pixels of the screen.
    double pixels(double count) const { return count * point * 0.75; }
    bool operator==(const drawing_scale&) const = default;
};

/// The objects of a definition, measured in pixels once, so that painting a row doesn't read their attributes again.
class band_layout {
public:
    struct part {
        const definition::clause* object = nullptr;
        part_kind kind = part_kind::text;
        host::band band = band::detail;
        QString name;
        int column = 0;  ///< number of the column shown
        int across = 0;  ///< which of the rows side by side the object shows, from 0
        QRectF place;    ///< within its band; of a line, the two ends
        QFont font;
        int typeface = 0;  ///< the number of the font in `text_painter`
        Qt::Alignment alignment = Qt::AlignLeft;
        QColor color, background, pen;
        double pen_width = 1;
        Qt::PenStyle pen_style = Qt::SolidLine;
        QSizeF corner;  ///< radii of a rectangle's corners
        bool visible = true;
        bool hides = false, recolors = false, refills = false;  ///< visible, colour and background differ by row
        int tabsequence = 0;
        entry_style style = entry_style::edit;
        bool framed = false, underlined = false;
        bool several_lines = false, grows = false;

        /// Whether the field is clicked instead of typed into.
        bool has_buttons() const { return style == entry_style::radio_buttons || style == entry_style::check_box; }
        bool drops() const { return style == entry_style::rows || style == entry_style::list; }
    };

    band_layout(const definition& layout, const drawing_scale& scale);

    std::vector<part> parts;  ///< later ones lie in front
    double width = 0;
    double heights[5] = {};
    QColor paper, bands[5];
    int across = 1;
    bool list = false;       ///< columns under captions
    bool composite = false;  ///< holds nested reports
    bool read_only = false;
    bool marks_row = true;  ///< highlights the current row, as a list does unless told otherwise

    double height(band band) const { return heights[static_cast<int>(band)]; }

private:
    part measure(const definition::clause& object);
    /// Sets what the definition leaves open: captions look like captions, amounts stand at the right, entry fields have
    /// a frame.
    void arrange();
    bool is_amount(const part& part) const;

    const definition& definition_;
    drawing_scale scale_;
};

}  // namespace host
