#include <QtTest>

#include "host/keys/keyboard.h"

namespace {

/// An X server whose keys have the codes of their signs, below an input method that hands keys on without their time.
struct tried_keyboard : host::keyboard {
    void strike(char key, quint32 at, bool release = false) {
        struct {
            quint8 kind, code;
            quint16 sequence = 0;
            quint32 time;
            std::array<quint32, 6> rest{0, 1};
        } event{static_cast<quint8>(release ? 3 : 2), static_cast<quint8>(key), 0, at};
        nativeEventFilter("xcb_generic_event_t", &event, nullptr);
    }
    void type(char key, quint32 at) {
        strike(key, at);
        strike(key, at + 40, true);
    }
    stroke through(char key, QEvent::Type type = QEvent::KeyPress) {
        return come_through(QKeyEvent{type, key, {}, static_cast<quint32>(key), 0, 0, QString{key}});
    }
    void release_through(const char* keys) {
        for (; *keys; ++keys) through(*keys, QEvent::KeyRelease);
    }
    quint32 sign(quint32 code, quint32) override { return code == '\r' ? 0xff0d : code; }
    void send(const std::array<quint32, 8>& event) override {
        auto anew = event;
        anew[0] |= 0x80;
        sent += static_cast<char>(event[0] >> 8 & 0xff);
        QVERIFY(!nativeEventFilter("xcb_generic_event_t", anew.data(), nullptr));
    }
    QByteArray sent;
};

}  // namespace

class test_keyboard : public QObject {
    Q_OBJECT

private slots:
    void knows_the_time_of_what_comes_late() {
        tried_keyboard keys;
        // The program was busy: two letters became a word, the digits come now.
        for (const auto& [key, at] : {std::pair{'n', 100}, {'i', 200}, {'5', 300}, {'5', 450}})
            keys.type(key, static_cast<quint32>(at));
        keys.release_through("ni");
        QCOMPARE(keys.through('5').at, 300);
        keys.release_through("5");
        const auto last = keys.through('5');
        QCOMPARE(last.at, 450);
        QCOMPARE(last.text, "5");
    }

    /// The program was busy. The first Enter goes to the next box, the second one opens a dialog.
    void keeps_what_is_struck_ahead_for_the_dialog_that_comes() {
        tried_keyboard keys;
        bool comes = false;
        keys.dialog_comes = [&] { return comes; };
        for (const auto& [key, at] : {std::pair{'\r', 100}, {'\r', 200}, {'5', 300}, {'1', 400}})
            keys.strike(key, static_cast<quint32>(at));
        keys.through('\r');
        QTRY_COMPARE(keys.sent, "\r");
        comes = true;
        QCOMPARE(keys.through('\r').at, 200);
        QTest::qWait(30);
        QCOMPARE(keys.sent, "\r");
        comes = false;
        QTRY_COMPARE(keys.sent, "\r51");
        QCOMPARE(keys.through('5').at, 300);
        QCOMPARE(keys.through('1').at, 400);
    }
};

QTEST_GUILESS_MAIN(test_keyboard)
#include "test_keyboard.moc"
