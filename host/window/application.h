#pragma once

#include <QString>
#include <functional>

#include "host/keys/key_code.h"

namespace host {

class control;

/// Starts the toolkit, runs `open`, the event loop, and `close` after the last window has closed.
int run_application(int argc, char** argv, const std::function<void()>& open, const std::function<void()>& close);

/// Gives the toolkit the style, font and language of the program; the first window does it.
void prepare_qt();

/// Ends the program at once, without the application's close, from any depth. Tests replace what it does.
[[noreturn]] void halt();
void set_halt(std::function<void()> replacement);

enum class icon { information, stop_sign, exclamation, question, none };
enum class buttons { ok, ok_cancel, yes_no };

/// Gives the number of the pressed button, from 1. Posted calls and timers go on meanwhile.
int message_box(const QString& title, const QString& text, icon icon = icon::information, buttons buttons = buttons::ok,
                int default_button = 1);
struct shown_message {
    QString title, text;
    host::icon icon;
    host::buttons buttons;
    int default_button;
};
/// Answers message boxes in place of the user.
void set_message_box(std::function<int(const shown_message&)> answer);

/// Whether a key is held, such as the one whose event is running: 13 Enter, 16 Shift, 17 Ctrl.
bool key_down(int code);
/// What the key types whose event is running; "" for one that types nothing.
QString typed_text();
/// Types that key again, into the box that has got the focus from its event: an input method composes only what it sees
/// from the first letter on.
void type_again();
/// Gives an entry the keyboard. What is typed then takes the place of what it holds; a note goes on where it was.
void turn_to(control& entry);
/// For `key` of a window, which tells what was typed where nobody takes it: types it into this entry, in the place of
/// what that holds. False when it was no text, or there is no entry.
bool type_into(control* entry);
/// Moves the focus as the Tab key does, or back.
void press_tab(bool back = false);

/// The hour glass stays until the running event ends.
void show_hour_glass();
int screen_width();   ///< pixels
int screen_height();  ///< pixels

}  // namespace host
