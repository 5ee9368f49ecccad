#include "tests/support/real_screen.h"

#include <xcb/xtest.h>

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QPointer>
#include <QStyleHints>
#include <QTest>
#include <QWindow>
#include <map>
#include <thread>
#include <vector>

#include "tests/support/fail_row.h"

/// For the address sanitizer: on a screen, Qt loads libdbus, which never frees one of its buffers.
extern "C" const char* __lsan_default_suppressions() {  // NOLINT(bugprone-reserved-identifier)
    return "leak:libdbus-1.so";
}

namespace real_screen {
namespace {

/// One thing that a hand does; positions are for moves only.
struct motion {
    quint8 kind, detail = 0;
    QPoint to = {};
    int rest = 0;  ///< milliseconds after it
};

/// Counts the presses that have reached a window. They may have waited for earlier ones, or for the window manager.
class arrivals : public QObject {
public:
    struct presses {
        int count = 0;
        QPointer<QWindow> held_in;  ///< until the release

        /// False also when the press has closed its window: then no window gets the release.
        bool held() const { return held_in && held_in->isVisible(); }
    };

    arrivals() { qApp->installEventFilter(this); }

    bool eventFilter(QObject* receiver, QEvent* event) override {
        // A click that had to wait in the program comes twice, the second time from the program itself.
        if (!receiver->isWindowType() || !event->spontaneous())
            return false;
        const auto* key = dynamic_cast<const QKeyEvent*>(event);
        auto& of_this = of_[key ? key->nativeScanCode() : mouse];
        switch (event->type()) {
            case QEvent::KeyPress:
            case QEvent::MouseButtonPress:
                of_this = {of_this.count + 1, static_cast<QWindow*>(receiver)};
                break;
            case QEvent::Wheel:
                ++of_this.count;
                break;
            case QEvent::KeyRelease:
            case QEvent::MouseButtonRelease:
                of_this.held_in = nullptr;
                break;
            default:
                break;
        }
        return false;
    }
    const presses& of(const motion& one) { return of_[one.kind == XCB_KEY_RELEASE ? one.detail : mouse]; }

private:
    static constexpr quint32 mouse = 0;  ///< no key has this code
    std::map<quint32, presses> of_;
};

/// A connection of its own: the thread must not share that of Qt.
xcb_connection_t* server() {
    static auto* connection = xcb_connect(nullptr, nullptr);
    return connection;
}

struct key {
    quint8 code;
    bool shifted;
};

const std::map<quint32, key>& keys() {
    static const auto all = [] {
        std::map<quint32, key> found;
        const auto first = xcb_get_setup(server())->min_keycode, last = xcb_get_setup(server())->max_keycode;
        const auto request = xcb_get_keyboard_mapping(server(), first, static_cast<quint8>(last - first + 1));
        auto* reply = xcb_get_keyboard_mapping_reply(server(), request, nullptr);
        const auto* keysyms = xcb_get_keyboard_mapping_keysyms(reply);
        for (int code = first; code <= last; ++code, keysyms += reply->keysyms_per_keycode)
            for (const int shifted : {0, 1})
                found.try_emplace(keysyms[shifted], key{static_cast<quint8>(code), shifted > 0});
        std::free(reply);
        return found;
    }();
    return all;
}

key key_for(quint32 keysym) {
    const auto found = keys().find(keysym);
    if (found != keys().end())
        return found->second;
    fail_row("the keyboard should have a key for 0x" + QString::number(keysym, 16));
    return {};
}

quint32 keysym_of(Qt::Key key) {
    static const std::map<Qt::Key, quint32> keysyms{
        {Qt::Key_Return, 0xff0d}, {Qt::Key_Enter, 0xff8d},     {Qt::Key_Tab, 0xff09},    {Qt::Key_Backtab, 0xff09},
        {Qt::Key_Escape, 0xff1b}, {Qt::Key_Backspace, 0xff08}, {Qt::Key_Delete, 0xffff}, {Qt::Key_Home, 0xff50},
        {Qt::Key_Left, 0xff51},   {Qt::Key_Up, 0xff52},        {Qt::Key_Right, 0xff53},  {Qt::Key_Down, 0xff54},
        {Qt::Key_PageUp, 0xff55}, {Qt::Key_PageDown, 0xff56},  {Qt::Key_End, 0xff57},    {Qt::Key_Menu, 0xff67}};
    if (key >= Qt::Key_F1 && key <= Qt::Key_F12)
        return 0xffbe + static_cast<quint32>(key - Qt::Key_F1);
    const auto found = keysyms.find(key);
    // Qt names the keys by capital letters.
    return found != keysyms.end() ? found->second : static_cast<quint32>(QChar{key}.toLower().unicode());
}

void add_modifiers(std::vector<motion>& motions, Qt::KeyboardModifiers modifiers, quint8 kind) {
    for (const auto& [modifier, keysym] :
         {std::pair{Qt::ShiftModifier, 0xffe1U}, {Qt::ControlModifier, 0xffe3U}, {Qt::AltModifier, 0xffe9U}})
        if (modifiers & modifier)
            motions.push_back({kind, key_for(keysym).code});
}

void add_key(std::vector<motion>& motions, quint32 keysym, Qt::KeyboardModifiers modifiers, int rest) {
    const auto [code, shifted] = key_for(keysym);
    if (shifted)
        modifiers |= Qt::ShiftModifier;
    add_modifiers(motions, modifiers, XCB_KEY_PRESS);
    motions.push_back({XCB_KEY_PRESS, code, {}, rest / 2});
    motions.push_back({XCB_KEY_RELEASE, code});
    add_modifiers(motions, modifiers, XCB_KEY_RELEASE);
    motions.back().rest = rest - rest / 2;
}

/// Hands go on also while the program is busy, or has opened a dialog. The last motion is the release that is awaited.
void work(const std::vector<motion>& motions) {
    if (QTest::currentTestFailed())
        return;
    static arrivals arrived;
    const auto root = xcb_setup_roots_iterator(xcb_get_setup(server())).data->root;
    const auto& last = motions.back();
    const auto expected = arrived.of(last).count + std::ranges::count_if(motions, [&](const motion& one) {
                              return one.kind == last.kind && one.detail == last.detail;
                          });
    std::thread hand{[&] {
        for (const auto& [kind, detail, to, rest] : motions) {
            xcb_test_fake_input(server(), kind, detail, XCB_CURRENT_TIME, root, static_cast<qint16>(to.x()),
                                static_cast<qint16>(to.y()), 0);
            xcb_flush(server());
            std::this_thread::sleep_for(std::chrono::milliseconds{rest});
        }
    }};
    const bool seen =
        QTest::qWaitFor([&] { return arrived.of(last).count >= expected && !arrived.of(last).held(); }, 30'000);
    hand.join();
    if (!seen)
        fail_row(QString{"%1 %2 should reach a window of the program"}
                     .arg(last.kind == XCB_KEY_RELEASE ? "the key" : "the click with button")
                     .arg(last.detail));
}

}  // namespace

bool exists() {
    return QGuiApplication::platformName() == "xcb";
}

void click(QPoint at, Qt::MouseButton button, Qt::KeyboardModifiers modifiers, int times) {
    // Two clicks at the same place stay two.
    static QElapsedTimer since;
    static QPoint last;
    if (const auto rest = QGuiApplication::styleHints()->mouseDoubleClickInterval() + 50 - since.elapsed();
        since.isValid() && rest > 0 && (at - last).manhattanLength() < 20)
        QTest::qWait(static_cast<int>(rest));
    last = at;
    const quint8 number = button == Qt::LeftButton ? 1 : button == Qt::RightButton ? 3 : 2;
    std::vector<motion> motions{{XCB_MOTION_NOTIFY, 0, at, 5}};
    add_modifiers(motions, modifiers, XCB_KEY_PRESS);
    for (int i = 0; i < times; ++i) {
        motions.push_back({XCB_BUTTON_PRESS, number, {}, 10});
        motions.push_back({XCB_BUTTON_RELEASE, number, {}, 40});
    }
    motions.back().rest = 0;
    add_modifiers(motions, modifiers, XCB_KEY_RELEASE);
    work(motions);
    since.start();
}

void drag(QPoint from, QPoint to) {
    constexpr int steps = 8;
    std::vector<motion> motions{{XCB_MOTION_NOTIFY, 0, from, 5}, {XCB_BUTTON_PRESS, 1, {}, 10}};
    for (int i = 1; i <= steps; ++i) motions.push_back({XCB_MOTION_NOTIFY, 0, from + (to - from) * i / steps, 5});
    motions.push_back({XCB_BUTTON_RELEASE, 1});
    work(motions);
}

void turn_wheel(QPoint at, int notches) {
    std::vector<motion> motions{{XCB_MOTION_NOTIFY, 0, at, 5}};
    const quint8 button = notches > 0 ? 5 : 4;
    for (int i = 0; i < std::abs(notches); ++i) {
        motions.push_back({XCB_BUTTON_PRESS, button});
        motions.push_back({XCB_BUTTON_RELEASE, button, {}, 10});
    }
    work(motions);
}

void type(const QString& text, int apart) {
    std::vector<motion> motions;
    for (const QChar letter : text) add_key(motions, letter == '\n' ? 0xff0d : letter.unicode(), {}, apart);
    work(motions);
}

void press(Qt::Key key, Qt::KeyboardModifiers modifiers) {
    std::vector<motion> motions;
    // The arrows of the number pad follow each other like the others.
    const quint32 keysym = keysym_of(key) + (modifiers & Qt::KeypadModifier ? 0xff95 - 0xff50 : 0);
    add_key(motions, keysym, key == Qt::Key_Backtab ? modifiers | Qt::ShiftModifier : modifiers, 2);
    work(motions);
}

}  // namespace real_screen
