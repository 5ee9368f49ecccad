#pragma once

#include "host/window/controls.h"
#include "host/window/window.h"

/// The library's classes, each on a page that uses it as a window would.
///
///     struct flat_btn : gallery::page {
///         using page::page;
///         uo_flat_btn uo_1{*this, {.x = 90, .y = 80, .width = 329, .height = 96, .tag = "确定"}};
///     };
///     static const gallery::entry<flat_btn> e1{"uo_flat_btn", "Rests flat, rises under the mouse"};
namespace gallery {

class page : public host::user_object {
public:
    static constexpr int full_width = 3200, full_height = 1900;

    page(host::container& parent, const host::design& placed);

    /// A line in the log below the page.
    void say(const QString& text) { said(text); }
    host::event<QString> said{*this, "said"};

private:
    friend class trial;
    int trials_ = 0;
};

/// For classes without a picture: a button that calls a function and shows what it returned. Several line up by
/// themselves.
class trial : public host::command_button {
public:
    trial(page& on, const QString& caption, std::function<QString()> call);
    template <class Call>
        requires std::is_void_v<std::invoke_result_t<Call&>>
    trial(page& on, const QString& caption, Call call)
        : trial{on, caption, [call = std::move(call)]() mutable {
                    call();
                    return QString{"done"};
                }} {}
};

/// A page with a button that opens a window.
template <class W>
class opens : public page {
public:
    using page::page;
    trial open_it{*this, "open", [] {
                      host::open<W>();
                      return QString{"opened"};
                  }};
};

struct listed {
    QString folder, name, about;
    std::function<page&(host::container& on, int x, int y)> make;
};
/// In the order of folders and names.
const std::vector<listed>& all();
void list(listed made);

/// Puts a page into the list, under the folder that its file is named after.
template <class Page>
struct entry {
    entry(const char* name, const char* about, const char* file = __builtin_FILE()) {
        list({file, name, about,
              [](host::container& on, int x, int y) -> page& { return on.open_user_object<Page>(x, y); }});
    }
};

/// Opens, paints and presses everything of a folder and keeps pictures of it in `into`. Returns the number of failures.
int check(const QString& folder, const QString& into);

}  // namespace gallery
