#pragma once

#include <QString>
#include <functional>
#include <vector>

#include "host/database/transaction.h"

namespace host {

/// One business operation over both transactions: everything it writes is stored, once, or nothing is.
///
///     host::operation sale{sqlca, sqlca2};
///     sale.step("收款失败，错误码 01 ...", [&] { return dw_1.update() == 1; });
///     sale.optional_step(sqlca2, "员工提成保存失败 ...", [&] { return dw_sy_tc.update() == 1; });
///     if (!sale.finish())          // commits, or rolls back; then shows the messages
///         return;
///
/// After a step that failed, or when the server cannot be reached, the following ones do not run. No message is shown
/// while rows are locked. The message also says when another computer had locked the same rows, or when the connection
/// was lost. No other operation may begin before this one has ended: its COMMIT would store half of this one.
///
/// No operation ends before its COMMIT has an answer. When the connection is lost while committing and the server
/// cannot be reached again, the cashier is asked to mend the network and to press OK, which asks the server again.
/// error.log then holds the SELECT that shows an administrator whether the work was stored. A cashier who can't wait
/// has to end the program.
class operation {
public:
    operation(transaction& first, transaction& second);
    /// Rolls back what was not finished.
    ~operation();
    operation(const operation&) = delete;
    operation& operator=(const operation&) = delete;

    /// Shown in the title of the message boxes; "提示" if never set.
    void set_title(const QString& title) { title_ = title; }

    /// False when this step, or one before it, has failed. `message` is then shown by `finish`.
    bool step(const QString& message, const std::function<bool()>& work);
    /// Fails the operation when `holds` is false: a condition on what the step before has read or matched.
    void require(bool holds, const QString& otherwise);
    /// A step that loses only what it wrote itself when it fails. When the connection was lost the operation has
    /// failed.
    bool optional_step(transaction& on, const QString& message, const std::function<bool()>& work);

    bool failed() const { return failed_; }
    /// Commits both transactions at once, shows the messages, and returns whether all is stored. A commit that has
    /// stored nothing shows the message of the last step.
    bool finish();

    /// How many operations were stored, or may have been. A list that was read before the last one may be out of date.
    inline static long stored_count = 0;

private:
    void fail(const QString& message);
    void commit();
    void wait_for_network();
    void end();

    transaction& connection_;
    QString title_ = "提示", last_step_;
    std::vector<QString> messages_;
    bool failed_ = false;
};

}  // namespace host
