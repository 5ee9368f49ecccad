/*
 * Asks for the path of a file to open or to save, with Qt's dialog or with a function set by
 * set_file_dialog(), which then answers both kinds of question. Cancelling Qt's dialog gives a
 * null text.
 */
#include "host/window/file_dialog.h"

#include <QApplication>
#include <QFileDialog>

namespace host {
namespace {

std::function<QString(const file_question&)> answer_in_place;

QString ask(const file_question& question, QFileDialog::AcceptMode mode) {
    if (answer_in_place)
        return answer_in_place(question);
    QFileDialog dialog{QApplication::activeWindow(), question.title};
    dialog.setAcceptMode(mode);
    dialog.setFileMode(mode == QFileDialog::AcceptOpen ? QFileDialog::ExistingFile : QFileDialog::AnyFile);
    dialog.setOption(QFileDialog::DontConfirmOverwrite);
    dialog.setDefaultSuffix(question.ending);
    QStringList filters;
    const auto parts = question.filter.split(',');
    // Names and patterns alternate: "Text (*.txt),*.txt" becomes the one filter "Text (*.txt)". A
    // last part without a partner is ignored.
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2)
        filters += u"%1 (%2)"_qs.arg(parts[i].section('(', 0, 0).trimmed(), parts[i + 1].trimmed());
    dialog.setNameFilters(filters);
    return dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString{};
}

}  // namespace

QString ask_open_file(const file_question& question) {
    return ask(question, QFileDialog::AcceptOpen);
}

QString ask_save_file(const file_question& question) {
    return ask(question, QFileDialog::AcceptSave);
}

// An empty function brings Qt's dialog back.
void set_file_dialog(std::function<QString(const file_question&)> answer) {
    answer_in_place = std::move(answer);
}

}  // namespace host
