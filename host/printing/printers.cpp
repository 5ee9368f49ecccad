/*
 * Prepares a job for a printer and delivers it to the print server or, while target has a file
 * name, to disk. printer_for_job picks the printer, paper_in tells how large a page to lay out,
 * and print takes that printer with the finished document. sheet_in serves both the layout and the
 * options sent along, so that the two start from the same paper. The outcome comes back as a
 * message that tells a refused job from one that may still be printed.
 */
#include "host/printing/printers.h"

#include <QDir>
#include <QFileInfo>
#include <cmath>

#include "host/printing/print_server.h"
#include "host/value/text.h"

namespace host {
namespace {

constexpr const char* raw_bytes = "application/vnd.cups-raw";
constexpr double least_print = 10;  ///< millimetres on which anything can be read
// Bounds both factors of the product in options_of: 9999 x 9999 is 99,980,001, which still fits an
// int.
constexpr int most_copies = 9999;

// An empty file name means the print server; the paper counts only while there is a name.
struct {
    QString file;
    printer paper;
} target;

/// The file for this job: a new one when a folder was chosen.
QString target_file(const QString& ending) {
    if (!QFileInfo{target.file}.isDir())
        return target.file;
    const QString name = now().toString(u"yyyyMMdd-HHmmsszzz");
    QString file = QDir{target.file}.filePath(name + ending);
    // Jobs within the same millisecond would share a name, so the second gets -2 before the ending
    // and the next -3.
    for (int more = 2; QFileInfo::exists(file); ++more)
        file = QDir{target.file}.filePath(u"%1-%2%3"_s.arg(name).arg(more).arg(ending));
    return file;
}

delivery write(const print_job& job) {
    QFile file{target_file(job.raw ? u".raw"_s : u".pdf"_s)};
    // A short write or a failed flush, as on a full disk, counts as refused.
    const bool written = file.open(QFile::WriteOnly) && file.write(job.document) == job.document.size() && file.flush();
    return written ? delivery::taken : delivery::refused;
}

/// A paper without a length is a roll.
bool is_paper(QSizeF size) {
    const auto fits = [](double length) { return length >= least_print && length <= 100'000; };
    return fits(size.width()) && (size.height() == 0 || fits(size.height()));
}

/// The size of the paper in the printer, upright, in millimetres. Print servers and stored settings may name impossible
/// sizes, which are passed over.
QSizeF sheet_in(const printer& one) {
    const QSizeF chosen = one.settings.size(), sheet{one.sheet.width, one.sheet.height};
    // When the user has chosen the usual paper, the printer knows its size more exactly.
    const auto difference = chosen - sheet;
    // A choice of 210 x 297 and a sheet of 209.9 x 297.04 differ by less than 1 mm each way, so
    // the sheet is taken.
    const bool usual = std::abs(difference.width()) < 1 && std::abs(difference.height()) < 1;
    for (const auto& size : {usual ? sheet : chosen, sheet})
        if (is_paper(size))
            return size;
    return {usual_paper.width, usual_paper.height};
}

std::vector<std::pair<QByteArray, QByteArray>> options_of(const printer& on, const print_job& job) {
    if (job.raw)
        return {};
    const auto& chosen = on.settings;
    const auto sheet = sheet_in(on);
    // A job cut at 200 mm on paper 80 mm wide asks for Custom.80x200mm.
    std::vector<std::pair<QByteArray, QByteArray>> options{
        {"media", job.length > 0 ? u"Custom.%1x%2mm"_s.arg(sheet.width()).arg(job.length).toLatin1()
                                 : the_print_server().media_name(sheet)}};
    // The job's copies and the printer's setting multiply: 2 and 3 give 6. Zero or less counts as
    // 1.
    if (const int copies = std::clamp(job.copies, 1, most_copies) * std::clamp(chosen.copies, 1, most_copies);
        copies > 1) {
        options.emplace_back("copies", QByteArray::number(copies));
        options.emplace_back("Collate", chosen.collate ? "True" : "False");
    }
    if (chosen.colour == 1)
        options.emplace_back("print-color-mode", "monochrome");
    constexpr const char* sides[] = {"one-sided", "two-sided-long-edge", "two-sided-short-edge"};
    // 0 sends no option, which leaves the choice to the printer.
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
    // A4 turns into 297 x 210. One field holds both side margins, so the larger of top and bottom
    // goes there. A roll has no height to turn.
    if (one.settings.orientation == 2 && paper.height > 0)
        paper = {paper.height, paper.width, std::max(paper.top, paper.bottom), paper.margin, paper.margin};
    if (one.any_length && paper.is_roll())
        paper.height = 0;
    // Margins that leave less than 10 mm are given up: 15 mm with 4 on both sides would leave 7.
    if (paper.width - 2 * paper.margin < least_print)
        paper.margin = 0;
    if (paper.height > 0 && paper.height - paper.top - paper.bottom < least_print)
        paper.top = paper.bottom = 0;
    return paper;
}

print_result print(const printer& on, const print_job& job) {
    const auto delivered = target.file.isEmpty()
                               ? the_print_server().hand_over({.printer = on.name,
                                                               .title = job.title,
                                                               .document = job.document,
                                                               .format = job.raw ? raw_bytes : "application/pdf",
                                                               .options = options_of(on, job)})
                               : write(job);
    switch (delivered) {
        case delivery::taken:
            // Raw jobs show no message: they only report whether the printer has accepted them.
            if (on.status & printer::paused && !job.raw)
                return {u"已交给打印机，但打印机已暂停，恢复后才会打印"_s, true};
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
    // The settings count in tenths, so 80 becomes 800. Paper of 58 mm gets margins of 5 and prints
    // on 48, paper of 80 mm gets margins of 4 and prints on 72.
    if (width != usual_paper.width)
        target.paper = {.settings = {.paper = printer_settings::own_size, .width = qRound(width * 10)},
                        .sheet = {width, usual_paper.height, width < 70 ? 5.0 : 4.0},
                        .any_length = true};
}

}  // namespace host
