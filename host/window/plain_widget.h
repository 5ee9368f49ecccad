#pragma once

#include <QWidget>
#include <functional>

namespace host {

/// A widget without a life of its own: its control paints it and takes its clicks.
class plain_widget : public QWidget {
public:
    std::function<void(QPainter&)> paint;
    // Without these the mouse belongs to what lies below.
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
