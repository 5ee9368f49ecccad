#pragma once

/// Milliseconds. Hands take 50 to 250 from key to key, and 40 where they roll over keys.
namespace host::times {

inline constexpr int same_stroke = 60;    ///< of Enter, whose key bounces
inline constexpr int same_wish = 250;     ///< another Enter, before the eye has seen what the last one did
inline constexpr int seeing = 150;        ///< whoever expects a dialog may answer it as soon as he sees it
inline constexpr int double_click = 300;  ///< its second click takes longer
inline constexpr int on_its_way = 100;    ///< an Enter that no input method keeps
inline constexpr int coming = 3000;       ///< a dialog, until it has the keyboard
inline constexpr int passed_over = 1000;  ///< from a text that nobody takes any more to its Enter

}  // namespace host::times
