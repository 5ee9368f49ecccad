/*
 * Checks how events of host objects run their handlers: directly, by name, posted for later,
 * inside nested event loops and when a script fails. Handlers write what they do into one shared
 * list, reported, and the tests compare its order. The list is cleared before each test, and what
 * is still posted runs after it, so nothing reaches the next.
 */
#include <QtTest>

#include "host/object/event.h"
#include "host/object/message.h"
#include "host/object/script_error.h"

namespace {

QStringList reported;

struct window : host::object {
    ~window() override { reported += "freed"; }
    // Ends the object's life for the script, while its memory stays until the owner frees it.
    void close() { retire(); }

    host::event<> clicked{*this, "clicked"};
    host::event<int, QString> changed{*this, "changed"};
};

}  // namespace

class test_event : public QObject {
    Q_OBJECT

private slots:
    void init() { reported.clear(); }
    void cleanup() {
        host::run_posted();
        host::set_error_report({});
    }

    void runs_the_ancestor_first();
    void answers_to_its_name();
    void may_change_while_it_runs();
    void posts_in_order();
    void goes_on_while_a_window_is_modal();
    void keeps_what_is_closed_in_its_own_event();
    void an_error_ends_script_and_callers();
    void an_error_stays_inside_its_event_loop();
    void reports_a_failing_timer_once();
};

void test_event::runs_the_ancestor_first() {
    window w;
    w.changed.extend([](int, const QString& text) { reported += "ancestor " + text; });
    // A handler that returns a value sets the result of the event, here 4 + 1. The last one
    // returns nothing and leaves the 5 alone. Handlers may also take fewer parameters than the
    // event has.
    w.changed.extend([](int number, auto) { return number + 1; });
    w.changed.extend([] { reported += "descendant"; });
    QCOMPARE(w.changed(4, "a"), 5);
    QCOMPARE(reported, (QStringList{"ancestor a", "descendant"}));

    // Throws out all three handlers, so reported doesn't grow.
    w.changed.replace([] { return 7; });
    QCOMPARE(w.changed(4, "a"), 7);
    QCOMPARE(reported.size(), 2);
}

void test_event::answers_to_its_name() {
    window w;
    w.clicked.extend([] {
        reported += QString{"%1 %2"}.arg(host::message().word_parameter).arg(host::message().long_text);
        return 3;
    });
    // The name is found whatever its case. The number and the text can be read from message() only
    // while the event runs; afterwards the number is 0 again.
    QCOMPARE(w.trigger(u"Clicked", 5, "text"), 3);
    // An event without a handler and a name without an event both give 0 instead of an error.
    QCOMPARE(w.trigger(u"changed"), 0);
    QCOMPARE(w.trigger(u"nothing_of_this_name"), 0);
    QCOMPARE(reported, QStringList{"5 text"});
    QCOMPARE(host::message().word_parameter, 0);
}

void test_event::may_change_while_it_runs() {
    window w;
    w.clicked.extend([&] {
        reported += "first";
        // Replaces the handlers while they run. The run under way still finishes with the old
        // ones, so "second" is reported, and only the next call sees the new one.
        w.clicked.replace([] { reported += "replaced"; });
    });
    w.clicked.extend([] { reported += "second"; });
    w.clicked();
    w.clicked();
    QCOMPARE(reported, (QStringList{"first", "second", "replaced"}));
}

void test_event::posts_in_order() {
    window w;
    auto dead = std::make_unique<window>();
    w.clicked.extend([&] {
        w.changed.post(1, "x");
        // The object is freed before the event loop gets to this, so the post is dropped with it.
        dead->post([] { reported += "never"; });
        w.post([] {
            reported += "posted";
            host::run_later([] { reported += "posted by posted"; });
        });
        // Posted by name without arguments, the event gets 0 and an empty text, hence "changed 0"
        // below.
        w.post(u"changed");
        reported += "clicked";
    });
    w.changed.extend(
        [](int number, const QString& text) { reported += QString{"changed %1%2"}.arg(number).arg(text); });
    w.clicked();
    QCOMPARE(reported, QStringList{"clicked"});
    dead.reset();
    QCoreApplication::processEvents();
    // Posts run in the order in which they were made. What a post itself puts off waits for the
    // next round, so that a chain of posts can't hold up the event loop.
    QCOMPARE(reported, (QStringList{"clicked", "freed", "changed 1x", "posted", "changed 0"}));
    QCoreApplication::processEvents();
    QCOMPARE(reported.last(), "posted by posted");
}

void test_event::goes_on_while_a_window_is_modal() {
    window w;
    w.clicked.extend([&] {
        w.post([&] { reported += "posted"; });
        QEventLoop modal;
        QTimer::singleShot(1, [&] {
            w.changed.post(2, "");
            // The quit is posted too, behind changed, so the loop can't end before "by timer" is
            // reported.
            w.post([&] { modal.quit(); });
        });
        modal.exec();
        reported += "closed";
    });
    w.changed.extend([] { reported += "by timer"; });
    w.clicked();
    QCOMPARE(reported, (QStringList{"posted", "by timer", "closed"}));
}

void test_event::keeps_what_is_closed_in_its_own_event() {
    auto made = std::make_unique<window>();
    const host::ref<window> w{*made};
    const host::ref<host::object> base{w};
    QVERIFY(w && base && !w.is_null());
    w->clicked.extend([&made, w] {
        // The reference turns false here, long before the memory is freed. The handler is still
        // running inside this object, so free_later has to keep it through the modal loop as well;
        // otherwise "freed" would stand before "dead".
        made->close();
        host::free_later(std::move(made));
        QEventLoop modal;
        QTimer::singleShot(0, &modal, &QEventLoop::quit);
        modal.exec();
        reported += w ? "alive" : "dead";
    });
    w->clicked();
    QCOMPARE(reported, QStringList{"dead"});
    // A reference to something closed is false but not null; only one that was never set is null.
    QVERIFY(!w && !base && !w.is_null() && host::ref<window>{}.is_null());
    QCoreApplication::processEvents();
    QCOMPARE(reported, (QStringList{"dead", "freed"}));
}

void test_event::an_error_ends_script_and_callers() {
    host::set_error_report([](const QString& text) { reported += text; });
    window w;
    const host::ref<window> nobody;
    w.changed.extend([&] {
        // Calling through a reference to nothing raises the error. It ends this handler, the next
        // handler of changed and the clicked script that called it.
        nobody->clicked();
        reported += "never";
    });
    w.changed.extend([] { reported += "never"; });
    w.clicked.extend([&] {
        w.changed(1, "");
        reported += "never";
    });
    w.clicked();
    // The report is posted, not shown in the midst of the failing script, and there is one for the
    // whole chain of callers.
    QCOMPARE(reported, QStringList{});
    host::run_posted();
    QCOMPARE(reported.size(), 1);
    QVERIFY(reported[0].contains("20502"));
}

void test_event::an_error_stays_inside_its_event_loop() {
    window w;
    w.changed.extend([] { throw host::script_error{host::script_error::failed_call, "timer"}; });
    w.clicked.extend([&] {
        QEventLoop modal;
        QTimer::singleShot(0, [&] {
            // The error must end within this call. If it went further, the quit would be skipped
            // and the modal loop would never end.
            w.changed(1, "");
            modal.quit();
        });
        modal.exec();
        // An error in a handler that Qt calls at once, in the midst of this script, doesn't reach the script either.
        host::dispatch([&] { return w.changed(1, ""); });
        reported += "goes on";
    });
    w.clicked();
    QCOMPARE(reported, QStringList{"goes on"});
}

void test_event::reports_a_failing_timer_once() {
    window w;
    w.changed.extend([] { throw host::script_error{host::script_error::failed_call, "timer"}; });
    host::set_error_report([&](const QString&) {
        reported += "shown";
        // Fails again while the report is being shown, which must not lead to another report and
        // so to an endless row of them.
        w.changed(1, "");
    });
    w.changed(1, "");
    w.changed(1, "");
    host::run_posted();
    // Two failures before the report and one during it make a single report. Once it is over, a
    // new failure is reported again.
    QCOMPARE(reported, QStringList{"shown"});
    w.changed(1, "");
    host::run_posted();
    QCOMPARE(reported.size(), 2);
}

QTEST_GUILESS_MAIN(test_event)
#include "test_event.moc"
