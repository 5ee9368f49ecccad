/*
 * Answers a list's database error with 1. If the connection is lost and no operation runs, it also
 * schedules one message, which depends on whether the connection can be revived.
 */
#include "zu_base/dbconn/f_listdberror.h"

#include "host/database/operation.h"
#include "host/object/object.h"
#include "host/window/application.h"
#include "kerv/globals.h"
#include "zu_base/dbconn/f_condb.h"

/// Once for all lists of a page, and not before it has dealt with them.
static void tell_of_outage(long number, const QString& error_text) {
    static bool telling = false;
    // Further errors are dropped while a message is waiting or open; the guard below clears the
    // flag once it has closed.
    if (std::exchange(telling, true))
        return;
    host::run_later([fault = connection_fault(number, error_text)] {
        const auto told = qScopeGuard([] { telling = false; });
        host::message_box("警告", sqlca.revive() ? "与服务器的连接刚才中断，资料没有读取完整，请再试一次。" : fault,
                          host::icon::stop_sign);
    });
}

int f_listdberror(long al_sqldbcode, const QString& as_sqlerrtext) {
    if (!sqlca.connected() && !host::operation::runs())
        tell_of_outage(al_sqldbcode, as_sqlerrtext);
    return 1;
}
