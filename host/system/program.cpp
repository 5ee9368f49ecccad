#include "host/system/program.h"

#include <QProcess>
#include <map>
#include <memory>

#include "host/system/process.h"

namespace host {

/// Never destroyed: QProcess would end the programs that still run.
static auto& started = *new std::map<long, std::unique_ptr<QProcess>>;

long start_program(const QString& command) {
    QStringList words = words_of(command);
    if (words.isEmpty())
        return 0;
    auto program = std::make_unique<QProcess>();
    program->setProcessChannelMode(QProcess::ForwardedChannels);
    program->setProgram(words.takeFirst());
    program->setArguments(words);
    program->start();
    if (!program->waitForStarted())
        return 0;
    const long number = static_cast<long>(program->processId());
    started[number] = std::move(program);
    return number;
}

bool program_runs(long number) {
    const auto found = started.find(number);
    if (found == started.end())
        return false;
    if (!found->second->waitForFinished(0) && found->second->state() != QProcess::NotRunning)
        return true;
    started.erase(found);
    return false;
}

bool end_program(long number) {
    if (!program_runs(number))
        return false;
    auto& program = *started[number];
    program.kill();
    const bool ended = program.waitForFinished(5000);
    if (ended)
        started.erase(number);
    return ended;
}

}  // namespace host
