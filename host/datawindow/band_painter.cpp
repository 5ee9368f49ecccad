/*
 * Paints the bands of a data store, and lays them out as strips for a whole document. The layout
 * is measured on first need and again once the store's revision has moved on; methods that read
 * layout_ directly rely on measured() having run before them. A band is painted from back to
 * front: its background, the marks of the row, the objects in layout order, the line below.
 * lay_out() lists bands, growing objects and nested reports as strips, which may point into the
 * layouts and so must be painted before those are measured again.
 */
#include "host/datawindow/band_painter.h"

#include <algorithm>
#include <cmath>

#include "host/datawindow/look.h"
#include "host/style/colour.h"
#include "host/style/style.h"
#include "host/system/pictures.h"

namespace host {
namespace {

// Takes the indent off both sides only where more than half of the width is left. With an indent
// of 3, a place 20 wide keeps 14, while one 12 wide is used in full.
QRectF inner(const QRectF& place, double indent) {
    return place.width() > 4 * indent ? place.adjusted(indent, 0, -indent, 0) : place;
}

}  // namespace

band_painter::band_painter(data_store& rows, const drawing_scale& scale) : rows_{rows}, scale_{scale} {}

band_painter::~band_painter() = default;

// Drops what was measured at the old scale: the layout, the fonts its parts refer to by number,
// and the nested painters, which took the scale when they were made. Earlier strips are dead
// afterwards.
void band_painter::set_scale(const drawing_scale& scale) {
    if (scale_ == scale)
        return;
    scale_ = scale;
    layout_.reset();
    texts_.clear();
    reports_.clear();
}

const band_layout& band_painter::measured() {
    if (layout_ && revision_ == rows_.revision())
        return *layout_;
    // This destroys the old parts, so the steps below must follow: the new parts need font numbers
    // before text is measured or drawn, and row_color_ must point into the new list.
    layout_.emplace(rows_.layout(), scale_);
    revision_ = rows_.revision();
    for (auto& part : layout_->parts) part.typeface = texts_.add_font(part.font);
    const auto& parts = layout_->parts;
    const auto found =
        std::ranges::find_if(parts, [](const part& one) { return one.refills && one.band == band::detail; });
    // In a list, the first detail object whose background differs by row stands for the whole row.
    // paint_row() fills the row with its colour.
    row_color_ = layout_->list && found != parts.end() ? &*found : nullptr;
    return *layout_;
}

band_painter* band_painter::report(const part& part) {
    auto* rows = rows_.child(part.name);
    if (!rows)
        return nullptr;
    auto& painter = reports_[part.name];
    // The child store may be another object than last time. A painter is bound to its store by
    // reference, so it has to be made anew.
    if (!painter || &painter->rows_ != rows) {
        painter = std::make_unique<band_painter>(*rows, scale_);
        painter->decorated = false;
    }
    return painter.get();
}

bool band_painter::shown(const part& part, long row) const {
    return part.hides ? rows_.attribute(*part.object, u"visible", row).to_integer() != 0 : part.visible;
}

// A null or transparent colour comes back as an invalid QColor, which the filling code tests for
// so as to leave what lies beneath.
QColor band_painter::color(const part& part, QStringView attribute, long row) const {
    const auto code = rows_.attribute(*part.object, attribute, row);
    return code.is_null() || code.to_integer() == transparent ? QColor{}
                                                              : resolve(static_cast<colour>(code.to_integer()));
}

QString band_painter::text(const part& part, long row) const {
    if (part.kind == part_kind::text) {
        const auto* text = part.object->find(u"text");
        return text ? *text : QString{};
    }
    return row > 0 ? rows_.display_text(*part.object, row) : QString{};
}

void band_painter::paint(QPainter& painter, band band, long row, QPointF at, double width) {
    const auto& layout = measured();
    const double height = layout.height(band);
    const QRectF area{at, QSizeF{width, height}};
    if (const auto& color = layout.bands[static_cast<int>(band)]; color.isValid())
        painter.fillRect(area, color);
    else if (band == band::header && layout.list && decorated && !scale_.paper)
        painter.fillRect(area, look::header);

    if (band == band::detail)
        paint_row(painter, row, area);
    for (const auto& part : layout.parts) {
        // Objects of the background band are painted with each detail band too, at their places
        // relative to it.
        if (part.band != band && !(part.band == band::background && band == band::detail))
            continue;
        // With two rows side by side, five rows in the store and `row` 5, the object with `across`
        // 1 would show row 6 and is left out. In an empty store the test is off, and the objects
        // are painted.
        const long shown_row = row + part.across;
        if (band == band::detail && shown_row > rows_.row_count() && rows_.row_count() > 0)
            continue;
        paint(painter, part, shown_row, part.place.translated(at));
    }
    if (layout.list && decorated && (band == band::header || band == band::detail)) {
        // Whole device pixels: otherwise some lines are thicker than others when the screen is scaled by 150 %.
        const double dots = painter.device()->devicePixelRatioF();
        // At a ratio of 1.5 this is 1 / 1.5 logical pixels, which is one device pixel.
        const double line = scale_.paper ? scale_.pixels(0.5) : std::floor(dots) / dots;
        painter.fillRect(QRectF{area.left(), area.bottom() - line, width, line},
                         band == band::header ? look::header_line : look::row_line);
    }
}

// Selection comes before the colour of the row, and that before the highlight of the current row,
// which isn't filled in even where the row's colour is transparent. The bar at the left lies over
// whichever fill was used, so a list still shows its current row.
void band_painter::paint_row(QPainter& painter, long row, const QRectF& area) {
    if (!decorated || scale_.paper)
        return;
    const bool current = layout_->marks_row && row == rows_.row();
    if (rows_.is_selected(row))
        painter.fillRect(area, look::selected_row);
    else if (row_color_) {
        if (const auto background = color(*row_color_, u"background.color", row); background.isValid())
            painter.fillRect(area, background);
    } else if (current)
        painter.fillRect(area, look::current_row);
    if (current && layout_->list)
        painter.fillRect(QRectF{area.left(), area.top(), double(look::mark_width), area.height()},
                         focused ? QColor{tone::accent} : look::idle_mark);
}

void band_painter::paint(QPainter& painter, const part& part, long row, const QRectF& place) {
    if (!shown(part, row))
        return;
    if (part.kind == part_kind::line) {
        painter.setPen(QPen{part.pen, part.pen_width, part.pen_style, Qt::FlatCap});
        // A vertical or horizontal line of one pixel would otherwise spread over two.
        const double half = scale_.paper ? 0 : 0.5;
        painter.drawLine(place.topLeft() + QPointF{half, half}, place.bottomRight() + QPointF{half, half});
        return;
    }
    if (part.kind == part_kind::rectangle) {
        painter.setPen(QPen{part.pen, part.pen_width, part.pen_style});
        painter.setBrush(part.background.isValid() ? QBrush{part.background} : QBrush{});
        // The pen is centred on its path, so the path moves in by half the pen's width: with a pen
        // of 4, a place 100 wide gets a path 96 wide and the stroke stays inside.
        const double half = part.pen_width / 2;
        const QRectF edge = place.adjusted(half, half, -half, -half);
        const bool angular = part.corner.isEmpty();
        painter.setRenderHint(QPainter::Antialiasing, !angular);
        angular ? painter.drawRect(edge) : painter.drawRoundedRect(edge, part.corner.width(), part.corner.height());
        painter.setRenderHint(QPainter::Antialiasing, false);
        return;
    }
    // In a selected row, an object whose background differs by row is not filled at all, so that
    // the selection shows through.
    if (part.refills && !rows_.is_selected(row)) {
        const auto background = color(part, u"background.color", row);
        // The colour of the whole row, which mostly marks the current one, is not printed.
        const bool of_row = &part == row_color_ || (scale_.paper && row_color_ && part.band == band::detail &&
                                                    background == color(*row_color_, u"background.color", row));
        if (background.isValid() && !of_row)
            painter.fillRect(place, background);
    } else if (part.background.isValid() && !part.refills &&
               !(layout_->list && part.band == band::detail && part.background == layout_->paper)) {
        // The condition leaves out a background equal to the paper in the rows of a list, where it
        // would cover the colour of a selected or current row.
        painter.fillRect(place, part.background);
    }
    if (part.kind != part_kind::report)
        paint_value(painter, part, row, place);
}

void band_painter::paint_value(QPainter& painter, const part& part, long row, const QRectF& place) {
    if (part.kind == part_kind::picture)
        return paint_picture(painter, text(part, row), place);
    if (part.kind == part_kind::column && row > 0 && row <= rows_.row_count()) {
        if (part.has_buttons())
            return paint_choices(painter, part, row, place);
        paint_frame(painter, part, row, place);
    }
    if (part.underlined)
        painter.fillRect(QRectF{place.left(), place.bottom() - scale_.pixels(1), place.width(), scale_.pixels(1)},
                         part.color);
    const bool arrow = !scale_.paper && part.framed && part.drops();
    // The place ends one indent beyond the start of the arrow, and room() takes that indent off
    // again, so the text can run right up to the arrow.
    paint_text(painter, part, text(part, row), part.recolors ? color(part, u"color", row) : part.color,
               arrow ? place.adjusted(0, 0, -look::arrow_width + look::text_indent, 0) : place);
}

// Anything but a figure also ends at the visible edge. With `seen` 300, an object that starts at
// 200 and an indent of 4, the text gets at most 92. The limit uses part.place, which counts from
// the left of the row, because `place` may have been moved already.
QRectF band_painter::room(const part& part, const QString& text, const QRectF& place) const {
    const double indent = scale_.paper ? 0 : look::text_indent;
    auto room = inner(place, indent);
    if (!is_figure(text))
        room.setWidth(std::min(room.width(), seen - part.place.left() - 2 * indent));
    return room;
}

void band_painter::paint_text(QPainter& painter, const part& part, const QString& text, const QColor& color,
                              const QRectF& place) {
    painter.setPen(color);
    texts_.draw(painter, part.typeface, text, room(part, text, place), part.alignment, part.several_lines);
}

bool band_painter::locked(const part& part, long row) const {
    return part.kind == part_kind::column && part.tabsequence > 0 && row > 0 &&
           rows_.attribute(*part.object, u"protect", row).to_integer() == 1;
}

void band_painter::paint_frame(QPainter& painter, const part& part, long row, const QRectF& place) {
    // In a list only the fields of the current row have a frame.
    if (!part.framed || !editable || (layout_->list && row != rows_.row()))
        return;
    const QRect field = place.toRect();
    painter.fillRect(field.adjusted(1, 1, -1, -1), locked(part, row) ? QColor{tone::disabled_surface} : Qt::white);
    draw_edge(painter, field, QColor{tone::edge}, 2);
    if (part.drops())
        draw_arrow(painter, QRect{field.right() - look::arrow_width, field.top(), look::arrow_width, field.height()},
                   look::header_text);
}

std::vector<band_painter::choice> band_painter::choices(const part& part) {
    const double button = scale_.pixels(look::button_size), gap = scale_.pixels(6);
    if (part.style == entry_style::check_box) {
        const auto text = [&](QStringView attribute, const char* otherwise) {
            const auto* given = part.object->find(attribute);
            return given ? *given : QString{otherwise};
        };
        return {{text(u"checkbox.text", ""), text(u"checkbox.on", "1"), text(u"checkbox.off", "0"),
                 QRectF{QPointF{}, part.place.size()}}};
    }
    std::vector<choice> result;
    double x = scale_.paper ? 0 : look::text_indent;
    for (const auto& [shown, data] : rows_.code_table(part.column)) {
        // With a button of 14, a gap of 6 and a text 30 wide, the entry is 50 wide and the next
        // starts 68 further on. `data` and `other` are equal, so a click on the chosen button
        // keeps the value.
        const double width = button + gap + texts_.width(part.typeface, shown);
        result.push_back({shown, data, data, QRectF{x, 0, width, part.place.height()}});
        x += width + 3 * gap;
    }
    return result;
}

// Small excesses don't count. In a room 100 wide, a single line of 105 passes and one of 110 is
// cut; several lines may be up to 4 pixels too high. The room ends at `seen`, as in painting.
QString band_painter::cut_text(const part& part, long row) {
    if (part.kind == part_kind::picture || part.kind == part_kind::line || part.kind == part_kind::rectangle)
        return {};
    const auto whole = text(part, row);
    const auto place = room(part, whole, part.place);
    const bool cut = part.several_lines ? texts_.height(part.typeface, whole, place.width()) > place.height() + 4
                                        : texts_.width(part.typeface, whole) > place.width() * 1.08;
    return cut ? whole : QString{};
}

QString band_painter::pointer(const part& part, long row) const {
    return part.object->find(u"pointer") ? rows_.attribute(*part.object, u"pointer", row).to_text() : QString{};
}

void band_painter::paint_choices(QPainter& painter, const part& part, long row, const QRectF& place) {
    const auto value = rows_.item(row, part.column).to_text();
    const double size = scale_.pixels(look::button_size);
    for (const auto& choice : choices(part)) {
        const QRect mark =
            QRectF{place.left() + choice.place.left(), place.center().y() - size / 2, size, size}.toRect();
        (part.style == entry_style::check_box ? draw_check_mark : draw_radio_mark)(painter, mark, choice.data == value,
                                                                                   true, false);
        painter.setPen(part.recolors ? color(part, u"color", row) : part.color);
        texts_.draw(painter, part.typeface, choice.shown,
                    QRectF{mark.right() + scale_.pixels(6), place.top(), place.right() - mark.right(), place.height()},
                    Qt::AlignLeft, false);
    }
}

void band_painter::paint_picture(QPainter& painter, const QString& name, const QRectF& place) {
    if (name.isEmpty())
        return;
    // The picture keeps its proportions, so it may be smaller than the place and is centred. Its
    // device-independent size is needed for that: 200 dots at a ratio of 2 cover 100 logical
    // pixels.
    const auto picture = load_picture(name, place.size().toSize(), Qt::KeepAspectRatio);
    if (picture.isNull())
        return;
    QRectF fitted{QPointF{}, picture.deviceIndependentSize()};
    fitted.moveCenter(place.center());
    painter.drawPixmap(fitted.topLeft().toPoint(), picture);
}

// Searches backwards because later parts lie in front. In the detail band of an empty store
// nothing is hit, although its objects are painted.
const band_layout::part* band_painter::hit(band band, long row, QPointF place) {
    const auto& parts = measured().parts;
    const auto found = std::find_if(parts.rbegin(), parts.rend(), [&](const part& part) {
        const QRectF area = part.kind == part_kind::line ? part.place.normalized().adjusted(-2, -2, 2, 2) : part.place;
        const long shown_row = row + part.across;
        return part.band == band && area.contains(place) && (band != band::detail || shown_row <= rows_.row_count()) &&
               shown(part, shown_row);
    });
    return found == parts.rend() ? nullptr : &*found;
}

// `at` is a copy that moves down by the height of each band. Nested reports come back here through
// lay_out_band() with the same list of strips.
double band_painter::lay_out(std::vector<strip>& strips, QPointF at, double width) {
    const auto& layout = measured();
    const double top = at.y();
    at.ry() += lay_out_band(strips, band::header, 1, at, width);
    // A definition with nested reports may have no rows of its own, and is printed all the same.
    const long rows = layout.composite ? std::max(1L, rows_.row_count()) : rows_.row_count();
    // With three rows side by side and seven in the store, the bands start at rows 1, 4 and 7.
    for (long row = 1; row <= rows; row += layout.across) at.ry() += lay_out_band(strips, band::detail, row, at, width);
    at.ry() += lay_out_band(strips, band::summary, 1, at, width);
    at.ry() += lay_out_band(strips, band::footer, 1, at, width);
    return at.y() - top;
}

double band_painter::lay_out_band(std::vector<strip>& strips, band band, long row, QPointF at, double width) {
    const auto& layout = measured();
    const double height = layout.height(band);
    const auto grows = [&](const part& part) { return part.band == band && part.grows; };
    if (std::ranges::none_of(layout.parts, grows)) {
        if (height > 0)
            strips.push_back({this, band, row, nullptr, QRectF{at, QSizeF{width, height}}});
        return height;
    }
    const auto first = strips.size();

    // Objects below one that has grown or shrunk move with its lower edge.
    struct moved {
        double bottom, by;
    };
    std::vector<const part*> parts;
    for (const auto& part : layout.parts)
        if (part.band == band)
            parts.push_back(&part);
    // shift() knows only the edges found so far, so objects are taken from top to bottom. The
    // stable sort keeps the layout order among those with the same top.
    std::ranges::stable_sort(parts, {}, [](const part* part) { return part->place.top(); });
    std::vector<moved> edges;
    const auto shift = [&](double top) {
        const moved* last = nullptr;
        for (const auto& edge : edges)
            if (edge.bottom <= top + 1 && (!last || edge.bottom > last->bottom))
                last = &edge;
        return last ? last->by : 0;
    };
    for (const auto* part : parts) {
        const double by = shift(part->place.top());
        QRectF place = part->place.translated(at.x(), at.y() + by);
        if (part->kind == part_kind::report) {
            auto* nested = report(*part);
            place.setHeight(nested ? nested->lay_out(strips, place.topLeft(), place.width()) : 0);
        } else {
            if (part->grows)
                place.setHeight(
                    std::max(place.height(), texts_.height(part->typeface, text(*part, row), place.width())));
            strips.push_back({this, band, row, part, place});
        }
        // The movement includes the object's own shift, so the last edge above is enough. If an
        // object at 0 to 20 grows to 50, it moves by 30; one at 20 to 40 is then placed at 50,
        // grows to 80 and moves by 40, and one at 45 starts at 85.
        if (part->grows)
            edges.push_back({part->place.bottom(), place.bottom() - at.y() - part->place.bottom()});
    }
    const double whole = height + shift(height);
    // In a composite layout the list may hold strips of nested reports, which have rows of their
    // own; the loop would overwrite their `row_area`.
    if (!layout.composite)
        for (auto i = first; i < strips.size(); ++i) strips[i].row_area = {at, QSizeF{width, whole}};
    return whole;
}

// The strip names its painter because it may belong to a nested report with other rows and fonts.
// An object's strip is painted without measuring, so the layout must be the same as in lay_out().
void band_painter::paint(QPainter& painter, const strip& strip) {
    if (strip.only)
        strip.painter->paint(painter, *strip.only, strip.row, strip.area);
    else
        strip.painter->paint(painter, strip.band, strip.row, strip.area.topLeft(), strip.area.width());
}

}  // namespace host
