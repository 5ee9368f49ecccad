#include "host/window/dialogs.h"

#include <QApplication>
#include <QColorDialog>
#include <QFileDialog>
#include <QFontDialog>
#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>
#include <QPrinterInfo>
#include <QRadioButton>
#include <QRegularExpression>

#include "host/system/print_server.h"
#include "host/value/text.h"
#include "host/window/application.h"

namespace host {
namespace {

std::optional<dialogs::files> ask_for_files(const dialogs::file_question& question, bool save) {
    QFileDialog dialog{QApplication::activeWindow(), question.title, question.folder};
    dialog.setAcceptMode(save ? QFileDialog::AcceptSave : QFileDialog::AcceptOpen);
    dialog.setFileMode(save               ? QFileDialog::AnyFile
                       : question.several ? QFileDialog::ExistingFiles
                                          : QFileDialog::ExistingFile);
    dialog.setOption(QFileDialog::DontConfirmOverwrite, !question.overwrite_asks);
    dialog.setNameFilters(question.kinds);
    if (question.kind >= 1 && question.kind <= question.kinds.size())
        dialog.selectNameFilter(question.kinds[question.kind - 1]);
    if (!question.name.isEmpty())
        dialog.selectFile(question.name);
    // The overwrite question must name the file that will be written.
    const auto complete = [&] {
        const auto ending = dialog.selectedNameFilter().section("*.", 1, 1).section(QRegularExpression{"[ ;)]"}, 0, 0);
        dialog.setDefaultSuffix(save && ending != "*" ? ending : "");
    };
    complete();
    QObject::connect(&dialog, &QFileDialog::filterSelected, &dialog, complete);
    if (dialog.exec() != QDialog::Accepted)
        return {};
    return dialogs::files{dialog.selectedFiles(),
                          static_cast<int>(question.kinds.indexOf(dialog.selectedNameFilter())) + 1};
}

std::optional<colour> ask_for_colour(colour first, std::array<colour, 16>& own) {
    for (int i = 0; i < 16; ++i) QColorDialog::setCustomColor(i, resolve(own[static_cast<std::size_t>(i)]));
    const QColor chosen = QColorDialog::getColor(resolve(first), QApplication::activeWindow());
    const auto code = [](const QColor& one) { return rgb(one.red(), one.green(), one.blue()); };
    for (int i = 0; i < 16; ++i) own[static_cast<std::size_t>(i)] = code(QColorDialog::customColor(i));
    if (!chosen.isValid())
        return {};
    return code(chosen);
}

std::unique_ptr<QPrinter> prepared(const QString& name, const printer_settings& settings) {
    auto printer = std::make_unique<QPrinter>(QPrinterInfo::printerInfo(name), QPrinter::HighResolution);
    set_up(*printer, settings);
    return printer;
}

/// Tells the user when there is none.
bool has_printer() {
    const bool found = print_server_answers() && !QPrinterInfo::availablePrinterNames().isEmpty();
    if (!found)
        message_box(u"打印"_s, u"没有可用的打印机 ..."_s, icon::exclamation);
    return found;
}

std::optional<dialogs::job> ask_for_job(const dialogs::job& first) {
    if (!has_printer())
        return {};
    const auto printer = prepared(first.printer, first.settings);
    printer->setFromTo(first.from, first.to);
    QPrintDialog dialog{printer.get(), QApplication::activeWindow()};
    dialog.setOption(QPrintDialog::PrintPageRange, first.pages != dialogs::job::only_all);
    dialog.setOption(QPrintDialog::PrintToFile, false);  // nobody would learn its name
    dialog.setPrintRange(first.pages == dialogs::job::range ? QPrintDialog::PageRange : QPrintDialog::AllPages);
    if (first.highest > 0)
        dialog.setMinMax(first.lowest, first.highest);
    if (dialog.exec() != QDialog::Accepted)
        return {};
    auto answer = first;
    answer.printer = printer->printerName();
    answer.settings = settings_of(*printer);
    // With the printers of a server the toolkit forgets this choice.
    if (const auto* grey = dialog.findChild<QRadioButton*>("grayscale"); grey && grey->isChecked())
        answer.settings.colour = 1;
    if (dialog.printRange() == QPrintDialog::PageRange) {
        answer.from = printer->fromPage();
        answer.to = printer->toPage();
    }
    return answer;
}

std::optional<dialogs::page> ask_for_page(const dialogs::page& first) {
    if (!has_printer())
        return {};
    const auto printer = prepared(first.printer, first.settings);
    // Otherwise one margin below what the printer leaves free costs all others, and the dialog begins with such ones.
    printer->setFullPage(true);
    QPageSetupDialog dialog{printer.get(), QApplication::activeWindow()};
    if (dialog.exec() != QDialog::Accepted)
        return {};
    const auto margins = printer->pageLayout().margins(QPageLayout::Millimeter);
    const auto fine = [](double millimetres) { return qRound(millimetres * 100); };
    return dialogs::page{printer->printerName(), settings_of(*printer), fine(margins.left()),
                         fine(margins.right()),  fine(margins.top()),   fine(margins.bottom())};
}

}  // namespace

dialogs& the_dialogs() {
    static dialogs real{
        [](const dialogs::file_question& question) { return ask_for_files(question, false); },
        [](const dialogs::file_question& question) { return ask_for_files(question, true); },
        [](const QString& caption) -> std::optional<QString> {
            const QString chosen = QFileDialog::getExistingDirectory(QApplication::activeWindow(), caption);
            if (chosen.isEmpty())
                return {};
            return chosen;
        },
        [](const QFont& first, bool fixed_pitch_only) -> std::optional<QFont> {
            bool chosen = false;
            const QFont font = QFontDialog::getFont(
                &chosen, first, QApplication::activeWindow(), {},
                fixed_pitch_only ? QFontDialog::MonospacedFonts : QFontDialog::FontDialogOptions{});
            if (!chosen)
                return {};
            return font;
        },
        ask_for_colour,
        ask_for_job,
        ask_for_page,
    };
    return real;
}

}  // namespace host
