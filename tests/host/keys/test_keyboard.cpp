/*
 * Drives a host::keyboard with hand-made X events and records which keys it lets through, and in
 * what order. A key that the filter holds back can come back through send, which marks it and
 * feeds it in again a millisecond later, so the tests need a running event loop. What arrives is
 * gathered in through, and handled then plays the part of the program that reacts to the key.
 */
#include <QtTest>

#include "host/keys/keyboard.h"

namespace {

/// A keyboard with an imitated X server, whose key codes are characters.
struct tried_keyboard : host::keyboard {
    void press(char key, quint32 at) {
        feed({.response_type = XCB_KEY_PRESS, .detail = static_cast<quint8>(key), .time = at});
    }
    void release(char key, quint32 at) {
        feed({.response_type = XCB_KEY_RELEASE, .detail = static_cast<quint8>(key), .time = at});
    }
    void type(const char* keys) {
        // The keys are 2 ms apart from 100 on, so "abc" is pressed at 100, 102 and 104.
        for (quint32 at = 100; *keys; ++keys, at += 2) press(*keys, at);
    }
    void feed(xcb_key_press_event_t event) {
        // A true from the filter means that it has kept the event. The mask takes off the mark
        // that send sets, so that a key that was sent again still counts as a press; releases pass
        // the filter but are not recorded.
        if (nativeEventFilter("xcb_generic_event_t", &event, nullptr) || (event.response_type & 0x7f) != XCB_KEY_PRESS)
            return;
        through += static_cast<char>(event.detail);
        held = event.state;
        if (handled)
            handled();
    }
    bool send(xcb_key_press_event_t key) override {
        // X sets this same bit on events that come from a client instead of the keyboard, and by
        // it the filter can tell its own keys from new ones.
        key.response_type |= 0x80;
        // The lambda owns a copy of the event, and alive as the context drops the timer when the
        // keyboard is gone.
        QTimer::singleShot(1, &alive, [this, key] { feed(key); });
        return true;
    }

    QObject alive;
    QByteArray through;
    quint16 held = 0;  ///< with the last key
    std::function<void()> handled;
};

}  // namespace

class test_keyboard : public QObject {
    Q_OBJECT

private slots:
    void hands_on_one_key_after_the_other() {
        tried_keyboard keys;
        keys.type("abc");
        // The first key passes at once, while the two behind it wait for their turn in the event
        // loop.
        QCOMPARE(keys.through, "a");
        QTRY_COMPARE(keys.through, "abc");
        // By now nothing waits any more, so the next key passes at once again.
        QTest::qWait(20);
        keys.type("d");
        QCOMPARE(keys.through, "abcd");
    }

    void keeps_what_is_typed_ahead_for_the_dialog_that_opens() {
        tried_keyboard keys;
        bool opens = false;
        keys.dialog_opens = [&] { return opens; };
        keys.type("\r51");
        // The keys were pressed at 100, 102 and 104. The click at 103 therefore has to run between
        // the 5 and the 1, even though it was handed over after both.
        QVERIFY(keys.run_behind(103, [&] { keys.through += "click"; }));
        opens = true;
        QTest::qWait(30);
        QCOMPARE(keys.through, "\r");
        opens = false;
        QTRY_COMPARE(keys.through, "\r5click1");
        // The last key was typed ahead of the dialog. A key that waited only for a finger, as in
        // the next test, is not early.
        QVERIFY(keys.is_early());
        // No key waits any more, so there is nothing to run behind and the answer is false.
        QVERIFY(!keys.run_behind(200, [] {}));
    }

    /// Keys that are pressed during a tap are meant for what it leads to.
    void keeps_keys_while_a_finger_taps() {
        tried_keyboard keys;
        bool taps = true;
        keys.finger_taps = [&] { return taps; };
        keys.press('1', 100);
        QTest::qWait(30);
        QCOMPARE(keys.through, "");
        taps = false;
        QTRY_COMPARE(keys.through, "1");
        QVERIFY(!keys.is_early());
    }

    /// For a letter that was typed on a button, whose script leads to a box.
    void presses_a_key_again_before_the_next() {
        tried_keyboard keys;
        QList<bool> again;
        keys.handled = [&] {
            // Runs for both passes of the x. The second request is refused, or the x would come
            // again without end and the y would never have its turn.
            if (keys.through.endsWith('x'))
                again += keys.press_again();
        };
        keys.type("xy");
        QTRY_COMPARE(keys.through, "xxy");
        QCOMPARE(again, (QList{true, false}));
    }

    void the_number_pad_works_as_with_num_lock() {
        constexpr quint16 num_lock = XCB_MOD_MASK_2, shift = XCB_MOD_MASK_SHIFT, ctrl = XCB_MOD_MASK_CONTROL;
        constexpr quint8 four = 83, zero = 90, letter = 38;
        // A pad key comes out with Num Lock set in each case. Shift stays if Num Lock was off and
        // is taken away if it was on; Ctrl stays, and a letter keeps its state as it is.
        for (const auto& [code, held, expected] : {std::tuple{four, quint16{0}, num_lock},
                                                   {four, shift, quint16{shift | num_lock}},  // an arrow
                                                   {zero, quint16{shift | num_lock}, num_lock},
                                                   {four, ctrl, quint16{ctrl | num_lock}},
                                                   {letter, shift, shift}}) {
            tried_keyboard keys;
            keys.feed({.response_type = XCB_KEY_PRESS, .detail = code, .time = 100, .state = held});
            QTRY_COMPARE(keys.through.size(), 1);
            QCOMPARE(keys.held, expected);
        }
    }

    void knows_a_held_key_also_when_it_has_waited() {
        tried_keyboard keys;
        QList<bool> repeats;
        keys.handled = [&] { repeats += keys.repeats(); };
        keys.press('\r', 100);
        // X reports a held key as a release and a press with the same time. The last pair, 700 and
        // 800, is a real second press. All events are fed in one go, so the answer must come from
        // their times and not from when they are handled.
        for (const quint32 at : {600, 640}) {
            keys.release('\r', at);
            keys.press('\r', at);
        }
        keys.release('\r', 700);
        keys.press('\r', 800);
        QTRY_COMPARE(repeats, (QList{false, true, true, false}));
    }
};

QTEST_GUILESS_MAIN(test_keyboard)
#include "test_keyboard.moc"
