/*
 * Lets a menu_painter size and paint the items of a QMenu, while Qt keeps running the menu. For
 * the layout Qt fills a style option for an action and then asks the style for its size; the first
 * step notes the action, the second passes its menu_item to the painter. Painting goes to a
 * picture that lasts as long as the menu is shown, so that later only items whose selection
 * changed are drawn again.
 */
#include "host/menu/drawn_menu.h"

#include <QApplication>
#include <QMenu>
#include <QPainter>
#include <QProxyStyle>
#include <QStyleOptionMenuItem>

#include "host/drawing/canvas.h"
#include "host/menu/menu.h"
#include "host/style/style.h"

namespace host {
namespace {

// Works only for actions whose data fill has set: the pointer must be stored as void*, or
// value<void*>() doesn't find it.
const menu_item& item_of(const QAction& action) {
    return *static_cast<const menu_item*>(action.data().value<void*>());
}

/// Qt handles the mouse, keys and submenus; the painter measures and draws the items.
class drawn_menu : public QMenu {
public:
    drawn_menu(menu_painter& painter, QWidget* parent) : QMenu{parent}, painter_{painter}, sizes_{*this} {
        setStyle(&sizes_);
    }

protected:
    void initStyleOption(QStyleOptionMenuItem* option, const QAction* action) const override {
        QMenu::initStyleOption(option, action);
        // sizeFromContents gets no action, so it is noted here for the call that follows. The
        // method is const, hence the mutable field.
        measured_ = action;
    }
    void showEvent(QShowEvent* event) override {
        // A null picture makes the next paintEvent draw all items.
        picture_ = {};
        QMenu::showEvent(event);
    }
    void paintEvent(QPaintEvent* event) override;

private:
    /// Draws an item as Qt does.
    void draw_plain(QPainter& painter, const QAction& action, const QRect& box) const;

    static constexpr int border = 1, arrow_room = 15;

    struct sizes : QProxyStyle {
        explicit sizes(const drawn_menu& menu) : menu{menu} {}
        QSize sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& size,
                               const QWidget* widget) const override {
            if (type != CT_MenuItem || !menu.measured_)
                return QProxyStyle::sizeFromContents(type, option, size, widget);
            // Starts out invalid, so Qt measures the item if nothing is assigned.
            QSize wanted;
            dispatch([&] { wanted = menu.painter_.measure(item_of(*menu.measured_)); });
            if (!wanted.isValid())
                return QProxyStyle::sizeFromContents(type, option, size, widget);
            // 0 is a valid width for QSize and becomes 1 here. With a submenu, a measured width of
            // 80 becomes 95.
            wanted = wanted.expandedTo({1, 0});
            if (menu.measured_->menu())
                wanted.rwidth() += arrow_room;
            return wanted;
        }
        int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override {
            switch (metric) {
                // With a panel of 1 and no margins the first item lies at (1, 1). paintEvent takes
                // off the same border, which gives it the top 0 that drawn_item promises.
                case PM_MenuPanelWidth:
                    return border;
                case PM_MenuHMargin:
                case PM_MenuVMargin:
                    return 0;
                default:
                    return QProxyStyle::pixelMetric(metric, option, widget);
            }
        }
        const drawn_menu& menu;
    };

    menu_painter& painter_;
    mutable const QAction* measured_ = nullptr;
    sizes sizes_;
    QPixmap picture_;  ///< what has been drawn so far, without the border
    const QAction* selected_ = nullptr;
};

void drawn_menu::draw_plain(QPainter& painter, const QAction& action, const QRect& box) const {
    QStyleOptionMenuItem option;
    initStyleOption(&option, &action);
    option.rect = box;
    // The picture still holds the item's former state, which has to be covered first.
    painter.fillRect(box, palette().window());
    style()->drawControl(QStyle::CE_MenuItem, &option, &painter, this);
}

void drawn_menu::paintEvent(QPaintEvent*) {
    const auto inside = rect().adjusted(border, border, -border, -border);
    const bool fresh = picture_.isNull();
    if (fresh) {
        // Sized in device pixels: 100 x 200 at a ratio of 2 takes 200 x 400. The ratio set below
        // keeps the drawing in logical coordinates.
        picture_ = QPixmap{inside.size() * devicePixelRatio()};
        picture_.setDevicePixelRatio(devicePixelRatio());
        picture_.fill(palette().color(QPalette::Window));
    }
    // From here on, before is the item that was selected at the last painting, and selected_ the
    // one that is now. If they are equal and the picture isn't fresh, it is only copied to the
    // screen.
    const auto* before = std::exchange(selected_, activeAction());
    // The painter on the picture has to end with this function, before the picture itself is drawn
    // on the widget.
    dispatch([&] {
        QPainter painter{&picture_};
        painter.setFont(font());
        canvas on{painter, QRect{QPoint{}, inside.size()}};
        const auto draw = [&](const QAction* action, int state) {
            const auto box = actionGeometry(const_cast<QAction*>(action)).translated(-border, -border);
            if (!painter_.measure(item_of(*action)).isValid())
                return draw_plain(painter, *action, box);
            painter.setPen(QColor{tone::ink});
            // Set for each item, as the one before may have left another pen. The arrow then takes
            // the colour that the pen has after the item's draw.
            painter_.draw(on, {item_of(*action), box, state});
            if (action->menu())
                draw_arrow(painter, {box.right() - arrow_room, box.top(), 12, box.height()}, painter.pen().color(),
                           -90);
        };
        // The item that lost the selection goes back to state 0 before the new one is drawn, so
        // what the new one paints outside its box stays on top.
        for (const auto* action : actions())
            if (fresh || (action == before && before != selected_))
                draw(action, 0);
        if (selected_ && (fresh || before != selected_))
            draw(selected_, 1);
    });
    QPainter shown{this};
    draw_edge(shown, rect(), QColor{tone::edge_hover}, 0);
    shown.drawPixmap(inside.topLeft(), picture_);
}

}  // namespace

QMenu* make_menu(menu_painter* painter, QWidget* parent) {
    // The menu keeps a reference to the painter, which therefore has to outlive it.
    return painter ? new drawn_menu{*painter, parent} : new QMenu{parent};
}

}  // namespace host
