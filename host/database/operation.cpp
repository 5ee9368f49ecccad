#include "host/database/operation.h"

#include <algorithm>

#include "host/object/script_error.h"
#include "host/system/files.h"
#include "host/value/text.h"
#include "host/window/application.h"

namespace host {

namespace {

/// The one that has begun and not ended.
const operation* running = nullptr;

/// One whose COMMIT had no answer when the cashier gave up asking.
struct doubt {
    operation::subject about;
    operation::document made;
    evidence proof;
    outcome became = outcome::unanswered;
    bool told = false;

    bool is_about(const std::weak_ptr<const void>& entries) const {
        const auto held = about.entries.lock();
        return held && held == entries.lock();
    }
    outcome ask(transaction& connection) {
        if (became == outcome::unanswered)
            became = connection.judge(proof);
        return became;
    }
    /// What became of it, and what it was.
    QString text() const {
        const QString fate = became == outcome::stored    ? "连接中断时的操作已经保存"
                             : became == outcome::lost    ? "连接中断时的操作没有保存"
                             : became == outcome::unclear ? "无法确定上一项操作是否已经保存"
                                                          : "还不知道上一项操作是否已经保存";
        const bool has_number = became != outcome::lost && !made.number.isEmpty();
        return fate + "：\r\n" + (about.what + ' ' + about.how).trimmed() +
               (has_number ? "，单号 " + made.number : "") + "\r\n";
    }
};
std::vector<doubt> doubts;

/// But for what was stored, as long as its entries could be stored again.
void forget_told() {
    std::erase_if(doubts, [](const doubt& one) { return one.told && (!one.became || one.about.entries.expired()); });
}

constexpr const char* wait_for_answer = "查清之前不能保存其他内容。请检查网络，然后再试一次。";

}  // namespace

operation::operation(transaction& first, transaction& second, subject about)
    : connection_{first}, about_{std::move(about)} {
    if (running)
        throw script_error{script_error::failed_call, "上一项操作还没有结束"};
    running = this;
    transaction::join(first, second);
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

void operation::refuse(const QString& why) {
    failed_ = true;
    messages_.push_back(why);
}

std::optional<bool> operation::has_stored(transaction& connection, const std::weak_ptr<const void>& entries) {
    const auto found = std::ranges::find_if(doubts, [&](const doubt& one) { return one.is_about(entries); });
    if (found == doubts.end())
        return false;
    const auto became = found->ask(connection);
    if (became != outcome::unanswered)
        return became == outcome::stored;
    message_box("提示", found->text() + wait_for_answer);
    return {};
}

void operation::look_back() {
    if (std::exchange(looked_back_, true))
        return;
    for (auto& doubt : doubts)
        if (doubt.ask(connection_) == outcome::unanswered)
            return refuse(doubt.text() + wait_for_answer);

    for (auto& doubt : doubts) {
        const auto& about = doubt.about;
        const bool again = doubt.is_about(about_.entries), news = !std::exchange(doubt.told, true);
        if (doubt.became == outcome::unclear) {
            refuse(doubt.text() + "请先核对单据，再决定是否重做。");
        } else if (doubt.became == outcome::lost) {
            if (!again)
                message_box(title_, doubt.text() + "如果还没有重新录入，请在本次操作之后补录。");
        } else if (again && about.what == about_.what && about.how == about_.how && about.content == about_.content) {
            stored_before_ = doubt.made;
            messages_.push_back(doubt.text() + (about.optional == about_.optional
                                                    ? "没有重复保存。"
                                                    : "没有重复保存，之后的改动也没有保存。"));
        } else if (again) {
            refuse(doubt.text() + "现在的内容与它不同，没有保存。请清空页面或重新打开窗口，只录入其中还没有保存的。");
        } else if (news && about.what == about_.what) {
            refuse(doubt.text() + "本次没有保存。如果这是另外一笔，请再确定一次。");
        } else if (news) {
            message_box(title_, doubt.text() + "没有丢失。");
        }
    }
    forget_told();
}

bool operation::may_leave(transaction& connection) {
    bool leaves = true;
    for (auto& doubt : doubts) {
        const auto became = doubt.ask(connection);
        if (doubt.told)
            continue;
        doubt.told = became != outcome::unanswered;
        if (became == outcome::lost)
            leaves &=
                message_box("提示", doubt.text() + "不重新录入，确定退出吗 !", icon::question, buttons::yes_no, 2) == 1;
        else
            message_box("提示", doubt.text() + (became ? "没有丢失。" : "请核对单据。"));
    }
    forget_told();
    return leaves;
}

bool operation::step(const QString& message, const std::function<bool()>& work) {
    look_back();
    if (failed_ || stored_before_)
        return false;
    last_step_ = message;
    if (!work())
        fail(message);
    return !failed_;
}

void operation::require(bool holds, const QString& otherwise) {
    if (!failed_ && !stored_before_ && !holds)
        fail(otherwise);
}

bool operation::optional_step(transaction& on, const QString& message, const std::function<bool()>& work) {
    if (failed_ || stored_before_)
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

void operation::commit(const document& made) {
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
            doubts.push_back({about_, made, *proof});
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

bool operation::finish(document& made) {
    if (stored_before_)
        made = *stored_before_;
    else if (!failed_)
        commit(made);
    end();
    for (const QString& message : messages_) message_box(title_, message);
    return !failed_;
}

}  // namespace host
