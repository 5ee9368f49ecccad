#include "host/system/printer_settings.h"

#include <QPageSize>
#include <QPrinterInfo>

#include "host/system/print_server.h"
#include "host/system/registry.h"

namespace host {
namespace {

const QString chosen = "HKEY_CURRENT_USER\\Software\\Microsoft\\Windows NT\\CurrentVersion\\Windows";

QString key_of(const QString& name) {
    return "HKEY_CURRENT_USER\\software\\kerv\\printers\\" + QString{name}.replace('\\', '/');
}

constexpr std::pair<const char*, int printer_settings::*> kept[] = {
    {"orientation", &printer_settings::orientation},
    {"paper", &printer_settings::paper},
    {"width", &printer_settings::width},
    {"length", &printer_settings::length},
    {"copies", &printer_settings::copies},
    {"collate", &printer_settings::collate},
    {"colour", &printer_settings::colour},
    {"sides", &printer_settings::sides},
};

/// The bits of the trade for what the print server reports.
int status_of(const QString& reasons) {
    constexpr std::pair<const char*, int> bits[] = {
        {"paused", 0x1},   {"-error", 0x2},        {"media-jam", 0x8},       {"media-empty", 0x10},
        {"offline", 0x80}, {"toner-low", 0x20000}, {"toner-empty", 0x40000}, {"door-open", 0x400000}};
    int status = 0;
    for (const auto& [reason, bit] : bits) status |= reasons.contains(reason) ? bit : 0;
    return status;
}

std::vector<printer> installed_here() {
    std::vector<printer> found;
    if (!print_server_answers())
        return found;
    for (const auto& info : QPrinterInfo::availablePrinters()) {
        const auto known = printer_options(info.printerName());
        printer one{.name = info.printerName(),
                    .driver = info.makeAndModel(),
                    .port = known["device-uri"],
                    .status = status_of(known["printer-state-reasons"]),
                    .remote = info.isRemote(),
                    .shared = known["printer-is-shared"] == "true"};
        for (const auto& size : info.supportedPageSizes())
            if (size.windowsId() > 0)
                one.papers.push_back(size.windowsId());
        one.papers.push_back(256);
        const auto usual = info.defaultPageSize();
        one.settings.paper = usual.windowsId() > 0 ? usual.windowsId() : 256;
        one.settings.width = qRound(usual.size(QPageSize::Millimeter).width() * 10);
        one.settings.length = qRound(usual.size(QPageSize::Millimeter).height() * 10);
        found.push_back(std::move(one));
    }
    return found;
}

std::function<std::vector<printer>()> installed = installed_here;

}  // namespace

std::optional<printer_settings> changed_settings(const QString& name) {
    std::optional<printer_settings> settings;
    for (const auto& [field, value] : kept)
        if (QString text; registry_get(key_of(name), field, text)) {
            if (!settings)
                settings.emplace();
            *settings.*value = text.toInt();
        }
    return settings;
}

std::vector<printer> printers() {
    auto all = installed();
    for (auto& one : all) one.settings = changed_settings(one.name).value_or(one.settings);
    return all;
}

std::optional<printer> find_printer(const QString& name) {
    for (auto& one : printers())
        if (one.name == name)
            return one;
    return {};
}

void set_printers(std::function<std::vector<printer>()> found) {
    installed = found ? std::move(found) : installed_here;
}

bool change_printer(const QString& name, const printer_settings& settings) {
    if (!find_printer(name))
        return false;
    for (const auto& [field, value] : kept)
        if (!registry_set(key_of(name), field, QString::number(settings.*value)))
            return false;
    return true;
}

void set_up(QPrinter& printer, const printer_settings& settings) {
    const auto paper = QPageSize::id(settings.paper);
    printer.setPageSize(paper == QPageSize::Custom ? QPageSize{QSizeF{settings.width / 10.0, settings.length / 10.0},
                                                               QPageSize::Millimeter,
                                                               {},
                                                               QPageSize::ExactMatch}
                                                   : QPageSize{paper});
    printer.setPageOrientation(settings.orientation == 2 ? QPageLayout::Landscape : QPageLayout::Portrait);
    printer.setCopyCount(std::max(1, settings.copies));
    printer.setCollateCopies(settings.collate != 0);
    printer.setColorMode(settings.colour == 1 ? QPrinter::GrayScale : QPrinter::Color);
    if (settings.sides)
        printer.setDuplex(settings.sides == 1   ? QPrinter::DuplexNone
                          : settings.sides == 2 ? QPrinter::DuplexLongSide
                                                : QPrinter::DuplexShortSide);
}

printer_settings settings_of(const QPrinter& printer) {
    const auto page = printer.pageLayout();
    const auto size = page.pageSize().size(QPageSize::Millimeter) * 10;
    const int paper = page.pageSize().windowsId();
    const auto sides = printer.duplex();
    return {.orientation = page.orientation() == QPageLayout::Landscape ? 2 : 1,
            .paper = paper > 0 ? paper : 256,
            .width = qRound(size.width()),
            .length = qRound(size.height()),
            .copies = printer.copyCount(),
            .collate = printer.collateCopies() ? 1 : 0,
            .colour = printer.colorMode() == QPrinter::GrayScale ? 1 : 2,
            .sides = sides == QPrinter::DuplexNone        ? 1
                     : sides == QPrinter::DuplexLongSide  ? 2
                     : sides == QPrinter::DuplexShortSide ? 3
                                                          : 0};
}

QString default_printer_name() {
    QString name;
    if (registry_get(chosen, "Device", name) && !name.isEmpty())
        return name;
    return print_server_answers() ? QPrinterInfo::defaultPrinterName() : "";
}

void set_default_printer(const QString& name) {
    registry_set(chosen, "Device", name);
}

}  // namespace host
