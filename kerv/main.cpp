#include "host/window/application.h"
#include "kerv/kerv.h"

int main(int argc, char** argv) {
    return host::run_application(argc, argv, kerv::open, kerv::close);
}
