#include <QtTest>

#include "host/window/application.h"
#include "host/window/controls.h"
#include "host/window/window.h"
#include "tests/support/user.h"

namespace {

struct w_boxes : host::window {
    w_boxes() : window{{.width = 3000, .height = 1600, .title = "控件"}} {}
    host::single_line_edit name{*this, {.x = 50, .y = 50, .width = 600, .height = 88, .taborder = 10}};
    host::check_box print{*this, {.x = 50, .y = 200, .width = 600, .height = 88, .text = "打印", .taborder = 20}};
    host::command_button ok{*this, {.x = 50, .y = 350, .width = 300, .height = 100, .text = "确定", .taborder = 30}};
};

w_boxes& shown() {
    return *host::the<w_boxes>();
}

}  // namespace

/// Each kind of control once, by mouse and by keyboard.
class test_each_control : public QObject {
    Q_OBJECT

private slots:
    void init() {
        host::open<w_boxes>();
        QVERIFY(QTest::qWaitForWindowActive(shown().widget()));
        QTest::qWait(350);
    }
    void cleanup() {
        host::close(host::the<w_boxes>());
        host::run_posted();
    }

    void boxes() {
        user::click(shown().name);
        user::type("Ab,c 张");
        QTRY_COMPARE(shown().name.text(), "Ab,c 张");
        user::type_into(shown().name, "x");
        QTRY_COMPARE(shown().name.text(), "x");
        user::click(shown().print);
        QVERIFY(shown().print.checked());
        shown().ok.clicked.extend([] { host::message_box("提示", "..."); });
        user::in_next_window([] {
            QTest::qWait(350);
            user::press(Qt::Key_Return);
        });
        user::click(shown().ok);
        QVERIFY(!QApplication::activeModalWidget());
    }
};

QTEST_MAIN(test_each_control)
#include "test_each_control.moc"
