#include "zu_base/dbconn/f_listdberror.h"

#include "host/object/object.h"
#include "host/system/files.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "zu_base/dbconn/f_condb.h"

/// Once for all lists of a page, not before it has dealt with them, and only while the server cannot be reached.
static void tell_of_outage(const QString& error_text) {
    static bool telling = false;
    if (std::exchange(telling, true))
        return;
    host::run_later([fault = connection_fault(error_text)] {
        const auto told = qScopeGuard([] { telling = false; });
        if (!sqlca.revive())
            host::message_box("警告", fault, host::icon::stop_sign);
    });
}

int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext) {
    // An empty line follows each entry.
    host::append_line("error.log", host::now().toString("yyyy/MM/dd hh:mm:ss") + " 错误码: " +
                                       QString::number(al_sqldbcode) + " 错误信息: " + as_sqlerrtext + "\r\n");
    if (!sqlca.connected())
        tell_of_outage(as_sqlerrtext);
    return 1;
}
