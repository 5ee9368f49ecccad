#pragma once

#include <functional>

class QWindow;

namespace host {

constexpr const char* waits_for_server = "正在等待服务器 ...";

/// Runs work that may take long, such as a request to the server, on another thread, always the same, and returns when
/// it is done.
///
/// Nothing else of the program runs meanwhile: keys, clicks, timers and posted scripts keep their order and come after
/// the running script. No event loop turns, so nothing can slip in. The windows stay on the screen all the same, and
/// after a second a notice says what they wait for.
void wait_for(const std::function<void()>& work, const char* notice = waits_for_server);
/// Runs work on that thread without waiting for it. Later work begins after it.
void run_meanwhile(std::function<void()> work);

/// Tells the window manager that a new window answers no pings. Otherwise some offer to end the program when somebody
/// clicks while it waits for the server.
void promise_no_answer(const QWindow& window);

}  // namespace host
