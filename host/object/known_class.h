#pragma once

#include "host/object/object.h"

namespace host {

void learn_class(const char* name, std::function<std::unique_ptr<object>()> maker);

/// Registers a class that is created by its name, from a text or a setting. It stands beside the class's definition:
/// `static const host::known_class<m_tray> known{"m_tray"};`
template <class T>
struct known_class {
    explicit known_class(const char* name) {
        learn_class(name, [] { return std::unique_ptr<object>{std::make_unique<T>()}; });
    }
};

/// Throws a script_error when no class has this name.
std::unique_ptr<object> make_object(const QString& name);
[[noreturn]] void throw_unknown_class(const QString& name);

/// An object of the class with this name. Throws a script_error when there is none, or it isn't derived from `Base`.
template <class Base>
std::unique_ptr<Base> make(const QString& name) {
    auto made = make_object(name);
    auto* wanted = dynamic_cast<Base*>(made.get());
    if (!wanted)
        throw_unknown_class(name);
    static_cast<void>(made.release());
    return std::unique_ptr<Base>{wanted};
}

}  // namespace host
