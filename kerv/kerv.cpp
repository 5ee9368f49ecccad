/*
 * Starts and ends the program. The settings are read before the sign-in window opens because
 * password digests take their salt from them; close then disconnects the two databases.
 */
#include "kerv/kerv.h"

#include <stdexcept>

#include "host/system/files.h"
#include "host/system/settings.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "kerv_2/login/w_login.h"
#include "zu_base/dbconn/f_condb.h"

void kerv::open() {
    ls_path = host::current_directory();
    host::make_settings(host::settings_path());
    try {
        host::set_installation(host::read_settings(host::settings_path()));
    } catch (const std::runtime_error& fault) {
        host::message_box("警告", QString::fromUtf8(fault.what()), host::icon::stop_sign);
        host::halt();
    }
    f_condb();
    host::open<w_login>();
}

void kerv::close() {
    sqlca.disconnect();
    sqlca2.disconnect();
}
