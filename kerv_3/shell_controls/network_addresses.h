#pragma once

#include <QString>
#include <vector>

/// The addresses of this computer.
class nvo_getip {
public:
    /// Returns the number of addresses; elements of the lists beyond it stay as they are.
    int of_getip(std::vector<QString>& as_ip, std::vector<QString>& as_mask) const;
    /// The lowest byte comes first.
    QString of_convertip(unsigned long ausl_ip) const;
};

class nvo_getmac {
public:
    /// The hardware address of the last adapter that has one, "00-01-02-03-04-05"; else "".
    QString of_getmac() const;
};

/// A number in binary (2) or hexadecimal (16) digits, at least two; "0" when there is nothing to write.
QString gf_numconvert(int ai_value, int ai_method);
