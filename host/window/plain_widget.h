#pragma once

#include <QWidget>
#include <functional>

namespace host {

/// A widget that only calls functions of its control, which paint it and take its clicks.
class plain_widget : public QWidget {
public:
    std::function<void(QPainter&)> paint;
    // Without these functions the parent gets the clicks.
    std::function<void()> pressed, clicked, doubleclicked;

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

private:
    bool held_ = false;
};

}  // namespace host
