/*
 * Keeps a bar of texts at the bottom of its parent and draws it. The inner widget holds the state,
 * namely edges, texts and the simple text, and the control's methods change it and ask for an
 * update. The widget also filters the events of the parent's surface, so that each resize docks
 * the bar again. Painting and part_rectangle() both get their places from part(), so they agree.
 */
#include "host/window/status_bar.h"

#include <QEvent>
#include <QPainter>
#include <QTextDocument>

#include "host/style/font.h"
#include "host/style/style.h"
#include "host/style/units.h"
#include "host/window/container.h"

namespace host {

class status_bar::bar : public QWidget {
public:
    static constexpr int before = 8, behind = 6;  ///< pixels beside the text of a part
    status_bar* owner = nullptr;
    // Edges and texts have the same length and at least one entry; part() uses one index for both.
    std::vector<int> edges{-1};
    std::vector<QString> texts{""};
    QString simple_text = "";
    bool simple = false;
    int lowest = 0;

    /// A part with a long text is wider than it was set, as far as the last one has room to spare.
    QRect part(int index) const {
        const int last = static_cast<int>(edges.size()) - 1;
        if (index < 0 || index > last)
            return {};
        // The edge before the first part is 0, and a negative edge means the end of the bar.
        const auto edge = [&](int of) { return of < 0 ? 0 : edges[of] < 0 ? width() : edges[of]; };
        // Pixels that a text with its margins needs beyond the set width; negative when there is
        // room left.
        const auto lacks = [&](int of) {
            return fontMetrics().horizontalAdvance(texts[of]) + before + behind - (edge(of) - edge(of - 1));
        };
        // In a bar 300 wide with edges 100, 200 and -1, let the texts with margins need 130, 120
        // and 60. The last part can spare 40: the first takes the 30 it lacks, the second the
        // remaining 10. They end at 130 and 240, and the last keeps exactly its 60.
        int spare = std::max(0, -lacks(last)), left = 0, right = 0;
        for (int i = 0; i <= index; ++i) {
            const int more = i < last ? std::clamp(lacks(i), 0, spare) : 0;
            spare -= more;
            left = std::exchange(right, i < last ? right + edge(i) - edge(i - 1) + more : edge(last));
        }
        // Edges that do not ascend would give a negative width, which becomes 0.
        return {left, 0, std::max(0, right - left), height()};
    }
    int wanted_height() const { return std::max(lowest, fontInfo().pixelSize() + 12); }

protected:
    bool eventFilter(QObject*, QEvent* event) override {
        // The event comes from the parent's surface, not from the bar, and goes on to its
        // receiver.
        if (event->type() == QEvent::Resize)
            owner->arrange();
        return false;
    }
    void paintEvent(QPaintEvent*) override;
};

void status_bar::bar::paintEvent(QPaintEvent*) {
    QPainter painter{this};
    painter.fillRect(rect(), QColor{tone::face});
    painter.fillRect(0, 0, width(), border, QColor{tone::edge});
    painter.setFont(font());
    QStringList cut;
    // Gathers the texts that did not fit and renews the tool tip each time, so after the last part
    // it lists them all, one on each line.
    const auto write = [&](const QRect& place, const QString& text) {
        painter.setPen(QColor{0x46, 0x52, 0x63});
        if (!draw_text(painter, place.adjusted(before, 1, -behind, 0), text, Qt::AlignLeft | Qt::AlignVCenter, false))
            cut += text;
        setToolTip(cut.isEmpty() ? QString{} : Qt::convertFromPlainText(cut.join('\n')));
    };
    if (simple)
        return write(rect(), simple_text);
    for (int i = 0; i < static_cast<int>(texts.size()); ++i) {
        const auto place = part(i);
        write(place, texts[static_cast<std::size_t>(i)]);
        // The separator takes the last pixel column of its part. A part that reaches the end of
        // the bar needs none.
        if (place.right() < width() - 1)
            painter.fillRect(place.right() + 1 - separator, 6, separator, height() - 12, QColor{tone::edge});
    }
}

status_bar::status_bar(container& parent, const design& placed)
    : control{parent, control_type::status_bar, new bar, placed} {
    auto& bar = shown();
    // Has to be set before the filter is installed, since the filter calls the owner.
    bar.owner = this;
    bar.texts[0] = control::text();
    parent.surface()->installEventFilter(&bar);
    status_bar::arrange();
}

status_bar::bar& status_bar::shown() const {
    return static_cast<bar&>(*widget());
}

void status_bar::arrange() {
    const auto* under = widget()->parentWidget();
    const int height = shown().wanted_height();
    // The place is recorded in units, but the widget is set from pixels, so that converting back
    // cannot leave a gap at the bottom.
    keep_place(0, y_to_units(under->height() - height), x_to_units(under->width()), y_to_units(height));
    widget()->setGeometry(0, under->height() - height, under->width(), height);
}

bool status_bar::set_parts(const std::vector<int>& edges) {
    // The highest part is thus 254, which leaves 255 free as the number of the simple text.
    if (edges.empty() || edges.size() > 255)
        return false;
    shown().edges = edges;
    // Parts that remain keep their texts, new ones start empty, and the texts of dropped ones are
    // lost.
    shown().texts.resize(edges.size(), "");
    widget()->update();
    return true;
}

const std::vector<int>& status_bar::parts() const {
    return shown().edges;
}

bool status_bar::set_part_text(int part, const QString& text) {
    auto& bar = shown();
    // Is stored even while the parts are shown, and appears once set_simple() turns it on.
    if (part == 255)
        bar.simple_text = text;
    else if (part < 0 || part >= static_cast<int>(bar.texts.size()))
        return false;
    else
        bar.texts[static_cast<std::size_t>(part)] = text;
    bar.update();
    return true;
}

QString status_bar::part_text(int part) const {
    const auto& bar = shown();
    if (part == 255)
        return bar.simple_text;
    return part >= 0 && part < static_cast<int>(bar.texts.size()) ? bar.texts[static_cast<std::size_t>(part)] : "";
}

QRect status_bar::part_rectangle(int part) const {
    return shown().part(part);
}

void status_bar::set_simple(bool on) {
    // The texts of the parts stay and return when this is turned off.
    shown().simple = on;
    widget()->update();
}

void status_bar::set_minimum_height(int pixels) {
    shown().lowest = pixels;
    // Docks again at once, because the upper edge moves with the height. A minimum below what the
    // font needs has no effect.
    arrange();
}

}  // namespace host
