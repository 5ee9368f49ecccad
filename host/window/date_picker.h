#pragma once

#include <QDateTime>

#include "host/window/month_calendar.h"

namespace host {

/// A date with a drop-down calendar. It holds a value, the present moment at first; the time of day is kept beside the
/// date that the user picks. When it holds today it follows the clock over midnight.
class date_picker : public control {
public:
    using area = calendar_area;

    date_picker(container& parent, const design& placed);

    /// Null when an optional picker is empty.
    QDateTime picked() const;
    /// What was typed last is no date: the picker went back to the one before.
    bool refused() const;
    /// A value outside the range is refused, and no value unless the picker is optional: false, and it keeps what it
    /// has.
    bool set_picked(const QDateTime& moment);

    /// An invalid limit is none.
    bool set_range(const QDateTime& lowest, const QDateTime& highest);
    QDateTime lowest() const;
    QDateTime highest() const;
    /// "yyyy-MM-dd" as the toolkit writes formats; "" = the short date.
    bool set_format(const QString& format);
    void set_optional(bool on);  ///< the Delete key empties it
    void set_calendar(bool on);  ///< false: small arrows in its place
    void set_colour(area area, colour code);
    colour colour_of(area area) const;

    event<> changed{*this, "changed"};  ///< the user picked another date, or none

private:
    class picker;
    picker& shown() const;
};

}  // namespace host
