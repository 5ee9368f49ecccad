#pragma once

#include <QWidget>
#include <functional>

class QLineEdit;

namespace host {

/// Small arrows at the right edge of a box. The arrow keys and the wheel do the same.
class spinner : public QWidget {
public:
    /// `step` gets 1 or -1.
    spinner(QLineEdit& box, std::function<void(int)> step);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override { mousePressEvent(event); }

private:
    void stand_at_edge();
    void go(int by);
    std::function<void(int)> step_;
};

}  // namespace host
