#include <QtTest>

#include "host/window/application.h"
#include "host/window/window.h"

using namespace host;

namespace {

QStringList told;

struct w_second : window {
    w_second() : window{{.width = 800, .height = 600}} {
        open.extend([this] { post([this] { host::close(*this); }); });
        close.extend([] { told << "second closed"; });
    }
};

struct w_first : window {
    w_first() : window{{.width = 800, .height = 600}} {
        open.extend([this] {
            post([this] {
                host::close(*this);
                host::open<w_second>();
            });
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
        run_application(
            argc, argv, [] { open<w_first>(); }, [] { told << "end"; });
        QCOMPARE(told, (QStringList{"second closed", "end"}));
    }
};

QTEST_APPLESS_MAIN(test_application)
#include "test_application.moc"
