#pragma once

#include <QString>
#include <functional>
#include <vector>

#include "host/database/transaction.h"

namespace host {

/// One business operation over both connections: everything it writes is stored, once, or nothing is.
///
///     host::operation sale{sqlca, sqlca2};
///     sale.step("收款失败，错误码 01 ...", [&] { return dw_1.update() == 1; });
///     sale.optional_step(sqlca2, "员工提成保存失败 ...", [&] { return dw_sy_tc.update() == 1; });
///     if (!sale.finish())          // commits, or rolls back; then shows what is to be told
///         return;
///
/// After a step that failed the following ones do not run. Nothing is shown while rows are locked.
class operation {
public:
    operation(transaction& first, transaction& second);
    /// Rolls back what was not finished.
    ~operation();
    operation(const operation&) = delete;
    operation& operator=(const operation&) = delete;

    /// Shown in the title of the message boxes; "提示" if never set.
    void set_title(const QString& title);

    /// False when it, or one before it, failed. `message` is shown by finish.
    bool step(const QString& message, const std::function<bool()>& work);
    /// A step that loses only what itself wrote on `on` when it fails. When the connection was lost the operation has failed.
    bool optional_step(transaction& on, const QString& message, const std::function<bool()>& work);

    bool failed() const { return failed_; }
    /// Commits the first connection, then the second, and gives whether all is stored. Messages come after that.
    bool finish();

private:
    transaction &first_, &second_;
    QString title_;
    std::vector<QString> messages_;
    bool failed_ = false, finished_ = false;
};

}  // namespace host
