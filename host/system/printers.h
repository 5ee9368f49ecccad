#pragma once

#include <QPagedPaintDevice>
#include <QString>
#include <memory>
#include <optional>

namespace host {

/// What is printed on, in millimetres.
struct paper_size {
    double width, height;  ///< height 0: a roll that is cut after the content
    // Where the printer cannot print.
    double margin = 0;  ///< left and right
    double top = 0, bottom = 0;

    /// Of the narrow kind that receipts are printed on.
    bool is_roll() const { return width < 100; }
};

/// A4 as most printers take it.
constexpr paper_size usual_paper{210, 297, 10, 10, 10};

// `wanted` names a printer; without it the default one is meant.

/// Nothing when there is no such printer.
std::optional<paper_size> printer_paper(const QString& wanted = {});
/// A job without a dialog; null when it cannot be started.
std::unique_ptr<QPagedPaintDevice> start_print_job(const QString& document, const paper_size& paper, int copies = 1,
                                                   const QString& wanted = {});

/// Whether the print server has taken the job that has just been painted to its end.
bool printer_took_job();
/// Why nothing was printed, as users are told.
QString print_problem();

/// Prints to a PDF file instead of the default printer, or to a new file for each job when it is a folder. The paper is
/// a roll of this width, or A4 for 210. An empty name brings the printer back.
void print_to_file(const QString& file, double width = 80);
/// The name of the printer that new jobs go to; "" when there is none.
QString printer_for_job(const QString& wanted = {});
/// The name of the file that a new job takes in place of the printer; "" when there is none.
QString file_for_job(const QString& ending = ".pdf");

}  // namespace host
