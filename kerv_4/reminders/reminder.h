#pragma once

#include <QString>
#include <vector>

#include "host/value/value.h"

/// What a tile of the home page counts, and the message centre lists: the rows of one list, so that both agree.
struct reminder {
    const char* name;
    const char* caption;
    const char* picture;
    const char* dataobject;
    const char* order;  ///< the sort order of its rows; empty = as the list reads them
    std::vector<host::value> arguments;
};

/// Returns the reminders, as of today and by the company's limits; a limit that is not set finds nothing.
std::vector<reminder> reminders();

constexpr int tiles_in_a_line = 4;
/// Returns the data object that shows the tiles: r_name is a tile's background, p_name its picture and t_name its text.
QString reminder_tiles();

/// The SELECT that counts the rows of a reminder, and its arguments.
struct counting {
    QString sql;
    std::vector<host::value> arguments;
};
counting count_of(const reminder& reminder);
