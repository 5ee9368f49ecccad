#pragma once

#include "host/printing/printer_settings.h"

namespace host {

/// Returns the same as `find_printer`, or a printer that writes PDF files while `print_to_file` is on.
std::optional<printer> printer_for_job(const QString& wanted = {});
/// The paper as it is printed on: its width and height change places when the printer prints across.
paper_size paper_in(const printer& one);

struct print_job {
    QString title;
    QByteArray document;  ///< PDF
    double length = 0;    ///< at which a roll is cut
    int copies = 1;
    bool raw = false;  ///< the document is no PDF but what this printer understands
};
/// What is known of a job.
struct print_result {
    QString problem = {};   ///< the message for the user; "" when the printer has accepted the job and isn't paused
    bool doubtful = false;  ///< it may still be printed, so only the user may send it again
};
print_result print(const printer& on, const print_job& job);

/// Prints to a PDF file instead of the default printer, or to a new file for each job when it is a folder. The paper is
/// a roll of this width, or A4 for 210. An empty name brings the printer back.
void print_to_file(const QString& file, double width = 80);

}  // namespace host
