#pragma once

#include "host/system/printer_settings.h"
#include "host/value/value.h"

/// The settings of a printer as a whole.
struct str_devmode {
    unsigned dmfields = 0;
    unsigned dmorientation = 1, dmpapersize = 9, dmpaperlength = 2970, dmpaperwidth = 2100;
    int dmcopies = 1;
};

/// What both services know of printers. Sizes are tenths of a millimetre in 16 bits; 1 is success, -1 an unknown
/// printer.
class printer_commands {
public:
    static constexpr int printer_cmd_drivername = 1, printer_cmd_portname = 2, printer_cmd_status = 3,
                         printer_cmd_attributes = 4, printer_cmd_papersize = 5, printer_cmd_orientation = 7,
                         printer_cmd_setpapersize = 101, printer_cmd_setorientation = 103, printer_cmd_setdefault = 105;
    static constexpr int dmpaper_letter = 1, dmpaper_a3 = 8, dmpaper_a4 = 9, dmpaper_a5 = 11, dmpaper_b5 = 13,
                         dmpaper_user = 256;
    static constexpr int dmorient_portrait = 1, dmorient_landscape = 2;
    static constexpr int printer_attribute_default = 4;

    int of_printer(const QString& printername, int command, host::value& outpara, short& papersize, short& paperwidth,
                   short& paperlength) const;
    int of_setdefault(const QString& printername) const;
    int of_setpapersize(const QString& printername, short papersize, short paperwidth, short paperheight) const;
    int of_modifyprinter(const QString& printername, const str_devmode& devmode) const;
    /// The text that begins at this byte, from 1, and ends before the next zero.
    QString of_getstringfromblob(const QByteArray& source, int offset) const;

protected:
    /// Lets a question about a printer begin with the default one.
    template <class Question>
    static Question on_default_printer(Question first) {
        first.printer = host::default_printer_name();
        if (const auto printer = host::find_printer(first.printer))
            first.settings = printer->settings;
        return first;
    }
};
