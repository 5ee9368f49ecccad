/*
 * Feeds key strokes with made-up times to a code_rhythm and checks whether it takes them for a
 * scanned code or for typing by hand. The times are plain numbers that the tests add up, so
 * nothing here waits and a slow machine can't change a result. The verdict on Enter settles a
 * whole text, while a verdict on a letter can come earlier, as the last test shows.
 */
#include <QtTest>

#include "host/keys/code_rhythm.h"

using host::code_rhythm;

/// The milliseconds from key to key alone tell who types.
class test_code_rhythm : public QObject {
    Q_OBJECT

private slots:
    void tells_scanners_from_hands_data() {
        QTest::addColumn<QList<int>>("waits");  // before each letter but the first, and before Enter
        QTest::addColumn<bool>("code");
        const auto row = [](const char* name, const QList<int>& waits, bool code) {
            QTest::newRow(name) << waits << code;
        };
        row("a fast scanner", {1, 1, 1, 1, 1, 1, 1}, true);
        row("a slow one", {30, 30, 30, 30, 80}, true);
        // Single waits reach 90 ms, but the eight sum up to 317, about 40 each. The rolled text
        // four rows below averages 45 and is no code, so the limits lie close together.
        row("on a system that stumbles", {70, 10, 30, 12, 60, 15, 30, 90}, true);
        row("a code of three characters", {30, 30, 80}, true);
        row("twelve strokes a second", {83, 83, 83, 83, 83}, false);
        row("the last four keys rolled", {90, 110, 95, 100, 90, 100, 95, 40, 40, 40, 60}, false);
        row("all of a short text rolled", {40, 40, 40, 60}, false);
        row("a quick pair in front", {40, 60, 50, 60}, false);
        row("two digits", {30, 60}, false);
        row("letters of a scanner, Enter of a hand", {5, 5, 5, 5, 150}, false);
        // Enter ends the word here and not the code, so the five quick waits in front must not
        // count for it.
        row("a code without Enter, then a word", {5, 5, 5, 5, 5, 130, 90, 110, 70}, false);
    }
    void tells_scanners_from_hands() {
        QFETCH(QList<int>, waits);
        QFETCH(bool, code);
        code_rhythm rhythm;
        qint64 now = 0;
        // Also a while after something was typed.
        for (const int since : {1000, 300, 300}) {
            // One rhythm serves all three rounds, so nothing that a text leaves behind may change
            // the verdict on the next.
            rhythm.strike(code_rhythm::stroke::letter, now += since);
            // The last wait belongs to Enter: {30, 30, 80} puts letters at 0, 30 and 60 ms and
            // Enter at 140.
            for (const int wait : waits.first(waits.size() - 1))
                rhythm.strike(code_rhythm::stroke::letter, now += wait);
            const auto verdict = rhythm.strike(code_rhythm::stroke::enter, now += waits.back());
            QCOMPARE(verdict == code_rhythm::verdict::code, code);
        }
    }

    void a_code_begins_after_a_pause_or_an_enter() {
        code_rhythm rhythm;
        qint64 now = 0;
        // This Enter has no letters before it. It must still count as a beginning, for the first
        // letter follows after only 5 ms, without a pause.
        rhythm.strike(code_rhythm::stroke::enter, now += 1000);
        for (int i = 0; i < 5; ++i) rhythm.strike(code_rhythm::stroke::letter, now += 5);
        QCOMPARE(rhythm.strike(code_rhythm::stroke::enter, now += 5), code_rhythm::verdict::code);
    }

    void a_long_one_begins_soon_after_any_key() {
        code_rhythm rhythm;
        qint64 now = 0;
        // The first letter comes 150 ms after another key, which is no clear pause. Five letters
        // are then too few for a code, and six are enough.
        for (const auto before : {code_rhythm::stroke::letter, code_rhythm::stroke::other})
            for (const int letters : {5, 6}) {
                rhythm.strike(before, now += 1000);
                rhythm.strike(code_rhythm::stroke::letter, now += 150);
                // Starts at 1 because the first letter was already struck with its own wait of 150
                // ms.
                for (int i = 1; i < letters; ++i) rhythm.strike(code_rhythm::stroke::letter, now += 30);
                QCOMPARE(rhythm.strike(code_rhythm::stroke::enter, now += 80) == code_rhythm::verdict::code,
                         letters == 6);
            }
    }

    /// What a hand types is not seen to wait.
    void soon_gives_a_hand_its_letters() {
        code_rhythm rhythm;
        QCOMPARE(rhythm.strike(code_rhythm::stroke::letter, 1000), code_rhythm::verdict::undecided);
        // Patience bounds how long a letter stays undecided. The second letter comes 90 ms after
        // the first, beyond the 80, and so is known as typed.
        QVERIFY(rhythm.patience() <= 80);
        QCOMPARE(rhythm.strike(code_rhythm::stroke::letter, 1090), code_rhythm::verdict::typed);
    }
};

QTEST_GUILESS_MAIN(test_code_rhythm)
#include "test_code_rhythm.moc"
