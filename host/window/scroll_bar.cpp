/*
 * Wraps a QScrollBar so that steps and pages only raise events, while dragging really moves the
 * thumb. It all hangs on the signal actionTriggered, which Qt sends after it has set the slider
 * position but before it takes that over as the value.
 */
#include "host/window/scroll_bar.h"

#include <QKeyEvent>
#include <QScrollBar>

#include "host/style/style.h"

namespace host {
namespace {

/// A horizontal bar whose left arrow key goes left: QScrollBar does it the other way round.
class horizontal_bar : public QScrollBar {
public:
    horizontal_bar() : QScrollBar{Qt::Horizontal} {}

protected:
    // Goes through triggerAction, so the keys raise the same events as a click on the arrows.
    void keyPressEvent(QKeyEvent* event) override {
        if (event->key() == Qt::Key_Left)
            triggerAction(SliderSingleStepSub);
        else if (event->key() == Qt::Key_Right)
            triggerAction(SliderSingleStepAdd);
        else
            QScrollBar::keyPressEvent(event);
    }
};

}  // namespace

h_scroll_bar::h_scroll_bar(container& parent, const design& placed, int highest)
    : control{parent, control_type::h_scroll_bar, new horizontal_bar, placed} {
    auto& bar = shown();
    bar.setProperty(arrows_at_ends, true);
    bar.setRange(0, highest);
    QObject::connect(&bar, &QScrollBar::actionTriggered, &bar, [this](int action) {
        auto& bar = shown();
        event<>* raised = nullptr;
        switch (action) {
            case QAbstractSlider::SliderSingleStepSub:
                raised = &lineleft;
                break;
            case QAbstractSlider::SliderSingleStepAdd:
                raised = &lineright;
                break;
            case QAbstractSlider::SliderPageStepSub:
                raised = &pageleft;
                break;
            case QAbstractSlider::SliderPageStepAdd:
                raised = &pageright;
                break;
            default:
                // Takes the new position over at once, so that position() already tells it when
                // the event runs. Jumps to either end come here as well.
                bar.setValue(bar.sliderPosition());
                dispatch([this] { moved(position()); });
                return;
        }
        // Undoes the step before Qt makes it the value; without this the thumb would move by
        // itself, and again when the script sets it.
        bar.setSliderPosition(bar.value());
        dispatch([&] { (*raised)(); });
    });
}

int h_scroll_bar::position() const {
    return shown().value();
}

void h_scroll_bar::set_position(int position) {
    shown().setValue(position);
}

// The cast relies on the constructor, which hands a horizontal_bar to the base.
QScrollBar& h_scroll_bar::shown() const {
    return static_cast<QScrollBar&>(*widget());
}

}  // namespace host
