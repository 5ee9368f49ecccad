#include <QtTest>

#include "host/database/evidence.h"

using host::outcome;

class test_evidence : public QObject {
    Q_OBJECT
private slots:
    void knows_a_new_row_that_has_changed_data();
    void knows_a_new_row_that_has_changed();
};

void test_evidence::knows_a_new_row_that_has_changed_data() {
    QTest::addColumn<QByteArray>("now");
    QTest::addColumn<outcome>("became");
    const auto add = [](const char* name, const char* now, outcome became) {
        QTest::newRow(name) << QByteArray{now} << became;
    };
    add("as it was", "7\nSP2026122505105991\n1798146659\n2\n", outcome::stored);
    add("gone", "", outcome::lost);
    add("paid at another till", "7\nSP2026122505105991\n1798146700\n1\n", outcome::stored);
    add("another one with its key", "7\nSP2026122505113609\n1798146696\n2\n", outcome::lost);
    add("another one of the same second", "7\nSP2026122505105998\n1798146659\n2\n", outcome::unclear);
}

void test_evidence::knows_a_new_row_that_has_changed() {
    QFETCH(QByteArray, now);
    QFETCH(outcome, became);
    const host::evidence order{{}, "", {}, "", "7\nSP2026122505105991\n1798146659\n2\n"};
    QCOMPARE(order.judge(now).is, became.is);
}

QTEST_GUILESS_MAIN(test_evidence)
#include "test_evidence.moc"
