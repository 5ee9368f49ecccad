#pragma once

#include "zu_base/commdlg/printer_commands.h"

/// The printers of this computer. What is changed here holds for everything that the user prints, receipts too.
class n_printer : public printer_commands {
public:
    /// Returns the number of printers, or -1 when the print server doesn't answer; elements of the list beyond it stay
    /// as they are.
    int of_getprinterlist(std::vector<QString>& printerlist) const;
    int of_direct(const QString&, const QString&) const { return 1; }
    // "" or -1 for an unknown printer.
    QString of_getdrivername(const QString& printername) const;
    QString of_getportname(const QString& printername) const;
    int of_getattribute(const QString& printername) const;
    long of_getstatus(const QString& printername) const;
    int of_getpapersize(const QString& printername, short& papersize, short& paperwidth, short& paperheight) const;
    QString of_gethostprinter() const;

    // Dialogs; what is confirmed there holds for the chosen printer, which becomes the default. -1 = cancelled.
    int of_printsetup(unsigned long hwnd) const;
    /// Margins in hundredths of a millimetre.
    int of_pagesetup(unsigned long hwnd, long& left, long& right, long& top, long& bottom) const;

private:
    host::value ask(const QString& printername, int command) const;
};
