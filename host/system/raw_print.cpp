#include "host/system/raw_print.h"

#include <QProcess>
#include <QTemporaryFile>
#include <map>
#include <memory>

#include "host/system/printers.h"
#include "host/value/value.h"

namespace host {
namespace {

struct raw_job {
    QString name, printer;
    QTemporaryFile bytes;
};

std::map<long, std::unique_ptr<raw_job>> jobs;
long last_job = 0;

}  // namespace

long open_raw_job(const QString& name) {
    auto job = std::make_unique<raw_job>();
    job->name = name;
    job->printer = printer_for_job();
    if ((job->printer.isEmpty() && file_for_job().isEmpty()) || !job->bytes.open())
        return -1;
    jobs[++last_job] = std::move(job);
    return last_job;
}

int send_raw(long job, const QByteArray& bytes) {
    const auto found = jobs.find(job);
    return found != jobs.end() && found->second->bytes.write(bytes) == bytes.size() ? 1 : -1;
}

int close_raw_job(long job) {
    const auto found = jobs.find(job);
    if (found == jobs.end())
        return -1;
    const auto ended = std::move(found->second);
    jobs.erase(found);
    if (!ended->bytes.flush())
        return -1;
    if (const auto file = file_for_job(u".raw"_s); !file.isEmpty())
        return QFile::copy(ended->bytes.fileName(), file) ? 1 : -1;
    QProcess spooler;
    spooler.start("lp", {"-d", ended->printer, "-o", "raw", "-t", ended->name, "--", ended->bytes.fileName()});
    return spooler.waitForFinished() && spooler.exitCode() == 0 ? 1 : -1;
}

}  // namespace host
