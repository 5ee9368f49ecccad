/*
 * Lets the thread of the windows hand work to a single other thread, and either block until it is
 * done or go on. While it blocks, wait_for() wakes at intervals to copy the windows' last painted
 * contents to the screen again and, after a while, to put up a notice. Called from any other
 * thread, both functions simply run the work on the spot. Windows can also be told to stop
 * promising answers to pings, which a blocked thread could not give.
 */
#include "host/window/waiting.h"

#include <xcb/xcb.h>

#include <QApplication>
#include <QBackingStore>
#include <QElapsedTimer>
#include <QPainter>
#include <QPointer>
#include <QScreen>
#include <QSemaphore>
#include <QThread>
#include <QThreadPool>
#include <QWindow>
#include <atomic>
#include <optional>
#include <thread>

#include "host/keys/x_server.h"
#include "host/object/object.h"
#include "host/style/style.h"
#include "host/window/window_parts.h"

namespace host {
namespace {

/// Says what the program waits for, in the active window, or on the screen when there is none. It is painted directly:
/// no event loop runs meanwhile.
class notice {
public:
    // Over a window the position is relative to that window, otherwise to the primary screen. The
    // picture is painted once, here; show() only copies it again.
    notice(QWindow* over, const char* says) : text{says}, window_{new QWindow{over}}, paper_{window_} {
        const QRect area{{}, QFontMetrics{QApplication::font()}.size(0, text) + QSize{48, 24}};
        const QRect around = over ? QRect{{}, over->size()} : QGuiApplication::primaryScreen()->geometry();
        window_->setFlags(Qt::ToolTip | Qt::WindowStaysOnTopHint | Qt::WindowTransparentForInput |
                          Qt::WindowDoesNotAcceptFocus);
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
    // When the window below has gone first, it has deleted this one and the pointer is null, so
    // nothing is deleted twice.
    ~notice() { delete window_; }

    void show() {
        if (window_)
            paper_.flush(QRect{{}, window_->size()});
    }

    const QString text;

private:
    QPointer<QWindow> window_;  ///< deleted with the window that it lies in
    QBackingStore paper_;
};

/// Exists from the first long wait of a script until the script has ended.
class patience {
public:
    patience() { since_.start(); }

    void keep_windows_visible(const char* notice) {
        // Paint events are not handled while the thread blocks, so the contents come from the
        // backing stores. A window that has not painted yet has an empty one and is passed over.
        for (const auto* top : QApplication::topLevelWidgets())
            if (top->isVisible() && top->backingStore() && !top->backingStore()->size().isEmpty())
                top->backingStore()->flush(top->rect(), top->windowHandle());
        // The clock runs from the script's first long wait, not from this one, so several shorter
        // waits bring up the notice too once a second has passed. A different text replaces the
        // notice.
        if ((!notice_ || notice_->text != notice) && since_.hasExpired(1000))
            notice_.emplace(
                open_windows::active() ? open_windows::active()->widget()->window()->windowHandle() : nullptr, notice);
        if (notice_)
            notice_->show();
    }

private:
    QElapsedTimer since_;
    std::optional<notice> notice_;
};

/// Returns the other thread, on which that of the windows lets work run. Null when any other thread asks.
QThreadPool* thread_for_windows() {
    // Remembered, because the thread of the windows still uses the other one after QApplication has ended.
    static std::atomic<std::thread::id> windows;
    const auto* application = QCoreApplication::instance();
    if (qobject_cast<const QApplication*>(application) && QThread::currentThread() == application->thread())
        windows = std::this_thread::get_id();
    // Until a QApplication has been seen, the stored id stands for no thread and equals no
    // caller's, so work runs directly.
    if (windows.load() != std::this_thread::get_id())
        return nullptr;
    // A single thread that never expires takes the work in the order in which it was started. The
    // pool is never deleted, so it can still be used after QApplication has ended.
    static auto* const one = [] {
        auto* pool = new QThreadPool;
        pool->setMaxThreadCount(1);
        pool->setExpiryTimeout(-1);
        return pool;
    }();
    return one;
}

}  // namespace

void wait_for(const std::function<void()>& work, const char* notice) {
    auto* thread = thread_for_windows();
    // This also covers work that itself calls wait_for(): queued, it would wait for the very
    // thread that it occupies.
    if (!thread)
        return work();
    static auto& done = *new QSemaphore;
    static auto& patience = *new std::optional<host::patience>;
    // Capturing by reference holds because wait_for() does not return before the release. Work
    // started earlier by run_meanwhile() is done first and lengthens the wait.
    thread->start([&work] {
        work();
        done.release();
    });
    // Work done within 20 ms leaves the windows alone and starts no clock.
    if (done.tryAcquire(1, 20))
        return;
    // After the application has ended there are no windows to keep up, and the loop below only
    // waits.
    const bool shows_windows = QCoreApplication::instance();
    if (!patience && shows_windows) {
        patience.emplace();
        // One patience serves all the long waits until this runs, so that its clock and notice
        // carry over from one to the next.
        run_later([] { patience.reset(); });
    }
    while (!done.tryAcquire(1, 100))
        if (shows_windows)
            patience->keep_windows_visible(notice);
}

void run_meanwhile(std::function<void()> work) {
    auto* thread = thread_for_windows();
    // Here the work is already done when this returns.
    if (!thread)
        return work();
    thread->start(std::move(work));
}

void promise_no_answer(const QWindow& window) {
    auto* const server = x_server();
    if (!server)
        return;
    static const auto protocols = x_atom("WM_PROTOCOLS"), ping = x_atom("_NET_WM_PING");
    const auto id = static_cast<xcb_window_t>(window.winId());
    // The other protocols, such as the request to close, must stay. So the list is read, up to 16
    // atoms, and written back without the ping.
    const auto request = xcb_get_property(server, false, id, protocols, XCB_ATOM_ATOM, 0, 16);
    const std::unique_ptr<xcb_get_property_reply_t, decltype(&free)> reply{
        xcb_get_property_reply(server, request, nullptr), free};
    if (!reply)
        return;
    const auto* first = static_cast<const xcb_atom_t*>(xcb_get_property_value(reply.get()));
    std::vector<xcb_atom_t> kept(first, first + reply->value_len);
    std::erase(kept, ping);
    xcb_change_property(server, XCB_PROP_MODE_REPLACE, id, protocols, XCB_ATOM_ATOM, 32, kept.size(), kept.data());
}

}  // namespace host
