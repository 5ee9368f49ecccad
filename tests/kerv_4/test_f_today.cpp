/*
 * Checks that f_today() gives the host's clock, read as UTC+8, in UNIX seconds, and that the texts
 * of start_of_day() sort in the order of the days.
 */
#include <QtTest>

#include "host/value/text.h"
#include "kerv_4/business/f_today.h"

class test_f_today : public QObject {
    Q_OBJECT

private slots:
    void takes_clock_as_utc8_data() {
        QTest::addColumn<QString>("clock");
        QTest::addColumn<QString>("stamp");
        // Midnight of 1 January 1970 in UTC+8 is eight hours before the epoch, hence -28800.
        for (const auto& [clock, stamp] : {std::pair{"2022-06-05T10:30:00", "1654396200"},
                                           {"2022-06-05T00:00:00", "1654358400"},
                                           {"2024-02-29T12:00:00", "1709179200"},
                                           {"1970-01-01T08:00:00", "0"},
                                           {"1970-01-01T00:00:00", "-28800"}})
            QTest::addRow("%s", clock) << clock << stamp;
    }
    void takes_clock_as_utc8() {
        QFETCH(QString, clock);
        host::set_clock([&] { return QDateTime::fromString(clock, Qt::ISODate); });
        QTEST(f_today(), "stamp");
    }
    void compares_days_as_texts() {
        const QString now = "1709179200";
        QCOMPARE(start_of_day({2024, 2, 29}), "1709136000");
        // Plain seconds would sort wrongly as texts: 978278400 for 2001 comes after "1709179200",
        // and the eleven digits for 2300 begin with 10 and come before it.
        for (const int year : {1752, 2000, 2001}) QVERIFY(start_of_day({year, 1, 1}) < now);
        for (const int year : {2038, 2099, 2300, 9999}) QVERIFY(start_of_day({year, 12, 31}) > now);
    }
};

QTEST_MAIN(test_f_today)
#include "test_f_today.moc"
