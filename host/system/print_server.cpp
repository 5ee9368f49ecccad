#include "host/system/print_server.h"

#include <dlfcn.h>
#include <sys/socket.h>

#include <chrono>
#include <future>
#include <thread>

namespace host {
namespace {

using namespace std::chrono_literals;

constexpr auto patience = 3s;

/// A function of the library through which the toolkit prints, or what a test has put in its place.
template <class Type>
Type* function(const char* name) {
    static void* const library = dlopen("libcups.so.2", RTLD_LAZY);
    void* found = dlsym(RTLD_DEFAULT, name);
    return reinterpret_cast<Type*>(found || !library ? found : dlsym(library, name));
}

bool answers_question() {
    const auto server = function<const char*()>("cupsServer");
    const auto port = function<int()>("ippPort"), encryption = function<int()>("cupsEncryption");
    const auto connect = function<void*(const char*, int, void*, int, int, int, int, int*)>("httpConnect2");
    const auto limit = function<void(void*, double, void*, void*)>("httpSetTimeout");
    const auto ask = function<int(void*, const char*)>("httpOptions");
    const auto status = function<int(void*)>("httpUpdate");
    const auto close = function<void(void*)>("httpClose");
    if (!server || !port || !encryption || !connect || !limit || !ask || !status || !close)
        return true;  // the toolkit will ask nobody either

    constexpr int milliseconds = std::chrono::milliseconds{patience}.count();
    void* line = connect(server(), port(), nullptr, AF_UNSPEC, encryption(), 1, milliseconds, nullptr);
    if (!line)
        return false;
    limit(line, patience.count(), nullptr, nullptr);
    // Any answer will do.
    const bool answers = ask(line, "*") == 0 && status(line) > 0;
    close(line);
    return answers;
}

}  // namespace

bool print_server_answers() {
    // One receipt asks several times.
    static std::chrono::steady_clock::time_point known_until;
    static bool answers = false;
    if (std::chrono::steady_clock::now() >= known_until) {
        // To find the address of a server by its name can take longer, too.
        std::packaged_task<bool()> question{answers_question};
        auto answer = question.get_future();
        std::thread{std::move(question)}.detach();
        answers = answer.wait_for(patience) == std::future_status::ready && answer.get();
        known_until = std::chrono::steady_clock::now() + 1s;
    }
    return answers;
}

QHash<QString, QString> printer_options(const QString& printer) {
    struct option {
        char *name, *value;
    };
    struct destination {
        char *name, *instance;
        int is_default, options_count;
        option* options;
    };
    const auto find = function<destination*(void*, const char*, const char*)>("cupsGetNamedDest");
    const auto release = function<void(int, destination*)>("cupsFreeDests");
    QHash<QString, QString> options;
    if (auto* found = find && release ? find(nullptr, printer.toUtf8(), nullptr) : nullptr) {
        for (int i = 0; i < found->options_count; ++i)
            options.insert(QString::fromUtf8(found->options[i].name), QString::fromUtf8(found->options[i].value));
        release(1, found);
    }
    return options;
}

}  // namespace host
