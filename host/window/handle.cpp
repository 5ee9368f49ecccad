/*
 * Gives windows and controls numbers and finds them again by number. The number is stored on the
 * widget itself, so asking twice returns the same one, while a table leads back from number to
 * object. Lookups treat an entry whose owner is gone as unknown.
 */
#include "host/window/handle.h"

#include <unordered_map>

#include "host/window/window.h"

namespace host {
namespace {

struct entry {
    ref<object> owner;
    control* as_control = nullptr;
    window* as_window = nullptr;
};

// Never destroyed, so it can still be used while the program ends.
std::unordered_map<long, entry>& table() {
    static auto& entries = *new std::unordered_map<long, entry>;
    return entries;
}

const entry* find(long number) {
    const auto found = table().find(number);
    if (found == table().end() || !found->second.owner)
        return nullptr;
    return &found->second;
}

// The first number is 65536. Entries of ended owners are swept out only when a new number is made;
// the counter just rises, so theirs don't return.
long number_of(QWidget& widget, entry made) {
    static long last = 65535;
    if (const auto known = widget.property("handle"); known.isValid())
        return known.value<long>();
    widget.setProperty("handle", QVariant::fromValue(++last));
    std::erase_if(table(), [](const auto& one) { return !one.second.owner; });
    table()[last] = std::move(made);
    return last;
}

}  // namespace

long handle(const control& control) {
    auto& it = const_cast<host::control&>(control);
    return number_of(*control.widget(), {ref<object>{it}, &it, nullptr});
}

long handle(const window& window) {
    auto& it = const_cast<host::window&>(window);
    return number_of(*window.widget(), {ref<object>{it}, nullptr, &it});
}

bool is_handle(long number) {
    return find(number) != nullptr;
}

control* control_with_handle(long number) {
    const auto* known = find(number);
    return known ? known->as_control : nullptr;
}

window* window_with_handle(long number) {
    const auto* known = find(number);
    return known ? known->as_window : nullptr;
}

}  // namespace host
