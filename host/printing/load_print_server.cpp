#include <dlfcn.h>

#include <filesystem>

#include "host/printing/print_server.h"

namespace host {
namespace {

/// Used when the library can't be loaded: the same as a print server that doesn't answer.
constexpr print_server none{[] { return std::optional<std::vector<printer>>{}; },
                            [](const QString&) { return std::optional<printer>{}; },
                            [](QSizeF) { return QByteArray{}; }, [](print_order) { return delivery::refused; }};

const print_server& load() {
    // By its full path: the dlopen of the address sanitizer doesn't look beside this library.
    Dl_info here{};
    dladdr(&none, &here);
    const auto path = std::filesystem::path{here.dli_fname}.replace_filename("libprint_server.so");
    void* library = dlopen(path.c_str(), RTLD_LAZY);
    if (const auto* loaded = library ? dlsym(library, "print_server") : nullptr)
        return *static_cast<const print_server*>(loaded);
    qWarning("Nothing can be printed: %s", dlerror());
    return none;
}

}  // namespace

const print_server& the_print_server() {
    static const auto& loaded = load();
    return loaded;
}

}  // namespace host
