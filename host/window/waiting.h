#pragma once

#include <functional>

class QWindow;

namespace host {

constexpr const char* waits_for_server = "正在等待服务器 ...";

/// Runs on one other thread, always the same, what may take long, such as a request to the server, and returns when it
/// is done.
///
/// Nothing else of the program runs meanwhile: keys, clicks, timers and posted scripts keep their order and come after
/// the running script. No event loop turns, so nothing can slip in. The windows stay on the screen all the same, and
/// after a second a notice says what they wait for.
void wait_for(const std::function<void()>& work, const char* notice = waits_for_server);
/// Runs on that thread what nobody waits for, and returns at once. What follows begins after it.
void run_meanwhile(std::function<void()> work);

/// A new window tells the window manager that it doesn't answer whether it is alive. Else some offer to end the program
/// when somebody clicks while it waits.
void promise_no_answer(const QWindow& window);

}  // namespace host
