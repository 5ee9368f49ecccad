#pragma once

#include <QWidget>

namespace host {

/// The edge of a dialog where no window manager draws one: without it the dialog can't be told from the page below.
class dialog_edge : public QWidget {
public:
    explicit dialog_edge(QWidget& dialog);

protected:
    bool eventFilter(QObject* dialog, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
};

}  // namespace host
