#include "host/window/application.h"

#include <QApplication>
#include <QMessageBox>
#include <QPushButton>
#include <QScreen>

#include "host/object/object.h"
#include "host/object/script_error.h"
#include "host/window/focus.h"
#include "host/window/input.h"
#include "host/window/style.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

std::function<int(const shown_message&)> answer_in_place;
std::function<void()> halt_in_place;

QMessageBox::Icon symbol(icon icon) {
    switch (icon) {
        case icon::information:
            return QMessageBox::Information;
        case icon::stop_sign:
            return QMessageBox::Critical;
        case icon::exclamation:
            return QMessageBox::Warning;
        case icon::question:
            return QMessageBox::Question;
        default:
            return QMessageBox::NoIcon;
    }
}

}  // namespace

int run_application(int argc, char** argv, const std::function<void()>& open, const std::function<void()>& close) {
    QApplication application{argc, argv};
    prepare_toolkit();
    set_error_report([](const QString& text) { message_box("程序错误", text, icon::stop_sign); });
    const auto as_event = [](const std::function<void()>& script) {
        dispatch([&] {
            script();
            return 0;
        });
        run_posted();
    };
    as_event(open);
    if (!opening::windows().empty()) {
        opening::when_empty() = [] { QCoreApplication::quit(); };
        QApplication::exec();
        opening::when_empty() = nullptr;
    }
    as_event(close);
    return 0;
}

void halt() {
    if (!halt_in_place)
        std::_Exit(0);
    halt_in_place();
    throw script_error{script_error::failed_call, "HALT"};
}

void set_halt(std::function<void()> replacement) {
    halt_in_place = std::move(replacement);
}

int message_box(const QString& title, const QString& text, icon icon, buttons buttons, int default_button) {
    if (answer_in_place)
        return answer_in_place({title, text, icon, buttons, default_button});
    prepare_toolkit();
    auto content = text;
    content.replace("\r\n", "\n").replace('\r', '\n');
    auto* parent = opening::active() ? opening::active()->widget() : nullptr;
    QMessageBox box{symbol(icon), title, content, QMessageBox::NoButton, parent};
    box.setTextFormat(Qt::PlainText);
    QList<QPushButton*> choices;
    const auto add = [&](const char* caption, QMessageBox::ButtonRole role) {
        choices.push_back(box.addButton(caption, role));
        choices.back()->setMinimumSize(84, 28);
    };
    add(buttons == buttons::yes_no ? "是" : "确定", QMessageBox::AcceptRole);
    if (buttons != buttons::ok)
        add(buttons == buttons::yes_no ? "否" : "取消", QMessageBox::RejectRole);
    box.setDefaultButton(choices[std::clamp<qsizetype>(default_button, 1, choices.size()) - 1]);
    box.setEscapeButton(choices.back());
    QApplication::setOverrideCursor(Qt::ArrowCursor);
    box.exec();
    QApplication::restoreOverrideCursor();
    return std::max(1, static_cast<int>(choices.indexOf(static_cast<QPushButton*>(box.clickedButton()))) + 1);
}

void set_message_box(std::function<int(const shown_message&)> answer) {
    answer_in_place = std::move(answer);
}

bool key_down(int code) {
    return input::state().is_down(code);
}

QString typed_text() {
    return input::state().typed_text();
}

void press_tab() {
    if (auto* here = focus::current())
        input::state().press(here->widget()->focusWidget() ? here->widget()->focusWidget() : here->widget(),
                             Qt::Key_Tab);
}

void show_hour_glass() {
    if (QApplication::overrideCursor() && QApplication::overrideCursor()->shape() == Qt::WaitCursor)
        return;
    QApplication::setOverrideCursor(Qt::WaitCursor);
    run_later([] { QApplication::restoreOverrideCursor(); });
}

int screen_width() {
    return QGuiApplication::primaryScreen()->size().width();
}
int screen_height() {
    return QGuiApplication::primaryScreen()->size().height();
}

}  // namespace host
