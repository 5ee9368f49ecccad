/*
 * Carries one business action through its steps and turns the result into messages for the
 * cashier. The first failure sets `failed_`, after which later steps are skipped and `finish`
 * leaves out the commit. `finish` then ends the operation before it shows a message box, so the
 * rollback doesn't wait for the cashier. The static `running` admits one operation at a time.
 */
#include "host/database/operation.h"

#include "host/object/script_error.h"
#include "host/window/application.h"

namespace host {

/// The operation that has begun and not ended.
static const operation* running = nullptr;

operation::operation(transaction& first, transaction& second) : connection_{first} {
    if (running)
        throw script_error{script_error::failed_call, "上一项操作还没有结束"};
    // If `join` throws, `running` is still null. The destructor doesn't run for a half-built
    // object, so setting it earlier would block later operations.
    transaction::join(first, second);
    running = this;
}

operation::~operation() {
    end();
}

void operation::end() {
    // `finish` and the destructor both come here. The second call does nothing, even if another
    // operation has begun in between.
    if (running != this)
        return;
    connection_.rollback();
    running = nullptr;
}

/// What the cashier can do about a lost connection.
static QString remedy(const transaction& connection) {
    const QString refusal = connection.refusal();
    return refusal.isEmpty() ? "请检查网络" : refusal;
}

void operation::fail(const QString& message) {
    failed_ = true;
    // Replaces the messages of optional steps too, since their work is rolled back with the rest.
    messages_ = {message};
    if (connection_.lock_conflict())
        messages_[0] += "\r\n其他电脑正在保存同样的资料，请再试一次。";
    else if (connection_.connection_lost())
        messages_[0] += "\r\n与服务器的连接中断，本次操作没有保存，金额、积分等都没有变动。\r\n" + remedy(connection_) +
                        "，然后再试一次。";
}

bool operation::step(const QString& message, const std::function<bool()>& work) {
    if (failed_)
        return false;
    last_step_ = message;
    if (!work())
        fail(message);
    // `work` may return true and still have failed the operation through `require`.
    return !failed_;
}

void operation::require(bool holds, const QString& otherwise) {
    if (!failed_ && !holds)
        fail(otherwise);
}

bool operation::optional_step(transaction& on, const QString& message, const std::function<bool()>& work) {
    if (failed_)
        return false;
    if (on.savepoint()) {
        if (work())
            return true;
        messages_.push_back(message);
        if (on.rollback_to_savepoint())
            return false;
    }
    // Without a working savepoint the optional part can't be separated, so everything fails under
    // the message of the last required step.
    fail(last_step_);
    return false;
}

void operation::commit() {
    auto became = connection_.commit();
    while (became == outcome::unanswered) {
        wait_for_network();
        became = connection_.commit();
    }
    if (became == outcome::lost)
        return fail(last_step_);
    ++stored_count;
    if (became == outcome::stored)
        return;
    // `finish` returns false for an unclear result, although `stored_count` has already grown.
    failed_ = true;
    messages_ = {
        "与服务器的连接在保存时中断，无法确定本次操作是否已经保存。\r\n"
        "请先核对单据或资料，再决定是否重做。"};
}

void operation::wait_for_network() {
    const bool waits = message_box(title_,
                                   "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n" + remedy(connection_) +
                                       "，然后按“确定”再次查询。",
                                   icon::exclamation, buttons::ok_cancel) == 1;
    if (!waits &&
        message_box(title_,
                    "还不知道本次操作是否已经保存。退出后请重新登录，先核对单据或资料，再决定是否重做。\r\n\r\n"
                    "确定退出系统吗 !",
                    icon::question, buttons::yes_no, 2) == 1)
        halt();
}

bool operation::finish() {
    if (!failed_)
        commit();
    end();
    for (const QString& message : messages_) message_box(title_, message);
    return !failed_;
}

}  // namespace host
