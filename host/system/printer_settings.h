#pragma once

#include <QString>
#include <functional>
#include <optional>
#include <vector>

class QPrinter;

namespace host {

/// How a printer prints. Papers have the numbers of the trade: 9 = A4, 256 = width and length as given.
struct printer_settings {
    int orientation = 1;  ///< 1 upright, 2 across
    int paper = 9;
    int width = 2100, length = 2970;  ///< tenths of a millimetre
    int copies = 1;
    int collate = 1;  ///< 0 prints all copies of a page after each other
    int colour = 2;   ///< 1 black and white
    int sides = 0;    ///< 1 one, 2 both and turned over the long edge, 3 over the short one, 0 as the printer does it
};

struct printer {
    QString name, driver, port;
    int status = 0;  ///< 0 = ready; 0x10 = no paper, and so on
    bool remote = false, shared = false;
    std::vector<int> papers;  ///< that it can take
    printer_settings settings;
};

/// In the order of the system, with the settings that this user has given them. Tests replace what the computer has.
std::vector<printer> printers();
std::optional<printer> find_printer(const QString& name);
void set_printers(std::function<std::vector<printer>()> installed);

/// What this user has changed; nothing for a printer that works as it came.
std::optional<printer_settings> changed_settings(const QString& name);
/// For every job that this user prints from now on; false for an unknown printer.
bool change_printer(const QString& name, const printer_settings& settings);

void set_up(QPrinter& printer, const printer_settings& settings);
printer_settings settings_of(const QPrinter& printer);

/// The user's own choice, else that of the system; "" = none.
QString default_printer_name();
void set_default_printer(const QString& name);

}  // namespace host
