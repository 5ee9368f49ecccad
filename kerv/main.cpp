/*
 * Sets the version, then hands kerv::open and kerv::close to the host, whose result becomes the
 * exit code.
 */
#include <QCoreApplication>

#include "host/window/application.h"
#include "kerv/kerv.h"

extern const char* const program_version;  // tools/version.cmake

int main(int argc, char** argv) {
    QCoreApplication::setApplicationVersion(program_version);
    return host::run_application(argc, argv, kerv::open, kerv::close);
}
