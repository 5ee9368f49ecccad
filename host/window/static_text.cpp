/*
 * Shows texts, and links that open an address. Both draw themselves on a plain_widget: paint()
 * fills the paper, draws the edge and then the text, and sets a tool tip according to whether the
 * text fitted. The constructor ties the widget's mouse functions to the events of the control, and
 * the link replaces the one for clicks.
 */
#include <QPainter>
#include <QTextDocument>

#include "host/style/font.h"
#include "host/style/style.h"
#include "host/system/process.h"
#include "host/window/controls.h"
#include "host/window/plain_widget.h"

namespace host {

static_text::static_text(container& parent, const design& placed)
    : static_text{parent, control_type::static_text, placed} {}

static_text::static_text(container& parent, control_type type, const design& placed)
    : control{parent, type, new plain_widget, design{.backcolor = transparent}.with(placed)},
      alignment_{placed.alignment.value_or(align::left)},
      bordercolor_{placed.bordercolor} {
    auto& area = static_cast<plain_widget&>(*widget());
    area.paint = [this](QPainter& painter) { paint(painter); };
    area.pressed = [this] {
        // A text takes the focus only if a script waits for that event; otherwise a click leaves
        // the focus where it is.
        if (getfocus.scripted())
            set_focus();
    };
    area.clicked = [this] { clicked(); };
    area.doubleclicked = [this] { doubleclicked(); };
}

void static_text::restyle() {
    control::restyle();
    widget()->update();
}

void static_text::retext() {
    widget()->update();
}

void static_text::paint(QPainter& painter) const {
    const auto box = widget()->rect();
    const auto paper = resolve(backcolor());
    const bool edged = borderstyle() != border_style::none;
    // With an edge, the outermost pixels are left out of the filling.
    if (paper.alpha() > 0)
        painter.fillRect(edged ? box.adjusted(1, 1, -1, -1) : box, paper);
    if (edged)
        draw_edge(painter, box,
                  bordercolor_                             ? resolve(*bordercolor_)
                  : borderstyle() == border_style::lowered ? QColor{tone::accent}
                                                           : QColor{tone::edge},
                  2);
    painter.setPen(resolve(textcolor()));
    painter.setFont(widget()->font());
    const auto side = alignment_ == align::center  ? Qt::AlignHCenter
                      : alignment_ == align::right ? Qt::AlignRight
                                                   : Qt::AlignLeft;
    // One line stands in the middle of its box, more begin at the top.
    const bool one_line = box.height() < 2.7 * widget()->font().pixelSize();
    // With a font of 12 pixels the limit is 32.4, so a box 32 high centres its text and one 33
    // high starts at the top. An edge costs the text 6 pixels at either side.
    const bool whole = draw_text(painter, edged ? box.adjusted(6, 1, -6, -1) : box, text(),
                                 side | (one_line ? Qt::AlignVCenter : Qt::AlignTop));
    // Set with each painting, so the tip follows the text and the size. The conversion escapes
    // characters such as "<", which a tool tip might take for markup, and lets long texts wrap.
    widget()->setToolTip(whole ? QString{} : Qt::convertFromPlainText(text(), Qt::WhiteSpaceNormal));
}

static_hyperlink::static_hyperlink(container& parent, const design& placed, const QString& url)
    : static_text{parent, control_type::static_hyperlink,
                  design{.underline = true, .textcolor = 134217856, .pointer = "HyperLink!"}.with(placed)},
      url_{url} {
    // Takes the place of the function from static_text, so it has to raise the event itself. The
    // script runs first and may close the control or change the address, which is why both are
    // checked afterwards.
    static_cast<plain_widget&>(*widget()).clicked = [this] {
        clicked();
        if (alive() && !url_.isEmpty())
            open_address(url_);
    };
}

}  // namespace host
