/*
 * Shows a small window with the text of the tip below the mouse, or of a tip that a script tracks.
 * The window is also the event filter of the controls: moves reach move_on, which starts a wait,
 * after which rest looks up the tip and present sizes, places and shows it. A second timer hides
 * the tip again, and whether it runs tells a mouse tip from a tracked one. Before create has made
 * the window, setters do nothing and add returns -1. Tips refer to their controls by QPointer, so
 * those of destroyed controls turn empty and are cleared by a later add.
 */
#include "host/window/tool_tip.h"

#include <QApplication>
#include <QBitmap>
#include <QMouseEvent>
#include <QPainter>
#include <QPainterPath>
#include <QScreen>
#include <QTimer>
#include <map>
#include <optional>
#include <ranges>

#include "host/style/font.h"
#include "host/style/style.h"
#include "host/style/units.h"
#include "host/window/control.h"

namespace host {
namespace {

constexpr int tail = 9, radius = 6, margin = 9;

}  // namespace

struct tool_tip::tip {
    QPointer<QWidget> target;
    QString text;
    // Bits of tool_tip::manner, tested one by one.
    unsigned manner;
    std::optional<QRect> area;  ///< of the control; else all of it

    // In pixels of the screen, and only while the target exists. For a control at 300, 200, an
    // area at 10, 5 of 40 by 20 gives 310, 205 with the same size.
    QRect place() const {
        const QRect box = area.value_or(target->rect());
        return {target->mapToGlobal(box.topLeft()), box.size()};
    }
};

/// The window of the tips, which also watches the mouse on the controls that have some.
struct tool_tip::window : QWidget {
    // The window takes neither mouse nor activation. Otherwise showing it could send the control a
    // Leave or WindowDeactivate, and the filter would hide the tip at once.
    explicit window(shape shape)
        : QWidget{nullptr,
                  Qt::ToolTip | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::WindowTransparentForInput},
          form{shape} {
        setAttribute(Qt::WA_ShowWithoutActivating);
        wait.setSingleShot(true);
        wait.setInterval(450);
        end.setSingleShot(true);
        end.setInterval(8000);
        QObject::connect(&wait, &QTimer::timeout, this, [this] { rest(); });
        QObject::connect(&end, &QTimer::timeout, this, &QWidget::hide);
    }

    bool eventFilter(QObject* watched, QEvent* event) override;
    void leave() {
        wait.stop();
        // A tip that a script shows stays, since `end` doesn't run then.
        if (end.isActive())
            hide();
    }
    void move_on(QWidget* widget) {
        // Set first, since found() looks only at tips of this widget.
        under = widget;
        if (end.isActive() && found() != shown)
            hide();
        // Each move starts the wait anew, so a tip appears only after 450 milliseconds of rest.
        // While a window is up, tracked ones included, no wait begins.
        if (!isVisible())
            wait.start();
    }
    /// The tip below the mouse: of those that lie there, the last one that was added.
    const tip* found() const;
    void rest();
    void present(const tip& tip, QPoint at);
    QRect text_box(const QString& text) const;
    /// The window without the tail of a balloon.
    QRect body() const {
        if (form == shape::box)
            return rect();
        return above ? rect().adjusted(0, 0, 0, -tail) : rect().adjusted(0, tail, 0, 0);
    }
    QPainterPath outline() const;
    void paintEvent(QPaintEvent*) override;

    shape form;
    symbol sign = symbol::none;
    QString title, text;
    // In pixels; 0 stands for the default of 400.
    int widest = 0;
    QColor paper{0xff, 0xff, 0xe7}, ink{Qt::black};
    std::map<int, tip> tips;
    // Points into tips, where std::map keeps an element in place until it is erased. It keeps its
    // value after the window is hidden, so it counts only together with isVisible() or a running
    // `end`.
    const tip* shown = nullptr;  ///< while there is one
    QPointer<QWidget> under;
    QTimer wait, end;
    QPoint position;
    // Where the tail points, from the left edge of the window.
    int tail_at = 0;
    // The window stands above its control, so the tail hangs from its bottom edge.
    bool above = false;
};

bool tool_tip::window::eventFilter(QObject* watched, QEvent* event) {
    switch (event->type()) {
        case QEvent::Enter:
            move_on(static_cast<QWidget*>(watched));
            break;
        case QEvent::MouseMove:
            // A control that has captured the mouse also gets moves outside itself.
            if (auto* widget = static_cast<QWidget*>(watched);
                widget->rect().contains(static_cast<QMouseEvent*>(event)->position().toPoint()))
                move_on(widget);
            else
                leave();
            break;
        case QEvent::Hide:
            // Needed for tracked tips, which leave() doesn't hide: they must go when their control
            // does.
            for (const auto& [number, tip] : tips)
                if (&tip == shown && tip.target == watched)
                    hide();
            [[fallthrough]];
        case QEvent::Leave:
        case QEvent::MouseButtonPress:
        case QEvent::KeyPress:
        case QEvent::WindowDeactivate:
            leave();
            break;
        default:
            break;
    }
    // The filter only watches; the control still gets the event.
    return false;
}

const tool_tip::tip* tool_tip::window::found() const {
    // The position is asked for anew, since the timer calls this without an event.
    const auto at = QCursor::pos();
    if (!under || !under->isVisible() || !under->rect().contains(under->mapFromGlobal(at)))
        return nullptr;
    for (const auto& [number, tip] : tips | std::views::reverse)
        if (tip.target == under && !(tip.manner & tracked) && tip.place().contains(at))
            return &tip;
    return nullptr;
}

void tool_tip::window::rest() {
    // The mouse may have left during the wait, or a script may have shown a tip, so both are
    // checked again.
    if (const auto* tip = found(); tip && !isVisible())
        present(*tip, {});
}

QRect tool_tip::window::text_box(const QString& of) const {
    auto box = fontMetrics().boundingRect(QRect{0, 0, widest > 0 ? widest : 400, 1000},
                                          Qt::AlignLeft | Qt::TextWrapAnywhere, of);
    // Counts the lines and gives each 1.35 times the font size. With a font of 12 pixels, a font
    // height of 16 and a box of 32, that is 2 lines and ceil(2 * 12 * 1.35) = 33 pixels. The font
    // needs a size in pixels, as pixelSize() is -1 for one set in points.
    const int lines =
        std::max(1, static_cast<int>(std::lround(static_cast<double>(box.height()) / fontMetrics().height())));
    box.setHeight(static_cast<int>(std::ceil(lines * font().pixelSize() * 1.35)));
    return box;
}

void tool_tip::window::present(const tip& tip, QPoint at) {
    shown = &tip;
    text = tip.text;
    const auto body = text_box(text);
    // The 12 pixels are the 6 above and 6 below the text in paintEvent. These sums and the ones
    // for the title must change together with the painting.
    int width = body.width() + 2 * margin + 2, height = body.height() + 12;
    if (!title.isEmpty()) {
        width = std::max(width, fontMetrics().horizontalAdvance(title) + 2 * margin + 26);
        height += font().pixelSize() + 8;
    }
    const bool balloon = form == shape::balloon;
    if (balloon)
        height += tail;
    const QRect target = tip.place();
    // There is no screen at the centre of a control that lies outside all of them; the primary one
    // serves then.
    const auto* screen = QGuiApplication::screenAt(target.center());
    const auto room = (screen ? screen : QGuiApplication::primaryScreen())->availableGeometry();
    // Goes above only when there is no room below: a target ending at 1000 and a height of 60 pass
    // a screen that ends at 1040.
    above = target.bottom() + height > room.bottom();
    const bool centred = tip.manner & tool_tip::centred;
    // Points 24 pixels into the control, or at its middle when it is narrower than 48.
    const int pointed = target.left() + (centred ? target.width() / 2 : std::min(24, target.width() / 2));
    // A null point asks for the place beside the control. The position 0, 0 is null, too, so a
    // tracked tip without a set position also lands there.
    if (at.isNull())
        at = {pointed - (centred   ? width / 2
                         : balloon ? 16
                                   : 0),
              above ? target.top() - height - 1 : target.bottom() + 2};
    // The inner max keeps the bounds in order, as std::clamp requires; a window wider than the
    // screen starts at its left edge.
    at.setX(std::clamp(at.x(), room.left(), std::max(room.left(), room.right() - width)));
    // Follows the control when the screen edge has moved the window: 50 pixels to the left turn 16
    // into 66. The bounds keep the tail off the rounded corners.
    tail_at = std::clamp(pointed - at.x(), radius + tail, width - radius - tail);
    // Comes before the mask, since size() and outline() depend on the new geometry.
    setGeometry(QRect{at, QSize{width, height}});
    // A mask, since a translucent window is black around the balloon where no compositor runs.
    QBitmap covered{size()};
    covered.fill(Qt::color0);
    QPainter cutter{&covered};
    cutter.setPen(Qt::color1);
    cutter.setBrush(Qt::color1);
    cutter.drawPath(outline());
    // The bitmap can serve as a mask only after painting on it has ended.
    cutter.end();
    setMask(covered);
    setVisible(!text.isEmpty());
    raise();
    update();
    // Runs for tracked tips as well, until track stops it again.
    end.start();
}

QPainterPath tool_tip::window::outline() const {
    // Half a pixel inwards, so that the one-pixel line falls on whole pixels.
    const auto body = QRectF{this->body()}.adjusted(0.5, 0.5, -0.5, -0.5);
    QPainterPath path;
    if (form == shape::box) {
        path.addRoundedRect(body, 2, 2);
        return path;
    }
    path.addRoundedRect(body, radius, radius);
    const double foot = above ? body.bottom() : body.top(), tip = above ? foot + tail : foot - tail;
    QPainterPath point;
    point.addPolygon(
        QPolygonF{{QPointF{tail_at - 1.0, foot}, QPointF{tail_at + 0.0, tip}, QPointF{tail_at + 9.0, foot}}});
    point.closeSubpath();
    // United into one path, so no line separates the tail from the body.
    return path.united(point);
}

void tool_tip::window::paintEvent(QPaintEvent*) {
    QPainter painter{this};
    painter.fillRect(rect(), paper);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QColor{0xb9c0ca});
    painter.setBrush(paper);
    painter.drawPath(outline());

    auto room = body().adjusted(margin, 6, -margin, -6);
    painter.setPen(ink);
    if (!title.isEmpty()) {
        auto line = room;
        line.setHeight(font().pixelSize() + 4);
        if (sign != symbol::none) {
            // In the order of symbol, whose value is the index; the first entry only fills the
            // place of none.
            static constexpr host::sign signs[] = {sign::information, sign::information, sign::warning, sign::error};
            const QRect disc{line.left(), line.top(), line.height() - 1, line.height() - 1};
            draw_sign(painter, disc, signs[static_cast<int>(sign)]);
            line.setLeft(disc.right() + 6);
        }
        auto bold = font();
        bold.setBold(true);
        painter.setFont(bold);
        draw_text(painter, line, title, Qt::AlignLeft | Qt::AlignVCenter, false);
        painter.setFont(font());
        room.setTop(room.top() + font().pixelSize() + 8);
    }
    draw_text(painter, room.adjusted(0, 0, 2, 0), text, Qt::AlignLeft | Qt::AlignTop);
}

tool_tip::tool_tip() = default;
// Defined here, where window is complete, as the unique_ptr needs for deleting it.
tool_tip::~tool_tip() = default;

void tool_tip::create(shape shape) {
    if (!window_)
        window_ = std::make_unique<window>(shape);
}

bool tool_tip::created() const {
    return window_ != nullptr;
}

void tool_tip::set_title(symbol symbol, const QString& text) {
    if (!window_)
        return;
    window_->sign = symbol;
    window_->title = text;
}

void tool_tip::set_maximum_width(int units) {
    if (window_)
        window_->widest = x_to_pixels(units);
}

void tool_tip::set_backcolor(colour code) {
    if (window_)
        window_->paper = resolve(code);
}

void tool_tip::set_textcolor(colour code) {
    if (window_)
        window_->ink = resolve(code);
}

void tool_tip::set_font(const QFont& font) {
    if (window_)
        window_->setFont(font);
}

QFont tool_tip::font() const {
    return window_ ? window_->font() : QFont{};
}

int tool_tip::add(control& target, const QString& text, unsigned manner) {
    const int number = next_++;
    if (!window_)
        return -1;
    std::erase_if(window_->tips, [](const auto& tip) { return !tip.second.target; });
    window_->tips[number] = {target.widget(), text, manner, {}};
    // Qt keeps a filter once per object, so several tips on one control don't double the events.
    target.widget()->installEventFilter(window_.get());
    return number;
}

void tool_tip::remove(control& target, int number) {
    if (find(target, number)) {
        window_->tips.erase(number);
        // Hides the window in any case, so that none is left up with `shown` pointing to the
        // erased tip.
        window_->hide();
    }
}

void tool_tip::set_text(control& target, int number, const QString& text) {
    auto* tip = find(target, number);
    if (!tip)
        return;
    tip->text = text;
    // A visible tip is laid out again for the new text. One from the mouse gets its full time
    // anew, while a tracked one goes through track to keep its position and stay.
    const bool seen = window_->isVisible() && window_->shown == tip;
    if (seen && window_->end.isActive())
        window_->present(*tip, {});
    else if (seen)
        track(target, number, true);
}

void tool_tip::set_rectangle(control& target, int number, const QRect& rectangle) {
    if (auto* tip = find(target, number))
        tip->area = rectangle;
}

void tool_tip::track(control& target, int number, bool on) {
    const auto* tip = find(target, number);
    if (!tip)
        return;
    if (!on)
        return window_->hide();
    window_->present(*tip, window_->position);
    // Must follow present, which starts the timer. A stopped timer is what lets the tip stay when
    // the mouse leaves.
    window_->end.stop();
}

void tool_tip::set_position(int x, int y) {
    if (!window_)
        return;
    window_->position = {x, y};
    // Moves the window as it is, without fitting it to the screen again.
    if (window_->isVisible())
        window_->move(x, y);
}

void tool_tip::relay(control& target) {
    if (window_)
        window_->move_on(target.widget());
}

QString tool_tip::shown_text() const {
    return window_ && window_->isVisible() ? window_->text : "";
}

tool_tip::tip* tool_tip::find(const control& target, int number) {
    if (!window_)
        return nullptr;
    const auto found = window_->tips.find(number);
    // The number must belong to this very control. A result other than nullptr also tells callers
    // that window_ exists.
    return found != window_->tips.end() && found->second.target == target.widget() ? &found->second : nullptr;
}

}  // namespace host
