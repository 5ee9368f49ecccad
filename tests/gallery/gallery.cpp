/*
 * Keeps the sorted list of gallery pages and places the trial buttons on a page.
 */
#include "tests/gallery/gallery.h"

#include <QFileInfo>

namespace gallery {

static std::vector<listed>& entries() {
    // Created on first use, because static entry objects in other sources call list() before
    // main() and in no fixed order among sources.
    static std::vector<listed> it;
    return it;
}

const std::vector<listed>& all() {
    return entries();
}

void list(listed made) {
    // Arrives as a path: "pages/colours_and_effects.cpp" becomes "colours_and_effects".
    made.folder = QFileInfo{made.folder}.baseName();
    const auto key = [](const listed& one) { return std::tie(one.folder, one.name); };
    auto& known = entries();
    known.insert(std::upper_bound(known.begin(), known.end(), made,
                                  [&](const listed& a, const listed& b) { return key(a) < key(b); }),
                 made);
}

page::page(host::container& parent, const host::design& placed)
    : user_object{parent, host::design{.width = full_width, .height = full_height, .backcolor = host::button_face}.with(
                              placed)} {}

// Three buttons to a row: the fifth, with trials_ at 4, stands at x 1110 and y 180 and has
// taborder 50.
trial::trial(page& on, const QString& caption, std::function<QString()> call)
    : command_button{on,
                     {.x = 60 + on.trials_ % 3 * 1050,
                      .y = 60 + on.trials_ / 3 * 120,
                      .width = 1000,
                      .height = 96,
                      .text = caption,
                      .taborder = 10 * (on.trials_ + 1)}} {
    ++on.trials_;
    clicked.extend([&on, caption, call = std::move(call)] { on.say(caption + ": " + call()); });
}

}  // namespace gallery
