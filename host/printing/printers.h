#pragma once

#include "host/printing/printer_settings.h"

namespace host {

/// Where something goes that is printed without a dialog: to the printer of this name, or else to the default one.
std::optional<printer> printer_for_job(const QString& wanted = {});
/// What it prints on, upright or across.
paper_size paper_in(const printer& one);

struct print_job {
    QString title;
    QByteArray document;  ///< PDF
    double length = 0;    ///< of a sheet that is cut off a roll
    int copies = 1;
    bool raw = false;  ///< the document is no PDF but what this printer understands
};
/// What is known of a job.
struct print_result {
    QString problem = {};   ///< as users are told; "" when the printer has it
    bool doubtful = false;  ///< it may be printed all the same, so it is never sent again unasked
};
print_result print(const printer& on, const print_job& job);

/// Prints to a PDF file instead of the default printer, or to a new file for each job when it is a folder. The paper is
/// a roll of this width, or A4 for 210. An empty name brings the printer back.
void print_to_file(const QString& file, double width = 80);

}  // namespace host
