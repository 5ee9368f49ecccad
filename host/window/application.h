#pragma once

#include <QString>
#include <functional>

#include "host/keys/key_code.h"

namespace host {

class control;

/// Starts Qt, runs `open`, the event loop, and `close` after the last window has closed.
int run_application(int argc, char** argv, const std::function<void()>& open, const std::function<void()>& close);

/// Gives Qt the style, font and language of the program; the first window calls this.
void prepare_qt();

/// Ends the program at once, from any depth, without `close` of run_application. Tests replace what it does.
[[noreturn]] void halt();
void set_halt(std::function<void()> replacement);

enum class icon { information, stop_sign, exclamation, question, none };
enum class buttons { ok, ok_cancel, yes_no };

/// Returns the number of the pressed button, from 1. Posted calls and timers go on meanwhile.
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
/// The text of the key whose event is running; "" for a key that types nothing.
QString typed_text();
/// Types that key again, into the box to which its event has moved the focus: an input method composes only words whose
/// first letter went to the same box.
void type_again();
/// Gives an entry the focus, and selects its text so that typing replaces it. In a multi-line box typing goes on where
/// it was.
void turn_to(control& entry);
/// For the `key` event of a window, which is raised for keys that no box has taken: types the key into this entry, in
/// place of its text. False when the key types nothing, there is no entry, or nothing has the focus: then a disabled
/// box was clicked, for which the text was meant.
bool type_into(control* entry);
/// Moves the focus as the Tab key does, or back. After an Enter whose script calls this, and not `set_focus`, a quick
/// second Enter skips the next box.
void press_tab(bool back = false);

/// Shows an hour glass until the running event ends.
void show_hour_glass();
int screen_width();   ///< pixels
int screen_height();  ///< pixels

}  // namespace host
