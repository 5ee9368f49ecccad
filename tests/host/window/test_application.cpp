/*
 * Runs a whole program in which the first window closes before the second one opens, and checks
 * that it goes on until no window is left. The timer of w_first closes it and opens w_second; the
 * timer of w_second notes that the program still runs and closes the last window, after which the
 * end handler adds "end".
 */
#include <QtTest>

#include "host/window/application.h"
#include "host/window/window.h"

using namespace host;

namespace {

QStringList happened;

struct w_second : window {
    w_second() : window{{.width = 800, .height = 600}} {
        open.extend([this] { set_timer(0.05); });
        timer.extend([this] {
            happened << "second still open";
            host::close(*this);
        });
    }
};

/// Closes in the event loop, not in `open`: what `open` posts has to run first.
struct w_first : window {
    w_first() : window{{.width = 800, .height = 600}} {
        open.extend([this] { set_timer(0.001); });
        timer.extend([this] {
            host::close(*this);
            host::open<w_second>();
        });
    }
};

}  // namespace

class test_application : public QObject {
    Q_OBJECT

private slots:
    void ends_when_no_window_is_left() {
        int argc = 1;
        char name[] = "test", *argv[] = {name, nullptr};
        // An error ends neither the program nor its windows, and is noted.
        QFile log{"error.log"};
        // Without this, an entry left by an earlier run could satisfy the check of the log below.
        log.remove();
        QCoreApplication::setApplicationVersion("1.1");
        // Messages are answered with 1 at once, so that none waits for a user.
        set_message_box([](const shown_message&) { return 1; });
        const auto open_and_fail = [] {
            open<w_first>();
            throw std::runtime_error{"坏了"};
        };
        run_application(argc, argv, open_and_fail, [] { happened << "end"; });
        QCOMPARE(happened, (QStringList{"second still open", "end"}));
        QVERIFY(log.open(QFile::ReadOnly));
        const auto noted = QString::fromUtf8(log.readAll());
        QVERIFY2(noted.endsWith(" 程序错误: 坏了 版本: 1.1\n\n"), qPrintable(noted));
    }
};

QTEST_APPLESS_MAIN(test_application)
#include "test_application.moc"
