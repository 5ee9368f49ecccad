/*
 * Shows a message without modality and blocks its caller in a nested event loop until the dialog
 * finishes, pulling it forward whenever a window that it shuts gets the focus.
 */
#include "host/window/awaited_answer.h"

#include <QApplication>
#include <QEventLoop>

namespace host {

void awaited_answer::wait_for(QDialog& message) {
    // Kept on the stack, so that a message within a message gives the outer one its place back.
    const auto message_before = std::exchange(message_, &message);
    const auto modal_before = std::exchange(modal_below_, QApplication::activeModalWidget());
    QEventLoop until_answered;
    QObject::connect(&message, &QDialog::finished, &until_answered, &QEventLoop::quit);
    QObject::connect(qApp, &QGuiApplication::focusWindowChanged, &until_answered, [&](const QWindow* now) {
        if (message_ == &message && now && shuts(*now))
            come_forward();
    });
    // A modal message would itself become the active modal widget, and shuts() would no longer
    // hold.
    message.setModal(false);
    message.show();
    come_forward();
    until_answered.exec();
    // Restored before the window behind is activated: otherwise the focus handler, still
    // connected, would call the finished message forward.
    message_ = message_before;
    modal_below_ = modal_before;
    if (auto* behind = message.parentWidget())
        behind->window()->activateWindow();
}

bool awaited_answer::shuts(const QWindow& screen) const {
    return message_ && &screen != message_->windowHandle() && QApplication::activeModalWidget() == modal_below_;
}

void awaited_answer::come_forward() {
    message_->raise();
    message_->activateWindow();
}

}  // namespace host
