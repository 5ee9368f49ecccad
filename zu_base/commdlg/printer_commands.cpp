/*
 * Reads and changes the settings of printers, mostly through one function that takes the number of
 * a command. `of_printer` looks the printer up, then either answers from what it found or alters a
 * copy of the settings and hands that copy to the host. `of_setdefault` and `of_setpapersize` are
 * short forms of it, while `of_modifyprinter` builds complete settings itself and does not go
 * through it. `of_getstringfromblob` uses no printer; it cuts a text out of a block of bytes.
 */
#include "zu_base/commdlg/printer_commands.h"

#include <algorithm>

#include "host/value/text.h"

/// Packs a number from 0 to 65535 into a short, in which `of_printer` takes and returns sizes.
static short bits(int number) {
    return static_cast<short>(static_cast<unsigned short>(number));
}
// Undoes `bits`. A length of 40000 travels as -25536 and becomes 40000 again here; a plain
// conversion to int would keep the minus sign.
static int whole(short number) {
    return static_cast<unsigned short>(number);
}

// Compares with the printer's own list, so `dmpaper_user` too is accepted only where the list
// contains it.
static bool takes(const host::printer& printer, int paper) {
    return std::ranges::find(printer.papers, paper) != printer.papers.end();
}

// The reference parameters go both ways: queries write to `outpara` or to the three sizes, and the
// commands that set something read them.
int printer_commands::of_printer(const QString& printername, int command, host::value& outpara, short& papersize,
                                 short& paperwidth, short& paperlength) const {
    // `find_printer` without a name stands for the default printer, so an empty name is turned
    // away here and counts as unknown.
    const auto printer = printername.isEmpty() ? std::nullopt : host::find_printer(printername);
    if (!printer)
        return -1;
    // A copy: a command that is refused halfway leaves the printer as it was, and settings the
    // command does not touch are written back with their present values.
    auto settings = printer->settings;
    switch (command) {
        case printer_cmd_drivername:
            outpara = printer->driver;
            return 1;
        case printer_cmd_portname:
            outpara = printer->port;
            return 1;
        case printer_cmd_status:
            outpara = printer->status;
            return 1;
        case printer_cmd_attributes:
            // A shared local printer that is the default gives 4 + 8 + 64 = 76. Exactly one of
            // network and local is set.
            outpara = (printer->name == host::default_printer_name() ? printer_attribute_default : 0) |
                      (printer->shared ? printer_attribute_shared : 0) |
                      (printer->remote ? printer_attribute_network : printer_attribute_local);
            return 1;
        case printer_cmd_papersize:
        case printer_cmd_papersize + 1:
            papersize = bits(settings.paper);
            paperwidth = bits(settings.width);
            paperlength = bits(settings.length);
            return 1;
        case printer_cmd_orientation:
            outpara = settings.orientation;
            return 1;
        case printer_cmd_setdefault:
            host::set_default_printer(printername);
            // Success is judged by asking for the default printer again, and the names must match
            // exactly.
            return host::default_printer_name() == printername ? 1 : -1;
        case printer_cmd_setpapersize:
        case printer_cmd_setpapersize + 1:
            if (!takes(*printer, whole(papersize)))
                return -1;
            settings.paper = whole(papersize);
            // For a paper with a fixed size the caller's width and length are ignored. Ten times
            // the millimetres gives tenths, so A4 becomes 2100 by 2970; rounding keeps a product
            // such as 2158.999 from losing a tenth.
            if (settings.paper != dmpaper_user) {
                const auto size = settings.size() * 10;
                settings.width = qRound(size.width());
                settings.length = qRound(size.height());
            } else {
                settings.width = whole(paperwidth);
                settings.length = whole(paperlength);
            }
            break;
        case printer_cmd_setorientation:
            // Checked before the conversion, so that text that is no number is refused and does
            // not end up as an orientation.
            if (!host::is_number(outpara.to_text()))
                return -1;
            settings.orientation = static_cast<int>(outpara.to_integer());
            break;
        default:
            break;
    }
    return host::change_printer(printername, settings) ? 1 : -1;
}

int printer_commands::of_setdefault(const QString& printername) const {
    host::value none;
    // One variable can stand for all three sizes because this command neither reads nor writes
    // them.
    short unused = 0;
    return of_printer(printername, printer_cmd_setdefault, none, unused, unused, unused);
}

int printer_commands::of_setpapersize(const QString& printername, short papersize, short paperwidth,
                                      short paperheight) const {
    host::value none;
    // The sizes are this function's own copies, so passing them on by reference cannot change
    // anything for the caller.
    return of_printer(printername, printer_cmd_setpapersize, none, papersize, paperwidth, paperheight);
}

int printer_commands::of_modifyprinter(const QString& printername, const str_devmode& devmode) const {
    // `dmfields` is not consulted: the other eight members all take effect, and those the caller
    // left alone go in with their defaults, such as A4 upright.
    const host::printer_settings settings{.orientation = static_cast<int>(devmode.dmorientation),
                                          .paper = static_cast<int>(devmode.dmpapersize),
                                          .width = static_cast<int>(devmode.dmpaperwidth),
                                          .length = static_cast<int>(devmode.dmpaperlength),
                                          .copies = devmode.dmcopies,
                                          .collate = devmode.dmcollate,
                                          .colour = devmode.dmcolor,
                                          .sides = devmode.dmduplex};
    const auto printer = host::find_printer(printername);
    // Paper 0 passes without a look at the list. An unknown printer or a paper not listed ends
    // here, before anything is written.
    const bool accepts = printer && (settings.paper == 0 || takes(*printer, settings.paper));
    return accepts && host::change_printer(printername, settings) ? 1 : -1;
}

QString printer_commands::of_getstringfromblob(const QByteArray& source, int offset) const {
    // An offset equal to the size is still valid and means the last byte. An empty source has no
    // valid offset.
    if (offset < 1 || offset > source.size())
        return "";
    const auto rest = source.sliced(offset - 1);
    const auto end = rest.indexOf('\0');
    // With the bytes a, b, 0, c, d, offset 2 gives "b" and offset 4 gives "cd", since without a
    // further zero the text runs to the end.
    return host::from_code_page(end < 0 ? rest : rest.first(end));
}
