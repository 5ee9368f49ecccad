/*
 * Joins what the system tells of its printers with what this user has changed, which is kept in
 * the registry under one key for each printer. Printers come from the print server, or from the
 * function given to set_printers, and pass through take_changes before they are returned. Changes
 * go straight to the registry, where the next lookup finds them, and choices counts them for
 * callers that keep older results.
 */
#include "host/printing/printer_settings.h"

#include <QPageSize>
#include <span>

#include "host/printing/print_server.h"
#include "host/system/registry.h"

namespace host {
namespace {

const QString chosen = "HKEY_CURRENT_USER\\Software\\Microsoft\\Windows NT\\CurrentVersion\\Windows";

// A backslash would start another level of keys, so a printer named \\host\laser gets the key
// //host/laser.
QString key_of(const QString& name) {
    return "HKEY_CURRENT_USER\\software\\kerv\\printers\\" + QString{name}.replace('\\', '/');
}

// The three paper fields must stay last: change_printer leaves them out by their count.
constexpr std::pair<const char*, int printer_settings::*> kept[] = {
    {"orientation", &printer_settings::orientation},
    {"copies", &printer_settings::copies},
    {"collate", &printer_settings::collate},
    {"colour", &printer_settings::colour},
    {"sides", &printer_settings::sides},
    {"paper", &printer_settings::paper},
    {"width", &printer_settings::width},
    {"length", &printer_settings::length},
};

/// Applies the settings that this user has changed.
void take_changes(printer& one) {
    // A field that isn't stored keeps the printer's own value; a stored text that is no number
    // becomes 0.
    for (const auto& [field, value] : kept)
        if (QString text; registry_get(key_of(one.name), field, text))
            one.settings.*value = text.toInt();
}

QString users_choice() {
    QString name;
    registry_get(chosen, "Device", name);
    return name;
}

std::function<std::vector<printer>()> installed;
unsigned long choices = 0;

}  // namespace

QSizeF printer_settings::size() const {
    // Numbers that Qt doesn't know count as custom too and use width and length: 800 and 2970 give
    // 80 x 297 mm.
    const auto known = QPageSize::id(paper);
    return known == QPageSize::Custom ? QSizeF{width / 10.0, length / 10.0}
                                      : QPageSize{known}.size(QPageSize::Millimeter);
}

std::optional<std::vector<printer>> printers() {
    auto all = installed ? std::optional{installed()} : the_print_server().printers();
    if (all)
        for (auto& one : *all) take_changes(one);
    return all;
}

std::optional<printer> find_printer(const QString& name) {
    // The inner call has a name, so it can't come back here. When the chosen printer is gone, the
    // search goes on with the empty name.
    if (const auto own = name.isEmpty() ? users_choice() : ""; !own.isEmpty())
        if (auto found = find_printer(own))
            return found;
    std::optional<printer> found;
    if (!installed)
        found = the_print_server().printer_named(name);
    else
        for (auto& one : installed())
            if (one.name == name)
                found = std::move(one);
    if (found)
        take_changes(*found);
    return found;
}

void set_printers(std::function<std::vector<printer>()> found) {
    installed = std::move(found);
}

bool change_printer(const QString& name, const printer_settings& settings) {
    if (name.isEmpty() || !find_printer(name))
        return false;
    // Counted before writing, since a failure halfway leaves the earlier fields changed.
    ++choices;
    // The last three are the paper.
    for (const auto& [field, value] : std::span{kept}.first(std::size(kept) - (settings.paper == 0 ? 3 : 0)))
        if (!registry_set(key_of(name), field, QString::number(settings.*value)))
            return false;
    return true;
}

QString default_printer_name() {
    const auto own = users_choice();
    if (!own.isEmpty())
        return own;
    const auto usual = find_printer();
    return usual ? usual->name : "";
}

void set_default_printer(const QString& name) {
    ++choices;
    registry_set(chosen, "Device", name);
}

unsigned long printers_revision() {
    return choices;
}

}  // namespace host
