#include "host/window/application.h"

#include <QApplication>
#include <QGridLayout>
#include <QLabel>
#include <QLibraryInfo>
#include <QMessageBox>
#include <QPushButton>
#include <QScreen>
#include <QSessionManager>
#include <QThreadPool>
#include <QTranslator>
#include <limits>
#include <optional>

#include "host/object/object.h"
#include "host/object/script_error.h"
#include "host/style/font.h"
#include "host/style/style.h"
#include "host/system/files.h"
#include "host/window/controls.h"
#include "host/window/focus.h"
#include "host/window/input.h"
#include "host/window/screen_scale.h"
#include "host/window/screens.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

std::function<int(const shown_message&)> answer_in_place;
std::function<void()> halt_in_place;
bool waiting = false;  ///< whether the pointer is an hour glass

void end_hour_glass() {
    if (std::exchange(waiting, false))
        QApplication::restoreOverrideCursor();
}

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

/// A message box with Chinese buttons. Its text is shown as it is, never as HTML.
class message_window : public QMessageBox {
public:
    explicit message_window(const shown_message& message)
        : QMessageBox{symbol(message.icon), message.title, "", QMessageBox::NoButton,
                      open_windows::active() ? open_windows::active()->widget() : nullptr} {
        auto content = message.text;
        setTextFormat(Qt::PlainText);
        setText(content.replace("\r\n", "\n").replace('\r', '\n'));
        // Centres a single line beside the icon, and makes the box wide enough for its title. A minimum size of the
        // label itself would cut off longer texts.
        if (auto* written = findChild<QLabel*>("qt_msgbox_label"))
            written->setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
        auto& places = static_cast<QGridLayout&>(*layout());
        places.setRowMinimumHeight(0, iconPixmap().height() / iconPixmap().devicePixelRatio());
        places.setColumnMinimumWidth(2, 120);
        const bool question = message.buttons == buttons::yes_no;
        add(question ? "是" : "确定", QMessageBox::AcceptRole);
        if (message.buttons != buttons::ok)
            add(question ? "否" : "取消", QMessageBox::RejectRole);
        setDefaultButton(choices_[std::clamp<qsizetype>(message.default_button, 1, choices_.size()) - 1]);
        setEscapeButton(choices_.back());
        end_hour_glass();
    }

    int answer() const {
        return std::max(1, static_cast<int>(choices_.indexOf(static_cast<QPushButton*>(clickedButton()))) + 1);
    }

protected:
    /// Moves the box below the middle of its window: the amounts and names above stay readable.
    void showEvent(QShowEvent* event) override {
        QMessageBox::showEvent(event);
        if (const auto* over = parentWidget()) {
            const QRect area = over->window()->frameGeometry();
            move(area.center().x() - width() / 2, area.top() + area.height() * 5 / 8 - height() / 2);
            keep_on_screen(*this);
        }
        activateWindow();
    }

    void keyPressEvent(QKeyEvent* event) override {
        QMessageBox::keyPressEvent(event);
        input::state().note_ignored(*event);
    }

private:
    void add(const char* caption, QMessageBox::ButtonRole role) {
        choices_.push_back(addButton(caption, role));
        choices_.back()->setMinimumSize(84, 28);
    }

    QList<QPushButton*> choices_;
};

/// Asks the open windows before the desktop's session ends, and ends the program with it.
class session_client : public QApplication {
public:
    session_client(int& argc, char** argv) : QApplication{argc, argv} {
        connect(this, &QGuiApplication::commitDataRequest, this, [](QSessionManager& session) {
            if (session.allowsInteraction() && !dispatch([] { return open_windows::may_end(); }))
                session.cancel();
        });
    }

protected:
    bool event(QEvent* event) override {
        if (event->type() == QEvent::Quit && !open_windows::all().empty())
            halt();
        return QApplication::event(event);
    }
};

}  // namespace

void prepare_qt() {
    static bool done = false;
    if (std::exchange(done, true))
        return;
    // Qt divides every larger fill among threads, and waits longer for them than one thread would take.
    QThreadPool::globalInstance()->setMaxThreadCount(1);
    QApplication::setStyle(new calm_style);
    QApplication::setAttribute(Qt::AA_DontUseNativeDialogs);  // GNOME's have their buttons the other way round
    QApplication::setFont(font(9));
    // Not Qt but `run_application` decides when the program ends.
    QApplication::setQuitOnLastWindowClosed(false);
    QLocale::setDefault(QLocale{QLocale::Chinese, QLocale::China});
    if (static QTranslator chinese; chinese.load("qtbase_zh_CN", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(&chinese);
    input::state();
    focus::follow_qt();
    follow_screens();
}

int run_application(int argc, char** argv, const std::function<void()>& open, const std::function<void()>& close) {
    // Makes input methods answer each key before the next one is sent: otherwise that one would overtake it.
    for (const char* at_once : {"IBUS_ENABLE_SYNC_MODE", "FCITX_QT_USE_SYNC"}) qputenv(at_once, "1");
    // On Wayland, keys that are typed ahead don't wait for their window.
    constexpr const char* platform = "QT_QPA_PLATFORM";
    const bool chosen = !qEnvironmentVariableIsEmpty(platform);
    if (!chosen)
        qputenv(platform, "xcb;wayland");
    std::optional<screen_scale> scale{std::in_place, argc, argv};
    session_client application{argc, argv};
    scale.reset();
    if (!chosen)
        qunsetenv(platform);  // programs that this one starts choose for themselves
    prepare_qt();
    set_error_report([](const QString& text) {
        log_error(QString{"程序错误: %1 版本: %2"}.arg(text, QCoreApplication::applicationVersion()));
        message_box("程序错误", text, icon::stop_sign);
    });
    const auto as_event = [](const std::function<void()>& script) {
        dispatch(script);
        run_posted();
    };
    as_event(open);
    if (!open_windows::all().empty()) {
        // The script that closes the last window may open another one.
        open_windows::when_empty() = [] {
            run_later([] {
                if (open_windows::all().empty())
                    QCoreApplication::quit();
            });
        };
        QApplication::exec();
        open_windows::when_empty() = nullptr;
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
    const shown_message message{title, text, icon, buttons, default_button};
    int answer = 0;
    if (answer_in_place) {
        answer = answer_in_place(message);
    } else {
        prepare_qt();
        message_window box{message};
        box.exec();
        answer = box.answer();
        if (auto* behind = box.parentWidget())
            input::state().come_back(*behind->window());
    }
    open_windows::raise_answered();
    return answer;
}

void set_message_box(std::function<int(const shown_message&)> answer) {
    answer_in_place = std::move(answer);
}

bool key_down(int code) {
    return input::state().holds(code);
}

QString typed_text() {
    return input::state().text();
}

void type_again() {
    input::state().type_again();
}

void turn_to(control& entry) {
    entry.set_focus();
    if (auto* line = dynamic_cast<line_edit*>(&entry))
        line->select_text(1, std::numeric_limits<int>::max());
}

bool type_into(control* entry) {
    if (!entry || !focus::current() || typed_text().trimmed().isEmpty())
        return false;
    turn_to(*entry);
    type_again();
    return true;
}

void press_tab(bool back) {
    input::state().move_on(back ? Qt::Key_Backtab : Qt::Key_Tab);
}

void show_hour_glass() {
    if (std::exchange(waiting, true))
        return;
    QApplication::setOverrideCursor(Qt::WaitCursor);
    run_later(end_hour_glass);
}

int screen_width() {
    return QGuiApplication::primaryScreen()->size().width();
}
int screen_height() {
    return QGuiApplication::primaryScreen()->size().height();
}

}  // namespace host
