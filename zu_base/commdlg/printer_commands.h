#pragma once

#include "host/printing/printer_settings.h"
#include "host/value/value.h"

/// The settings of a printer as a whole.
struct str_devmode {
    unsigned dmfields = 0;
    unsigned dmorientation = 1, dmpapersize = 9, dmpaperlength = 2970, dmpaperwidth = 2100;
    int dmcopies = 1, dmcollate = 1;
    int dmcolor = 0;   ///< 1 black and white, 2 in colour; 0 leaves it to the printer
    int dmduplex = 0;  ///< 1 one side, 2 both, as the pages of a book, 3 as those of a pad; 0 leaves it to the printer
};

/// What `n_printer` and `nvo_commdlg` have in common. Sizes are tenths of a millimetre in 16 bits; 1 is success, -1 an
/// unknown printer.
class printer_commands {
public:
    static constexpr int printer_cmd_drivername = 1, printer_cmd_portname = 2, printer_cmd_status = 3,
                         printer_cmd_attributes = 4, printer_cmd_papersize = 5, printer_cmd_orientation = 7,
                         printer_cmd_setpapersize = 101, printer_cmd_setorientation = 103, printer_cmd_setdefault = 105;
    // clang-format off
    /// Numbered in this order, from 1.
    enum papers {
        dmpaper_letter = 1, dmpaper_lettersmall, dmpaper_tabloid, dmpaper_ledger, dmpaper_legal, dmpaper_statement,
        dmpaper_executive, dmpaper_a3, dmpaper_a4, dmpaper_a4small, dmpaper_a5, dmpaper_b4, dmpaper_b5, dmpaper_folio,
        dmpaper_quarto, dmpaper_10x14, dmpaper_11x17, dmpaper_note, dmpaper_env_9, dmpaper_env_10, dmpaper_env_11,
        dmpaper_env_12, dmpaper_env_14, dmpaper_csheet, dmpaper_dsheet, dmpaper_esheet, dmpaper_env_dl, dmpaper_env_c5,
        dmpaper_env_c3, dmpaper_env_c4, dmpaper_env_c6, dmpaper_env_c65, dmpaper_env_b4, dmpaper_env_b5, dmpaper_env_b6,
        dmpaper_env_italy, dmpaper_env_monarch, dmpaper_env_personal, dmpaper_fanfold_us, dmpaper_fanfold_std_german,
        dmpaper_fanfold_lgl_german, dmpaper_iso_b4, dmpaper_japanese_postcard, dmpaper_9x11, dmpaper_10x11,
        dmpaper_15x11, dmpaper_env_invite, dmpaper_reserved_48, dmpaper_reserved_49, dmpaper_letter_extra,
        dmpaper_legal_extra, dmpaper_tabloid_extra, dmpaper_a4_extra, dmpaper_letter_transverse, dmpaper_a4_transverse,
        dmpaper_letter_extra_transverse, dmpaper_a_plus, dmpaper_b_plus, dmpaper_letter_plus, dmpaper_a4_plus,
        dmpaper_a5_transverse, dmpaper_b5_transverse, dmpaper_a3_extra, dmpaper_a5_extra, dmpaper_b5_extra, dmpaper_a2,
        dmpaper_a3_transverse, dmpaper_a3_extra_transverse, dmpaper_user = 256
    };
    // clang-format on
    static constexpr int dmorient_portrait = 1, dmorient_landscape = 2;
    static constexpr int printer_attribute_queued = 1, printer_attribute_direct = 2, printer_attribute_default = 4,
                         printer_attribute_shared = 8, printer_attribute_network = 16, printer_attribute_hidden = 32,
                         printer_attribute_local = 64, printer_attribute_enable_devq = 128,
                         printer_attribute_keepprintedjobs = 256, printer_attribute_do_complete_first = 512,
                         printer_attribute_work_offline = 1024, printer_attribute_enable_bidi = 2048,
                         printer_attribute_raw_only = 4096;

    int of_printer(const QString& printername, int command, host::value& outpara, short& papersize, short& paperwidth,
                   short& paperlength) const;
    int of_setdefault(const QString& printername) const;
    int of_setpapersize(const QString& printername, short papersize, short paperwidth, short paperheight) const;
    int of_modifyprinter(const QString& printername, const str_devmode& devmode) const;
    /// The text that begins at this byte, from 1, and ends before the next zero.
    QString of_getstringfromblob(const QByteArray& source, int offset) const;

protected:
    /// Fills in the default printer and its settings, with which a dialog begins.
    template <class Question>
    static Question on_default_printer(Question first) {
        if (const auto printer = host::find_printer()) {
            first.printer = printer->name;
            first.settings = printer->settings;
        }
        return first;
    }
};
