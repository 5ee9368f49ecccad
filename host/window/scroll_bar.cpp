#include "host/window/scroll_bar.h"

#include <QKeyEvent>
#include <QScrollBar>

#include "host/style/style.h"

namespace host {
namespace {

/// The toolkit exchanges the arrow keys of a lying bar.
class lying_bar : public QScrollBar {
public:
    lying_bar() : QScrollBar{Qt::Horizontal} {}

protected:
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
    : control{parent, control_type::h_scroll_bar, new lying_bar, placed} {
    auto& bar = shown();
    bar.setProperty(arrows_at_ends, true);
    bar.setRange(0, highest);
    QObject::connect(&bar, &QScrollBar::actionTriggered, &bar, [this](int action) {
        auto& bar = shown();
        event<>* told = nullptr;
        switch (action) {
            case QAbstractSlider::SliderSingleStepSub:
                told = &lineleft;
                break;
            case QAbstractSlider::SliderSingleStepAdd:
                told = &lineright;
                break;
            case QAbstractSlider::SliderPageStepSub:
                told = &pageleft;
                break;
            case QAbstractSlider::SliderPageStepAdd:
                told = &pageright;
                break;
            default:
                bar.setValue(bar.sliderPosition());
                dispatch([this] { moved(position()); });
                return;
        }
        bar.setSliderPosition(bar.value());
        dispatch([&] { (*told)(); });
    });
}

int h_scroll_bar::position() const {
    return shown().value();
}

void h_scroll_bar::set_position(int position) {
    shown().setValue(position);
}

QScrollBar& h_scroll_bar::shown() const {
    return static_cast<QScrollBar&>(*widget());
}

}  // namespace host
