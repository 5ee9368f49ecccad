/*
 * Holds the queues behind events: functions to run later and closed objects to delete. Both are
 * worked off by calls queued in Qt's event loop. event_scope marks that an event is running, and
 * closed objects are deleted only when none is. Errors go to stderr and, through the same queue,
 * to the report function.
 */
#include <QCoreApplication>
#include <QScopeGuard>
#include <QThread>
#include <cstdio>
#include <deque>

#include "host/object/object.h"
#include "host/object/script_error.h"

namespace host {
namespace {

struct dispatcher {
    // The event loop in which the innermost running event was started; -1 while none is running.
    int running_level = -1;
    std::deque<std::function<void()>> posted;
    std::vector<std::unique_ptr<object>> closed;
    std::function<void(const QString&)> report;
    bool reporting = false;
    // Belongs to the thread that first calls the_dispatcher; queued calls run there.
    QObject receiver;
};

dispatcher& the_dispatcher() {
    // Never destroyed: closed windows must not outlive the QApplication, as statics would.
    static auto& it = *new dispatcher;
    return it;
}

// Does nothing while an event runs; the end of the outermost event_scope queues it again. The list
// is moved out first, so that objects closed by destructors land in a new one, for the next round.
void free_closed() {
    auto& d = the_dispatcher();
    while (d.running_level < 0 && !d.closed.empty()) {
        // Destructors may close further objects.
        const auto closed = std::exchange(d.closed, {});
    }
}

void run_first_posted() {
    auto& d = the_dispatcher();
    // run_posted may have emptied the queue before this call came.
    if (d.posted.empty())
        return;
    const auto function = std::move(d.posted.front());
    // Taken out before it runs: the function may open a modal window, whose event loop goes on
    // with the next one.
    d.posted.pop_front();
    dispatch(function);
}

/// Calls a function from Qt's event loop, also from that of an open modal window.
void call_from_event_loop(void (*function)()) {
    QMetaObject::invokeMethod(&the_dispatcher().receiver, function, Qt::QueuedConnection);
}

void report_text(const QString& text) {
    std::fprintf(stderr, "%s\n", qUtf8Printable(text));
    auto& d = the_dispatcher();
    if (!d.report || d.reporting)
        return;
    // Stays set until the report has returned. Errors in the meantime go to stderr only, so a
    // failing report can't set off another one.
    d.reporting = true;
    run_later([&d, text] {
        const auto done = qScopeGuard([&d] { d.reporting = false; });
        dispatch([&] { d.report(text); });
    });
}

}  // namespace

event_scope::event_scope() : outer_level_{the_dispatcher().running_level} {
    const int level = QThread::currentThread()->loopLevel();
    // True for the first event in its event loop. A click in the main loop has level 1 against -1;
    // an event that its script calls has 1 against 1, so false; one in a modal window opened there
    // has 2 against 1.
    outermost_ = level > outer_level_;
    the_dispatcher().running_level = level;
}

event_scope::~event_scope() {
    auto& d = the_dispatcher();
    // Scopes must end in the reverse order of their start, or a wrong level is restored.
    d.running_level = outer_level_;
    if (outer_level_ < 0 && !d.closed.empty())
        call_from_event_loop(free_closed);
}

void run_later(std::function<void()> function) {
    auto& receiver = the_dispatcher().receiver;
    // The queue has no lock, so other threads hand the function over to the receiver's thread.
    if (QThread::currentThread() != receiver.thread()) {
        QMetaObject::invokeMethod(
            &receiver, [function = std::move(function)] { run_later(function); }, Qt::QueuedConnection);
        return;
    }
    the_dispatcher().posted.push_back(std::move(function));
    call_from_event_loop(run_first_posted);
}

// Also runs what those functions post in turn, so it returns only once nothing new is added.
void run_posted() {
    while (!the_dispatcher().posted.empty()) run_first_posted();
    free_closed();
}

void free_later(std::unique_ptr<object> closed) {
    the_dispatcher().closed.push_back(std::move(closed));
    // Has no effect if it arrives while an event runs, say in a modal window; the object then
    // waits for the end of the outermost event.
    call_from_event_loop(free_closed);
}

void set_error_report(std::function<void(const QString&)> report) {
    the_dispatcher().report = std::move(report);
}

void report_error() {
    try {
        // Throws the current exception again to learn its type, so this may only be called while
        // one is being handled.
        throw;
    } catch (const script_error& error) {
        report_text(QString{"%1 (%2)"}.arg(QString::fromStdString(error.what())).arg(error.number()));
    } catch (const std::exception& error) {
        report_text(QString::fromStdString(error.what()));
    }
}

void throw_null_object() {
    throw script_error{script_error::null_object, "对象不存在"};
}

}  // namespace host
