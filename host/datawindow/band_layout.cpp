/*
 * Works out from a datawindow's definition what is drawn where, in pixels of a given scale. The
 * constructor reads the bands, lets `measure` turn each object into a part with its place, colours
 * and font, and puts background parts first. `arrange` runs last because it compares parts with
 * each other: it pairs captions with columns, decides whether the whole is a list, and fills in
 * looks that the definition leaves open. Many helpers therefore return an invalid colour or a
 * default where nothing usable is given.
 */
#include "host/datawindow/band_layout.h"

#include <algorithm>
#include <cmath>

#include "host/datawindow/look.h"
#include "host/datawindow/property_tree.h"
#include "host/style/colour.h"
#include "host/style/font.h"
#include "host/style/style.h"

namespace host {
namespace {

using part = band_layout::part;

bool by_row(const QString* value) {
    return value && attribute_text{*value}.by_row();
}

// Whatever isn't 0, no or false counts as yes, so a name or an expression does too. A missing or
// empty value gives `otherwise`.
bool yes(const QString* value, bool otherwise = false) {
    if (!value || value->isEmpty())
        return otherwise;
    return *value != u"0" && value->compare(u"no", Qt::CaseInsensitive) != 0 &&
           value->compare(u"false", Qt::CaseInsensitive) != 0;
}

/// The fixed colour, or the usual one when it differs by row; invalid when nothing is painted.
QColor color_of(const definition::clause& object, QStringView attribute, const QColor& otherwise) {
    // An invalid result means transparent, unless `otherwise` is invalid itself. A text that is no
    // number counts as not given.
    const auto* value = object.find(attribute);
    if (!value)
        return otherwise;
    bool valid = false;
    const long code = attribute_text{*value}.usual.toLong(&valid);
    if (!valid)
        return otherwise;
    return code == transparent ? QColor{} : resolve(code);
}

part_kind kind_of(const QString& keyword) {
    if (keyword == u"column")
        return part_kind::column;
    if (keyword == u"compute")
        return part_kind::compute;
    if (keyword == u"bitmap")
        return part_kind::picture;
    if (keyword == u"line")
        return part_kind::line;
    if (keyword == u"rectangle" || keyword == u"roundrectangle" || keyword == u"ellipse")
        return part_kind::rectangle;
    if (keyword == u"report")
        return part_kind::report;
    // Keywords not named above, not only `text`, are treated as text.
    return part_kind::text;
}

band band_of(const QString* name) {
    if (!name)
        return band::detail;
    // Whole names are compared, so `header.1` matches none of them and belongs to the detail band,
    // as does an object without a band.
    for (const auto& [text, band] : {std::pair{u"background", band::background},
                                     {u"header", band::header},
                                     {u"summary", band::summary},
                                     {u"footer", band::footer}})
        if (name->compare(QStringView{text}, Qt::CaseInsensitive) == 0)
            return band;
    return band::detail;
}

entry_style style_of(const QString& name) {
    if (name == u"dddw")
        return entry_style::rows;
    if (name == u"ddlb")
        return entry_style::list;
    if (name == u"radiobuttons")
        return entry_style::radio_buttons;
    if (name == u"checkbox")
        return entry_style::check_box;
    return name == u"editmask" ? entry_style::mask : entry_style::edit;
}

QFont font_of(const definition& layout, const definition::clause& object, const drawing_scale& scale) {
    const auto given = [&](QStringView attribute) { return layout.find(object, attribute); };
    const auto number = [&](QStringView attribute, int otherwise) {
        const auto* value = given(attribute);
        return value ? static_cast<int>(value->toDouble()) : otherwise;
    };
    // Negative sizes are points; so are small positive ones, which would be unreadable in units.
    const int size = number(u"font.height", 0);
    // Examples: -9 gives 9 points, 12 stays 12, and 64 gives 64 * 3 / 16 = 12. A missing or zero
    // size gives the usual one.
    const int points = size == 0 ? look::text_size : size < 36 ? std::abs(size) : size * 3 / 16;
    QFont made = font(points, number(u"font.weight", 400), yes(given(u"font.italic")), yes(given(u"font.underline")));
    made.setStrikeOut(yes(given(u"font.strikethrough")));
    // Only a scale other than the default needs its own pixel size. It is at least 1, since Qt
    // refuses a pixel size of 0.
    if (scale.point != drawing_scale{}.point)
        made.setPixelSize(std::max(1, static_cast<int>(std::lround(points * scale.point))));
    // Hinting fits letters to the pixels of a screen and so changes their widths, which would
    // disturb the spacing on paper.
    if (scale.paper)
        made.setHintingPreference(QFont::PreferNoHinting);
    return made;
}

Qt::Alignment alignment_of(int code) {
    return code == 1 ? Qt::AlignRight : code == 2 ? Qt::AlignHCenter : Qt::AlignLeft;
}

// The code is the index in the table: 2 gives dots, 5 draws no line. Codes outside 0 to 5 give a
// solid line.
Qt::PenStyle pen_style_of(int code) {
    static constexpr Qt::PenStyle styles[] = {Qt::SolidLine,   Qt::DashLine,       Qt::DotLine,
                                              Qt::DashDotLine, Qt::DashDotDotLine, Qt::NoPen};
    return code >= 0 && code < 6 ? styles[code] : Qt::SolidLine;
}

}  // namespace

band_layout::band_layout(const definition& layout, const drawing_scale& scale) : definition_{layout}, scale_{scale} {
    const auto* columns = definition_.datawindow.find(u"across");
    // At least 1, also when the text is no number.
    across = columns ? std::max(1, columns->toInt()) : 1;
    paper = color_of(definition_.datawindow, u"color", Qt::white);
    read_only = yes(definition_.datawindow.find(u"readonly"));

    for (const auto& [clause, band] : {std::pair{&definition_.header, band::header},
                                       {&definition_.detail, band::detail},
                                       {&definition_.summary, band::summary},
                                       {&definition_.footer, band::footer}}) {
        // Heights stay unrounded, unlike the edges of parts, and a negative one becomes 0.
        heights[static_cast<int>(band)] = std::max(0.0, clause->number(u"height") * scale.y);
        bands[static_cast<int>(band)] = color_of(*clause, u"color", {});
    }
    parts.reserve(definition_.objects.size());
    const auto in_front = [](const band_layout::part& one) { return one.band != band::background; };
    for (const auto& object : definition_.objects) {
        auto part = measure(object);
        // A line may run from right to left, so either end can be the farther one.
        width = std::max(
            width, part.kind == part_kind::line ? std::max(part.place.left(), part.place.right()) : part.place.right());
        composite = composite || part.kind == part_kind::report;
        // Background parts go before the first part of another band but after earlier background
        // parts. Objects in the order detail A, background B, background C, footer D become B, C,
        // A, D.
        const auto front = part.band == band::background ? std::ranges::find_if(parts, in_front) : parts.end();
        parts.insert(front, std::move(part));
    }
    arrange();
}

// `part.object` points into the definition, so the clause has to outlive the part. Colours left
// invalid here are settled by `arrange`.
part band_layout::measure(const definition::clause& object) {
    part part;
    part.object = &object;
    part.kind = kind_of(object.keyword);
    part.band = band_of(object.find(u"band"));
    part.name = definition_.name_of(object);
    if (part.kind == part_kind::column || part.kind == part_kind::picture)
        part.column = object.number(u"id");

    const auto x = [&](QStringView name) { return object.number(name) * scale_.x; };
    const auto y = [&](QStringView name) { return object.number(name) * scale_.y; };
    // Edges are rounded, not sizes: objects that touch in the definition touch in the picture.
    const auto whole = [](double edge) { return std::round(edge); };
    // The ends of a line keep their order, so its width or height can be negative.
    if (part.kind == part_kind::line) {
        part.place.setCoords(whole(x(u"x1")), whole(y(u"y1")), whole(x(u"x2")), whole(y(u"y2")));
    } else {
        // At a scale of 0.25 an object at 10 that is 10 wide runs from 2.5, rounded to 3, up to 5,
        // just where a neighbour at 20 begins. Adding a rounded width of 3 would end it at 6.
        part.place.setCoords(whole(x(u"x")), whole(y(u"y")), whole(x(u"x") + x(u"width")),
                             whole(y(u"y") + y(u"height")));
    }

    const auto* color = object.find(u"color");
    part.color = color_of(object, u"color", {});
    part.recolors = by_row(color);
    const auto* background = object.find(u"background.color");
    // Mode 1 leaves the background invalid and not dependent on the row, so none is painted. A
    // missing mode counts as 2.
    if (object.number(u"background.mode", 2) != 1) {
        part.refills = by_row(background);
        part.background = color_of(object, u"background.color", {});
    }
    const auto* visible = object.find(u"visible");
    part.hides = by_row(visible);
    // When visibility depends on the row, the part counts as visible here and `hides` tells that
    // the row decides.
    part.visible = part.hides || yes(visible, true);

    // Lines and rectangles are finished here: they have no text, so font, alignment and border
    // don't matter.
    if (part.kind == part_kind::line || part.kind == part_kind::rectangle) {
        part.pen = color_of(object, u"pen.color", scale_.paper ? QColor{Qt::black} : QColor{tone::ink});
        part.pen_style = pen_style_of(object.number(u"pen.style"));
        // The lower limit keeps a pen of width 0 visible, a little finer on paper than on a
        // screen.
        part.pen_width = std::max(scale_.pixels(scale_.paper ? 0.8 : 1), object.number(u"pen.width") * scale_.y * 0.8);
        if (part.kind == part_kind::rectangle)
            part.background = color_of(object, u"brush.color", part.background);
        // Corners of half the size make the rectangle an ellipse. The two sizes of a round
        // rectangle are whole diameters and are halved likewise.
        if (object.keyword == u"ellipse")
            part.corner = part.place.size() / 2;
        if (object.keyword == u"roundrectangle")
            part.corner = {x(u"ellipsewidth") / 2, y(u"ellipseheight") / 2};
        return part;
    }

    part.font = font_of(definition_, object, scale_);
    if (const auto* alignment = object.find(u"alignment"))
        part.alignment = alignment_of(alignment->toInt());
    const double line = part.font.pixelSize() * 1.35;
    part.grows = part.kind == part_kind::report || yes(object.find(u"height.autosize"));
    // With a font of 12 pixels a line takes 16.2, so a part from 32.4 pixels up has several lines.
    // One that grows has them at any height.
    part.several_lines = part.grows || part.place.height() >= 2 * line;

    const int border = object.number(u"border", -1);
    // Border 4 gives a line below instead of a frame; other codes, and a missing border, which
    // reads as -1, give neither.
    part.framed = border == 2 || border == 5 || border == 1 || border == 6;
    part.underlined = border == 4;
    if (part.kind == part_kind::column) {
        // The part keeps its column number, but as a picture it is passed over by the steps for
        // columns in `arrange`.
        if (yes(object.find(u"bitmapname")))
            part.kind = part_kind::picture;
        part.style = style_of(edit_style(object));
        part.tabsequence = object.number(u"tabsequence");
    }
    return part;
}

void band_layout::arrange() {
    const auto not_given = [this](const part& part, QStringView attribute) {
        return !definition_.find(*part.object, attribute);
    };
    // Pointers into `parts` are good only because nothing is added or removed in this method.
    std::vector<std::pair<part*, part*>> captions;
    for (auto& caption : parts) {
        if (caption.band != band::header || caption.kind != part_kind::text || !caption.name.endsWith(u"_t"))
            continue;
        // A header text `price_t` belongs to the first detail part named `price`, whatever its
        // kind. Comparing the lengths rules out names that merely begin alike.
        const auto column = std::ranges::find_if(parts, [&](const part& one) {
            return one.band == band::detail && one.name.size() + 2 == caption.name.size() &&
                   caption.name.startsWith(one.name);
        });
        if (column != parts.end())
            captions.emplace_back(&caption, &*column);
    }
    // A list has captions above its columns, or at least no labels between them.
    const auto in_detail = [&](part_kind kind) {
        return std::ranges::any_of(parts,
                                   [&](const part& one) { return one.band == band::detail && one.kind == kind; });
    };
    // Without captions, a detail band counts as a list when it has columns, no texts, and less
    // than 200 units of height.
    const bool plain =
        in_detail(part_kind::column) && !in_detail(part_kind::text) && height(band::detail) < scale_.y * 200;
    list = across == 1 && !composite && (!captions.empty() || plain);
    // The definition can switch row marks on or off; otherwise lists have them and other layouts
    // don't.
    marks_row = yes(definition_.datawindow.find(u"rowmark"), list);

    const auto* node = definition_.datawindow.find(u"tree");
    const int tree = node ? definition_.column_number(*node) : 0;
    for (auto& part : parts) {
        // With three rows side by side, `price_2` gets index 1. A name without a number at its
        // end, or with one beyond `across`, gets index 0.
        const int side = across > 1 && part.band == band::detail ? part.name.section('_', -1).toInt() : 0;
        part.across = side > 0 && side <= across ? side - 1 : 0;
        if (!part.color.isValid())
            part.color = scale_.paper ? QColor{Qt::black} : QColor{tone::ink};
        if (part.kind != part_kind::column)
            continue;
        // A tree shows this column as its nodes, not in the rows.
        if (part.column == tree)
            part.visible = part.hides = false;
        // Amounts in a list line up at the right unless the definition sets an alignment.
        if (list && not_given(part, u"alignment") && is_amount(part))
            part.alignment = Qt::AlignRight;
        // A column that can be entered gets a frame, unless it has buttons or the definition names
        // a border.
        if (part.tabsequence > 0 && !part.has_buttons() && not_given(part, u"border"))
            part.framed = true;
    }
    // This has to follow the loop above, so that a caption takes over the alignment that its
    // column has just been given.
    for (auto [caption, column] : captions) {
        if (not_given(*caption, u"alignment"))
            caption->alignment = column->alignment;
        if (not_given(*caption, u"color") && !scale_.paper)
            caption->color = look::header_text;
        if (not_given(*caption, u"font.weight"))
            caption->font.setWeight(QFont::Bold);
    }
}

bool band_layout::is_amount(const part& part) const {
    const auto& columns = definition_.columns;
    // Column numbers start at 1, so number 1 is `columns[0]`; anything outside the list is no
    // amount.
    if (part.column < 1 || part.column > static_cast<int>(columns.size()))
        return false;
    const auto& column = columns[part.column - 1];
    // A column with `values`, whether set on the column or on the object, doesn't count as an
    // amount even if it is scaled.
    return column.kind() == column_kind::scaled && !column.attributes.find(u"values") && !part.object->find(u"values");
}

}  // namespace host
