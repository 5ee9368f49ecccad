/*
 * Asks the user for files, a folder, a font or a colour, each in a modal dialog over the active
 * window. `the_dialogs` hands out one shared set of functions for this; opening and saving differ
 * only in a flag to `ask_for_files`. An answer comes back as an optional, which is empty when the
 * user cancels.
 */
#include "host/window/dialogs.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QColorDialog>
#include <QFileDialog>
#include <QFileSystemModel>
#include <QFontDialog>
#include <QRegularExpression>

#include "host/value/text.h"
#include "host/window/application.h"

namespace host {
namespace {

/// A dialog in which the mouse can't move a file: a click that slips onto a folder would.
struct file_dialog : QFileDialog {
    file_dialog(const QString& title, const QString& folder)
        : QFileDialog{QApplication::activeWindow(), title, folder} {
        for (auto* list : findChildren<QAbstractItemView*>()) list->setDragEnabled(false);
    }
};

std::optional<dialogs::files> ask_for_files(const dialogs::file_question& question, bool save) {
    file_dialog dialog{question.title, question.folder};
    dialog.setAcceptMode(save ? QFileDialog::AcceptSave : QFileDialog::AcceptOpen);
    // `several` goes first and implies existing files, whatever `must_exist` says.
    dialog.setFileMode(question.several      ? QFileDialog::ExistingFiles
                       : question.must_exist ? QFileDialog::ExistingFile
                                             : QFileDialog::AnyFile);
    dialog.setOption(QFileDialog::DontConfirmOverwrite, !question.overwrite_asks);
    auto kinds = question.kinds;
    kinds.replaceInStrings("*.*", "*");  // files without a dot too
    dialog.setNameFilters(kinds);
    // `kind` counts from 1, so 2 selects `kinds[1]`; a number outside the list leaves the dialog's
    // own choice.
    if (question.kind >= 1 && question.kind <= kinds.size())
        dialog.selectNameFilter(kinds[question.kind - 1]);
    if (!question.name.isEmpty())
        dialog.selectFile(question.name);
    auto* files = dialog.findChild<QFileSystemModel*>();
    const auto complete = [&] {
        // Qt takes only Latin characters for a pattern.
        static const QRegularExpression patterns{R"(\(([^()]*)\)$)"};
        files->setNameFilters(patterns.match(dialog.selectedNameFilter()).captured(1).split(' ', Qt::SkipEmptyParts));
        // The overwrite question must name the file that will be written.
        const auto ending = dialog.selectedNameFilter().section("*.", 1, 1).section(QRegularExpression{"[ ;)]"}, 0, 0);
        // "Text (*.txt *.doc)" gives "txt", the first pattern's ending; "All (*)" has no "*." and
        // gives none.
        dialog.setDefaultSuffix(save ? ending : "");
    };
    // The signal comes only when the user changes the filter, so the first one is applied here.
    complete();
    QObject::connect(&dialog, &QFileDialog::filterSelected, &dialog, complete);
    if (dialog.exec() != QDialog::Accepted)
        return {};
    // Counts from 1 again; a filter that isn't in the list gives -1 + 1 = 0.
    return dialogs::files{dialog.selectedFiles(), static_cast<int>(kinds.indexOf(dialog.selectedNameFilter())) + 1};
}

std::optional<colour> ask_for_colour(colour first, std::array<colour, 16>& own) {
    // Qt keeps one set of custom colours for the whole program, so the caller's are put in before
    // each use.
    for (int i = 0; i < 16; ++i) QColorDialog::setCustomColor(i, resolve(own[static_cast<std::size_t>(i)]));
    const QColor chosen = QColorDialog::getColor(resolve(first), QApplication::activeWindow());
    const auto code = [](const QColor& one) { return rgb(one.red(), one.green(), one.blue()); };
    // Read back before the check for Cancel: custom colours that the user has mixed are kept even
    // when none is chosen.
    for (int i = 0; i < 16; ++i) own[static_cast<std::size_t>(i)] = code(QColorDialog::customColor(i));
    if (!chosen.isValid())
        return {};
    return code(chosen);
}

}  // namespace

dialogs& the_dialogs() {
    static dialogs real{
        [](const dialogs::file_question& question) { return ask_for_files(question, false); },
        [](const dialogs::file_question& question) { return ask_for_files(question, true); },
        [](const QString& caption) -> std::optional<QString> {
            file_dialog dialog{caption, {}};
            // `ShowDirsOnly` works only in this mode.
            dialog.setFileMode(QFileDialog::Directory);
            dialog.setOption(QFileDialog::ShowDirsOnly);
            if (dialog.exec() != QDialog::Accepted)
                return {};
            return dialog.selectedFiles().value(0);
        },
        [](const QFont& first, bool fixed_pitch_only) -> std::optional<QFont> {
            // In Chinese, Qt doesn't find "Bold" by itself.
            QFont start = first;
            start.setStyleName(QFontInfo{first}.styleName());
            QFontDialog dialog{start, QApplication::activeWindow()};
            dialog.setOption(QFontDialog::MonospacedFonts, fixed_pitch_only);
            // It shows the nearest font that it knows, in whole points.
            const QFont shown = dialog.currentFont();
            if (dialog.exec() != QDialog::Accepted)
                return {};
            // If nothing was changed, the caller's font goes back as it was: 10.5 points would
            // otherwise come back rounded. Without a family there is nothing to keep, so the font
            // shown is returned.
            return dialog.selectedFont() == shown && !first.family().isEmpty() ? first : dialog.selectedFont();
        },
        ask_for_colour,
    };
    return real;
}

}  // namespace host
