#pragma once

#include <QString>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "host/database/transaction.h"

namespace host {

/// One business operation over both transactions: everything it writes is stored, once, or nothing is.
///
///     host::operation sale{sqlca, sqlca2, {.what = "收款", .how = "88.00元", .entries = dw_1.rows_life()}};
///     sale.step("收款失败，错误码 01 ...", [&] { return dw_1.update() == 1; });
///     sale.optional_step(sqlca2, "员工提成保存失败 ...", [&] { return dw_sy_tc.update() == 1; });
///     if (!sale.finish())          // commits, or rolls back; then shows what is to be told
///         return;
///
/// After a step that failed, or when the server cannot be reached, the following ones do not run. Nothing is shown
/// while rows are locked; who could not write because another computer keeps the same rows, or because the line broke,
/// is told so. No other operation may begin before this one has ended: it would store half of it.
///
/// One case cannot be decided at once: the connection is lost while committing and the server cannot be reached again.
/// The cashier is then asked to mend the network and to press OK, which finds out; error.log holds the question that an
/// administrator can put to the server. After "取消" finish gives false, and the program remembers: before anything
/// else is stored, the next operation asks the server. Until there is an answer it fails. Then the cashier is told what
/// became of it, and when something of the kind was stored, the next operation is only stored when he confirms it
/// once more: it may be the same again. Entries that are stored are never stored again: when they are still the same,
/// no step runs, and finish gives true and the document that there is; else they are refused.
class operation {
public:
    /// What is stored. By this an operation knows one of before again.
    struct subject {
        QString what;           ///< the kind of operation, as the cashier reads it
        QString how = "";       ///< behind it: which one, by what means
        QString content = "";   ///< what he can't tell apart by that
        QString optional = "";  ///< the same of the optional steps
        /// Where it was entered, as long as it stands there: see data_store::rows_life and edit::text_life.
        std::weak_ptr<const void> entries = {};
    };
    /// What it becomes, once it is stored.
    struct document {
        value id;
        QString number = "";
    };

    operation(transaction& first, transaction& second, subject about);
    /// Rolls back what was not finished.
    ~operation();
    operation(const operation&) = delete;
    operation& operator=(const operation&) = delete;

    /// Shown in the title of the message boxes; "提示" if never set.
    void set_title(const QString& title) { title_ = title; }

    /// False when it, or one before it, failed. `message` is shown by finish.
    bool step(const QString& message, const std::function<bool()>& work);
    /// Something that the step before has found out: unless it holds, the operation has failed.
    void require(bool holds, const QString& otherwise);
    /// A step that loses only what it wrote itself when it fails. When the connection was lost the operation has
    /// failed.
    bool optional_step(transaction& on, const QString& message, const std::function<bool()>& work);

    bool failed() const { return failed_; }
    /// Commits both transactions at once and gives whether all is stored. Messages come after that. A commit that has
    /// stored nothing shows the message of the last step. `made` is the document that was stored, maybe before.
    bool finish(document& made);
    bool finish() {
        document none;
        return finish(none);
    }

    /// How many were stored, or may have been. Lists that were read before the last one may be behind.
    inline static long stored = 0;

    /// Whether what was entered there has been stored by an operation that had ended in doubt. For checks that would no
    /// longer hold, such as that of a balance. Nothing when the server doesn't say; the cashier has been told then.
    static std::optional<bool> has_stored(transaction& connection, const std::weak_ptr<const void>& entries);
    /// Tells who is about to end his work what became of all that ended in doubt. False when he stays, to enter again
    /// what was lost.
    static bool may_leave(transaction& connection);

private:
    void fail(const QString& message);
    void refuse(const QString& why);
    bool ask_again();
    /// Asks what has become of those that ended in doubt, and whether this one may store anything.
    void look_back();
    void commit(const document& made);
    void end();

    transaction& connection_;
    subject about_;
    bool looked_back_ = false;
    std::optional<document> stored_before_;
    QString title_ = "提示", last_step_;
    std::vector<QString> messages_;
    bool failed_ = false;
};

}  // namespace host
