/*
 * Keeps a table of maker functions by class name, filled by learn_class and read by make_object.
 */
#include "host/object/known_class.h"

#include <QHash>

#include "host/object/script_error.h"

namespace host {

static auto& makers() {
    // Built on first use, because registrars in other files may run before this file's own statics
    // would be ready.
    static auto& it = *new QHash<QString, std::function<std::unique_ptr<object>()>>;
    return it;
}

void learn_class(const char* name, std::function<std::unique_ptr<object>()> maker) {
    makers()[name] = std::move(maker);
}

std::unique_ptr<object> make_object(const QString& name) {
    // Keys are stored as given but looked up in lower case, so a class must be learned under a
    // lower-case name: `M_Tray` finds `m_tray`.
    const auto maker = makers().constFind(name.toLower());
    if (maker == makers().cend())
        throw_unknown_class(name);
    return (*maker)();
}

void throw_unknown_class(const QString& name) {
    throw script_error{script_error::null_object, QString{"没有 %1 类"}.arg(name)};
}

}  // namespace host
