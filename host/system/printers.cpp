#include "host/system/printers.h"

#include <dlfcn.h>

#include <QDir>
#include <QFileInfo>
#include <QPdfWriter>
#include <QPrinter>
#include <QPrinterInfo>

#include "host/system/print_server.h"
#include "host/system/printer_settings.h"
#include "host/value/text.h"

namespace host {
namespace {

struct {
    QString file;
    double width = 80;
} target;

QPageSize page_size(const paper_size& paper) {
    return QPageSize{QSizeF{paper.width, paper.height}, QPageSize::Millimeter, {}, QPageSize::ExactMatch};
}

std::unique_ptr<QPrinter> open_printer(const QString& wanted) {
    const auto name = printer_for_job(wanted);
    const auto info = name.isEmpty() ? QPrinterInfo{} : QPrinterInfo::printerInfo(name);
    if (info.isNull())
        return nullptr;
    auto printer = std::make_unique<QPrinter>(info, QPrinter::HighResolution);
    // The toolkit begins with A4, whatever lies in the printer, and in black and white.
    printer->setPageSize(info.defaultPageSize());
    printer->setColorMode(QPrinter::Color);
    if (const auto chosen = changed_settings(info.printerName()))
        set_up(*printer, *chosen);
    return printer;
}

}  // namespace

QString printer_for_job(const QString& wanted) {
    if (!print_server_answers())
        return {};
    if (!wanted.isEmpty())
        return wanted;
    const auto chosen = default_printer_name();
    return QPrinterInfo::printerInfo(chosen).isNull() ? QPrinterInfo::defaultPrinterName() : chosen;
}

QString file_for_job(const QString& ending) {
    if (target.file.isEmpty() || !QFileInfo{target.file}.isDir())
        return target.file;
    const QString name = now().toString(u"yyyyMMdd-HHmmsszzz");
    QString file = QDir{target.file}.filePath(name + ending);
    for (int more = 2; QFileInfo::exists(file); ++more)
        file = QDir{target.file}.filePath(u"%1-%2%3"_s.arg(name).arg(more).arg(ending));
    return file;
}

void print_to_file(const QString& file, double width) {
    target = {file, width};
}

std::optional<paper_size> printer_paper(const QString& wanted) {
    if (!target.file.isEmpty())
        return target.width == 210 ? usual_paper : paper_size{target.width, 0, target.width < 70 ? 5.0 : 4.0};
    const auto printer = open_printer(wanted);
    if (!printer)
        return {};
    const auto page = printer->pageLayout();
    const auto size = page.fullRect(QPageLayout::Millimeter).size();
    auto edges = page.minimumMargins() * (page.units() == QPageLayout::Point ? 25.4 / 72 : 1);
    // The toolkit gives those of the upright sheet, and may turn it either way.
    if (page.orientation() == QPageLayout::Landscape) {
        const double sides = std::max(edges.top(), edges.bottom()), ends = std::max(edges.left(), edges.right());
        edges = {sides, ends, sides, ends};
    }
    paper_size paper{size.width(), size.height(), std::max(edges.left(), edges.right()), edges.top(), edges.bottom()};
    // Only printers that take sheets of any length name the longest one.
    if (paper.is_roll() && QPrinterInfo{*printer}.maximumPhysicalPageSize().sizePoints().height() > 0)
        paper.height = 0;
    return paper;
}

std::unique_ptr<QPagedPaintDevice> start_print_job(const QString& document, const paper_size& paper, int copies,
                                                   const QString& wanted) {
    if (!target.file.isEmpty()) {
        auto pdf = std::make_unique<QPdfWriter>(file_for_job());
        pdf->setTitle(document);
        pdf->setResolution(600);
        pdf->setPageSize(page_size(paper));
        pdf->setPageMargins({});
        return pdf;
    }
    auto printer = open_printer(wanted);
    if (!printer)
        return nullptr;
    if (paper.is_roll())
        printer->setPageSize(page_size(paper));
    printer->setDocName(document);
    printer->setFullPage(true);
    printer->setCopyCount(std::max(1, copies) * printer->copyCount());
    return printer;
}

bool printer_took_job() {
    // The toolkit prints through this library, and keeps to itself what it answered.
    const auto* find = "cupsLastError";
    void* answer = dlsym(RTLD_DEFAULT, find);
    if (void* library = answer ? nullptr : dlopen("libcups.so.2", RTLD_LAZY | RTLD_NOLOAD))
        answer = dlsym(library, find);
    constexpr int least_error = 0x400;
    return !target.file.isEmpty() || !answer || reinterpret_cast<int (*)()>(answer)() < least_error;
}

QString print_problem() {
    return target.file.isEmpty() && printer_for_job().isEmpty() ? u"没有可用的默认打印机"_s
                                                                : u"打印机没有接受打印任务"_s;
}

}  // namespace host
