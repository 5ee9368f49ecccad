/*
 * Shows a status bar as text, picture and line objects in the header of a DataWindow. `panels`
 * holds the contents; of_drawpanels destroys the objects and creates them again from it, while
 * of_settext changes a single text in place. The two-digit number in the object names leads a
 * click back to its panel. When the window changes size, of_resize first moves the bar and then
 * redraws the panels if needed.
 */
#include "zu_base/status_bar/uo_zub_statusbar.h"

#include <algorithm>
#include <cmath>

#include "host/datawindow/syntax.h"
#include "host/style/units.h"
#include "host/window/window.h"

using host::quoted;
using host::x_to_units;
using host::y_to_units;

namespace {

// Dark lines at the left and top with light ones at the right and bottom make a panel look sunken.
constexpr host::colour light = 1090519039, dark = 276856960;

// The blank at the end lets several commands be strung together for one modify call, as in the
// other helpers.
QString new_line(const QString& name, int x1, int y1, int x2, int y2, host::colour colour) {
    return QString{"create line(band=header name=%1 x1=%2 y1=%3 x2=%4 y2=%5 pen.style=0 pen.width=5 pen.color=%6) "}
        .arg(name)
        .arg(x1)
        .arg(y1)
        .arg(x2)
        .arg(y2)
        .arg(colour);
}

QString new_text(const QString& name, const us_statusbar_panel& panel, const QRect& box) {
    const auto& font = panel.font;
    // Panel texts are joined on instead of going through arg(), so a percent sign in them is not
    // taken for a marker. A negative font.height means points: size 9 gives -9.
    const QStringList attributes = {
        "band=header name=" + name,
        QString{"x=%1 y=%2 width=%3 height=%4"}.arg(box.x()).arg(box.y()).arg(box.width()).arg(box.height()),
        "text=" + quoted(panel.text),
        "pointer=" + quoted(panel.pointer),
        QString{"alignment=%1 border=0 color=%2 background.mode=1"}.arg(font.alignment).arg(font.textcolor),
        "font.face=" + quoted(font.facename),
        QString{"font.height=-%1 font.weight=%2 font.italic=%3 font.strikethrough=%4 font.underline=%5"}
            .arg(font.textsize)
            .arg(font.bold ? 700 : 400)
            .arg(font.italic)
            .arg(font.strikethrough)
            .arg(font.underline)};
    return "create text(" + attributes.join(' ') + ") ";
}

QString new_picture(const QString& name, const us_statusbar_panel& panel, const QRect& box) {
    return QString{"create bitmap(band=header name=%1 x=%2 y=%3 width=%4 height=%5 border=0 "}
               .arg(name)
               .arg(box.x())
               .arg(box.y())
               .arg(box.width())
               .arg(box.height()) +
           "filename=" + quoted(panel.picturename) + " pointer=" + quoted(panel.pointer) + ") ";
}

// Panel 3 becomes "03". report() turns that back into 3.
QString number(int panel) {
    return QString{"%1"}.arg(panel, 2, 10, QChar{'0'});
}

/// In an attribute a tab character would begin an expression.
QString plain(QString text) {
    return text.replace('\t', ' ');
}

void choose_missing(us_statusbar_panel& panel) {
    // A value equal to its type's default counts as not set, so a textcolor or minwidth of 0 can't
    // be kept: it becomes window_text or 19. The choice is written into the stored panel.
    const auto choose = [](auto& value, const auto& otherwise) {
        if (value == std::decay_t<decltype(value)>{})
            value = otherwise;
    };
    choose(panel.minwidth, 19);
    choose(panel.font.facename, QString{"宋体"});
    choose(panel.font.textsize, 9);
    choose(panel.font.textcolor, host::window_text);
}

}  // namespace

uo_zub_statusbar::uo_zub_statusbar(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = 2469, .height = 80, .backcolor = 80269524}.with(placed)},
      dw_panel{*this,
               {.width = width(), .height = 108, .backcolor = backcolor(), .border = false},
               {.hscrollbar = false, .vscrollbar = false}} {
    // Everything is drawn in the header band, which shows without any rows. The column abc only
    // gives the table a definition.
    dw_panel.create(
        QString{"datawindow(units=0 color=%1) header(height=%2 color=536870912) detail(height=304) "
                "table(column=(type=char(10) name=abc dbname=\"abc\"))"}
            .arg(backcolor())
            .arg(height()));
    dw_panel.clicked.extend([this](int, int, long, const host::dwobject& on) { report(clicked, on.name); });
    dw_panel.doubleclicked.extend([this](int, int, long, const host::dwobject& on) { report(doubleclicked, on.name); });
    constructor.extend([this] {
        // Must come before of_arrangeme, which keeps the x it finds.
        set_x(0);
        of_arrangeme(align);
    });
}

void uo_zub_statusbar::arrange() {
    user_object::arrange();
    dw_panel.set_width(width());
}

void uo_zub_statusbar::report(host::event<int>& event, const QString& object) {
    // Borders and grip have names beginning with "line_" and raise no event. For "pict_panels_03"
    // the last section gives 3.
    if (object.startsWith(u"text_") || object.startsWith(u"pict_"))
        event(object.section('_', -1).toInt());
}

// A bar whose parent is not a window counts as not maximized and so gets a grip.
bool uo_zub_statusbar::maximized() const {
    const auto* window = dynamic_cast<const host::window*>(&parent());
    return window && window->state() == host::window_state::maximized;
}

void uo_zub_statusbar::of_resize() {
    // 1 means that the panels have to be drawn again. A bar that isn't aligned always gets this
    // answer; an aligned one only if its place or width has changed.
    if (of_arrangeme(align) == 1)
        of_drawpanels();
}

int uo_zub_statusbar::of_arrangeme(int align) {
    if (align != 1)
        return 1;
    const auto* window = dynamic_cast<const host::window*>(&parent());
    if (!window)
        return 0;
    // In a workspace 1000 high, a bar of 80 is put at 920.
    const int top = window->workspace_height() - height(), wide = window->workspace_width();
    if (y() == top && width() == wide)
        return 0;
    place(x(), top, wide, height());
    return 1;
}

int uo_zub_statusbar::of_addpanel(const us_statusbar_panel& panel) {
    panels.push_back(panel);
    return of_drawpanels();
}

int uo_zub_statusbar::of_addpanels(const std::vector<us_statusbar_panel>& added) {
    panels.insert(panels.end(), added.begin(), added.end());
    // Draws once for the whole batch, where of_addpanel draws for each panel.
    if (!added.empty())
        of_drawpanels();
    return static_cast<int>(added.size());
}

int uo_zub_statusbar::of_settext(int panel, const QString& text) {
    if (panel < 1 || panel > static_cast<int>(panels.size()))
        return -1;
    // Stored as well as shown, because the next of_drawpanels builds the text object from here.
    // The text stays stored even if modify reports an error and -1 is returned.
    panels[panel - 1].text = text;
    return dw_panel.modify("text_panels_" + number(panel) + ".text=" + quoted(plain(text))).isEmpty() ? 1 : -1;
}

int uo_zub_statusbar::width_of(int panel, int room) const {
    // Fixed widths are given in pixels and the larger of width and minwidth counts.
    const auto fixed = [](const auto& one) { return x_to_units(std::max(static_cast<int>(one.width), one.minwidth)); };
    const auto& own = panels[panel - 1];
    // Here width is a share of the room: 0.25 of 2000 gives 500, unless minwidth asks for more.
    if (own.widthtype != 0)
        return std::max(static_cast<int>(std::lround(room * own.width)), x_to_units(own.minwidth));
    if (panel > 1)
        return fixed(own);
    // A first panel of fixed type ignores its own width and takes the rest. Beside fixed panels of
    // 300 and 200 units in a room of 2000 it gets 1500, and 0 if nothing is left.
    int rest = room;
    for (auto other = panels.begin() + 1; other != panels.end(); ++other) rest -= fixed(*other);
    return std::max(rest, 0);
}

int uo_zub_statusbar::of_drawpanels() {
    const int count = static_cast<int>(panels.size());
    if (count == 0)
        return 0;
    // Has to run before the widths and fonts are read below.
    std::ranges::for_each(panels, choose_missing);
    const bool grip = !maximized();
    of_drawresizeindicator(grip);
    const int room = width() + x_to_units(3) - 20, bottom = height() - y_to_units(3);
    const int picture_width = x_to_units(16), picture_height = y_to_units(16);
    QString old, made;
    int left = 0;
    for (int i = 1; i <= count; ++i) {
        const auto& panel = panels[i - 1];
        // The last panel reaches to the end of the bar, whatever its own width says.
        const int right = i == count ? room : left + width_of(i, room);
        // The last panel leaves the corner to the grip.
        const bool cut = grip && i == count;
        const auto id = number(i), edge = "line_panels_" + id;
        for (const auto& name :
             {"text_panels_" + id, "pict_panels_" + id, edge + "_b", edge + "_l", edge + "_r", edge + "_t"})
            old += "destroy " + name + ' ';
        // In pixels, the text starts 3 after the left edge. With a picture, which takes 1 to 17,
        // it starts at 3 + 16 + 2 = 21.
        int text_left = left + x_to_units(3);
        if (!panel.picturename.trimmed().isEmpty()) {
            made += new_picture("pict_panels_" + id, panel,
                                {left + x_to_units(1), (bottom - picture_height) / 2, picture_width, picture_height});
            text_left += picture_width + x_to_units(2);
        }
        made += new_text("text_panels_" + id, panel,
                         {text_left, bottom / 2 - 24, right - text_left - x_to_units(cut ? 12 : 3), 56});
        made +=
            new_line(edge + "_b", left, bottom, cut ? right - x_to_units(12) : right + x_to_units(1), bottom, light);
        made += new_line(edge + "_l", left, 0, left, bottom, dark);
        made += new_line(edge + "_r", right, 0, right, cut ? bottom - y_to_units(12) : bottom, light);
        made += new_line(edge + "_t", left, 0, right, 0, dark);
        // Leaves a gap of 3 pixels before the next panel.
        left = right + x_to_units(3);
    }
    // The old objects go first because the new ones use the same names.
    dw_panel.modify(old);
    // Cleaning the finished commands covers texts, picture names and pointers in one go.
    dw_panel.modify(plain(made));
    return count;
}

int uo_zub_statusbar::of_drawresizeindicator(int mode) {
    const int right = width() - x_to_units(1), bottom = height() - y_to_units(4);
    QString old, made;
    // Three grooves, each a light line and two dark ones, with a gap between them.
    for (int i = 1; i < 12; ++i) {
        if (i % 4 == 0)
            continue;
        const auto name = "line_rb_" + number(i);
        old += "destroy " + name + ' ';
        made += new_line(name, width() - x_to_units(13) + x_to_units(i - 1), bottom, right, y_to_units(4 + i - 1),
                         i % 4 == 1 ? light : dark);
    }
    const auto error = dw_panel.modify(old);
    // With mode 0 the outcome of the removal counts. Otherwise its error is passed over, as at the
    // first drawing there are no lines to destroy, and only the creation decides.
    return (mode == 0 ? error : dw_panel.modify(made)).isEmpty() ? 1 : 0;
}
