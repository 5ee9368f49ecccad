#pragma once

#include <QLineEdit>

namespace host {

/// The box of an edit: as low as the layouts have it. What is selected while it gets the focus by a click stays
/// selected.
class line_box : public QLineEdit {
protected:
    void focusInEvent(QFocusEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

private:
    bool clicked_into_ = false;
};

}  // namespace host
