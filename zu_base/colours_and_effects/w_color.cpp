/*
 * Shows a chart of colour samples that are built from a fixed table. Each row of the table becomes
 * one static text, with its own place, caption, paper and ink and a common size. The texts are
 * made while the members of the window are being set up, and the window owns them from then on. To
 * change the chart, change the table; the order of its first ten rows matters, because those
 * samples also get a handler for clicks.
 */
#include "zu_base/colours_and_effects/w_color.h"

#include "host/window/application.h"

namespace {

constexpr host::colour black = 0, red = host::rgb(255, 0, 0), blue = host::rgb(0, 0, 255);

// The caption is shown as it stands and isn't worked out from the paper, so the two have to be
// changed together. The lowest three bytes of a paper hold red, green and blue: 26196943 less
// 16777216 is 9419727, which is 207 + 187 * 256 + 143 * 65536, as in the caption "207,187,143".
struct sample {
    // Every sample is 599 wide and 76 high, so a column at 73 ends at 672, clear of the next one
    // at 763.
    int x, y;
    const char* text;
    host::colour paper, ink;
    // Stays last with a default, so that rows without a remark can leave it out.
    const char* use = "";
} const samples[] = {
    {73, 68, "207,187,143", 26196943, host::window_text},
    {73, 156, "219,222,182", 28761819, black},
    {73, 252, "140,150,240", 32544396, host::white},
    {78, 344, "202,101,0", 16803274, host::white},
    {78, 440, "203,207,146", 26398667, host::window_text},
    {763, 72, "21059663", 21059663, host::white},
    {763, 164, "48,64,64", 20987952, host::white},
    {763, 256, "0,81,111", 24072448, host::white},
    {763, 352, "83,86,91", 22763091, host::white},
    {763, 440, "255,255,255", 16777215, black},
    {1440, 72, "144,151,97", 23173008, black},
    {1440, 164, "173,168,112", 24160429, black},
    {1440, 256, "0,0,0", 0, host::white},
    {78, 712, "241,241,241", 32633329, host::window_text},
    {78, 804, "247,216,169", 27908344, host::window_text},
    {78, 896, "236,99,40", 19424236, host::window_text},
    {78, 988, "0,51,102", 23474944, host::white},
    {78, 1080, "185,174,119", 24620729, host::white},
    {1440, 348, "203,207,146", 26398667, black},
    {763, 712, "255,255,255", 0, host::white},
    {763, 804, "0,0,82", 22151168, host::white},
    {763, 896, "77,114,159", 27226701, host::white},
    {763, 988, "255,255,255", 16777215, black},
    {1435, 712, "241,250,250", 33225457, black, "做正文的背景色好，淡雅"},
    {1435, 804, "232,255,232", 32047080, black, "做标题的背景色好，与上面的颜色搭配很协调"},
    {1435, 896, "128,0,128", 25165952, host::white, "菜单字"},
    {1435, 988, "232,232,255", 33548520, black, "做正文的背景色好，字体配黑色较好"},
    {1435, 1080, "128,128,192", 29393024, host::white, "上配黄色白色字体较好"},
    {2144, 108, "232,208,152", 26857704, blue, "上搭配浅蓝色或蓝色字体较好"},
    {2144, 196, "232,232,218", 31125487, red, "上搭配浅蓝色或红色字体较好"},
    {2144, 288, "51,102,153", 26830387, host::white, "上搭配浅蓝色或红色字体较好"},
    {2144, 380, "180,91,62", 20864180, host::white, "上搭配浅蓝色或红色字体较好"},
    {2144, 472, "102,153,204", 30185836, host::white, "上搭配浅蓝色或红色字体较好"},
    {2144, 564, "102,204,204", 30198886, black, "上搭配浅蓝色或红色字体较好"},
    {2144, 656, "0,178,113", 24228352, host::white, "上搭配浅蓝色或红色字体较好"},
    {2830, 108, "251,248,234", 32176379, black, "上搭配浅蓝色或红色字体较好"},
    {2830, 200, "213,243,244", 32830421, black, "上搭配浅蓝色或红色字体较好"},
    {2830, 292, "215,255,240", 32571351, black, "上搭配浅蓝色或红色字体较好"},
    {2830, 384, "240,218,210", 30595824, black, "上搭配浅蓝色或红色字体较好"},
    {2830, 476, "221,243,255", 33551325, black, "上搭配浅蓝色或红色字体较好"},
    {763, 1084, "255,255,232", 32047103, host::window_text},
};

}  // namespace

w_color::w_color()
    : window{{.x = 823, .y = 360, .width = 3543, .height = 1508, .title = "w_color", .backcolor = host::button_face}} {
    mousedown.extend([] { host::message_box("", "316.51531501743415"); });
}

// Runs as the initializer of samples_: the window itself exists by then, but the group boxes and
// the rectangle declared after samples_ don't, so nothing here may use them.
std::vector<std::unique_ptr<host::static_text>> w_color::make_samples() {
    std::vector<std::unique_ptr<host::static_text>> made;
    // The names are bound by position, so they must follow the order of the fields in sample.
    for (const auto& [x, y, text, paper, ink, use] : samples)
        made.push_back(std::make_unique<host::static_text>(*this, host::design{.x = x,
                                                                               .y = y,
                                                                               .width = 599,
                                                                               .height = 76,
                                                                               .text = text,
                                                                               .tag = use,
                                                                               .enabled = false,
                                                                               .textsize = 11,
                                                                               .textcolor = ink,
                                                                               .backcolor = paper}));
    // Needs at least ten rows in the table. The handler refers to the text itself and not to its
    // pointer in the vector, so it stays valid when the vector is handed over.
    for (int i = 0; i < 10; ++i)
        made[i]->clicked.extend([&shown = *made[i]] { host::message_box("", QString::number(shown.backcolor())); });
    return made;
}
