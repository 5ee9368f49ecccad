#pragma once

#include <QString>

/// Fails the row of the test that is running, with this one line. From then on the helpers of the tests do nothing, and
/// open dialogs close, so that the row comes to its end and the next one begins. A program that is no test ends.
void fail_row(const QString& fault);
/// Closes the dialogs after another failure, such as that of a QCOMPARE, in work that one of them waits for.
void close_dialogs_of_failed_row();
