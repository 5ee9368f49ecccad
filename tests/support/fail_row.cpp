#include "tests/support/fail_row.h"

#include <QApplication>
#include <QTest>
#include <QTimer>

void fail_row(const QString& fault) {
    if (!QTest::currentTestFunction())
        qFatal("%s", qPrintable(fault));
    if (!QTest::currentTestFailed())
        QTest::qFail(qPrintable(fault), nullptr, 0);
    close_dialogs_of_failed_row();
}

void close_dialogs_of_failed_row() {
    auto* above = QApplication::activePopupWidget();
    if (!above)
        above = QApplication::activeModalWidget();
    if (!above || !QTest::currentTestFailed())
        return;
    // Closing one may open another, such as a question, which has to close first.
    QTimer::singleShot(20, qApp, close_dialogs_of_failed_row);
    above->close();
}
