#include "host/window/waiting.h"

#include <QApplication>
#include <QBackingStore>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QPainter>
#include <QPointer>
#include <QScreen>
#include <QSemaphore>
#include <QThread>
#include <QWindow>
#include <atomic>
#include <optional>
#include <thread>

#include "host/object/object.h"
#include "host/style/style.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

/// It lies in its window, or on the screen when there is none, and paints itself without an event.
class notice {
public:
    explicit notice(QWindow* over) : window_{new QWindow{over}}, paper_{window_} {
        const QString text = "正在等待服务器 ...";
        const QRect area{{}, QFontMetrics{QApplication::font()}.size(0, text) + QSize{48, 24}};
        const QRect around = over ? QRect{{}, over->size()} : QGuiApplication::primaryScreen()->geometry();
        window_->setFlags(Qt::ToolTip | Qt::WindowTransparentForInput | Qt::WindowDoesNotAcceptFocus);
        const QPoint below_the_middle{around.center().x(), around.top() + around.height() * 3 / 4};
        window_->setGeometry(area.translated(below_the_middle - area.center()));
        window_->show();
        paper_.resize(area.size());
        paper_.beginPaint(area);
        QPainter painter{paper_.paintDevice()};
        painter.setFont(QApplication::font());
        painter.fillRect(area, QColor{tone::surface});
        draw_edge(painter, area, QColor{tone::accent});
        painter.setPen(QColor{tone::ink});
        painter.drawText(area, Qt::AlignCenter, text);
        painter.end();
        paper_.endPaint();
    }
    ~notice() { delete window_; }

    void show() {
        if (window_)
            paper_.flush(QRect{{}, window_->size()});
    }

private:
    QPointer<QWindow> window_;  ///< gone with the one it lies in
    QBackingStore paper_;
};

/// From the first wait of a script until it has ended.
class patience {
public:
    patience() { since_.start(); }

    void keep_windows_visible() {
        for (const auto* top : QApplication::topLevelWidgets())
            if (top->isVisible() && top->backingStore() && !top->backingStore()->size().isEmpty())
                top->backingStore()->flush(top->rect(), top->windowHandle());
        if (!notice_ && since_.hasExpired(1000))
            notice_.emplace(opening::active() ? opening::active()->widget()->window()->windowHandle() : nullptr);
        if (notice_)
            notice_->show();
    }

private:
    QElapsedTimer since_;
    std::optional<notice> notice_;
};

class helper {
public:
    helper() {
        std::thread{[this] {
            for (;;) {
                if (!comes_soon(wanted_))
                    wanted_.acquire();
                (*work_)();
                done_.release();
            }
        }}.detach();
    }
    void start(const std::function<void()>& work) {
        work_ = &work;
        wanted_.release();
    }
    bool ends_within(int milliseconds) { return comes_soon(done_) || done_.tryAcquire(1, milliseconds); }

private:
    /// A server on this computer answers before a thread has fallen asleep and woken up again.
    static bool comes_soon(QSemaphore& one) {
        const QDeadlineTimer end{std::chrono::microseconds{200}};
        while (!one.tryAcquire()) {
            if (end.hasExpired())
                return false;
            std::this_thread::yield();
        }
        return true;
    }

    const std::function<void()>* work_ = nullptr;
    QSemaphore wanted_, done_;
};

}  // namespace

void wait_for(const std::function<void()>& work) {
    // Whoever has asked the helper once goes on to ask it, also when the toolkit has ended.
    static std::atomic<std::thread::id> windows;
    const auto* application = QCoreApplication::instance();
    if (qobject_cast<const QApplication*>(application) && QThread::currentThread() == application->thread())
        windows = std::this_thread::get_id();
    if (windows.load() != std::this_thread::get_id())
        return work();
    static auto& thread = *new helper;
    static auto& patience = *new std::optional<host::patience>;
    thread.start(work);
    if (thread.ends_within(20))
        return;
    if (!patience && application) {
        patience.emplace();
        run_later([] { patience.reset(); });
    }
    while (!thread.ends_within(100))
        if (application)
            patience->keep_windows_visible();
}

}  // namespace host
