/*
 * Checks that wait_for lets neither a due timer nor a posted call run before the waiting code has
 * finished, and when a wait shows a notice. A wait of 50 ms shows none, one of 1200 ms does, and
 * one with a text does after only 150 ms.
 */
#include <QtTest>

#include "host/window/waiting.h"
#include "host/window/window.h"

namespace {

class w_desk : public host::window {
public:
    w_desk() : window{{.width = 2000, .height = 1200}} {}
};

/// How many notices lie in the window.
int notices() {
    return static_cast<int>(host::the<w_desk>()->widget()->windowHandle()->findChildren<QWindow*>().size());
}

}  // namespace

class test_waiting : public QObject {
    Q_OBJECT

private slots:
    void nothing_slips_in() {
        host::open<w_desk>();
        auto& desk = *host::the<w_desk>();
        QTest::qWait(10);
        QStringList order;
        desk.timer.extend([&] {
            desk.set_timer(0);
            order += "timer";
        });
        host::run_later([&] {
            // The timer is due after 10 ms and the call is posted before the first wait, so both
            // are ready long before "answered" is added.
            desk.set_timer(0.01);
            host::run_later([&] { order += "posted"; });
            host::wait_for([] { QThread::msleep(50); });
            QCOMPARE(notices(), 0);
            host::wait_for([] { QThread::msleep(1200); });
            QCOMPARE(notices(), 1);
            host::wait_for([] { QThread::msleep(150); }, "正在等待打印机 ...");
            QCOMPARE(notices(), 1);
            order += "answered";
        });
        QTRY_COMPARE(order.size(), 3);
        QCOMPARE(order.first(), "answered");
        QCOMPARE(notices(), 0);
        host::close(desk);
    }
};

QTEST_MAIN(test_waiting)
#include "test_waiting.moc"
