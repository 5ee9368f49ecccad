#include "host/database/operation.h"

#include <optional>

#include "host/object/script_error.h"
#include "host/system/files.h"
#include "host/value/text.h"
#include "host/window/application.h"

namespace host {

namespace {

/// The one that has begun and not ended.
const operation* running = nullptr;

/// One whose COMMIT had no answer when the cashier gave up asking. Nothing else is stored before he has heard what
/// became of it, so there is never another one.
struct doubt {
    QString about, number;
    evidence proof;
    outcome became = outcome::unanswered;

    outcome ask(transaction& connection) {
        if (became == outcome::unanswered)
            became = connection.judge(proof);
        return became;
    }
    QString text() const {
        const QString fate = became == outcome::stored    ? "连接中断时的操作已经保存"
                             : became == outcome::lost    ? "连接中断时的操作没有保存"
                             : became == outcome::unclear ? "无法确定上一项操作是否已经保存"
                                                          : "还不知道上一项操作是否已经保存";
        const bool numbered = became != outcome::lost && !number.isEmpty();
        return fate + "：\r\n" + about + (numbered ? "，单号 " + number : "") + "\r\n";
    }
};
std::optional<doubt> in_doubt;

}  // namespace

operation::operation(transaction& first, transaction& second, QString about)
    : connection_{first}, about_{std::move(about)} {
    if (running)
        throw script_error{script_error::failed_call, "上一项操作还没有结束"};
    transaction::join(first, second);
    failed_ = !may_store(first);
    running = this;
    connection_.begin_proof();
}

operation::~operation() {
    end();
}

void operation::end() {
    if (running != this)
        return;
    connection_.rollback();
    running = nullptr;
}

void operation::fail(const QString& message) {
    failed_ = true;
    messages_ = {message};
    if (connection_.blocked())
        messages_[0] += "\r\n其他电脑正在保存同样的资料，请再试一次。";
    else if (connection_.cut_off())
        messages_[0] +=
            "\r\n与服务器的连接中断，本次操作没有保存，金额、积分等都没有变动。\r\n请检查网络，然后再试一次。";
}

bool operation::may_store(transaction& connection) {
    if (!in_doubt)
        return true;
    const auto became = in_doubt->ask(connection);
    const QString text = in_doubt->text();
    if (became == outcome::unanswered) {
        message_box("提示", text + "查清之前不能保存其他内容。请检查网络，然后再试一次。");
        return false;
    }
    if (became == outcome::stored &&
        message_box("提示",
                    text + "现在保存的是另外一笔吗 !\r\n\r\n"
                           "如果是同一笔，请选择“否”，然后清空页面；小票可在【单据管理】补打。",
                    icon::question, buttons::yes_no, 2) != 1)
        return false;
    in_doubt.reset();
    if (became == outcome::lost)
        message_box("提示", text + "如果现在保存的不是它，请在之后补录。");
    if (became == outcome::unclear)
        message_box("提示", text + "请先核对单据，再决定是否重做。");
    return became != outcome::unclear;
}

bool operation::may_leave(transaction& connection) {
    if (!in_doubt)
        return true;
    const auto became = in_doubt->ask(connection);
    const QString text = in_doubt->text();
    // Who stays after all may still store again what is there.
    if (became == outcome::lost || became == outcome::unclear)
        in_doubt.reset();
    if (became == outcome::lost || became == outcome::unanswered)
        return message_box("提示",
                           text + (became == outcome::lost ? "不重新录入" : "退出后请核对单据") + "，确定退出吗 !",
                           icon::question, buttons::yes_no, 2) == 1;
    message_box("提示", text + (became ? "没有丢失。" : "请核对单据。"));
    return true;
}

bool operation::step(const QString& message, const std::function<bool()>& work) {
    if (failed_)
        return false;
    last_step_ = message;
    if (!work())
        fail(message);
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
    fail(last_step_);
    return false;
}

void operation::commit(const QString& number) {
    connection_.prepare_proof();
    const auto proof = connection_.proof();
    auto became = connection_.commit();
    if (became == outcome::unanswered || became == outcome::unclear)
        append_line("error.log", now().toString("yyyy/MM/dd hh:mm:ss") +
                                     " 提交结果未知，查询: " + QString::fromUtf8(proof ? proof->sql() : ""));
    while (became == outcome::unanswered && ask_again()) became = connection_.commit();
    if (became != outcome::lost)
        ++stored;
    switch (became.is) {
        case outcome::stored:
            return;
        case outcome::lost:
            return fail(last_step_);
        case outcome::unclear:
            messages_ = {
                "与服务器的连接在保存时中断，无法确定本次操作是否已经保存。\r\n"
                "请先核对单据，再决定是否重做。"};
            break;
        case outcome::unanswered:
            messages_.clear();
            in_doubt = {about_, number, *proof};
    }
    failed_ = true;
}

bool operation::ask_again() {
    return message_box(title_,
                       "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n"
                       "请检查网络，然后按“确定”再次查询。\r\n"
                       "按“取消”以后再查询：查清之前不会保存其他内容。",
                       icon::exclamation, buttons::ok_cancel) == 1;
}

bool operation::finish(const QString& number) {
    if (!failed_)
        commit(number);
    end();
    for (const QString& message : messages_) message_box(title_, message);
    return !failed_;
}

}  // namespace host
