#pragma once

#include <QByteArray>
#include <QString>

namespace host {

// Jobs for printers that understand commands in the text itself. They are known by their number.

/// Returns the number of a new job on the default printer; -1 when there is none.
long open_raw_job(const QString& name);
/// The bytes go to the printer as they are; 1 or -1.
int send_raw(long job, const QByteArray& bytes);
/// Hands the job over to the printer; 1, or -1 when it may not be printed.
int close_raw_job(long job);

}  // namespace host
