#include <dlfcn.h>

#include "benchmarks/first_picture.h"
#include "host/window/application.h"
#include "kerv/kerv.h"

/// Replaces the library's function, to leave out the time for connecting to the server.
void f_condb() {
    const double before = used_milliseconds();
    reinterpret_cast<void (*)()>(dlsym(RTLD_NEXT, "_Z7f_condbv"))();
    first_picture::left_out = used_milliseconds() - before;
}

/// The program as it starts, up to its first window.
int main(int argc, char** argv) {
    host::set_message_box([](const host::shown_message& message) -> int { qFatal("%s", qPrintable(message.text)); });
    return host::run_application(
        argc, argv,
        [] {
            new first_picture;
            kerv::open();
            if (first_picture::left_out == 0)
                qFatal("The program has not connected.");
        },
        kerv::close);
}
