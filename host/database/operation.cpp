#include "host/database/operation.h"

#include "host/system/files.h"
#include "host/value/text.h"
#include "host/window/application.h"

namespace host {

operation::operation(transaction& first, transaction& second) : connection_{first} {
    transaction::join(first, second);
    first.revive();
}

operation::~operation() {
    if (!finished_)
        connection_.rollback();
}

void operation::fail(const QString& message) {
    failed_ = true;
    messages_ = {message};
}

bool operation::step(const QString& message, const std::function<bool()>& work) {
    if (failed_)
        return false;
    last_step_ = message;
    if (!work())
        fail(message);
    return !failed_;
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
    fail(last_step_);
    return false;
}

bool operation::commit() {
    connection_.secure_proof();
    const QString proof = connection_.proof();
    bool stored = connection_.commit();
    if (connection_.in_doubt())
        append_line("error.log", now().toString("yyyy/MM/dd hh:mm:ss") + " 提交结果未知，查询: " + proof);
    while (connection_.in_doubt() && ask_again()) stored = connection_.commit();
    return stored;
}

bool operation::ask_again() {
    return message_box(title_,
                       "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n"
                       "请检查网络，然后按“确定”再次查询。\r\n"
                       "按“取消”不再查询：请先核对单据，再决定是否重做。",
                       icon::exclamation, buttons::ok_cancel) == 1;
}

bool operation::finish() {
    finished_ = true;
    if (!failed_ && !commit())
        fail(last_step_);
    if (failed_)
        connection_.rollback();
    for (const QString& message : messages_) message_box(title_, message);
    return !failed_;
}

}  // namespace host
