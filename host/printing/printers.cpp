#include "host/printing/printers.h"

#include <QDir>
#include <QFileInfo>
#include <cmath>

#include "host/printing/print_server.h"
#include "host/value/text.h"

namespace host {
namespace {

constexpr const char* raw_bytes = "application/vnd.cups-raw";

struct {
    QString file;
    printer paper;
} target;

/// Of this job in the folder, if it is one.
QString target_file(const QString& ending) {
    if (!QFileInfo{target.file}.isDir())
        return target.file;
    const QString name = now().toString(u"yyyyMMdd-HHmmsszzz");
    QString file = QDir{target.file}.filePath(name + ending);
    for (int more = 2; QFileInfo::exists(file); ++more)
        file = QDir{target.file}.filePath(u"%1-%2%3"_s.arg(name).arg(more).arg(ending));
    return file;
}

delivery write(const print_job& job) {
    QFile file{target_file(job.raw ? u".raw"_s : u".pdf"_s)};
    const bool written = file.open(QFile::WriteOnly) && file.write(job.document) == job.document.size() && file.flush();
    return written ? delivery::taken : delivery::refused;
}

/// As it lies in the printer, in millimetres.
QSizeF sheet_in(const printer& one) {
    const auto size = one.settings.size();
    // The printer knows the usual one more exactly.
    const bool usual = std::abs(size.width() - one.sheet.width) < 1 && std::abs(size.height() - one.sheet.height) < 1;
    return usual ? QSizeF{one.sheet.width, one.sheet.height} : size;
}

std::vector<std::pair<QByteArray, QByteArray>> options_of(const printer& on, const print_job& job) {
    if (job.raw)
        return {};
    const auto& chosen = on.settings;
    const auto sheet = sheet_in(on);
    std::vector<std::pair<QByteArray, QByteArray>> options{
        {"media",
         job.length > 0 ? u"Custom.%1x%2mm"_s.arg(sheet.width()).arg(job.length).toLatin1() : media_name(sheet)}};
    if (const int copies = std::max(1, job.copies) * std::max(1, chosen.copies); copies > 1) {
        options.emplace_back("copies", QByteArray::number(copies));
        options.emplace_back("Collate", chosen.collate ? "True" : "False");
    }
    if (chosen.colour == 1)
        options.emplace_back("print-color-mode", "monochrome");
    constexpr const char* sides[] = {"one-sided", "two-sided-long-edge", "two-sided-short-edge"};
    if (chosen.sides >= 1 && chosen.sides <= 3)
        options.emplace_back("sides", sides[chosen.sides - 1]);
    return options;
}

}  // namespace

std::optional<printer> printer_for_job(const QString& wanted) {
    return target.file.isEmpty() ? find_printer(wanted) : target.paper;
}

paper_size paper_in(const printer& one) {
    const auto size = sheet_in(one);
    auto paper = one.sheet;
    paper.width = size.width();
    paper.height = size.height();
    if (one.settings.orientation == 2)
        paper = {paper.height, paper.width, std::max(paper.top, paper.bottom), paper.margin, paper.margin};
    if (one.any_length && paper.is_roll())
        paper.height = 0;
    return paper;
}

print_result print(const printer& on, const print_job& job) {
    const auto delivered = target.file.isEmpty() ? hand_over({.printer = on.name,
                                                              .title = job.title,
                                                              .document = job.document,
                                                              .format = job.raw ? raw_bytes : "application/pdf",
                                                              .options = options_of(on, job)})
                                                 : write(job);
    switch (delivered) {
        case delivery::taken:
            return {};
        case delivery::refused:
            return {u"打印机没有接受打印任务"_s};
        case delivery::unanswered:
            break;
    }
    return {u"已交给打印机，但没有收到回答，不一定会打印"_s, true};
}

void print_to_file(const QString& file, double width) {
    target = {file, {}};
    if (width != usual_paper.width)
        target.paper = {.settings = {.paper = printer_settings::own_size, .width = qRound(width * 10)},
                        .sheet = {width, usual_paper.height, width < 70 ? 5.0 : 4.0},
                        .any_length = true};
}

}  // namespace host
