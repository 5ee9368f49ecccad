#pragma once

#include <QSizeF>
#include <QString>
#include <functional>
#include <optional>
#include <vector>

namespace host {

/// What is printed on, in millimetres.
struct paper_size {
    double width, height;  ///< height 0: a roll that is cut after the content
    // The edges on which the printer can't print.
    double margin = 0;  ///< left and right
    double top = 0, bottom = 0;

    /// Whether it is the narrow paper for receipts.
    bool is_roll() const { return width < 100; }
};

/// A4 as most printers take it.
constexpr paper_size usual_paper{210, 297, 10, 10, 10};

/// How a printer prints. Papers have the numbers of `QPageSize::windowsId`: 9 = A4.
struct printer_settings {
    static constexpr int own_size = 256;  ///< a paper as wide and long as given

    int orientation = 1;  ///< 1 upright, 2 across
    int paper = 9;
    int width = 2100, length = 2970;  ///< tenths of a millimetre
    int copies = 1;
    int collate = 1;  ///< 0 prints all copies of a page after each other
    int colour = 2;   ///< 1 black and white
    int sides = 0;    ///< 1 one, 2 both and turned over the long edge, 3 over the short one, 0 as the printer does it

    /// The size of the upright paper, in millimetres.
    QSizeF size() const;
};

struct printer {
    static constexpr int paused = 0x1;

    QString name, driver, port;
    int status = 0;  ///< 0 = ready; `paused`, 0x10 = no paper, and so on
    bool remote = false, shared = false;
    std::vector<int> papers;  ///< the numbers of those that it can take
    printer_settings settings;
    paper_size sheet = usual_paper;  ///< the paper in the printer, upright
    bool any_length = false;         ///< it takes paper of any length
};

/// In the order of the system, with the settings that this user has given them; nothing when the print server doesn't
/// answer. `set_printers` replaces the computer's printers in tests.
std::optional<std::vector<printer>> printers();
/// Without a name the default one: the user's own choice as long as there is such a printer, else that of the system.
std::optional<printer> find_printer(const QString& name = {});
void set_printers(std::function<std::vector<printer>()> installed);

/// Changes the settings for every job that this user prints from now on; paper 0 leaves the paper as it is. False for
/// an unknown printer.
bool change_printer(const QString& name, const printer_settings& settings);

/// The user's own choice, else that of the system; "" = none.
QString default_printer_name();
void set_default_printer(const QString& name);

/// Grows with each change by these functions: what was read of a printer before may be out of date.
unsigned long printers_revision();

}  // namespace host
