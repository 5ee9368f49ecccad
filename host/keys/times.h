#pragma once

#include <QtGlobal>

/// Milliseconds, and numbers of letters, by which all here tell who types, and what is meant. They lean on each other:
/// what is too slow for a scanner must still be quick for a hand. Scanners take up to 30 from letter to letter and 80
/// to the Enter. Hands take 50 to 250, and 40 where they roll over keys.
namespace host::times {

// Codes
inline constexpr qint64 apart = 37;     ///< letters of a code, on the average
inline constexpr int stumble = 40;      ///< what the first ones may be late
inline constexpr int longest = 100;     ///< a single wait in a code
inline constexpr int pause = 275;       ///< between other letters and a code
inline constexpr int letters = 3;       ///< the fewest of a code
inline constexpr int letters_soon = 6;  ///< and of one without a pause before it
inline constexpr int no_password = 8;   ///< letters with which it is a code also in a box for passwords
inline constexpr int answering = 500;   ///< from its Enter until an input method has handed on the last of it

// Hasty strokes
inline constexpr int same_stroke = 60;    ///< of Enter, whose key bounces
inline constexpr int same_wish = 250;     ///< another Enter, before the eye has seen what the last one did
inline constexpr int seeing = 150;        ///< whoever expects a dialog may answer it as soon as he sees it
inline constexpr int double_click = 300;  ///< its second click takes longer
inline constexpr int on_its_way = 100;    ///< an Enter that no input method keeps
inline constexpr int coming = 3000;       ///< a dialog, until it has the keyboard
inline constexpr int passed_over = 1000;  ///< from a text that nobody takes any more to its Enter

}  // namespace host::times
