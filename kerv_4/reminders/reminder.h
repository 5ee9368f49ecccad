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
    const char* order;  ///< of its rows; empty = as the list reads them
    std::vector<host::value> arguments;
};

/// As of today and by the company's limits; a limit that is not set finds nothing.
std::vector<reminder> reminders();

constexpr int tiles_in_a_line = 4;
/// The data object that shows them, made anew: r_name is the ground of a tile, p_name its picture and t_name its text.
QString reminder_tiles();

/// The SELECT that counts its rows, for the arguments in `counted.arguments`.
struct counting {
    QString sql;
    std::vector<host::value> arguments;
};
counting count_of(const reminder& reminder);
