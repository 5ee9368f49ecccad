#include "host/database/operation.h"

#include "host/object/script_error.h"
#include "host/system/files.h"
#include "host/value/text.h"
#include "host/window/application.h"

namespace host {

namespace {

/// The one that has begun and not ended.
const operation* running = nullptr;

/// The last one whose COMMIT had no answer when the cashier gave up asking.
struct doubtful {
    operation::subject about;
    operation::document made;
    outcome became = outcome::unanswered;
    bool told = false;

    bool is_about(const std::weak_ptr<const void>& entries) const {
        const auto held = about.entries.lock();
        return held && held == entries.lock();
    }
    outcome ask(transaction& connection) {
        if (became == outcome::unanswered)
            became = connection.left_in_doubt();
        return became;
    }
    QString text() const {
        return "\r\n" + (about.what + ' ' + about.how).trimmed() +
               (made.number.isEmpty() ? "" : "，单号 " + made.number) + "\r\n";
    }
    QString unanswered() const {
        return "还不知道上一项操作是否已经保存：" + text() + "查清之前不能保存其他内容。请检查网络，然后再试一次。";
    }
};
std::optional<doubtful> last_doubt;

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

std::optional<bool> operation::has_stored(transaction& connection, const std::weak_ptr<const void>& entries) {
    if (!last_doubt || !last_doubt->is_about(entries))
        return false;
    const auto became = last_doubt->ask(connection);
    if (became != outcome::unanswered)
        return became == outcome::stored;
    message_box("提示", last_doubt->unanswered());
    return {};
}

void operation::look_back() {
    if (std::exchange(looked_back_, true) || !last_doubt)
        return;
    const auto became = last_doubt->ask(connection_);
    const auto& about = last_doubt->about;
    const QString what = last_doubt->text();
    const auto refuse = [&](const QString& why) {
        failed_ = true;
        messages_ = {why};
    };
    if (became == outcome::unanswered)
        return refuse(last_doubt->unanswered());
    if (became == outcome::unclear)
        refuse("无法确定上一项操作是否已经保存：" + what + "请先核对单据，再决定是否重做。");
    if (became != outcome::stored)
        return last_doubt.reset();

    const QString stored = "连接中断时的操作已经保存：" + what;
    const bool news = !std::exchange(last_doubt->told, true);
    const bool alike = about.what == about_.what && about.content == about_.content;
    if (last_doubt->is_about(about_.entries)) {
        stored_before_ = alike && about.how == about_.how;
        if (stored_before_)
            messages_ = {stored + "没有重复保存。"};
        else
            refuse(stored + "现在的内容与它不同，没有保存。请清空页面，只录入其中还没有保存的。");
    } else if (news && alike) {
        refuse(stored + "本次没有保存。如果这是另外一笔，请再确定一次。");
    } else if (news) {
        message_box(title_, stored + (last_doubt->made.number.isEmpty() ? "没有丢失。" : "可到【单据管理】查看。"));
    }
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

bool operation::finish(document& made) {
    if (stored_before_) {
        made = last_doubt->made;
    } else if (!failed_) {
        connection_.prepare_proof();
        const QString proof = connection_.proof();
        bool stored = connection_.commit();
        if (connection_.in_doubt())
            append_line("error.log", now().toString("yyyy/MM/dd hh:mm:ss") + " 提交结果未知，查询: " + proof);
        while (connection_.in_doubt() && ask_again()) stored = connection_.commit();
        if (connection_.in_doubt()) {
            last_doubt = {about_, made};
            failed_ = true;
            messages_.clear();
        } else if (!stored) {
            fail(last_step_);
        }
    }
    end();
    for (const QString& message : messages_) message_box(title_, message);
    return !failed_;
}

bool operation::ask_again() {
    if (connection_.proof().isEmpty()) {
        message_box(title_,
                    "与服务器的连接在保存时中断，无法确定本次操作是否已经保存。\r\n"
                    "请先核对单据，再决定是否重做。",
                    icon::exclamation);
        return false;
    }
    return message_box(title_,
                       "与服务器的连接中断，还不知道本次操作是否已经保存。\r\n"
                       "请检查网络，然后按“确定”再次查询。\r\n"
                       "按“取消”以后再查询：查清之前不会保存其他内容。",
                       icon::exclamation, buttons::ok_cancel) == 1;
}

}  // namespace host
