#pragma once

#include <QDateTime>

#include "host/window/month_calendar.h"

namespace host {

/// A date with a drop-down calendar. It holds a value, the present moment at first; the time of day is kept beside the
/// date that the user picks. When it holds today, it goes on to the new day as soon as it is read after midnight.
class date_picker : public control {
public:
    using area = calendar_area;

    date_picker(container& parent, const design& placed);

    /// Null when an optional picker is empty.
    QDateTime picked() const;
    /// Whether the text typed last was no date or outside the range, so that the picker went back to the date before.
    bool refused() const;
    /// Returns false and changes nothing for a value outside the range, and for an invalid one unless the picker is
    /// optional.
    bool set_picked(const QDateTime& moment);

    /// An invalid limit means no limit.
    bool set_range(const QDateTime& lowest, const QDateTime& highest);
    QDateTime lowest() const;
    QDateTime highest() const;
    /// A format of QDateTimeEdit; "" = "yyyy-MM-dd".
    bool set_format(const QString& format);
    void set_optional(bool on);  ///< the Delete key empties it
    void set_calendar(bool on);  ///< false: small arrows in its place
    void set_colour(area area, colour code);
    colour colour_of(area area) const;

    event<> changed{*this, "changed"};        ///< the user picked another date, or none
    event<> tabbed_out{*this, "tabbed_out"};  ///< with Tab, behind the last part; 1 = the script has moved the focus

private:
    class picker;
    picker& shown() const;
};

}  // namespace host
