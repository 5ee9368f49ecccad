/*
 * Gathers the bytes of raw jobs in memory and prints each job as one document when it is closed,
 * on the printer that was picked at its opening.
 */
#include "host/printing/raw_print.h"

#include <map>

#include "host/printing/printers.h"

namespace host {
namespace {

struct raw_job {
    printer on;
    print_job bytes;
};

std::map<long, raw_job> jobs;
long last_job = 0;

}  // namespace

long open_raw_job(const QString& name) {
    const auto printer = printer_for_job();
    if (!printer)
        return -1;
    jobs[++last_job] = {*printer, {.title = name, .raw = true}};
    return last_job;
}

int send_raw(long job, const QByteArray& bytes) {
    const auto found = jobs.find(job);
    if (found == jobs.end())
        return -1;
    found->second.bytes.document += bytes;
    return 1;
}

int close_raw_job(long job) {
    // Taking the job out first ends it even when printing fails, so a second close returns -1.
    const auto ended = jobs.extract(job);
    return ended && print(ended.mapped().on, ended.mapped().bytes).problem.isEmpty() ? 1 : -1;
}

}  // namespace host
