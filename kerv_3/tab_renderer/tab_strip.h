#pragma once

#include <QRect>
#include <vector>

/// Where the labels of a tab lie, and the arrows that scroll them, in pixels.
struct tab_strip {
    struct label {
        int text_width = 0;  ///< along the strip
        int picture_width = 0;
        bool visible = true;
        bool selected = false;  ///< the row of this label comes next to the pages
    };
    struct room {
        QSize size;            ///< the size of the whole tab
        int height;            ///< the room that the pages leave to the labels
        bool below = false;    ///< the labels lie below the pages
        bool upright = false;  ///< texts read up or down, with the picture at their beginning
        int rows = 1;          ///< the most rows of labels
        int left_space = 5;
        int first = 1;  ///< the label at the left end
    };
    tab_strip(const std::vector<label>& labels, const room& room);

    bool scrolls() const { return hidden_left || hidden_right; }
    /// The number of the label at this place, from 1; 0 = none. The lines between labels don't count.
    int label_at(QPoint at) const;

    std::vector<QRect> places;  ///< of the label of each page; empty while it is not shown
    QRect left_arrow, right_arrow;
    bool hidden_left, hidden_right = false;
};

/// Within the outline of a label or an arrow.
bool inside(const QRect& place, QPoint at);
